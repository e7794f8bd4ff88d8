/*
 * Hands out placeholders at once and fills them on a second thread. `load` queues an order, `work`
 * reads the file and marks the placeholder as come, and `get` then gives the texture. `mutex_`
 * guards the queue and `isReading_`; `known_` is used without it, outside `work`.
 */
#include "engine/render/texture_loader.h"

#include "engine/assets/content.h"
#include "engine/base/log.h"

#include <exception>
#include <utility>

namespace engine {

std::shared_ptr<Texture> ComingTexture::get() {
    if (!hasCome_.load(std::memory_order_acquire)) return nullptr;
    // Emptied by the exchange, so a fault is logged once.
    if (!fault_.empty()) log::error("{}", std::exchange(fault_, {}));  // here, as the log is the main thread's
    return texture_;
}

TextureLoader::TextureLoader() : thread_([this](const std::stop_token& stop) { work(stop); }) {}

// `thread_` is declared last, so it is stopped and joined before the members that `work` uses go.
TextureLoader::~TextureLoader() = default;

std::shared_ptr<ComingTexture> TextureLoader::load(const std::string& name) {
    std::filesystem::path file = Content::get().path(name);
    std::weak_ptr<ComingTexture>& known = known_[file];
    if (auto texture = known.lock()) return texture;
    auto texture = std::make_shared<ComingTexture>();
    known = texture;
    {
        const std::lock_guard lock(mutex_);
        orders_.push_back({std::move(file), texture});
    }
    changed_.notify_all();
    return texture;
}

void TextureLoader::finish() {
    std::unique_lock lock(mutex_);
    // The order being read has already left the queue, hence `isReading_`.
    changed_.wait(lock, [&] { return orders_.empty() && !isReading_; });
}

std::size_t TextureLoader::cardBytes() const {
    std::size_t bytes = 0;
    for (const auto& [file, each] : known_)
        if (const auto texture = each.lock(); texture && texture->get()) bytes += texture->get()->cardBytes();
    return bytes;
}

void TextureLoader::work(const std::stop_token& stop) {
    std::unique_lock lock(mutex_);
    // After a stop request this still returns true while orders remain, so the queue is worked off
    // first.
    while (changed_.wait(lock, stop, [&] { return !orders_.empty(); })) {
        const Order order = std::move(orders_.front());
        orders_.pop_front();
        isReading_ = true;
        lock.unlock();
        // Nobody reads what nobody waits for any more.
        if (!order.texture.expired()) {
            std::shared_ptr<Texture> texture;
            std::string fault;
            try {
                texture = Texture::load(order.file);
            } catch (const std::exception& error) {
                fault = error.what();
            }
            if (const auto coming = order.texture.lock()) {
                coming->texture_ = std::move(texture), coming->fault_ = std::move(fault);
                // Set last: the release pairs with the acquire in `get`, which thus sees both
                // fields complete.
                coming->hasCome_.store(true, std::memory_order_release);
            }
        }
        lock.lock();
        isReading_ = false;
        changed_.notify_all();
    }
}

}  // namespace engine
