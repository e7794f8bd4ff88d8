#pragma once

#include "game/hospital/screen/skins/skin_item_controller.h"

namespace game {

struct SkinDepartmentEntriesData;

/// A skin (a look) for departments (rooms) of one type. The player has copies of it, and each dresses one department.
class DepartmentSkinItemController : public SkinItemController {
public:
    void describe(Fields& fields) override;
    void Init(const RowPtr<SkinDepartmentEntriesData>& skinData, Ref<SkinSceneController> parentController);
    void RefreshDisplay() override;

private:
    bool canBeBought() const override { return false; }
    bool canBePreviewed() const override;
    void OnPreviewSkinTap() override;
    void OnApplySkinTap() override;

    /// Tells where copies of the skin come from.
    Ref<Text> _notAvailableText;

    RowPtr<SkinDepartmentEntriesData> _skinDepartmentData;
};

}  // namespace game
