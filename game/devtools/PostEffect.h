#pragma once

#include "engine/render/Camera.h"
#include "engine/render/Finish.h"

namespace solvane {

// Changes all that the camera beside it has drawn, as a shader says.
class PostEffect final : public Behaviour {
public:
    // A fragment shader; see PictureFilter.
    std::string shader;

protected:
    void OnStart() override { Camera::Ends().Add(this, &PostEffect::Change); }

private:
    void Change(Camera& camera);
    std::unique_ptr<PictureFilter> mat;
};

}
