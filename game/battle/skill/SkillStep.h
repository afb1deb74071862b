#pragma once

#include "game/battle/skill/ActiveSkill.h"
#include "game/battle/skill/SkillLayer.h"
#include "game/battle/skill/SkillScript.h"

namespace solvane {

class BattleDataAssessor;

namespace skill {

// A kind of step: what it does when a layer is built from its script, and what it does when the layer comes
// to it. It stands in the file of its family, under the name that scripts give it:
//
//     const StepKind clearHits(SkillStateType::ClearHitListState,
//                              {.run = [](SkillLayer& layer, auto& param) { … }});
//
// A step that takes time is a State which `build` adds; see Delay in MotionSteps.cpp.
struct StepCalls {
    using Call = void (*)(SkillLayer& layer, const SkillScriptParam& param);
    // Also what a script sets once for the whole skill.
    Call build = nullptr;
    // The layer goes on at once.
    Call run = nullptr;
};

struct StepKind {
    StepKind(SkillStateType type, StepCalls calls);
    // Empty when there is no such kind.
    static StepCalls Find(SkillStateType type);
};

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
    // The layer runs the next step in this frame, or in the next one when it isn't being updated. It is told
    // once; later it doesn't listen.
    void NextState() { owner_layer->NextState(*this); }

private:
    friend class SkillLayer;
    Ref<SkillLayer> owner_layer;
    std::string name;
};

// As `build`: adds a State that is told what the script says.
template <class T> void AddState(SkillLayer& layer, const SkillScriptParam& param) {
    layer.AddState<T>(param);
}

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
