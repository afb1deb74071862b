/*
 * Presents what happens to a character in battle: status effects, rim light, voices, faces,
 * weapon, cut-in pictures and HP bar. A new status effect goes through StatusEffectDirection into
 * a queue in the state machine, and PlayStatusEffectDirect, called repeatedly with the elapsed
 * time, takes effects out one by one and shows them. The two share the queue, the text timer and
 * the flag for a postponed buff voice. ShowStatusEffectText can hold the queue while it creates a
 * new label. Many of the other methods only forward to the state machine or the owner.
 */
#include "game/battle/control/BattleController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/AttackCollider.h"
#include "game/battle/pawn/BattleActionData.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/skill/SkillUtility.h"
#include "game/battle/ui/HPBar.h"
#include "game/battle/ui/StatusEffectText.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/TempParameters.h"
#include "game/platform/BattlePower.h"
#include "game/platform/IconAddresses.h"
#include "game/platform/SceneHelpers.h"
#include "game/world/ColliderVisualizer.h"

namespace solvane {

using DirectData = StatusEffectDirectData;

// Returns nothing if there is no effect data or no entry of this type. The value matters only for
// ReferenceGain and ReferenceFall, where it selects the master row with the icon.
std::optional<DirectData> BattleController::GetStatusEffectDirectData(StatusEffectType in_status_effect_type,
                                                                      int in_effct_value) const {
    const auto& all = state_machine->status_effect_data;
    if (!all) return {};
    auto found = std::ranges::find(all->data, in_status_effect_type, &DirectData::type);
    if (found == all->data.end()) return {};
    // Works on a copy, because the icon names are replaced below and the shared entry must stay as
    // it is. If no quest or master row is found, the copy keeps the icons of the entry.
    DirectData data = *found;
    if (data.type == StatusEffectType::EventPointGain) {
        auto game = GameDataAccessor::instance();
        const auto& quests = game->system->current_quest;
        auto quest = std::ranges::find(quests, game->game->quest_id, &CurrentQuestParameter::questId);
        if (quest != quests.end()) {
            const auto type = QuestTypes(quest->questType);
            // In co-op all quests of a group give the same event points, so the icon belongs to the group.
            const int id =
                type == QuestTypes::Multi ? game->temp->selected_multi_coop_quest_group_id : quest->questId;
            data.field_icon_addressable_name = data.stand_icon_addressable_name =
                SystemUtility::GetEventPointBounusIconPath(id, type);
        }
    } else if (data.type == StatusEffectType::ReferenceGain || data.type == StatusEffectType::ReferenceFall) {
        // Only the field icon is replaced here, while an event point gain replaces the stand icon
        // too.
        const bool gain = data.type == StatusEffectType::ReferenceGain;
        if (auto row = MasterDataAccessor::instance()->GetReferenceEffectMaster(in_effct_value))
            data.field_icon_addressable_name = gain ? row->upEffectIcon : row->downEffectIcon;
    }
    return data;
}

// Showing new status effects one after another

void BattleController::StatusEffectDirection(std::optional<DirectData> in_data,
                                             StatusEffectType in_status_effect_type, int in_direct_type) {
    // These three types have nothing to show from the queue.
    const bool isShown = in_direct_type != DirectData::None && in_direct_type != DirectData::Icon &&
                         in_direct_type != DirectData::NoDirect;
    if (!in_data || !IsBattle() || !isShown) return;
    // The requested type replaces the one from the data, since PlayStatusEffectDirect later asks
    // the queued entry what to show.
    in_data->direct_type = in_direct_type;
    auto& queue = state_machine->stack_status_effect_list;
    // Skip the effect if the queue already has one of the same type that shows at least the same text,
    // particles and rim light.
    const auto tells = [&](const DirectData& data) {
        // The icon bit is left out because the queue doesn't draw icons. A request for text and
        // icon is skipped if an entry with text waits, but a request for text and particles is not
        // skipped if that entry has only text.
        return data.type == in_data->type && data.IsDirectType(in_direct_type & ~DirectData::Icon);
    };
    if (std::ranges::any_of(queue, tells)) return;
    if (queue.empty()) {
        // No other effect is waiting. Set the timer to the end of the pause between two effects, so that the
        // next call of PlayStatusEffectDirect shows this effect.
        status_effect_text_timer = state_machine->text_next_time;
        const auto& effects = GetBattleParameter()->status_effects;
        // The voice comes only for the first counted effect: with one it plays, with two or more
        // the character stays silent. Effects without master data, or with occurType 3, don't
        // count. Nothing is requested either if a buff voice is already waiting.
        const auto counted = std::ranges::count_if(
            effects, [](auto& effect) { return effect->master_data && effect->master_data->occurType != 3; });
        if (!state_machine->is_stack_buff_voice && counted == 1) PlayStatusEffectVoice(in_status_effect_type);
        // The sound plays here, when the effect enters an empty queue, and not when it is shown.
        // Several effects added in a row therefore give one sound and not one each.
        if (SceneObject* bone = GetBoneTransform(HumanBone(in_data->field_effect_attach_bone))) {
            const auto& battle = BattleManager::instance()->battle_data_assessor;
            const std::string& sheet = in_data->acb_addressable_name.empty() ? battle->default_se_acb_file
                                                                             : in_data->acb_addressable_name;
            PlaySE(bone->transform.Position(), battle->GetAcbFile(sheet), in_data->cue_name, in_data->pitch,
                   in_data->volume);
        }
    }
    // This must stay the last step, since the sound above and the search for duplicates still read
    // the data.
    queue.push_back(std::move(*in_data));
}

// The postponed voice comes before the check of the queue, so it also plays when no effect waits
// or the queue is paused.
void BattleController::PlayStatusEffectDirect(float in_delta_time) {
    if (state_machine->is_stack_buff_voice && !IsPlayVoice()) {
        // The request is cleared even if the character is dead. The voice is then dropped and
        // doesn't play after a revival.
        state_machine->is_stack_buff_voice = false;
        if (!GetBattleParameter()->IsDead()) PlayVoice(BattleReactionVoiceType::Buff);
    }
    auto& queue = state_machine->stack_status_effect_list;
    if (queue.empty() || state_machine->status_effect_text_timer_pause) return;
    // The timer runs only while an effect waits and the queue isn't paused. With a pause of 0.5
    // seconds, the first effect starts at 0.5, so a frame of 0.02 takes it to 0.52 and shows it.
    // The timer then restarts at 0, and the next effect follows once more than 0.5 seconds have
    // passed.
    status_effect_text_timer += in_delta_time;
    if (status_effect_text_timer <= state_machine->text_next_time) return;
    // The entry is moved out first, because pop_front destroys it.
    const DirectData data = std::move(queue.front());
    queue.pop_front();
    status_effect_text_timer = 0;
    // A missing bone suppresses only the particles. Text and rim light don't depend on this check.
    SceneObject* bone = GetBoneTransform(HumanBone(data.field_effect_attach_bone));
    if (bone && data.IsDirectType(DirectData::Effect))
        battle_component->PlayParticle(data.field_effect_addressable_name, *bone, data.rim_light_id);
    if (data.IsDirectType(DirectData::Text)) CreateStatusEffectText(data);
    if (data.IsDirectType(DirectData::RimLight)) ChangeLimLight(data.rim_light_id);
}

// A buff voice never cuts off a voice that is playing. It is remembered in the flag, and
// PlayStatusEffectDirect plays it once the character is silent. Several requests during one voice
// give a single buff voice.
void BattleController::PlayStatusEffectVoice(StatusEffectType in_status_effect_type) {
    if (!skill::SkillUtility::CheckPlayBuffVoice(in_status_effect_type)) return;
    if (IsPlayVoice())
        state_machine->is_stack_buff_voice = true;
    else
        PlayVoice(BattleReactionVoiceType::Buff);
}

// Rim light

void BattleController::ChangeLimLight(int in_lim_light_id) {
    if (!owner) return;
    const BattleParameter* parameter = GetBattleParameter();
    // Without a parameter or style data, style 0 is passed on.
    const bool hasStyle = parameter && parameter->style_master_data;
    owner->ChangeLimLight(in_lim_light_id, hasStyle ? parameter->style_master_data->style_type : 0);
}

bool BattleController::IsLimLightData(int in_lim_light_id) const {
    return owner && owner->IsLimLightData(in_lim_light_id);
}

// The effect value can be 0, because it influences only icons and not the rim light id.
void BattleController::RemoveLimLightData(StatusEffectType in_status_effect_type) {
    if (auto data = GetStatusEffectDirectData(in_status_effect_type, 0))
        RemoveLimLightData(data->rim_light_id);
}

void BattleController::RemoveLimLightData(int in_rim_light_id) {
    if (owner) owner->RemoveLimLightData(in_rim_light_id);
}

// Sounds, voices and faces

void BattleController::PlaySE(glm::vec3 in_pos, const Sheet& in_acb, const std::string& in_cue_name,
                              float in_pitch, float in_volume) {
    state_machine->PlaySE(in_pos, in_acb, in_cue_name, in_pitch, in_volume);
}

// The first valid sheet stays for good. Later calls, and calls with an empty sheet, change
// nothing.
void BattleController::SetBattleVoiceAcb(const Sheet& in_acb) {
    if (!in_acb || state_machine->battle_voice_acb) return;
    state_machine->battle_voice_acb = in_acb;
    log::Info("ボイス設定:{}", in_acb->name);
}

void BattleController::PlayVoice(BattleReactionVoiceType in_voice_type) {
    state_machine->PlayVoice(in_voice_type);
}

void BattleController::PlayVoice(const std::string& in_cue_name, float in_volume) {
    state_machine->PlayVoice(in_cue_name, 0, in_volume);
}

void BattleController::StopVoice(bool is_fade_out) { state_machine->StopVoice(is_fade_out); }
bool BattleController::IsPlayVoice() const { return state_machine->IsPlayVoice(); }

bool BattleController::IsPlayVoice(BattleReactionVoiceType in_type) const {
    return state_machine->IsPlayVoice(in_type);
}

const BattleReactionVoiceData*
BattleController::GetBattleReactionVoiceData(BattleReactionVoiceType in_type) const {
    return state_machine->GetBattleReactionVoiceData(in_type);
}

// If no facial data exist for the id, the face keeps its present expression.
void BattleController::PlayFacial(int in_id, bool is_loop, bool is_blend, float in_blend_time) {
    if (auto facial = state_machine->GetFacialDataList(in_id))
        owner->SetFaceEmotionData(facial->list, facial->GetFacialAnimEnd(), is_loop, is_blend, in_blend_time);
}

void BattleController::MeshAlphaChange(float in_alpha) {
    if (owner) owner->SetAlpha(in_alpha, true);
}

// Creates the visualizer on first use and keeps it in the pawn, so that the character and attack
// colliders share one component.
static Ref<ColliderVisualizer> Visualizer(PawnObject& pawn) {
    if (!pawn.collider_visualizer) pawn.collider_visualizer = &pawn.object().Add<ColliderVisualizer>();
    return pawn.collider_visualizer;
}

void BattleController::DebugCharaCollider() {
    const Ref<ColliderVisualizer> view = Visualizer(*owner);
    if (GameDataAccessor::instance()->temp->debug_parameter.chara_collider_visualizer)
        view->SetCollider(owner->GetCharacterController());
    else
        view->RemoveCollider(owner->GetCharacterController());
}

// While the display is off, null is handed over, so no visualizer is created just to hide
// something.
void BattleController::DebugAttackCollider() {
    const bool isShown = GameDataAccessor::instance()->temp->debug_parameter.attack_collider_visualizer;
    if (state_machine && state_machine->attack_collider)
        state_machine->attack_collider->SetColliderVisualizer(isShown ? Visualizer(*owner) : nullptr);
}

// Weapon, cut-in pictures and status effect texts

Task<> BattleController::AttachWeapon(std::string in_addressable_name, std::string in_attach_bone_name) {
    auto isNone = [](const std::string& name) { return name.empty() || name == "none"; };
    if (isNone(in_addressable_name) || isNone(in_attach_bone_name) || !owner->GetBaseBone()) co_return;
    Ref<SceneObject> bone;
    // If several visited parts have the name, the last one wins.
    owner->GetBaseBone()->Visit([&](const SceneObject& part) {
        if (part.name == in_attach_bone_name) bone = const_cast<SceneObject*>(&part);
        return true;
    });
    if (!bone) co_return;
    const Ref<SceneObject> weapon = co_await SystemUtility::CreateAssetObject(in_addressable_name, bone);
    // The character may have been taken down while the weapon loaded. Nobody would then keep the
    // new object, so it is removed here.
    if (!state_machine) co_return SceneObject::Remove(weapon.Get());
    state_machine->weapon = weapon;
    // Collect the character's meshes again, now with the weapon, so that the weapon fades with the character.
    owner->ResetMeshMaterialsData();
    owner->SetMeshLayer(owner->object().layer);
}

void BattleController::SetWeaponVisibility(bool in_visibility) {
    if (state_machine && state_machine->weapon) state_machine->weapon->SetActive(in_visibility);
}

Task<> BattleController::LoadCutInImage(std::string in_addressable_name) {
    return state_machine->LoadCutInImage(std::move(in_addressable_name));
}

Task<> BattleController::LoadTeamAttackCutInImage(std::string in_addressable_name) {
    return state_machine->LoadTeamAttackCutInImage(std::move(in_addressable_name));
}

// Never waits: the result is null while the picture still loads and also if loading failed.
std::shared_ptr<const Picture> BattleController::GetTeamAttackImage() const {
    const auto& image = state_machine->team_attack_cut_in_image_handle;
    return image.Status() == LoadStatus::Succeeded ? image.Result() : nullptr;
}

// Reuses a label that has finished its text and creates a new one only if all are busy, so the
// list grows to the largest number of texts shown at once. Without effect data, bone, text key or
// translated text, nothing is shown.
Task<> BattleController::ShowStatusEffectText(StatusEffectDirectData in_data, HumanBone in_bone) {
    const auto looks = state_machine->status_effect_data;
    SceneObject* bone = GetBoneTransform(in_bone);
    if (!looks || !bone || in_data.status_effect_text_key_name.empty()) co_return;
    const std::string text = LocalizeManager::instance()->GetLocalizedString(
        looks->text_table_name, in_data.status_effect_text_key_name);
    if (text.empty()) co_return;
    // The members are reached through this copy after the wait, and it is tested again there,
    // since the character may be gone by then.
    const auto machine = state_machine;
    auto& labels = machine->status_effect_text_list;
    // The list may contain empty references, so each one is tested before use.
    auto idle = std::ranges::find_if(labels, [](const auto& label) { return label && label->is_wait; });
    Ref<StatusEffectText> label = idle != labels.end() ? *idle : nullptr;
    if (!label) {
        // Stops PlayStatusEffectDirect from taking the next effect while the label is being made.
        // Otherwise that effect could also find no idle label and start a second creation.
        machine->status_effect_text_timer_pause = true;
        // The position is relative to the character: a bone at (2, 1.5, 3) and a character at (2,
        // 0, 3) give (0, 1.5, 0).
        const auto made = co_await Battle::BattleUtility::CreateStatusEffectTextUI(
            &owner->object(), bone->transform.Position() - owner->transform().Position(), *looks);
        if (!machine) co_return;
        // The pause must end before the result is checked. If it ended afterwards, a failed
        // creation would block the queue for good.
        machine->status_effect_text_timer_pause = false;
        if (!made || !made->created_object) co_return;
        label = made->created_object->GetInChildren<StatusEffectText>(true);
        machine->status_effect_text_list.push_back(label);
    }
    if (label)
        label->TextActive(text, ParseColor(in_data.status_effect_text_color),
                          in_data.text_start_anim_state_name, in_data.text_end_anim_state_name);
}

// HP bar and attack warnings

void BattleController::SetHpGaugeVisible(bool in_visible) {
    if (hp_bar) hp_bar->object().SetActive(in_visible);
}

// Rates the given style against the character's own. Once there is an HP bar, the battle parameter
// and its style data must exist.
void BattleController::SetCompatibility(int in_target_style_type) {
    if (hp_bar)
        hp_bar->SetCompatibility(SystemUtility::StyleCompatibility(
            in_target_style_type, GetBattleParameter()->style_master_data->style_type));
}

void BattleController::SetAttackSignUI(const Ref<AttackSignUI>& in_attack_sign_ui) {
    state_machine->SetAttackSignUI(in_attack_sign_ui);
}

void BattleController::PlayAttackSign(AttackSignStateType in_state_type, float in_time) {
    state_machine->PlayAttackSign(in_state_type, in_time);
}

void BattleController::StopAttackSign() { state_machine->StopAttackSign(); }

}
