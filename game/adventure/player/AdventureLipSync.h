#pragma once

#include "game/adventure/player/StoryPart.h"

namespace solvane {

class AdventureCharacterFaceController;

// Lets the mouth of whoever speaks follow his message, and those who speak with him do the same.
class AdventureLipSync final : public StoryPart {
public:
    using Face = Ref<AdventureCharacterFaceController>;
    // None when nobody speaks, or nobody's face is seen.
    const Face& Speaker() const { return speaker; }

    void Begin(const AdventureScriptBlock& block) override;
    void PlayableUpdate(float in_delta_time) override;
    void EndScript() override;

protected:
    void OnRemove() override { EndScript(); }

private:
    Face FindFace(int character) const;
    void CopyMouth() const;

    Face speaker;
    std::vector<Face> copies;
    // What he has yet to say.
    std::string lipText;
};

}
