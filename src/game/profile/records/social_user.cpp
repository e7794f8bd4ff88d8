/*
 * Passes the social user and sent invitations to Fields; facebookToken has only an older-field
 * callback and is not in the MEMBERS list.
 */
#include "game/profile/records/social_user.h"

#include "engine/scene/fields.h"

namespace game {

void GameRequest::describe(Fields& fields) { describeMembers(fields, MEMBERS(request, to)); }

void SocialUser::describe(Fields& fields) {
    fields.older<std::optional<std::string>>("facebookToken", [this](auto token) { facebookToken = token; });
    describeMembers(fields, MEMBERS(facebookUserId, name, invitesSent, invitesConvertedInInstallAmount));
}

}  // namespace game
