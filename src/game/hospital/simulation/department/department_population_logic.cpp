/*
 * Fills a department room with figures. Patients are made hidden at their places in Init and then
 * switched on and off by amount, while staff and pets are loaded from the names in a table row and
 * destroyed again when they have no reason to be there. Init has to come first, since the places
 * and the limits of both groups are read there. Once the staff stand, loadStaff checks for pets,
 * because pets need staff and, outside the break room, a patient as well. The staff's figures take
 * the names that setTeam keeps, whether it is called before or after they are loaded.
 */
#include "game/hospital/simulation/department/department_population_logic.h"

#include "engine/base/random.h"
#include "engine/scene/component_types.h"
#include "game/backend/bridge/free_screen.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/hospital/look/farewell.h"
#include "game/hospital/look/toy.h"
#include "game/hospital/screen/hospital_main_view_controller.h"

#include <algorithm>
#include <numeric>

namespace game {
namespace {

const Registered<DepartmentPopulationLogic> registered;

}  // namespace

// May run again for the same room: whatever stood in the former look is destroyed first. When no
// RoomLook is found below the object, the lists stay empty and the three questions about
// configured places answer false.
void DepartmentPopulationLogic::Init(Ref<HospitalMainViewController> /*sceneController*/, DepartmentType type) {
    _departmentType = type;
    _look = object().componentBelow<RoomLook>();
    // The exchange empties the member before the first object is destroyed, so the list never
    // holds an entry whose object is gone.
    for (const auto& former : std::exchange(_patientCharactersList, {}))
        if (former.NoPatientObj) former.NoPatientObj->destroy();
    // They stood in the former look of the room.
    _animatedStaffs.clear();
    _animatedPets.clear();
    if (!_look) return;
    for (const RoomLook::Spot& spot : _look->patientSpots()) {
        // Whoever has not come yet takes no memory.
        spot.anchor->setActive(false);
        _look->put(spot);
        // Entries follow the order of patientSpots(), so an index here is also the index of the
        // spot. sendHome relies on that.
        _patientCharactersList.push_back({spot.anchor, _look->putVacant(spot)});
    }
    const auto tables = DataManager::Instance();
    _animatedStaffs.most = tables->generalValue(GeneralDataEntriesId::DepartmentAnimatedStaffMaxAmount).Intvalue;
    _animatedPets.most = tables->generalValue(GeneralDataEntriesId::DepartmentAnimatedPetAmount).Intvalue;
}

// Figures that come from the tables

void DepartmentPopulationLogic::Group::clear() {
    // Loading ends before the figures go. Otherwise the routine could add a figure after the list
    // was emptied.
    loading.stop();
    for (const Figure& figure : figures)
        if (figure.object) figure.object->destroy();
    figures.clear();
}

// Puts up to `most` figures on places drawn at random. Spots, names and bundle are taken by value
// because the routine goes on after the statement that started it; `group` may be a reference, as
// both groups are members.
Routine DepartmentPopulationLogic::load(Group& group, std::vector<RoomLook::Spot> spots,
                                        std::vector<std::string> assets, std::string bundle, const char* kind) {
    // Without names there is nothing to load, and the remainder below would divide by 0.
    if (assets.empty()) co_return;
    std::vector<std::size_t> places(spots.size());
    std::iota(places.begin(), places.end(), std::size_t{0});
    Random::ofThisThread().shuffle(places);
    // With 5 spots and a limit of 3, a shuffle to 4, 0, 2, 1, 3 keeps 4, 0 and 2. A negative limit
    // counts as 0, since the cast would turn it into a huge number.
    places.resize(std::min(places.size(), static_cast<std::size_t>(std::max(group.most, 0))));
    for (const std::size_t place : places) {
        std::shared_ptr<const TemplateAsset> figure;
        // The place picks the asset, not the turn in the loop, so a spot gets the same figure
        // whenever it is drawn. With 2 names, place 3 gets name 1, and places 0, 2 and 4 get name
        // 0.
        co_await AssetLoaderAsyncOperation::LoadAsset(assets[place % assets.size()], bundle, figure);
        // A figure that can't be loaded leaves its place empty, and the others still come.
        if (!figure) {
            GameLog::LogError("[DepartmentPopulationLogic] The {} to load for department {} is null", kind,
                              enumName(_departmentType));
            continue;
        }
        SceneObject& made = World::get().instantiate(figure->name, spots[place].anchor.get());
        made.setLayerOfAll(object().layer);
        Toy& toy = made.require<Toy>();
        toy.setLoop(spots[place].plan->loop);
        // The toy's own name is kept before showTeam may replace it, so that the figure can go
        // back to it.
        group.figures.push_back({&made, toy.name, toy.movement.isAnimated});
    }
}

// Staff

bool DepartmentPopulationLogic::HasStaff() const {
    // False while the first figure is still loading, which is why loadStaff looks for pets only
    // after the wait.
    return std::ranges::any_of(_animatedStaffs.figures, &Group::Figure::isAnimated);
}

void DepartmentPopulationLogic::ShowAllCurrentStaff(int currentStaffAmount,
                                                    const RowPtr<DepartmentDataEntriesData>& departmentEntryData) {
    if (currentStaffAmount > 0) OnStaffAdded(currentStaffAmount, departmentEntryData);
}

void DepartmentPopulationLogic::OnStaffAdded(int /*currentStaffAmount*/,
                                             const RowPtr<DepartmentDataEntriesData>& departmentEntryData) {
    // The whole group comes at once, so a second member who arrives while the figures stand or
    // load starts nothing new.
    if (HasStaffConfigured() && _animatedStaffs.figures.empty() && !_animatedStaffs.loading.isRunning())
        start(loadStaff(departmentEntryData));
}

Routine DepartmentPopulationLogic::loadStaff(RowPtr<DepartmentDataEntriesData> departmentEntryData) {
    // The handle of the inner routine is kept in the group, so that clear() can stop the loading
    // and OnStaffAdded can see that it runs.
    _animatedStaffs.loading =
        start(load(_animatedStaffs, _look->staffSpots(), departmentEntryData->Staffpopulationassetname,
                   departmentEntryData->Staffpopulationassetbundlename, "staff"));
    co_await _animatedStaffs.loading;
    // Figures arrive with their usual toys. A team that was set during the wait is put on them
    // here.
    showTeam();
    CheckForAddAnimatedPets(departmentEntryData);
}

void DepartmentPopulationLogic::OnStaffRemoved(int currentStaffAmount) {
    // While one member is left the figures stay; only the last one to go takes them away.
    if (currentStaffAmount > 0) return;
    _animatedStaffs.clear();
    CheckForRemoveAnimatedPets();
}

void DepartmentPopulationLogic::setTeam(std::vector<std::string> team) {
    _team = std::move(team);
    showTeam();
}

// With a team of 2 and 3 figures, figures 0 and 1 take the names of the team and figure 2 goes
// back to its usual toy. Members beyond the last figure aren't shown.
void DepartmentPopulationLogic::showTeam() {
    for (std::size_t i = 0; i < _animatedStaffs.figures.size(); ++i) {
        const Group::Figure& figure = _animatedStaffs.figures[i];
        Toy& toy = figure.object->require<Toy>();
        const std::string& who = i < _team.size() ? _team[i] : figure.usualToy;
        if (toy.name != who) toy.set(who, toy.loop);
    }
}

// Patients

bool DepartmentPopulationLogic::HasPatients() const {
    return std::ranges::any_of(_patientCharactersList, [](const auto& patient) {
        return patient.PatientObj && patient.PatientObj->isSelfActive();
    });
}

// The break room has company as soon as staff are there. Elsewhere at least one patient must be
// visible too.
bool DepartmentPopulationLogic::CanShowAnimatedPatients() const {
    return HasStaff() && (_departmentType == DepartmentType::BREAK_ROOM || HasPatients());
}

void DepartmentPopulationLogic::ShowAllCurrentPatients(int currentPatientAmount,
                                                       const RowPtr<DepartmentDataEntriesData>& departmentEntryData) {
    // Starts at 1 because OnPatientAdded expects the amount after each arrival. Patients above the
    // amount are left as they are.
    for (int i = 1; i <= currentPatientAmount; ++i) OnPatientAdded(i, departmentEntryData);
    CheckForRemoveAnimatedPets();
    CheckForAddAnimatedPets(departmentEntryData);
}

void DepartmentPopulationLogic::OnPatientAdded(int currentPatientAmount,
                                               const RowPtr<DepartmentDataEntriesData>& /*departmentEntryData*/) {
    // The third patient takes place 2. An amount of 0 wraps round to the largest number and fails
    // the check below, as does an amount above the number of beds.
    const auto place = static_cast<std::size_t>(currentPatientAmount) - 1;
    if (place < _patientCharactersList.size()) _patientCharactersList[place].TogglePatient(true);
}

void DepartmentPopulationLogic::OnPatientRemoved(int currentPatientAmount) {
    // The amount is already the lower one, so it is also the index of the patient who left: with 2
    // remaining, place 2 is switched off.
    const auto place = static_cast<std::size_t>(currentPatientAmount);
    if (place < _patientCharactersList.size()) _patientCharactersList[place].TogglePatient(false);
    CheckForRemoveAnimatedPets();
}

void DepartmentPopulationLogic::sendHome(int currentPatientAmount) {
    if (!HasPatientsConfigured()) return;
    // A full ward has more patients than beds that are seen.
    if (static_cast<std::size_t>(currentPatientAmount) >= _patientCharactersList.size())
        Farewell::begin(_look->patientSpots().back(), somebodyElse());
    // Runs from the last bed down to the new amount. With 4 beds and 1 patient left it visits
    // places 3, 2 and 1; with 6 left it doesn't run at all.
    for (auto place = _patientCharactersList.size(); place-- > static_cast<std::size_t>(currentPatientAmount);) {
        if (!_patientCharactersList[place].PatientObj->isSelfActive()) continue;
        const RoomLook::Spot& bed = _look->patientSpots()[place];
        Farewell::begin(bed, {bed.toy, bed.plan->loop});
        OnPatientRemoved(static_cast<int>(place));
    }
    CheckForRemoveAnimatedPets();
}

Routine DepartmentPopulationLogic::showWhoWentHome(int number) {
    co_await untilScreenIsFree();
    // Asked after the wait, since Init may have given the room another look by then.
    if (!HasPatientsConfigured()) co_return;
    const auto bed =
        std::ranges::find_if(_look->patientSpots(), [](const auto& spot) { return !spot.anchor->isSelfActive(); });
    Farewell::Guest guest = somebodyElse();
    if (number > 1) guest.balloon = "balloons";
    // An empty bed is preferred, so that the guest doesn't appear on top of a patient. If none is
    // empty, the last one serves.
    Farewell::begin(bed == _look->patientSpots().end() ? _look->patientSpots().back() : *bed, guest);
}

// Tries the four kinds in this order and takes the first that no visible patient has. If all four
// are in bed, the grey cat comes.
Farewell::Guest DepartmentPopulationLogic::somebodyElse() const {
    for (const char* toy : {"poodle", "cat", "rabbit", "dog"})
        if (std::ranges::none_of(_look->patientSpots(),
                                 [toy](const auto& spot) { return spot.anchor->isSelfActive() && spot.toy == toy; }))
            return {toy, "happy"};
    return {"grey-cat", "happy"};
}

void DepartmentPopulationLogic::ToggleAllPatients(bool enable) {
    for (const auto& patient : _patientCharactersList) patient.TogglePatient(enable);
}

// Pets

void DepartmentPopulationLogic::CheckForAddAnimatedPets(const RowPtr<DepartmentDataEntriesData>& departmentEntryData) {
    if (!HasPetConfigured() || !_animatedPets.figures.empty() || !CanShowAnimatedPatients() ||
        _animatedPets.loading.isRunning())
        return;
    _animatedPets.loading = start(load(_animatedPets, _look->petSpots(), departmentEntryData->Petpopulationassetname,
                                       departmentEntryData->Petpopulationassetbundlename, "pet"));
}

void DepartmentPopulationLogic::CheckForRemoveAnimatedPets() {
    // Also stops pets that are still loading, because clear() ends the routine of the group.
    if (!CanShowAnimatedPatients()) _animatedPets.clear();
}

}  // namespace game
