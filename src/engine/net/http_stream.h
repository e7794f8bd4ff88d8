#pragma once

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <span>
#include <string>

namespace engine {

/// A file on a server that is read piece by piece, from any place in it. Nothing of it is kept.
///
/// Whoever reads waits for the bytes, so a thread of its own should. `Http::stream` makes one; it trusts the same
/// addresses as all requests, and waits no longer.
class HttpStream {
public:
    explicit HttpStream(std::string url);
    ~HttpStream();
    HttpStream(const HttpStream&) = delete;

    const std::string& url() const { return url_; }

    /// Waits for the next bytes and answers how many there are; 0 at the end. Throws `std::runtime_error` when none
    /// come.
    std::size_t read(std::span<std::uint8_t> bytes);
    /// Whether the server also sends the file from elsewhere than its start. Waits for its first answer.
    bool canSeek();
    /// Bytes; -1 when the server doesn't tell. Waits for its first answer.
    std::int64_t size();
    /// The next bytes are those from here on.
    void seek(std::int64_t position);

    /// From any thread: nobody waits any longer, and to read throws `why`, which must last.
    void end(const char* why);

private:
    void connect();
    void disconnect();
    /// Waits until something has come, or all has.
    void receive();
    /// Answers whether the transfer goes on.
    bool takeIn();
    void readAnswer();

    const std::string url_;
    /// libcurl's handles: of the current transfer, and of what waits for it.
    void *transfer_ = nullptr, *transfers_;
    std::atomic<const char*> ended_ = nullptr;

    /// Where the next byte to be read lies in the file, and where the current transfer began.
    std::int64_t position_ = 0, start_ = 0;
    /// What has come; up to `taken_` it has been read.
    std::string came_;
    std::size_t taken_ = 0;
    std::int64_t size_ = -1;
    bool hasAnswer_ = false, canSeek_ = false, isWhole_ = false;
};

}  // namespace engine
