#pragma once

#include "engine/cameras/VirtualCamera.h"

namespace solvane {

// Virtual cameras around the enemy that was defeated last. EnableFinishCamera chooses at random among those
// that also show the player's character well.
class BattleFinishCamera final : public Behaviour {
public:
    using Cameras = std::vector<Ref<VirtualCamera>>;
    struct Data {
        int id = 0;
        Cameras cameras;
    };

    // Set by the object's template in content/. `default_cameras` are for ids without an entry in `datas`.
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
