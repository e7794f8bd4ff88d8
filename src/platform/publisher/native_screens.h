#pragma once

#include "engine/base/json.h"

/// The screens that the publisher's services draw themselves. The dialogs take the arguments of their calls: a title, a
/// message, and the words of their buttons.
namespace platform::native_screens {

void showDailyBonus();
void showMoreGames();

void showMessage(const engine::Json& arguments);
/// Tells the game which progress the player wants to keep.
void showMergeConflict(const engine::Json& arguments);
/// Fetches the player's data again; with the data and the kind of a merge that has failed, it tries that again.
void showSyncError(const engine::Json& arguments);
/// Lets the player log in, or go on as a guest.
void showUnauthorized(const engine::Json& arguments);

}  // namespace platform::native_screens
