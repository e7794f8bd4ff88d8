#pragma once

#include "engine/base/hold.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"

#include <functional>
#include <string>

namespace engine {
class Text;
}

namespace platform {

/// Where the social network asks the player whether the game may do something. Destroyed unanswered, it says no.
class NetworkSheet : public engine::Component {
public:
    using Answer = std::function<void(bool agrees)>;
    static void show(const std::string& title, const std::string& text, Answer answer);

    void describe(engine::Fields& fields) override;
    void destroyed() override;
    void Agree();
    void Cancel();

private:
    engine::Ref<engine::Text> _title, _text;
    bool _agrees = false;
    Answer _answer;
    engine::Hold _inFront;
};

}  // namespace platform
