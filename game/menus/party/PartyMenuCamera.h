#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Graphic.h"

namespace solvane {

// The camera for the characters in the party menu. It shows the whole party, or one member at close range.
class PartyMenuCamera final : public Behaviour {
public:
    Ref<Camera> _camera;
    // Shows the camera's picture.
    Ref<Image> _rawImage;
    // Camera positions for the whole party, and for each member.
    Ref<SceneObject> _mainVirtualCamera;
    std::vector<Ref<SceneObject>> _charaVirtualCameras;
    float _blendTime = 0.5f;

    void ZoomInCamera(int member_index) { Go(_charaVirtualCameras.at(size_t(member_index))); }
    void ZoomOutCamera() { Go(_mainVirtualCamera); }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void Go(const Ref<SceneObject>& place);
    void FitToScreen();

    Ref<SceneObject> place_;
    glm::vec3 from_ = {0, 0, 0};
    float time_ = 0;
    // The vertical field of view in degrees while `_rawImage` is 1080 canvas units high. FitToScreen
    // calculates the field of view for other heights.
    float fieldOfView_ = 0;
};

}
