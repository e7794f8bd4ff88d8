#pragma once

#include <fmt/format.h>

#include <deque>
#include <functional>
#include <string>
#include <string_view>

/// The engine's own log, which every build keeps.
namespace engine::log {

enum class Level { Info, Warning, Error };

struct Line {
    Level level;
    std::string text;
};

/// An error that comes in every frame is written only now and then.
void write(Level level, std::string text);

/// The newest lines, oldest first, for the driver and the tests.
const std::deque<Line>& recent();
bool contains(std::string_view text);
void clear();

/// Hears every line from now on, in place of the last listener; may be empty.
void listen(std::function<void(const Line&)> listener);

/// Whether lines also go to standard error; on by default.
void echo(bool on);

template <class... Args>
void info(fmt::format_string<Args...> format, Args&&... args) {
    write(Level::Info, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void warning(fmt::format_string<Args...> format, Args&&... args) {
    write(Level::Warning, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void error(fmt::format_string<Args...> format, Args&&... args) {
    write(Level::Error, fmt::format(format, std::forward<Args>(args)...));
}

}  // namespace engine::log
