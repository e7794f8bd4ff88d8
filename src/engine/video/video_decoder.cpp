/*
 * Decodes the picture and sound of a video, from a path or an HTTP stream, into RGBA pixels and
 * 16-bit stereo samples. Both tracks draw packets from one VideoFile through decode, which returns
 * nothing while packets are still to come, so callers simply try again later. Pictures wait in
 * next_ until they are due; sound waits in a queue whose starting time is known. After a seek all
 * of this is dropped and decoding starts afresh. VideoDecoder itself just passes calls on to its
 * Reader.
 */
#include "engine/video/video_decoder.h"

#include "engine/base/numbers.h"
#include "engine/net/http_stream.h"
#include "engine/video/video_file.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstring>
#include <deque>
#include <memory>
#include <optional>
#include <stdexcept>
#include <utility>
#include <vector>

extern "C" {
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

namespace engine {

using ffmpeg::Frame;
using ffmpeg::Packet;

namespace {

using Codec = std::unique_ptr<AVCodecContext, ffmpeg::Release<avcodec_free_context>>;
using Resampler = std::unique_ptr<SwrContext, ffmpeg::Release<swr_free>>;
// sws_freeContext takes the pointer itself, not its address, so Release doesn't fit.
struct FreeScaler {
    void operator()(SwsContext* scaler) const { sws_freeContext(scaler); }
};
using Scaler = std::unique_ptr<SwsContext, FreeScaler>;

/// Larger ones would fill the memory.
constexpr std::int64_t mostPixels = 4096 * 4096;

/// Enough to get from a whole picture to any that follows it. With more that is due at once, a film would hold up the
/// game.
constexpr int mostPacketsAtOnce = 500;

/// One stream of the file with its decoder.
struct Track {
    // Stays negative when there is no such stream or its decoder can't be opened; the track then
    // counts as absent.
    int index = -1;
    // Seconds to one tick of the stream's timestamps.
    AVRational unit{};
    Codec codec;
    // The decoder has given its last frame or has failed; nothing more comes until restart.
    bool drained = false;

    bool exists() const { return index >= 0; }

    void open(VideoFile& file, AVMediaType type) {
        AVFormatContext& format = file.format();
        const AVCodec* decoder = nullptr;
        const int found = av_find_best_stream(&format, type, -1, -1, &decoder, 0);
        if (found < 0) return;
        codec.reset(avcodec_alloc_context3(decoder));
        avcodec_parameters_to_context(codec.get(), format.streams[found]->codecpar);
        // Zero lets FFmpeg choose the number of threads.
        codec->thread_count = 0;
        codec->max_pixels = mostPixels;
        // index is not set yet, so a film whose sound can't be opened plays without it, while a
        // missing picture makes the Reader's constructor throw.
        if (avcodec_open2(codec.get(), decoder, nullptr) < 0) return;
        index = found;
        unit = format.streams[found]->time_base;
        file.choose(found);
    }

    void restart() {
        // Removes frames from before the seek, and lets a decoder that had reached its end take
        // packets again.
        if (exists()) avcodec_flush_buffers(codec.get());
        drained = false;
    }

    // Timestamp 180000 at a unit of 1/90000 is 2 seconds. The file's own beginning is not yet
    // subtracted; callers do that.
    double timeOf(const AVFrame& frame) const {
        return static_cast<double>(frame.best_effort_timestamp) * av_q2d(unit);
    }
};

bool soundAlike(const AVFrame& one, const AVFrame& other) {
    return one.sample_rate == other.sample_rate && one.format == other.format &&
           av_channel_layout_compare(&one.ch_layout, &other.ch_layout) == 0;
}

}  // namespace

class VideoDecoder::Reader {
public:
    template <class Source>
    explicit Reader(Source source, const std::string& name) : file_(std::move(source)) {
        picture_.open(file_, AVMEDIA_TYPE_VIDEO);
        sound_.open(file_, AVMEDIA_TYPE_AUDIO);
        if (!picture_.exists() || picture_.codec->width <= 0)
            throw std::runtime_error(fmt::format("there is no picture in {}", name));
        size_ = {picture_.codec->width, picture_.codec->height};
        // Multiplied in 64 bits, as the product of two large ints could overflow.
        if (std::int64_t{size_.x} * size_.y > mostPixels)
            throw std::runtime_error(fmt::format("the pictures of {} are too large", name));
        pixels_.resize(4 * static_cast<std::size_t>(size_.x) * static_cast<std::size_t>(size_.y));
        // Fills pixels_ with the first picture, if its packets are there already.
        advanceTo(0);
        file_.readAhead();
    }

    glm::ivec2 size() const { return size_; }
    double duration() const { return file_.duration(); }
    std::span<const std::uint8_t> pixels() const { return pixels_; }
    bool atLastPicture() const { return !next_ && picture_.drained; }
    bool isSoundOver() const { return waiting_.empty() && (!sound_.exists() || sound_.drained); }
    bool isReadUntil(double time) const { return file_.isReadUntil(time); }

    // Decodes up to the first picture that lies after the time, which stays in next_ for a later
    // call. With pictures every 0.04 seconds and a time of 0.1, those at 0, 0.04 and 0.08 are
    // taken and only the last is converted. False means that pixels_ hasn't changed.
    bool advanceTo(double time) {
        packetsTaken_ = 0;
        Frame due;
        while (next_ || (next_ = decode(picture_))) {
            // The first picture after the start or a seek is taken even when it lies after the
            // time, so that there is something to show.
            const bool nothingShown = !shown_ && !due;
            if (picture_.timeOf(*next_) - file_.begin() > time && !nothingShown) break;
            due = std::move(next_);
        }
        if (!due && !shown_ && picture_.drained) throw std::runtime_error("no picture of the video can be read");
        if (!due) return false;
        convert(*due);
        shown_ = true;
        return true;
    }

    // Gives the silence that is due first, then decoded sound, and returns how many samples were
    // written. With 1000 asked for, 200 of silence and 500 that can be had, that is 700; the rest
    // of the span stays untouched.
    std::size_t readSound(std::span<std::int16_t> samples) {
        packetsTaken_ = 0;
        const std::size_t silent = std::min(samples.size(), silence_);
        std::fill_n(samples.begin(), silent, std::int16_t{0});
        silence_ -= silent;
        samples = samples.subspan(silent);
        while (waiting_.size() < samples.size())
            if (!decodeSound()) break;
        const std::size_t count = std::min(samples.size(), waiting_.size());
        std::copy_n(waiting_.begin(), count, samples.begin());
        dropSound(count);
        return silent + count;
    }

    // Makes the next readSound begin at the time. Sound that ends before it is thrown away whole;
    // what remains is either cut at the front or preceded by silence.
    void alignSound(double time) {
        packetsTaken_ = 0;
        silence_ = 0;
        while (waiting_.empty() || waitingFrom_ + waitingSeconds() <= time) {
            waiting_.clear();
            if (!decodeSound()) return;
        }
        // Counts moments, each of two samples. At a rate of 48000, sound that starts half a second
        // late gives 24000, so 48000 samples of silence; sound a quarter of a second early loses
        // 24000 samples. Saturating keeps absurd timestamps within range.
        const auto late = saturated<std::int32_t>((waitingFrom_ - time) * soundRate);
        if (late >= 0)
            silence_ = 2 * static_cast<std::size_t>(late);
        else
            dropSound(std::min(waiting_.size(), 2 * static_cast<std::size_t>(-std::int64_t{late})));
    }

    void seek(double time) {
        file_.seek(time);
        picture_.restart();
        sound_.restart();
        next_.reset();
        waiting_.clear();
        silence_ = 0;
        // It may still hold samples from before the seek; decodeSound makes a new one.
        resampler_.reset();
        shown_ = false;
    }

private:
    /// The track's next frame; none at its end, and as long as its packets are still to come.
    Frame decode(Track& track) {
        // Asks the decoder for a frame first and feeds it a packet only when it wants more, since
        // one packet may yield several frames or none.
        Frame frame(av_frame_alloc());
        while (track.exists() && !track.drained) {
            const int received = avcodec_receive_frame(track.codec.get(), frame.get());
            if (received >= 0) return frame;
            // Errors are treated like the regular end of the track.
            if (received != AVERROR(EAGAIN)) {
                track.drained = true;
                break;
            }
            const std::optional<Packet> packet = file_.next(track.index);
            // The packet hasn't arrived yet. The track isn't marked as drained, so a later call
            // goes on from here.
            if (!packet) break;
            // Counts over the whole advanceTo, readSound or alignSound that set it to zero, not
            // for each frame.
            if (++packetsTaken_ > mostPacketsAtOnce) throw std::runtime_error("too much of the video is due at once");
            // A damaged packet costs its own frames only; the next good one goes on.
            avcodec_send_packet(track.codec.get(), packet->get());
        }
        return nullptr;
    }

    void convert(const AVFrame& frame) {
        // sws_getCachedContext either returns the old context or frees it and makes another, so
        // the owner has to give it up first. Frames whose size differs from size_ are scaled to
        // it.
        scaler_.reset(sws_getCachedContext(scaler_.release(), frame.width, frame.height,
                                           static_cast<AVPixelFormat>(frame.format), size_.x, size_.y, AV_PIX_FMT_RGBA,
                                           SWS_BILINEAR, nullptr, nullptr, nullptr));
        if (!scaler_) throw std::runtime_error("the video's pictures are of a kind that can't be shown");
        if (!rows_) makeRows();
        sws_scale(scaler_.get(), frame.data, frame.linesize, 0, frame.height, rows_->data, rows_->linesize);
        // Rows are copied one by one because those of rows_ may be longer than the picture is
        // wide. They are turned upside down: of 1080 rows, the first goes to row 1079.
        const std::size_t length = 4 * static_cast<std::size_t>(size_.x);
        for (int y = 0; y < size_.y; ++y)
            std::memcpy(&pixels_[static_cast<std::size_t>(size_.y - 1 - y) * length],
                        rows_->data[0] + static_cast<std::ptrdiff_t>(y) * rows_->linesize[0], length);
    }

    /// The scaler may write behind the end of a row, so they have room there.
    void makeRows() {
        rows_.reset(av_frame_alloc());
        rows_->width = size_.x, rows_->height = size_.y, rows_->format = AV_PIX_FMT_RGBA;
        if (av_frame_get_buffer(rows_.get(), 0) < 0) throw std::bad_alloc();
    }

    bool decodeSound() {
        Frame frame = decode(sound_);
        if (!frame) return false;
        // The resampler is made for one form of sound. lastSound_ is set whenever there is a
        // resampler, as both come about in this method.
        if (!resampler_ || !soundAlike(*frame, *lastSound_)) openResampler(*frame);
        // Only an empty queue takes its time from the frame; otherwise the sound is added behind
        // what waits, and the start stays the same.
        if (waiting_.empty()) waitingFrom_ = sound_.timeOf(*frame) - file_.begin();

        // An upper bound that includes what the resampler has kept back, with room for both
        // channels.
        std::vector<std::int16_t> samples(
            2 * static_cast<std::size_t>(std::max(0, swr_get_out_samples(resampler_.get(), frame->nb_samples))));
        auto* out = reinterpret_cast<std::uint8_t*>(samples.data());
        // FFmpeg counts samples per channel here, hence the halving before and the doubling after.
        // A negative count is an error and adds nothing.
        const int count = swr_convert(resampler_.get(), &out, static_cast<int>(samples.size() / 2),
                                      const_cast<const std::uint8_t**>(frame->extended_data), frame->nb_samples);
        waiting_.insert(waiting_.end(), samples.begin(), samples.begin() + 2 * std::max(0, count));
        lastSound_ = std::move(frame);
        return true;
    }

    /// Made for this very form of sound, which may change within a track.
    void openResampler(AVFrame& frame) {
        SwrContext* resampler = nullptr;
        AVChannelLayout stereo;
        av_channel_layout_default(&stereo, 2);
        const int made = swr_alloc_set_opts2(&resampler, &stereo, AV_SAMPLE_FMT_S16, soundRate, &frame.ch_layout,
                                             static_cast<AVSampleFormat>(frame.format), frame.sample_rate, 0, nullptr);
        // Owned at once, so that it is freed also when what follows fails.
        resampler_.reset(resampler);
        const int begun = made < 0 ? made : swr_init(resampler);
        if (begun >= 0) return;
        // Without this, the next frame of the same form would use a resampler that was never
        // started.
        resampler_.reset();
        throw std::runtime_error(fmt::format("the video's sound can't be played: {}", ffmpeg::errorText(begun)));
    }

    double waitingSeconds() const { return static_cast<double>(waiting_.size()) / 2 / soundRate; }

    // Moves the start of the queue along with what is removed: 9600 samples at a rate of 48000 are
    // 0.1 seconds.
    void dropSound(std::size_t count) {
        waiting_.erase(waiting_.begin(), waiting_.begin() + static_cast<std::ptrdiff_t>(count));
        waitingFrom_ += static_cast<double>(count) / 2 / soundRate;
    }

    VideoFile file_;
    Track picture_, sound_;
    Scaler scaler_;
    Resampler resampler_;
    int packetsTaken_ = 0;
    glm::ivec2 size_{};
    std::vector<std::uint8_t> pixels_;
    // next_ is decoded but not due yet; rows_ takes the scaler's output; lastSound_ shows whether
    // the form of the sound has changed.
    Frame next_, rows_, lastSound_;
    bool shown_ = false;
    /// Samples of silence that come before those that are waiting.
    std::size_t silence_ = 0;
    // Left and right in turn, so what is taken out has to be an even number to keep the channels
    // in place.
    std::deque<std::int16_t> waiting_;
    // When the first waiting sample is due, in seconds from the beginning of the file.
    double waitingFrom_ = 0;
};

// The path is both the source and the name in error messages; for a stream, its URL is the name.
VideoDecoder::VideoDecoder(const std::string& path) : reader_(std::make_unique<Reader>(path, path)) {}
VideoDecoder::VideoDecoder(std::shared_ptr<HttpStream> stream)
    : reader_(std::make_unique<Reader>(stream, stream->url())) {}
// Defined here because Reader has to be a complete type where it is deleted.
VideoDecoder::~VideoDecoder() = default;
glm::ivec2 VideoDecoder::size() const { return reader_->size(); }
double VideoDecoder::duration() const { return reader_->duration(); }
bool VideoDecoder::isReadUntil(double time) const { return reader_->isReadUntil(time); }
bool VideoDecoder::advanceTo(double time) { return reader_->advanceTo(time); }
std::span<const std::uint8_t> VideoDecoder::pixels() const { return reader_->pixels(); }
bool VideoDecoder::atLastPicture() const { return reader_->atLastPicture(); }
std::size_t VideoDecoder::readSound(std::span<std::int16_t> samples) { return reader_->readSound(samples); }
bool VideoDecoder::isSoundOver() const { return reader_->isSoundOver(); }
void VideoDecoder::alignSound(double time) { reader_->alignSound(time); }
void VideoDecoder::seek(double time) { reader_->seek(time); }

}  // namespace engine
