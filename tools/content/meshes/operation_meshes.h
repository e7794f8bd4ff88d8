#pragma once

#include "meshes/clay.h"

namespace tools {

// What operations show, a list for each kind of them. `places.h`, `nets.h`, `growths.h` and `place_things.h` have what
// they share.

const MeshMakers& lumpMeshes();
const MeshMakers& stomachMeshes();
const MeshMakers& swallowedThings();
/// A belly that is opened by a zip.
const MeshMakers& zipMeshes();
/// Skulls and brains.
const MeshMakers& headMeshes();
const MeshMakers& boneMeshes();
/// Legs that lie whole on the cloth.
const MeshMakers& legMeshes();
/// Tails that are open.
const MeshMakers& tailMeshes();
const MeshMakers& lungMeshes();
/// Guts, and old seams over them.
const MeshMakers& gutMeshes();
const MeshMakers& earAndMuzzleMeshes();
/// What is done in the fur.
const MeshMakers& furryPlaceMeshes();
const MeshMakers& eyeMeshes();
/// Bladders, and the boulders in them.
const MeshMakers& bladderMeshes();
/// Teeth and spleens.
const MeshMakers& smallOrganMeshes();
const MeshMakers& pawMeshes();
/// What else falls from a roof.
const MeshMakers& nestMeshes();
/// What helps in an emergency; x right, y up, -z to the player.
const MeshMakers& rescueThings();

/// Trays, thread, fluids and hints, which many operations need.
const MeshMakers& workThings();

}  // namespace tools
