#pragma once

#include "engine/base/enums.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

#include <vector>

namespace game {

/// What a marker can tell the player of.
NAMED_ENUM(InGameNotificationType, NewFriendInviteReward)

/// Shows its marks while something waits for the player, such as a present for inviting friends.
class InGameNotificationListener : public Component {
public:
    void describe(Fields& fields) override;
    void started() override;

private:
    Routine listen();
    void EnableNotificationObjects(bool shouldEnable);
    void CheckForAnyUnclaimedRewardAvailable();

    InGameNotificationType notificationType = InGameNotificationType::NewFriendInviteReward;
    std::vector<Ref<SceneObject>> notificationObjects;
};

}  // namespace game
