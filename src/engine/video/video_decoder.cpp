#include "engine/video/video_decoder.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <deque>
#include <memory>
#include <vector>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

namespace engine {
namespace {

template <auto release>
struct Release {
    template <class T>
    void operator()(T* pointer) const {
        release(&pointer);
    }
};
using Format = std::unique_ptr<AVFormatContext, Release<avformat_close_input>>;
using Codec = std::unique_ptr<AVCodecContext, Release<avcodec_free_context>>;
using Packet = std::unique_ptr<AVPacket, Release<av_packet_free>>;
using Frame = std::unique_ptr<AVFrame, Release<av_frame_free>>;
using Resampler = std::unique_ptr<SwrContext, Release<swr_free>>;
struct FreeScaler {
    void operator()(SwsContext* scaler) const { sws_freeContext(scaler); }
};
using Scaler = std::unique_ptr<SwsContext, FreeScaler>;

std::string errorText(int code) {
    char text[AV_ERROR_MAX_STRING_SIZE];
    av_strerror(code, text, sizeof text);
    return text;
}

/// One stream of the file with its decoder and the packets that wait for it.
struct Track {
    AVStream* stream = nullptr;
    Codec codec;
    std::deque<Packet> packets;
    bool drained = false;

    void open(AVFormatContext& format, AVMediaType type) {
        const AVCodec* decoder = nullptr;
        const int index = av_find_best_stream(&format, type, -1, -1, &decoder, 0);
        if (index < 0) return;
        codec.reset(avcodec_alloc_context3(decoder));
        avcodec_parameters_to_context(codec.get(), format.streams[index]->codecpar);
        codec->thread_count = 0;
        if (avcodec_open2(codec.get(), decoder, nullptr) < 0) return;
        stream = format.streams[index];
    }

    void restart() {
        if (!stream) return;
        avcodec_flush_buffers(codec.get());
        packets.clear();
        drained = false;
    }

    double timeOf(const AVFrame& frame) const {
        return static_cast<double>(frame.best_effort_timestamp) * av_q2d(stream->time_base);
    }
};

}  // namespace

class VideoDecoder::Reader {
public:
    Reader(const std::string& source, const std::atomic<bool>* cancelled) {
        av_log_set_level(AV_LOG_FATAL);  // what matters is thrown
        AVFormatContext* format = avformat_alloc_context();
        format->interrupt_callback = {
            [](void* flag) { return flag && *static_cast<const std::atomic<bool>*>(flag) ? 1 : 0; },
            const_cast<std::atomic<bool>*>(cancelled)};
        // What a server sends is read ahead of the picture, on another thread.
        const std::string address = (isRemote(source) ? "async:" : "") + source;
        const int opened = avformat_open_input(&format, address.c_str(), nullptr, nullptr);
        if (opened < 0) throw std::runtime_error(fmt::format("cannot open video {}: {}", source, errorText(opened)));
        format_.reset(format);
        avformat_find_stream_info(format, nullptr);
        picture_.open(*format, AVMEDIA_TYPE_VIDEO);
        sound_.open(*format, AVMEDIA_TYPE_AUDIO);
        if (!picture_.stream || picture_.codec->width <= 0)
            throw std::runtime_error(fmt::format("there is no picture in {}", source));
        if (format->start_time != AV_NOPTS_VALUE) begin_ = static_cast<double>(format->start_time) / AV_TIME_BASE;
        size_ = {picture_.codec->width, picture_.codec->height};
        pixels_.resize(4 * static_cast<std::size_t>(size_.x) * static_cast<std::size_t>(size_.y));
    }

    glm::ivec2 size() const { return size_; }
    double duration() const {
        return format_->duration == AV_NOPTS_VALUE ? 0 : static_cast<double>(format_->duration) / AV_TIME_BASE;
    }
    std::span<const std::uint8_t> pixels() const { return pixels_; }
    bool atLastPicture() const { return !next_ && picture_.drained; }

    bool advanceTo(double time) {
        Frame due;
        while (next_ || (next_ = decode(picture_))) {
            const bool nothingShown = !shown_ && !due;
            if (picture_.timeOf(*next_) - begin_ > time && !nothingShown) break;
            due = std::move(next_);
        }
        if (!due && !shown_) throw std::runtime_error("no picture of the video can be read");
        if (!due) return false;
        convert(*due);
        shown_ = true;
        return true;
    }

    std::size_t readSound(std::span<std::int16_t> samples) {
        while (waiting_.size() < samples.size())
            if (!decodeSound()) break;
        const std::size_t count = std::min(samples.size(), waiting_.size());
        std::copy_n(waiting_.begin(), count, samples.begin());
        dropSound(count);
        return count;
    }

    void alignSound(double time) {
        while (waiting_.empty() || waitingFrom_ + waitingSeconds() <= time)
            if (!decodeSound()) break;
        if (waiting_.empty()) return;
        const auto samples = 2 * std::llround((time - waitingFrom_) * soundRate);
        if (samples >= 0) {
            dropSound(std::min(waiting_.size(), static_cast<std::size_t>(samples)));
        } else {
            waiting_.insert(waiting_.begin(), static_cast<std::size_t>(-samples), 0);
            waitingFrom_ = time;
        }
    }

    void seek(double time) {
        const int result =
            av_seek_frame(format_.get(), -1, std::llround((time + begin_) * AV_TIME_BASE), AVSEEK_FLAG_BACKWARD);
        if (result < 0) throw std::runtime_error(fmt::format("cannot seek in the video: {}", errorText(result)));
        picture_.restart();
        sound_.restart();
        next_.reset();
        waiting_.clear();
        waitingFrom_ = 0;
        resampler_.reset();
        fileEnded_ = shown_ = false;
        alignSound(time);
    }

private:
    /// The track's next frame, or none at its end.
    Frame decode(Track& track) {
        Frame frame(av_frame_alloc());
        while (track.stream && !track.drained) {
            const int received = avcodec_receive_frame(track.codec.get(), frame.get());
            if (received >= 0) return frame;
            if (received != AVERROR(EAGAIN)) {
                track.drained = true;
                break;
            }
            while (track.packets.empty() && !fileEnded_) readPacket();
            // A damaged packet costs its own frames only; the next good one goes on.
            if (track.packets.empty()) {
                avcodec_send_packet(track.codec.get(), nullptr);
            } else {
                avcodec_send_packet(track.codec.get(), track.packets.front().get());
                track.packets.pop_front();
            }
        }
        return nullptr;
    }

    void readPacket() {
        Packet packet(av_packet_alloc());
        const int result = av_read_frame(format_.get(), packet.get());
        if (result == AVERROR_EOF) {
            fileEnded_ = true;
        } else if (result < 0) {
            throw std::runtime_error(fmt::format("cannot read on in the video: {}", errorText(result)));
        } else {
            for (Track* track : {&picture_, &sound_})
                if (track->stream && track->stream->index == packet->stream_index) {
                    track->packets.push_back(std::move(packet));
                    break;
                }
        }
    }

    void convert(const AVFrame& frame) {
        scaler_.reset(sws_getCachedContext(scaler_.release(), frame.width, frame.height,
                                           static_cast<AVPixelFormat>(frame.format), size_.x, size_.y, AV_PIX_FMT_RGBA,
                                           SWS_BILINEAR, nullptr, nullptr, nullptr));
        std::uint8_t* const rows[] = {pixels_.data() + 4 * size_.x * (size_.y - 1)};
        const int strides[] = {-4 * size_.x};
        sws_scale(scaler_.get(), frame.data, frame.linesize, 0, frame.height, rows, strides);
    }

    bool decodeSound() {
        Frame frame = decode(sound_);
        if (!frame) return false;
        if (!resampler_) openResampler(*frame);
        if (waiting_.empty()) waitingFrom_ = sound_.timeOf(*frame) - begin_;

        std::vector<std::int16_t> samples(
            2 * static_cast<std::size_t>(swr_get_out_samples(resampler_.get(), frame->nb_samples)));
        auto* out = reinterpret_cast<std::uint8_t*>(samples.data());
        const int count = swr_convert(resampler_.get(), &out, static_cast<int>(samples.size() / 2),
                                      const_cast<const std::uint8_t**>(frame->extended_data), frame->nb_samples);
        waiting_.insert(waiting_.end(), samples.begin(), samples.begin() + 2 * std::max(0, count));
        return true;
    }

    void openResampler(AVFrame& frame) {
        SwrContext* resampler = nullptr;
        AVChannelLayout stereo;
        av_channel_layout_default(&stereo, 2);
        swr_alloc_set_opts2(&resampler, &stereo, AV_SAMPLE_FMT_S16, soundRate, &frame.ch_layout,
                            static_cast<AVSampleFormat>(frame.format), frame.sample_rate, 0, nullptr);
        swr_init(resampler);
        resampler_.reset(resampler);
    }

    double waitingSeconds() const { return static_cast<double>(waiting_.size()) / 2 / soundRate; }

    void dropSound(std::size_t count) {
        waiting_.erase(waiting_.begin(), waiting_.begin() + static_cast<std::ptrdiff_t>(count));
        waitingFrom_ += static_cast<double>(count) / 2 / soundRate;
    }

    Format format_;
    Track picture_, sound_;
    Scaler scaler_;
    Resampler resampler_;
    double begin_ = 0;
    glm::ivec2 size_{};
    std::vector<std::uint8_t> pixels_;
    Frame next_;
    bool shown_ = false, fileEnded_ = false;
    std::deque<std::int16_t> waiting_;
    double waitingFrom_ = 0;
};

VideoDecoder::VideoDecoder(const std::string& source, const std::atomic<bool>* cancelled)
    : reader_(std::make_unique<Reader>(source, cancelled)) {}
VideoDecoder::~VideoDecoder() = default;
bool VideoDecoder::isRemote(const std::string& source) {
    return source.starts_with("http://") || source.starts_with("https://");
}
glm::ivec2 VideoDecoder::size() const { return reader_->size(); }
double VideoDecoder::duration() const { return reader_->duration(); }
bool VideoDecoder::advanceTo(double time) { return reader_->advanceTo(time); }
std::span<const std::uint8_t> VideoDecoder::pixels() const { return reader_->pixels(); }
bool VideoDecoder::atLastPicture() const { return reader_->atLastPicture(); }
std::size_t VideoDecoder::readSound(std::span<std::int16_t> samples) { return reader_->readSound(samples); }
void VideoDecoder::alignSound(double time) { reader_->alignSound(time); }
void VideoDecoder::seek(double time) { reader_->seek(time); }

}  // namespace engine
