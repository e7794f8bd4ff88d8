/*
 * Ties each reminder to an optional id inside a profile record and keeps the two in step while the
 * push service answers later. `remind` marks the id as waiting, numbers the request and sends it;
 * the answer fills in or clears the id only if its request is still the newest for that record.
 * `forget` withdraws both the request and the message. At the start, user tags are sent and
 * messages that the saved profile no longer mentions are cancelled.
 */
#include "game/services/game_notifications.h"

#include "engine/scene/component_types.h"
#include "game/backend/sdk/tarvo.h"
#include "game/core/initialization.h"
#include "game/profile/profile_manager.h"
#include "game/services/push_notification_handler.h"

#include <algorithm>

namespace game {
namespace {

const Registered<GameNotifications> registered;

}  // namespace

void GameNotifications::describe(Fields& fields) { fields("_configuration", _configuration); }

void GameNotifications::started() { start(SendUserTags()); }

Routine GameNotifications::SendUserTags() {
    co_await until([] {
        const auto handler = PushNotificationHandler::Instance();
        return handler && handler->IsInitialized();
    });
    // The handler, the general initialization and the profile must all be ready, since the tags
    // and the final comparison read from them.
    co_await Initialization::untilReady();
    co_await until([] { return ProfileManager::Instance() && ProfileManager::Instance()->IsInitialized(); });
    const auto handler = PushNotificationHandler::Instance();
    const auto profiles = ProfileManager::Instance();
    const LocalProfileData& profile = *profiles->LocalProfileData;
    handler->SendTag("user_id", Tarvo::Instance()->GetTarvoUserId());
    handler->SendTag("user_name", profile.PlayerName);
    handler->SendTag("points", std::to_string(profiles->GetReputation()));
    handler->SendTag("level", std::to_string(profile.PlayerRankAndLevel->Level));
    handler->SendTag("user_environment", "production");
    // A game that ended too soon may have left messages without a reason.
    handler->cancelWhatTheProfileForgot(valueToText(profile));
}

// The pointer leads into `_configuration`, so don't keep it across a change there.
const PushFrequencyConfiguration* GameNotifications::findFrequency(const std::string& name) const {
    for (const PushNotificationEntry& entry : _configuration._pushNotificationsEntries)
        if (entry._frequency && entry._frequency->_name == name) return &*entry._frequency;
    return nullptr;
}

void GameNotifications::Push(PushNotificationIdentifier identifier, const std::vector<TextArgument>& names,
                             int secondsFromNow, std::function<void(const std::string& id)> onSuccess,
                             std::function<void()> onFailure) {
    const auto notifications = Instance();
    const PushNotificationEntry* entry = notifications ? (*notifications)[identifier] : nullptr;
    // Neither callback runs for a kind that isn't configured.
    if (!entry) return;
    entry->Push(
        names, secondsFromNow,
        [onSuccess = std::move(onSuccess)](const Json& answer) {
            if (onSuccess) onSuccess(answer.at("id").get<std::string>());
        },
        [onFailure = std::move(onFailure)](const Json&) {
            if (onFailure) onFailure();
        });
}

void GameNotifications::CancelNotification(const std::optional<std::string>& id) {
    const auto handler = PushNotificationHandler::Instance();
    if (handler && id) handler->CancelNotification(*id);
}

// `id` shares ownership of the whole record, so the record outlives a pending answer and its
// address stays a valid key in `_waiting`.
void GameNotifications::remind(const Slot& id, PushNotificationIdentifier identifier, int secondsFromNow,
                               const std::vector<TextArgument>& names) {
    const auto handler = PushNotificationHandler::Instance();
    if (!handler) return;
    // A request that was never answered is as good as none: should the answer still come, the newer one counts.
    if (*id && handler->knows(**id)) return;
    // If request 1 is unanswered when request 2 is made, `_waiting` holds 2. Answer 1 then cancels
    // its own message, and only answer 2 is written into the record.
    const int request = ++_lastRequest;
    const auto isNewest = [id, request] {
        const auto waiting = _waiting.find(id.get());
        return waiting != _waiting.end() && waiting->second == request;
    };
    // Both the number and the placeholder are set before `Push`, so even an immediate answer finds
    // them and isn't overwritten.
    _waiting[id.get()] = request;
    *id = TemporalId;
    Push(
        identifier, names, secondsFromNow,
        [=](const std::string& given) {
            // Bound even when outdated: should the cancelling below not succeed, the next start
            // finds an id that the profile doesn't mention and cancels it.
            PushNotificationHandler::Instance()->bindToProfile(given);
            if (!isNewest()) return CancelNotification(given);
            _waiting.erase(id.get());
            *id = given;
        },
        [=] {
            // An outdated failure must not clear the id of a newer request.
            if (!isNewest()) return;
            _waiting.erase(id.get());
            id->reset();
        });
}

void GameNotifications::forget(std::optional<std::string>& id) {
    // A pending request can't be recalled, but with its entry gone its answer counts as outdated
    // and cancels the new message itself.
    _waiting.erase(&id);
    CancelNotification(id);
    id.reset();
}

}  // namespace game
