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

// A clip that is played over the owner's animation, and an optional second clip that follows it.
struct PlayAnimParameter {
    std::string attack_st, attack_ed;
    // The group of animations with which victims react.
    int damage_anim_group_id = 0;
    float blend_in_normalized_time = 0.1f, blend_out_normalized_time = 0.1f;
    Curve anim_curve;
    // In seconds.
    float blend_out_time = 0.2f;
    bool no_blend_out = false;
};

// Runs one script of a skill: its steps one after another, and at the same time its timed sounds and a
// movement. When the skill ends, the changes that the steps have made are undone.
class SkillLayer final : public Object {
public:
    // Invalid entries of the script are logged and skipped.
    SkillLayer(ActiveSkill& in_skill, std::shared_ptr<const SkillScript> in_script);
    ~SkillLayer() override;

    // Called by the skill.
    void Enter();
    void Update();
    // No further step runs after this, but timed sounds are still played.
    void Finish();
    void Exit();
    bool is_finish() const { return is_finish_; }
    // Whether a later step creates an attack collider.
    bool WillStrike() const;

    // Assets that must be loaded before a battle.
    std::vector<PlayAnimParameter> GetBattleAnimDataList() const;
    std::vector<std::string> GetLoaSoundNameList() const;
    // Returns the name of the cue sheet that contains the script's first voice, or an empty string if the
    // script has no voice.
    std::string GetVoiceAddressableName() const;
    // Returns nothing if the script creates no attack collider.
    std::optional<AttackCollider::ColliderData> GetFirstColliderData() const;

    // The following members are for the steps; see SkillStep.h.

    class State;
    template <class T, class... Args> void AddState(Args&&... args) {
        AddState(Own<State>(new T(std::forward<Args>(args)...)));
    }

    const Ref<ActiveSkill> skill;
    PawnObject& owner() const;
    BattlePawnActionStateMachine& owner_state_machine() const;
    BattleController& owner_battle_contrller() const;

    // Registers a change that a step has made, and the callback that undoes it. The callback runs when the
    // skill ends, or earlier if a step of one of the skill's layers calls TakeBack.
    void AddChange(SkillStateType in_by, Callback<> in_take_back);
    bool HasChanged(SkillStateType in_by) const;
    void TakeBack(SkillStateType in_by);

    // Moves the owner until StopMove is called. The velocity is `in_param` (forward, right, up) times
    // `in_speed`, a curve over the seconds since this call.
    void StartMove(glm::vec3 in_param, Curve in_speed);
    void StopMove();
    // The target towards which the skill's script has turned the owner; may be null. StartMove moves the
    // owner faster while this target is far away.
    Ref<SceneObject> aim;
    // Plays the clips. After the last clip of the skill, the state machine's `battle_anim_end` is called.
    void PlayAnim(const PlayAnimParameter& in_parameter);
    void PlaySE(const SkillSEData& in_sound);
    void PlayVoice(const SkillSEData& in_sound);

    // Data of the script's steps, in their order. Collected when the layer is built.
    std::vector<AttackCollider::ColliderData> collider_list;
    std::vector<PlayAnimParameter> battle_anim_data_list;
    // The number of steps that play a clip.
    size_t anim_count = 0;
    std::vector<int> override_damage_animgroup_id_list;
    std::vector<SkillSEData> state_se_data_list, state_voice_data_list;
    // Sounds and voices that are played when the skill's clock reaches their `play_time`.
    std::vector<SkillSEData> se_data_list;
    // For taunts. One clip is chosen at random, and played with the voice and the effect of the same index.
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
    // The name of the step that is being added, for error messages.
    std::string step_name;
    std::vector<Own<State>> states;
    // `state_count` is the index of the state to run, and `current_state` the index of the state that has
    // been entered, if any. If the two differ, the state to run hasn't been entered yet.
    size_t state_count = 0;
    std::optional<size_t> current_state;
    bool is_finish_ = true;
    std::vector<Change> changes;
    std::optional<Move> move;
    // How many clips the layer still has to start in the current use of the skill.
    size_t anims_left = 0;
    bool is_anim_playing = false;
    // The sounds up to this time have been played.
    float se_time = 0;
};

}
}
