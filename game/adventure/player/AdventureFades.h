#pragma once

#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Fades the screen to a colour, and back.
class AdventureFades final : public StoryPart, public RecordHandler<ScriptFadeInfo> {
public:
    // Whether the screen is fading, for the story or for anything else.
    static bool IsFading();

    void Execute(std::shared_ptr<const ScriptFadeInfo> fade) override;
    void End() override;
};

}
