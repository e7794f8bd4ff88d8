#pragma once

#include "engine/base/hold.h"
#include "engine/scene/component.h"
#include "game/core/game_log.h"
#include "game/core/pop_ups/pop_up_model.h"

#include <functional>
#include <memory>
#include <vector>

namespace engine {
class Animator;
class Canvas;
class CanvasGroup;
class Text;
}  // namespace engine

namespace game {

/// The base of every pop-up: a title, a text and up to three buttons. Each pop-up scene holds one.
class PopUpController : public Component {
public:
    void describe(Fields& fields) override;
    /// Puts the new pop-up on the stack.
    void created() override;

    /// Fills the pop-up with what its opener asked for.
    virtual void Init(std::shared_ptr<PopUpModel> model);
    virtual void OnAcceptButton();
    virtual void OnDeclineButton();
    virtual void OnPassButton();
    /// A tap on the dimmed screen around the pop-up.
    virtual void OnOutsideTap();
    /// Every close passes through here; true refuses it.
    virtual bool OnForcedClose();

    bool CanCloseFromBackTransition() const { return _canCloseFromBackTransition; }
    void ConfigPopUpButton(PopUpButtonIndexes buttonIndex, std::function<void()> action, const std::string& locKey);
    void ConfigureCanvasSortOrder(int sortOrder);
    int canvasSortOrder() const;
    void ToggleInteraction(bool value);
    void SetAlpha(float value);
    /// Sets whether the buttons can be pressed.
    void ToggleActionButtons(bool state);

    /// Keeps a new pop-up out of sight and reach until it is filled.
    void Hide();
    /// Shows it, with its opening animation, and gives it the player's touches until it goes.
    void Reveal();

    PopUpSceneIndex popUpIndex = PopUpSceneIndex::Max;
    /// What its opener asked for; none until it is filled.
    std::shared_ptr<PopUpModel> shownModel;

protected:
    void Log(std::string_view text) const;
    template <class... Args>
    void LogFormat(fmt::format_string<Args...> format, Args&&... args) const {
        Log(fmt::format(format, std::forward<Args>(args)...));
    }
    /// Asks the manager to close this pop-up.
    void Close();
    /// Runs what its opener wants done, if anything. Meanwhile the manager takes this pop-up for the current one.
    void Run(const std::function<void()>& action);

    Ref<Canvas> _mainCanvas;
    Ref<Text> _titleText;
    Ref<Text> _descriptionText;
    /// The buttons and their labels, in the order of `PopUpButtonIndexes`.
    std::vector<Ref<SceneObject>> _buttonObjects;
    std::vector<Ref<Text>> _buttonTextLabels;
    std::function<void()> _onAcceptAction, _onDeclineAction, _onPassAction, _onCloseAction, _onForceCloseAction;
    bool _canCloseFromBackTransition = true;
    Ref<CanvasGroup> _canvasGroup;
    Ref<Animator> _openingAnimation;

private:
    Hold _input;
};

}  // namespace game
