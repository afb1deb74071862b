#pragma once

#include "game/world/MotionPlayer.h"

namespace solvane {

namespace Battle {
struct BattleFaceEmotion;
}
class FacialBlender;

// Plays the motions and facial expressions of a character that stands and talks in free mode.
class FreeActor final : public Object {
public:
    // A motion and a facial expression that begin at the same time.
    struct Act {
        // With an empty `motion_id`, the character's motion doesn't change.
        MotionPlayer::MotionInfo motion;
        int face = 0;
        // Animator controller, for characters without a MotionPlayer. It stays until an act sets another one,
        // or until `Idle`.
        std::string controller;
    };

    // `in_acts` must contain every act that will be played, because the motions are loaded now. The first act
    // is the idle act.
    FreeActor(SceneObject& in_model, int in_chara_id, const Battle::BattleFaceEmotion& in_faces,
              const std::vector<Act>& in_acts);
    void Update(float in_delta_time);
    void Play(const Act& in_act);
    void Idle();

private:
    // Plays the idle motion. The facial expression stays until the next act.
    void StandStill();
    Task<> SetController(std::string in_address);

    const Act idle;
    Ref<Animator> _npcAnimator;
    // Null if none of the constructor's `in_acts` has a motion.
    Own<MotionPlayer> _motionPlayer;
    Own<FacialBlender> _facialBlender;
    std::string last_motion, animator_controller;
    LatestRequest controllerRequest_;
};

}
