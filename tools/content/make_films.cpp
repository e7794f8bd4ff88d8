// Makes a film: make_films SCRIPT TOYS SOURCES FILE
//
// A script, content/films/NAME.txt, tells what happens; content/toys has who plays. A film is made only when the
// script, somebody in it or this program (SOURCES) has changed.

#include "engine/text/hash.h"
#include "films/pianist.h"
#include "films/projector.h"
#include "media/video_writer.h"

#include <fmt/format.h>

#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>

using namespace tools;
namespace fs = std::filesystem;

namespace {

// A file that can't be opened reads as empty and throws nothing. main relies on that: a film
// without its .version file compares empty text with the new hash, and so is made again.
std::string readFile(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

/// Everything that the film is made of.
std::string versionOf(const fs::path& script, const std::vector<Scene>& scenes, const ToyBox& toys,
                      const fs::path& sources) {
    std::vector<fs::path> files{script};
    for (const auto& file : fs::directory_iterator(sources)) files.push_back(file.path());
    // A folder is listed in no fixed order, so the sources are sorted to give the same hash each
    // time. The script stays in front.
    std::sort(files.begin() + 1, files.end());
    std::string all;
    for (const fs::path& file : files) all += readFile(file);
    // A name that the toy box doesn't have adds nothing.
    const auto add = [&](const std::string& toy) {
        if (const auto found = toys.toys().find(toy); found != toys.toys().end()) all += found->second.source;
    };
    for (const Scene& scene : scenes) {
        for (const Scenery& piece : scene.scenery) add(piece.toy);
        for (const Actor& actor : scene.actors) add(actor.toy);
    }
    return engine::sha1(all);
}

void makeFilm(const std::vector<Scene>& scenes, const ToyBox& toys, const fs::path& file) {
    if (scenes.empty()) throw std::runtime_error("a film needs a scene");
    // The first scene sets the rate for the whole film, as the writer takes just one.
    const int rate = Projector::picturesPerSecond(scenes.front());
    VideoWriter writer(file, Projector::width, Projector::height, rate, accompany(scenes).samples(), 25);
    Projector projector(toys);
    for (const Scene& scene : scenes) {
        // Scenes are told apart by their addresses, so the loop must not copy them. In a film of
        // one scene both are true.
        projector.isFirst = &scene == &scenes.front(), projector.isLast = &scene == &scenes.back();
        // At 25 pictures a second, 2 seconds make 50 pictures, and 2.01 seconds make 51, since
        // number 50 is still below 50.25.
        for (int picture = 0; picture < scene.seconds * rate; ++picture)
            writer.add(projector.show(scene, static_cast<double>(picture) / rate));
    }
    writer.finish();
}

}  // namespace

int main(int count, char** arguments) try {
    if (count != 5) throw std::runtime_error("usage: make_films SCRIPT TOYS SOURCES FILE");
    const fs::path script = arguments[1], file = arguments[4];
    const std::vector<Scene> scenes = readScript(script);
    const ToyBox toys(arguments[2]);
    const std::string version = versionOf(script, scenes, toys, arguments[3]);
    const fs::path known = file.string() + ".version";
    if (fs::exists(file) && readFile(known) == version) {
        fs::last_write_time(file, fs::file_time_type::clock::now());
        return 0;
    }
    // Another build may make the same film now; each finds a whole one.
    const fs::path unfinished = fmt::format("{}.{}", file.string(), getpid());
    makeFilm(scenes, toys, unfinished);
    fs::rename(unfinished, file);
    // Written only once the film is in its place. A run that stops earlier leaves the old version
    // behind, and the next one makes the film again.
    std::ofstream(known) << version;
} catch (const std::exception& error) {
    fmt::print(stderr, "make_films: {}\n", error.what());
    return 1;
}
