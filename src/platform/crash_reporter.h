#pragma once

#include "engine/base/service.h"

#include <filesystem>
#include <fstream>
#include <map>
#include <string>

namespace platform {

/// Notes for the developers on a game that crashed or was killed: who played, and what happened last. Each line is on
/// the device at once, since a crash gives no warning. The next start finds them, and keeps them as the report.
class CrashReporter : public engine::Service<CrashReporter> {
public:
    explicit CrashReporter(std::filesystem::path folder);
    /// The game ends as it should, and there is nothing to report.
    ~CrashReporter();

    // What the game may ask. Without a reporter, as in most tests, these do nothing.
    static void SetUserId(const std::string& id) { SetKeyValue("User", id); }
    static void SetKeyValue(const std::string& key, const std::string& value);
    static void Log(const std::string& message);

    // What the driver may do
    std::filesystem::path lastReport() const { return folder_ / "report.log"; }

private:
    std::filesystem::path notes() const { return folder_ / "notes.log"; }
    void begin();

    std::filesystem::path folder_;
    std::ofstream file_;
    std::map<std::string, std::string> values_;
};

}  // namespace platform
