#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Graphic.h"

namespace solvane {

// Shows the party behind its menu, or only one of its members, from nearer.
class PartyMenuCamera final : public Behaviour {
public:
    Ref<Camera> _camera;
    // Shows what it sees.
    Ref<Image> _rawImage;
    // From where all of them are seen, and each of them.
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
    // What is seen of a screen of the usual height.
    float fieldOfView_ = 0;
};

}
