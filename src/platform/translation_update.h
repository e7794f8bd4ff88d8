#pragma once

#include <string_view>

namespace platform {

/// A stand-in for fetching newer translations. It does nothing: the game comes with its texts.
class TranslationUpdate {
public:
    static bool isInitialised() { return true; }
    static bool hasUpdated() { return true; }
    static void setLanguage(std::string_view /*code*/) {}
};

}  // namespace platform
