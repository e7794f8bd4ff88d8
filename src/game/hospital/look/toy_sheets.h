#pragma once

#include "game/core/game.h"

#include <glm/vec2.hpp>

#include <map>
#include <string>

namespace engine {
class Fields;
}

namespace game {

/// What a picture sheet of a toy is like. The build writes this beside the sheets.
struct ToySheet {
    std::string toy, loop;
    /// The toy shows this sheet when it is asked for a loop that it doesn't have.
    bool isFirst = false;
    int frames = 1, columns = 1;
    /// The size of a frame and the place in it where the toy stands, in pixels from its upper left corner.
    glm::vec2 frame{1}, foot{0};
    float pixelsPerMetre = 200;
    /// The toy lies on the floor, under everything that stands.
    bool isFlat = false;
    std::string version;

    void describe(Fields& fields);

    /// The path of the sheet's picture in the content.
    std::string file() const { return "pictures/toys/" + toy + "-" + loop + ".dds"; }
    /// The size of all frames together, in pixels.
    glm::vec2 size() const { return frame * glm::vec2(columns, (frames + columns - 1) / columns); }
};

/// The pictures of all toys: who there is, and in which loops they can be seen.
class ToySheets {
public:
    static const ToySheets& get();

    /// Throws ContentError for an unknown toy.
    const ToySheet& find(const std::string& toy, const std::string& loop) const;

private:
    ToySheets();

    std::map<std::string, std::map<std::string, ToySheet>> loops_;
};

}  // namespace game
