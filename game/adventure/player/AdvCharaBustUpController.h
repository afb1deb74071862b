#pragma once

#include "engine/ui/Graphic.h"

namespace solvane {

// Lets a 2D portrait blink, and moves its mouth.
class AdvCharaBustUpController final : public Behaviour {
public:
    // Set by the object's template in content/.
    Ref<Image> eyeImage, mouthImage;
    // The first sprite of each list shows the eyes or the mouth at rest.
    std::vector<Sprite> eyeSprites, mouthSprites;
    float blinkInterval = 4;

    void UpdateMouseAnimation();
    void ResetMouseAnimation();

    // The order in which the pictures are shown: 0 1 2 1 0 for three pictures.
    static std::vector<int> GenerateAnimationSequence(int animeCount);

protected:
    void OnCreate() override;
    void OnFrame() override { EyeAnimation(); }

private:
    void EyeAnimation();

    std::vector<int> eyeAnimationSequence, mouthAnimationSequence;
    float blinkIntervalTime = 0;
    bool isBlink = false;
    size_t eyeIndex = 0, mouthIndex = 0;
};

}
