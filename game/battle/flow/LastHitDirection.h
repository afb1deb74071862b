#pragma once

#include "game/battle/flow/IEventBattleEnd.h"

namespace solvane {

class FinishCameraCancelEvent;

// Shows the death of a boss, or of the last enemy: time nearly stands still while a camera turns around it.
// After a moment the player may skip the rest with any button.
class LastHitDirection final : public Object {
public:
    // It runs; the end of the battle waits for it.
    bool is_last_hit_direction = false;
    // Which camera shows the next one; skills choose it.
    int finish_camera_id = 0;

    // All of it, while the display is hidden. `show` runs once the camera stands.
    Task<> Stage(IEventBattleEnd::LastHit in_last_hit, Callback<> show = {});
    void FinishCameraCancel();

protected:
    void OnDestroyed() override;

private:
    Task<> FinishCameraChange(Ref<SceneObject> in_root, glm::vec3 in_fallen, std::stop_token stop);
    Task<> DelayFinishCameraCancel(std::stop_token stop);

    // Of the newest one, which ends those before.
    std::stop_source finish_camra_cancel_token;
    Ref<FinishCameraCancelEvent> finish_camera_cancel_event;
};

}
