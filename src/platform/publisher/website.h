#pragma once

#include <string>

/// The game's site on the web. It isn't there yet: a card in the game stands in for each of its pages.
namespace platform::website {

/// Any other page opens in the browser.
void open(const std::string& address);

}  // namespace platform::website
