/*
 * Runs a pawn's states and inserted animation, gives access to its Animator and plays its sounds.
 * The constructor starts LoadSounds without waiting for it, and until that task has made the
 * sources, requests for sounds are dropped. Effects use a pool of sources that grows on demand,
 * while voices share one source, so a new line cuts off the last. The state machines of all
 * characters share started_sounds, through which they drop or mute sounds that repeat within a
 * frame. OnDestroy fades out and gives up all sources.
 */
#include "game/world/PawnActionStateMachine.h"

#include "engine/core/RunLocal.h"
#include "engine/core/Time.h"
#include "game/world/Sound3DComponent.h"

namespace solvane {

// The sounds that all characters have started in the current frame. Several fighters often start the same
// sound in the same frame, which would be much too loud.
struct StartedSounds {
    struct Voice {
        // The names of the cue sheet and the cue.
        std::string sheet, cue;
        // Where the speaker's voice source was when the line started.
        glm::vec3 position;
    };
    int64_t frame = -1;
    // The cues of sound effects, except for loops.
    std::set<std::string> effects;
    // Only audible lines, as PlayVoice doesn't add muted ones.
    std::vector<Voice> voices;
};
static RunLocal<StartedSounds> started_sounds;

static StartedSounds& StartedInThisFrame() {
    // Nothing clears the record at the end of a frame. The first access in a new frame replaces it
    // with an empty one.
    if (started_sounds->frame != Time::Frame()) *started_sounds = {.frame = Time::Frame()};
    return *started_sounds;
}

// Whether a character within 3 metres has started the same voice line in this frame.
static bool IsHeardNearby(const StartedSounds::Voice& voice) {
    return std::ranges::any_of(StartedInThisFrame().voices, [&](const StartedSounds::Voice& other) {
        return other.sheet == voice.sheet && other.cue == voice.cue &&
               glm::distance(other.position, voice.position) < 3;
    });
}

PawnActionStateMachine::PawnActionStateMachine(PawnObject& pawn)
    : StateMachine(pawn), insertAnim_(std::make_unique<InsertAnim>()) {
    insertAnim_->Initialized("InsertAnim", pawn.GetAnimator());
    // Nobody awaits this task, so LoadSounds itself has to check whether the state machine was
    // destroyed meanwhile.
    LoadSounds().Forget();
}

PawnActionStateMachine::~PawnActionStateMachine() = default;

void PawnActionStateMachine::PlayableUpdate(float in_delta_time) {
    // Advance the inserted animation first, so that the states work with its progress in this
    // frame.
    insertAnim_->Update(in_delta_time);
    Update();
}

// Animator

uint32_t PawnActionStateMachine::GetAnimConditionName(AnimParameterKeyName id) {
    using Key = AnimParameterKeyName;
    // Idle, Walk and Run share one parameter, so a value set for one of them replaces that of the
    // others.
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
    // 0 means that the key has no parameter.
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
    // 0 can also mean that there is no Animator or that the pawn is in locomotion, so it doesn't
    // prove that an animation has just begun.
    return animator && !IsLocomotion() ? animator->GetState().normalizedTime : 0;
}

// Sounds

Task<> PawnActionStateMachine::LoadSounds() {
    auto loaded = co_await LoadAsset<Template>("Sound3DComponent").WhenLoaded();
    if (IsDestroyed()) co_return;
    sound_3d_component_handle = loaded;
    sound_3d_component_list.push_back(MakeSound(nullptr));
    // If the pawn has no such bone, MakeSound gets null and puts the voice source into the scene,
    // where it doesn't follow the character.
    voice_component = MakeSound(context().GetBoneTransform(HumanBone::Neck));
    voice_component->SetPos(voice_component->transform().Position());
    co_await NextFrame();
    // OnDestroy may have cleared voice_component during the wait.
    if (voice_component) voice_component->AttachFader();
}

// The template must have loaded, as the handle isn't checked here. A source with a parent moves
// along with it; one without stays where SetPos puts it.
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
    // If three fighters start the same cue in one frame, only the first is heard, however far
    // apart they are. The key is the cue's name without its sheet. Loops are neither checked nor
    // recorded.
    if (!in_loop && !StartedInThisFrame().effects.insert(in_cue_name).second) return;
    auto free = std::ranges::find_if(sound_3d_component_list,
                                     [](auto& source) { return source && !source->IsPlay(); });
    // All sources are busy or gone, so add one. Inserting can invalidate `free`, hence the new
    // iterator.
    if (free == sound_3d_component_list.end())
        free = sound_3d_component_list.insert(free, MakeSound(nullptr));
    (*free)->SetPos(in_pos);
    (*free)->Play(in_acb, in_cue_name, in_pitch, in_volume, in_loop);
}

void PawnActionStateMachine::PlaySE(HumanBone in_bones, glm::vec3 in_offset,
                                    const std::shared_ptr<const CueSheet>& in_acb,
                                    const std::string& in_cue_name, float in_pitch, float in_volume,
                                    bool in_loop) {
    // The offset is along the world's axes: (0, 1, 0) is above the bone however it is turned. The
    // position is read once, so the sound doesn't follow the bone. Without the bone, nothing
    // plays.
    if (SceneObject* bone = context().GetBoneTransform(in_bones))
        PlaySE(bone->transform.Position() + in_offset, in_acb, in_cue_name, in_pitch, in_volume, in_loop);
}

void PawnActionStateMachine::PlayVoice(const std::shared_ptr<const CueSheet>& in_acb,
                                       const std::string& in_cue_name, float in_pitch, float in_volume) {
    if (!in_acb || !in_acb->IsLoaded() || !voice_component) return;
    if (voice_component->IsPlay()) voice_component->Stop(0);
    StartedSounds::Voice voice = {in_acb->name, in_cue_name, voice_component->transform().Position()};
    // Play a repeated line silently instead of dropping it, because states wait for the end of the voice.
    const float volume = IsHeardNearby(voice) ? 0 : in_volume;
    // For speakers at 0, 2 and 4 metres who start the same line in this order, the second is muted
    // by the first. The third is heard, because it is 4 metres from the first and the muted second
    // isn't recorded.
    if (volume > 0) StartedInThisFrame().voices.push_back(std::move(voice));
    voice_component->Play(in_acb, in_cue_name, in_pitch, volume, false);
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
    // The voice source isn't in this list, so a spoken line continues during the pause.
    for (auto& sound : sound_3d_component_list)
        if (sound) sound->Pause();
}

void PawnActionStateMachine::UnPause() {
    for (auto& sound : sound_3d_component_list)
        if (sound) sound->UnPause();
}

void PawnActionStateMachine::OnDestroy() {
    // Empty the members first, so that later calls find no source to play or stop. The voice
    // source is null if loading hasn't finished.
    auto sounds = std::exchange(sound_3d_component_list, {});
    sounds.push_back(std::exchange(voice_component, nullptr));
    for (auto& sound : sounds) {
        if (!sound) continue;
        // The field may remove a character while its last sounds are still heard.
        sound->AttachFader();
        // Ask for a fade of one second, as the time is in milliseconds.
        sound->Stop(1000);
        SceneObject::Remove(&sound->object());
    }
    // Without the template, PlaySE returns at once and can't make new sources after this cleanup.
    sound_3d_component_handle = nullptr;
}

}
