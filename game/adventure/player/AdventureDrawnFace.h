#pragma once

#include "game/adventure/player/Adv2DFaceController.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// The drawn faces of those who speak without being on the stage. One stays until a block names another.
class AdventureDrawnFace final : public StoryPart {
public:
    // Set by the scene: where they are seen, while somebody speaks.
    Ref<SceneObject> currentCharaBustUpRoot;

    void Begin(const AdventureScriptBlock& block) override;
    void PlayableUpdate(float in_delta_time) override;
    void Finish() override;
    void EndScript() override;

private:
    void ADV2DFace(const AdventureScriptBlock& block);
    // Each is made once, and kept as long as the scene.
    Ref<Adv2DFaceController> FaceOf(const std::string& key);

    std::map<std::string, Ref<Adv2DFaceController>> adv2dFacePrefabs;
    Ref<Adv2DFaceController> advance2dFaceController;
    // Since its mouth has moved.
    float mouth_time = 0;
    std::string Adv2dFaceName = AdventureScriptBlock::NO_FACE;
};

}
