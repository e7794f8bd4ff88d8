/*
 * Shows bonus, advertising and account screens as splash screen cards and reports what the player
 * does through `Publisher`. `saying` and `calling` prepare actions that send a message or call a
 * method only when the card runs them. The four dialogs share `showDialog`, which reads its
 * arguments by position.
 */
#include "platform/publisher/native_screens.h"

#include "engine/text/localisation.h"
#include "platform/publisher/publisher.h"
#include "platform/publisher/splash_screen_card.h"

#include <utility>

namespace platform::native_screens {
namespace {

using engine::Json;
using engine::localised;
using Action = std::function<void()>;

// The action holds copies, since it may run after this call's arguments are gone.
Action saying(std::string message, std::string text = "") {
    return [=] { Publisher::get().send(message, text); };
}

Action calling(std::string method, Json arguments = Json::array()) {
    return [=] { Publisher::get().call(method, arguments); };
}

/// A button without words is left out.
void showDialog(const Json& arguments, const std::vector<std::pair<std::string, Action>>& buttons) {
    SplashScreenCard::Content dialog{.picture = "", .title = arguments.at(0), .text = arguments.at(1)};
    // Labels start after title and text. `next` also moves on past an empty label, so later
    // buttons keep their own words: with ["T", "M", "", "Guest"], `showUnauthorized` offers only
    // the guest button. A missing label, unlike an empty one, makes `at` throw.
    std::size_t next = 2;
    for (const auto& [name, action] : buttons)
        if (const std::string label = arguments.at(next++); !label.empty())
            dialog.choices.push_back({name, label, action});
    if (dialog.choices.empty()) dialog.onClose = [] {};
    SplashScreenCard::show(std::move(dialog));
}

}  // namespace

void showDailyBonus() {
    SplashScreenCard::show({.picture = "🎁",
                            .title = localised("Splash/DailyBonus_Title"),
                            .text = localised("Splash/DailyBonus_Text"),
                            .choices = {{"Collect", localised("General/Message_Claim"), calling("collectDailyBonus")}},
                            .onClose = saying("DailyBonusClosed")});
    Publisher::get().send("DailyBonusOpen");
}

void showMoreGames() {
    SplashScreenCard::show({.picture = "pictures/toys/Resting_Cat-resting.dds",
                            .title = localised("Splash/MoreGames_Title"),
                            .text = localised("Splash/MoreGames_Text"),
                            .onClose = saying("AdFinished", Json{{"type", "moreApps"}, {"reason", "close"}}.dump())});
    // Pairs with the "AdFinished" that closing the card sends.
    Publisher::get().send("AdStart");
}

void showMessage(const Json& arguments) {
    showDialog(arguments, {{"Confirm", [] {}}});
}

void showMergeConflict(const Json& arguments) {
    const auto keeping = [](const char* which) { return saying("UserDataHandleMerge", which); };
    // The labels must come in this order: local, remote, merge.
    showDialog(arguments, {{"Local", keeping("local")}, {"Remote", keeping("remote")}, {"Merge", keeping("merge")}});
}

void showSyncError(const Json& arguments) {
    // Title, message and the button's words take places 0 to 2; only a failed merge adds its data
    // and kind as 3 and 4, which are passed on to the new try.
    const bool hasMergeFailed = arguments.size() == 5;
    showDialog(arguments,
               {{"Retry", hasMergeFailed ? calling("mergeUserData", Json::array({arguments[3], arguments[4]}))
                                         : calling("requestUserData")}});
}

void showUnauthorized(const Json& arguments) {
    showDialog(arguments, {{"LogIn", saying("RequestLogin")}, {"Guest", calling("userPlayAsGuest")}});
}

}  // namespace platform::native_screens
