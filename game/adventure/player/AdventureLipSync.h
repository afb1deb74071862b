#pragma once

#include "game/adventure/player/StoryPart.h"

namespace solvane {

class AdventureCharacterFaceController;

// Moves the speaker's mouth with the message, and the mouths of characters who say the same line.
class AdventureLipSync final : public StoryPart {
public:
    using Face = Ref<AdventureCharacterFaceController>;
    // The face of the character that speaks. `Face` is a Ref, which is null if no character speaks or if the
    // speaker has no face in the scene.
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
    // The message's text in katakana. Given to the speaker's face when the delay before the message is over.
    std::string lipText;
};

}
