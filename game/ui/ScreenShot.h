#pragma once

#include "engine/async/Task.h"
#include "engine/render/Picture.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// Takes a screenshot without the user interface.
class ScreenShot final : public Behaviour {
public:
    // Before the screenshot is taken, each of these components plays its animation "Play" to the end.
    std::vector<Ref<UISimpleAnimationPlayer>> _animationPlayer;

    // Hides the user interface and `hideObjects` until the screenshot has been taken.
    void TakeScreenShot(std::vector<Ref<SceneObject>> hideObjects, Callback<const Pixels&> callback);

protected:
    void OnRemove() override { Restore(); }

private:
    Task<> Capture(Callback<const Pixels&> callback);
    void Restore();

    std::vector<Ref<SceneObject>> hiddenObjects_;
    bool capturing_ = false;
};

}
