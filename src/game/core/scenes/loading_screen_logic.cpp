/*
 * Shows the loading screen, fades it in and out, and changes its tips. The public methods only set
 * texts, groups and the flag _isShown; frameStep then moves the alpha towards that flag and
 * switches the object off once it is clear. InitializeDownloadingScreen has to come first, because
 * it fills the tip list that each later showing reads.
 */
#include "game/core/scenes/loading_screen_logic.h"

#include "engine/app/application.h"
#include "engine/base/random.h"
#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/text/localisation.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/extensions.h"
#include "game/core/initialization.h"

namespace game {
namespace {

const Registered<LoadingScreenLogic> registered;

}  // namespace

void LoadingScreenLogic::describe(Fields& fields) {
    describeMembers(fields,
                    MEMBERS(_loadingStatusGroup, _loadingLoopGroup, _loadingDescription, _loadingPercentage,
                            _loadingHospitalName, _loadingProgression, _tipsArray, _tipsShowTime, _timeBetweenTips,
                            _tipsText, _backgroundAnimator, _timesToStartAnimation, _fadingGroup, _fadeTime));
}

void LoadingScreenLogic::InitializeDownloadingScreen() {
    object().setActive(true);
    _isShown = true;
    _loadingStatusGroup->setActive(true);
    _loadingLoopGroup->setActive(false);
    _loadingProgression->setFill(0);
    _loadingPercentage->setText("");
    _loadingDescription->setKey("General/Step_0_DownloadProfile");
    // A shuffled copy, so _tipsArray keeps its order. It needs at least one tip, since showNextTip
    // divides by the list's size.
    _tipList = _tipsArray;
    Shuffle(_tipList);
    playBackground();
    showNextTip();
}

void LoadingScreenLogic::changeToInitializingText() { _loadingDescription->setKey("General/Init_Downloads"); }

void LoadingScreenLogic::ActivateLoadingLoop(bool showHospitalName) {
    show(showHospitalName);
    _loadingStatusGroup->setActive(false);
    _loadingLoopGroup->setActive(true);
}

// On a screen that is already up, show returns early and only the bar and the loop change places.
void LoadingScreenLogic::ActivateDownloadingLoop(bool showHospitalName) {
    show(showHospitalName);
    _loadingPercentage->setText("");
    _loadingProgression->setFill(0);
    _loadingStatusGroup->setActive(true);
    _loadingLoopGroup->setActive(false);
}

// There are three cases. A shown screen gets at most the name; one still fading out turns round
// from its present alpha, with its tip and picture going on; one that is switched off starts
// clear, with a new tip.
void LoadingScreenLogic::show(bool showHospitalName) {
    if (showHospitalName) DisplayHospitalName();
    if (isActive()) return;
    _isShown = true;
    _fadingGroup->setBlocksRaycasts(true);
    if (object().isActive()) return;
    _fadingGroup->setAlpha(0);
    object().setActive(true);
    showNextTip();
    playBackground();
}

// Only turns the fade round and lets touches through at once. The object stays active until fade
// has brought the alpha down to 0.
void LoadingScreenLogic::Hide() {
    _isShown = false;
    _haste = {};
    _fadingGroup->setBlocksRaycasts(false);
}

bool LoadingScreenLogic::isFadingIn() const { return _isShown && _fadingGroup->alpha() < 1; }

void LoadingScreenLogic::DisplayHospitalName() {
    _loadingHospitalName->setText(Initialization::Instance()->HospitalName());
}

void LoadingScreenLogic::SetDownloading(std::string_view key, int currentStep, int totalSteps) {
    // Must come before the percentage, because it sets the bar back to 0.
    SetStartDownloading(key, currentStep, totalSteps);
    // Divided as floats: step 3 of 4 gives 0.75, where whole numbers would give 0. totalSteps must
    // not be 0.
    SetDownloadingPercentage(static_cast<float>(currentStep) / static_cast<float>(totalSteps));
}

void LoadingScreenLogic::SetStartDownloading(std::string_view key, int currentStep, int totalSteps) {
    _loadingProgression->setFill(0);
    _loadingDescription->setText(formatText(localised(key), {currentStep, totalSteps}));
}

void LoadingScreenLogic::SetDownloadingPercentage(float percentage) {
    _loadingProgression->setFill(percentage);
    _loadingPercentage->setText(Culture::device().formatFixed(percentage * 100, 2) + "%");
}

// So that the picture doesn't always begin at the same place.
void LoadingScreenLogic::playBackground() {
    // The list needs at least one start time, or last would be -1.
    const int last = static_cast<int>(_timesToStartAnimation.size()) - 1;
    const int chosen = Random::ofThisThread().between(0, last);
    _backgroundAnimator->play("LoadingNarrativeIntro", _timesToStartAnimation.at(static_cast<std::size_t>(chosen)));
}

void LoadingScreenLogic::showNextTip() {
    _isShowingTip = true;
    _tipTimer = _tipsShowTime;
    _tipsText->object().setActive(true);
    _tipsText->setKey(_tipList[_nextTip]);
    // Wraps round: with three tips the places go 0, 1, 2, 0.
    _nextTip = (_nextTip + 1) % _tipList.size();
}

void LoadingScreenLogic::frameStep() {
    fade();
    takeTurnsWithTips();
}

void LoadingScreenLogic::fade() {
    // Unscaled time, so the fade doesn't depend on the game's speed. With 0.2 seconds of fading
    // and a frame of 0.05, the alpha moves by 0.25, so four such frames cover the whole way.
    const float change = Clock::get().unscaledDelta() / _fadeTime;
    _fadingGroup->setAlpha(std::clamp(_fadingGroup->alpha() + (_isShown ? change : -change), 0.f, 1.f));
    if (_isShown && !isFadingIn() && Application::exists()) _haste = Application::get().haste.hold();
    if (_fadingGroup->alpha() == 0) object().setActive(false);
}

// One timer serves both phases: by default a tip stays for 5 seconds, then the place is empty for
// 1 second. This is game time, unlike the fade.
void LoadingScreenLogic::takeTurnsWithTips() {
    _tipTimer -= Clock::get().delta();
    if (_tipTimer > 0) return;
    if (!_isShowingTip) return showNextTip();
    _tipsText->object().setActive(false);
    _isShowingTip = false;
    _tipTimer = _timeBetweenTips;
}

}  // namespace game
