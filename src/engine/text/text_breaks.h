#pragma once

#include <cstddef>
#include <string_view>
#include <vector>

namespace engine {

/// The byte after each character of a UTF-8 text, as a reader counts characters: a joined emoji is one.
std::vector<std::size_t> characterEnds(std::string_view text);

struct LineBreak {
    std::size_t offset;
    /// The text itself asks for a new line here.
    bool required;
};

/// Where a line of the text may end. The end of the text is the last one.
std::vector<LineBreak> lineBreaks(std::string_view text);

}  // namespace engine
