#pragma once

#include "engine/base/hold.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
class CanvasGroup;
class Image;
class Text;
}  // namespace engine

namespace game {

/// The loading screen: with a progress bar while the game downloads, else a looping picture. Tips take turns on both.
class LoadingScreenLogic : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    void InitializeDownloadingScreen();
    void changeToInitializingText();

    void ActivateLoadingLoop(bool showHospitalName);
    void ActivateDownloadingLoop(bool showHospitalName);
    void Hide();
    bool isActive() const { return _isShown; }
    /// Whether what is behind the loading screen still shows through.
    bool isFadingIn() const;
    void DisplayHospitalName();

    /// Step `currentStep` of `totalSteps` is done; the text of `key` may name both.
    void SetDownloading(std::string_view key, int currentStep, int totalSteps);
    void SetStartDownloading(std::string_view key, int currentStep, int totalSteps);
    /// `percentage` goes from 0 to 1.
    void SetDownloadingPercentage(float percentage);

private:
    void show(bool showHospitalName);
    void playBackground();
    void showNextTip();
    void fade();
    void takeTurnsWithTips();

    Ref<SceneObject> _loadingStatusGroup, _loadingLoopGroup;
    Ref<Text> _loadingDescription, _loadingPercentage, _loadingHospitalName;
    Ref<Image> _loadingProgression;
    std::vector<std::string> _tipsArray;
    float _tipsShowTime = 5;
    float _timeBetweenTips = 1;
    Ref<Text> _tipsText;
    Ref<Animator> _backgroundAnimator;
    std::vector<float> _timesToStartAnimation;
    float _tipTimer = 0;
    std::size_t _nextTip = 0;
    std::vector<std::string> _tipList;
    bool _isShowingTip = false;
    Ref<CanvasGroup> _fadingGroup;
    float _fadeTime = 0.2f;
    bool _isShown = false;
    /// Lets frames follow each other at once while the loading screen covers everything.
    Hold _haste;
};

}  // namespace game
