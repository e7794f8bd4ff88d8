#pragma once

#include "game/core/pop_ups/pop_up_controller.h"
#include "game/core/pop_ups/small_pop_up_model.h"

namespace game {

/// A short message with a line below its title, warning icons, and a row of buttons.
/// Two wide buttons, or two for giving something up, can take the row's place.
class SmallPopUpController : public PopUpController {
public:
    void describe(Fields& fields) override;
    void Init(std::shared_ptr<PopUpModel> model) override;

    void SetFormatValuesToSecondaryTitle(const std::vector<std::string>& values);
    void Setup2ButtonsDisplayFields(bool is2ButtonsDisplay);

protected:
    Ref<Text> _secondaryTitleLabel;
    Ref<SceneObject> _warningIconsContainer;
    Ref<SceneObject> _normalButtonsContainer;
    Ref<SceneObject> _2ButtonsContainer;
    Ref<Text> _2ButtonsAcceptButtonLabel;
    Ref<Text> _2ButtonsDeclineButtonLabel;
    Ref<SceneObject> _givingUpButtonsContainer;
    std::vector<Ref<SceneObject>> _givingUpButtons;
    std::vector<Ref<Text>> _givingUpButtonLabels;
    std::shared_ptr<SmallPopUpModel> _smallPopUpModel;
};

}  // namespace game
