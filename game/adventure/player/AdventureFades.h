#pragma once

#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Fades the screen to a colour, and back.
class AdventureFades final : public StoryPart, public RecordHandler<ScriptFadeInfo> {
public:
    // Whether any fade is running, also one that the story hasn't begun.
    static bool IsFading();

    void Execute(std::shared_ptr<const ScriptFadeInfo> fade) override;
    void End() override;
};

}
