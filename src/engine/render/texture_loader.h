#pragma once

#include "engine/base/service.h"
#include "engine/render/texture.h"

#include <atomic>
#include <condition_variable>
#include <deque>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

namespace engine {

/// A picture that may still be on its way from the disk.
class ComingTexture {
public:
    /// None until it has come; none for good when it can't be read, which the log tells.
    std::shared_ptr<Texture> get();

private:
    friend class TextureLoader;

    std::atomic<bool> hasCome_ = false;
    std::shared_ptr<Texture> texture_;
    std::string fault_;
};

/// Reads pictures on a thread of its own, so that no frame waits for the disk.
class TextureLoader : public Service<TextureLoader> {
public:
    TextureLoader();
    ~TextureLoader();

    /// The picture of this name among the content files, such as "pictures/toys/cat-idle.dds". All who use it share it,
    /// and it goes with the last of them.
    std::shared_ptr<ComingTexture> load(const std::string& name);
    /// Waits until everything has come that was asked for, for pictures that must be complete.
    void finish();
    /// What the graphics card keeps for the pictures that are in use.
    std::size_t cardBytes() const;

private:
    struct Order {
        std::filesystem::path file;
        std::weak_ptr<ComingTexture> texture;
    };

    void work(const std::stop_token& stop);

    std::map<std::filesystem::path, std::weak_ptr<ComingTexture>> known_;
    std::mutex mutex_;
    std::condition_variable_any changed_;
    std::deque<Order> orders_;
    bool isReading_ = false;
    std::jthread thread_;
};

}  // namespace engine
