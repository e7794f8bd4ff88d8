#pragma once

#include "engine/base/color.h"
#include "engine/ui/image.h"
#include "game/backend/sdk/tarvo_records.h"
#include "game/core/pop_ups/pop_up_not_close_controller.h"

#include <cstdint>
#include <string>
#include <vector>

namespace game {

/// Accepting keeps the hospital of this device, declining that of the account.
struct CrossDeviceWarningPopUpModel : PopUpModel {
    CrossDeviceWarningPopUpModel() {
        popUpIndex = PopUpSceneIndex::CrossDeviceSyncPopUp;
        titleTextKey = "CrossDevice/Title";
    }
};

/// Shows two hospitals side by side, of which the player keeps one.
class CrossDeviceWarningPopUpController : public NotClosing<PopUpController> {
public:
    /// What tells a hospital from another; -1 for a currency that its wallet doesn't know.
    struct Numbers {
        int hardCurrency = -1, softCurrency = -1, staff = 0, reputation = -1;
        static Numbers of(const MergeConflictData& hospital, const std::vector<std::string>& staffCategories);
        bool operator==(const Numbers&) const = default;
    };

    void describe(Fields& fields) override;
    void Init(std::shared_ptr<PopUpModel> model) override;

    /// Writes `clientTime`, in milliseconds since 1970, as a date in the device's time zone.
    static std::string GetFormattedDate(std::int64_t clientTime);

private:
    struct Side {
        Ref<Image> titleBackground, background;
        Ref<SceneObject> gameInfo;
        Ref<Text> dateText;
        Ref<SceneObject> dateHighlight;
        Ref<Text> deviceText, hardCurrencyText, softCurrencyText, staffText, reputationText;
        void describe(Fields& fields);
        void show(const Numbers& numbers) const;
        void showSave(const MetaData& save) const;
    };

    Color _lastestSaveTitleColor, _latestSaveBackgroundColor;
    Side _local, _remote;
    /// What the names of all who can work in a hospital have in common: "Nurse_".
    std::vector<std::string> _staffCategories;
};

}  // namespace game
