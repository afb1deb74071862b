/*
 * Sets up the party member that the player controls and connects its battle events to the HUD. A
 * character gets here in one of two ways: Initialize builds the state machine and loads the
 * skills, while ChangePlayerController takes over a pawn that already has both. Both run TakeSide,
 * then TakeLead, then TakeBattleActionData, because each step uses what the one before has set.
 * The rest mostly extends PartyController: damage, guard, team attack and status effect calls
 * update the state machine or battle values and then the HUD. The HUD may be null, so code that
 * uses it checks player_ui first.
 */
#include "game/battle/control/PlayerController.h"

#include "engine/physics/Physics.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/SearchCollider.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/ui/GuardGauge.h"
#include "game/battle/ui/HPBar.h"
#include "game/battle/ui/StatusEffectIconList.h"
#include "game/battle/ui/StatusEffectText.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/BattlePower.h"
#include "game/platform/GameDefine.h"

namespace solvane {

// Preparing a character that the player will control

Task<> PlayerController::Initialize(std::shared_ptr<BattleParameter> in_battle_parameter) {
    TakeSide(GameDefine::PLAYER_TAG, {this, &PlayerController::SetTarget});
    // The state machine must exist before the next steps: ResetStatusIcons reads its status effect
    // data, and TakeLead writes its callbacks and guard gauge.
    CreateMachine(*in_battle_parameter);
    ResetStatusIcons();
    if (player_ui) player_ui->PartyCharaButtonRemoveAllStatusIcon(*in_battle_parameter);
    // The battle component gets the battle values before TakeLead, whose TakeOver call picks up
    // the pawn's state machine and battle values.
    owner->object().GetRequired<BattleComponent>().SetBattleParameter(*this, in_battle_parameter);
    TakeLead();
    // The coroutine may pause here until the skills are ready. TakeBattleActionData dereferences
    // the action data, and ResetSkillIcon shows the skills, so both have to stay after this line.
    co_await state_machine->InitSkill();
    TakeBattleActionData();
    if (player_ui) player_ui->ResetSkillIcon(*this);
    LoadCutIns();
}

// Nothing is awaited here, because the pawn keeps its state machine, skills and battle values.
// Only the things that belong to the controller or the HUD are set again.
void PlayerController::ChangePlayerController(bool is_active) {
    TakeSide(GameDefine::PLAYER_TAG, {this, &PlayerController::SetTarget});
    TakeLead();
    TakeBattleActionData();
    ResetStatusIcons();
    // The icon list was just reset for this character, so the effects that are still running have
    // to be added to it again.
    ShowStatusEffects();
    if (player_ui) player_ui->ResetSkillIcon(*this);
    // An auto battle starts with a new choice of skill rather than with a behaviour of the
    // previous controller.
    auto_battle_action = {this, [this] { AttacklLottery(); }};
    owner->object().SetActive(is_active);
    SetHpBarMax(GetBattleParameter()->GetMaxHpBuffContainValue());
    using Status = BattleParameter::GuardStatusType;
    // The guard status is kept in the battle values and so outlasts the switch. The HUD's gauge is
    // brought in line with it here: a character whose guard was broken gets BreakCharge, one in
    // the Reset status gets GuardResetHeel, and all others get ChangePlayerChara.
    if (auto& gauge = state_machine->guard_gauge) {
        switch (GetBattleParameter()->guard_status_type) {
        case Status::Reset:
            gauge->GuardResetHeel();
            break;
        case Status::Break:
            gauge->BreakCharge();
            break;
        default:
            gauge->ChangePlayerChara();
            break;
        }
    }
    // target_trans is a field of the controller, so it is derived again from the target that the
    // character already has.
    if (auto target = GetTargetObj()) target_trans = &target->object();
    TellTarget();
}

// TakeOver clears the callbacks of the previous controller, so the death callback must be set
// after it, or it would be lost.
void PlayerController::TakeLead() {
    AddAuthority(Leader);
    TakeOver();
    state_machine->dead_anim_end_action = {this, &PlayerController::DeadCallback};
    if (search_collider && owner->GetIkLookAt()) {
        search_collider->SetIKLookAt(owner->GetIkLookAt());
        search_collider->SetIkLookAtActive(true);
    }
    // Without a HUD the state machine gets a null gauge, which is why ChangePlayerController tests
    // the gauge before using it.
    state_machine->guard_gauge = player_ui ? player_ui->guard_gauge : nullptr;
    if (player_ui) player_ui->buttons->grapple_button_cool_time_type = SkillType::Grapple;
    // The auto battle setting is read from the shared temporary game data, so it stays the same
    // when the player switches characters.
    is_auto = GameDataAccessor::instance()->temp->is_auto_battle;
}

void PlayerController::TakeBattleActionData() {
    const BattleActionData& data = *GetBattleActionData();
    start_auto_action_delay = data.auto_start_wait_time;
    attack_wait_time = data.auto_attack_wait_time;
    skill_lottery_order = data.skill_lottery_order_list;
    state_machine->ShowIdleFacial(IsBattle() ? data.battle_facial_id : data.field_facial_id);
    // The camera parameter is optional. If the assessor has none, the field keeps its present
    // value, which is empty in a new controller.
    const auto& battle = BattleManager::instance()->battle_data_assessor;
    if (const auto* parameter = battle->GetIntervalLockOnCameraParameter())
        interval_lock_on_camera_parameter = *parameter;
    CreateGoadCollider();
}

void PlayerController::ResetStatusIcons() {
    const auto& looks = state_machine->status_effect_data;
    if (!player_ui || !player_ui->status_icon_list_ui || !looks) return;
    player_ui->status_icon_list_ui->Initialized(looks->switch_time);
}

// Assigning a new collider drops the one before, so calling this again never leaves two of them.
void PlayerController::CreateGoadCollider() {
    const auto& data = GetBattleActionData();
    goad_Collider = Make<GoadCollider>();
    goad_Collider->Initialize(
        {.range = data->goad_check_range,
         .cool_time = data->goad_start_time,
         .goad_start_time = data->check_cool_time,
         .trans = GetBoneTransform(HumanBone::Spine),
         .layer_mask = Layers::Mask({Battle::BattleUtility::GetEnemyLayerName(GameDefine::PLAYER_TAG)})},
        {this, [this] {
             // The state is tested when the collider reports, not when it is created, so a
             // character that is busy with another action at that moment stays silent.
             if (IsLocomotionState()) PlayVoice(BattleReactionVoiceType::Goad);
         }});
}

// Targets

// Whether the player can target `pawn`. During a battle, `pawn` must be fighting.
bool PlayerController::CanTarget(const PawnObject& pawn) const {
    // Outside a battle every pawn passes, even one without a BattleController. During a battle, a
    // pawn without such a controller is refused.
    const auto controller = pawn.GetController<BattleController>();
    return !IsBattle() || (controller && controller->IsBattle());
}

// A pawn that CanTarget refuses is treated like null, and null never replaces a present target.
// For example, if the character fights by itself against A and the search finds B, A stays the
// target; if the player is steering, B takes its place.
void PlayerController::SetTarget(Ref<PawnObject> in_target) {
    if (in_target && !CanTarget(*in_target)) in_target = nullptr;
    const bool hasTarget = bool(GetTargetObj());
    // IsOperationBattle is false while auto battle runs without input from the player. Then a new target
    // doesn't replace the present target.
    if (in_target && (IsOperationBattle() || !hasTarget)) {
        SetTargetObj(in_target);
        target_trans = &in_target->object();
    } else if (!in_target && !hasTarget) {
        SetTargetObj(nullptr);
    }
    TellTarget();
}

// A character with 0 HP, or one without battle values, doesn't search for opponents.
bool PlayerController::SearchEnable() {
    const BattleParameter* parameter = GetBattleParameter();
    return parameter && parameter->current_hp() > 0;
}

// Battle

void PlayerController::BattleStart() {
    PartyController::BattleStart();
    const BattleActionData& data = *GetBattleActionData();
    PlayBattleSE(data.battle_start_se_cue_name, data.battle_start_se_pitch, data.battle_start_se_volume);
    // The lottery comes first because it runs TargetSearch itself. Outside auto battles that
    // search ends at the search distance, so the step below is needed when no opponent is that
    // near.
    AttacklLottery();
    // Aim at an opponent at any distance, so that the player sees an opponent when the battle begins.
    if (const auto opponent = HasLivingTarget() ? nullptr : FindOpponentAnywhere()) Aim(opponent);
    if (is_auto) owner->AddPosition({0, 0, 0});
}

void PlayerController::BattleEnd(bool is_hp_heal) {
    PartyController::BattleEnd(is_hp_heal);
    const BattleActionData& data = *GetBattleActionData();
    PlayBattleSE(data.battle_end_se_cue_name, data.battle_end_se_pitch, data.battle_end_se_volume);
    // The target and target_trans are cleared together, as the auto battle code reads both and
    // they must refer to the same pawn.
    SetTargetObj(nullptr);
    target_trans = nullptr;
    BattleParameter& parameter = *GetBattleParameter();
    // The full value includes buffs: with a maximum of 1000 raised to 1200 by a buff, the
    // character is healed to 1200.
    if (is_hp_heal) parameter.SetCurrentHp(parameter.GetMaxHpBuffContainValue());
    ReleaseAll();
}

void PlayerController::Reset() {
    PartyController::Reset();
    ReleaseAll();
}

Task<> PlayerController::UpdateParameter(std::shared_ptr<BattleParameter> in_battle_parameter) {
    // The status effects belong to the old battle values, so clear their icons.
    ResetStatusIcons();
    return PartyController::UpdateParameter(std::move(in_battle_parameter));
}

// The state machine calls this when the death animation ends. Pending recovery is set to 0 in the
// battle values and on the HUD before the HUD is asked to switch to another party member.
void PlayerController::DeadCallback() {
    GetBattleParameter()->auto_recovery_hp = 0;
    if (!player_ui) return;
    player_ui->SetPlayerAutoRecoveryHp(0);
    player_ui->AutoChangePlayerChara(GameDataAccessor::instance()->temp->player_controller_index);
}

// auto_recovery_hp is the HP level up to which the character recovers. With a level of 500, 480 HP
// leaves it as it is, and 500 HP sets it to 0, which means that no recovery is pending.
void PlayerController::HpCheck() {
    PartyController::HpCheck();
    BattleParameter* parameter = GetBattleParameter();
    if (parameter && parameter->current_hp() >= parameter->auto_recovery_hp) parameter->auto_recovery_hp = 0;
}

// Lets a grapple hold the character. At first the player can free the character with the grapple button, if
// the grapple allows that.
void PlayerController::GrappleDamage(DamageAction in_grapple_action_data, bool) {
    // Work on a copy of the hit, since its escape setting is replaced below. If the state machine
    // refuses the event, nothing has been changed yet.
    skill::DamageActionData hit = in_grapple_action_data;
    if (!SendEvent(ActionStateEventId::GrappleDamage)) return;
    if (player_ui && hit.throw_tech_setting && hit.throw_tech_setting->time > 0) {
        // The setting is held by a shared pointer, so it is copied before the callback is added.
        // Otherwise the callback would end up in data that other holders of the pointer also see.
        auto setting = std::make_shared<skill::ThrowTech>(*hit.throw_tech_setting);
        const PlayerUI::OverrideActionMapping mapping = {Button::Skill2, Button::ThrowTech};
        // The button shows no cool time while it serves for the escape. The former type is
        // remembered so that the callback can put it back along with removing the mapping.
        const SkillType shown =
            std::exchange(player_ui->buttons->grapple_button_cool_time_type, SkillType::None);
        player_ui->AddOverrideActionMapping(mapping);
        // Bind the callback to the HUD: if the player switches characters, this controller may be gone when
        // the callback is called.
        setting->defender_action = {player_ui.Get(), [hud = player_ui, mapping, shown] {
                                        hud->RemoveOverrideActionMapping(mapping);
                                        hud->buttons->grapple_button_cool_time_type = shown;
                                    }};
        hit.throw_tech_setting = setting;
    }
    // This is stored only after the event was accepted, so a refused grapple doesn't overwrite the
    // data of an earlier hit.
    state_machine->damage_action_data = hit;
}

void PlayerController::Guard(const GameSkillParameter& in_guard_skill_param) {
    // Forget lets the guard switch run on by itself; the caller doesn't wait for it.
    SwitchGuard(in_guard_skill_param).Forget();
}

void PlayerController::TrampleEnable(bool in_is_down) {
    if (player_ui && state_machine->trample_attack_skill()) player_ui->TrampleEnable(in_is_down);
}

// Without a BattleManager, as outside battles, nothing counts as decided.
static bool IsDecided() {
    const auto battle = BattleManager::instance();
    return battle && battle->IsDecided();
}

// Once the battle is decided, no special skill can start. All other events still reach the state
// machine.
bool PlayerController::SendEvent(ActionStateEventId in_state_id) {
    if (in_state_id == ActionStateEventId::SpecialSkill && IsDecided()) return false;
    return PartyController::SendEvent(in_state_id);
}

// Adds to the base's conditions that the character isn't taking damage, that the current skill
// accepts commands and that the battle is still open.
bool PlayerController::IsTeamAttackSkillFire() const {
    return PartyController::IsTeamAttackSkillFire() && !IsDamageState() &&
           state_machine->IsCurrentSkillReceptionCommand() && !IsDecided();
}

void PlayerController::TeamAttackSkillFire(float in_team_attack_value, Callback<> in_attack_end) {
    // Switching auto play and trampling are withdrawn before the base class starts the team
    // attack.
    DelAuthority(ChangeAutoPlay | Trample);
    PartyController::TeamAttackSkillFire(in_team_attack_value, std::move(in_attack_end));
}

void PlayerController::AddTeamAttackGauge(int in_value) {
    if (auto battle = BattleManager::instance()) battle->AddTeamAttackGauge(in_value);
}

void PlayerController::SetFinishCameraId(int in_id) {
    if (auto battle = BattleManager::instance()) battle->SetFinishCameraId(in_id);
}

void PlayerController::SetFlickCheck(bool in_Flick_check, bool is_always_flick_check) {
    if (player_ui) player_ui->SetFlickCheck(in_Flick_check, is_always_flick_check);
}

// Status effects and maximum HP

void PlayerController::SetHpBarMax(int in_max_hp) {
    if (player_ui) player_ui->SetPlayerMaxHp(in_max_hp);
}

// is_direct_type is a set of flags, and its Icon bit decides whether icons are added. The HUD's
// maximum HP is refreshed regardless of that bit, because the effect itself changes the value.
void PlayerController::AddStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                                       int is_direct_type) {
    if (is_direct_type & StatusEffectDirectData::Icon)
        AddStatusEffectIcon(in_status_effect_type, in_effect_value);
    if (SystemUtility::IsAddStatusEffectTypeHPGain(in_status_effect_type))
        SetHpBarMax(GetBattleParameter()->GetMaxHpBuffContainValue());
    StatusEffectDirection(GetStatusEffectDirectData(in_status_effect_type, in_effect_value),
                          in_status_effect_type, is_direct_type);
}

void PlayerController::AddStatusEffectIcon(StatusEffectType in_status_effect_type, int in_effect_value) {
    const BattleParameter& parameter = *GetBattleParameter();
    if (hp_bar && SystemUtility::IsAddStatusEffectTypeHPGain(in_status_effect_type))
        hp_bar->SetMaxValue(float(parameter.GetMaxHpBuffContainValue()));
    const auto look = GetStatusEffectDirectData(in_status_effect_type, in_effect_value);
    if (!look || !player_ui) return;
    if (player_ui->status_icon_list_ui)
        player_ui->status_icon_list_ui->AddIcon(look->field_icon_addressable_name);
    // The icon on the party button is optional: an empty name means that the effect appears only
    // in the status icon list.
    if (!look->stand_icon_addressable_name.empty())
        player_ui->PartyCharaButtonAddStatusIcon(parameter, look->stand_icon_addressable_name);
}

// The maximum HP is updated before the early return, so it is also correct when is_icon_visible is
// false.
void PlayerController::DeleteStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                                          bool is_icon_visible) {
    const BattleParameter& parameter = *GetBattleParameter();
    if (SystemUtility::IsAddStatusEffectTypeHPGain(in_status_effect_type))
        SetHpBarMax(parameter.GetMaxHpBuffContainValue());
    const auto look = GetStatusEffectDirectData(in_status_effect_type, in_effect_value);
    if (!look || !is_icon_visible || !player_ui) return;
    if (player_ui->status_icon_list_ui)
        player_ui->status_icon_list_ui->RemoveIcon(look->field_icon_addressable_name);
    if (!look->stand_icon_addressable_name.empty())
        player_ui->PartyCharaButtonRemoveStatusIcon(parameter, look->stand_icon_addressable_name);
}

void PlayerController::CreateStatusEffectText(const StatusEffectDirectData& in_data) {
    ShowStatusEffectText(in_data, HumanBone::Hips).Forget();
}

}
