#pragma once

#include "engine/base/json.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"

#include <string>

namespace engine {
class Text;
}

namespace platform {

/// News from the publisher, or an offer that can be bought at once.
class SplashScreenCard : public engine::Component {
public:
    /// `{"picture": "🎁", "title": KEY, "text": KEY}`, and the "package" that it offers.
    static void show(const engine::Json& content);

    void describe(engine::Fields& fields) override;
    void Close();
    void Buy();

private:
    engine::Ref<engine::Text> _picture, _title, _text;
    engine::Ref<engine::SceneObject> _buyButton;
    std::string _package;
};

}  // namespace platform
