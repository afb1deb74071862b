#pragma once

#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Lets the screen go dark, and light again.
class AdventureFades final : public StoryPart, public Carries<ScriptFadeInfo> {
public:
    // The picture changes, whoever has begun it.
    static bool IsFading();

    void Execute(std::shared_ptr<const ScriptFadeInfo> fade) override;
    void End() override;
};

}
