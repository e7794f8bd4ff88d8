#pragma once

#include "engine/video/ffmpeg.h"

#include <condition_variable>
#include <cstddef>
#include <deque>
#include <limits>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>

namespace engine {

class HttpStream;

/// An mp4 file, taken apart into the packets of its tracks.
///
/// What comes from a server is read ahead on a thread of its own, so that the game never waits for it.
class VideoFile {
public:
    explicit VideoFile(const std::string& path);
    /// Waits for the server until `readAhead`.
    explicit VideoFile(std::shared_ptr<HttpStream> stream);
    ~VideoFile();
    VideoFile(const VideoFile&) = delete;

    AVFormatContext& format() { return *format_; }
    /// Seconds; 0 when the file doesn't tell.
    double duration() const { return duration_; }
    /// The time of its first picture or sound, in seconds. All times below count from there.
    double begin() const { return begin_; }

    /// Keeps the packets of this track from now on.
    void choose(int track) { tracks_[track]; }
    /// The track's next packet: null behind its end, none while it is still to come. Throws when the file can't be read
    /// on.
    std::optional<ffmpeg::Packet> next(int track);
    /// Goes on from the last whole picture before this time.
    void seek(double time);

    /// From now on nothing here waits for the server.
    void readAhead();
    /// Whether all up to this time is there, or as much as is read ahead at all.
    bool isReadUntil(double time) const;

private:
    struct Track {
        std::deque<ffmpeg::Packet> packets;
        double readUntil = -std::numeric_limits<double>::infinity();
    };
    struct Close {
        void operator()(AVFormatContext* format) const { avformat_close_input(&format); }
    };
    struct CloseInput {
        void operator()(AVIOContext* input) const;
    };

    void open(AVFormatContext* format, const std::string& address);
    static int readPiece(void* file, std::uint8_t* to, int size);
    static std::int64_t seekPiece(void* file, std::int64_t position, int from);
    [[noreturn]] void fail(const std::string& what, int code) const;

    /// Null at the end of the file.
    ffmpeg::Packet readPacket();
    void seekFile(double time);
    void keep(ffmpeg::Packet packet);
    void work();

    std::shared_ptr<HttpStream> stream_;
    std::unique_ptr<AVIOContext, CloseInput> input_;
    std::unique_ptr<AVFormatContext, Close> format_;
    /// Why the stream gave nothing.
    std::string streamFault_;
    double duration_ = 0, begin_ = 0;

    // What both threads use
    mutable std::mutex mutex_;
    std::condition_variable isWanted_;
    std::map<int, Track> tracks_;
    std::size_t bytesAhead_ = 0;
    bool isAtEnd_ = false, isClosing_ = false;
    std::optional<double> seekTo_;
    std::string fault_;

    std::thread reader_;
};

}  // namespace engine
