#pragma once

#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Moves the story on without the player: to the next block, or to another script.
class AdventureAutoNext final : public StoryPart, public Carries<ScriptAutoNextDataList> {
public:
    // The player lets it: also blocks that would wait for him.
    bool autoNextText = false;

    void Begin(const AdventureScriptBlock& block) override { waited = 0; }
    void PlayableUpdate(float in_delta_time) override;
    void Execute(std::shared_ptr<const ScriptAutoNextDataList> next) override;

private:
    // How long a block stays once its text is there; none when it waits for the player.
    std::optional<float> WaitTime(const AdventureScriptBlock& block) const;
    Task<> GoOn(std::shared_ptr<const ScriptAutoNextDataList> next);

    // Since then.
    float waited = 0;
};

}
