/*
 * Encodes RGBA pictures and one stereo sound track into an MP4 with FFmpeg. The sound is handed
 * over whole at the start, and adding a picture pulls along as much of it as belongs to the time
 * so far, so both streams grow side by side. `State` owns the FFmpeg objects and does the
 * encoding, while `check` turns negative results into exceptions. After the last picture `finish`
 * has to be called once: it empties the encoders and completes the file, which destruction alone
 * doesn't do.
 */
#include "media/video_writer.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>
#include <string>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/opt.h>
#include <libswscale/swscale.h>
}

namespace tools {
namespace {

constexpr int soundRate = 48000;

int check(int result, const char* step) {
    if (result >= 0) return result;
    char text[AV_ERROR_MAX_STRING_SIZE];
    av_strerror(result, text, sizeof text);
    throw std::runtime_error(fmt::format("cannot {}: {}", step, text));
}

}  // namespace

struct VideoWriter::State {
    AVFormatContext* format = nullptr;
    AVCodecContext *pictures = nullptr, *sounds = nullptr;
    AVFrame *picture = av_frame_alloc(), *sound = av_frame_alloc();
    AVPacket* packet = av_packet_alloc();
    SwsContext* scaler = nullptr;
    std::vector<float> samples;
    std::int64_t picturesWritten = 0, samplesWritten = 0;

    ~State() {
        // This runs also when the constructor throws halfway, so `format` can still be null. The
        // file is closed first, because its handle lives in `format`.
        if (format) avio_closep(&format->pb);
        avformat_free_context(format);
        avcodec_free_context(&pictures);
        avcodec_free_context(&sounds);
        av_frame_free(&picture);
        av_frame_free(&sound);
        av_packet_free(&packet);
        sws_freeContext(scaler);
    }

    void openStream(AVCodecContext* codec, AVDictionary* options) {
        // Has to be set before opening: MP4 wants the encoder's headers once for the file and not
        // within the packets.
        if (format->oformat->flags & AVFMT_GLOBALHEADER) codec->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
        const int opened = avcodec_open2(codec, nullptr, &options);
        // Freed ahead of the check, which may throw.
        av_dict_free(&options);
        check(opened, "open an encoder");
        AVStream* stream = avformat_new_stream(format, nullptr);
        // Only a wish: writing the file's header may change it, so `encode` converts the times.
        stream->time_base = codec->time_base;
        avcodec_parameters_from_context(stream->codecpar, codec);
    }

    void openPictures(int width, int height, int perSecond, int loss) {
        const AVCodec* h264 = avcodec_find_encoder_by_name("libx264");
        // Without libx264 an MPEG-4 encoder steps in, with a fixed bit rate in place of `loss`.
        pictures = avcodec_alloc_context3(h264 ? h264 : avcodec_find_encoder(AV_CODEC_ID_MPEG4));
        pictures->width = width;
        pictures->height = height;
        pictures->pix_fmt = AV_PIX_FMT_YUV420P;
        pictures->time_base = {1, perSecond};
        pictures->framerate = {perSecond, 1};
        pictures->thread_count = 0;
        pictures->gop_size = 2 * perSecond;
        AVDictionary* options = nullptr;
        if (h264) {
            av_dict_set(&options, "crf", std::to_string(loss).c_str(), 0);
            av_dict_set(&options, "preset", "fast", 0);
        } else {
            pictures->bit_rate = 6'000'000;
        }
        openStream(pictures, options);

        picture->width = width;
        picture->height = height;
        picture->format = AV_PIX_FMT_YUV420P;
        check(av_frame_get_buffer(picture, 0), "hold a picture");
        scaler = sws_getContext(width, height, AV_PIX_FMT_RGBA, width, height, AV_PIX_FMT_YUV420P, SWS_BICUBIC, nullptr,
                                nullptr, nullptr);
    }

    void openSounds() {
        sounds = avcodec_alloc_context3(avcodec_find_encoder(AV_CODEC_ID_AAC));
        sounds->sample_fmt = AV_SAMPLE_FMT_FLTP;
        sounds->sample_rate = soundRate;
        av_channel_layout_default(&sounds->ch_layout, 2);
        sounds->time_base = {1, soundRate};
        sounds->bit_rate = 160'000;
        openStream(sounds, nullptr);

        // The encoder knows its frame size only once it is open.
        sound->nb_samples = sounds->frame_size;
        sound->format = sounds->sample_fmt;
        sound->sample_rate = soundRate;
        av_channel_layout_copy(&sound->ch_layout, &sounds->ch_layout);
        check(av_frame_get_buffer(sound, 0), "hold a sound");
    }

    void encode(AVCodecContext* codec, const AVFrame* frame) {
        AVStream* stream = format->streams[codec == pictures ? 0 : 1];
        check(avcodec_send_frame(codec, frame), "encode");
        // An encoder may hold pictures back or give several packets at once, so this takes what is
        // ready until a negative result, as when it wants more input. A null `frame` asks for all
        // that is left.
        while (avcodec_receive_packet(codec, packet) >= 0) {
            if (codec == pictures) packet->duration = 1;  // else the last picture would show for no time
            av_packet_rescale_ts(packet, codec->time_base, stream->time_base);
            packet->stream_index = stream->index;
            check(av_interleaved_write_frame(format, packet), "write the video");
        }
    }

    // Writes whole frames, so it may run past `end`, and the next call goes on from there. At 30
    // pictures a second and 1024 samples a frame, the first picture asks for 1600 samples and gets
    // 2048; with the second, 3200 are asked for and 4096 reached. Zeros fill up the last frame
    // after the sound's end.
    void writeSoundUntil(std::int64_t end) {
        const auto total = static_cast<std::int64_t>(samples.size() / 2);
        while (samplesWritten < std::min(end, total)) {
            // The encoder may still hold the buffer of the frame before; then this provides a
            // fresh one.
            check(av_frame_make_writable(sound), "hold a sound");
            for (int channel = 0; channel < 2; ++channel) {
                auto* out = reinterpret_cast<float*>(sound->data[channel]);
                for (std::int64_t i = 0; i < sound->nb_samples; ++i) {
                    const std::int64_t from = samplesWritten + i;
                    out[i] = from < total ? samples[static_cast<std::size_t>(2 * from + channel)] : 0;
                }
            }
            sound->pts = samplesWritten;
            samplesWritten += sound->nb_samples;
            encode(sounds, sound);
        }
    }
};

VideoWriter::VideoWriter(const std::filesystem::path& file, int width, int height, int picturesPerSecond,
                         std::vector<float> sound, int loss)
    : state_(std::make_unique<State>()) {
    av_log_set_level(AV_LOG_ERROR);
    state_->samples = std::move(sound);
    check(avformat_alloc_output_context2(&state_->format, nullptr, "mp4", file.c_str()), "make a video");
    // `encode` counts on pictures being stream 0 and sounds stream 1, so this order has to stay.
    state_->openPictures(width, height, picturesPerSecond, loss);
    state_->openSounds();
    check(avio_open(&state_->format->pb, file.c_str(), AVIO_FLAG_WRITE), "write the video");
    // The table of contents comes first, so that the video can be watched while it arrives.
    av_opt_set(state_->format->priv_data, "movflags", "+faststart", 0);
    check(avformat_write_header(state_->format, nullptr), "write the video");
}

VideoWriter::~VideoWriter() = default;

void VideoWriter::add(std::span<const std::uint8_t> pixels) {
    State& state = *state_;
    check(av_frame_make_writable(state.picture), "hold a picture");
    const std::uint8_t* const rows[] = {pixels.data()};
    const int strides[] = {4 * state.pictures->width};
    sws_scale(state.scaler, rows, strides, 0, state.pictures->height, state.picture->data, state.picture->linesize);
    state.picture->pts = state.picturesWritten++;
    state.encode(state.pictures, state.picture);
    // Reckoned from the start, so rounding doesn't add up. Sound beyond the last picture is left
    // out, but for the rest of a frame.
    state.writeSoundUntil(state.picturesWritten * soundRate / state.pictures->framerate.num);
}

void VideoWriter::finish() {
    // Both encoders give up what they held back before the trailer closes the file. Once drained
    // they take no more, so no picture can follow.
    state_->encode(state_->pictures, nullptr);
    state_->encode(state_->sounds, nullptr);
    check(av_write_trailer(state_->format), "finish the video");
}

}  // namespace tools
