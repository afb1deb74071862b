/*
 * Decodes sound and film from memory with FFmpeg's libraries. Opened feeds the bytes to FFmpeg
 * through its Read and Seek callbacks and hands out the frames of one stream. DecodeSound drains
 * such a stream into 16-bit samples at once, while FilmDecoder pulls one picture per call and
 * converts it to RGBA. Opened only views the bytes, so their owner must outlive it.
 */
#include "engine/audio/Decoder.h"

#include "engine/core/Error.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/imgutils.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

namespace engine {
namespace {

// Decodes the best audio or video stream of a file in memory.
class Opened {
public:
    Opened(std::string_view file, AVMediaType kind) : file_(file) {
        // Keep FFmpeg from logging warnings and errors. If the file can't be opened, Fail reports the reason.
        av_log_set_level(AV_LOG_FATAL);
        constexpr int bufferSize = 32768;
        // FFmpeg keeps `this` for the callbacks, so the object must stay at its address while the
        // context exists.
        io_ = avio_alloc_context(static_cast<unsigned char*>(av_malloc(bufferSize)), bufferSize, 0, this,
                                 &Read, nullptr, &Seek);
        format_ = avformat_alloc_context();
        format_->pb = io_;
        if (avformat_open_input(&format_, nullptr, nullptr, nullptr) < 0) Fail("this is no media file");
        if (avformat_find_stream_info(format_, nullptr) < 0) Fail("the media file is broken");
        const AVCodec* codec = nullptr;
        index_ = av_find_best_stream(format_, kind, -1, -1, &codec, 0);
        if (index_ < 0 || !codec)
            Fail(kind == AVMEDIA_TYPE_AUDIO ? "the file has no sound" : "the file has no pictures");
        decoder_ = avcodec_alloc_context3(codec);
        avcodec_parameters_to_context(decoder_, Stream()->codecpar);
        if (avcodec_open2(decoder_, codec, nullptr) < 0) Fail("the media file can't be decoded");
        packet_ = av_packet_alloc();
        frame_ = av_frame_alloc();
    }
    ~Opened() { Close(); }

    AVStream* Stream() const { return format_->streams[index_]; }
    double Seconds() const { return double(format_->duration) / AV_TIME_BASE; }
    AVCodecContext* Decoder() const { return decoder_; }

    // Returns the next decoded frame, or null at the end. Damaged packets are skipped.
    AVFrame* Next() {
        // Packets and frames don't match one to one: a packet can yield several frames, and a
        // decoder may need several packets before the first. So each round asks for a frame first
        // and sends another packet only if there is none. The returned frame is reused by the next
        // call.
        for (;;) {
            if (avcodec_receive_frame(decoder_, frame_) == 0) return frame_;
            if (ended_) return nullptr;
            av_packet_unref(packet_);
            if (av_read_frame(format_, packet_) < 0) {
                ended_ = true;
                // A null packet tells the decoder that the input is over. It then gives out the
                // frames it still holds, and only after these does Next return null.
                avcodec_send_packet(decoder_, nullptr);
            } else if (packet_->stream_index == index_)
                avcodec_send_packet(decoder_, packet_);
        }
    }
    void Rewind() {
        av_seek_frame(format_, index_, 0, AVSEEK_FLAG_BACKWARD);
        // Drops frames from the old position and ends the draining state, without which the
        // decoder would accept no packets after the end was reached.
        avcodec_flush_buffers(decoder_);
        ended_ = false;
    }

private:
    void Close() {
        av_frame_free(&frame_);
        av_packet_free(&packet_);
        avcodec_free_context(&decoder_);
        avformat_close_input(&format_);
        // FFmpeg doesn't free an I/O context that the caller supplied. It may also have replaced
        // the buffer, so the current pointer is freed instead of the one first allocated.
        if (io_) av_freep(&io_->buffer);
        avio_context_free(&io_);
    }
    [[noreturn]] void Fail(const char* why) {
        // Fail is called from the constructor, and the destructor doesn't run for an object whose
        // constructor throws.
        Close();
        throw Error("{}", why);
    }
    static int Read(void* context, uint8_t* to, int size) {
        auto& self = *static_cast<Opened*>(context);
        // Shortens the last read: at position 98,304 of a file of 100,000 bytes, a request for
        // 32,768 gives 1,696.
        size = int(std::min<size_t>(size_t(size), self.file_.size() - self.at_));
        if (size == 0) return AVERROR_EOF;
        std::memcpy(to, self.file_.data() + self.at_, size_t(size));
        self.at_ += size_t(size);
        return size;
    }
    static int64_t Seek(void* context, int64_t offset, int whence) {
        auto& self = *static_cast<Opened*>(context);
        // FFmpeg asks for the file's size this way, and the position must not move.
        if (whence == AVSEEK_SIZE) return int64_t(self.file_.size());
        int64_t to = offset + (whence == SEEK_CUR   ? int64_t(self.at_)
                               : whence == SEEK_END ? int64_t(self.file_.size())
                                                    : 0);
        // The end itself is a valid position, where the next Read reports the end of the file.
        // Keeping `at_` within the file also keeps the subtraction in Read from wrapping around.
        if (to < 0 || to > int64_t(self.file_.size())) return -1;
        self.at_ = size_t(to);
        return to;
    }

    std::string_view file_;
    size_t at_ = 0;
    AVIOContext* io_ = nullptr;
    AVFormatContext* format_ = nullptr;
    AVCodecContext* decoder_ = nullptr;
    AVPacket* packet_ = nullptr;
    AVFrame* frame_ = nullptr;
    int index_ = -1;
    bool ended_ = false;
};

}

Pcm DecodeSound(std::string_view file) {
    Opened opened(file, AVMEDIA_TYPE_AUDIO);
    AVCodecContext* decoder = opened.Decoder();
    Pcm pcm;
    pcm.rate = decoder->sample_rate;
    // Sounds with more than two channels are mixed down to stereo.
    pcm.channels = decoder->ch_layout.nb_channels > 1 ? 2 : 1;
    AVChannelLayout layout;
    av_channel_layout_default(&layout, pcm.channels);
    SwrContext* converter = nullptr;
    if (swr_alloc_set_opts2(&converter, &layout, AV_SAMPLE_FMT_S16, pcm.rate, &decoder->ch_layout,
                            decoder->sample_fmt, decoder->sample_rate, 0, nullptr) < 0 ||
        swr_init(converter) < 0) {
        swr_free(&converter);
        throw Error("the sound has an unknown sample format");
    }
    while (AVFrame* frame = opened.Next()) {
        size_t before = pcm.samples.size();
        // The rate stays the same, so the output has as many samples per channel as the input: a
        // stereo frame of 1,024 adds 2,048 values.
        pcm.samples.resize(before + size_t(frame->nb_samples * pcm.channels));
        auto* to = reinterpret_cast<uint8_t*>(pcm.samples.data() + before);
        int got = swr_convert(converter, &to, frame->nb_samples,
                              const_cast<const uint8_t**>(frame->extended_data), frame->nb_samples);
        // `got` counts samples per channel and is negative on an error, in which case the frame
        // adds nothing.
        pcm.samples.resize(before + size_t(std::max(got, 0) * pcm.channels));
    }
    swr_free(&converter);
    if (pcm.samples.empty()) throw Error("the sound is empty");
    return pcm;
}

struct FilmDecoder::Streams {
    explicit Streams(std::string bytes) : file(std::move(bytes)), opened(file, AVMEDIA_TYPE_VIDEO) {}
    ~Streams() { sws_freeContext(scaler); }
    // Must be declared before `opened`, which views these bytes: members are constructed in this
    // order and destroyed in reverse.
    std::string file;
    Opened opened;
    SwsContext* scaler = nullptr;
};

FilmDecoder::FilmDecoder(std::string file) : streams_(std::make_unique<Streams>(std::move(file))) {}
FilmDecoder::~FilmDecoder() = default;

glm::ivec2 FilmDecoder::Size() const {
    return {streams_->opened.Decoder()->width, streams_->opened.Decoder()->height};
}
double FilmDecoder::FrameRate() const { return av_q2d(streams_->opened.Stream()->avg_frame_rate); }

int64_t FilmDecoder::FrameCount() const {
    AVStream* stream = streams_->opened.Stream();
    if (stream->nb_frames > 0) return stream->nb_frames;
    // Without a count in the file, the duration gives an estimate: 10 seconds at 29.97 frames per
    // second give 300.
    return std::llround(streams_->opened.Seconds() * FrameRate());
}

bool FilmDecoder::Next(std::vector<uint8_t>& rgba, double& seconds, double from) {
    AVFrame* frame = nullptr;
    // Earlier frames must still be decoded, because later ones can depend on them, but they aren't
    // converted. At 25 frames per second, a `from` of 0.1 skips 0, 0.04 and 0.08 and returns the
    // frame at 0.12.
    do {
        frame = streams_->opened.Next();
        if (!frame) return false;
        seconds = double(frame->best_effort_timestamp) * av_q2d(streams_->opened.Stream()->time_base);
    } while (seconds < from);
    glm::ivec2 size = Size();
    // Reuses the scaler as long as the frame's size and pixel format stay the same, and otherwise
    // replaces it.
    streams_->scaler =
        sws_getCachedContext(streams_->scaler, frame->width, frame->height, AVPixelFormat(frame->format),
                             size.x, size.y, AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
    // The scaler writes whole blocks of pixels, so it may write beyond the end of the picture.
    size_t bytes = size_t(4 * size.x * size.y);
    rgba.resize(bytes + 64);
    uint8_t* to[] = {rgba.data()};
    int stride[] = {4 * size.x};
    sws_scale(streams_->scaler, frame->data, frame->linesize, 0, frame->height, to, stride);
    // Cuts off the spare bytes, so the caller gets exactly four bytes per pixel.
    rgba.resize(bytes);
    return true;
}

void FilmDecoder::Rewind() { streams_->opened.Rewind(); }

}
