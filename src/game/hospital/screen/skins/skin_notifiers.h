#pragma once

#include "engine/scene/event.h"
#include "game/core/game.h"
#include "game/data/types/department_type.h"
#include "game/profile/records/records.h"

#include <string>

namespace game {

struct ProfileDepartmentData;

/// Tells the outside of the hospital which skin (look) to show.
struct SkinComponentsNotifier {
    /// The hospital has another skin.
    static inline Event<> OnSkinChanged;
    /// A skin is only to be looked at.
    static inline Event<const std::string&> OnSkinPreview;

    static void TriggerSkinChanged() { OnSkinChanged.raise(); }
    static void TriggerSkinPreview(const std::string& skinIdToPreview) { OnSkinPreview.raise(skinIdToPreview); }
};

/// Tells the departments, and what lies over them, about their skins.
struct SkinDepartmentsNotifier {
    /// The department has another skin.
    static inline Event<const RecordPtr<ProfileDepartmentData>&> OnDepartmentSkinChanged;
    static inline Event<const std::string&> OnDepartmentSkinPreview;
    /// A skin is to be looked at in one of its departments, or no longer; then there is no id.
    static inline Event<bool, const std::string&> OnDepartmentSkinPreviewToggle;
    /// The player chooses which department gets a skin.
    static inline Event<DepartmentType, const std::string&> OnDepartmentSkinChooseMechanic;
    static inline Event<> OnCancelDepartmentSkinChooseMechanic;

    static inline bool IsInPreviewMode = false;

    static void TriggerSkinChanged(const RecordPtr<ProfileDepartmentData>& profileDepartmentData) {
        OnDepartmentSkinChanged.raise(profileDepartmentData);
    }
    static void TriggerSkinPreview(const std::string& departmentSkinIdToPreview) {
        OnDepartmentSkinPreview.raise(departmentSkinIdToPreview);
    }
    static void ToggleSkinPreview(bool toggle, const std::string& departmentSkinIdToPreview = "") {
        IsInPreviewMode = toggle;
        OnDepartmentSkinPreviewToggle.raise(toggle, departmentSkinIdToPreview);
    }
    static void TriggerChooseMechanic(DepartmentType departmentType, const std::string& departmentSkinIdToPreview) {
        OnDepartmentSkinChooseMechanic.raise(departmentType, departmentSkinIdToPreview);
    }
    static void TriggerCancelDepartmentSkinChooseMechanic() { OnCancelDepartmentSkinChooseMechanic.raise(); }
};

}  // namespace game
