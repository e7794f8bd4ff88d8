/*
 * Turns picture files into OpenGL textures and keeps the card in step with the pixels in memory.
 * Packed files keep their compressed copies as they are; others are decoded to RGBA, with smaller
 * copies made at once. Painting only widens `changed_`, and nothing reaches the card until `bind`,
 * which uploads that area, empties it and then sets filter and wrapping.
 */
#include "engine/render/texture.h"

#include "engine/render/drawing_power.h"
#include "engine/render/picture_check.h"
#include "engine/storage/files.h"

#include <epoxy/gl.h>
#include <stb_image.h>
#include <stb_image_write.h>

#include <fmt/format.h>
#include <algorithm>
#include <cmath>
#include <iterator>

namespace engine {

namespace {

// Copy 0 is the picture itself. No side falls below 1: 16 x 2 gives 2 x 1 for copy 3, where the
// shift alone would give 2 x 0.
glm::ivec2 sizeOfCopy(const Texture& texture, std::size_t copy) {
    return glm::max(glm::ivec2(texture.width(), texture.height()) >> static_cast<int>(copy), 1);
}

/// The average of the four pixels that lie under each of the smaller picture.
std::vector<Rgba8> halved(std::span<const Rgba8> pixels, glm::ivec2 size, glm::ivec2 halfSize) {
    std::vector<Rgba8> half;
    half.reserve(static_cast<std::size_t>(halfSize.x) * halfSize.y);
    for (int y = 0; y < halfSize.y; ++y) {
        const Rgba8* low = &pixels[static_cast<std::size_t>(2 * y) * size.x];
        // A picture one row high has no row above, so its row counts twice; the same goes for a
        // single column below.
        const Rgba8* high = size.y > 1 ? low + size.x : low;
        for (int x = 0; x < halfSize.x; ++x) {
            const int left = 2 * x, right = size.x > 1 ? left + 1 : left;
            const auto average = [&](std::uint8_t Rgba8::* part) {
                // The sum is an `int`, so four bytes can't overflow it. Adding 2 rounds to the
                // nearest: 0, 0, 1, 1 gives (2 + 2) / 4 = 1, not 0.
                return static_cast<std::uint8_t>(
                    (low[left].*part + low[right].*part + high[left].*part + high[right].*part + 2) / 4);
            };
            half.push_back({average(&Rgba8::r), average(&Rgba8::g), average(&Rgba8::b), average(&Rgba8::a)});
        }
    }
    return half;
}

}  // namespace

Color toColor(Rgba8 pixel) { return {pixel.r / 255.f, pixel.g / 255.f, pixel.b / 255.f, pixel.a / 255.f}; }

Rgba8 toRgba8(const Color& color) {
    const auto toByte = [](float channel) {
        // Clamped first, as a value beyond 255 would not fit the byte. Rounding makes 0.5 into
        // 128.
        return static_cast<std::uint8_t>(std::lround(std::clamp(channel, 0.f, 1.f) * 255));
    };
    return {toByte(color.r), toByte(color.g), toByte(color.b), toByte(color.a)};
}

Texture::Texture(int width, int height, std::string name) : name_(std::move(name)), width_(width), height_(height) {
    // Checked before the resize, where a negative side would turn into a huge count. The message
    // uses `name_`, as `name` has been moved from.
    if (width <= 0 || height <= 0) throw std::invalid_argument("a texture needs a width and a height: " + name_);
    pixels_.resize(static_cast<std::size_t>(width) * height);
}

// `pixels_` stays empty here; the copies from the file serve as the smaller ones, so `bind` may
// filter between them.
Texture::Texture(PackedPicture packed, std::string name)
    : name_(std::move(name)),
      width_(packed.width),
      height_(packed.height),
      packed_(std::move(packed)),
      smallerCopies_(true) {}

std::shared_ptr<Texture> Texture::load(const std::filesystem::path& file) {
    const std::string bytes = readFile(file);
    return decode(std::as_bytes(std::span(bytes)), file.stem().string());
}

std::shared_ptr<Texture> Texture::decode(std::span<const std::byte> file, std::string name) {
    // Uses `new` because this constructor is private, out of reach of `std::make_shared`.
    if (PackedPicture::isPacked(file))
        return std::shared_ptr<Texture>(new Texture(PackedPicture::read(file), std::move(name)));
    try {
        checkPicture(file);
    } catch (const std::runtime_error& fault) {
        throw std::runtime_error(fmt::format("cannot read picture {}: {}", name, fault.what()));
    }
    int width = 0, height = 0, channels = 0;
    // Picture files start with the top row, but rows here run from the bottom up.
    stbi_set_flip_vertically_on_load(true);
    // The 4 asks for RGBA whatever the file holds, so the bytes can be read as `Rgba8` below. The
    // pointer frees them even if something later throws.
    const std::unique_ptr<stbi_uc, void (*)(void*)> decoded(
        stbi_load_from_memory(reinterpret_cast<const stbi_uc*>(file.data()), static_cast<int>(file.size()), &width,
                              &height, &channels, 4),
        stbi_image_free);
    if (!decoded) throw std::runtime_error(fmt::format("cannot read picture {}: {}", name, stbi_failure_reason()));

    auto texture = std::make_shared<Texture>(width, height, std::move(name));
    const Rgba8* pixels = reinterpret_cast<const Rgba8*>(decoded.get());
    // Filled without touching `changed_`, so the first `bind` uploads the smaller copies made here
    // instead of making them anew.
    texture->pixels_.assign(pixels, pixels + texture->pixels_.size());
    texture->smallerCopies_ = true;
    texture->makeSmallerCopies();
    return texture;
}

void Texture::savePng(const std::filesystem::path& file) const {
    stbi_flip_vertically_on_write(true);
    const bool written = stbi_write_png(file.c_str(), width_, height_, 4, pixels_.data(), width_ * 4) != 0;
    if (!written) throw std::runtime_error("cannot write picture " + file.string());
}

std::shared_ptr<Texture> Texture::copy() const {
    if (isPacked()) throw std::logic_error("packed picture \"" + name_ + "\" can't be painted");
    // The copy starts without smaller copies, so painting on it never costs the work of making
    // them.
    auto copy = std::make_shared<Texture>(width_, height_, name_);
    copy->pixels_ = pixels_;
    copy->wrap = wrap;
    copy->filter = filter;
    return copy;
}

std::vector<Color> Texture::colors() const {
    std::vector<Color> colors(pixels_.size());
    std::ranges::transform(pixels_, colors.begin(), toColor);
    return colors;
}

std::span<Rgba8> Texture::editRows(int firstRow, int rowCount) {
    // Marked before the caller writes: write before the next `bind`, as later writes through the
    // same span go unnoticed. With a width of 8, rows 2 to 4 are the 24 pixels from index 16.
    changed_.add({0, firstRow}, {width_, firstRow + rowCount});
    return std::span(pixels_).subspan(index(0, firstRow), static_cast<std::size_t>(rowCount) * width_);
}

std::size_t Texture::cardBytes() const {
    // Each smaller copy has about a quarter of the pixels of the one before, which adds up to a
    // third more: 256 x 256 takes 262144 bytes, or 349525 with copies.
    if (!isPacked()) return pixels_.size() * sizeof(Rgba8) * (smallerCopies_ ? 4 : 3) / 3;
    std::size_t bytes = 0;
    for (const auto& copy : packed_.copies) bytes += copy.size();
    return bytes;
}

void Texture::makeSmallerCopies() {
    copies_.clear();
    // Goes down to a single pixel, so that the chain is complete for OpenGL: 8 x 2 gives 4 x 1, 2
    // x 1 and 1 x 1. `copies_[0]` is thus level 1.
    for (glm::ivec2 size(width_, height_); size != glm::ivec2(1);) {
        const glm::ivec2 halfSize = sizeOfCopy(*this, copies_.size() + 1);
        copies_.push_back(halved(copies_.empty() ? pixels_ : copies_.back(), size, halfSize));
        size = halfSize;
    }
}

void Texture::passOnChanges() {
    // Read before `gl_.name()`, as what follows depends on whether the card already has the
    // picture.
    const bool isNew = !gl_.exists();
    glBindTexture(GL_TEXTURE_2D, gl_.name());
    if (isNew && isPacked()) {
        for (int copy = 0; copy < std::ssize(packed_.copies); ++copy)
            glCompressedTexImage2D(GL_TEXTURE_2D, copy, GL_COMPRESSED_RGBA_S3TC_DXT5_EXT, std::max(width_ >> copy, 1),
                                   std::max(height_ >> copy, 1), 0, static_cast<GLsizei>(packed_.copies[copy].size()),
                                   packed_.copies[copy].data());
        return;
    }
    const bool isChanged = !changed_.isEmpty();
    if (isNew) {
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width_, height_, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels_.data());
    } else if (isChanged) {
        const glm::ivec2 size = changed_.high - changed_.low;
        // The area may be narrower than the picture, while its rows in memory still lie `width_`
        // pixels apart. Set back to 0 afterwards, as the setting holds for other uploads too.
        glPixelStorei(GL_UNPACK_ROW_LENGTH, width_);
        glTexSubImage2D(GL_TEXTURE_2D, 0, changed_.low.x, changed_.low.y, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE,
                        &pixels_[index(changed_.low.x, changed_.low.y)]);
        glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
    }
    if (!smallerCopies_ || !(isNew || isChanged)) return;
    // Any change makes all smaller copies anew, and the loop below uploads them whole.
    if (isChanged) makeSmallerCopies();
    for (std::size_t copy = 1; copy <= copies_.size(); ++copy) {
        const glm::ivec2 size = sizeOfCopy(*this, copy);
        glTexImage2D(GL_TEXTURE_2D, static_cast<GLint>(copy), GL_RGBA8, size.x, size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     copies_[copy - 1].data());
    }
}

void Texture::bind(int unit) {
    // The unit comes first, as binding acts on the active one. `passOnChanges` leaves the texture
    // bound for the settings below, which are set each time because `wrap` and `filter` may change
    // in between.
    glActiveTexture(GL_TEXTURE0 + unit);
    passOnChanges();
    changed_ = {};

    const GLint magnify = filter == TextureFilter::Smooth ? GL_LINEAR : GL_NEAREST;
    const GLint edge = wrap == TextureWrap::Clamp ? GL_CLAMP_TO_EDGE : GL_REPEAT;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, magnify);
    // To blend two of the smaller copies is dear where the processor draws.
    const GLint minify = DrawingPower::isWeak() ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR_MIPMAP_LINEAR;
    // A mipmap filter needs the smaller copies: without them OpenGL holds the texture incomplete
    // and doesn't sample its picture.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, magnify == GL_LINEAR && smallerCopies_ ? minify : magnify);
    // Without the blend, a smaller copy is taken too early, and shown blown up.
    glTexParameterf(GL_TEXTURE_2D, GL_TEXTURE_LOD_BIAS, DrawingPower::isWeak() ? -0.4f : 0);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
}

}  // namespace engine
