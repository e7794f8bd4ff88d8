/*
 * Chooses between the device's and the publisher's copy of the profile at the start, makes the
 * chosen one ready, and writes it back to both places while the game runs. Loading comes first and
 * finds out whose hospital the device holds, since that decides whether its save counts at all.
 * Then the rooms and staff are indexed, and the player hears of damage. Until those messages are
 * answered `_isInitialized` stays off, and with it the automatic saves in `lateStep`. All saves
 * pass through `SaveProfile`, which `ProfileSave` and a running hold can refuse.
 */
#include "game/profile/profile_manager.h"

#include "engine/app/application.h"
#include "engine/base/foreign_json.h"
#include "engine/base/guarded.h"
#include "engine/base/numbers.h"
#include "engine/scene/component_types.h"
#include "engine/storage/key_value_store.h"
#include "game/backend/account_switch.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/bridge/game_state.h"
#include "game/backend/bridge/profile_data.h"
#include "game/backend/sdk/tarvo.h"
#include "game/core/connection/time_manager.h"
#include "game/core/feature.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/profile/kept_order.h"
#include "platform/app_store/app_store.h"
#include "platform/crash_reporter.h"
#include "platform/publisher/books.h"

#include <algorithm>
#include <functional>
#include <utility>

namespace game {
namespace {

const Registered<ProfileManager> registered;

constexpr const char* savedKey = "localSave";
/// The publisher's id of the player whose save lies under `savedKey`.
constexpr const char* hospitalKey = "_hospital";
/// When the save was made that the player has chosen instead.
constexpr const char* chosenKey = "_chosenSave";

bool isBooks(const ReplacedFile& replaced) { return replaced.file.filename() == platform::Books::fileName; }

/// One of the places where the profile is saved.
struct StoredCopy {
    // Null for an empty text as well as for an unreadable one; only `isUnreadable` tells the two
    // apart.
    std::shared_ptr<LocalProfileData> profile;
    bool isUnreadable = false;
};

/// What was put aside earlier stays.
void putAside(const std::string& text, const std::string& key) {
    KeyValueStore& device = KeyValueStore::get();
    // The same text is kept only once, and a different one gets the next free number. If
    // "localSave_unreadable" holds another text, this one goes to "localSave_unreadable2", then to
    // "localSave_unreadable3".
    std::string free = key;
    for (int number = 2; device.has(free) && device.text(free) != text; ++number) free = key + std::to_string(number);
    guarded(free, [&] { device.setText(free, text); });
}

/// A text that makes no sense, or not all of it, is put aside, so that no save can overwrite it.
StoredCopy readCopy(const std::string& text, const char* keyForUnreadable) {
    // No text means that nothing was saved there, which isn't damage: the player must not be asked
    // about lost progress because of it.
    if (text.empty()) return {};
    try {
        std::vector<std::string> problems;
        const auto profile = LocalProfileData::parse(text, problems);
        for (const std::string& problem : problems) log::error("A saved profile is read without {}", problem);
        // A profile that is read in part still counts as readable. The full text is put aside
        // because the next save would write the profile without the parts that are missing here.
        if (!problems.empty()) putAside(text, keyForUnreadable);
        return {profile};
    } catch (const std::exception& error) {
        log::error("A saved profile can't be read and is kept as {}: {}", keyForUnreadable, error.what());
        putAside(text, keyForUnreadable);
        return {nullptr, true};
    }
}

/// Empty when it doesn't tell.
std::string timeOf(const std::string& save) {
    const Json profile = foreignJsonOrNull(save);
    return profile.is_object() ? profile.value("SaveTimeStampTicks", Json()).dump() : "";
}

/// Books that are gone together with their copy begin anew without a word, as for a new player.
void noteLostBooks() {
    std::vector<ReplacedFile>& replaced = replacedFiles();
    if (std::ranges::none_of(replaced, [](const ReplacedFile& each) { return isBooks(each); }))
        replaced.push_back({.file = platform::Books::fileName});
}

// The local copy wins only with a strictly later stamp. With 500 here and 400 online it is taken,
// unless one of the two asks to be overridden; with 500 on both sides the online copy is taken.
// The answer is null only when both are missing.
std::shared_ptr<LocalProfileData> newerOf(const std::shared_ptr<LocalProfileData>& local,
                                          const std::shared_ptr<LocalProfileData>& online) {
    if (!local || !online) {
        GameLog::Log("{}", local    ? "Online profile empty, use the local profile"
                           : online ? "Local profile empty, use the online profile"
                                    : "Local and online profiles empty, just use the old local save");
        return local ? local : online;
    }
    // `OverrideWithRemote` clears the flag that it answers, so the order of these conditions matters.
    const bool isLocalBetter = online->SaveTimeStampTicks < local->SaveTimeStampTicks &&
                               !online->OverrideWithRemote() && !local->OverrideWithRemote();
    GameLog::Log("{}", isLocalBetter ? "Local profile with better time stamp , use the local profile"
                                     : "Online profile with better time stamp , use the online profile");
    return isLocalBetter ? local : online;
}

/// The key of the text that tells what has come in the place of a damaged file.
const char* whatIsBack(const ReplacedFile& replaced, bool isHospitalLost) {
    const auto name = replaced.file.filename();
    if (name == KeyValueStore::fileName)
        return isHospitalLost ? "General/Hospital_Lost_Desc" : "General/Hospital_Back_Desc";
    if (name == platform::AppStore::fileName)
        return replaced.hasCopy ? "General/Purchases_Back_Desc" : "General/Purchases_Lost_Desc";
    // The publisher keeps money and goods, and a copy of the hospital beside the device's own.
    if (isBooks(replaced))
        return replaced.hasCaughtUp ? "General/Goods_From_Account_Desc"
               : replaced.hasCopy   ? "General/Goods_Back_Desc"
                                    : "General/Goods_Lost_Desc";
    return replaced.hasCopy ? "General/Account_Back_Desc" : "General/Account_Lost_Desc";
}

}  // namespace

// Mobile systems may end a paused game without another call, so this can be the last chance to
// save. Coming back needs nothing.
void ProfileManager::applicationPaused(bool isPaused) {
    if (isPaused) SaveProfile();
}
void ProfileManager::applicationQuits() { SaveProfile(); }

void ProfileManager::lateStep() {
    if (!_isInitialized) return;
    if (!replacedFiles().empty() && !_damageNotice.isRunning()) _damageNotice = start(tellOfLaterDamage());
    // Asked on a line of its own so that it happens in every frame; within the condition below,
    // `||` would skip it whenever there are choices to save.
    const bool isDue = _nextSave.isDue();
    // The profile is written out for comparison only when the interval is due, not in each frame.
    // The flag is cleared even if the save is then refused, but the change still differs from
    // `_lastSave`, so a later interval picks it up.
    if (std::exchange(_hasChoices, false) || (isDue && LocalProfileData->toJson() != _lastSave)) SaveProfile();
}

void ProfileManager::InitializeProfile() {
    platform::CrashReporter::SetUserId(Tarvo::Instance()->GetTarvoUserId());
    const bool isReadable = LoadProfile();
    // Has to be asked before `UpdateProfile`, which fills an unsaved profile with the data of a
    // new player.
    const bool isHospitalLost = !LocalProfileData->IsProfileSaved();
    UpdateProfile();
    // Taken only now, because loading may add the lost books to the list. Emptying it also keeps
    // `lateStep` from telling of the same files again.
    auto replaced = std::exchange(replacedFiles(), {});
    if (!replaced.empty())
        guarded(ProfileData::outdatedBooksKey,
                [] { KeyValueStore::get().setInteger(ProfileData::outdatedBooksKey, 1); });
    if (!isReadable)
        askWhetherToStartAnew();
    else
        tellOfReplacedFiles(std::move(replaced), isHospitalLost);
    const auto currencies = GameData::Currencies();
    if (const auto money = currencies ? currencies->get(CurrencyTypes::SoftCurrency) : nullptr)
        money->OnBalanceChanged.add(this, &ProfileManager::OnSoftCurrencyBalanceChanged);
}

void ProfileManager::OnPostDataManagerReady() {
    LocalProfileData->followClock();
    // From a level below the first there would be no way up.
    PlayerRankAndLevel& player = *LocalProfileData->PlayerRankAndLevel;
    player.Level = std::max(player.Level, 1);
    // The inner `max` keeps the upper bound from falling below 1, as `std::clamp` is undefined
    // when its bounds are reversed. With a highest rank of 50, a saved 60 becomes 50 and a 0
    // becomes 1.
    player.Rank = std::clamp(player.Rank, 1, std::max(DataManager::Instance()->GetMaxPlayerRankAndLevel().Rank, 1));
    InitializeMovieEpisodesData();
    LocalProfileData->initializeAllStaffEnergy();
    MigrateDepartmentLockState();
    InitializeDepartmentLockStateData();
}

void ProfileManager::OnSoftCurrencyBalanceChanged(const PlayerCurrencyData& updatedData) {
    // Spending is recorded as a positive amount, so a delta of -30 is passed on as 30. It is
    // negated as a double because the lowest value of a signed integer has no positive counterpart
    // in its own type.
    if (updatedData.delta < 0)
        LocalProfileData->removeSoftCurrencyStatistic(saturated<int>(-static_cast<double>(updatedData.delta)));
    else
        LocalProfileData->addSoftCurrencyStatistic(updatedData.delta);
}

void ProfileManager::recogniseHospital() {
    const KeyValueStore& device = KeyValueStore::get();
    _hospital = Tarvo::Instance()->GetTarvoUserId();
    const std::string played = device.text(hospitalKey);
    // Two devices may also have gone on with the same hospital.
    const std::string chosen = device.text(chosenKey), online = GameState::LoadProfile();
    // A device without a stored id isn't taken for another player's, so its save still counts.
    const bool isOther = !played.empty() && played != _hospital;
    // Without a saved game, the publisher has lost its books, and what is here is all that there is.
    if (online.empty() && isOther && device.has(savedKey)) noteLostBooks();
    // The device's save is given up only when there is one online to take its place. That happens
    // if another player was here last, or if the online save bears the very time stamp that
    // `GiveWayTo` noted.
    _keepsGivenUp = !online.empty() && (isOther || (!chosen.empty() && timeOf(online) == chosen));
    _isDeviceClaimed = false;
    guarded("another hospital", [this] { claimDevice(); });
}

void ProfileManager::claimDevice() {
    // This starts out as true, so there is nothing to claim before `recogniseHospital` has run.
    if (_isDeviceClaimed) return;
    KeyValueStore& device = KeyValueStore::get();
    // The old save goes before the new id is written. The other way round, a game that ended in
    // between would find its own id beside a foreign save and take that for its own.
    if (_keepsGivenUp) {
        device.erase(savedKey);
        KeptOrders::forgetAll();
    }
    if (device.text(hospitalKey) != _hospital) device.setText(hospitalKey, _hospital);
    if (device.has(chosenKey)) device.erase(chosenKey);
    // Reached only when nothing above has thrown. Otherwise both flags stay as they were:
    // `TextOnDevice` goes on hiding the old texts, and the next `KeepOnDevice` tries again.
    _keepsGivenUp = false;
    _isDeviceClaimed = true;
}

std::string ProfileManager::TextOnDevice(std::string_view key) const {
    return _keepsGivenUp ? "" : KeyValueStore::get().text(key);
}

void ProfileManager::KeepOnDevice(std::string_view key, const std::string& text) {
    // If this throws, the text isn't written either, so nothing new comes to lie beside a hospital
    // that was given up.
    claimDevice();
    KeyValueStore::get().setText(key, text);
}

bool ProfileManager::LoadProfile() {
    LocalProfileData = std::make_shared<game::LocalProfileData>();
    // Must come before `TextOnDevice` below, which relies on `_keepsGivenUp` being settled.
    recogniseHospital();
    LocalProfileData->Load();
    const std::string localText = TextOnDevice(savedKey), onlineText = GameState::LoadProfile();
    const StoredCopy online = readCopy(onlineText, "onlineSave_unreadable");
    // Most often both are the same.
    const StoredCopy local = localText == onlineText ? online : readCopy(localText, "localSave_unreadable");
    const auto saved = newerOf(local.profile, online.profile);
    // With no readable copy, the profile that was made above stays in place.
    if (saved) LocalProfileData = saved;
    LocalProfileData->initAfterLoad();
    // It waits until the device keeps the profile that came from it.
    if (saved && GameState::HasReplacement() && SaveProfile()) GameState::DropReplacement();
    // One readable copy is enough, even if the other is damaged. A new player, who has no copies
    // at all, also gets true; false leads to the question whether to start anew.
    return saved || !(local.isUnreadable || online.isUnreadable);
}

void ProfileManager::LoadLocalSave() {
    LocalProfileData = LocalProfileData::parse(KeyValueStore::get().text(savedKey));
}

void ProfileManager::LoadProfile(std::string_view profileData, bool overrideWithRemote) {
    LocalProfileData = LocalProfileData::parse(profileData);
    LocalProfileData->OverrideLocalProfileWithRemote = overrideWithRemote;
}

Routine ProfileManager::ResetProfile(bool destroyLocal) {
    const auto flow = SceneTransitionManager::Instance();
    // Another change of scenes may still be under way, and this one has to wait for it.
    co_await until([flow] { return flow->IsAvailableForTransition(); });
    if (destroyLocal) {
        // No room may work on records that are gone.
        co_await flow->LoadSceneAsync(SceneIndexEnum::InitializationIdle, nullptr);
        LocalProfileData->Reset();
        setUpNewProfile();
        // Told once the new profile is complete and before the hospital opens, so that features
        // find the new records and not the old ones.
        Features::tell(&Feature::profileIsReset);
    }
    co_await flow->LoadSceneAsync(SceneIndexEnum::HospitalMainView, nullptr);
}

void ProfileManager::GiveWayTo(const std::string& save) {
    // Only the time stamp is noted. `recogniseHospital` compares it with the online save at the
    // next loading, so the device's save remains valid if the chosen one never arrives.
    guarded("the chosen save", [&] { KeyValueStore::get().setText(chosenKey, timeOf(save)); });
}

void ProfileManager::askWhetherToStartAnew() {
    // Pausing or quitting would otherwise write the empty profile over the saves while the
    // question is open. Declining quits the game with this still off, so nothing is overwritten
    // then either.
    ProfileSave = false;
    const auto question =
        makeWarning<SmallPopUpNotCloseModel>("General/Profile_Unreadable_Title", "General/Profile_Unreadable_Desc");
    question->isError = true;
    question->buttonAcceptTextKey = "General/Profile_Unreadable_New";
    question->buttonDeniedTextKey = "General/Profile_Unreadable_Quit";
    question->onAcceptAction = [this] {
        // Nothing is saved at this point. `_lastSave` is still empty, so the next automatic save
        // finds a difference and writes the new profile.
        ProfileSave = true;
        _isInitialized = true;
        PopUpManager::Instance()->CloseCurrentPopUp();
    };
    question->onDeclineAction = [] { Application::get().quit(); };
    PopUpManager::Instance()->ShowPopUp(question);
}

void ProfileManager::tellOfReplacedFiles(std::vector<ReplacedFile> files, bool isHospitalLost) {
    // The end of the chain: each accepted message calls this method again with one file less. At
    // the start of the game, only this lets `lateStep` begin its work.
    if (files.empty()) {
        _isInitialized = true;
        return;
    }
    // Files are told of from the back of the list, so this has to read the last one before it is
    // removed below.
    const auto notice =
        makeWarning<SmallPopUpNotCloseModel>("General/Storage_Damaged_Title", whatIsBack(files.back(), isHospitalLost));
    files.pop_back();
    notice->isError = true;
    notice->onAcceptAction = [this, left = std::move(files), isHospitalLost] {
        PopUpManager::Instance()->CloseCurrentPopUp();
        tellOfReplacedFiles(left, isHospitalLost);
    };
    PopUpManager::Instance()->ShowPopUp(notice);
}

Routine ProfileManager::tellOfLaterDamage() {
    // A damaged account may lead to a choice between two hospitals, which would take the message away.
    co_await realSeconds(1);
    co_await SceneTransitionManager::untilPlaying();
    // During a merge the list is left untouched, so `lateStep` starts this routine again and the
    // message is only delayed. The hospital doesn't count as lost here, since the running game
    // still holds its profile.
    if (!AccountSwitch::isMerging()) tellOfReplacedFiles(std::exchange(replacedFiles(), {}), false);
}

Routine ProfileManager::tellOfFullDisk() {
    co_await SceneTransitionManager::untilPlaying();
    // Expires once nobody holds the message any more, so there is at most one at a time, and a
    // later one can still be shown.
    static std::weak_ptr<SmallPopUpModel> shown;
    if (!shown.expired()) co_return;
    const auto notice = makeWarning("General/Disk_Full_Title", "General/Disk_Full_Desc");
    shown = notice;
    notice->isError = true;
    PopUpManager::Instance()->ShowPopUp(notice);
}

void ProfileManager::UpdateProfile() {
    if (!LocalProfileData->IsProfileSaved()) return setUpNewProfile();
    indexDepartments();
    GameLog::Log("Updating Profile: id: {}", Tarvo::Instance()->GetTarvoUserId());
}

void ProfileManager::indexDepartments() {
    // Without a readable wing the player's rooms would stand nowhere.
    auto& wings = LocalProfileData->HospitalWingsOwned;
    if (std::ranges::find(wings, onlyWing, &ProfileHospitalData::WingId) == wings.end())
        wings.insert(wings.begin(),
                     std::make_shared<ProfileHospitalData>(onlyWing, LocalProfileData->HospitalDepartmentSlots));
    for (const auto& wing : wings) {
        RecordMap<int, ProfileDepartmentData> rooms;
        for (const auto& department : LocalProfileData->DepartmentsOwned) {
            if (department->WingId != wing->WingId) continue;
            // A second department with the same number is only logged. It remains in
            // `DepartmentsOwned`, and its staff are still entered below.
            if (!rooms.add(department->RoomNumber, department))
                GameLog::LogError(
                    "[ProfileManager] Updateprofile(): trying to add department with roomNumber {} which already "
                    "exists in the department map",
                    department->RoomNumber);
            for (const int staff : department->StaffData)
                if (!StaffUsedByDepartments.add(staff, department))
                    GameLog::LogError(
                        "[ProfileManager] Updateprofile(): trying to add staff with id {} which already exists in the "
                        "_staffUsedByDepartments map",
                        staff);
        }
        if (!rooms.empty()) DepartmentsByWingMap.push_back(std::move(rooms));
    }
    // Keeps a map for the first wing even if the player has no rooms, so that index 0 is valid
    // after loading.
    if (DepartmentsByWingMap.empty()) DepartmentsByWingMap.emplace_back();
}

void ProfileManager::setUpNewProfile() {
    LocalProfileData->PlayerID = 0;
    LocalProfileData->UpdatePlayerHash("0");
    CurrencyDataResponse& reputation = *LocalProfileData->ReputationData;
    reputation.type = "Reputation";
    reputation.user_id = Tarvo::Instance()->GetTarvoUserId();
    reputation.created_at = reputation.updated_at = TimeManager::Instance()->CurrentTime().toString();
    LocalProfileData->CreateNewHospital();
    // Drops the rooms of the profile before, as after a reset, and leaves one empty map for the
    // wing just created.
    DepartmentsByWingMap.assign(1, {});
    StaffUsedByDepartments.clear();
}

bool ProfileManager::SaveProfile() {
    // Refused while progress must not change, before the first load, and during a hold. When the
    // hold ends, it calls this again, so changes made meanwhile are saved together.
    if (!ProfileSave || !LocalProfileData->hasFirstLoad() || _changesTogether.isHeld()) return false;
    // Has to precede `toJson`, since the stamp must be in the text for `newerOf` to compare the
    // copies at the next start.
    LocalProfileData->saveTimeStamp();
    const std::string text = LocalProfileData->toJson();
    // A full disk leaves the last save as it was; the next one tries again. The player hears of it once.
    bool isKept = false, isFull = false;
    // Each step is guarded by itself, so a failure on the device doesn't keep the save from the
    // publisher. A full disk is noted and thrown on, so that `guarded` deals with it like any
    // other error.
    const auto keep = [&](const char* what, const std::function<void()>& write) {
        guarded(what, [&] {
            try {
                write();
            } catch (const DiskFull&) {
                isFull = true;
                throw;
            }
        });
    };
    keep("saving the profile", [&] {
        KeepOnDevice(savedKey, text);
        // Reached only if the write didn't throw. After a failure `_lastSave` stays old too, which
        // makes `lateStep` try again when the interval is due.
        isKept = true;
        _lastSave = text;
    });
    keep("saving the profile online", [&] { GameState::SaveProfile(text); });
    keep("saving the profile", [] { KeyValueStore::get().flush(); });
    // Tells only when the state turns from not full to full. For saves that go well, full, full,
    // well, full, the player hears of it at the second and the fifth.
    if (!std::exchange(_diskIsFull, isFull) && isFull) TellOfFullDisk();
    return isKept;
}

}  // namespace game
