/*
 * Fills the friend list screen, row by row. The routine fill asks SocialUserManager for the
 * friends, waits for FriendListFetchDone, and replaces the old rows with one new instance of the
 * template per friend. A row gets its name at once and its picture later, when the network
 * answers.
 */
#include "game/social/friend_list_canvas_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/unicode.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/assets/pictures.h"

namespace game {
namespace {

const Registered<FriendItemEntryLogic> registeredEntry;
const Registered<FriendListCanvasLogic> registered;

}  // namespace

void FriendItemEntryLogic::describe(Fields& fields) { describeMembers(fields, MEMBERS(_friendName, _friendAvatar)); }

void FriendItemEntryLogic::Init(const SocialUserManager::SocialFriend& friendData) {
    _friendName->setText(withoutTagCharacters(friendData.name));
    UpdateFriendAvatarImage(friendData.facebookUserId);
}

void FriendItemEntryLogic::UpdateFriendAvatarImage(const std::string& facebookUserId) {
    SocialUserManager::GetSocialPicture(facebookUserId, [avatar = _friendAvatar](const std::string& picture) {
        // A new fill destroys the rows of the last one, so the picture may arrive after its row
        // has gone; the captured Ref is tested for that.
        if (avatar) showPicture(*avatar, {picture});
    });
}

void FriendListCanvasLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_friendsAmountText, _loadingCanvas, _friendItemsContainer, _friendItemTemplate));
}

Routine FriendListCanvasLogic::fill() {
    const auto social = SocialUserManager::Instance();
    _loadingCanvas->setActive(true);
    social->FetchFriendsPlaying(false);
    // FriendsCallback sets the flag after a failed query too, so a failure ends this wait as well,
    // and the rows then show the friends known before.
    co_await until([social] { return social->FriendListFetchDone; });
    const auto& friends = social->FriendList();
    _friendsAmountText->setText(std::to_string(friends.size()));
    for (const auto& each : _friendItemsContainer->children()) each->destroy();
    for (const auto& each : friends)
        World::get()
            .instantiate(_friendItemTemplate, _friendItemsContainer.get())
            .require<FriendItemEntryLogic>()
            .Init(each);
    _friendItemsContainer->setActive(!friends.empty());
    _loadingCanvas->setActive(false);
}

}  // namespace game
