/*
 * Lists meshes by name together with the functions that make them, in one table for play and one
 * for pictures on buttons. Most entries just call makers from elsewhere with fixed numbers; the
 * drape and the flat cloth of the field are built here. Both tables are set up at their first call
 * and live until the program ends, so the references handed out stay valid.
 */
#include "meshes/catalogue.h"

#include "meshes/cloth.h"
#include "meshes/instruments.h"
#include "meshes/nets.h"

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

/// The cloth around a place of operation. Submesh 0 has a picture, 1 is its seam.
MeshFile fieldDrape(vec2 window) {
    const Cloth drape{vec2(0), window,
                      // Beyond the picture, also when the surgeon leans back.
                      vec2(-9.0f, -5.5f), vec2(9.0f, 9.0f),
                      [=](const vec2& p) {
                          // away is 1 on the edge of the oval window. Inside, the cloth's height
                          // follows a shallow dome that is 0.16 in the middle; across the edge it
                          // gains 0.08, and from 1.6 outwards it is flat at -0.1 + 0.16 + 0.08 =
                          // 0.14.
                          const float away = glm::length(p / window), rest = -0.045f * p.x * p.x - 0.09f * p.y * p.y;
                          return glm::mix(rest, -0.1f, glm::smoothstep(1.f, 1.6f, away)) + 0.16f +
                                 0.08f * glm::smoothstep(0.95f, 1.15f, away);
                      },
                      0.07f};
    // Hem and stitches are merged into one submesh first, since layered() keeps the submeshes of
    // its parts apart and the seam must stay a single one.
    const MeshFile seams = merged({drape.hem(0, 0.07f, vec3(1)), drape.stitches(0.042f, 74, 0.018f, hex(0xf4fffc))});
    return inField(layered({drape.mesh(), seams}));
}

/// Flat. Where simple light is only known at its corners, shadows are as fine as these are near the middle, and long
/// triangles would tear them.
MeshFile fieldCloth() {
    constexpr int steps = 96;
    constexpr float half = 3.3f;
    return gridNet(steps, steps, [](int column, int row) {
        // Points crowd towards the middle: they are about 0.041 apart there and 0.12 at the
        // border, which still lies at 3.3. The uv is the place itself, not a share from 0 to 1.
        const vec2 part = 2.f * vec2(column, row) / static_cast<float>(steps) - 1.f,
                   at = half * part * (0.6f + 0.4f * part * part);
        return NetPoint{.place = {at.x, 0, at.y}, .uv = at};
    });
}

}  // namespace

const MeshMakers& mouldedMeshes() {
    static const MeshMakers meshes{
        {"hand", hand},
        {"tool_scalpel", [] { return toolInHand("scalpel"); }},
        {"tool_applicator", [] { return toolInHand("applicator"); }},
        {"tool_needle", [] { return toolInHand("needle"); }},
        {"tool_laser", [] { return toolInHand("laser"); }},
        {"tool_razor", [] { return toolInHand("razor"); }},
        {"tool_suction", [] { return toolInHand("suction"); }},
        {"tool_cork", corkOnTool},
        {"tool_forceps_left", [] { return forcepsArm(-1); }},
        {"tool_forceps_right", [] { return forcepsArm(1); }},
        {"laser_core", [] { return laserBeam(0.028f, vec3(1)); }},
        {"laser_glow", [] { return laserBeam(0.062f, vec3(1)); }},
        {"field_cloth", {fieldCloth, 0}},
        {"field_drape", [] { return fieldDrape({2.35f, 1.42f}); }},
        {"field_drape_wide", [] { return fieldDrape({2.72f, 1.72f}); }},
    };
    return meshes;
}

const MeshMakers& toolPortraits() {
    // Thickens across the tool but not along y, so its length stays. placed() scales before it
    // turns, so the thickening follows the tool and not the picture. The angle is in degrees.
    const auto leaning = [](const MeshFile& tool, float thick, float angle = -40) {
        return placed(tool, vec3(0), {0, 0, angle}, {thick, 1, thick});
    };
    // The entries copy leaning by [=], as the table outlives this call and a reference to the
    // local would not.
    static const MeshMakers portraits{
        {"tool_scalpel", [=] { return leaning(scalpel(), 1.6f); }},
        {"tool_antiseptic", [=] { return leaning(applicator(), 1.1f); }},
        {"tool_needle", [=] { return leaning(threadedNeedle(), 1, -10); }},
        {"tool_tweezers", [=] { return leaning(forceps(0.95f), 1.15f); }},
        {"tool_laser",
         [=] { return leaning(merged({laser(), tube({{0, 0.16f, 0}, {0, 0.17f, 0}}, 0.13f, hex(0xffe27a))}), 1.6f); }},
        {"tool_razor", [=] { return leaning(razor(), 1.35f); }},
        {"tool_suction",
         [=] {
             // The hose starts at the top of the sucker, bends over and hangs down beside it.
             // Merging before leaning keeps it attached, and it is thickened by the same 1.45.
             const std::vector<vec3> hose{suckerTop,         {0.06f, 1.98f, 0}, {0.25f, 1.98f, 0},
                                          {0.34f, 1.75f, 0}, {0.34f, 1.2f, 0},  {0.36f, 0.95f, 0}};
             return leaning(merged({sucker(), tube(hose, 0.07f, hex(0x7fdcf5))}), 1.45f, -32);
         }},
    };
    return portraits;
}

}  // namespace tools
