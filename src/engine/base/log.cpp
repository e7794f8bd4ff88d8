/*
 * Keeps the newest log lines in memory, echoes them to standard error and passes them to one
 * listener. A line goes to the listener first, then through the check for repeated errors, and
 * only then to the stream and the list. An error held back there is thus still heard.
 */
#include "engine/base/log.h"

#include <algorithm>
#include <cstdio>
#include <ranges>

namespace engine::log {
namespace {

constexpr std::size_t keptLines = 2000;
constexpr int linesBetweenRepeats = 100;
std::deque<Line> lines;
bool echoing = true;
std::function<void(const Line&)> hear;

const char* label(Level level) {
    switch (level) {
        case Level::Info: return "";
        case Level::Warning: return "warning: ";
        case Level::Error: return "error: ";
    }
    return "";
}

/// What fails in every frame would bury all else.
bool wasJustWritten(const Line& error) {
    // Held back errors aren't stored, so they don't renew the wait: once 100 other lines have
    // followed the stored one, the error is written again.
    const auto latest = lines | std::views::reverse | std::views::take(linesBetweenRepeats);
    return std::ranges::find(latest, error.text, &Line::text) != latest.end();
}

}  // namespace

void write(Level level, std::string text) {
    Line line{level, std::move(text)};
    if (hear) hear(line);
    // This must come before the line is stored, or it would find itself.
    if (level == Level::Error && wasJustWritten(line)) return;
    // Unlike fmt's print, this bears a full disk or a closed stream.
    if (echoing) std::fputs(fmt::format("{}{}\n", label(level), line.text).c_str(), stderr);
    lines.push_back(std::move(line));
    if (lines.size() > keptLines) lines.pop_front();
}

const std::deque<Line>& recent() { return lines; }

bool contains(std::string_view text) {
    return std::ranges::any_of(lines, [&](const Line& line) { return line.text.find(text) != std::string::npos; });
}

void clear() { lines.clear(); }
void listen(std::function<void(const Line&)> listener) { hear = std::move(listener); }
void echo(bool on) { echoing = on; }

}  // namespace engine::log
