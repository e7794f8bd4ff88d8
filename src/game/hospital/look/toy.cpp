/*
 * Shows an animated toy as a flat picture cut from a sheet of frames. set() looks up the sheet and
 * starts loading its texture, show() swaps it in once it has come and puts the toy on the render
 * list, and draw() picks the frame for the current game time. Two looks, the present and the
 * coming one, keep the old picture up while the new one loads.
 */
#include "game/hospital/look/toy.h"

#include "engine/base/clock.h"
#include "engine/render/texture_loader.h"
#include "engine/render/ui_batch.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/hospital/look/toy_sheets.h"

#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>
#include <cmath>
#include <utility>

namespace game {
namespace {

const Registered<Toy> registered;
constexpr float reachOfFeet = 0.45f;

/// Draws everything a little nearer to the eye, and as much smaller, so that it looks the same: else the floor, which
/// rises to the back, would hide feet and shadows.
glm::mat4 towardsEye(const CameraView& camera, const glm::vec3& place) {
    // At a distance of 9 the factor is 0.95, which brings the toy 0.45 nearer. The lower bound of
    // 1 avoids dividing by zero and keeps the factor at 0.55 or more.
    const float nearer = 1 - reachOfFeet / std::max(glm::distance(camera.position, place), 1.f);
    return glm::translate(glm::scale(glm::translate(glm::mat4(1), camera.position), glm::vec3(nearer)),
                          -camera.position);
}

}  // namespace

Toy& Toy::addTo(SceneObject& parent, const std::string& toy, const std::string& loop, const glm::vec3& place) {
    SceneObject& made = parent.addChild(toy);
    // Switched off until name and loop are filled in, so that created() finds them.
    made.setActive(false);
    made.layer = parent.layer;
    made.setLocalPosition(place);
    auto& shown = made.add<Toy>();
    shown.name = toy, shown.loop = loop;
    made.setActive(true);
    return shown;
}

void Toy::describe(Fields& fields) {
    fields("name", name);
    fields("loop", loop);
    fields("movement", movement);
}

void Toy::created() {
    const glm::vec3 place = object().position();
    // Depends on the place alone and lies from 0 to below 10: x 4.4 and y 3.5 give 42.97, so 2.97
    // seconds.
    delay_ = std::fmod(std::abs(place.x * 7.3f + place.y * 3.1f), 10.f);
    if (!name.empty()) set(name, loop);
}

void Toy::set(std::string newName, std::string newLoop) {
    name = std::move(newName), loop = std::move(newLoop);
    const ToySheet& sheet = ToySheets::get().find(name, loop);
    // Drops a change still under way, also when the toy goes back to the sheet it shows now.
    next_ = {};
    if (now_.sheet != &sheet) next_ = {&sheet, TextureLoader::get().load(sheet.file())};
    // With nothing to keep showing, the first look counts at once; draw() skips it until its
    // texture is there.
    if (!now_.sheet) now_ = std::exchange(next_, {});
}

void Toy::show(RenderList& list) {
    if (next_.pictures && next_.pictures->get()) now_ = std::exchange(next_, {});
    if (!now_.sheet) return;
    // The frame's whole diagonal, wherever the foot is in it: 300 by 400 pixels at 200 per metre
    // give 2.5, plus the shift towards the eye.
    const float radius = glm::length(now_.sheet->frame) / now_.sheet->pixelsPerMetre + reachOfFeet;
    list.flats.push_back({this, object().position(), radius, object().layer, now_.sheet->isFlat ? -1 : 0});
}

void Toy::draw(UiBatch& batch, const CameraView& camera) {
    const std::shared_ptr<Texture> texture = now_.pictures->get();
    if (!texture) return;
    const ToySheet& sheet = *now_.sheet;
    const int frame = movement.frameAt(Clock::get().gameTime() + delay_, sheet.frames, delay_);
    const glm::vec2 part = sheet.frame / sheet.size();
    // Frames run row by row: with 4 columns, frame 5 is in column 1 of row 1.
    const glm::vec2 corner = part * glm::vec2(frame % sheet.columns, frame / sheet.columns);
    const glm::vec2 size = sheet.frame / sheet.pixelsPerMetre, foot = sheet.foot / sheet.pixelsPerMetre;
    // The rectangle is laid so that the foot falls on the object's origin. Rows count from the top
    // but texture coordinates from the bottom, hence the flipped y.
    batch.setTransform(towardsEye(camera, object().position()) * object().toWorld());
    batch.texture({-foot.x, foot.y - size.y, size.x, size.y}, texture, Color::white().withAlpha(opacity),
                  {corner.x, 1 - corner.y - part.y, part.x, part.y});
}

}  // namespace game
