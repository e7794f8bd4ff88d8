#pragma once

#include "engine/base/hold.h"

#include <map>
#include <string>
#include <vector>

/// The game logs what goes wrong and plays on. A script fails on it, unless it has announced that error.
class LoggedErrors {
public:
    [[nodiscard]] engine::Hold listen();

    /// From now on errors with these words are meant, and at least one must come.
    void announce(const std::string& words);
    void allowAll() { areAllAllowed_ = true; }

    /// Those since the last time.
    std::vector<std::string> takeUnannounced();
    /// Throws when there is one.
    void requireNone() const;
    /// What is left of them, and the announcements that were in vain.
    std::vector<std::string> complaintsAtEnd();

private:
    void hear(const std::string& error);

    /// With whether it has come.
    std::map<std::string, bool> announced_;
    std::vector<std::string> unannounced_;
    bool areAllAllowed_ = false;
};
