#pragma once

#include "game/world/ModelStage.h"

namespace solvane {

class CameraPicture;

// Lays a mark across whoever stands on a menu's stage and has been beaten before. The mark lies in the
// picture in which he is seen.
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
