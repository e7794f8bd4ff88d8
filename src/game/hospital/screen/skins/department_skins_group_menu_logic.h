#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/index.h"
#include "game/profile/records/records.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace game {

struct DepartmentDataEntriesData;
struct ProfileDepartmentData;
struct SkinDepartmentEntriesData;

/// The button for one of the skins (looks) that a department can wear.
class DepartmentSkinButtonController : public Component {
public:
    void describe(Fields& fields) override;
    void Init(const RowPtr<SkinDepartmentEntriesData>& departmentSkinData, bool isSelected,
              std::function<void(const std::string&)> onSelected);
    void SetSelectedState(bool isSelected);
    const RowPtr<SkinDepartmentEntriesData>& GetDepartmentSkinData() const { return _departmentSkinData; }

private:
    void OnButtonClick();

    Ref<Text> _skinName;
    Ref<Image> _skinIcon, _skinWall;
    Ref<SceneObject> _selectedGroup;
    Ref<Button> _selectButton;

    RowPtr<SkinDepartmentEntriesData> _departmentSkinData;
    std::function<void(const std::string&)> _onSelected;
    bool _isSelected = false;
};

/// The part of a department's menu in which the player changes its skin. A tap on one puts it on at once.
class DepartmentSkinsGroupMenuLogic : public Component {
public:
    void describe(Fields& fields) override;
    void Init(const RecordPtr<ProfileDepartmentData>& selectedProfileDepartmentData,
              const DepartmentDataEntriesData& selectedDepartmentData, std::function<void()> onCancel);

private:
    void OnDepartmentSkinSelected(const std::string& selectedDepartmentSkinId);
    void OnDepartmentSkinTrayOutsideClick();

    Ref<Text> _roomNameTitle;
    Ref<SceneObject> _skinsButtonsContainer;
    /// The name of the template for a skin's button.
    std::string _skinButton;

    RecordPtr<ProfileDepartmentData> _selectedProfileDepartmentData;
    std::vector<Ref<DepartmentSkinButtonController>> _departmentSkinButtonList;
    std::function<void()> _onCancel;
};

}  // namespace game
