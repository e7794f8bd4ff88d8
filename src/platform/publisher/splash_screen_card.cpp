#include "platform/publisher/splash_screen_card.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"
#include "engine/ui/text.h"
#include "platform/publisher/publisher.h"

namespace platform {
namespace {

const engine::Registered<SplashScreenCard> registered;

}  // namespace

void SplashScreenCard::describe(engine::Fields& fields) {
    fields("_picture", _picture);
    fields("_title", _title);
    fields("_text", _text);
    fields("_buyButton", _buyButton);
    fields.method("Close", this, &SplashScreenCard::Close);
    fields.method("Buy", this, &SplashScreenCard::Buy);
}

void SplashScreenCard::show(const engine::Json& content) {
    engine::SceneObject& object = engine::World::get().instantiate("SplashScreen");
    auto& card = object.require<SplashScreenCard>();
    card._picture->setText(content["picture"]);
    card._title->setKey(content["title"]);
    card._text->setKey(content["text"]);
    card._package = content.value("package", "");
    card._buyButton->setActive(!card._package.empty());
}

void SplashScreenCard::Close() {
    object().destroy();
    Publisher::get().send("SplashScreenClosed");
}

void SplashScreenCard::Buy() {
    Close();
    Publisher::get().send("IAPRequestPurchase", _package);
}

}  // namespace platform
