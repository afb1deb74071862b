#pragma once

#include "engine/async/Latest.h"
#include "engine/ui/Graphic.h"

namespace solvane {

// One of the two pictures that change places where somebody of the crowd stands.
class HomeBackgroundMobImage final : public Behaviour {
public:
    Ref<Image> _image;
    // Seconds.
    float _fadeTime = 0.5f;

    void SetSprite(Sprite inSprite) { _image->sprite = std::move(inSprite); }
    void SetEnabled(bool inEnabled) { _image->SetEnabled(inEnabled); }
    // Beneath the other one. A fade that has begun before ends without a word.
    void FadeIn(Callback<> inCallback);
    void FadeOut(Callback<> inCallback);

protected:
    void OnRemove() override { _fadeRoutine.Clear(); }

private:
    Task<> Fade(float inFrom, float inTo, Callback<> inCallback);

    Latest _fadeRoutine;
};

}
