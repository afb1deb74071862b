/*
 * Lets a fighter of either side fight without input. In each step AutoBattleAction runs the
 * function stored in `auto_battle_action`: AttacklLottery chooses the skill, target and distance
 * and then installs VigilanceAction, in which the fighter waits near the target, while
 * AttackAction chases the target and strikes. Both return to the lottery when the target is dead
 * or gone. BattleEnd installs Idle and sets `is_over`, which stops further lotteries. Initialize
 * has to come first, because it stores `setup` and creates the state machine that the other
 * methods use.
 */
#include "game/modes/auto-battle/TeamConflictBattleController.h"

#include "engine/core/Random.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/pawn/TrampleSearchCollider.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/skill/DamageFormula.h"
#include "game/battle/skill/SkillUtility.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/SkillEffectKinds.h"
#include "game/modes/auto-battle/AttackWaits.h"
#include "game/modes/auto-battle/TeamConflictCircleUI.h"
#include "game/modes/auto-battle/TeamConflictPartyCharaButton.h"
#include "game/platform/BattlePower.h"
#include "game/platform/GameDefine.h"
#include "game/platform/IconAddresses.h"
#include "game/platform/SceneHelpers.h"
#include "game/world/ModelGenerator.h"

namespace solvane {

// The circle is created without a parent, so it wouldn't disappear together with the fighter. It
// is null if it was never loaded.
TeamConflictBattleController::~TeamConflictBattleController() {
    if (circle_ui) SceneObject::Remove(&circle_ui->object());
}

// Setting up the fighter

Task<> TeamConflictBattleController::Initialize(std::shared_ptr<BattleParameter> in_battle_parameter,
                                                Setup in_setup) {
    constexpr float switch_time = 3;
    setup = std::move(in_setup);
    setup.party_ui->StatusIconListInitialized(switch_time);
    const bool is_enemy = setup.object_group == ObjectGroup::Enemy;
    TakeSide(is_enemy ? GameDefine::ENEMY_TAG : GameDefine::PLAYER_TAG, {this, [this](Ref<PawnObject> found) {
                                                                             SetTarget(std::move(found));
                                                                             TellTarget();
                                                                         }});
    CreateMachine(*in_battle_parameter);
    // Has to come before the current HP is set below. If an effect raises the maximum from 1000 to
    // 1200, the fighter then starts with 1200 and not with 1000.
    AddLastingEffects(*in_battle_parameter);
    owner->object().GetRequired<BattleComponent>().SetBattleParameter(*this, in_battle_parameter);
    in_battle_parameter->SetCurrentHp(in_battle_parameter->GetMaxHpBuffContainValue());
    // About as wide as the model, so that fighters in a crowd don't overlap.
    owner->character_controller->radius = 0.4f;
    owner->EnableCharacterController();
    HpCheck();
    // The code below asks for the special attack, and the lottery asks for the other skills, so
    // they have to be ready first.
    co_await state_machine->InitSkill();
    state_machine->ShowIdleFacial(GetBattleActionData()->field_facial_id);
    skill_lottery_order = GetBattleActionData()->skill_lottery_order_list;
    in_battle_parameter->hp_check__callback = {this, [this] { HpCheck(); }};
    state_machine->dead_anim_end_action = {this, &TeamConflictBattleController::DeadCallback};
    state_machine->is_normal_attack_loop = false;
    // A fighter may have no special attack.
    if (auto* special = state_machine->special_attack_skill()) special->skip_not_play_cut = true;
    // Goes through AutoBattleAction instead of binding a single step, so that the step can change
    // during the battle.
    action_event = {this, [this] { AutoBattleAction(); }};
    is_auto = true;
    // Comes after the HP has been set, because the button shows both the current and the maximum
    // HP.
    co_await ShowOnButton();
    co_await CreateTeamCircle();
}

static std::shared_ptr<StatusEffect> LastingEffect(const BattleParameter& owner, int id, int status_effect,
                                                   int value) {
    // CreateStatusEffect works from a row of master data, so a row is made up here for an effect
    // that has none of its own.
    SkillEffectMasterData row;
    row.id = id;
    row.statusEffectId = status_effect;
    // Equal limits leave no range, so the effect has exactly this value.
    row.minEffectValue = row.maxEffectValue = value;
    row.target = int(skill::SkillTarget::Owner);
    // Together with the condition and timing `Always`, this makes the effect independent of chance
    // and events.
    row.probability = 100;
    row.condition = int(skill::SkillEffectCondition::Always);
    row.timing = int(skill::SkillEffectTiming::Always);
    row.occurType = int(skill::SkillEffectOccurType::Matching);
    row.numType = int(skill::SkillEffectAddType::NoLimit);
    return skill::SkillUtility::CreateStatusEffect(&owner, MasterRow<SkillEffectMasterData>(row), 1,
                                                   StatusEffect::Equipment);
}

void TeamConflictBattleController::AddLastingEffects(BattleParameter& parameter) const {
    const auto add = [&](int id, int status_effect, int value) {
        // No effect may come back, and a null pointer must not get into the list.
        if (auto effect = LastingEffect(parameter, id, status_effect, value))
            parameter.status_effects.push_back(std::move(effect));
    };
    // An adjustment's type serves as the id of its effect. The buffs below use the id of their
    // formation instead.
    for (const auto& row : setup.adjustment_list)
        add(row->AdjustmentType, row->statusEffectId, row->effectValue);
    for (const auto& row : setup.buff_list)
        add(row->formationId, row->statusEffectId, row->effectValue);
}

Task<> TeamConflictBattleController::ShowOnButton() {
    const BattleParameter& parameter = *GetBattleParameter();
    const int type = parameter.style_master_data->style_type;
    TeamConflictPartyCharaButton::Data shown;
    // The pictures are loaded one after another into `shown`, and the button gets the complete
    // data only at the end, so it never appears half filled.
    shown.chara_icon = {co_await LoadAsset<Picture>(
                            SystemUtility::GetItemIconAddressName(parameter.style_id, ItemType::Style))
                            .WhenLoaded()};
    shown.element_icon = {co_await SystemUtility::GetStyleTypeIcon(StyleType(type))};
    // The pointer is tested first, because a skill can lack master data.
    const auto special = std::ranges::find_if(*parameter.skills, [](const GameSkillParameter& skill) {
        return skill.skill_master_data && skill.skill_master_data->skill_type == int(SkillType::Special);
    });
    if (special != parameter.skills->end()) {
        // The two pictures differ only in the ending of their address: an icon named "Fire" is
        // loaded as "Fire_On" and "Fire_Off".
        const std::string icon = special->skill_master_data->skillIcon;
        shown.is_sp_skill_setting = true;
        shown.skill_icon_on = {co_await LoadAsset<Picture>(icon + "_On").WhenLoaded()};
        shown.skill_off_icon = {co_await LoadAsset<Picture>(icon + "_Off").WhenLoaded()};
    }
    // Read after the loading, so that the button starts with the HP of this moment.
    shown.max_hp = parameter.GetMaxHpBuffContainValue();
    shown.current_hp = parameter.current_hp();
    setup.party_ui->SetData(shown);
    setup.party_ui->SetAutoRecoveryHp(0);
    setup.party_ui->SetActive(true);
}

Task<> TeamConflictBattleController::CreateTeamCircle() {
    circle_ui = co_await SystemUtility::InstantiateAssetObject<TeamConflictCircleUI>(
        "Assets/Prefabs/TeamConflict/TeamConflictCircleUI", nullptr);
    // The fighter can do without the circle. Action and the destructor test the pointer for this
    // reason.
    if (!circle_ui) co_return;
    circle_ui->Initialize(setup.object_group, owner->transform().Position());
    circle_ui->SetPos(owner->transform().Position());
}

// Updates in every frame

void TeamConflictBattleController::Action(float in_delta_time) {
    // A request for a normal attack holds for one update only. AttackAction has to repeat it as
    // long as the attack is wanted.
    state_machine->normal_attack = false;
    if (circle_ui) circle_ui->SetPos(owner->transform().Position());
    PlayStatusEffectDirect(in_delta_time);
    if (const BattleParameter* parameter = GetBattleParameter()) {
        setup.party_ui->SetCurrentHp(parameter->current_hp());
        setup.party_ui->SetSpSkillRatio(parameter->GetSpecialGaugeRatio());
        setup.party_ui->PlayableUpdate(in_delta_time);
        if (IsDead()) LieDown(in_delta_time);
    }
    // Comes last, after the button and the state of a dead fighter have been brought up to date.
    PartyController::Action(in_delta_time);
}

// A missing parameter counts as dead, so code that runs only for the living can use the parameter
// without a test of its own.
bool TeamConflictBattleController::IsDead() const {
    const BattleParameter* parameter = GetBattleParameter();
    return !parameter || parameter->IsDead();
}

void TeamConflictBattleController::AutoBattleAction() {
    // Fighters don't attack before the battle's opening has finished.
    if (IsDead() || !IsBattle() || BattleManager::instance()->IsBattleStartState()) return StopMove();
    // Runs a copy, because a step can replace `auto_battle_action` while it is running, as
    // AttacklLottery does. Called directly, the callback would be destroyed during its own call.
    const Callback<> now = auto_battle_action;
    now();
}

// Choosing a skill

SkillType TeamConflictBattleController::ChooseSkill() const {
    // `current_skill_type` still holds the previous choice here, so this condition prevents two
    // tramples in a row. Trampling comes before even a full gauge, because a target doesn't stay
    // on the ground for long.
    if (current_skill_type != SkillType::Trample && state_machine->trample_attack_skill() &&
        state_machine->trample_search_collider && state_machine->trample_search_collider->Check())
        return SkillType::Trample;
    // A full gauge skips the draw, so the special attack is used as soon as possible.
    if (GetBattleParameter()->special_gauge >= GameDefine::MAX_ANGER_GAUGE &&
        state_machine->special_attack_skill())
        return SkillType::Special;
    return DrawSkill();
}

SkillType TeamConflictBattleController::DrawSkill() const {
    // Without entries to draw from, the fighter uses normal attacks.
    if (skill_lottery_order.empty() || setup.skill_lottery_list.empty()) return SkillType::Normal;
    std::vector<int> weights;
    // The weights keep the order of the list, so the index that Lottery returns fits both. With
    // the weights 60 and 40, a result of 1 means the skill of the second entry.
    for (const SkillLottery& entry : setup.skill_lottery_list)
        weights.push_back(entry.weigh);
    const SkillType drawn =
        setup.skill_lottery_list[size_t(skill::SkillUtility::Lottery(weights))].skill_type;
    // There is no second draw. The share of a skill that can't be used now goes to the normal
    // attack.
    return IsSkillAvailable(drawn) ? drawn : SkillType::Normal;
}

// Returns false for Trample: ChooseSkill itself decides when to trample a target that lies on the ground.
bool TeamConflictBattleController::IsSkillAvailable(SkillType in_skill_type) const {
    // For normal and SA attacks, the first skill of the list decides for the whole list. An empty
    // list gives null and so counts as not available.
    const auto first = [](const auto& skills) { return skills.empty() ? nullptr : skills.front().Get(); };
    const skill::ActiveSkill* skill = nullptr;
    if (in_skill_type == SkillType::Normal) skill = first(state_machine->normal_attack_skill_list);
    if (in_skill_type == SkillType::SA) skill = first(state_machine->sa_attack_skill_list);
    if (in_skill_type == SkillType::Grapple) skill = state_machine->grapple_attack_skill();
    if (in_skill_type == SkillType::Special) skill = state_machine->special_attack_skill();
    return skill && skill->IsAvailable() && skill->TriggerCondition();
}

void TeamConflictBattleController::AttacklLottery() {
    // Once the battle is over, this keeps a late call from replacing Idle.
    if (is_over || !battle_component) return;
    // ChooseSkill compares with the old value, so the new one is stored only after it has
    // returned.
    current_skill_type = ChooseSkill();
    const auto& skills = *GetBattleParameter()->skills;
    const auto skill = std::ranges::find_if(skills, [this](const GameSkillParameter& each) {
        return each.skill_master_data && each.skill_master_data->skill_type == int(current_skill_type);
    });
    // Without data for this type there is no distance to choose, and the present step stays in
    // place.
    if (skill == skills.end()) return;
    // The flag is used up here. If it was set, this lottery keeps the present target and waiting
    // time, and the next one searches again.
    if (!std::exchange(start_target_select, false)) {
        const bool is_trample = current_skill_type == SkillType::Trample;
        // A trample gets a short delay, because the target may soon stand up. Otherwise a new wait
        // is taken only when the old one has run out: 1.2 seconds that are left stay 1.2, while a
        // value below 0 is replaced.
        if (is_trample)
            current_attack_delay_time = 0.1f;
        else if (current_attack_delay_time < 0)
            current_attack_delay_time = setup.attack_waits->GetAttackWait();
        // For a trample, the argument is false, and the search looks for an enemy on the ground.
        TargetSearch(!is_trample);
    }
    const SkillMasterData& master = *skill->skill_master_data;
    // Drawn anew each time, so that fighters with the same skill don't all stop at the same
    // distance. With limits of 1 and 3, a value between them goes into StoppingDistance.
    attack_stopping_distance = StoppingDistance(Random::Range(master.min_distance, master.max_distance));
    SelectVigilanceDirection();
    auto_battle_action = {this, [this] { VigilanceAction(); }};
}

// Choosing a target

bool TeamConflictBattleController::TargetSearch(bool in_down_check) {
    using namespace Battle::BattleUtility;
    const auto found = in_down_check ? GetNearEnemyPawn(setup.object_group, *owner, true)
                                     : GetDownEnemyPawn(setup.object_group, *owner);
    // If nobody was found, SetTarget ignores the null and the old target remains. The return value
    // tells the two cases apart.
    SetTarget(found);
    return bool(found);
}

void TeamConflictBattleController::SetTarget(Ref<PawnObject> in_pawn) {
    // Keeps the present target instead of clearing it.
    if (!in_pawn) return;
    target_trans = &in_pawn->object();
    // Calls the base class directly, because this class's own SetTargetObj refuses to replace a
    // target.
    PartyController::SetTargetObj(std::move(in_pawn));
}

void TeamConflictBattleController::SetTargetObj(Ref<FieldObject> in_target) {
    // A target given from outside counts only while there is none, so it can't override the
    // fighter's own choice.
    if (!GetTargetObj()) SetTarget(in_target.As<PawnObject>());
}

bool TeamConflictBattleController::HasLivingTarget() const {
    // Also false if there is no target at all, so the steps need only this one test before they
    // use the target.
    const auto target = TargetController();
    return target && Battle::BattleUtility::IsAlive(*target);
}

// Waiting near the target, and attacking

void TeamConflictBattleController::VigilanceAction() {
    // The target may have fallen to someone else during the wait, so skill and target are chosen
    // again.
    if (!HasLivingTarget()) return AttacklLottery();
    state_machine->SetAnimParameterFloat("VelocityZ", 0);
    Circle(0.01f);
}

void TeamConflictBattleController::AttackAction() {
    if (!HasLivingTarget()) return AttacklLottery();
    // Makes the agent stop at the distance that the lottery drew for this skill.
    nav_agent->stoppingDistance = attack_stopping_distance;
    goal_pos = GetTargetPos();
    owner->is_rotation = true;
    Chase();
    const auto event = SendAttackStateId(current_skill_type);
    // There is no attack state for this skill, so the attack ends at once instead of chasing
    // without result.
    if (!event) return AttackEnd();
    const bool is_normal = current_skill_type == SkillType::Normal;
    // Until the fighter is close enough, and a normal attack is possible, each call only continues
    // the chase that Chase has started above.
    if (!IsAttackDistance() || (is_normal && !IsNormalPossible())) return;
    if (is_normal) state_machine->normal_attack = true;
    // If the event isn't accepted, the fighter keeps moving, and the next call tries again. Only
    // an accepted attack stops the movement and sets the callback for its end.
    if (!SendEvent(*event)) return;
    state_machine->attack_end_action = {this, [this] { AttackEnd(); }};
    StopMove();
}

// Begin and end of the battle

void TeamConflictBattleController::BattleStart() {
    PartyController::BattleStart();
    const BattleActionData& data = *GetBattleActionData();
    PlayBattleSE(data.battle_start_se_cue_name, data.battle_start_se_pitch, data.battle_start_se_volume);
    // Installs the first step. From here on, the steps choose their successors.
    AttacklLottery();
    owner->AddPosition({0, 0, 0});
}

void TeamConflictBattleController::BattleEnd(bool) {
    // Hits that are still under way can then no longer change the result. This applies to winners
    // and losers alike, as the parameter is ignored.
    battle_component->system_invincible_flag = is_over = true;
    auto_battle_action = {this, &TeamConflictBattleController::Idle};
}

void TeamConflictBattleController::Idle() {
    state_machine->SetAnimParameterFloat("VelocityZ", 0);
    StopMove();
}

void TeamConflictBattleController::Guard(const GameSkillParameter& in_guard_skill_param) {
    SwitchGuard(in_guard_skill_param).Forget();
}

// Death of the fighter

void TeamConflictBattleController::SendDeadStartState() {
    state_machine->check_voice_play = Battle::BattleUtility::IsPartyDead();
    SendEvent(ActionStateEventId::DeadStart);
    // The body no longer stands in the way of others, nor does it follow a path.
    owner->character_controller->SetEnabled(false);
    owner->SetEnabledNavAgent(false);
}

// Makes a dead fighter who is still standing fall after `dead_idle_time`.
void TeamConflictBattleController::LieDown(float in_delta_time) {
    owner->character_controller->SetEnabled(false);
    owner->SetEnabledNavAgent(false);
    // In another state, the fighter is already falling or still busy with an animation, and the
    // time doesn't run.
    if (!IsLocomotionState()) return;
    // With 0.5 seconds left and frames of 0.2 seconds, the values are 0.3, 0.1 and -0.1, so the
    // fighter falls in the third frame.
    dead_idle_time -= in_delta_time;
    if (dead_idle_time <= 0) SendDeadStartState();
}

void TeamConflictBattleController::DeadCallback() {
    // Cleared in the parameter and on the button, so that a dead fighter shows no pending
    // recovery.
    GetBattleParameter()->auto_recovery_hp = 0;
    setup.party_ui->SetAutoRecoveryHp(0);
}

void TeamConflictBattleController::HpCheck() {
    PartyController::HpCheck();
    BattleParameter* parameter = GetBattleParameter();
    // `auto_recovery_hp` is the HP to be reached, not an amount to add. At 600 it stays while the
    // current HP is 450 and is cleared once that reaches 600.
    if (parameter && parameter->current_hp() >= parameter->auto_recovery_hp) parameter->auto_recovery_hp = 0;
}

// HP bar and status effects

void TeamConflictBattleController::SetHpBarMax(int in_max_hp) { setup.party_ui->SetMaxHP(in_max_hp); }

void TeamConflictBattleController::AddStatusEffect(StatusEffectType in_type, int in_effect_value,
                                                   int in_direct_type) {
    // The new maximum is read from the parameter, which takes all effects into account, and not
    // worked out from `in_effect_value`.
    if (SystemUtility::IsAddStatusEffectTypeHPGain(in_type))
        SetHpBarMax(GetBattleParameter()->GetMaxHpBuffContainValue());
    const auto look = GetStatusEffectDirectData(in_type, in_effect_value);
    // `in_direct_type` is a set of bits, and the icon appears only if its bit is set.
    if (look && in_direct_type & StatusEffectDirectData::Icon)
        setup.party_ui->AddStatusIcon(look->field_icon_addressable_name);
    StatusEffectDirection(look, in_type, in_direct_type);
}

void TeamConflictBattleController::AddStatusEffectIcon(StatusEffectType in_type, int in_effect_value) {
    // Adds only the icon and leaves the maximum HP and other displays alone.
    if (const auto look = GetStatusEffectDirectData(in_type, in_effect_value))
        setup.party_ui->AddStatusIcon(look->field_icon_addressable_name);
}

void TeamConflictBattleController::DeleteStatusEffect(StatusEffectType in_type, int in_effect_value,
                                                      bool is_icon_visible) {
    if (SystemUtility::IsAddStatusEffectTypeHPGain(in_type))
        SetHpBarMax(GetBattleParameter()->GetMaxHpBuffContainValue());
    // The icon is found by type and value, so the value has to be the one with which the effect
    // was added. Otherwise, the name could be that of another icon.
    const auto look = GetStatusEffectDirectData(in_type, in_effect_value);
    if (look && is_icon_visible) setup.party_ui->RemoveStatusIcon(look->field_icon_addressable_name);
}

void TeamConflictBattleController::CreateStatusEffectText(const StatusEffectDirectData& in_direct_data) {
    // Nobody waits for the text, so the battle goes on while it is shown.
    ShowStatusEffectText(in_direct_data, HumanBone::Head).Forget();
}

}
