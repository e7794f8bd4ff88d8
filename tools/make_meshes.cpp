// Makes the meshes that are seen from near, such as in surgeries: make_meshes MODELS FOLDER
//
// The README in MODELS tells how they are described. `index.txt` lists what was made, with the size of each.

#include "meshes/sculpture.h"
#include "meshes/wound.h"
#include "toys/toy_box.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <filesystem>
#include <fstream>
#include <map>
#include <stdexcept>

using namespace tools;
namespace fs = std::filesystem;

namespace {

// Members that the JSON leaves out keep the defaults of Wound. An unknown name is an error, so
// that a misspelt one doesn't silently leave a default in place.
Wound readWound(const nlohmann::json& json) {
    Wound wound;
    const std::map<std::string, float*> members{
        {"width", &wound.width},       {"height", &wound.height}, {"cutLength", &wound.cutLength},
        {"cutWidth", &wound.cutWidth}, {"depth", &wound.depth},   {"lip", &wound.lip},
        {"cushions", &wound.cushions}, {"bulge", &wound.bulge},   {"bend", &wound.bend}};
    for (const auto& [name, value] : json.items()) {
        const auto member = members.find(name);
        if (member == members.end()) throw std::runtime_error("wounds don't know \"" + name + "\"");
        *member->second = value.get<float>();
    }
    return wound;
}

class MeshFolder {
public:
    explicit MeshFolder(fs::path folder) : folder_(std::move(folder)) {
        // Meshes of models that no longer exist must not linger. The folder is deleted with all it
        // contains, so it should hold nothing but output.
        fs::remove_all(folder_);
        fs::create_directories(folder_);
    }

    // Calls `make` inside the try, so that errors from sculpting or reading a wound also carry the
    // name of the model.
    template <class Make>
    void add(const std::string& name, const Make& make) try {
        const engine::MeshFile mesh = make();
        write(name + ".mesh", mesh.toFile());
        std::size_t corners = 0;
        for (const auto& submesh : mesh.submeshes) corners += submesh.size();
        // Three corners make a triangle: 36 corners are listed as 12 triangles. Vertices are
        // counted in the first shape.
        index_ += fmt::format("{} {} vertices {} triangles\n", name, mesh.shapes[0].vertices.size(), corners / 3);
    } catch (const std::exception& error) {
        throw std::runtime_error(name + ": " + error.what());
    }
    // Called after the last mesh, so an index exists only if each of them was written.
    void finish() { write("index.txt", index_); }

private:
    void write(const std::string& name, const std::string& bytes) const {
        std::ofstream stream(folder_ / name, std::ios::binary);
        // Flushing here brings errors such as a full disk to light; the stream's destructor would
        // swallow them.
        if (!stream.write(bytes.data(), static_cast<std::streamsize>(bytes.size())).flush())
            throw std::runtime_error("can't write " + (folder_ / name).string());
    }

    fs::path folder_;
    std::string index_;
};

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        fmt::print(stderr, "usage: make_meshes MODELS FOLDER\n");
        return 2;
    }
    try {
        const fs::path models = arguments[1];
        MeshFolder folder(arguments[2]);
        const ToyBox toys(models);
        // A mesh shows the toy in the first of its loops. Patterns are left out.
        for (const auto& [name, toy] : toys.toys())
            if (!toy.isPattern) folder.add(name, [&] { return sculpt(toy, toys.loop(toy.loops.front())); });
        std::ifstream stream(models / "wounds.json");
        const nlohmann::json wounds = nlohmann::json::parse(stream);
        // Wounds and toys share one folder and one index, so their names must differ.
        for (const auto& [name, wound] : wounds.items()) folder.add(name, [&] { return readWound(wound).mesh(); });
        folder.finish();
        return 0;
    } catch (const std::exception& error) {
        fmt::print(stderr, "make_meshes: {}\n", error.what());
        return 1;
    }
}
