#pragma once

#include "game/core/indexed_stack.h"
#include "game/core/singleton.h"
#include "game/ui/pop_up_model.h"

#include <memory>

namespace game {

class PopUpController;

/// Opens pop-ups over whatever is on screen, one at a time, and closes them again. The newest is on top.
class PopUpManager : public Singleton<PopUpManager> {
public:
    void describe(Fields& fields) override;

    /// The pop-up appears a few frames later; while another one loads, it waits for its turn.
    void ShowPopUp(std::shared_ptr<PopUpModel> model);
    /// Closes the pop-up that is on top now, unless it refuses.
    void CloseCurrentPopUp() { CloseCurrentPopUp(false); }
    void CloseCurrentPopUp(bool fromBackTransition);
    Routine ClosePopUpRoutine(bool fromBackTransition);
    /// A pop-up is on its way in.
    bool IsLoading() const { return _isLoading; }
    bool IsAnyActivePopUp() const { return _popUpDisplayedStack.Count() > 0; }
    Ref<PopUpController> CurrentPopUpController() const { return _currentPopUp; }

    /// Takes a new pop-up onto the stack; its controller calls this when it is created.
    void SetPopUpController(PopUpController& controller, bool setAsHighPriority);
    /// Lifts an open pop-up above the ordinary ones, or puts it back among them.
    void SetPopUpSortOrder(PopUpController& popUp, bool isError);

protected:
    void OnAwake() override;

private:
    Routine AddPopUpAsync(std::shared_ptr<PopUpModel> model);
    void LetTapsThrough();
    void OnActiveSceneChanged();
    bool IsOpen(const Ref<PopUpController>& popUp) const;
    int SortOrderBase(bool isError) const { return isError ? _errorPopUpSortOrderBase : _popUpSortOrderBase; }

    bool _isLoading = false;
    bool _isPopUpInitialized = false;
    Ref<PopUpController> _currentPopUp;
    IndexedStack<Ref<PopUpController>> _popUpDisplayedStack;
    PopUpSceneIndex _currentPopUpScene = PopUpSceneIndex::Max;
    int _popUpSortOrderBase = 20;
    int _errorPopUpSortOrderBase = 45;
};

}  // namespace game
