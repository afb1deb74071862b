#pragma once

#include "engine/cameras/VirtualCamera.h"

namespace solvane {

// Cameras around whoever has fallen last. One that shows the winner beside him is chosen.
class BattleFinishCamera final : public Behaviour {
public:
    using Cameras = std::vector<Ref<VirtualCamera>>;
    struct Data {
        int id = 0;
        Cameras cameras;
    };

    // Set by the template; the default ones are for numbers without cameras of their own.
    Cameras default_cameras;
    std::vector<Data> datas;

    void EnableFinishCamera(int in_id, const SceneObject& in_root);
    void DisableFinishCamera();
    bool IsEnableCamera() const { return bool(enable_camera); }

protected:
    void OnCreate() override;

private:
    const Cameras& GetCameras(int in_id) const;
    Ref<VirtualCamera> enable_camera;
};

}
