#pragma once

#include "game/battle/pawn/AttackCollider.h"
#include "game/battle/skill/SkillRecords.h"

namespace solvane {

class BattleController;
class BattlePawnActionStateMachine;
class PawnObject;

namespace skill {

class ActiveSkill;
enum class SkillStateType : int;
struct SkillScript;
struct SkillScriptParam;

// A clip over the owner's motion, and one that may follow it.
struct PlayAnimParameter {
    std::string attack_st, attack_ed;
    // How those it hits move.
    int damage_anim_group_id = 0;
    float blend_in_normalized_time = 0.1f, blend_out_normalized_time = 0.1f;
    Curve anim_curve;
    // In seconds.
    float blend_out_time = 0.2f;
    bool no_blend_out = false;
};

// One script of a skill: its steps, which run one after another, and what goes on beside them, such as timed
// sounds and a movement. What the steps have changed is taken back when the skill is left.
class SkillLayer final : public Object {
public:
    // An entry of the script that makes no sense is logged and left out.
    SkillLayer(ActiveSkill& in_skill, std::shared_ptr<const SkillScript> in_script);
    ~SkillLayer() override;

    // For the skill, which steps it.
    void Enter();
    void Update();
    // No further step runs; timed sounds go on.
    void Finish();
    void Exit();
    bool is_finish() const { return is_finish_; }

    // What has to be loaded before a battle; the first voice is the character's.
    std::vector<PlayAnimParameter> GetBattleAnimDataList() const;
    std::vector<std::string> GetLoaSoundNameList() const;
    std::string GetVoiceAddressableName() const;
    // None for a script that doesn't hit.
    std::optional<AttackCollider::ColliderData> GetFirstColliderData() const;

    // The rest is for the steps; see SkillStep.h.

    class State;
    template <class T, class... Args> void AddState(Args&&... args) {
        AddState(Own<State>(new T(std::forward<Args>(args)...)));
    }

    const Ref<ActiveSkill> skill;
    PawnObject& owner() const;
    BattlePawnActionStateMachine& owner_state_machine() const;
    BattleController& owner_battle_contrller() const;

    // Something that a step did to the world, and how to take it back when the skill is left. A later step of
    // any of the skill's layers may do so earlier.
    void Changed(SkillStateType in_by, Callback<> in_take_back);
    bool HasChanged(SkillStateType in_by) const;
    void TakeBack(SkillStateType in_by);

    // Forward, right and up, at a speed over time, until it is stopped.
    void StartMove(glm::vec3 in_param, Curve in_speed);
    void StopMove();
    // Whom the owner has turned to, in this run: he moves as fast as it takes to reach him.
    Ref<SceneObject> aim;
    // The owner's action hears of the end of the script's last clip.
    void PlayAnim(const PlayAnimParameter& in_parameter);
    void PlaySE(const SkillSEData& in_sound);
    void PlayVoice(const SkillSEData& in_sound);

    // What the script holds, in its order.
    std::vector<AttackCollider::ColliderData> collider_list;
    std::vector<PlayAnimParameter> battle_anim_data_list;
    // Of the steps that play a clip.
    size_t anim_count = 0;
    std::vector<int> override_damage_animgroup_id_list;
    std::vector<SkillSEData> state_se_data_list, state_voice_data_list;
    // Each sounds when the skill's clock reaches its time.
    std::vector<SkillSEData> se_data_list;
    // For goads, of which one is drawn, with the voice and the effect of the same place.
    std::vector<PlayAnimParameter> gord_anim_data_list;
    std::vector<SkillSEData> gord_voice_data_list;
    std::vector<AttachmentEffectParameter> gord_effect_data_list;

protected:
    void OnDestroyed() override { Exit(); }

private:
    struct Change {
        SkillStateType by;
        Callback<> take_back;
    };
    struct Move {
        glm::vec3 param;
        Curve speed;
        float current_move_time = 0;
    };

    void AddStep(SkillStateType type, const SkillScriptParam& param);
    void AddState(Own<State> state);
    void RunStates();
    void Call(void (State::*part)());
    void NextState(const State& ended);
    void LeaveState();
    static void TakeBack(const std::vector<Change>& changes);
    void PlayClip(const std::string& name, const PlayAnimParameter& how, Callback<> end);
    void ClipEnd();
    void EndAnim();
    void MoveUpdate();
    void SEAction();
    std::vector<SkillSEData> Sounds() const;

    std::shared_ptr<const SkillScript> script;
    // While the layer is built: what errors call the step.
    std::string step_name;
    std::vector<Own<State>> states;
    // The step that was asked for last, and the one that runs; none outside of a run.
    size_t state_count = 0;
    std::optional<size_t> current_state;
    bool is_finish_ = true;
    std::vector<Change> changes;
    std::optional<Move> move;
    // Of those that have not come yet in this run.
    size_t anims_left = 0;
    bool is_anim_playing = false;
    // Sounds up to this time have been heard.
    float se_time = 0;
};

}
}
