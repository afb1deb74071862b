#include "game/battle/skill/CutInClips.h"

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "game/battle/pawn/InsertAnim.h"
#include "game/battle/pawn/PawnActionStateMachine.h"
#include "game/world/PawnObject.h"

namespace solvane::skill {

static PawnActionStateMachine* MachineOf(const Ref<Object>& target) {
    const auto pawn = target.As<PawnObject>();
    return pawn ? pawn->state_machine.Get() : nullptr;
}

void CutinPlayAnimPlayableAsset::OnSequenceStart(const Ref<Object>& target) {
    if (auto* machine = MachineOf(target)) machine->insert_anim().PauseAnim(anim_clip.Get(), start_anim_time);
}

void CutinPlayAnimPlayableAsset::OnBegin(const Ref<Object>& target) {
    if (auto* machine = MachineOf(target))
        machine->insert_anim().AnimPlay({.clip = anim_clip.Get(),
                                         .blend_in_normalized_time = blend_in_normalized_time,
                                         .blend_out_normalized_time = blend_out_normalized_time,
                                         .blend_out_time = blend_out_time,
                                         .blend_curve = anim_blend_curve,
                                         .start_anim_time = start_anim_time + Time::Delta(),
                                         .no_blend_out = no_blend_out});
}

void SkillCutInFaceTimelineAsset::OnStep(const Ref<Object>& target, float time) {
    const auto face = target.As<SkinnedMeshRenderer>();
    if (!face) return;
    for (const auto& shape : blend_shape_list)
        if (shape.index >= 0 && shape.index < face->BlendShapeCount())
            face->SetBlendShapeWeight(shape.index, shape.blend.At(time));
}

}
