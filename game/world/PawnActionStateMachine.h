#pragma once

#include "engine/animation/Clip.h"
#include "engine/audio/CueSheet.h"
#include "game/world/FieldObject.h"
#include "game/world/InsertAnim.h"
#include "game/world/PawnActionState.h"
#include "game/world/PawnObject.h"

namespace solvane {

class Sound3DComponent;

// Runs a character's actions, one state at a time, and gives them what every action needs: the animator's
// parameters, clips that play over its motion, a target, and sounds.
class PawnActionStateMachine : public StateMachine<PawnObject> {
public:
    // Values that an action sets on the animator. Setting a value that has no animator parameter does
    // nothing.
    enum class AnimParameterKeyName {
        Idle,
        Walk,
        Run,
        Attack,
        Skill,
        Flinch,
        KnockBack,
        Down,
        DownLoop,
        GrappleDamage,
        Dead,
        Take,
        Check,
        Talk,
        Guard,
        GuardTrigger,
        Swoon,
        SwoonTrigger,
        Avoid,
        Battle,
        Skill_Charge,
        VelocityZ,
        GuardReactionTrigger,
        GuardReactionType
    };
    // Animator parameters that the states may set. For characters that another client controls, NetworkPawn
    // sets them.
    enum AnimPramUpdateFlags { None = 0, Speed = 1 };

    // A parameter of the animator, given by its key, its name or the hash of its name.
    struct AnimParameter {
        AnimParameter(AnimParameterKeyName id) : hash(GetAnimConditionName(id)) {}
        AnimParameter(const char* name) : hash(NameHash(name)) {}
        AnimParameter(uint32_t hash) : hash(hash) {}
        uint32_t hash;
    };

    explicit PawnActionStateMachine(PawnObject& pawn);
    ~PawnActionStateMachine() override;

    // Whether the animation of the current action has come to its end.
    bool is_anim_end = false;
    std::vector<Ref<Sound3DComponent>> sound_3d_component_list;
    // The sound source of the voice, at the character's neck. Null until it has loaded.
    Ref<Sound3DComponent> voice_component;
    float move_speed_buff = 1;
    // Where the character walks to while the player enters or leaves a field.
    glm::vec3 map_change_move_goal = {0, 0, 0};

    virtual void PlayableUpdate(float in_delta_time);
    void SetTargetObj(Ref<FieldObject> in_target_obj) { target_obj = std::move(in_target_obj); }
    const Ref<FieldObject>& GetTargetObj() const { return target_obj; }
    // Pause and resume all sounds except the voice.
    virtual void Pause();
    virtual void UnPause();
    // Called when the pawn is removed. Its sounds fade out within a second.
    virtual void OnDestroy();

    // Returns the hash of the parameter's name, or 0 for a key without a parameter. Without an animator, the
    // functions below do nothing or return 0.
    static uint32_t GetAnimConditionName(AnimParameterKeyName id);
    float GetAnimParameterFloat(AnimParameter parameter) const;
    bool GetAnimParameterBool(AnimParameter parameter) const { return GetAnimParameterFloat(parameter) != 0; }
    int GetAnimParameterInt(AnimParameter parameter) const { return int(GetAnimParameterFloat(parameter)); }
    void SetAnimParameterFloat(AnimParameter parameter, float in_value);
    // Does nothing if DelAnimPramUpdateFlag was called for `flag`, because NetworkPawn sets the parameter in
    // that case.
    void SetAnimParameterFloat(AnimPramUpdateFlags flag, AnimParameter parameter, float in_value) {
        if (IsAnimPramUpdateFlag(flag)) SetAnimParameterFloat(parameter, in_value);
    }
    void SetAnimParameterBool(AnimParameter parameter, bool in_value) {
        SetAnimParameterFloat(parameter, in_value);
    }
    void SetAnimParameterInt(AnimParameter parameter, int in_value) {
        SetAnimParameterFloat(parameter, float(in_value));
    }
    void SetAnimParameterTrigger(AnimParameter parameter) { SetAnimParameterFloat(parameter, 1); }
    void ResetAnimParameterTrigger(AnimParameter parameter) { SetAnimParameterFloat(parameter, 0); }
    void AddAnimPramUpdateFlag(int in_flag) { anim_param_update_flag |= in_flag; }
    void DelAnimPramUpdateFlag(int in_flag) { anim_param_update_flag &= ~in_flag; }
    bool IsAnimPramUpdateFlag(int in_flag) const { return (anim_param_update_flag & in_flag) == in_flag; }

    // These functions read the state of the animator's base layer.
    bool IsLocomotion() const;
    bool IsInTransition() const;
    // Progress of the animator's current state: 1 at the end of the clip, and more afterwards, even if the
    // clip isn't repeated. Always 0 for locomotion.
    float GetAnimNormalizedTime() const;

    // The object that plays single clips over the animator's own motion.
    InsertAnim& insert_anim() { return *insertAnim_; }
    const InsertAnim& insert_anim() const { return *insertAnim_; }

    // Plays a sound at a place, with the first free source. If several characters start the same cue in the
    // same frame, only the first is heard, unless the cue loops.
    void PlaySE(glm::vec3 in_pos, const std::shared_ptr<const CueSheet>& in_acb,
                const std::string& in_cue_name, float in_pitch = 0, float in_volume = 1,
                bool in_loop = false);
    void PlaySE(HumanBone in_bones, glm::vec3 in_offset, const std::shared_ptr<const CueSheet>& in_acb,
                const std::string& in_cue_name, float in_pitch = 0, float in_volume = 1,
                bool in_loop = false);
    // Plays a voice line. Ends the previous line if it is still playing. The line is silent if a character
    // nearby has started the same line in the same frame.
    void PlayVoice(const std::shared_ptr<const CueSheet>& in_acb, const std::string& in_cue_name,
                   float in_pitch, float in_volume);
    void StopVoice(int in_fade_milliseconds);
    bool IsPlayVoice() const;
    bool IsPlayVoice(const std::shared_ptr<const CueSheet>& in_acb, const std::string& in_cue_name) const;

private:
    Task<> LoadSounds();
    Ref<Sound3DComponent> MakeSound(SceneObject* parent) const;

    std::unique_ptr<InsertAnim> insertAnim_;
    Ref<FieldObject> target_obj;
    std::shared_ptr<const Template> sound_3d_component_handle;
    int anim_param_update_flag = Speed;
};

}
