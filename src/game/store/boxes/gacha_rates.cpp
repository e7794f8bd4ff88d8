/*
 * Works out the chances of the prizes in a box, writes them as text and opens the screen that
 * lists them. The percentages and golden flags of a box's row go to the publisher's function
 * together with the luck from perks, and the screen opened here asks for the results again.
 */
#include "game/store/boxes/gacha_rates.h"

#include "game/boosts/perks_helper.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/gacha_tables.h"
#include "game/profile/profile_manager.h"
#include "game/store/boxes/store_gacha_information_controller.h"
#include "platform/publisher/catalogue.h"

namespace game {

double GachaRates::luck() {
    // The publisher may ask when the game has ended.
    return World::exists() && ProfileManager::Instance()
               ? PerksHelper::GetPerkBonus(DepartmentPerksIds::ChanceFindGoldStaffMember)
               : 0;
}

std::vector<double> GachaRates::of(const GachaTooltipData& box, double luck) {
    return platform::chancesWithLuck({box.Slottooltippercentage.begin(), box.Slottooltippercentage.end()}, box.Isgolden,
                                     luck);
}

std::string GachaRates::text(double percent) {
    // The dot ends the loss of noughts: 100.00 becomes 100 and not 1, 12.50 becomes 12.5, and 0.50
    // becomes .5.
    std::string text = fmt::format("{:.2f}", percent);
    text.erase(text.find_last_not_of('0') + 1);
    if (text.back() == '.') text.pop_back();
    if (text.front() == '0') text.erase(0, 1);
    return text + "%";
}

bool GachaRates::show(const std::string& tooltipId, std::function<void()> onClosed) {
    const auto row = DataManager::Instance()->GachaTooltipData.get(tooltipId);
    // Without a row no screen opens and `onClosed` is dropped uncalled.
    if (!row) return false;
    const auto information = std::make_shared<StoreGachaScrolleableInformationModel>(row);
    information->onClosed = std::move(onClosed);
    SceneTransitionManager::Instance()->AddSceneAsync(information);
    return true;
}

}  // namespace game
