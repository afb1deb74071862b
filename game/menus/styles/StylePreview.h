#pragma once

#include "game/world/ModelStage.h"

namespace solvane {

// A style whom the player looks at in a menu, in the pose with which he joins a party. It stands on his
// stage.
class StylePreview final : public Behaviour {
public:
    // Follows his head at this distance above or below it; may be missing.
    Ref<SceneObject> _camera;
    float _fromHead = 0;

    void Show(int style_id, ModelGenerator::CostumeDatas costumes = {});
    // Above the ground; none while he isn't there.
    std::optional<float> HeadHeight() const;

protected:
    void OnCreate() override;

private:
    void Pose();

    Ref<ModelStage> stage_;
};

}
