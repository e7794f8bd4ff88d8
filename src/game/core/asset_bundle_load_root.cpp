/*
 * Offers two routines that callers can wait for; both end at once without loading anything.
 */
#include "game/core/asset_bundle_load_root.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<AssetBundleLoadRoot> registered;

}  // namespace

Routine AssetBundleLoadRoot::ForceInactiveABs() { co_return; }
Routine AssetBundleLoadRoot::LoadAllRootABs(bool) { co_return; }

}  // namespace game
