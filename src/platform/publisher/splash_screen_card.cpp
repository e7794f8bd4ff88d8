/*
 * Fills a card made from a template, and lets the player leave it by a choice or by closing it.
 * News takes the same path: its texts are looked up by key, and a package adds a button that buys
 * it. Both ways out first have the card destroyed and then run the callback that came with the
 * content.
 */
#include "platform/publisher/splash_screen_card.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "platform/app_store/app_store.h"
#include "platform/publisher/publisher.h"

#include <algorithm>

namespace platform {
namespace {

const engine::Registered<SplashScreenCard> registered;

/// How much there is of each thing in a package, in the order of its table.
std::vector<engine::TextArgument> amountsIn(const std::string& package) {
    std::vector<engine::TextArgument> amounts;
    const std::string known = Publisher::get().call("getPackage", engine::Json::array({package}));
    // A package that gets no answer has no amounts. The empty text must not reach the parser,
    // which would throw.
    if (known.empty()) return amounts;
    const engine::Json parsed = engine::Json::parse(known);
    for (const engine::Json& thing : parsed["items"]) amounts.emplace_back(thing["value"].get<std::string>());
    return amounts;
}

/// What the button says that leads to the app store.
std::string priceOf(const std::string& package) {
    const auto& products = AppStore::get().products();
    const auto product = std::ranges::find(products, package, &Product::id);
    // A product that the store doesn't list has no price to show, so the button gets a general
    // label instead.
    return product == products.end() ? engine::localised("Splash/Buy") : product->localizedPrice;
}

}  // namespace

void SplashScreenCard::describe(engine::Fields& fields) {
    fields("_picture", _picture);
    fields("_title", _title);
    fields("_text", _text);
    fields("_closeButton", _closeButton);
    fields.method("Close", this, &SplashScreenCard::Close);
}

void SplashScreenCard::show(Content content) {
    auto& card = engine::World::get().instantiate(content.look).require<SplashScreenCard>();
    card._picture->setPicture(content.picture);
    card._picture->object().setActive(!content.picture.empty());
    card._title->setText(content.title);
    card._text->setText(content.text);
    card._onClose = std::move(content.onClose);
    // A card without `onClose` hides its close button, which leaves the choices as the only
    // buttons.
    card._closeButton->setActive(card._onClose != nullptr);
    for (const Choice& choice : content.choices) card.addButton(choice);
}

void SplashScreenCard::showNews(const engine::Json& news) {
    const auto close = [] { Publisher::get().send("SplashScreenClosed"); };
    const auto words = [&](const char* part) { return engine::localised(news[part].get<std::string>()); };
    Content content{.picture = news["picture"], .title = words("title"), .text = words("text"), .onClose = close};
    // A missing "package" and an empty one both mean plain news, with no button to buy.
    if (const std::string package = news.value("package", ""); !package.empty()) {
        content.text = engine::formatText(content.text, amountsIn(package));
        // The closing is sent before the purchase request, so the messages are queued in that
        // order. Both captures are copies, because the button is pressed long after this method
        // has returned.
        content.choices.push_back({"Buy", priceOf(package), [close, package] {
                                       close();
                                       Publisher::get().send("IAPRequestPurchase", package);
                                   }});
    }
    show(std::move(content));
}

void SplashScreenCard::addButton(const Choice& choice) {
    // The new button becomes a sibling of the close button, so the template decides where the
    // choices go by where it puts that one.
    engine::SceneObject& button = engine::World::get().instantiate("SplashScreenChoice", _closeButton->parent());
    button.name = choice.name;
    button.componentBelow<engine::Text>()->setText(choice.label);
    // The action is copied out of `choice`, which belongs to the content that `show` lets go of
    // when it returns.
    button.require<engine::Button>().onClick.add(this, [this, action = choice.action] {
        object().destroy();
        action();
    });
}

void SplashScreenCard::Close() {
    // `Close` can be called by name even while its button is hidden; a card that demands a choice
    // then stays.
    if (!_onClose) return;
    object().destroy();
    _onClose();
}

}  // namespace platform
