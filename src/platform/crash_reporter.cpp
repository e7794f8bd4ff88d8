/*
 * Keeps a running log that only an orderly end removes, so what the next start finds is from a run
 * that broke off, and becomes the report.
 */
#include "platform/crash_reporter.h"

#include <system_error>

namespace platform {
namespace {

/// Enough for the last minutes of a hospital.
constexpr std::streamoff mostBytes = 64 * 1024;

}  // namespace

CrashReporter::CrashReporter(std::filesystem::path folder) : folder_(std::move(folder)) {
    std::error_code ignored;
    std::filesystem::create_directories(folder_, ignored);
    // Without notes this fails, and an older report stays.
    std::filesystem::rename(notes(), lastReport(), ignored);
    std::filesystem::remove(notes(), ignored);
    begin();
}

CrashReporter::~CrashReporter() {
    file_.close();
    std::error_code ignored;
    std::filesystem::remove(notes(), ignored);
}

void CrashReporter::begin() {
    file_.close();
    file_.clear();
    file_.open(notes(), std::ios::trunc);
    for (const auto& [key, value] : values_) file_ << key << " = " << value << '\n';
    file_.flush();
}

void CrashReporter::SetKeyValue(const std::string& key, const std::string& value) {
    if (!exists()) return;
    get().values_[key] = value;
    // The value is stored first: if this line makes the file start afresh, `begin` already writes
    // it at the top.
    Log(key + " = " + value);
}

void CrashReporter::Log(const std::string& message) {
    if (!exists()) return;
    auto& file = get().file_;
    // Checked before writing, so the latest message is never the one cut off.
    if (file.tellp() > mostBytes) get().begin();
    file << message << std::endl;
}

}  // namespace platform
