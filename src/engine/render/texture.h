#pragma once

#include "engine/base/color.h"
#include "engine/base/enums.h"
#include "engine/render/gl_object.h"
#include "engine/render/packed_picture.h"

#include <glm/common.hpp>
#include <glm/vec2.hpp>

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <limits>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace engine {

struct Rgba8 {
    std::uint8_t r = 0, g = 0, b = 0, a = 0;
    friend bool operator==(const Rgba8&, const Rgba8&) = default;
};

Color toColor(Rgba8 pixel);
Rgba8 toRgba8(const Color& color);

NAMED_ENUM(TextureWrap, Clamp, Repeat)
NAMED_ENUM(TextureFilter, Smooth, Point)

/// A picture that can be read and painted by pixel and drawn on meshes and widgets.
/// Rows run from the bottom up, as texture coordinates do. One from a packed file (.dds) can only be drawn: it has no
/// pixels to read or paint.
class Texture {
public:
    /// Wholly transparent.
    Texture(int width, int height, std::string name = {});

    /// A copy to paint on, which leaves the shared texture as it is. Packed pictures can't be painted: that throws
    /// std::logic_error.
    std::shared_ptr<Texture> copy() const;

    /// Throws std::runtime_error naming the file when it is no readable picture.
    static std::shared_ptr<Texture> load(const std::filesystem::path& file);
    /// Like `load`, for a picture that was downloaded; `name` serves messages and look-ups.
    static std::shared_ptr<Texture> decode(std::span<const std::byte> file, std::string name);
    void savePng(const std::filesystem::path& file) const;

    const std::string& name() const { return name_; }
    int width() const { return width_; }
    int height() const { return height_; }

    bool isPacked() const { return !packed_.copies.empty(); }

    std::span<const Rgba8> pixels() const { return pixels_; }
    Rgba8 pixel(int x, int y) const { return pixels_[index(x, y)]; }
    /// In rows from the bottom up.
    std::vector<Color> colors() const;
    /// Changes show from the next time that the texture is drawn; only what lies around them is uploaded then.
    void setPixel(int x, int y, Rgba8 value) {
        changed_.add({x, y}, {x + 1, y + 1});
        pixels_[index(x, y)] = value;
    }
    /// For writing many pixels: the rows from `firstRow` on count as changed.
    std::span<Rgba8> editRows(int firstRow, int rowCount);
    std::span<Rgba8> edit() { return editRows(0, height_); }

    /// Whoever shows a picture again and again lets it repeat for all who share it. Others don't mind, as they end at
    /// its edges.
    TextureWrap wrap = TextureWrap::Clamp;
    TextureFilter filter = TextureFilter::Smooth;

    /// Makes this the texture of an OpenGL texture unit, and passes on the changes made since the last time.
    void bind(int unit);
    /// What the graphics card keeps for it, with smaller copies.
    std::size_t cardBytes() const;

    /// Pixels from `low` up to and without `high`.
    struct Area {
        glm::ivec2 low{std::numeric_limits<int>::max()}, high{0};
        bool isEmpty() const { return low.x >= high.x || low.y >= high.y; }
        void add(const glm::ivec2& otherLow, const glm::ivec2& otherHigh) {
            low = glm::min(low, otherLow);
            high = glm::max(high, otherHigh);
        }
    };
    /// What the next drawing will upload.
    const Area& changed() const { return changed_; }

private:
    void passOnChanges();
    void makeSmallerCopies();
    explicit Texture(PackedPicture packed, std::string name);

    std::size_t index(int x, int y) const { return static_cast<std::size_t>(y) * width_ + x; }

    std::string name_;
    int width_, height_;
    std::vector<Rgba8> pixels_;
    PackedPicture packed_;
    Area changed_;
    /// Picture files are also shown small; painted textures change too often to prepare for that.
    bool smallerCopies_ = false;
    /// Each half as large as the one before. Made where the file is read, as graphics drivers can take long over it.
    std::vector<std::vector<Rgba8>> copies_;
    GlObject gl_{GlObject::Kind::Texture};
};

}  // namespace engine
