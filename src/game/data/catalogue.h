#pragma once

#include "platform/publisher/catalogue.h"

namespace game {

/// The publisher's catalogue, put together from our own tables: BundlePrices, PackageContents, StartingWallet, and the
/// boxes of GachaTooltip with what is in them.
platform::Catalogue makeCatalogue();

}  // namespace game
