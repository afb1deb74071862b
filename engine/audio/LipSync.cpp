#include "engine/audio/LipSync.h"

#include <cmath>

namespace engine {
namespace {

// The strength of one frequency in a piece of sound.
float Strength(std::span<const float> window, float frequency, int rate) {
    float turn = 6.2831853f * frequency / float(rate);
    float factor = 2 * std::cos(turn), before = 0, last = 0;
    for (float sample : window)
        before = std::exchange(last, sample + factor * last - before);
    return std::sqrt(std::max(last * last + before * before - factor * last * before, 0.0f)) /
           float(window.size());
}

// The first two resonances of the mouth make the vowel.
constexpr std::array<glm::vec2, 5> formants = {
    glm::vec2(800, 1250), {300, 2300}, {350, 1400}, {480, 1900}, {480, 850}};

}

Vowels AnalyzeVowels(const Pcm& sound, int64_t frame) {
    constexpr int length = 1024;
    std::array<float, length> window = {};
    float loudness = 0;
    for (int i = 0; i < length; ++i) {
        int64_t at = frame + i - length / 2;
        if (at < 0 || at >= sound.Frames()) continue;
        float sample = float(sound.samples[size_t(at * sound.channels)]) / 32768;
        loudness += sample * sample;
        window[size_t(i)] = sample * (0.5f - 0.5f * std::cos(6.2831853f * float(i) / length));
    }
    loudness = std::sqrt(loudness / length);
    Vowels vowels = {};
    if (loudness < 0.005f) return vowels;

    // Bands of speech; the voice's pitch falls somewhere between them, so each looks at its neighbourhood.
    std::vector<std::pair<float, float>> bands;
    for (float frequency = 200; frequency < 2900; frequency += 50)
        bands.emplace_back(frequency, Strength(window, frequency, sound.rate));
    float best = 0;
    for (size_t vowel = 0; vowel < vowels.size(); ++vowel) {
        float match = 0, all = 1e-9f;
        for (auto [frequency, strength] : bands) {
            float first = (frequency - formants[vowel].x) / 130,
                  second = (frequency - formants[vowel].y) / 220;
            // High bands are weaker in every voice.
            float weighted = strength * std::sqrt(frequency);
            match += weighted * (std::exp(-first * first) + 1.3f * std::exp(-second * second));
            all += weighted;
        }
        vowels[vowel] = match / all;
        best = std::max(best, vowels[vowel]);
    }
    float open = std::min(loudness * 8, 1.0f);
    for (float& vowel : vowels)
        vowel = open * std::pow(vowel / best, 8.0f);
    return vowels;
}

void LipSync::OnLateFrame() {
    Vowels now = {};
    if (source && source->player.GetStatus() == SoundPlayer::Status::Playing)
        if (auto [sound, frame] = source->player.Position(); sound) now = AnalyzeVowels(*sound, frame);
    float part = std::min(Time::UnscaledDelta() / std::max(softness, 1e-3f), 1.0f);
    for (size_t i = 0; i < now.size(); ++i) {
        weights_[i] += (now[i] - weights_[i]) * part;
        if (face) face->SetBlendShapeWeight(shapes[i], weights_[i] * 100);
    }
}

}
