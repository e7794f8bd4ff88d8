#pragma once

#include <compare>
#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// Texts are UTF-8 everywhere. A faulty byte counts as the character U+FFFD.
namespace engine {

/// A text in the pieces that a reader sees as one character each: letters with their accents, joined emoji.
std::vector<std::string_view> graphemes(std::string_view text);
/// A text in pieces between which a line may end, each with the blanks or the new line that follow it.
std::vector<std::string_view> lineParts(std::string_view text);

/// For each byte of a text, how deep it stands in words of the other direction: Arabic and Hebrew have odd levels,
/// which are read from the right.
std::vector<std::uint8_t> readingLevels(std::string_view text);
/// What stands on a line from left to right, by its place in the text. `levels` are those of the line.
std::vector<std::int32_t> orderOnLine(std::span<const std::uint8_t> levels);

struct CodePoint {
    char32_t value;
    /// Where the next one begins in the text.
    std::size_t end;
};
/// The code point that begins at byte `start`, which must lie inside the text.
CodePoint codePointAt(std::string_view text, std::size_t start);

/// A letter, a decimal digit, a combining mark or a connector such as the underscore, of any script.
bool isWordCharacter(char32_t character);
/// A name as players may write it: whatever is neither a word character nor a plain blank is left out.
std::string keepWordsAndBlanks(std::string_view text);

/// The text in small letters, by the same rules on every device.
std::string lowerCase(std::string_view text);
/// The order of two texts without regard to capitals; equal when they differ in nothing else.
std::weak_ordering compareIgnoringCase(std::string_view a, std::string_view b);

/// A player's text made harmless for a label that reads rich-text tags: without "<" and ">".
std::string withoutTagCharacters(std::string_view text);

}  // namespace engine
