#pragma once

#include "engine/async/LatestRequest.h"
#include "engine/ui/Graphic.h"

namespace solvane {

// One of the two images of a HomeBackgroundMob, which fades from one to the other.
class HomeBackgroundMobImage final : public Behaviour {
public:
    Ref<Image> _image;
    // In seconds.
    float _fadeTime = 0.5f;

    void SetSprite(Sprite inSprite) { _image->sprite = std::move(inSprite); }
    void SetEnabled(bool inEnabled) { _image->SetEnabled(inEnabled); }
    // FadeIn also moves this image behind the other image of the HomeBackgroundMob. A new fade stops this
    // image's previous fade, whose callback isn't called in that case.
    void FadeIn(Callback<> inCallback);
    void FadeOut(Callback<> inCallback);

protected:
    void OnRemove() override { _fadeRoutine.Clear(); }

private:
    Task<> Fade(float inFrom, float inTo, Callback<> inCallback);

    LatestRequest _fadeRoutine;
};

}
