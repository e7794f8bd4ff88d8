/*
 * Gives FFmpeg's objects owners that release them, and turns its error codes into text.
 */
#pragma once

#include <memory>
#include <string>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

/// What the folder's sources share of FFmpeg's libraries.
namespace engine::ffmpeg {

// For FFmpeg's functions that take the address of a pointer and set it to null; here that is the
// parameter's own copy.
template <auto release>
struct Release {
    template <class T>
    void operator()(T* pointer) const {
        release(&pointer);
    }
};
using Packet = std::unique_ptr<AVPacket, Release<av_packet_free>>;
using Frame = std::unique_ptr<AVFrame, Release<av_frame_free>>;

inline std::string errorText(int code) {
    char text[AV_ERROR_MAX_STRING_SIZE];
    av_strerror(code, text, sizeof text);
    return text;
}

}  // namespace engine::ffmpeg
