/*
 * Draws a line as flat rounded boxes turned to the camera. show() enters the line in the render
 * list with its first point and its reach; draw() splits each stretch between two points into
 * pieces and hands them to the batch. A line of fewer than two points is not entered.
 */
#include "engine/render/line_renderer.h"

#include "engine/render/ui_batch.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

namespace engine {
namespace {

const Registered<LineRenderer> registered;

/// One straight piece, turned to the camera.
void drawPiece(UiBatch& batch, const CameraView& camera, const glm::vec3& from, const glm::vec3& to, float width,
               const Color& color) {
    const float length = glm::distance(from, to);
    if (length <= 0) return;
    const glm::vec3 along = (to - from) / length;
    // The transpose undoes the camera's rotation, so this is its backward axis in the world.
    const glm::vec3 towardsCamera(glm::transpose(camera.worldToCamera) * glm::vec4(0, 0, -1, 0));
    const glm::vec3 sight = camera.isOrthographic() ? towardsCamera : camera.position - from;
    const glm::vec3 across = glm::cross(along, sight);
    const float turn = glm::length(across);
    // A piece that points straight at the eye has no side to widen towards.
    if (turn <= 0) return;
    batch.setTransform(glm::mat4(glm::vec4(along, 0), glm::vec4(across / turn, 0), glm::vec4(0), glm::vec4(from, 1)));
    // Reaches half a width past both ends, so that pieces overlap at the joints: length 2 and
    // width 0.5 give a box from -0.25 to 2.25.
    batch.box({-width / 2, -width / 2, length + width, width}, {.color = color, .radii = glm::vec4(width / 2)});
}

}  // namespace

void LineRenderer::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(points, startWidth, endWidth, color, order));
}

void LineRenderer::show(RenderList& list) {
    if (points.size() < 2) return;
    float reach = 0;
    for (const glm::vec3& point : points) reach = std::max(reach, glm::distance(points.front(), point));
    list.flats.push_back({this, points.front(), reach + std::max(startWidth, endWidth), object().layer, order});
}

void LineRenderer::draw(UiBatch& batch, const CameraView& camera) {
    // A line that grows thinner does so in steps too small to see.
    const int steps = startWidth == endWidth ? 1 : 16;
    // Width goes by the number of pieces, not by distance: three points make 32 pieces when the
    // widths differ, and the first takes its width at 0.5 / 32.
    const auto pieces = static_cast<float>(points.size() - 1) * static_cast<float>(steps);
    float piece = 0;
    for (std::size_t i = 0; i + 1 < points.size(); ++i) {
        for (int step = 0; step < steps; ++step, ++piece) {
            const auto at = [&](int end) {
                return glm::mix(points[i], points[i + 1], static_cast<float>(end) / static_cast<float>(steps));
            };
            drawPiece(batch, camera, at(step), at(step + 1), glm::mix(startWidth, endWidth, (piece + 0.5f) / pieces),
                      color);
        }
    }
}

}  // namespace engine
