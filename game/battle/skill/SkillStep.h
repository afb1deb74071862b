#pragma once

#include "game/battle/skill/ActiveSkill.h"
#include "game/battle/skill/SkillLayer.h"
#include "game/battle/skill/SkillScript.h"

namespace solvane {

class BattleDataAssessor;

namespace skill {

// These macros define the kinds of steps in a skill's script, each in the file of its family, such as
// AttackSteps.cpp. SKILL_SETUP runs once, when a SkillLayer is built from the script. SKILL_STEP runs when
// the layer comes to the step. A kind has one or both:
//
//     SKILL_SETUP(AttackMissAnimSetting) { layer.skill->attack_miss_anim_name = param.addressable_name; }
//     SKILL_STEP(ClearHitListState) { layer.skill->hitbattle_controller_list.clear(); }
//
// For a step that takes time, write a subclass of SkillLayer::State. The step's SKILL_SETUP adds an object of
// this subclass to the layer. For an example, see the class Delay in MotionSteps.cpp.
#define SKILL_SETUP(Type) SKILL_CALL(Type, setup)
#define SKILL_STEP(Type) SKILL_CALL(Type, run)

struct StepKind {
    using Call = void (*)(SkillLayer& layer, const SkillScriptParam& param);
    Call setup = nullptr;
    // Runs the step. The skill then continues with the next step in the same frame.
    Call run = nullptr;

    // Returns the kind for `type`. Its `setup` and `run` are both null if the kind isn't implemented.
    static StepKind& Find(SkillStateType type);
};

#define SKILL_CALL(Type, call)                                                                               \
    static void Type##_##call(SkillLayer& layer, const SkillScriptParam& param);                             \
    static const bool Type##_has_##call = (StepKind::Find(SkillStateType::Type).call = &Type##_##call);      \
    static void Type##_##call(SkillLayer& layer, const SkillScriptParam& param)

// One step while it runs: from `Enter` until it calls `NextState`, or until the skill ends.
class SkillLayer::State : public Object {
public:
    // The script's name, the step's number and its kind.
    std::string DebugName() const override { return name; }

protected:
    virtual void Enter() = 0;
    virtual void Update() {}
    // Called however the step ends, also when the skill is interrupted.
    virtual void Exit() {}
    // Whether the step creates an attack collider.
    virtual bool IsStrike() const { return false; }

    SkillLayer& layer() const { return *owner_layer; }
    ActiveSkill& skill() const { return *owner_layer->skill; }
    // Lets the layer continue with the next step: in this frame if called by `Enter`, otherwise in the next
    // frame. Further calls have no effect.
    void NextState() { owner_layer->NextState(*this); }

private:
    friend class SkillLayer;
    Ref<SkillLayer> owner_layer;
    std::string name;
};

// Convert the parameters of a step into the structures that other code uses.
PlayAnimParameter AnimOf(const SkillScriptParam& param);
SkillSEData SoundOf(const SkillScriptParam& param, bool is_voice = false, bool is_loop = false);
AttachmentEffectParameter EffectOf(const SkillScriptParam& param);

// Returns the data for battles. Throws in scenes without a BattleManager.
BattleDataAssessor& BattleData();
// Converts `vector` into world space. `vector` is (forward, right, up) as seen by the pawn.
glm::vec3 FromAxesOf(const PawnObject& pawn, glm::vec3 vector);

// Starts to load an effect. Call this in a SKILL_SETUP: an effect that hasn't loaded in time isn't shown.
void LoadEffect(SkillLayer& layer, const std::string& name);
// Plays an effect on a bone. If the same effect is played on that bone again, its object is reused.
void PlayEffectOnBone(SkillLayer& layer, const AttachmentEffectParameter& effect);

}
}
