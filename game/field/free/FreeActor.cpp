/*
 * Drives a character's face and body together, in one of two ways that the constructor settles. If
 * at least one act has a motion id, a MotionPlayer plays the motions; otherwise acts can swap the
 * Animator's controller. `last_motion` and `animator_controller` remember what was requested last,
 * and both `Play` and `StandStill` rely on them to decide whether something has to change.
 */
#include "game/field/free/FreeActor.h"

#include "engine/animation/Animator.h"
#include "game/world/FacialBlender.h"
#include "game/world/FacialDataList.h"

namespace solvane {

// `in_acts` must not be empty: `at(0)` throws without an idle act.
FreeActor::FreeActor(SceneObject& in_model, int in_chara_id, const Battle::BattleFaceEmotion& in_faces,
                     const std::vector<Act>& in_acts)
    : idle(in_acts.at(0)), _npcAnimator(in_model.Get<Animator>()) {
    std::vector<MotionPlayer::MotionInfo> motions;
    std::vector<int> faces;
    for (const Act& act : in_acts) {
        if (!act.motion.motion_id.empty()) motions.push_back(act.motion);
        faces.push_back(act.face);
    }
    _facialBlender = Make<FacialBlender>(in_model, in_faces.Find(in_chara_id).get(), faces);
    if (!motions.empty()) {
        constexpr float blend_out_normalized_time = 0.1f;
        _motionPlayer = Make<MotionPlayer>(_npcAnimator, blend_out_normalized_time);
        _motionPlayer->Load(motions, {this, &FreeActor::StandStill});
    }
    // Only the face starts here. The idle motion is left to the `StandStill` callback that was
    // passed to `Load`.
    _facialBlender->Play(idle.face);
}

void FreeActor::Update(float in_delta_time) {
    _facialBlender->Update(in_delta_time);
    if (!_motionPlayer) return;
    if (_npcAnimator) _npcAnimator->Evaluate(in_delta_time);
    _motionPlayer->Update(in_delta_time);
}

void FreeActor::Play(const Act& in_act) {
    _facialBlender->Play(in_act.face, 1);
    const auto& [use_type, motion_id] = in_act.motion;
    if (!_motionPlayer) {
        if (!in_act.controller.empty()) SetController(in_act.controller).Forget();
    } else if (!motion_id.empty() && motion_id != last_motion && use_type != MotionPlayer::UseType::Norm) {
        // An act with the same motion as the last one doesn't restart it. Once `StandStill` has
        // recorded the idle motion here, the same id can play again.
        last_motion = motion_id;
        // A looping motion gets no callback, so it stays until another act or `Idle` replaces it.
        if (use_type == MotionPlayer::UseType::StLp)
            _motionPlayer->PlayStartLoopWithBlend(motion_id);
        else
            _motionPlayer->PlayStartWithBlend(motion_id, {this, &FreeActor::StandStill});
    }
}

void FreeActor::Idle() {
    _facialBlender->Play(idle.face);
    StandStill();
}

void FreeActor::StandStill() {
    const std::string& motion = idle.motion.motion_id;
    if (!_motionPlayer) {
        // If no act has set a controller, the model keeps the one it came with.
        if (!animator_controller.empty())
            SetController(idle.controller.empty() ? "Pawn_Base_Animator" : idle.controller).Forget();
    } else if (!motion.empty() && last_motion != motion) {
        constexpr float blend_in_normalized_time = 0.1f;
        _motionPlayer->PlayStartLoop(blend_in_normalized_time, motion);
        last_motion = motion;
    }
}

Task<> FreeActor::SetController(std::string in_address) {
    // Record the address before waiting, so that `StandStill` sees the request even while the
    // controller is still loading.
    animator_controller = in_address;
    const auto loaded =
        co_await controllerRequest_.Await(LoadAsset<AnimatorController>(in_address).WhenLoaded());
    if (!loaded || !_npcAnimator) co_return;
    _npcAnimator->SetController(*loaded);
    co_await _npcAnimator->LoadClips();
}

}
