/*
 * Applies cut-in clips to their targets: animation and rim light on a character, blend shapes on a
 * face mesh, text on a label, and spring bones. Each method first casts the target to the type it
 * needs and does nothing if the cast fails. Begin and end methods work as pairs, so what a clip
 * changes at its start is cleared or set again at its end, while step methods compute their values
 * from the clip's time.
 */
#include "game/battle/skill/CutInClips.h"

#include "engine/animation/SpringBones.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Label.h"
#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/core/LocalizeManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/world/InsertAnim.h"
#include "game/world/PawnActionStateMachine.h"
#include "game/world/PawnObject.h"

namespace solvane::skill {

// Null if the target is no pawn or the pawn has no state machine; both callers then skip the
// animation.
static PawnActionStateMachine* MachineOf(const Ref<Object>& target) {
    const auto pawn = target.As<PawnObject>();
    return pawn ? pawn->state_machine.Get() : nullptr;
}

void CutinPlayAnimPlayableAsset::OnSequenceStart(const Ref<Object>& target) {
    if (auto* machine = MachineOf(target)) machine->insert_anim().PauseAnim(anim_clip.Get(), start_anim_time);
}

void CutinPlayAnimPlayableAsset::OnBegin(const Ref<Object>& target) {
    // Starts one frame after the pose that OnSequenceStart holds: from 0.2 with a frame of 0.02,
    // play begins at 0.22.
    if (auto* machine = MachineOf(target))
        machine->insert_anim().AnimPlay({.clip = anim_clip.Get(),
                                         .blend_in_normalized_time = blend_in_normalized_time,
                                         .blend_out_normalized_time = blend_out_normalized_time,
                                         .blend_out_time = blend_out_time,
                                         .blend_curve = anim_blend_curve,
                                         .start_anim_time = start_anim_time + Time::Delta(),
                                         .no_blend_out = no_blend_out,
                                         .get_normalized_time = false});
}

void SkillCutInFaceTimelineAsset::OnStep(const Ref<Object>& target, float time) {
    const auto face = target.As<SkinnedMeshRenderer>();
    if (!face) return;
    // Skips indices that this mesh lacks: with 10 shapes, -1 and 10 are ignored.
    for (const auto& shape : blend_shape_list)
        if (shape.index >= 0 && shape.index < face->BlendShapeCount())
            face->SetBlendShapeWeight(shape.index, shape.blend.At(time));
}

// Texts

void TextPlayableAsset::OnBegin(const Ref<Object>& target) {
    const auto label = target.As<Label>();
    if (!label) return;
    if (!localize_table.empty())
        label->text = LocalizeManager::instance()->GetLocalizedString(localize_table, localize_key);
    // Without a table, the label may still hold older text, so an empty label can't be the only
    // test.
    if (localize_table.empty() || label->text.empty()) label->text = message;
}

void TextPlayableAsset::OnStep(const Ref<Object>& target, float time) {
    const auto label = target.As<Label>();
    if (!label || time >= length) return;
    const float left = length - time;
    // Both divisors are above 0 here, as `left` is positive. With length 3, fade_start 0.5 and
    // fade_end 1, alpha is 0.5 at 0.25 and again at 2.5. If the fades overlap, the fade-in wins.
    if (time < fade_start)
        label->color.a = time / fade_start;
    else
        label->color.a = left < fade_end ? left / fade_end : 1;
}

void TextPlayableAsset::OnEnd(const Ref<Object>& target) {
    if (const auto label = target.As<Label>()) label->text.clear();
}

// Lights and hair

void CutinLimLightPlayableAsset::OnBegin(const Ref<Object>& target) {
    const auto pawn = target.As<PawnObject>();
    if (!pawn) return;
    const auto fighter = pawn->GetController<BattleController>();
    const BattleParameter* parameter = fighter ? fighter->GetBattleParameter() : nullptr;
    const auto style = parameter ? parameter->style_master_data : nullptr;
    // Remembers whether the light was changed, so that OnEnd removes it only then, and once. Style
    // type 0 stands in when the pawn has no battle parameter or style.
    is_change = pawn->ChangeLimLight(color_id, style ? style->style_type : 0);
}

void CutinLimLightPlayableAsset::OnEnd(const Ref<Object>& target) {
    const auto pawn = target.As<PawnObject>();
    if (pawn && std::exchange(is_change, false)) pawn->RemoveLimLightData(color_id);
}

void CutinSpringBoneActivePlayableAsset::SetUpdates(const Ref<Object>& target, bool is_automatic) {
    if (const auto bones = target.As<SpringBones>()) bones->SetEnabled(is_automatic);
}

}
