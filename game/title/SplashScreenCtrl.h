#pragma once

#include "engine/ui/Graphic.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// Shows one logo after another. After a moment, the player can skip the current logo.
class SplashScreenCtrl final : public Behaviour {
public:
    static constexpr float SKIP_WAIT_TIME = 0.5f;

    // The logos. `animStateName` has the animation of each logo at the same index.
    std::vector<Ref<SceneObject>> dispObjects;
    std::vector<std::string> animStateName = {"CoutionInOut", "LogoInOut"};
    Ref<Image> bg;
    Ref<UISimpleAnimationPlayer> splashAnim;

    void Initialize();
    void Disp();
    // Skips the current logo if the player has just tapped the screen. Call this function in every frame.
    void SkipDispInput();
    bool IsDisplaying() const { return isDisplaying; }

protected:
    void OnFrame() override;

private:
    void NextSplashDisp();

    size_t currentDispIndex = 0;
    float dispTimeCount = 0;
    bool isDisplaying = false;
};

}
