#pragma once

#include "game/world/ModelStage.h"

namespace solvane {

// Shows a style in a menu. The character takes the pose for joining a party. Needs a ModelStage on the same
// object.
class StylePreview final : public Behaviour {
public:
    // The camera stays `_fromHead` metres higher than the model's head. May be null.
    Ref<SceneObject> _camera;
    float _fromHead = 0;

    void Show(int style_id, ModelGenerator::CostumeDatas costumes = {});
    // Returns the height of the head above the ground, or nullopt while there is no model.
    std::optional<float> HeadHeight() const;

protected:
    void OnCreate() override;

private:
    void Pose();

    Ref<ModelStage> stage_;
};

}
