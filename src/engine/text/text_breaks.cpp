/*
 * Finds the byte offsets at which a UTF-8 text can be divided into characters or lines, using
 * ICU's break iterators. Both public functions pass a callback to forEachBreak, which points an
 * iterator at the text and walks it to the end. Each thread opens an iterator once per kind and
 * reuses it for later texts.
 */
#include "engine/text/text_breaks.h"

#include <unicode/ubrk.h>
#include <unicode/utext.h>

#include <memory>
#include <stdexcept>

namespace engine {
namespace {

using Breaker = std::unique_ptr<UBreakIterator, void (*)(UBreakIterator*)>;

Breaker openBreaker(UBreakIteratorType type) {
    UErrorCode error = U_ZERO_ERROR;
    Breaker breaker(ubrk_open(type, "en", nullptr, 0, &error), ubrk_close);
    if (U_FAILURE(error)) throw std::runtime_error(std::string("no text breaks: ") + u_errorName(error));
    return breaker;
}

template <class Visit>
void forEachBreak(UBreakIterator* breaker, std::string_view text, Visit visit) {
    UErrorCode error = U_ZERO_ERROR;
    UText view = UTEXT_INITIALIZER;
    // The text is read in place as UTF-8, so the iterator counts in bytes and not in UTF-16 units.
    utext_openUTF8(&view, text.data(), static_cast<int64_t>(text.size()), &error);
    ubrk_setUText(breaker, &view, &error);
    if (U_FAILURE(error)) throw std::runtime_error(std::string("no text breaks: ") + u_errorName(error));
    // The first step already leaves offset 0, so the start is not reported: "aé" gives 1 and 3, an
    // empty text nothing.
    for (int32_t end = ubrk_next(breaker); end != UBRK_DONE; end = ubrk_next(breaker))
        visit(static_cast<std::size_t>(end));
    utext_close(&view);
}

}  // namespace

std::vector<std::size_t> characterEnds(std::string_view text) {
    thread_local const Breaker breaker = openBreaker(UBRK_CHARACTER);
    std::vector<std::size_t> ends;
    forEachBreak(breaker.get(), text, [&](std::size_t end) { ends.push_back(end); });
    return ends;
}

std::vector<LineBreak> lineBreaks(std::string_view text) {
    thread_local const Breaker breaker = openBreaker(UBRK_LINE);
    std::vector<LineBreak> breaks;
    forEachBreak(breaker.get(), text, [&](std::size_t end) {
        // The status belongs to the break where the iterator stands now, so it must be read before
        // the next step. "a b\nc" has an optional break at 2 and a required one at 4.
        const int32_t rule = ubrk_getRuleStatus(breaker.get());
        breaks.push_back({end, rule >= UBRK_LINE_HARD && rule < UBRK_LINE_HARD_LIMIT});
    });
    return breaks;
}

}  // namespace engine
