#pragma once

#include "game/world/MotionPlayer.h"

namespace solvane {

namespace Battle {
struct BattleFaceEmotion;
}
class FacialBlender;

// How a character of the free field moves and looks while he stands there and talks.
class FreeActor final : public Object {
public:
    struct Act {
        // Of a motion without a name nothing is seen.
        MotionPlayer::MotionInfo motion;
        int face = 0;
        // Of an animator for a character who has no motions; it stays until the next one.
        std::string controller;
    };

    // Every act that he will ever do; the first is what he does by himself.
    FreeActor(SceneObject& in_model, int in_chara_id, const Battle::BattleFaceEmotion& in_faces,
              const std::vector<Act>& in_acts);
    void Update(float in_delta_time);
    void Play(const Act& in_act);
    void Idle();

private:
    // The face stays until the next act.
    void StandStill();
    Task<> SetController(std::string in_address);

    const Act idle;
    Ref<Animator> _npcAnimator;
    // None without any motion.
    Own<MotionPlayer> _motionPlayer;
    Own<FacialBlender> _facialBlender;
    std::string last_motion, shown_controller;
    Latest controller_;
};

}
