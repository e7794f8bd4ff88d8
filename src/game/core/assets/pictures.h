#pragma once

#include "engine/scene/component.h"
#include "game/core/assets/named_asset.h"

namespace engine {
class Image;
}

namespace game {

/// Shows a picture that a row names: `showPicture(*_icon, {row->Iconname, row->Iconbundle});`
///
/// The image stays as it is until the picture has come, and for good when the row names none. A picture that is missing
/// costs a line in the log. Of two pictures for one image, the one that was asked for last shows.
void showPicture(Image& image, const NamedAsset& picture);

/// The same for an image that must not go on showing what it showed before: it shows nothing instead.
void showPictureOrNothing(Image& image, const NamedAsset& picture);

}  // namespace game
