#pragma once

namespace engine {

// Decoded sound: 16-bit samples, channels side by side.
struct Pcm {
    int rate = 48000;
    int channels = 1;
    std::vector<int16_t> samples;

    int64_t Frames() const { return int64_t(samples.size()) / channels; }
    double Seconds() const { return double(Frames()) / rate; }
};

// Any sound format that FFmpeg's libraries read; the sound of a film too. Throws when there is none.
Pcm DecodeSound(std::string_view file);

// The pictures of a film, one after the other.
class FilmDecoder {
public:
    explicit FilmDecoder(std::string file);
    ~FilmDecoder();

    glm::ivec2 Size() const;
    double FrameRate() const;
    int64_t FrameCount() const;
    // The next picture that isn't over before a time, as RGBA with its own time in seconds; false at the end.
    bool Next(std::vector<uint8_t>& rgba, double& seconds, double from = 0);
    void Rewind();

private:
    struct Streams;
    std::unique_ptr<Streams> streams_;
};

}
