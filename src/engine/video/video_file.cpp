/*
 * Takes an mp4 apart with FFmpeg and sorts its packets into one queue per chosen track. The bytes
 * come from a path, or from an `HttpStream` through the callbacks `readPiece` and `seekPiece`.
 * Until `readAhead` starts the thread, `next` and `seek` work on `format_` themselves; from then
 * on `work` does the reading and seeking, and the two sides meet only in the fields under
 * `mutex_`. Tracks have to be chosen before that, as `choose` takes no lock.
 */
#include "engine/video/video_file.h"

#include "engine/net/http_stream.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <new>
#include <stdexcept>
#include <utility>

namespace engine {

using ffmpeg::Packet;

namespace {

constexpr std::size_t pieceSize = 1 << 16;
// 16 MiB over all tracks together. It is checked before a packet is read, so the last one may go
// beyond it.
constexpr std::size_t mostBytesAhead = 16 << 20;

double seconds(std::int64_t time) { return static_cast<double>(time) / AV_TIME_BASE; }

}  // namespace

// FFmpeg may have put another buffer in place of the first, and `avio_context_free` leaves it
// alone, so the current one is freed here.
void VideoFile::CloseInput::operator()(AVIOContext* input) const {
    av_freep(&input->buffer);
    avio_context_free(&input);
}

VideoFile::VideoFile(const std::string& path) {
    // Without a protocol, FFmpeg would look for one in the path.
    open(avformat_alloc_context(), path.starts_with("file:") ? path : "file:" + path);
}

VideoFile::VideoFile(std::shared_ptr<HttpStream> stream) : stream_(std::move(stream)) {
    AVFormatContext* format = avformat_alloc_context();
    constexpr int isForWriting = 0;
    input_.reset(avio_alloc_context(static_cast<unsigned char*>(av_malloc(pieceSize)), pieceSize, isForWriting, this,
                                    readPiece, nullptr, seekPiece));
    try {
        input_->seekable = stream_->canSeek() ? AVIO_SEEKABLE_NORMAL : 0;
    } catch (const std::exception& error) {
        // `format_` takes the context over only in `open`, so until then it has to be freed by
        // hand.
        avformat_free_context(format);
        throw std::runtime_error(fmt::format("cannot open video {}: {}", stream_->url(), error.what()));
    }
    format->pb = input_.get();
    open(format, stream_->url());
}

VideoFile::~VideoFile() {
    if (!reader_.joinable()) return;
    {
        const std::lock_guard lock(mutex_);
        isClosing_ = true;
    }
    // The thread may be inside a read of the stream, where `isWanted_` does not reach it, so the
    // stream is ended as well before the join.
    stream_->end("nobody watches the video any more");
    isWanted_.notify_one();
    reader_.join();
}

void VideoFile::open(AVFormatContext* format, const std::string& address) {
    av_log_set_level(AV_LOG_FATAL);  // what matters is thrown
    // Other formats are lists of addresses, which FFmpeg would open by itself.
    const int opened = avformat_open_input(&format, address.c_str(), av_find_input_format("mp4"), nullptr);
    // FFmpeg has already freed the context when opening fails, which is why `format_` gets it only
    // afterwards.
    if (opened < 0) fail("cannot open video " + address, opened);
    format_.reset(format);
    avformat_find_stream_info(format, nullptr);
    if (format->duration != AV_NOPTS_VALUE) duration_ = seconds(format->duration);
    if (format->start_time != AV_NOPTS_VALUE) begin_ = seconds(format->start_time);
}

// No exception may pass through FFmpeg's C code. The message waits in `streamFault_`, and `fail`
// prefers it to the text of the bare error code.
int VideoFile::readPiece(void* file, std::uint8_t* to, int size) {
    auto& self = *static_cast<VideoFile*>(file);
    try {
        const std::size_t count = self.stream_->read({to, static_cast<std::size_t>(size)});
        return count > 0 ? static_cast<int>(count) : AVERROR_EOF;
    } catch (const std::exception& error) {
        self.streamFault_ = error.what();
        return AVERROR(EIO);
    }
}

std::int64_t VideoFile::seekPiece(void* file, std::int64_t position, int from) {
    HttpStream& stream = *static_cast<VideoFile*>(file)->stream_;
    // FFmpeg asks for the size through the same callback, and the position must not move then.
    if (from & AVSEEK_SIZE) return stream.size();
    if ((from & ~AVSEEK_FORCE) != SEEK_SET) return AVERROR(EINVAL);
    stream.seek(position);
    return position;
}

void VideoFile::fail(const std::string& what, int code) const {
    throw std::runtime_error(
        fmt::format("{}: {}", what, streamFault_.empty() ? ffmpeg::errorText(code) : streamFault_));
}

std::optional<Packet> VideoFile::next(int track) {
    const std::lock_guard lock(mutex_);
    std::deque<Packet>& packets = tracks_.at(track).packets;
    while (packets.empty() && !isAtEnd_ && !reader_.joinable()) keep(readPacket());
    // Packets that came before a fault or the end are still handed out first. The end is an
    // optional that holds a null packet; an empty optional means that the thread has yet to bring
    // one.
    if (packets.empty()) {
        if (!fault_.empty()) throw std::runtime_error(fault_);
        return isAtEnd_ ? std::optional<Packet>(nullptr) : std::nullopt;
    }
    Packet packet = std::move(packets.front());
    packets.pop_front();
    bytesAhead_ -= static_cast<std::size_t>(packet->size);
    isWanted_.notify_one();
    return packet;
}

void VideoFile::seek(double time) {
    const std::lock_guard lock(mutex_);
    // The entries stay, so the chosen tracks remain chosen, while `readUntil` falls back to minus
    // infinity.
    for (auto& [index, track] : tracks_) track = Track();
    bytesAhead_ = 0;
    isAtEnd_ = false;
    if (!reader_.joinable()) return seekFile(time);
    seekTo_ = time;
    isWanted_.notify_one();
}

bool VideoFile::isReadUntil(double time) const {
    const std::lock_guard lock(mutex_);
    // Also true where waiting would bring nothing more: without a thread, at the end, after a
    // fault or with a full reserve.
    if (!reader_.joinable() || isAtEnd_ || !fault_.empty() || bytesAhead_ >= mostBytesAhead) return true;
    return std::ranges::all_of(tracks_, [&](const auto& each) { return each.second.readUntil >= time; });
}

// ---- Reading ----

void VideoFile::readAhead() {
    if (stream_) reader_ = std::thread([this] { work(); });
}

void VideoFile::work() {
    std::unique_lock lock(mutex_);
    while (!isClosing_) {
        const bool hasEnough = isAtEnd_ || !fault_.empty() || bytesAhead_ >= mostBytesAhead;
        // A seek has to be carried out even at the end or after a fault, as it is what gets
        // reading going again.
        if (hasEnough && !seekTo_) {
            isWanted_.wait(lock);
            continue;
        }
        const std::optional<double> target = std::exchange(seekTo_, std::nullopt);
        // FFmpeg may wait for the server here, so the lock is released; otherwise `next` and
        // `isReadUntil` would wait along with it.
        lock.unlock();
        Packet packet;
        std::string fault;
        try {
            if (target) seekFile(*target);
            packet = readPacket();
        } catch (const std::exception& error) {
            fault = error.what();
        }
        lock.lock();
        // What was read before the next seek belongs nowhere.
        if (seekTo_) continue;
        fault_ = std::move(fault);
        if (fault_.empty()) keep(std::move(packet));
    }
}

Packet VideoFile::readPacket() {
    Packet packet(av_packet_alloc());
    const int result = av_read_frame(format_.get(), packet.get());
    // A packet that came in part would be handed out, and the server asked for the rest once more.
    if (!streamFault_.empty()) fail("cannot read on in the video", result);
    if (result == AVERROR_EOF) return nullptr;
    if (result < 0) fail("cannot read on in the video", result);
    return packet;
}

void VideoFile::seekFile(double time) {
    // `readPacket` throws as long as a stream fault is noted, so an old one would spoil every read
    // after the seek.
    streamFault_.clear();
    const int result =
        av_seek_frame(format_.get(), -1, std::llround((time + begin_) * AV_TIME_BASE), AVSEEK_FLAG_BACKWARD);
    if (result < 0) fail("cannot seek in the video", result);
}

// Needs `mutex_` held. Packets of tracks that nobody chose are dropped.
void VideoFile::keep(Packet packet) {
    if (!packet) {
        isAtEnd_ = true;
        return;
    }
    const auto found = tracks_.find(packet->stream_index);
    if (found == tracks_.end()) return;
    Track& track = found->second;
    const AVRational unit = format_->streams[packet->stream_index]->time_base;
    // Decoding times rise in file order, unlike display times. With a unit of 1/12800, a `dts` of
    // 25600 is 2 s, or 1.5 s when `begin_` is 0.5.
    if (packet->dts != AV_NOPTS_VALUE) track.readUntil = static_cast<double>(packet->dts) * av_q2d(unit) - begin_;
    bytesAhead_ += static_cast<std::size_t>(packet->size);
    track.packets.push_back(std::move(packet));
}

}  // namespace engine
