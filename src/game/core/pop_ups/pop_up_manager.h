#pragma once

#include "engine/base/hold.h"
#include "game/core/indexed_stack.h"
#include "game/core/pop_ups/pop_up_model.h"
#include "game/core/singleton.h"

#include <functional>
#include <memory>
#include <string>

namespace game {

class PopUpController;

/// Opens pop-ups over whatever is on screen, one at a time, and closes them again. The newest is on top, but errors
/// lie above the ordinary ones.
class PopUpManager : public Singleton<PopUpManager> {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    /// The pop-up appears a few frames later; while another one loads, it waits for its turn.
    void ShowPopUp(std::shared_ptr<PopUpModel> model);
    /// Tells the player something, with nothing to choose. Both are localisation keys.
    void ShowMessage(const std::string& title, const std::string& description);
    /// Tells the player of a screen or pop-up that couldn't be set up, and has gone again.
    void TellOfFailedScreen();
    /// Closes the current pop-up, unless it refuses.
    void CloseCurrentPopUp() { CloseCurrentPopUp(false); }
    void CloseCurrentPopUp(bool fromBackTransition);
    void ClosePopUp(Ref<PopUpController> popUp);
    /// Closes the pop-up that shows this model, also one that is still on its way in.
    void ClosePopUp(std::weak_ptr<PopUpModel> model);
    /// A pop-up is on its way in.
    bool IsLoading() const { return _loading.isHeld(); }
    bool IsAnyActivePopUp() const { return _popUpDisplayedStack.Count() > 0; }
    /// The pop-up whose action runs, else the one on top; none without any.
    Ref<PopUpController> CurrentPopUpController() const;
    void RunActionOf(Ref<PopUpController> popUp, const std::function<void()>& action);

    /// Takes a new pop-up onto the stack; its controller calls this when it is created.
    void SetPopUpController(PopUpController& controller, bool setAsHighPriority);
    /// Lifts an open pop-up above the ordinary ones, or puts it back among them.
    void SetPopUpSortOrder(PopUpController& popUp, bool isError);

    /// A pop-up has appeared.
    Event<PopUpSceneIndex> OnPopUpShown;

protected:
    void OnAwake() override;

private:
    Routine AddPopUpAsync(std::shared_ptr<PopUpModel> model);
    Routine ClosePopUpRoutine(Ref<PopUpController> popUp, bool fromBackTransition);
    Routine CloseOnceOpen(std::weak_ptr<PopUpModel> model);
    void remove(Ref<PopUpController> popUp);
    void OnActiveSceneChanged();
    bool IsOpen(const Ref<PopUpController>& popUp) const;
    int SortOrderBase(bool isError) const { return isError ? _errorPopUpSortOrderBase : _popUpSortOrderBase; }

    Held _loading;
    Ref<PopUpController> _actingPopUp;
    IndexedStack<Ref<PopUpController>> _popUpDisplayedStack;
    PopUpSceneIndex _currentPopUpScene = PopUpSceneIndex::Max;
    int _popUpSortOrderBase = 20;
    int _errorPopUpSortOrderBase = 45;
};

}  // namespace game
