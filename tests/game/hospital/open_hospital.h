#pragma once

#include "engine/render/texture_loader.h"
#include "game/core/connection/time_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/logic_rows.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/hospital_simulation_manager.h"
#include "game/profile/profile_manager.h"
#include "game/startup/launch.h"
#include "tests/game/launched_game.h"

/// What must be there before the game is: a folder for the player's data, and whoever loads its pictures.
struct PlayerFolder {
    TemporaryFolder data;
    engine::TextureLoader pictures;
};

/// The real game in its real hospital, whose time goes as a test likes. The player is a `Veteran`.
class OpenHospital : public LaunchedGame {
protected:
    explicit OpenHospital(const std::filesystem::path& data) : LaunchedGame(data) {
        std::filesystem::remove(folder() / "scenes/HospitalMainView.json");
        linkGeneratedContent();
        files.forget();
        wayToHospitalAsVeteran();
        if (!engine::World::get().find<game::HospitalMainViewController>())
            throw std::runtime_error("the hospital doesn't open");
        settle();
    }

    /// The pictures and sounds that are made while the game is built.
    void linkGeneratedContent() const {
        const std::filesystem::path made = game::launchSettings({}).contentRoots.back();
        for (const char* kind : {"pictures", "sounds", "Narrative"}) {
            std::filesystem::create_directories(folder() / kind);
            for (const auto& file : std::filesystem::directory_iterator(made / kind)) {
                const auto link = folder() / kind / file.path().filename();
                if (!std::filesystem::exists(link)) std::filesystem::create_symlink(file.path(), link);
            }
        }
    }
    /// Lets the publisher answer.
    void settle() {
        for (int i = 0; i < 10; ++i) uiFrame();
    }
    /// Gives whatever comes unasked the quiet moment that it waits for.
    void rest() {
        for (int i = 0; i < 20; ++i) uiFrame(0.1);
    }
    /// Leaves the hospital and comes back, as a start of the game does.
    void reopen() {
        game::HospitalMainViewController::GoToHospital();
        for (int i = 0; i < 100 && (i == 0 || !isInHospital()); ++i) uiFrame();
        if (!isInHospital()) throw std::runtime_error("the hospital doesn't open");
    }
    /// The hospital finds in its next frame that time has passed.
    static void pass(double seconds) {
        // The server says so too when it is asked.
        engine::device_clock::pass(engine::TimeSpan::fromSeconds(seconds));
        const auto clock = game::TimeManager::Instance();
        clock->setTimeFromServer(clock->CurrentTime() + engine::TimeSpan::fromSeconds(seconds));
    }

    static game::ProfileManager& profiles() { return *game::ProfileManager::Instance(); }
    static game::LocalProfileData& profile() { return *profiles().LocalProfileData; }
    static game::HospitalMainViewController& hospital() {
        return *engine::World::get().find<game::HospitalMainViewController>();
    }
    static game::DepartmentGridLogic& grid() { return *hospital().GridLogic(); }
    static engine::Ref<game::DepartmentObjectLogic> department(int room) {
        return game::DepartmentGridLogic::departmentInRoom(room);
    }

    /// A finished department with staff of its own; seen after `reopen`.
    static game::RecordPtr<game::ProfileDepartmentData> give(int room, game::DepartmentType type, int level = 1) {
        profiles().CreateNewDepartmentEntry(0, room, type);
        profile().FinishConstructionInDepartment(0, room);
        const auto record = profiles().GetDepartmentData(0, room);
        record->Level = level;
        const auto row = game::DataManager::Instance()->RoomsTypeDataMap.get(type);
        for (int i = 0; i < game::getStaffSlots(*row, level); ++i)
            profiles().AddStaffToDepartment(0, room, recruit(row->STAFFCATEGORY));
        return record;
    }
    /// The id of a new member of the staff.
    static int recruit(game::StaffCategory category) {
        for (const auto& [id, row] : game::DataManager::Instance()->StaffConfigurationDataMap)
            if (!profile().hasStaffProfileDataByType(id) &&
                (category == game::StaffCategory::NONE || row->STAFFCATEGORY == category))
                return profile().AddNewStaff(id, 0, 0, 0);
        throw std::runtime_error("nobody left to recruit");
    }
};
