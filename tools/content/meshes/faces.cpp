#include "meshes/faces.h"

namespace tools {

using glm::vec2, glm::vec3;

engine::MeshFile face(const Form& form, const vec3& center, float size, Mood mood) {
    const vec3 way = glm::normalize(vec3(0, -1, 0.35f)), ink = hex(0x5a3f4a);
    std::vector<engine::MeshFile> parts;
    const auto line = [&](const std::vector<vec2>& points, float radius) {
        std::vector<vec3> on;
        for (const vec2& p : points) {
            const vec3 place = drop(form, center + vec3(p.x, 0, p.y) * size - way * 0.8f * size, way);
            // What would hang beside a small body is left out.
            if (form(place).distance < 0.01f) on.push_back(place - way * 0.004f);
        }
        if (on.size() > 1) parts.push_back(tube(on, radius * size, ink));
    };
    const auto arc = [&](vec2 middle, float width, float height, float radius) {
        std::vector<vec2> points;
        for (int i = 0; i <= 8; ++i) {
            const float t = static_cast<float>(i) / 4 - 1;
            points.push_back(middle + vec2(width * t, height * (1 - t * t)));
        }
        line(points, radius);
    };
    const bool isGlad = mood == Mood::Happy || mood == Mood::Calm || mood == Mood::Relieved;
    for (const float side : {-1.f, 1.f}) {
        const vec2 eye(0.30f * side, 0.08f);
        if (mood == Mood::Calm || mood == Mood::Relieved) {
            arc(eye, 0.10f, mood == Mood::Calm ? -0.08f : 0.09f, 0.032f);
        } else if (mood == Mood::Dizzy) {
            line({eye + vec2(-0.08f, -0.08f), eye + vec2(0.08f, 0.08f)}, 0.03f);
            line({eye + vec2(-0.08f, 0.08f), eye + vec2(0.08f, -0.08f)}, 0.03f);
        } else {
            line({eye - vec2(0, 0.035f), eye + vec2(0, 0.035f)}, 0.062f);
        }
        if (mood == Mood::Cross) line({eye + vec2(0.13f * side, 0.22f), eye + vec2(-0.13f * side, 0.12f)}, 0.032f);
        if (mood == Mood::Worried) line({eye + vec2(0.12f * side, 0.14f), eye + vec2(-0.08f * side, 0.22f)}, 0.026f);
    }
    arc({0, isGlad ? -0.06f : -0.19f}, 0.13f, isGlad ? -0.10f : 0.08f, 0.032f);
    return merged(parts);
}

engine::MeshFile withFaces(engine::MeshFile body, const Form& form, const std::vector<FaceOn>& faces) {
    std::vector<engine::MeshFile> parts{std::move(body)};
    for (const FaceOn& each : faces) parts.push_back(face(form, each.at, each.size, each.mood));
    return merged(parts);
}

void blush(Clay& clay, const vec3& p, const vec3& center, float size) {
    const float away = glm::length((vec2(std::abs(p.x - center.x), p.z - center.z) - vec2(0.46f, -0.08f) * size) /
                                   vec2(0.15f, 0.10f) / size);
    clay.paint(vec3(1.0f, 0.66f, 0.64f), 0.7f * glm::smoothstep(1.3f, 0.5f, away));
}

}  // namespace tools
