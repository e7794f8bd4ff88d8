/*
 * Formats the game's log lines and hands them to the engine's log, or drops them when NDEBUG is
 * defined. GameLog's lines all go through its private `write`, which holds the silent switch.
 * GameTrace first joins its values into one line, then sends that through GameLog as a topic line.
 */
#pragma once

#include "engine/base/log.h"
#include "game/core/game.h"

#include <string>
#include <string_view>

namespace game {

/// The developers' log of the game's doings; release builds write none of it.
class GameLog {
public:
#ifdef NDEBUG
    static constexpr bool isSilent = true;
#else
    static constexpr bool isSilent = false;
#endif
    /// Leaves only warnings, errors and topic lines.
    static inline bool hideNormalLogs = false;

    template <class... Args>
    static void Log(fmt::format_string<Args...> format, Args&&... args) {
        if (!hideNormalLogs) write(log::Level::Info, format, std::forward<Args>(args)...);
    }
    template <class... Args>
    static void LogWarning(fmt::format_string<Args...> format, Args&&... args) {
        write(log::Level::Warning, format, std::forward<Args>(args)...);
    }
    template <class... Args>
    static void LogError(fmt::format_string<Args...> format, Args&&... args) {
        write(log::Level::Error, format, std::forward<Args>(args)...);
    }

    // The text goes in as an argument, not as the format, so braces in it are printed as they
    // stand.
    static void TraceLog(std::string_view text) { write(log::Level::Info, "{}", text); }
    static void AnalyticsLog(std::string_view text) { write(log::Level::Info, "{}", text); }
    static void IAPLog(std::string_view text) { write(log::Level::Info, "{}", text); }
    static void EnergyLog(std::string_view text) { write(log::Level::Info, "{}", text); }
    static void MissionSeasonLog(std::string_view text) { write(log::Level::Info, "{}", text); }

private:
    template <class... Args>
    static void write(log::Level level, fmt::format_string<Args...> format, Args&&... args) {
        // A silent build skips the formatting too, but callers still evaluate their arguments, so
        // nothing the game needs may happen only there.
        if constexpr (!isSilent) log::write(level, fmt::format(format, std::forward<Args>(args)...));
    }
};

/// Notes calls and analytics events with their values.
class GameTrace {
public:
    template <class... Values>
    static void Log(const Values&... values) {
        // Checked here as well, because `joined` would otherwise build its string before `write`
        // could drop it.
        if constexpr (!GameLog::isSilent) GameLog::TraceLog(joined(values...));
    }
    template <class... Values>
    static void Trace(const Values&... values) {
        Log(values...);
    }
    template <class... Values>
    static void LogAnalytics(std::string_view key, const Values&... values) {
        if constexpr (!GameLog::isSilent) GameLog::AnalyticsLog(joined(key, values...));
    }

private:
    template <class... Values>
    static std::string joined(const Values&... values) {
        // The comma depends on the line so far, not on the value's place: "save", 3 and 7 give
        // `save, 3, 7`, while an empty first value leaves no comma before the second.
        std::string line;
        ((line += line.empty() ? "" : ", ", line += fmt::format("{}", values)), ...);
        return line;
    }
};

}  // namespace game
