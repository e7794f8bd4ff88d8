#pragma once

#include "engine/scene/component.h"
#include "engine/scene/object.h"

#include <string>

namespace engine {
class Text;
}

namespace platform {

class GamesService;

/// The games service's own screen: what the player has reached, and what is still to do.
class AchievementsCard : public engine::Component {
public:
    static void show(const GamesService& service);

    void describe(engine::Fields& fields) override;
    void Close();

private:
    engine::Ref<engine::SceneObject> _list;
    engine::Ref<engine::Text> _count;
};

/// One achievement in the list of the `AchievementsCard`.
class AchievementRow : public engine::Component {
public:
    void describe(engine::Fields& fields) override;
    void show(const std::string& name, const std::string& description, bool isReached) const;

private:
    engine::Ref<engine::Text> _name, _description;
    engine::Ref<engine::SceneObject> _medal, _lock;
};

}  // namespace platform
