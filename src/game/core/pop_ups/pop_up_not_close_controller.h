#pragma once

#include "game/core/pop_ups/small_pop_up_controller.h"

namespace game {

/// A pop-up that no tap and no back key closes, only the game itself.
template <class Base>
class NotClosing : public Base {
public:
    void Init(std::shared_ptr<PopUpModel> model) override {
        this->_canCloseFromBackTransition = false;
        Base::Init(std::move(model));
    }
    void OnAcceptButton() override { this->Run(this->_onAcceptAction); }
    void OnOutsideTap() override {}
};

class PopUpNotCloseController : public NotClosing<PopUpController> {};
class SmallPopUpNotCloseController : public NotClosing<SmallPopUpController> {};

}  // namespace game
