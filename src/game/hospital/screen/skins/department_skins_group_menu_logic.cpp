/*
 * Lists the skins that one department can wear as a row of buttons and puts a tapped one on.
 * DepartmentSkinsGroupMenuLogic::Init creates a button for each skin and passes it a callback; a
 * tap comes back through it to OnDepartmentSkinSelected, which writes the department's record,
 * asks for a save, updates the buttons and tells the listeners. Buttons don't change their own
 * state on a tap: the menu sets it on all of them. The menu's Init must run before a skin can be
 * chosen, since it supplies the record.
 */
#include "game/hospital/screen/skins/department_skins_group_menu_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/assets/pictures.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/skin_tables.h"
#include "game/hospital/screen/skins/skin_notifiers.h"
#include "game/profile/profile_manager.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<DepartmentSkinButtonController> registeredButton;
const Registered<DepartmentSkinsGroupMenuLogic> registered;

constexpr const char* _departmentNameSkinMenuTitle = "DepartmentInfo/Department_Name_Skin_Menu_Title";

}  // namespace

// A skin

void DepartmentSkinButtonController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_skinName, _skinIcon, _skinWall, _selectedGroup, _selectButton));
    fields.method("OnButtonClick", this, &DepartmentSkinButtonController::OnButtonClick);
}

// Texts, pictures and selection are all set here, so a new button is complete after this one call.
// The callback must not be empty, because OnButtonClick calls it without a test.
void DepartmentSkinButtonController::Init(const RowPtr<SkinDepartmentEntriesData>& departmentSkinData, bool isSelected,
                                          std::function<void(const std::string&)> onSelected) {
    _departmentSkinData = departmentSkinData;
    _onSelected = std::move(onSelected);
    _skinName->setText(localised(departmentSkinData->Shortnamelocalizedkey));
    showPicture(*_skinIcon, {departmentSkinData->Iconassetname, departmentSkinData->Iconassetbundlename});
    showPicture(*_skinWall, {departmentSkinData->Materialiconpath, departmentSkinData->Materialiconbundle});
    SetSelectedState(isSelected);
}

// The worn skin's button shows its marker and can't be pressed; the others are the reverse.
void DepartmentSkinButtonController::SetSelectedState(bool isSelected) {
    _isSelected = isSelected;
    _selectButton->setInteractable(!isSelected);
    _selectedGroup->setActive(isSelected);
}

void DepartmentSkinButtonController::OnButtonClick() {
    // A click on the skin that is already worn ends here, without sound, save or notification,
    // even if it gets past the disabled button.
    if (_isSelected) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonAccept_D);
    // The menu answers by calling SetSelectedState on this button too, which is why _isSelected
    // isn't changed here.
    _onSelected(_departmentSkinData->Departmentskinid);
}

// All of them

void DepartmentSkinsGroupMenuLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_roomNameTitle, _skinsButtonsContainer, _skinButton));
    fields.method("OnDepartmentSkinTrayOutsideClick", this,
                  &DepartmentSkinsGroupMenuLogic::OnDepartmentSkinTrayOutsideClick);
}

// Can be called again for another department: title, record and callback are replaced and the
// buttons are built anew.
void DepartmentSkinsGroupMenuLogic::Init(const RecordPtr<ProfileDepartmentData>& selectedProfileDepartmentData,
                                         const DepartmentDataEntriesData& selectedDepartmentData,
                                         std::function<void()> onCancel) {
    _onCancel = std::move(onCancel);
    _selectedProfileDepartmentData = selectedProfileDepartmentData;
    _roomNameTitle->setText(
        formatText(localised(_departmentNameSkinMenuTitle), {localised(selectedDepartmentData.Namelocalizedkey)}));
    // Former buttons are hidden before they are destroyed, so they are out of sight even if the
    // removal takes effect later.
    for (const auto& former : _departmentSkinButtonList) {
        former->object().setActive(false);
        former->object().destroy();
    }
    // OnDepartmentSkinSelected walks this list, so it must not keep buttons that were destroyed.
    _departmentSkinButtonList.clear();
    const auto skins =
        ProfileManager::Instance()->GetAvailableDepartmentSkinIdsForThisDepartment(*selectedProfileDepartmentData);
    // With one skin or none there is nothing to choose, and the container stays without buttons.
    // The test comes after the title and the clean-up, so nothing of the former department
    // remains.
    if (skins.size() < 2) return;
    for (const std::string& skin : skins) {
        auto& button = World::get()
                           .instantiate(_skinButton, _skinsButtonsContainer.get())
                           .require<DepartmentSkinButtonController>();
        // The object carries the skin's id as its name, which tells the buttons apart in the
        // scene.
        button.object().name = skin;
        // The button is marked when the record already names this skin. Its callback refers to
        // this menu, so it must not be called after the menu is gone.
        button.Init(DataManager::Instance()->SkinDepartmentDataMap.get(skin),
                    selectedProfileDepartmentData->CurrentDepartmentSkinId == skin,
                    [this](const std::string& id) { OnDepartmentSkinSelected(id); });
        _departmentSkinButtonList.emplace_back(&button);
    }
}

void DepartmentSkinsGroupMenuLogic::OnDepartmentSkinSelected(const std::string& selectedDepartmentSkinId) {
    GameLog::Log("OnDepartmentSkinSelected with selectedDepartmentSkinId: {}", selectedDepartmentSkinId);
    // The record is changed before anything else, so the save and the listeners of
    // TriggerSkinChanged meet the new skin.
    _selectedProfileDepartmentData->CurrentDepartmentSkinId = selectedDepartmentSkinId;
    ProfileManager::Instance()->SaveAfterFrame();
    // Selection is worked out afresh for each button. With skins A, B and C and a change from A to
    // B, A is released, B is marked and C stays free.
    for (const auto& button : _departmentSkinButtonList)
        button->SetSelectedState(button->GetDepartmentSkinData()->Departmentskinid == selectedDepartmentSkinId);
    SkinDepartmentsNotifier::TriggerSkinChanged(_selectedProfileDepartmentData);
}

void DepartmentSkinsGroupMenuLogic::OnDepartmentSkinTrayOutsideClick() {
    // The menu doesn't close itself; that is left to the callback, which may be empty.
    if (_onCancel) _onCancel();
}

}  // namespace game
