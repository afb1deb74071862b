#pragma once

#include "game/battle/flow/IEventBattleEnd.h"

namespace solvane {

class FinishCameraCancelEvent;

// Shows the death of a boss or of the last enemy, with a finish camera and in slow motion. After a moment the
// player may skip the rest with any button.
class LastHitDirection final : public Object {
public:
    // Whether a death is being shown in slow motion.
    bool is_last_hit_direction = false;
    // Selects the group of finish cameras that will show the next death. Set by skills.
    int finish_camera_id = 0;

    // Shows the death of the fighter `in_last_hit.dead_battle_controller`, with the HUD hidden. Calls `show`
    // as soon as the finish camera has been switched on.
    Task<> Stage(IEventBattleEnd::LastHit in_last_hit, Callback<> show = {});
    void FinishCameraCancel();

protected:
    void OnDestroyed() override;

private:
    Task<> FinishCameraChange(Ref<SceneObject> in_root, glm::vec3 in_fallen, std::stop_token stop);
    Task<> DelayFinishCameraCancel(std::stop_token stop);

    // Ends the finish camera and the slow motion early: when the player skips them, or when the death of
    // another enemy is shown.
    std::stop_source finish_camra_cancel_token;
    Ref<FinishCameraCancelEvent> finish_camera_cancel_event;
};

}
