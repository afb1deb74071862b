/*
 * Gives a battle character its voice, face, cut-in pictures, attack sign and charge effects.
 * `battle_action_data` supplies the voice cues and the idle face, and the code treats it as
 * optional. SetVoiceData has to find a cue sheet before IsPlayVoice can report a voice.
 * SetCharacterFacialData likewise has to load the faces before GetFacialDataList, on which the
 * other face methods rely, can find one. Missing data leads to null, 0 or no action here, not to
 * an error.
 */
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/ui/AttackSignUI.h"
#include "game/world/Sound3DComponent.h"

namespace solvane {

// Voices

const BattleReactionVoiceData*
BattlePawnActionStateMachine::GetBattleReactionVoiceData(BattleReactionVoiceType in_type) const {
    if (!battle_action_data) return nullptr;
    const BattleActionData& data = *battle_action_data;
    // Turns a voice that may be unset into a pointer that may be null. The pointer doesn't own the
    // voice, so it must not be kept longer than the data it was taken from.
    const auto known = [](const auto& voice) { return voice ? &*voice : nullptr; };
    switch (in_type) {
    case BattleReactionVoiceType::Battle_Start:
        return known(data.battle_start_voice);
    case BattleReactionVoiceType::Change:
        return known(data.change_voice);
    case BattleReactionVoiceType::Buff:
        return known(data.power_up_voice);
    case BattleReactionVoiceType::Pinch:
        return known(data.pinch_voice);
    case BattleReactionVoiceType::Goad:
        return known(data.goad_voice);
    case BattleReactionVoiceType::Run_Away:
        return known(data.run_away_voice);
    case BattleReactionVoiceType::Dead:
        return known(data.dead_voice);
    default:
        return nullptr;
    }
}

void BattlePawnActionStateMachine::PlayVoice(const std::shared_ptr<const CueSheet>& in_acb,
                                             BattleReactionVoiceType in_type) {
    // A reaction without a voice is skipped silently. The pitch is fixed at 0, and only the cue
    // and the volume come from the data.
    if (const auto* voice = GetBattleReactionVoiceData(in_type))
        PlayVoice(in_acb, voice->cue_name, 0, voice->volume);
}

void BattlePawnActionStateMachine::PlayVoice(const std::string& in_cue_name, float in_pitch,
                                             float in_volume) {
    PlayVoice(battle_voice_acb, in_cue_name, in_pitch, in_volume);
}

void BattlePawnActionStateMachine::PlayVoice(const std::string& in_acb_addressable_name,
                                             const std::string& in_cue_name, float in_pitch,
                                             float in_volume) {
    auto sheet = battle_voice_acb;
    // The sheet found by name is used for this call only and isn't stored in `battle_voice_acb`.
    // Once the character has its own sheet, `in_acb_addressable_name` has no effect.
    if (!sheet) sheet = BattleManager::instance()->battle_data_assessor->GetAcbFile(in_acb_addressable_name);
    PlayVoice(sheet, in_cue_name, in_pitch, in_volume);
}

void BattlePawnActionStateMachine::StopVoice(bool is_fade_out) {
    // The base class takes a time where this method takes a flag. The time is 0 without a
    // fade-out, and also if there is no action data to read it from.
    PawnActionStateMachine::StopVoice(
        is_fade_out && battle_action_data ? battle_action_data->voice_fade_out_time : 0);
}

bool BattlePawnActionStateMachine::IsPlayVoice(BattleReactionVoiceType in_type) const {
    const auto* voice = GetBattleReactionVoiceData(in_type);
    return voice && battle_voice_acb && IsPlayVoice(battle_voice_acb, voice->cue_name);
}

void BattlePawnActionStateMachine::StopSE(const std::shared_ptr<const CueSheet>& in_acb,
                                          const std::string& in_cue_name) {
    // Stops only the first source that plays the cue. If two sources play it, the second one
    // continues.
    for (auto& source : sound_3d_component_list)
        if (source && source->IsPlay(in_acb, in_cue_name)) return source->Stop(0);
}

// Chooses the cue sheet of the character's voice: the guard skill's cue sheet, or else that of the first
// skill with a cue sheet. Ignores team attacks.
void BattlePawnActionStateMachine::SetVoiceData() {
    const auto& battle = BattleManager::instance()->battle_data_assessor;
    auto skills = Skills();
    // Moves the guard skill to the front of this local list. The partition is stable, so the
    // others keep their order: A, B, Guard, C becomes Guard, A, B, C.
    std::ranges::stable_partition(
        skills, [this](const auto& skill) { return skill.Get() == Slot(SkillType::Guard).Get(); });
    for (const Ref<skill::ActiveSkill>& skill : skills) {
        // Ends the search as soon as a sheet is found. A sheet from an earlier call also ends it,
        // so calling this again doesn't replace the voice.
        if (battle_voice_acb) return;
        if (skill.Get() != team_attack_skill())
            battle_voice_acb = battle->GetAcbFile(skill->GetVoiceAddressableName());
    }
}

// Faces

void BattlePawnActionStateMachine::SetCharacterFacialData(int in_id) {
    // The new faces must be stored before ShowIdleFacial, which looks up the id in them.
    character_facial_data = BattleManager::instance()->battle_data_assessor->GetCharacterFacialData(in_id);
    ShowIdleFacial(battle_action_data ? battle_action_data->field_facial_id : 0);
}

BattlePawnActionStateMachine::FacialRef BattlePawnActionStateMachine::GetFacialDataList(int in_id) const {
    if (!character_facial_data) return nullptr;
    const auto& all = character_facial_data->data;
    auto found = std::ranges::find(all, in_id, &Battle::FacialData::id);
    // The result shares ownership of the whole table but points to the face data of one entry. It
    // therefore stays valid after SetCharacterFacialData has replaced the table.
    return found != all.end() ? FacialRef(character_facial_data, &found->Face_data) : nullptr;
}

float BattlePawnActionStateMachine::GetFacialAnimEndTime(int in_id) const {
    const FacialRef facial = GetFacialDataList(in_id);
    return facial ? facial->GetFacialAnimEnd() : 0;
}

void BattlePawnActionStateMachine::ShowIdleFacial(int in_id) {
    // The context gets a plain pointer, so this member keeps the face data alive. For an unknown
    // id, both are null.
    current_idle_facial = GetFacialDataList(in_id);
    context().SetFaceEmotionData(current_idle_facial.get(), true, true, 0.1f);
}

// Cut-in pictures

static Task<> LoadInto(AssetHandle<Picture>& handle, const std::string& name) {
    // Without a picture name, the handle keeps what it had, and there is nothing to wait for.
    if (name.empty() || name == "none") return {};
    handle = LoadAsset<Picture>(name);
    // The coroutine takes its own copy of the handle as a parameter. A capture would belong to the
    // lambda, which is gone at the end of this statement, while the task may still be waiting.
    return [](AssetHandle<Picture> load) -> Task<> { co_await load.WhenLoaded(); }(handle);
}

Task<> BattlePawnActionStateMachine::LoadCutInImage(std::string in_addressable_name) {
    return LoadInto(cut_in_image_handle, in_addressable_name);
}

Task<> BattlePawnActionStateMachine::LoadTeamAttackCutInImage(std::string in_addressable_name) {
    return LoadInto(team_attack_cut_in_image_handle, in_addressable_name);
}

// Attack signs and charge effects

void BattlePawnActionStateMachine::SetAttackSignUI(Ref<AttackSignUI> in_attack_sign_ui) {
    attack_sign_ui = std::move(in_attack_sign_ui);
    // A new sign stays hidden until PlayAttackSign activates it. A null argument just removes the
    // sign.
    if (attack_sign_ui) attack_sign_ui->object().SetActive(false);
}

void BattlePawnActionStateMachine::PlayAttackSign(AttackSignStateType in_state_type, float in_time) {
    if (!attack_sign_ui) return;
    attack_sign_ui->object().SetActive(true);
    attack_sign_ui->Play(in_state_type, in_time);
}

void BattlePawnActionStateMachine::StopAttackSign() {
    if (!attack_sign_ui) return;
    attack_sign_ui->Stop();
    attack_sign_ui->object().SetActive(false);
}

static Ref<SceneObject> MakeAt(SceneObject* bone, const std::vector<std::shared_ptr<const Template>>& effects,
                               int level) {
    // The bounds are checked before the list is indexed, and an empty entry counts as no effect.
    // With three effects, level 2 gives the last one, and levels -1 and 3 give null.
    const bool isThere = bone && level >= 0 && size_t(level) < effects.size() && effects[size_t(level)];
    return isThere ? &effects[size_t(level)]->Instantiate(*bone) : nullptr;
}

Ref<SceneObject> BattlePawnActionStateMachine::CreateChargeParticle(int in_index) const {
    return MakeAt(context().GetBoneTransform(HumanBone::Spine), charge_particle_handle_list, in_index);
}

Ref<SceneObject> BattlePawnActionStateMachine::CreateChargeCompleteParticle(int in_index) const {
    return MakeAt(context().GetBoneTransform(HumanBone::Spine), charge_complete_particle_handle_list,
                  in_index);
}

}
