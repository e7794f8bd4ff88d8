// Models the toys that live in the hospital (pets, people, furniture, goods) and takes their pictures:
// make_toys MODELS SOURCES FOLDER PART PARTS
//
// Each call makes its part of the picture sheets, so that the build can run several side by side. A sheet is made only
// when what it shows, or this program (SOURCES), has changed. `toys-PART.json` tells the game what each sheet is like.

#include "engine/text/hash.h"
#include "toys/sheet.h"
#include "toys/toy_box.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <stdexcept>

using namespace tools;
using Json = nlohmann::ordered_json;
namespace fs = std::filesystem;

namespace {

std::string readFile(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

/// Another build may write or read the same file now; each finds a whole one.
void writeFile(const fs::path& file, const std::string& bytes, int part) {
    const fs::path unfinished = file.string() + fmt::format(".{}.new", part);
    std::ofstream stream(unfinished, std::ios::binary);
    if (!stream.write(bytes.data(), static_cast<std::streamsize>(bytes.size())).flush())
        throw std::runtime_error("can't write " + unfinished.string());
    stream.close();
    fs::rename(unfinished, file);
}

std::string readAll(const fs::path& folder) {
    std::vector<fs::path> files;
    for (const auto& file : fs::directory_iterator(folder)) files.push_back(file.path());
    std::ranges::sort(files);
    std::string all;
    for (const fs::path& file : files) all += readFile(file);
    return all;
}

/// Spreads the sheets evenly; a new toy moves none of the others to another part.
bool isOfPart(const std::string& name, int part, int parts) {
    std::uint32_t sum = 2166136261u;
    for (const unsigned char letter : name) sum = (sum ^ letter) * 16777619u;
    return static_cast<int>(sum % static_cast<unsigned>(parts)) == part;
}

/// What the last build wrote about this part, by the names of the sheets.
std::map<std::string, Json> readIndex(const fs::path& file) {
    std::map<std::string, Json> sheets;
    const Json written = Json::parse(readFile(file), nullptr, false);
    if (written.is_array())
        for (const Json& sheet : written)
            sheets[sheet["toy"].get<std::string>() + "-" + sheet["loop"].get<std::string>()] = sheet;
    return sheets;
}

Json describe(const Sheet& sheet, const ToyLoop& loop) {
    return {{"frames", sheet.frames},
            {"columns", sheet.columns},
            {"frame", {sheet.frame.x, sheet.frame.y}},
            {"foot", {sheet.foot.x, sheet.foot.y}},
            {"pixelsPerMetre", loop.camera.pixelsPerMetre}};
}

void makePart(const ToyBox& box, const std::string& program, const fs::path& folder, int part, int parts) {
    const fs::path index = folder / fmt::format("toys-{}.json", part);
    std::map<std::string, Json> known = readIndex(index);
    Json made = Json::array();
    for (const auto& [name, toy] : box.toys())
        for (const std::string& loopName : toy.loops) {
            const std::string sheetName = name + "-" + loopName;
            if (toy.isPattern || !isOfPart(sheetName, part, parts)) continue;
            const ToyLoop& loop = box.loop(loopName);
            const std::string version = engine::sha1(program + toy.source + loop.source);
            const fs::path file = folder / (sheetName + ".dds");
            const auto old = known.extract(sheetName);
            if (old && old.mapped()["version"] == version && fs::exists(file)) {
                made.push_back(old.mapped());
                continue;
            }
            const Sheet sheet = makeSheet(toy, loop);
            writeFile(file, sheet.file, part);
            Json record{{"toy", name}, {"loop", loopName}, {"isFirst", loopName == toy.loops.front()}};
            record.update(describe(sheet, loop));
            record["isFlat"] = toy.isFlat;
            record["version"] = version;
            made.push_back(std::move(record));
        }
    for (const auto& [sheetName, sheet] : known) fs::remove(folder / (sheetName + ".dds"));  // nobody makes them now
    writeFile(index, made.dump(1), part);
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 6) {
        fmt::print(stderr, "usage: make_toys MODELS SOURCES FOLDER PART PARTS\n");
        return 2;
    }
    try {
        const fs::path folder = arguments[3];
        fs::create_directories(folder);
        makePart(ToyBox(arguments[1]), readAll(arguments[2]), folder, std::stoi(arguments[4]), std::stoi(arguments[5]));
        return 0;
    } catch (const std::exception& error) {
        fmt::print(stderr, "make_toys: {}\n", error.what());
        return 1;
    }
}
