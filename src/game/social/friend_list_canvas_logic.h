#pragma once

#include "game/social/social_user_manager.h"

#include <string>

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

/// One friend who plays: the template `FriendEntry`.
class FriendItemEntryLogic : public Component {
public:
    void describe(Fields& fields) override;
    void Init(const SocialUserManager::SocialFriend& friendData);

private:
    void UpdateFriendAvatarImage(const std::string& facebookUserId);

    Ref<Text> _friendName;
    Ref<Image> _friendAvatar;
};

/// The friends who play, with their number.
class FriendListCanvasLogic : public Component {
public:
    void describe(Fields& fields) override;
    void Init() { start(fill()); }

private:
    Routine fill();

    Ref<Text> _friendsAmountText;
    Ref<SceneObject> _loadingCanvas;
    Ref<SceneObject> _friendItemsContainer;
    std::string _friendItemTemplate;
};

}  // namespace game
