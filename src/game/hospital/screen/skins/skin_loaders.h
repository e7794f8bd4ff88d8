#pragma once

#include "engine/scene/component.h"
#include "engine/scene/event.h"
#include "game/core/game.h"
#include "game/data/types/skin_types.h"
#include "game/profile/records/records.h"

#include <string>

namespace game {

class DepartmentObjectLogic;
struct ProfileDepartmentData;

/// Shows one part of the hospital in a skin (a look), as the only child of its object. The old look stays until the
/// new one is there, and the last request wins.
class SkinLoader : public Component {
public:
    Event<> OnPreLoadSkin;
    /// Raised also when there was nothing to load.
    Event<> OnPostInstantiateSkin;

protected:
    void show(const std::string& assetName, const std::string& assetBundleName);

    std::string _shownAsset;

private:
    Routine DoInstantiateAsset(std::string assetName, std::string assetBundleName);

    int _requests = 0;
};

/// A composite is a part of the hospital's outside. It follows the skin of the whole hospital.
class SkinCompositeLoader : public SkinLoader {
public:
    void describe(Fields& fields) override;
    void created() override;

    void ShowCurrentSkinComposite();
    void ShowSkinComposite(const std::string& skinId);

private:
    SkinCompositeType CompositeType{};
};

/// The room of a department. It follows the department's own skin.
class SkinDepartmentLoader : public SkinLoader {
public:
    void describe(Fields& fields) override;
    void created() override;
    void started() override;

    void ShowCurrentDepartmentSkin();
    void ShowDepartmentSkin(const std::string& departmentSkinId);

private:
    Routine showWhenBuilt();
    void OnDepartmentSkinChanged(const RecordPtr<ProfileDepartmentData>& profileDepartmentDataToUse);

    Ref<DepartmentObjectLogic> departmentObjectLogic;
    /// The look with which the department was made.
    std::string _usualLook;
};

}  // namespace game
