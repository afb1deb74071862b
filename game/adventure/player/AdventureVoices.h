#pragma once

#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Speaks the lines of a story, one at a time.
class AdventureVoices final : public StoryPart, public Carries<ScriptVoiceInfo> {
public:
    void Execute(std::shared_ptr<const ScriptVoiceInfo> voice) override;
    void Finish() override;
    bool IsBusy() const override { return !CheckEndVoice(); }
    bool CheckEndVoice() const;
};

}
