#include "game/world/PawnActionStateMachine.h"

#include "engine/core/RunLocal.h"
#include "engine/core/Time.h"
#include "game/world/Sound3DComponent.h"

namespace solvane {

// The sound cues, except for loops, that any character has started in the current frame. PlaySE doesn't start
// the same cue twice in a frame.
struct StartedCues {
    int64_t frame = -1;
    std::set<std::string> names;
};
static RunLocal<StartedCues> started_cues;

PawnActionStateMachine::PawnActionStateMachine(PawnObject& pawn)
    : StateMachine(pawn), insertAnim_(std::make_unique<InsertAnim>()) {
    insertAnim_->Initialized("InsertAnim", pawn.GetAnimator());
    LoadSounds().Forget();
}

PawnActionStateMachine::~PawnActionStateMachine() = default;

void PawnActionStateMachine::PlayableUpdate(float in_delta_time) {
    insertAnim_->Update(in_delta_time);
    Update();
}

// Animator

uint32_t PawnActionStateMachine::GetAnimConditionName(AnimParameterKeyName id) {
    using Key = AnimParameterKeyName;
    static const std::map<Key, uint32_t> anim_conditions = {
        {Key::Idle, NameHash("Speed")},
        {Key::Walk, NameHash("Speed")},
        {Key::Run, NameHash("Speed")},
        {Key::Down, NameHash("Down")},
        {Key::DownLoop, NameHash("DownLoop")},
        {Key::Dead, NameHash("Dead")},
        {Key::Guard, NameHash("Guard")},
        {Key::GuardTrigger, NameHash("GuardTrigger")},
        {Key::Swoon, NameHash("Swoon")},
        {Key::SwoonTrigger, NameHash("SwoonTrigger")},
        {Key::Avoid, NameHash("Avoid")},
        {Key::Battle, NameHash("Battle")},
        {Key::Skill_Charge, NameHash("Skill_Charge")},
        {Key::VelocityZ, NameHash("VelocityZ")},
        {Key::GuardReactionTrigger, NameHash("GuardReactionTrigger")},
        {Key::GuardReactionType, NameHash("GuardReactionType")}};
    auto found = anim_conditions.find(id);
    return found != anim_conditions.end() ? found->second : 0;
}

float PawnActionStateMachine::GetAnimParameterFloat(AnimParameter parameter) const {
    auto animator = context().GetAnimator();
    return animator ? animator->GetFloat(parameter.hash) : 0;
}

void PawnActionStateMachine::SetAnimParameterFloat(AnimParameter parameter, float in_value) {
    if (auto animator = context().GetAnimator()) animator->SetFloat(parameter.hash, in_value);
}

bool PawnActionStateMachine::IsLocomotion() const {
    static const uint32_t locomotion = NameHash("Locomotion");
    auto animator = context().GetAnimator();
    return animator && animator->GetState().nameHash == locomotion;
}

bool PawnActionStateMachine::IsInTransition() const {
    auto animator = context().GetAnimator();
    return animator && animator->IsInTransition();
}

float PawnActionStateMachine::GetAnimNormalizedTime() const {
    auto animator = context().GetAnimator();
    return animator && !IsLocomotion() ? animator->GetState().normalizedTime : 0;
}

// Sounds

Task<> PawnActionStateMachine::LoadSounds() {
    auto loaded = co_await LoadAsset<Template>("Sound3DComponent").WhenLoaded();
    if (IsDestroyed()) co_return;
    sound_3d_component_handle = loaded;
    sound_3d_component_list.push_back(MakeSound(nullptr));
    voice_component = MakeSound(context().GetBoneTransform(HumanBone::Neck));
    voice_component->SetPos(voice_component->transform().Position());
    co_await NextFrame();
    if (voice_component) voice_component->AttachFader();
}

Ref<Sound3DComponent> PawnActionStateMachine::MakeSound(SceneObject* parent) const {
    SceneObject& made = parent ? sound_3d_component_handle->Instantiate(*parent)
                               : sound_3d_component_handle->Instantiate(*context().object().scene());
    return &made.GetRequired<Sound3DComponent>();
}

void PawnActionStateMachine::PlaySE(glm::vec3 in_pos, const std::shared_ptr<const CueSheet>& in_acb,
                                    const std::string& in_cue_name, float in_pitch, float in_volume,
                                    bool in_loop) {
    // Sounds that start before the sources have loaded are dropped.
    if (!sound_3d_component_handle) return;
    // Play each cue only once per frame. Several fighters often start the same cue in the same frame, which
    // would be much too loud.
    if (!in_loop) {
        if (std::exchange(started_cues->frame, Time::Frame()) != Time::Frame()) started_cues->names.clear();
        if (!started_cues->names.insert(in_cue_name).second) return;
    }
    auto free = std::ranges::find_if(sound_3d_component_list,
                                     [](auto& source) { return source && !source->IsPlay(); });
    if (free == sound_3d_component_list.end())
        free = sound_3d_component_list.insert(free, MakeSound(nullptr));
    (*free)->SetPos(in_pos);
    (*free)->Play(in_acb, in_cue_name, in_pitch, in_volume, in_loop);
}

void PawnActionStateMachine::PlaySE(HumanBone in_bones, glm::vec3 in_offset,
                                    const std::shared_ptr<const CueSheet>& in_acb,
                                    const std::string& in_cue_name, float in_pitch, float in_volume,
                                    bool in_loop) {
    if (SceneObject* bone = context().GetBoneTransform(in_bones))
        PlaySE(bone->transform.Position() + in_offset, in_acb, in_cue_name, in_pitch, in_volume, in_loop);
}

void PawnActionStateMachine::PlayVoice(const std::shared_ptr<const CueSheet>& in_acb,
                                       const std::string& in_cue_name, float in_pitch, float in_volume) {
    if (!in_acb || !in_acb->IsLoaded() || !voice_component) return;
    if (voice_component->IsPlay()) voice_component->Stop(0);
    voice_component->Play(in_acb, in_cue_name, in_pitch, in_volume, false);
}

void PawnActionStateMachine::StopVoice(int in_fade_milliseconds) {
    if (voice_component) voice_component->Stop(in_fade_milliseconds);
}

bool PawnActionStateMachine::IsPlayVoice() const { return voice_component && voice_component->IsPlay(); }

bool PawnActionStateMachine::IsPlayVoice(const std::shared_ptr<const CueSheet>& in_acb,
                                         const std::string& in_cue_name) const {
    return voice_component && voice_component->IsPlay(in_acb, in_cue_name);
}

void PawnActionStateMachine::Pause() {
    for (auto& sound : sound_3d_component_list)
        if (sound) sound->Pause();
}

void PawnActionStateMachine::UnPause() {
    for (auto& sound : sound_3d_component_list)
        if (sound) sound->UnPause();
}

void PawnActionStateMachine::OnDestroy() {
    for (auto& sound : std::exchange(sound_3d_component_list, {}))
        if (sound) SceneObject::Remove(&sound->object());
    if (voice_component) SceneObject::Remove(&voice_component->object());
    voice_component = nullptr;
    sound_3d_component_handle = nullptr;
}

}
