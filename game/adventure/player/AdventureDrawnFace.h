#pragma once

#include "game/adventure/player/Adv2DFaceController.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Shows a 2D portrait of the speaker beside the message. The portrait stays until the story's script replaces
// or removes the face.
class AdventureDrawnFace final : public StoryPart {
public:
    // Set by the scene. The parent of the faces, visible while a character speaks.
    Ref<SceneObject> currentCharaBustUpRoot;

    void Begin(const AdventureScriptBlock& block) override;
    void PlayableUpdate(float in_delta_time) override;
    void Finish() override;
    void EndScript() override;

private:
    void ADV2DFace(const AdventureScriptBlock& block);
    // Creates each face only once, and keeps it until the scene ends.
    Ref<Adv2DFaceController> FaceOf(const std::string& key);

    std::map<std::string, Ref<Adv2DFaceController>> adv2dFacePrefabs;
    Ref<Adv2DFaceController> advance2dFaceController;
    // Seconds since the mouth last moved.
    float mouth_time = 0;
    std::string Adv2dFaceName = AdventureScriptBlock::NO_FACE;
};

}
