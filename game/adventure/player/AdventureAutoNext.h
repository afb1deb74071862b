#pragma once

#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Continues the story without a tap of the player: with the next block, or with another script.
class AdventureAutoNext final : public StoryPart, public RecordHandler<ScriptAutoNextDataList> {
public:
    // Auto mode, which the player switches on: blocks that would wait for a tap continue by themselves too.
    bool autoNextText = false;

    void Begin(const AdventureScriptBlock& block) override { waited_seconds = 0; }
    void PlayableUpdate(float in_delta_time) override;
    void Execute(std::shared_ptr<const ScriptAutoNextDataList> next) override;

private:
    // Seconds that a block stays once its text is typed. Empty if the block waits for a tap.
    std::optional<float> WaitTime(const AdventureScriptBlock& block) const;
    Task<> StartNextScript(std::shared_ptr<const ScriptAutoNextDataList> next);

    float waited_seconds = 0;
};

}
