/*
 * Lets a reader pull a remote file through a blocking interface, while libcurl delivers it in
 * pieces of its own size. `read` hands out what lies in `came_` and calls `receive` when that is
 * used up; `receive` connects if need be and loops over `takeIn` until bytes or the end arrive.
 * `seek` only moves the position, and a new connection starts there with the next `receive`. All
 * this belongs to one reading thread, apart from `end`.
 */
#include "engine/net/http_stream.h"

#include "engine/net/transfer.h"

#include <curl/curl.h>
#include <fmt/format.h>

#include <algorithm>
#include <new>
#include <stdexcept>
#include <utility>

namespace engine {
namespace {

// The longest wait between two looks at the transfer; traffic or `end` cuts it short.
constexpr int longestSleepMilliseconds = 1000;

std::size_t append(char* data, std::size_t, std::size_t size, void* came) {
    static_cast<std::string*>(came)->append(data, size);
    return size;
}

}  // namespace

// Has a multi handle of its own, so waiting here doesn't hold up the requests of `Http`. Nothing
// is connected yet.
HttpStream::HttpStream(std::string url) : url_(std::move(url)), transfers_(curl_multi_init()) {
    if (!transfers_) throw std::bad_alloc();
}

HttpStream::~HttpStream() {
    disconnect();
    curl_multi_cleanup(transfers_);
}

void HttpStream::end(const char* why) {
    // Set before the wake-up, so that the woken `receive` finds it. Bytes that have already come
    // can still be read.
    ended_ = why;
    curl_multi_wakeup(transfers_);
}

std::size_t HttpStream::read(std::span<std::uint8_t> bytes) {
    if (taken_ == came_.size()) receive();
    const std::size_t count = std::min(bytes.size(), came_.size() - taken_);
    std::copy_n(came_.begin() + static_cast<std::ptrdiff_t>(taken_), count, bytes.begin());
    taken_ += count;
    position_ += static_cast<std::int64_t>(count);
    return count;
}

bool HttpStream::canSeek() {
    // Loses no bytes: `hasAnswer_` turns true with the first bytes of a connection, so `came_` is
    // still empty here.
    if (!hasAnswer_) receive();
    return canSeek_;
}

std::int64_t HttpStream::size() {
    if (!hasAnswer_) receive();
    return size_;
}

void HttpStream::seek(std::int64_t position) {
    // `came_` begins at `position_ - taken_` in the file. At position 1000 with 300 taken it
    // begins at 700, so seeking to 800 gives 100. This needs the old `position_`.
    const std::int64_t inCame = position - position_ + static_cast<std::int64_t>(taken_);
    position_ = position;
    if (inCame >= 0 && inCame <= std::ssize(came_)) {
        taken_ = static_cast<std::size_t>(inCame);
    } else {
        disconnect();
        came_.clear();
        taken_ = 0;
    }
}

void HttpStream::connect() {
    transfer_ = openTransfer(url_);
    if (!transfer_) throw std::runtime_error("This address can't be trusted");
    start_ = position_;
    hasAnswer_ = false;
    // The range is asked for even from 0, as the status of the answer then shows whether the
    // server can seek.
    curl_easy_setopt(transfer_, CURLOPT_RANGE, fmt::format("{}-", start_).c_str());
    curl_easy_setopt(transfer_, CURLOPT_WRITEFUNCTION, &append);
    curl_easy_setopt(transfer_, CURLOPT_WRITEDATA, &came_);
    curl_multi_add_handle(transfers_, transfer_);
}

void HttpStream::disconnect() {
    // Otherwise a file read to its end would seem finished after seeking back. `came_` is left
    // alone: after a broken connection its bytes are still good.
    isWhole_ = false;
    if (!transfer_) return;
    curl_multi_remove_handle(transfers_, transfer_);
    curl_easy_cleanup(std::exchange(transfer_, nullptr));
}

void HttpStream::receive() {
    came_.clear();
    taken_ = 0;
    // A range that starts at the end of the file would be refused by the server.
    if (size_ >= 0 && position_ >= size_) return;
    while (came_.empty() && !isWhole_) {
        if (const char* why = ended_) throw std::runtime_error(why);
        // Also connects anew after a break. `came_` is empty here, so `position_` is just behind
        // the last byte read.
        if (!transfer_) connect();
        if (takeIn() && came_.empty()) curl_multi_poll(transfers_, nullptr, 0, longestSleepMilliseconds, nullptr);
    }
}

bool HttpStream::takeIn() {
    int running = 0, left = 0;
    curl_multi_perform(transfers_, &running);
    // The headers are complete once the first bytes are here. This must come before `disconnect`,
    // which frees the handle that knows them.
    if (!came_.empty() && !hasAnswer_) readAnswer();
    const CURLMsg* message = curl_multi_info_read(transfers_, &left);
    if (!message || message->msg != CURLMSG_DONE) return true;
    const CURLcode result = message->data.result;
    if (result == CURLE_OK) {
        isWhole_ = true;
        return false;
    }
    disconnect();
    // A server may close a connection on which nothing was taken for a while. It is asked for the rest then, as long as
    // it sends some of it each time.
    if (!canSeek_ || !hasAnswer_ || result == CURLE_OPERATION_TIMEDOUT)
        throw std::runtime_error(curl_easy_strerror(result));
    return false;
}

void HttpStream::readAnswer() {
    constexpr long partOfFile = 206;
    long status = 0;
    curl_off_t length = -1;
    curl_easy_getinfo(transfer_, CURLINFO_RESPONSE_CODE, &status);
    curl_easy_getinfo(transfer_, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    canSeek_ = status == partOfFile;
    // Such an answer holds the bytes from 0, which would be taken for those at `start_`.
    if (start_ > 0 && !canSeek_) throw std::runtime_error("The server sends the file from its start only");
    // The length counts only what this answer sends: from 4000 on, 6000 more bytes make a file of
    // 10000.
    if (length >= 0) size_ = start_ + length;
    hasAnswer_ = true;
}

}  // namespace engine
