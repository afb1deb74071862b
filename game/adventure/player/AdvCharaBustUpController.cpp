/*
 * Animates eyes and mouth by stepping through picture sequences that run forwards and back.
 * Blinking runs by itself every frame, while the mouth moves one step per call of
 * `UpdateMouseAnimation`.
 */
#include "game/adventure/player/AdvCharaBustUpController.h"

namespace solvane {

std::vector<int> AdvCharaBustUpController::GenerateAnimationSequence(int animeCount) {
    std::vector<int> sequence;
    for (int picture = 0; picture < animeCount; ++picture)
        sequence.push_back(picture);
    // Starts at the last picture but one, so that the last isn't repeated. One picture gives just
    // 0, and none gives an empty sequence.
    for (int picture = animeCount - 2; picture >= 0; --picture)
        sequence.push_back(picture);
    return sequence;
}

void AdvCharaBustUpController::OnCreate() {
    blinkIntervalTime = blinkInterval;
    eyeAnimationSequence = GenerateAnimationSequence(int(eyeSprites.size()));
    mouthAnimationSequence = GenerateAnimationSequence(int(mouthSprites.size()));
}

void AdvCharaBustUpController::EyeAnimation() {
    if (!isBlink) {
        blinkIntervalTime -= Time::Delta();
        if (blinkIntervalTime > 0) return;
        isBlink = true;
        blinkIntervalTime = blinkInterval;
        return;
    }
    // Incrementing first skips entry 0, the resting picture. Three pictures show 1 2 1 0 on four
    // frames, and the fifth ends the blink.
    if (++eyeIndex < eyeAnimationSequence.size()) {
        eyeImage->sprite = eyeSprites.at(size_t(eyeAnimationSequence[eyeIndex]));
        return;
    }
    isBlink = false;
    eyeIndex = 0;
}

void AdvCharaBustUpController::UpdateMouseAnimation() {
    if (mouthAnimationSequence.empty()) return;
    // The sequence begins and ends with 0, so the resting picture lasts for two calls when it
    // wraps around.
    mouthIndex = (mouthIndex + 1) % mouthAnimationSequence.size();
    mouthImage->sprite = mouthSprites.at(size_t(mouthAnimationSequence[mouthIndex]));
}

void AdvCharaBustUpController::ResetMouseAnimation() {
    mouthIndex = 0;
    if (!mouthSprites.empty()) mouthImage->sprite = mouthSprites.front();
}

}
