#pragma once

#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Moves the story on without the player: to the next block, or to another script.
class AdventureAutoNext final : public StoryPart, public Carries<ScriptAutoNextDataList> {
public:
    void Begin(const AdventureScriptBlock& block) override { waited = 0; }
    void PlayableUpdate(float in_delta_time) override;
    void Execute(std::shared_ptr<const ScriptAutoNextDataList> next) override { GoOn(next).Forget(); }

private:
    Task<> GoOn(std::shared_ptr<const ScriptAutoNextDataList> next);

    // Since the block came to rest.
    float waited = 0;
};

}
