#pragma once

#include "game/adventure/player/StoryPart.h"

namespace solvane {

class AdventureCharacterFaceController;

// Lets the mouth of whoever speaks follow his message, and those who speak with him do the same.
class AdventureLipSync final : public StoryPart {
public:
    void Begin(const AdventureScriptBlock& block) override;
    void PlayableUpdate(float in_delta_time) override;
    void EndScript() override;

protected:
    void OnRemove() override { EndScript(); }

private:
    using Face = Ref<AdventureCharacterFaceController>;
    Face FindFace(int character);

    Face speaker;
    std::vector<Face> copies;
    // Those of the field have such a face for the story only.
    std::vector<Face> borrowed;
};

}
