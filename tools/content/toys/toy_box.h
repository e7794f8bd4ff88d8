#pragma once

#include "toys/toy.h"

#include <filesystem>
#include <iosfwd>

namespace tools {

/// All toys and loops that a folder of text files describes. The files build on each other in alphabetical order; the
/// README beside them tells their language.
class ToyBox {
public:
    /// Throws std::runtime_error, naming file and line, for what makes no sense.
    explicit ToyBox(const std::filesystem::path& folder);

    const std::map<std::string, Toy>& toys() const { return toys_; }
    const ToyLoop& loop(const std::string& name) const;

private:
    void read(const std::filesystem::path& file);
    void readLine(const std::string& line);
    void begin(const std::string& kind, std::istream& words);
    void readLoop(const std::string& word, std::istream& words);
    void readToy(const std::string& word, std::istream& words);
    const Toy& known(const std::string& name) const;
    void check(const std::string& name, const Toy& toy) const;

    std::map<std::string, Toy> toys_;
    std::map<std::string, ToyLoop> loops_;
    /// What the lines being read belong to.
    Toy* toy_ = nullptr;
    ToyLoop* loop_ = nullptr;
};

}  // namespace tools
