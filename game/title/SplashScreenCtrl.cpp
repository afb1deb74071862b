/*
 * Plays the logos in order, each with its own animation. Disp starts the current logo, and
 * NextSplashDisp, called by the animation's end or by a skip, hides it and calls Disp again until
 * none is left.
 */
#include "game/title/SplashScreenCtrl.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"

namespace solvane {

void SplashScreenCtrl::Initialize() {
    isDisplaying = false;
    currentDispIndex = 0;
    dispTimeCount = 0;
    bg->SetEnabled(false);
    for (auto& logo : dispObjects)
        logo->SetActive(false);
}

void SplashScreenCtrl::Disp() {
    isDisplaying = currentDispIndex < dispObjects.size();
    bg->SetEnabled(isDisplaying);
    if (!isDisplaying) return;
    dispObjects[currentDispIndex]->SetActive(true);
    // Restarting the count gives each logo its own delay before it can be skipped.
    dispTimeCount = 0;
    splashAnim->Play(animStateName.at(currentDispIndex), {this, &SplashScreenCtrl::NextSplashDisp});
}

void SplashScreenCtrl::NextSplashDisp() {
    dispObjects.at(currentDispIndex++)->SetActive(false);
    Disp();
}

void SplashScreenCtrl::SkipDispInput() {
    if (!isDisplaying || dispTimeCount < SKIP_WAIT_TIME || !Input::PointerWentDown()) return;
    // Stop the animation first: NextSplashDisp advances the index that names it.
    splashAnim->Stop(animStateName.at(currentDispIndex));
    NextSplashDisp();
}

void SplashScreenCtrl::OnFrame() {
    if (isDisplaying) dispTimeCount += Time::Delta();
}

}
