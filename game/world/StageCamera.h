#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Graphic.h"

namespace solvane {

// Shows what its camera sees in a picture on the screen: whoever stands on a ModelStage, beside a menu.
class StageCamera final : public Behaviour {
public:
    Ref<Camera> _camera;
    Ref<Image> _picture;

protected:
    void OnFrame() override;
};

}
