/*
 * Fades an image by changing its alpha once per frame, and reports the end through a callback.
 */
#include "game/menus/home/HomeBackgroundMobImage.h"

namespace solvane {

void HomeBackgroundMobImage::FadeIn(Callback<> inCallback) {
    object().SetSiblingIndex(0);
    SetEnabled(true);
    Fade(0, 1, std::move(inCallback)).Forget();
}

void HomeBackgroundMobImage::FadeOut(Callback<> inCallback) { Fade(1, 0, std::move(inCallback)).Forget(); }

Task<> HomeBackgroundMobImage::Fade(float inFrom, float inTo, Callback<> inCallback) {
    // A fade time of 0 skips the loop, and so the division. With 0.5 seconds, a fade-in has an
    // alpha of 0.2 after 0.1 seconds.
    for (float timer = Time::Delta(); timer < _fadeTime; timer += Time::Delta()) {
        _image->color.a = glm::mix(inFrom, inTo, timer / _fadeTime);
        if (!co_await _fadeRoutine.Await(NextFrame())) co_return;
    }
    _image->color.a = inTo;
    SetEnabled(inTo > 0);
    inCallback();
}

}
