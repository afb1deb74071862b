#pragma once

#include "game/world/ModelStage.h"

namespace solvane {

class CameraPicture;

// Shows a mark on the opponent's model if the player has beaten that opponent before. `_image` shows the
// model, and `_imageObject` is the mark.
class UnionDecisiveBattleMenuCharacterController final : public Behaviour {
public:
    Ref<ModelStage> _parent;
    Ref<CameraPicture> _image;
    Ref<SceneObject> _imageObject;

    void SetDestroyImage(bool isDestroy) { isDestroy_ = isDestroy; }

protected:
    void OnFrame() override;

private:
    bool isDestroy_ = false;
};

}
