/*
 * Measures how long a profile takes to load and to save. The fixture builds a small game on a
 * temporary folder, fills its profile and saves it once, so that loading finds something. The
 * benchmark with receipts uses the same Game without the fixture, on a folder where a ledger has
 * been filled beforehand.
 */
#include "engine/app/application.h"
#include "engine/assets/content.h"
#include "engine/base/clock.h"
#include "engine/scene/routine.h"
#include "engine/scene/scene_files.h"
#include "engine/scene/world.h"
#include "engine/storage/key_value_store.h"
#include "game/backend/sdk/tarvo.h"
#include "game/core/connection/time_manager.h"
#include "game/profile/profile_manager.h"
#include "game/startup/initialization_manager.h"
#include "platform/publisher/account.h"

#include <benchmark/benchmark.h>

#include <filesystem>

using namespace game;

namespace {

/// A player of many years: 200 departments and staff, 2000 missions.
class BigProfile : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override {
        std::filesystem::create_directories(folder_);
        game_ = std::make_unique<Game>(folder_);
        LocalProfileData& profile = *game_->manager.LocalProfileData;
        profile.PlayerID = 0;
        profile.PlayerHash = "0";
        profile.CreateNewHospital();
        // Department i holds the one person with the id i, so each person works in exactly one
        // place.
        for (int i = 1; i <= 200; ++i) {
            const auto department = std::make_shared<ProfileDepartmentData>(0, i, DepartmentType::WARD);
            department->StaffData = {i};
            profile.DepartmentsOwned.push_back(department);
            const auto staff = std::make_shared<ProfileStaffData>();
            staff->StaffID = i;
            staff->StaffTypeID = "nurse_" + std::to_string(i);
            profile.StaffOwned.push_back(staff);
        }
        for (int i = 0; i < 2000; ++i)
            profile.MissionStates.add("main_mission_" + std::to_string(i), std::make_shared<ProfileMissionData>());
        // The lists were filled directly, so the profile is initialised over them before it is
        // saved.
        profile.initAfterLoad();
        game_->manager.SaveProfile();
    }
    void TearDown(benchmark::State&) override {
        // The game goes first, as its store works on the folder.
        game_.reset();
        std::filesystem::remove_all(folder_);
    }

    struct Game {
        explicit Game(const std::filesystem::path& folder) : store(folder), application("1.0", folder) {
            SceneObject& sdk = world.activeScene().addObject("Sdk");
            // Adding the component to an inactive object leaves time to clear the flag; switching
            // the object on comes after that.
            sdk.setActive(false);
            sdk.add<Tarvo>().initializeOnCreation = false;
            sdk.setActive(true);
        }

        // Members are built in this order, whatever the constructor's list says: the managers at
        // the end are added to the world and so need it, and it comes after the store and the
        // application. The constructor's body runs last.
        Clock clock;
        Routines routines;
        Content content{{CONTENT_FOLDER}};
        SceneFiles files;
        KeyValueStore store;
        Application application;
        World world;
        SceneObject& managers = world.activeScene().addObject("Managers");
        InitializationManager& initialization = managers.add<InitializationManager>();  // knows the configuration
        TimeManager& time = managers.add<TimeManager>();
        ProfileManager& manager = managers.add<ProfileManager>();
    };

protected:
    std::unique_ptr<Game> game_;

private:
    const std::filesystem::path folder_ = std::filesystem::temp_directory_path() / "whiskerfield-profile-bench";
};

/// The device's copy and the publisher's.
BENCHMARK_DEFINE_F(BigProfile, load)(benchmark::State& state) {
    for (auto _ : state) game_->manager.InitializeProfile();
}
BENCHMARK_REGISTER_F(BigProfile, load)->Unit(benchmark::kMillisecond);

BENCHMARK_DEFINE_F(BigProfile, save)(benchmark::State& state) {
    for (auto _ : state) game_->manager.SaveProfile();
    // The length of the stored text in thousands: 250,000 characters show as 250.
    state.counters["kB"] = static_cast<double>(game_->store.text("localSave").size()) / 1000;
}
BENCHMARK_REGISTER_F(BigProfile, save)->Unit(benchmark::kMillisecond);

/// An order and the save after it, in a new hospital whose player is logged in and has so many receipts already.
void saveWithReceipts(benchmark::State& state) {
    const auto folder = std::filesystem::temp_directory_path() / "whiskerfield-receipts-bench";
    std::filesystem::remove_all(folder);
    {
        // The block closes the ledger before the game opens the same folder.
        platform::Ledger ledger(
            folder / "publisher",
            {.currencies = {{"Coins", 0}}, .items = {}, .bundles = {}, .boxes = {}, .packages = {}});
        platform::Account(ledger, folder / "publisher").enter("anna", "network");
        // The number makes every key different, so each call is an order of its own and leaves its
        // own receipt.
        for (int i = 0; i < state.range(0); ++i)
            ledger.once(fmt::format("tillOrder-134326080000000000-{} currency 1", i),
                        [&] { return ledger.changeCurrency(1, 1); });
    }
    {
        BigProfile::Game game(folder);
        // Loading and a first save happen before the clock runs.
        game.manager.InitializeProfile();
        game.manager.SaveProfile();
        int orders = 0;
        for (auto _ : state) {
            // The counter gives each round a new order, order-1, order-2 and so on, so none is
            // taken for a repetition.
            Tarvo::Instance()->AddCurrencyToWallet(1, 1, "", "", "", fmt::format("order-{}", ++orders));
            if (!game.manager.SaveProfile()) state.SkipWithError("nothing is saved");
        }
        // Without this folder the publisher's side got nothing, and the times would not include
        // handing in.
        if (!exists(folder / "publisher" / "accounts")) state.SkipWithError("nothing is handed in");
    }
    std::filesystem::remove_all(folder);
}
// The iterations are fixed because each adds an order: 20 on top of none here, 300 on top of
// 30,000 below, which is one percent more.
BENCHMARK(saveWithReceipts)->Arg(0)->Iterations(20)->Unit(benchmark::kMillisecond);
BENCHMARK(saveWithReceipts)->Arg(30'000)->Iterations(300)->Unit(benchmark::kMillisecond);

}  // namespace
