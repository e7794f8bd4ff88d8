/*
 * Hands pictures named by table rows to the loader on the image's own object, so that the latest
 * request for an image wins.
 */
#include "game/core/assets/pictures.h"

#include "engine/ui/image.h"
#include "game/core/assets/asset_loader_async_operation.h"

namespace game {

void showPicture(Image& image, const NamedAsset& picture) {
    if (picture.name.empty()) return;
    AssetLoaderAsyncOperation::of(image.object()).LoadAssetIntoImage(&image, picture.name, picture.bundle);
}

void showPictureOrNothing(Image& image, const NamedAsset& picture) {
    image.setEnabled(false);
    auto& loader = AssetLoaderAsyncOperation::of(image.object());
    // Otherwise a picture asked for earlier could still arrive and switch the image on again.
    if (picture.name.empty()) return loader.cancel();
    loader.LoadAssetIntoImage(&image, picture.name, picture.bundle, [shown = Ref(&image)] { shown->setEnabled(true); });
}

}  // namespace game
