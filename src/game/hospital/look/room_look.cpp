/*
 * Turns a room's plan into scene objects. Spots for people, pets and builders are made once, at
 * creation, while the furniture below "Things" is thrown away and built anew when the luxury
 * changes; toys at the spots hang elsewhere and so outlast it. A theme, where one is named, takes
 * the place of the luxury's finish for colours and walls and adds things of its own. Spots point
 * into the plans, which RoomPlan::find() keeps for the whole run.
 */
#include "game/hospital/look/room_look.h"

#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/hospital/look/toy.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace game {
namespace {

const Registered<RoomLook> registered;

/// At once for the eye: objects go only at the end of the frame.
void remove(SceneObject& object) {
    object.setActive(false);
    object.destroy();
}

}  // namespace

void RoomLook::describe(Fields& fields) {
    fields("room", room_);
    fields("theme", theme_);
    fields("luxury", luxury_);
    fields("keepsWalls", keepsWalls_);
    fields("isFull", isFull_);
}

void RoomLook::created() {
    const RoomPlan& plan = RoomPlan::find(room_);
    staff_ = makeSpots("Staff", plan.staff);
    patients_ = makeSpots("Patients", plan.patients);
    pets_ = makeSpots("Pets", plan.pets);
    builders_ = makeSpots("Builders", plan.builders);
    furnish();
    if (isFull_) putAll();
}

void RoomLook::setLuxury(int luxury) {
    if (luxury == luxury_) return;
    luxury_ = luxury;
    // Before creation only the number is kept; created() furnishes with it later.
    if (wasCreated()) furnish();
}

void RoomLook::showBuilders(bool areHere) {
    // Stores the new state and compares the old one, so a repeated call doesn't put the same
    // builders again.
    if (std::exchange(hasBuilders_, areHere) == areHere) return;
    for (const Spot& spot : builders_)
        if (areHere)
            put(spot);
        else
            clear(spot);
}

void RoomLook::furnish() {
    if (things_) remove(*things_);
    things_ = &object().addChild("Things");
    things_->layer = object().layer;
    addThings(RoomPlan::find(room_).things);
    if (!theme_.empty()) addThings(RoomTheme::find(theme_).things);
    dressWalls();
}

void RoomLook::addThings(const std::vector<RoomPlan::Thing>& things) {
    const std::string& colors = theme_.empty() ? RoomFinish::find(luxury_).name : theme_;
    // Both ends count: a thing from 2 to 3 is missing at luxury 1 and there at 2 and 3.
    for (const RoomPlan::Thing& thing : things)
        if (luxury_ >= thing.from && luxury_ <= thing.to) Toy::addTo(*things_, thing.toy, colors, onFloor(thing.at));
}

void RoomLook::dressWalls() {
    SceneObject* walls = object().find("Walls");
    if (!walls) return;
    if (!theme_.empty()) return dressInTheme(*walls);
    const RoomFinish& finish = RoomFinish::find(luxury_);
    auto& renderer = walls->require<MeshRenderer>();
    const Color color = RoomPlan::find(room_).wall;
    renderer.material(1).color = mix(Color::white(), color, finish.floorTint);
    renderer.material(1).texture = contentTexture(finish.floor);
    // The floor is done by now, so it follows the luxury even in rooms that keep their walls.
    if (keepsWalls_) return;
    renderer.material(0).color = color;
    renderer.material(0).texture = contentTexture(finish.wall);
}

void RoomLook::dressInTheme(SceneObject& walls) {
    const RoomTheme& theme = RoomTheme::find(theme_);
    auto& renderer = walls.require<MeshRenderer>();
    renderer.material(0).color = renderer.material(1).color = Color::white();
    renderer.material(0).texture = contentTexture(theme.wall);
    renderer.material(1).texture = contentTexture(theme.floor);
    renderer.material(2).color = theme.ceiling;
    if (SceneObject* skirting = object().find("Skirting"))
        skirting->require<MeshRenderer>().material(0).color = theme.skirting;
}

std::vector<RoomLook::Spot> RoomLook::makeSpots(const std::string& name, const std::vector<RoomPlan::Spot>& plans) {
    std::vector<Spot> spots;
    SceneObject& parent = object().addChild(name);
    parent.layer = object().layer;
    for (const RoomPlan::Spot& plan : plans) {
        SceneObject& anchor = parent.addChild(std::to_string(spots.size() + 1));
        anchor.layer = parent.layer;
        anchor.setLocalPosition(onFloor(plan.at));
        // Room number 5 with three toys takes the one at index 2. The plan must name at least one
        // toy for each spot, since the remainder is taken by their count.
        spots.push_back({&anchor, &plan, plan.toys.at(number() % plan.toys.size())});
    }
    return spots;
}

std::size_t RoomLook::number() const {
    constexpr float width = 4.4f, height = 3.5f;
    const glm::vec3 place = object().position();
    // Column plus row of the room: a step to the side or up changes the sum by one, and so the
    // choice of toys. At x 5 and y 4 it is 1 + 1 = 2, one room further right 3.
    return static_cast<std::size_t>(std::abs(std::floor(place.x / width) + std::floor(place.y / height)));
}

glm::vec3 RoomLook::onFloor(const glm::vec3& at) const {
    constexpr float front = 0.1f, depth = 3, rise = 1.1f, floor = -1.75f;
    // At z 0.1 the floor is at -1.75, at z 1.6 it is 0.55 higher, at -1.2. The plan's y is added
    // on top.
    return {at.x, floor + rise * (at.z - front) / depth + at.y, at.z};
}

Toy& RoomLook::put(const Spot& spot, const std::string& toy, const std::string& loop) {
    clear(spot);
    const RoomPlan::Spot& plan = *spot.plan;
    constexpr float sideWall = 1.85f;
    // Keeps the feeling off the side wall: 0.45 to the right of a toy at x 0, but only 0.25 at x
    // 1.6, and never less than 0.15.
    const glm::vec3 besideHead(std::clamp(sideWall - plan.at.x, 0.15f, 0.45f), 1, -0.1f);
    Toy& made = Toy::addTo(*spot.anchor, toy.empty() ? spot.toy : toy, loop.empty() ? plan.loop : loop, glm::vec3(0));
    if (!plan.feeling.empty())
        Toy::addTo(made.object(), plan.feeling, "float", besideHead).movement.waitTimeRange = {0, 0};
    return made;
}

Ref<SceneObject> RoomLook::putVacant(const Spot& spot) {
    if (spot.plan->vacant.empty()) return nullptr;
    // Hangs beside the anchor, not below it, so clear() and put() leave it alone: the caller has
    // to remove it through the returned reference.
    return &Toy::addTo(*spot.anchor->parent(), spot.plan->vacant, "", spot.anchor->localPosition()).object();
}

void RoomLook::clear(const Spot& spot) {
    for (const auto& child : spot.anchor->children()) remove(*child);
}

void RoomLook::putAll() {
    // Builders are left out, as showBuilders() alone places them.
    for (const auto* spots : {&staff_, &patients_, &pets_})
        for (const Spot& spot : *spots) put(spot);
}

}  // namespace game
