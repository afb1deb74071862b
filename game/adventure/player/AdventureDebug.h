#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Applies the switches that developers have set for stories.
class AdventureDebug final : public StoryPart {
public:
    // The canvases that developers can hide: the story's pictures and films (`uiDebugAdvCanvas`), the effects
    // above the pictures (`uiDebugCanvas`), and the message window with the menu (`uiCanvas`).
    std::vector<Ref<CanvasGroup>> uiDebugAdvCanvas;
    Ref<CanvasGroup> uiDebugCanvas, uiCanvas;

    void PlayableUpdate(float in_delta_time) override;
    void End() override;

protected:
    void OnCreate() override;

private:
    void DebugBlockJumpCheck();
    Task<> StartNextScript();
    void BeforeCamera(Camera& camera);
    void AfterCamera(Camera& camera);

    Task<> debugJump;
    bool has_effects = false;
};

}
