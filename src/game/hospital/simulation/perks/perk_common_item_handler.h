#pragma once

#include "engine/base/enums.h"
#include "game/data/index.h"
#include "game/hospital/screen/departments/price_view.h"

namespace engine {
class Image;
class Slider;
class Text;
class TextGradient;
}  // namespace engine

namespace game {

class DepartmentObjectLogic;
class PerkSceneController;
struct PerkEntriesData;

NAMED_ENUM(PerkState, Locked, Unlocked, InProgress, Obtained)

/// A level of a department's perk: what it brings, what it takes, and the button that starts it.
class PerkCommonItemHandler : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    /// `currentPerkLevel` counts from 0.
    void Initialize(Ref<PerkSceneController> controller, Ref<DepartmentObjectLogic> department,
                    const RowPtr<PerkEntriesData>& perkData, int currentPerkLevel);
    void RefreshButtons();
    void OnRequestUpgrade();
    void OnRequestCurrency();

private:
    friend class PerkGodBoxElement;

    PerkState state() const;
    int levelRequirement() const;
    void showBonus();
    void showCost();
    void showTime() const;
    void RefreshDepartmentRequirement();
    void DisplayBuyUpgradeButton();

    Ref<Text> _perkTitleText, _perkDescriptionText;
    Ref<Image> _perkTittleIcon, _perkPreviousPercentageIcon, _perkNextPercentageIcon, _departmentIcon;
    Ref<Text> _perkPreviousPercentageText, _perkNextPercentageText, _perkUpgradeTime;
    PriceView _perkUpgradeCost;
    /// These colour a price or a time that is lower than usual.
    Ref<TextGradient> _perkUpgradeCostGradient, _perkUpgradeTimeGradient;
    Ref<SceneObject> _perkUpgradeButton, _perkInProgressButton, _perkObtained, _perkLockedButton,
        _needMoreCurrencyButton, _departmentLevelMetIcon;
    Ref<Text> _perkLockedText, _perkInProgressText, _needMoreCurrencyText, _departmentLevelRequirementText;
    Ref<Slider> _departmentLevelRequirementSlider;
    /// Says that the team has to leave.
    Ref<SceneObject> _teamNote;
    Ref<Text> _builderNote;

    Ref<PerkSceneController> _controller;
    Ref<DepartmentObjectLogic> _department;
    RowPtr<PerkEntriesData> _perkData;
    int _perkLevel = 0;
    GameBundle::Price _upgradePrice;
};

}  // namespace game
