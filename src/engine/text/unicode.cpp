/*
 * Cuts, filters, compares and orders UTF-8 texts with ICU. graphemes and lineParts share split,
 * each with an iterator kept per thread, while readingLevels and keepWordsAndBlanks walk the text
 * through codePointAt. Where ICU wants UTF-16 the text is converted first, and the results are
 * brought back to UTF-8 or to byte positions. Case rules don't depend on the device's language.
 */
#include "engine/text/unicode.h"

#include <unicode/brkiter.h>
#include <unicode/ubidi.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>
#include <unicode/utext.h>
#include <unicode/utf8.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

namespace engine {
namespace {

icu::UnicodeString wide(std::string_view text) {
    return icu::UnicodeString::fromUTF8({text.data(), static_cast<std::int32_t>(text.size())});
}

using Breaker = std::unique_ptr<icu::BreakIterator>;
using BreakerMaker = icu::BreakIterator* (*)(const icu::Locale&, UErrorCode&);

Breaker makeBreaker(BreakerMaker make) {
    UErrorCode status = U_ZERO_ERROR;
    Breaker breaker(make(icu::Locale::getRoot(), status));
    if (U_FAILURE(status)) throw std::runtime_error(u_errorName(status));
    return breaker;
}

// The pieces are views into the text, without gaps between them, so they last only as long as its
// bytes do. "aé" as characters is cut at 1 and 3 into "a" and "é".
std::vector<std::string_view> split(std::string_view text, icu::BreakIterator& breaker) {
    UErrorCode status = U_ZERO_ERROR;
    // ICU allocates this view of the text, and the pointer closes it even when a check below
    // throws.
    const std::unique_ptr<UText, decltype(&utext_close)> source(
        utext_openUTF8(nullptr, text.empty() ? "" : text.data(), static_cast<std::int64_t>(text.size()), &status),
        &utext_close);
    breaker.setText(source.get(), status);
    if (U_FAILURE(status)) throw std::runtime_error(u_errorName(status));

    std::vector<std::string_view> result;
    std::int32_t start = breaker.first();
    for (std::int32_t end = breaker.next(); end != icu::BreakIterator::DONE; start = end, end = breaker.next())
        result.push_back(text.substr(static_cast<std::size_t>(start), static_cast<std::size_t>(end - start)));
    return result;
}

}  // namespace

std::vector<std::string_view> graphemes(std::string_view text) {
    thread_local const Breaker breaker = makeBreaker(icu::BreakIterator::createCharacterInstance);
    return split(text, *breaker);
}

std::vector<std::string_view> lineParts(std::string_view text) {
    thread_local const Breaker breaker = makeBreaker(icu::BreakIterator::createLineInstance);
    return split(text, *breaker);
}

std::vector<std::uint8_t> readingLevels(std::string_view text) {
    if (text.empty()) return {};
    icu::UnicodeString letters;
    // For each byte, the index of its code point in the UTF-16 copy. An "a" followed by a two-byte
    // Hebrew letter gives 0, 1, 1, and with the levels 0 and 1 the result is 0, 1, 1.
    std::vector<std::int32_t> letterOfByte(text.size());
    for (std::size_t start = 0; start < text.size();) {
        const CodePoint character = codePointAt(text, start);
        // The length is taken before the append, so it is the index at which this code point will
        // begin. One that needs two UTF-16 units moves the next index on by two.
        std::fill_n(letterOfByte.begin() + static_cast<std::ptrdiff_t>(start), character.end - start, letters.length());
        letters.append(static_cast<UChar32>(character.value));
        start = character.end;
    }
    const std::unique_ptr<UBiDi, decltype(&ubidi_close)> order(ubidi_open(), &ubidi_close);
    UErrorCode status = U_ZERO_ERROR;
    // Level 0 makes the paragraph run from left to right, whatever letter it begins with. ICU
    // keeps a pointer to the letters, so they must stay unchanged while the levels are in use.
    ubidi_setPara(order.get(), letters.getBuffer(), letters.length(), 0, nullptr, &status);
    const UBiDiLevel* levels = ubidi_getLevels(order.get(), &status);
    if (U_FAILURE(status)) throw std::runtime_error(u_errorName(status));

    std::vector<std::uint8_t> result;
    for (const std::int32_t letter : letterOfByte) result.push_back(levels[letter]);
    return result;
}

std::vector<std::int32_t> orderOnLine(std::span<const std::uint8_t> levels) {
    std::vector<std::int32_t> order(levels.size());
    // Runs of higher levels are turned round: the levels 0, 1, 1, 0 give the order 0, 2, 1, 3.
    ubidi_reorderVisual(levels.data(), static_cast<std::int32_t>(levels.size()), order.data());
    return order;
}

CodePoint codePointAt(std::string_view text, std::size_t start) {
    std::size_t end = start;
    UChar32 character;
    // Moves `end` on by at least one byte even when the bytes are faulty, so loops that continue
    // from there come to an end. For "é" at 0 it ends at 2.
    U8_NEXT_OR_FFFD(text.data(), end, text.size(), character);
    return {static_cast<char32_t>(character), end};
}

bool isWordCharacter(char32_t character) {
    // Each category is one bit, so a single AND tests them all. Of the numbers only decimal digits
    // count; a superscript two does not.
    constexpr std::uint32_t wordCategories = U_GC_L_MASK | U_GC_ND_MASK | U_GC_M_MASK | U_GC_PC_MASK;
    return (U_GET_GC_MASK(static_cast<UChar32>(character)) & wordCategories) != 0;
}

std::string keepWordsAndBlanks(std::string_view text) {
    std::string result;
    for (std::size_t start = 0; start < text.size();) {
        const CodePoint character = codePointAt(text, start);
        // A faulty byte reads as U+FFFD, which is a symbol, and is therefore dropped. "Al-3 é!"
        // becomes "Al3 é".
        const bool isKept = character.value == ' ' || isWordCharacter(character.value);
        if (isKept) result += text.substr(start, character.end - start);
        start = character.end;
    }
    return result;
}

std::string lowerCase(std::string_view text) {
    std::string result;
    // The root locale turns "I" into "i" even on a device set to Turkish.
    return wide(text).toLower(icu::Locale::getRoot()).toUTF8String(result);
}

std::weak_ordering compareIgnoringCase(std::string_view a, std::string_view b) {
    // Full case folding can match texts of different lengths, such as "ß" and "ss". The signed
    // result becomes an ordering by comparing it with 0.
    return wide(a).caseCompare(wide(b), U_FOLD_CASE_DEFAULT) <=> 0;
}

std::string withoutTagCharacters(std::string_view text) {
    std::string result(text);
    // Going byte by byte can't damage other characters, because in UTF-8 these two values don't
    // occur inside longer sequences.
    std::erase_if(result, [](char c) { return c == '<' || c == '>'; });
    return result;
}

}  // namespace engine
