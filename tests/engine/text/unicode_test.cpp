/*
 * Checks the splitting, decoding, filtering and comparing of UTF-8 texts, including bytes that are
 * not valid UTF-8. Faulty bytes must neither stop a loop nor lead it past the end.
 */
#include "engine/text/unicode.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

using testing::ElementsAre;

TEST(Unicode, SplitsTextsWhereReadersDo) {
    EXPECT_THAT(graphemes("ae\u0301👩‍⚕️🇪🇸b"), ElementsAre("a", "e\u0301", "👩‍⚕️", "🇪🇸", "b"));
    EXPECT_THAT(graphemes({}), ElementsAre());
    EXPECT_THAT(graphemes("a\xff"), ElementsAre("a", "\xff"));
}

TEST(Unicode, StepsThroughFaultyBytesWithoutLeavingTheText) {
    // Nine bytes are 2 for é, 1 faulty, 4 for the first cat and 2 of the second, whose remains
    // count as one faulty character.
    const std::string_view text = std::string_view("é\xff🐱🐱").substr(0, 9);
    std::vector<char32_t> values;
    for (std::size_t at = 0; at < text.size();) {
        const CodePoint next = codePointAt(text, at);
        values.push_back(next.value);
        at = next.end;
    }
    EXPECT_THAT(values, ElementsAre(U'é', 0xfffd, U'🐱', 0xfffd));
}

TEST(Unicode, NamesKeepTheWordsOfAnyScript) {
    // The tab goes but spaces stay, and the vowel signs of Hindi count as part of its words.
    EXPECT_EQ(keepWordsAndBlanks("🐱 <b>Dr. Zoë_2!\t猫 हिन्दी 🐱</b>"), " bDr Zoë_2猫 हिन्दी b");
    EXPECT_EQ(withoutTagCharacters("<color=red>Tom & Zoë"), "color=redTom & Zoë");
}

TEST(Unicode, ComparesWithoutRegardToCapitals) {
    EXPECT_EQ(lowerCase("ZOË I"), "zoë i");
    // This needs case folding, where ß equals ss; lower case alone would keep them apart.
    EXPECT_TRUE(compareIgnoringCase("Straße", "STRASSE") == 0);
    EXPECT_TRUE(compareIgnoringCase("a", "B") < 0);
    EXPECT_TRUE(compareIgnoringCase("b", "A") > 0);
}

}  // namespace
}  // namespace engine
