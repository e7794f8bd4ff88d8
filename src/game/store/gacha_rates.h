#pragma once

#include <functional>
#include <string>
#include <vector>

namespace game {

struct GachaTooltipData;

/// How often a surprise box holds what: as the publisher draws.
namespace GachaRates {

/// The share by which good departments let the player find golden colleagues more often.
double luck();
/// Of each collection in the box, in percent.
std::vector<double> of(const GachaTooltipData& box, double luck = GachaRates::luck());
/// Without noughts that say nothing, such as "12.5%" or ".5%".
std::string text(double percent);

/// Opens the screen with all that can lie in a box. False for a box that tells nothing.
bool show(const std::string& tooltipId, std::function<void()> onClosed = {});

}  // namespace GachaRates
}  // namespace game
