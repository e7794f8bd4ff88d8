/*
 * Paints another look onto areas of the skin and measures how much of it is covered. checkHit
 * passes a hit to pressInMesh, which paints the unfinished areas around the point and ends the
 * action once all are complete. Covered pixels are counted over the whole texture, and the rise
 * since the last count goes to the area being painted, so _lastPixelsCompleted must be renewed
 * whenever the alphas change. A complete area has the rest of its spot filled in by finishSpot.
 * internalStart comes first, since it sizes the counters and builds the skin.
 */
#include "game/surgery/actions/operation_paint.h"

#include "engine/render/camera.h"
#include "engine/scene/component_types.h"
#include "engine/scene/tweens.h"
#include "game/surgery/look/fur.h"
#include "game/surgery/look/missing_thing.h"
#include "game/ui/audio_manager.h"
#include "game/ui/effects/vfx_manager.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <array>
#include <limits>
#include <utility>

namespace game {
namespace {

const Registered<OperationPaint> registered;

/// In pixels.
constexpr int lineBetweenSpots = 2;

}  // namespace

void OperationPaint::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(myMeshFilter, paintTexture2d, brush, materialNumber, pixelPaintThreshold, paintTool,
                                    _toolVfx, paintDefinitions, border));
    fields.check([this] {
        if (!paintTexture2d || !brush) throw ContentError("painting takes a paintTexture2d and a brush");
        PaintedSkin::check(*myMeshFilter, materialNumber, paintTexture2d);
    });
}

void OperationPaint::internalStart() {
    _operationstage->ShowSelectToolGlow(paintTool);
    // One counter for each definition, under the same index; completion reads them, so this must
    // come before updateHelpers.
    _pixelsCompleted.assign(paintDefinitions.size(), 0);
    _skin = PaintedSkin(*myMeshFilter, materialNumber, brush, paintTexture2d);
    _lastPixelsCompleted = 0;
    updateHelpers();
    _woundHelperLogic->hideRings(border.get() != nullptr);
    _woundHelperLogic->activeHelper(HelperType::Polyp);
}

// The need is at least 1, which avoids a division by zero; an area that asks for 0 pixels is
// complete after its first one. The cap keeps a surplus from making up for another area: 150 of
// 100 gives 1, not 1.5.
float OperationPaint::completion(std::size_t area) const {
    const int needed = std::max(paintDefinitions[area].pixelsCompletedToFinish, 1);
    return std::min(static_cast<float>(_pixelsCompleted[area]) / static_cast<float>(needed), 1.f);
}

float OperationPaint::wholeCompletion() const {
    // Without areas there is nothing left to do, and the mean below would divide by zero.
    if (paintDefinitions.empty()) return 1;
    float sum = 0;
    for (std::size_t i = 0; i < paintDefinitions.size(); ++i) sum += completion(i);
    return sum / static_cast<float>(paintDefinitions.size());
}

// Complete areas lose their mark. The others share one size, that of the largest.
void OperationPaint::updateHelpers() {
    std::vector<glm::vec2> positions;
    float size = 0;
    for (std::size_t i = 0; i < paintDefinitions.size(); ++i) {
        if (completion(i) >= 1) continue;
        const OperationAreaHelper& area = *paintDefinitions[i].paintArea;
        positions.push_back(canvasPosition(area.object().position()));
        size = std::max(size, sizeOnCanvas(area));
    }
    _woundHelperLogic->setPolypsPositions(positions, border ? std::nullopt : std::optional(glm::vec2(size)));
}

// The first column of the camera's matrix is its right side in the world, so the edge is measured
// across the view. areaSize is a radius in the mesh's units: 0.05 at a scale of 2 is 0.1 in the
// world, and the result is doubled to a diameter.
float OperationPaint::sizeOnCanvas(const OperationAreaHelper& area) const {
    const glm::vec3 middle = area.object().position(), right(_operationstage->MainCamera()->object().toWorld()[0]);
    const float meshScale = glm::length(glm::vec3(myMeshFilter->object().toWorld()[0]));
    const glm::vec3 edge = middle + glm::normalize(right) * area.areaSize * meshScale;
    return 2 * glm::distance(canvasPosition(middle), canvasPosition(edge));
}

void OperationPaint::checkHit(glm::vec2, MeshRenderer& filter, const RayHit& hit) {
    if (!worksWith(paintTool)) return;
    _woundHelperLogic->touchCorrectAction();
    if (&filter == myMeshFilter.get()) pressInMesh(filter.object().toLocalPoint(hit.point), hit);
}

void OperationPaint::pressInMesh(const glm::vec3& localPoint, const RayHit& hit) {
    for (std::size_t i = 0; i < paintDefinitions.size(); ++i) {
        const OperationAreaHelper& area = *paintDefinitions[i].paintArea;
        const glm::vec3 center = myMeshFilter->object().toLocalPoint(area.object().position());
        // Overlapping areas are both painted by one hit. A complete one is passed over, so its
        // finishing steps don't run again.
        if (completion(i) < 1 && glm::distance(localPoint, center) <= area.areaSize) paint(i, hit.uv);
    }
    changeWoundReadyRatio(wholeCompletion());
    // While work is left, the tool's effect follows the hit; the lines below run when the last
    // area is complete.
    if (wholeCompletion() < 1) return VFXManager::Instance()->PlayWorldVFX(_toolVfx, hit.point);
    _woundHelperLogic->deactiveHelper();
    if (border) border->setActive(false);
    _woundHelperLogic->hideRings(false);  // the next work may need them
    _opActionController->endOpAction();
}

void OperationPaint::paint(std::size_t area, glm::vec2 uv) {
    paintTextureWithBrushColors(*_skin.texture, uv, _skin.pixels, _skin.brushPixels, _skin.lookPixels, _skin.brushWidth,
                                _skin.texture->width(), _skin.paintAlphas);
    const int covered = paintAlphasCompleted();
    // Credits the area with what this dab added: a count that goes from 120 to 150 adds 30 to it.
    _pixelsCompleted[area] += covered - std::exchange(_lastPixelsCompleted, covered);
    if (completion(area) < 1) return;
    finishSpot(uv);
    if (paintDefinitions[area].trouble) end(*paintDefinitions[area].trouble);
    _operationstage->ShowGoodFeedback();
    updateHelpers();
}

void OperationPaint::end(SceneObject& trouble) {
    constexpr double seconds = 0.25;
    // The scale is captured at the start because the tween overwrites it; each step has to
    // multiply the first size, not the one already shrunk.
    Tweens::get().start(trouble, 1, 0, seconds,
                        [&trouble, size = trouble.localScale()](float part) { trouble.setLocalScale(part * size); },
                        {.easing = Easing::backIn, .onEnd = [&trouble] { trouble.setActive(false); }});
}

void OperationPaint::finishSpot(glm::vec2 uv) {
    const std::vector<int> spot = spotNear(uv);
    // A look that other areas share is left to them.
    if (3 * std::ranges::count_if(spot, [this](int i) { return isCovered(_skin.paintAlphas[i]); }) < std::ssize(spot))
        return;
    const int width = _skin.texture->width(), height = _skin.texture->height();
    std::vector<bool> isInSpot(_skin.lookPixels.size());
    for (const int i : spot) {
        _skin.texture->setPixel(i % width, i / width, toRgba8(_skin.lookPixels[i]));
        // Filled pixels count as covered from now on, like painted ones.
        _skin.paintAlphas[i] = 1;
        isInSpot[i] = true;
    }
    // Renews the count without crediting an area. Otherwise the next dab would add all the filled
    // pixels to whichever area it paints.
    _lastPixelsCompleted = paintAlphasCompleted();
    if (auto* fur = myMeshFilter->object().componentBelow<Fur>(); fur && paintTool == OperationToolEntries::RAZOR)
        fur->shave([&](glm::vec2 place) {
            // None is left on the thin line between two spots, either.
            return std::ranges::any_of(std::array{-lineBetweenSpots, 0, lineBetweenSpots}, [&](int aside) {
                // The clamp keeps the looks to either side within the texture, where isInSpot has
                // an entry.
                const glm::ivec2 pixel = glm::clamp(glm::ivec2(_skin.toPixels(place)) + glm::ivec2(aside, 0), {0, 0},
                                                    {width - 1, height - 1});
                return static_cast<bool>(isInSpot[pixel.y * width + pixel.x]);
            });
        });
}

// Finds the nearest pixel that the look doesn't leave transparent, then spreads from it to
// neighbours above, below and beside. A wholly transparent look gives an empty spot.
std::vector<int> OperationPaint::spotNear(glm::vec2 uv) const {
    const int width = _skin.texture->width(), height = _skin.texture->height();
    const glm::vec2 touched = _skin.toPixels(uv);
    int nearest = -1;
    float distance = std::numeric_limits<float>::max();
    for (int i = 0; i < width * height; ++i) {
        const float here = glm::distance(touched, glm::vec2(i % width, i / width));
        if (_skin.lookPixels[i].a > 0 && here < distance) nearest = i, distance = here;
    }
    std::vector<bool> wasSeen(_skin.lookPixels.size());
    std::vector<int> spot;
    const auto visit = [&](int x, int y) {
        const int i = y * width + x;
        // The bounds are tested before the index is used, since a wrong x can give the index of
        // another row: at width 10, x -1 and y 3 make 29, the end of row 2.
        if (x < 0 || y < 0 || x >= width || y >= height || wasSeen[i] || _skin.lookPixels[i].a <= 0) return;
        wasSeen[i] = true;
        spot.push_back(i);
    };
    if (nearest >= 0) visit(nearest % width, nearest / width);
    // The list is its own queue. It grows during the loop, so it is walked by index; an iterator
    // could be invalidated by visit.
    for (std::size_t next = 0; next < spot.size(); ++next) {
        const int x = spot[next] % width, y = spot[next] / width;
        for (const auto& [dx, dy] : {std::pair(1, 0), std::pair(-1, 0), std::pair(0, 1), std::pair(0, -1)})
            visit(x + dx, y + dy);
    }
    return spot;
}

int OperationPaint::paintAlphasCompleted() const {
    return static_cast<int>(std::ranges::count_if(_skin.paintAlphas, [this](float alpha) { return isCovered(alpha); }));
}

void OperationPaint::pointToMark() {
    if (border)
        start(pointOut(border));
    else
        OperationActionBase::pointToMark();
}

// The effect stops with any tool. A release counts as a miss just when this is work for the needle
// and the needle is still selected.
void OperationPaint::onRelease() {
    VFXManager::Instance()->StopVFX(_toolVfx);
    // One prick is enough, so this one went beside.
    if (paintTool != OperationToolEntries::NEEDLE_THREAD || _operationstage->getCurrentSelectedTool() != paintTool)
        return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
    _operationstage->remind("BesideMark");
    pointToMark();
}

}  // namespace game
