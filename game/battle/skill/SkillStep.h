#pragma once

#include "game/battle/skill/ActiveSkill.h"
#include "game/battle/skill/SkillLayer.h"
#include "game/battle/skill/SkillScript.h"

namespace solvane {

class BattleDataAssessor;

namespace skill {

// A kind of step stands in the file of its family, under the name that scripts give it. It says what happens
// when a layer comes to the step, what happens once, when a layer is built from its script, or both:
//
//     SKILL_SETUP(AttackMissAnimSetting) { layer.skill->attack_miss_anim_name = param.addressable_name; }
//     SKILL_STEP(ClearHitListState) { layer.skill->hitbattle_controller_list.clear(); }
//
// A step that takes time is a State which its setup adds; see DelayState in MotionSteps.cpp.
#define SKILL_SETUP(Type) SKILL_CALL(Type, setup)
#define SKILL_STEP(Type) SKILL_CALL(Type, run)

struct StepKind {
    using Call = void (*)(SkillLayer& layer, const SkillScriptParam& param);
    Call setup = nullptr;
    // The layer goes on at once.
    Call run = nullptr;

    // Without any calls when there is no such kind.
    static StepKind& Find(SkillStateType type);
};

#define SKILL_CALL(Type, call)                                                                               \
    static void Type##_##call(SkillLayer& layer, const SkillScriptParam& param);                             \
    static const bool Type##_has_##call = (StepKind::Find(SkillStateType::Type).call = &Type##_##call);      \
    static void Type##_##call(SkillLayer& layer, const SkillScriptParam& param)

// One step while it runs: from `Enter` until it calls `NextState`, or until the skill is left.
class SkillLayer::State : public Object {
public:
    // Its script, the place in it and its kind.
    std::string DebugName() const override { return name; }

protected:
    virtual void Enter() = 0;
    virtual void Update() {}
    // Whichever way it ends.
    virtual void Exit() {}

    SkillLayer& layer() const { return *owner_layer; }
    ActiveSkill& skill() const { return *owner_layer->skill; }
    // The layer runs the next step: in this frame when this one has just begun, else in the next. It is told
    // once; later it doesn't listen.
    void NextState() { owner_layer->NextState(*this); }

private:
    friend class SkillLayer;
    Ref<SkillLayer> owner_layer;
    std::string name;
};

// What the script says, as others take it.
PlayAnimParameter AnimOf(const SkillScriptParam& param);
SkillSEData SoundOf(const SkillScriptParam& param, bool is_voice = false, bool is_loop = false);
AttachmentEffectParameter EffectOf(const SkillScriptParam& param);

// Throws outside of battle scenes.
BattleDataAssessor& BattleData();
// A vector of forward, right and up.
glm::vec3 InAxesOf(const PawnObject& pawn, glm::vec3 vector);

// Effects have to be loaded when the layer is built. One that isn't there yet doesn't show.
void LoadEffect(SkillLayer& layer, const std::string& name);
// The same bone and effect show the same object again.
void PlayEffectOnBone(SkillLayer& layer, const AttachmentEffectParameter& effect);

}
}
