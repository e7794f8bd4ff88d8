#pragma once

#include "engine/base/json.h"

#include <cstdint>
#include <filesystem>
#include <string>

namespace platform {

/// What an account holds, as its file has it.
struct AccountFile {
    /// Names the last hand-in; it begins with the id of the device that wrote it.
    std::string stamp;
    engine::Json hospital;
    /// Grows with each hand-in.
    std::int64_t turn = 0;
    /// Changes whenever the account has had to begin anew, or with its copy: what it holds then may know nothing of
    /// what was handed in before.
    std::string era;

    bool exists() const { return !stamp.empty(); }

    /// A damaged file is put aside. In its place, and in that of a lost one, comes the copy from the hand-in before,
    /// else nothing; `replacedFiles` tells of it. Throws when that can't be done: nothing may be written then.
    static AccountFile read(const std::filesystem::path& file);
    /// Writes the account; what the file held before becomes its copy.
    void write(const std::filesystem::path& file) const;
};

}  // namespace platform
