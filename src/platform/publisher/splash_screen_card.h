#pragma once

#include "engine/base/json.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace platform {

/// What the publisher's services show over the game: news, an offer that can be bought at once, or a question.
class SplashScreenCard : public engine::Component {
public:
    struct Choice {
        /// The name of the button's object.
        std::string name;
        std::string label;
        std::function<void()> action;
    };
    struct Content {
        std::string picture, title, text;
        std::vector<Choice> choices = {};
        /// Without `onClose` the player has to make one of the choices.
        std::function<void()> onClose = {};
        /// The template that it is made from.
        std::string look = "SplashScreen";
    };

    static void show(Content content);
    /// `{"picture": "🎁", "title": KEY, "text": KEY}`, and the "package" that it offers.
    static void showNews(const engine::Json& news);

    void describe(engine::Fields& fields) override;
    void Close();

private:
    void addButton(const Choice& choice);

    engine::Ref<engine::Image> _picture;
    engine::Ref<engine::Text> _title, _text;
    engine::Ref<engine::SceneObject> _closeButton;
    std::function<void()> _onClose;
};

}  // namespace platform
