#pragma once

#include "engine/audio/LipSync.h"
#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Plays the voices of a story, one at a time.
class AdventureVoices final : public StoryPart, public RecordHandler<ScriptVoiceInfo> {
public:
    // Set by the scene: moves the speaker's mouth.
    Ref<LipSync> VoiceDeformer;

    void Execute(std::shared_ptr<const ScriptVoiceInfo> voice) override;
    void Finish() override;
    bool IsBusy() const override { return !CheckEndVoice(); }
    bool CheckEndVoice() const;

private:
    void CharacterLipSync() const;
};

}
