#pragma once

#include <functional>
#include <string>
#include <vector>

namespace game {

struct GachaTooltipData;

/// The chances of the prizes in a box (`Gacha`), the same with which the publisher draws.
namespace GachaRates {

/// The share by which perks raise the chance of golden staff.
double luck();
/// The chance of each collection of prizes in the box, in percent. In a box with only one, each prize has that chance.
std::vector<double> of(const GachaTooltipData& box, double luck = GachaRates::luck());
/// Writes a chance without needless noughts, such as "12.5%" or ".5%".
std::string text(double percent);

/// Opens the screen with all that can lie in a box. False for a box that tells nothing.
bool show(const std::string& tooltipId, std::function<void()> onClosed = {});

}  // namespace GachaRates
}  // namespace game
