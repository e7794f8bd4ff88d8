/*
 * Runs the store against real SQLite files and checks what a later opening finds. Most tests write
 * through one KeyValueStore, let it close, then open the same folder again, so the values must
 * come from disk. The harder cases kill a writing process or damage store.sqlite between two
 * openings. Recovery shows in two ways: the old value returns from the copy, and replacedFiles()
 * gains an entry. That list is shared, so each check takes its entries out before the next one.
 */
#include "engine/storage/key_value_store.h"

#include "../../temporary_folder.h"
#include "engine/storage/damaged_files.h"
#include "engine/storage/files.h"

#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

namespace engine {
namespace {

using namespace std::string_literals;
using testing::AllOf;
using testing::ElementsAre;
using testing::Field;

TEST(KeyValueStore, KeepsBothTypesFromRunToRun) {
    const TemporaryFolder folder;
    // The s suffix keeps the null byte inside the string, and the quote after it would break a
    // statement put together from raw text.
    const std::string odd = "caf\xc3\xa9 \0 '; DROP TABLE entries"s;
    {
        KeyValueStore store(folder / "new" / "folder");
        store.setText("name", "old");
        store.setText("name", odd);
        store.setText("empty", {});
        store.setInteger("count", std::numeric_limits<std::int64_t>::min());
        store.setInteger("gone", 1);
        store.erase("gone");
        store.erase("never there");
        store.flush();
    }
    // The first store was destroyed at the end of its block, so this one reads what was saved and
    // not what was in memory.
    const KeyValueStore store(folder / "new" / "folder");
    EXPECT_THAT(store.keys(), ElementsAre("count", "empty", "name"));
    EXPECT_EQ(store.text("name"), odd);
    EXPECT_EQ(store.text("empty", "fallback"), "");
    EXPECT_EQ(store.integer("count"), std::numeric_limits<std::int64_t>::min());
    EXPECT_FALSE(store.has("gone"));
    // A value read as the other type counts as absent and gives the fallback, unlike the stored
    // empty text above, which wins over its fallback.
    EXPECT_EQ(store.text("count", "not a text"), "not a text");
    EXPECT_EQ(store.integer("name", 7), 7);
}

TEST(KeyValueStore, SurvivesBeingKilledWhileWriting) {
    const TemporaryFolder folder;
    const std::string large(300'000, 'x');
    int reports[2];
    ASSERT_EQ(pipe(reports), 0);
    const pid_t writer = fork();
    // The child leaves this loop only through _exit or the kill, so it never runs the parent's
    // checks below.
    if (writer == 0) {
        KeyValueStore store(folder.path());
        for (char round = 'a';; round = round == 'z' ? 'a' : static_cast<char>(round + 1)) {
            store.setText("save", large + round);
            if (write(reports[1], &round, 1) != 1) _exit(1);
        }
    }
    char written[40];
    // One byte arrives per finished setText, so the kill comes after at least 40 of them. A read
    // may bring fewer bytes than asked for. Each one overwrites the start of the buffer, as only
    // the number matters.
    for (std::size_t count = 0; count < sizeof written;) {
        const ssize_t more = read(reports[0], written, sizeof written - count);
        ASSERT_GT(more, 0);
        count += static_cast<std::size_t>(more);
    }
    kill(writer, SIGKILL);
    // Waiting makes sure that the writer is gone before the folder is opened again.
    waitpid(writer, nullptr, 0);
    close(reports[0]);
    close(reports[1]);

    const std::string save = KeyValueStore(folder.path()).text("save");
    // The last letter is left unchecked, because the kill can fall between storing a round and
    // reporting it. The size and the long run of x show that the value is whole.
    ASSERT_EQ(save.size(), large.size() + 1);
    EXPECT_TRUE(save.starts_with(large));
}

TEST(KeyValueStore, SaysWhyItCantOpen) {
    const TemporaryFolder folder;
    writeFile(folder / "file", "");
    try {
        const KeyValueStore store(folder / "file");
        ADD_FAILURE() << "opened";
    } catch (const std::runtime_error& error) {
        EXPECT_THAT(error.what(), testing::HasSubstr((folder / "file" / "store.sqlite").string()));
    }
    // The constructor that threw must not leave a store registered.
    EXPECT_FALSE(KeyValueStore::exists());
}

TEST(KeyValueStore, GoesOnWithItsCopyWhenItIsDamaged) {
    const TemporaryFolder folder;
    const auto file = folder / "store.sqlite";
    // Each unnamed store closes at the end of its own line. The checks below ask only for save to
    // return from the copy, never for later.
    KeyValueStore(folder.path()).setText("save", std::string(20'000, 'x'));
    KeyValueStore(folder.path()).setText("later", "lost");
    const std::string whole = readFile(file);
    const auto isReplaced = AllOf(Field(&ReplacedFile::file, file), Field(&ReplacedFile::hasCopy, true));

    // Damaged from the start, and in the middle.
    for (const std::size_t start : {0, 4096}) {
        writeFile(file, whole.substr(0, start) + std::string(whole.size() - start, '?'));
        const KeyValueStore store(folder.path());
        EXPECT_EQ(store.text("save").size(), 20'000);
        // Taking the entries out leaves an empty list, so the next round sees only its own.
        EXPECT_THAT(std::exchange(replacedFiles(), {}), ElementsAre(isReplaced));
    }
    // These are the first round's bytes. The second round's file began with 4096 good ones, so it
    // has not replaced the damaged file kept earlier.
    EXPECT_EQ(readFile(folder / "store.sqlite.damaged"), std::string(whole.size(), '?'));

    // The game ended before the copy took the damaged file's place.
    std::filesystem::remove(file);
    EXPECT_EQ(KeyValueStore(folder.path()).text("save").size(), 20'000);
    EXPECT_THAT(std::exchange(replacedFiles(), {}), ElementsAre(isReplaced));

    // An empty file opens like a new one.
    for (int start = 0; start < 2; ++start) {
        writeFile(file, "");
        EXPECT_EQ(KeyValueStore(folder.path()).text("save").size(), 20'000);
        EXPECT_THAT(std::exchange(replacedFiles(), {}), ElementsAre(isReplaced));
    }

    // Whole databases that aren't the store's.
    for (const char* table : {"CREATE TABLE entries (key TEXT PRIMARY KEY, amount) WITHOUT ROWID",
                              "CREATE TABLE entries (key, value)", "CREATE TABLE others (name)"}) {
        std::filesystem::remove(file);
        // The copy from the round before must not stand in for the new table.
        std::filesystem::remove(folder / "other.sqlite.copy");
        // In SQLite, switching to DELETE mode merges any write-ahead log into the main file, so
        // renaming that one file moves the whole database.
        Database(folder.path(), "other.sqlite", table).run("PRAGMA journal_mode = DELETE");
        std::filesystem::rename(folder / "other.sqlite", file);
        EXPECT_EQ(KeyValueStore(folder.path()).text("save").size(), 20'000) << table;
        EXPECT_THAT(std::exchange(replacedFiles(), {}), ElementsAre(isReplaced));
    }

    // With the file and its copy both unreadable, the store starts empty instead of failing. The
    // same holds for a folder in the file's place.
    writeFile(file, std::string(5000, '?'));
    writeFile(folder / "store.sqlite.copy", std::string(5000, '?'));
    EXPECT_THAT(KeyValueStore(folder.path()).keys(), ElementsAre());
    std::filesystem::remove(file);
    std::filesystem::create_directory(file);
    EXPECT_THAT(KeyValueStore(folder.path()).keys(), ElementsAre());
    // One entry for each of the two openings since the list was last emptied.
    EXPECT_EQ(std::exchange(replacedFiles(), {}).size(), 2);
}

}  // namespace
}  // namespace engine
