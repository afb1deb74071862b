#pragma once

#include "game/world/ModelStage.h"

namespace solvane {

// Shows a style in a menu, in the pose for joining a party. Its object needs a ModelStage.
class StylePreview final : public Behaviour {
public:
    // Keeps the height of the model's head plus `_fromHead`; may be missing.
    Ref<SceneObject> _camera;
    float _fromHead = 0;

    void Show(int style_id, ModelGenerator::CostumeDatas costumes = {});
    // Height of the head above the ground; nullopt while there is no model.
    std::optional<float> HeadHeight() const;

protected:
    void OnCreate() override;

private:
    void Pose();

    Ref<ModelStage> stage_;
};

}
