#pragma once

#include "engine/render/Camera.h"
#include "engine/render/PostProcessing.h"

namespace solvane {

// Applies a shader to the picture that the camera on this object has drawn.
class PostEffect final : public Behaviour {
public:
    // The code of a fragment shader, as PictureFilter expects it.
    std::string shader;

protected:
    void OnStart() override { Camera::AfterRender().Add(this, &PostEffect::Change); }

private:
    void Change(Camera& camera);
    std::unique_ptr<PictureFilter> mat;
};

}
