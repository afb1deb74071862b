#pragma once

#include "engine/animation/BlendShapes.h"
#include "engine/audio/SoundPlayer.h"

namespace engine {

// How similar a voice is to each Japanese vowel, in the order a, i, u, e, o; all 0 in silence.
using Vowels = std::array<float, 5>;
Vowels AnalyzeVowels(const Pcm& sound, int64_t frame);

// Moves the mouth of `face` in time with the voice that `source` plays.
class LipSync final : public Behaviour {
public:
    Ref<SoundSource> source;
    Ref<BlendShapes> face;
    // The blend shapes of a, i, u, e and o; -1 where the face has none.
    std::array<int, 5> shapes = {0, 1, 2, 3, 4};
    // The time in seconds in which the mouth changes from one vowel to the next.
    float softness = 0.05f;

    const Vowels& Weights() const { return weights_; }

protected:
    void OnLateFrame() override;
    // Closes the mouth.
    void OnDisable() override;

private:
    void MoveMouth();
    Vowels weights_ = {};
};

}
