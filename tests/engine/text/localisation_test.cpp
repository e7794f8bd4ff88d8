/*
 * Loads small JSON files through Localisation and checks lookup, language changes, the log and the
 * filling of placeholders. The fixture writes the files first, and each test then builds its own
 * Localisation on that folder. Mistakes in texts don't throw: they end up in the log, which is
 * shared and therefore cleared before it is counted. The last but one test does the same with the
 * game's real texts.
 */
#include "engine/text/localisation.h"

#include "../../temporary_folder.h"
#include "engine/base/log.h"
#include "engine/storage/files.h"
#include "tests/content_folder.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

using testing::ElementsAre;

// Gives each test an empty log and two languages: English as a folder of files, Spanish as a
// single file that holds only one term.
class LocalisationTest : public testing::Test {
protected:
    LocalisationTest() {
        log::clear();
        writeFile(folder / "en" / "store.json",
                  R"({"Store": {"Vaccine": "Vaccine", "Vaccine[many]": "Vaccines", "Tab": {"Title": "Shop"}}})");
        writeFile(folder / "en" / "general.json", R"({"General/Hello": "Hello {0}", "Event_Title.7": "Cat week"})");
        writeFile(folder / "es.json", R"({"Store": {"Vaccine": "Vacuna"}})");
    }

    TemporaryFolder folder;
};

TEST_F(LocalisationTest, FindsTermsOfEveryShape) {
    Localisation texts(folder.path());
    texts.setLanguage("en");
    // Nested objects and keys with a slash lead to the same kind of path. Store/Tab/Title has no
    // [many] form, so its plain text is used. Empty keys give an empty text and, as the log shows,
    // no complaint.
    const std::pair<const char*, const char*> expected[] = {{"Store/Vaccine", "Vaccine"},
                                                            {"Store/Vaccine[many]", "Vaccines"},
                                                            {"Store/Tab/Title[many]", "Shop"},
                                                            {"General/Hello", "Hello {0}"},
                                                            {"Event_Title.7", "Cat week"},
                                                            {"", ""},
                                                            {"[many]", ""}};
    for (const auto& [key, text] : expected) EXPECT_EQ(localised(key), text) << key;
    EXPECT_TRUE(log::recent().empty());
}

TEST_F(LocalisationTest, MissingTermIsHarmlessAndLoggedOnce) {
    const Localisation texts(folder.path());
    // A missing term comes back as its key without [many], and {0} stays since there is no
    // argument to fill it. Three lookups may log only one message.
    for (int i = 0; i < 3; ++i) EXPECT_EQ(formatText(texts.lookup("Store/{0}[many]"), {}), "Store/{0}");
    EXPECT_EQ(log::recent().size(), 1u);
}

TEST_F(LocalisationTest, ChangesLanguageAndFallsBackToEnglish) {
    Localisation texts(folder.path());
    EXPECT_THAT(texts.languages(), ElementsAre("en", "es"));
    EXPECT_EQ(texts.codeOfLanguageNamed("English (United States)"), "en");
    EXPECT_EQ(texts.codeOfLanguageNamed("Spanish"), "es");
    EXPECT_EQ(texts.codeOfLanguageNamed("French"), "");

    // A refused language must leave the revision as it was, while a real change has to raise it.
    const auto before = texts.revision();
    EXPECT_FALSE(texts.setLanguage("../en"));
    EXPECT_FALSE(texts.setLanguage("fr"));
    EXPECT_EQ(texts.revision(), before);
    EXPECT_TRUE(texts.setLanguage("es"));
    EXPECT_GT(texts.revision(), before);
    // Spanish lacks the [many] form, yet its plain term comes before the English "Vaccines". Only
    // a term that Spanish lacks altogether, like the title below, is taken from English.
    EXPECT_EQ(texts.lookup("Store/Vaccine[many]"), "Vacuna");
    EXPECT_EQ(texts.lookup("Store/Tab/Title"), "Shop");
}

TEST_F(LocalisationTest, WritersMistakesNameTheFileAndSpareTheRest) {
    writeFile(folder / "en" / "broken.json", "{\n\"A\": \"b\"\n\"C\"");
    // Vaccine is already defined in store.json and Count is not a text. Both are reported, the
    // earlier Vaccine stays, and New still loads.
    writeFile(folder / "en" / "twice.json", R"({"Store": {"Vaccine": "again", "Count": 3, "New": "new"}})");
    Localisation texts(folder.path());
    texts.setLanguage("en");
    EXPECT_TRUE(log::contains("broken.json: "));
    EXPECT_TRUE(log::contains("line 3"));
    EXPECT_TRUE(log::contains("twice.json: Store/Vaccine"));
    EXPECT_TRUE(log::contains("twice.json: Store/Count"));
    EXPECT_EQ(texts.lookup("Store/New"), "new");
    EXPECT_EQ(texts.lookup("Store/Vaccine"), "Vaccine");
}

TEST(Localisation, TheGamesOwnTextsAreSound) {
    const std::filesystem::path folder = contentFolder() / "texts";
    log::clear();
    Localisation texts(folder);
    // Switching to every language in turn brings the mistakes of each into the log.
    for (const std::string& language : texts.languages()) texts.setLanguage(language);
    EXPECT_TRUE(log::recent().empty());
    EXPECT_TRUE(texts.has("General/Message_Confirm"));
}

TEST(FormatText, FillsPlacesAndLeavesTheRest) {
    // Filled-in text is not searched again, so "{1}" put into the first place stays as it is. In
    // "{0 {{0}}" only the inner {0} is a place, which leaves "{0 {a}". A number too large for any
    // integer type is kept as text.
    const std::tuple<const char*, std::vector<TextArgument>, const char*> cases[] = {
        {"{0} of {1}, {0}", {1, "two"}, "1 of two, 1"},
        {"{0}{1}", {"{1}", "{0}"}, "{1}{0}"},
        {"{2} {-1} {x} {} {0 {{0}} %s {99999999999999999999}",
         {"a"},
         "{2} {-1} {x} {} {0 {a} %s {99999999999999999999}"},
        {"{", {"a"}, "{"},
        {"", {"a"}, ""}};
    for (const auto& [pattern, arguments, expected] : cases) EXPECT_EQ(formatText(pattern, arguments), expected);
}

}  // namespace
}  // namespace engine
