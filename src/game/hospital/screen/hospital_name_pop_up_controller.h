#pragma once

#include "engine/base/date_time.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/hospital/screen/departments/price_view.h"

#include <string>
#include <vector>

namespace engine {
class InputField;
class Toggle;
}  // namespace engine

namespace game {

class HospitalMainViewController;

/// Asks for the hospital's name and sign.
struct HospitalNamePopUpModel : PopUpModel {
    HospitalNamePopUpModel() { popUpIndex = PopUpSceneIndex::HospitalNamePopUp; }

    Ref<HospitalMainViewController> sceneController;
    /// The key of the name that is proposed.
    std::string DefaultHospitalName;
    /// The hospital has a name already. The first one is free, every other one costs something.
    bool EnableNameChange = false;
    /// What the player had written and chosen before a look into the store; empty at first.
    std::string DraftName, DraftLogo;
};

/// Lets the player write the hospital's name, and choose what its sign shows.
class HospitalNamePopUpController : public PopUpController {
public:
    void describe(Fields& fields) override;
    void Init(std::shared_ptr<PopUpModel> model) override;

    void OnAcceptButton() override;
    void OnPassButton() override;
    void OnOutsideTap() override;
    /// Pays for the change of name or sign.
    void OnHospitalInfoChangeRequestButton();
    /// Goes to the store, and comes back afterwards.
    void OnRequestMoreChashButton();

    bool canAcceptLogoOrNameChange() const;
    /// The id of the chosen sign; empty when none is chosen.
    std::string GetCurrentLogo() const;

private:
    struct Logo {
        Ref<Toggle> HospitalLogosToggle;
        std::string ID;

        void describe(Fields& fields);
    };
    /// The places of the buttons.
    enum Buttons { Accept, Cancel, Change, GetMore };

    void offerFirstName();
    void offerChange();
    /// Waits for a change that the player ordered in an earlier pop-up, and that the publisher hasn't answered yet.
    Routine waitForOlderOrder();
    void show(Buttons button, const std::string& textKey = "");
    void SetProperTransactionButton();
    void AssignCurrentLogo(const std::string& logoID);
    void OnPlayerNameChange(const std::string& modifiedName);
    void onLogoSelectionChange(bool isOn);
    void refreshButtons();
    /// While the publisher is asked, nothing can be changed or bought again.
    void wait(bool isWaiting);

    Ref<InputField> HospitalNameInput;
    Ref<Text> PlaceholderName;
    PriceView _changeCost;
    int RequiredHospitalNameLength = 1;
    std::vector<Logo> HospitalLogos;

    std::shared_ptr<HospitalNamePopUpModel> _hospitalPopUpModel;
    bool _isInitialized = false, _isWaiting = false;
    DateTime _tutorialStepStartTime;
};

}  // namespace game
