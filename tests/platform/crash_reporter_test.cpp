/*
 * Logs far more than a report may hold, copies the reporter's files while it still runs, and
 * compares what a new reporter finds there with what it finds after an orderly end.
 */
#include "platform/crash_reporter.h"

#include "engine/storage/files.h"
#include "tests/temporary_folder.h"

#include <gmock/gmock.h>

#include <memory>

using platform::CrashReporter;
using testing::AllOf;
using testing::HasSubstr;

namespace {

TEST(CrashReporterTest, ReportsTheLastThatAKilledGameDid) {
    const TemporaryFolder folder;
    const auto crashed = folder.path() / "crashed", copy = folder.path() / "copy";
    {
        CrashReporter reporter(crashed);
        CrashReporter::SetUserId("Player7");
        for (int i = 0; i < 9999; ++i) CrashReporter::Log("Step " + std::to_string(i));
        // As a kill would leave them
        std::filesystem::copy(crashed, copy);
    }
    // The reporter's destructor has run for this folder, so there is nothing to report.
    EXPECT_FALSE(std::filesystem::exists(CrashReporter(crashed).lastReport()));
    const std::string report = engine::readFile(CrashReporter(copy).lastReport());
    EXPECT_THAT(report, AllOf(HasSubstr("User = Player7"), HasSubstr("Step 9998\n")));
    // All the steps together would take 98,880 bytes, so the oldest must have been dropped.
    EXPECT_LT(report.size(), 70'000);
}

}  // namespace
