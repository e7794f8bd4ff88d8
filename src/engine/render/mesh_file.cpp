/*
 * Turns a mesh into a binary file and back. One function, passMembers(), fixes the order of the
 * members for both directions: given a Writer it appends them to a string, given a Reader it fills
 * them from the bytes. Both directions run check(), so parts that don't fit together are neither
 * written nor handed out.
 */
#include "engine/render/mesh_file.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>
#include <type_traits>

namespace engine {
namespace {

constexpr std::uint32_t meshMagic = 0x324D4657;  // "WFM2"

/// Writes or reads the members of a mesh in the same order. Lists have their length before them.
class Writer {
public:
    template <class T>
    void operator()(const T& value) {
        static_assert(std::is_trivially_copyable_v<T>);
        bytes_.append(reinterpret_cast<const char*>(&value), sizeof value);
    }
    // The elements follow their count as one block of raw memory: the name "open" takes 4 bytes
    // for the count and 4 for its letters.
    template <class List>
    void list(const List& values) {
        (*this)(static_cast<std::uint32_t>(values.size()));
        bytes_.append(reinterpret_cast<const char*>(values.data()), values.size() * sizeof(*values.data()));
    }
    // For elements that own lists themselves and so can't be copied as raw bytes; `visit` has to
    // pass on the members of each.
    template <class T, class Each>
    void each(const std::vector<T>& values, const Each& visit) {
        (*this)(static_cast<std::uint32_t>(values.size()));
        for (const T& value : values) visit(value);
    }
    std::string take() { return std::move(bytes_); }

private:
    std::string bytes_;
};

class Reader {
public:
    explicit Reader(std::span<const std::byte> bytes) : bytes_(bytes) {}

    template <class T>
    void operator()(T& value) {
        static_assert(std::is_trivially_copyable_v<T>);
        std::memcpy(&value, take(sizeof value).data(), sizeof value);
    }
    template <class List>
    void list(List& values) {
        constexpr std::size_t size = sizeof(typename List::value_type);
        const std::uint32_t count = readCount(size);
        values.resize(count);
        // An empty list may have no memory at all, and memcpy must not get a null pointer.
        if (count > 0) std::memcpy(values.data(), take(count * size).data(), count * size);
    }
    template <class T, class Each>
    void each(std::vector<T>& values, const Each& visit) {
        // Every element passed this way begins with the count of a list, so it takes up at least
        // these four bytes.
        values.resize(readCount(sizeof(std::uint32_t)));
        for (T& value : values) visit(value);
    }
    bool isAtEnd() const { return bytes_.empty(); }

private:
    std::uint32_t readCount(std::size_t sizeOfEach) {
        std::uint32_t count = 0;
        (*this)(count);
        // Comes before any resize, so that a damaged count can't ask for a huge amount of memory.
        // Dividing avoids a product that might overflow: with 20 bytes left and 12 for each
        // element, 20 / 12 gives 1, and a count of 2 is refused.
        if (count > bytes_.size() / sizeOfEach) throw std::runtime_error("the mesh is cut off");
        return count;
    }
    std::span<const std::byte> take(std::size_t size) {
        if (size > bytes_.size()) throw std::runtime_error("the mesh is cut off");
        const std::span<const std::byte> taken = bytes_.first(size);
        bytes_ = bytes_.subspan(size);
        return taken;
    }

    std::span<const std::byte> bytes_;
};

// The order of these calls is the file format; moving, adding or removing one makes existing files
// unreadable. `File` is const when writing, which is why the visitors take `auto&`.
template <class Pass, class File>
void passMembers(Pass& pass, File& file) {
    pass.each(file.shapes, [&](auto& shape) {
        pass.list(shape.name);
        pass.list(shape.vertices);
        pass.list(shape.normals);
    });
    pass.list(file.uvs);
    pass.list(file.colors);
    pass.each(file.channels, [&](auto& channel) {
        pass.list(channel.name);
        pass.list(channel.values);
    });
    pass.each(file.submeshes, [&](auto& triangles) { pass.list(triangles); });
    pass(file.isClosed);
}

}  // namespace

void MeshFile::check() const {
    if (shapes.empty()) throw std::runtime_error("the mesh has no shape");
    // The first shape sets the count that the other shapes and all lists by vertex must match.
    const std::size_t count = shapes.front().vertices.size();
    for (const Shape& shape : shapes) {
        if (shape.vertices.size() != count)
            throw std::runtime_error(fmt::format("shape \"{}\" has {} vertices, but \"{}\" has {}", shape.name,
                                                 shape.vertices.size(), shapes.front().name, count));
        if (shape.normals.size() != count)
            throw std::runtime_error(fmt::format("shape \"{}\" lacks normals", shape.name));
    }
    if ((!uvs.empty() && uvs.size() != count) || (!colors.empty() && colors.size() != count))
        throw std::runtime_error("some vertices have no texture coordinates or no colour");
    for (const Channel& channel : channels)
        if (channel.values.size() != count)
            throw std::runtime_error(fmt::format("some vertices have no \"{}\"", channel.name));
    // An empty submesh passes, but with no vertices at all even index 0 is refused.
    for (const auto& triangles : submeshes)
        if (triangles.size() % 3 != 0 || std::ranges::any_of(triangles, [&](auto index) { return index >= count; }))
            throw std::runtime_error("a triangle lacks a vertex");
}

MeshFile MeshFile::read(std::span<const std::byte> file) {
    Reader reader(file);
    std::uint32_t kind = 0;
    // With fewer than four bytes `kind` stays 0, so a tiny file is reported as no mesh and not as
    // one cut off.
    if (file.size() >= sizeof kind) reader(kind);
    if (kind != meshMagic) throw std::runtime_error("this is no mesh");
    MeshFile mesh;
    passMembers(reader, mesh);
    // Bytes left over mean that the counts and the content disagree.
    if (!reader.isAtEnd()) throw std::runtime_error("the mesh goes on behind its end");
    mesh.check();
    return mesh;
}

std::string MeshFile::toFile() const {
    check();
    Writer writer;
    writer(meshMagic);
    passMembers(writer, *this);
    return writer.take();
}

}  // namespace engine
