#pragma once

#include "engine/scene/component.h"
#include "engine/text/localisation.h"
#include "game/data/mission_reward_config.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class Image;
class Text;
class TextGradient;
}  // namespace engine

namespace game {

struct StoreRewardEntry;

/// What is said of a prize, and how much of it there is.
struct Prize {
    /// Keys of texts. The last two may be empty.
    std::string title = {}, subtitle = {}, description = {};
    /// What the description names.
    std::vector<TextArgument> descParams = {};
    int amount = 0;
    bool showAmount = true;
    /// A room's perk has added to the amount.
    bool hasPerkBonus = false;
    /// What the continue button does: shows the next prize, or closes whatever holds the screen. Without one the screen
    /// hides.
    std::function<void()> buttonAction = {};
};

/// Celebrates one prize after the other. The template `PrizeScreen` is one; whoever puts it into a screen of their own
/// calls `ShowPrize` for the first prize, and again from its `buttonAction`.
class MissionCompleteScreenLogic : public Component {
public:
    void describe(Fields& fields) override;

    /// Hides the screen until there is a prize.
    void Init();
    /// Without a sprite, the picture is the one that `LoadImage` fetches.
    void ShowPrize(const Prize& prize, const MissionRewardConfig::Sprite& rewardIcon = nullptr);
    /// Shows an object in place of a picture: this very one,
    void ShowPrize(const Prize& prize, SceneObject& rewardObject);
    /// or a copy of a template, which takes its texts and pictures from `rewardData` if there is any.
    void ShowPrize(const Prize& prize, const TemplateAsset& rewardObject, const StoreRewardEntry* rewardData = nullptr);
    /// Fetches the picture for the next prize.
    void LoadImage(const std::string& imagePath, const std::string& imageBundle);
    void OnContinueClick();

private:
    /// Takes away what stood for the prize before.
    void begin(const Prize& prize);
    void spinSunburst();
    void place(SceneObject& display);
    Routine describePrize(Prize prize);

    Ref<Image> _rewardIconImage;
    /// Covers the ends of the picture's shadow. An object in its place may be larger and lie over the rim.
    Ref<SceneObject> _pictureRim;
    Ref<Text> _rewardTitleText, _rewardAmountText, _rewardMissionNameText, _rewardMissionDescText;
    /// The background of the amount's text.
    Ref<SceneObject> _rewardAmountContainer;
    Ref<TextGradient> _perkGradient;
    Ref<SceneObject> _sunburstObj;
    /// Seconds for half a turn.
    float _sunburstSpinLoopTime = 3;
    bool _sunburstIsAnimated = false;
    std::function<void()> _buttonAction;
};

}  // namespace game
