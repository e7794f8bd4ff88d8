#pragma once

#include "films/script.h"
#include "media/canvas.h"
#include "toys/toy_box.h"

#include <map>
#include <span>
#include <string>
#include <tuple>
#include <vector>

namespace tools {

/// Shows a film as forty years in an attic have left it: in faded colours, with dust, dark corners and a light that
/// flickers. A fresh scene is spared all that.
class Projector {
public:
    static constexpr int width = 960, height = 540;
    /// An old film is a little jerky.
    static int picturesPerSecond(const Scene& first) { return first.isFresh ? 30 : 16; }

    explicit Projector(const ToyBox& toys) : toys_(toys), paper_(width, height) {}

    /// The picture of a scene at a time in seconds: RGBA from the top row down.
    std::span<const std::uint8_t> show(const Scene& scene, double time);
    /// The last scene closes as an eye does, the first one opens.
    bool isFirst = false, isLast = false;

private:
    /// A toy at a moment of its loop. The middle of the lower edge lies somewhat before where it stands.
    const Sprite& photo(const std::string& toy, const std::string& loop, float size, double time);
    const Sprite& letter(const std::string& text, float size);
    /// The stage without its actors, larger than the picture so that the camera can come near.
    const Canvas& stage(const Scene& scene);
    void drawToy(Canvas& canvas, const std::string& toy, const std::string& loop, float size, double time,
                 Placing placing, float zoom);
    void drawActor(const Actor& actor, double time, glm::vec3 look);
    void drawCard(const std::vector<std::string>& lines);
    void drawTitle(const std::string& title, double time);
    float lengthOf(const std::string& text, float size);
    void age(const Scene& scene, double time);
    void closeEye(float open);

    const ToyBox& toys_;
    engine::FontSet fonts_;
    Canvas paper_;
    std::vector<std::uint8_t> aged_;
    std::map<std::tuple<std::string, std::string, int, int>, Sprite> photos_;
    std::map<std::pair<std::string, float>, Sprite> letters_;
    const Scene* staged_ = nullptr;
    Canvas stage_{0, 0};
    int shown_ = 0;
};

}  // namespace tools
