#include "engine/audio/LipSync.h"

#include <cmath>

namespace engine {
namespace {

// The power of a sound is measured at evenly spaced frequencies (tones), and then summed up in a few bands.
// As in human hearing, the bands are wider at high frequencies.
constexpr int toneCount = 66, bandCount = 12;
using Tones = std::array<float, toneCount>;
using Bands = std::array<float, bandCount>;
constexpr float ToneHertz(int tone) { return 150 + 50 * float(tone); }

// Returns the power of one frequency in a short piece of sound.
float TonePower(std::span<const float> window, float hertz, int rate) {
    float factor = 2 * std::cos(6.2831853f * hertz / float(rate)), before = 0, last = 0;
    for (float sample : window)
        before = std::exchange(last, sample + factor * last - before);
    return std::max(last * last + before * before - factor * last * before, 0.0f);
}

// Returns the filter bank: for each band, the weight of each frequency (tone).
std::array<Tones, bandCount> Hearing() {
    constexpr float lowest = 250, highest = 3200;
    std::array<Tones, bandCount> parts = {};
    for (int band = 0; band < bandCount; ++band) {
        float center = lowest * std::pow(highest / lowest, float(band) / (bandCount - 1));
        float width = std::max(80.0f, 0.16f * center), all = 0;
        Tones& its = parts[size_t(band)];
        for (int tone = 0; tone < toneCount; ++tone) {
            float away = (ToneHertz(tone) - center) / width;
            all += its[size_t(tone)] = std::exp(-away * away);
        }
        for (float& part : its)
            part /= all;
    }
    return parts;
}

// Returns the shape of the spectrum, which is the same for loud and quiet sounds: the logarithm of the power
// in each frequency band, minus the mean of all bands.
Bands SpectrumShape(const Tones& tones) {
    constexpr float quietest = -8;
    static const std::array<Tones, bandCount> hearing = Hearing();
    Bands bands = {};
    for (size_t band = 0; band < bands.size(); ++band)
        bands[band] = std::log(std::inner_product(tones.begin(), tones.end(), hearing[band].begin(), 1e-12f));
    float loudest = std::ranges::max(bands), mean = 0;
    for (float& band : bands) {
        band = std::max(band, loudest + quietest);
        mean += band / bandCount;
    }
    for (float& band : bands)
        band -= mean;
    return bands;
}

// A vowel's first two formants (resonances of the mouth) in hertz. Some people speak "u" further back in the
// mouth, so `mouths` lists this vowel twice.
struct Mouth {
    size_t vowel;
    float first, second;
};
constexpr Mouth mouths[] = {{0, 750, 1200}, {1, 290, 2250}, {2, 330, 1300},
                            {2, 330, 850},  {3, 470, 1950}, {4, 500, 830}};

struct SpokenVowel {
    size_t vowel;
    Bands shape;
};

// The spectra of all vowels, from speakers with a long and a short throat.
std::vector<SpokenVowel> SpeakVowels() {
    std::vector<SpokenVowel> spoken;
    for (float size : {1.0f, 1.17f})
        for (const Mouth& mouth : mouths) {
            Tones tones = {};
            for (int tone = 0; tone < toneCount; ++tone) {
                float hertz = ToneHertz(tone), power = 1 / (hertz * hertz);
                for (float resonance : {mouth.first, mouth.second, 2800.0f}) {
                    float ratio = hertz / (resonance * size), off = 1 - ratio * ratio;
                    float damping = 0.1f * ratio + 60 / (resonance * size) * ratio;
                    power /= off * off + damping * damping;
                }
                tones[size_t(tone)] = power;
            }
            spoken.push_back({mouth.vowel, SpectrumShape(tones)});
        }
    return spoken;
}

float Difference(const Bands& heard, const Bands& spoken) {
    float sum = 0;
    for (size_t band = 0; band < heard.size(); ++band) {
        float away = heard[band] - spoken[band];
        // The lower bands count twice: they distinguish vowels better, and every microphone picks them up.
        sum += (band < 5 ? 2.0f : 1.0f) * away * away;
    }
    return sum / bandCount;
}

}

Vowels AnalyzeVowels(const Pcm& sound, int64_t frame) {
    std::vector<float> window(size_t(sound.rate / 40));
    auto length = int64_t(window.size());
    float loudness = 0;
    for (int64_t i = 0; i < length; ++i) {
        int64_t at = frame + i - length / 2;
        if (at < 0 || at >= sound.Frames()) continue;
        float sample = float(sound.samples[size_t(at * sound.channels)]) / 32768;
        loudness += sample * sample;
        window[size_t(i)] = sample * (0.5f - 0.5f * std::cos(6.2831853f * float(i) / float(length)));
    }
    loudness = std::sqrt(loudness / float(length));
    Vowels vowels = {};
    if (loudness < 0.005f) return vowels;

    Tones tones = {};
    for (int tone = 0; tone < toneCount; ++tone)
        tones[size_t(tone)] = TonePower(window, ToneHertz(tone), sound.rate);
    Bands heard = SpectrumShape(tones);
    static const std::vector<SpokenVowel> spoken = SpeakVowels();
    Vowels differences;
    differences.fill(std::numeric_limits<float>::max());
    for (const SpokenVowel& one : spoken)
        differences[one.vowel] = std::min(differences[one.vowel], Difference(heard, one.shape));
    float open = std::min(loudness * 8, 1.0f), least = std::ranges::min(differences);
    for (size_t vowel = 0; vowel < vowels.size(); ++vowel)
        vowels[vowel] = open * std::exp(3 * (least - differences[vowel]));
    return vowels;
}

void LipSync::OnLateFrame() {
    Vowels now = {};
    if (source && source->player.GetStatus() == SoundPlayer::Status::Playing)
        if (auto [sound, frame] = source->player.PlaybackPosition(); sound)
            now = AnalyzeVowels(*sound, frame);
    float part = std::min(Time::UnscaledDelta() / std::max(softness, 1e-3f), 1.0f);
    for (size_t i = 0; i < now.size(); ++i)
        weights_[i] += (now[i] - weights_[i]) * part;
    MoveMouth();
}

void LipSync::OnDisable() {
    weights_ = {};
    MoveMouth();
}

void LipSync::MoveMouth() {
    for (size_t i = 0; i < weights_.size(); ++i)
        if (face && shapes[i] >= 0) face->SetBlendShapeWeight(shapes[i], weights_[i] * 100);
}

}
