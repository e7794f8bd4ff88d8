#include "game/profile/profile_manager.h"

#include "engine/base/guarded.h"
#include "engine/scene/component_types.h"
#include "engine/storage/key_value_store.h"
#include "engine/base/json.h"

namespace game {

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(LocalProfileData, PlayerName, HospitalName, MainNarrativeThread,
                                                InitializeFTUE, IsMusicEnabled, IsSfxEnabled)

namespace {

const Registered<ProfileManager> registered;

constexpr const char* savedKey = "localSave";

}  // namespace

void ProfileManager::applicationPaused(bool isPaused) {
    if (isPaused) SaveProfile();
}
void ProfileManager::applicationQuits() { SaveProfile(); }

void ProfileManager::InitializeProfile() {
    LocalProfileData = std::make_shared<game::LocalProfileData>();
    const std::string saved = KeyValueStore::get().text(savedKey);
    if (!saved.empty())
        guarded("profile", [&] { *LocalProfileData = nlohmann::json::parse(saved).get<game::LocalProfileData>(); });
}

void ProfileManager::SaveProfile() {
    if (!LocalProfileData) return;
    KeyValueStore::get().setText(savedKey, nlohmann::json(*LocalProfileData).dump());
    KeyValueStore::get().flush();
}

void ProfileManager::SetProfileForFTUE() { LocalProfileData->InitializeFTUE = false; }

}  // namespace game
