#include "engine/base/log.h"

#include <algorithm>
#include <cstdio>

namespace engine::log {
namespace {

constexpr std::size_t keptLines = 2000;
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

}  // namespace

void write(Level level, std::string text) {
    // Unlike fmt's print, this bears a full disk or a closed stream.
    if (echoing) std::fputs(fmt::format("{}{}\n", label(level), text).c_str(), stderr);
    lines.push_back({level, std::move(text)});
    if (hear) hear(lines.back());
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
