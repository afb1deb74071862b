#pragma once

namespace engine {

// Decoded sound: 16-bit samples with interleaved channels.
struct Pcm {
    int rate = 48000;
    int channels = 1;
    std::vector<int16_t> samples;

    int64_t Frames() const { return int64_t(samples.size()) / channels; }
    double Seconds() const { return double(Frames()) / rate; }
};

// Decodes any sound format that FFmpeg's libraries read, including the sound of a film. Throws if the file
// contains no sound.
Pcm DecodeSound(std::string_view file);

// Decodes the video frames of a film one after the other.
class FilmDecoder {
public:
    explicit FilmDecoder(std::string file);
    ~FilmDecoder();

    glm::ivec2 Size() const;
    double FrameRate() const;
    int64_t FrameCount() const;
    // Decodes the next video frame whose time is `from` or later, as RGBA, and sets `seconds` to that time.
    // Returns false at the end of the film.
    bool Next(std::vector<uint8_t>& rgba, double& seconds, double from = 0);
    void Rewind();

private:
    struct Streams;
    std::unique_ptr<Streams> streams_;
};

}
