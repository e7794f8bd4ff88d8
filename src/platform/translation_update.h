#pragma once

#include <string_view>

namespace platform {

/// Fetches newer translations. The game comes with its texts, so the newest are always there.
class TranslationUpdate {
public:
    static bool isInitialised() { return true; }
    static bool hasUpdated() { return true; }
    static void setLanguage(std::string_view /*code*/) {}
};

}  // namespace platform
