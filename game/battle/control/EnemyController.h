#pragma once

#include "game/battle/control/BattleAIController.h"
#include "game/battle/pawn/EnemyAISettings.h"
#include "game/field/scene/WorldSpaceUI.h"

namespace solvane {

class StatusEffectIconList;
struct EnemyRouteData;
struct EnemyStatusMasterData;

// Controls an enemy. In the field the enemy walks its route until it sees the player. In battle it carries
// out the orders of its EnemyGroupAI one at a time, and reports when each is done.
class EnemyController : public BattleAIController {
public:
    enum class EnemyType { Normal, Boss, MidBoss };
    enum class OrderType {
        // Steps in a random direction.
        Direction,
        // Walks to the enemy's waiting place near the target; see SetWaitPoint.
        Move,
        Attack,
        // Walks to the target.
        TargetMove,
        HpChange,
        Anger,
        NoAction
    };
    // Until the override is removed, `override_order` is carried out in place of `overridden_order`.
    struct OverrideOrderData {
        OrderType overridden_order;
        OrderType override_order;
        bool operator==(const OverrideOrderData&) const = default;
    };

    float walk_speed = 0;
    int max_hp_gauge = 0;
    // Whether the enemy is the only one left of its group.
    bool filed_last_enemy = false;

    virtual EnemyType GetEnemyType() const { return EnemyType::Normal; }
    void Initialize() override;
    void Action(float in_delta_time) override;
    bool SearchEnable() override;
    using BattleAIController::PushActionButton;
    using BattleAIController::Reset;

    // Settings from the spawner and from the EnemyGroupAI

    void SetRoute(const EnemyRouteData* in_route);
    const std::vector<glm::vec3>& GetRoute() const { return route_list; }
    void SetEnemyAttackActionData(EnemyAttackActionData in_data,
                                  std::vector<AttackConditionType> in_conditions);
    const EnemyAttackActionData& GetEnemyAttackActionData() const { return attack_action_data; }
    // Sets the place where the enemy waits, relative to its target.
    void SetWaitPoint(glm::vec3 in_wait_point) { wait_point = in_wait_point; }
    void SetMoveWaitTime(float in_time) { move_wait_time = init_move_wait_time = in_time; }
    // Sets how far the enemy may be from its waiting place before it walks back there. `in_distance` is the
    // square of that distance.
    void SetTargetDistance(float in_distance) { target_distance = in_distance; }
    void SetDirectionLotteryList(std::vector<EnemyMoveDirectionLottery> in_list) {
        move_direction_lottery = std::move(in_list);
    }
    // LastHit, which handles the enemy's death, works only once. `is_use` = true lets the next call work
    // again, and false disables LastHit.
    void UseLastHit(bool is_use) { is_last_hit_call = !is_use; }
    void SetCharacterFacialData(int in_id);
    // Replaces the enemy's voice sheet. Null keeps the current one.
    void OverrideBattleVoiceAcb(std::shared_ptr<const CueSheet> in_acb);
    // Loads the status and the skills that a boss has with its second and later HP gauges. Other enemies have
    // only one gauge.
    virtual Task<> CreateNextEnemyData(MasterRows<EnemyStatusMasterData> in_status_list) { co_return; }

    // Orders

    // `in_callback` is called once, when the order has ended or can't be carried out. It is never called if
    // the battle ends first, or if SetOrder is called again with another callback.
    void SetOrder(OrderType in_order, Callback<> in_callback = {});
    void AddOverrideOrder(OverrideOrderData in_data);
    void RemoveOverrideOrder(OverrideOrderData in_data) { std::erase(override_order_data_list, in_data); }
    void ClearOverrideOrder();
    void AddAngerOverrideOrder() override;
    void RemoveAngerOverrideOrder();

    // Battle

    void BattleStart() override;
    void BattleEnd(bool is_hp_heal) override;
    void SetTargetObj(Ref<FieldObject> in_target_obj) override;
    void Down(DamageAction in_damage_action_data, bool is_send) override;
    void Flinch(DamageAction in_damage_action_data, bool is_send) override;
    bool BlownAway(DamageAction in_damage_action_data, bool is_send) override;
    void BreakDown(DamageAction in_damage_action_data, bool is_send) override;
    void Launcher(DamageAction in_damage_action_data, bool is_send) override;
    void GrappleDamage(DamageAction in_grapple_action_data, bool is_send) override;
    void GrappleDamageCancel() override;
    void GuardBreak(const std::optional<skill::GuardBreakData>& in_guard_break_data, bool is_send) override;
    void LastHit(int in_character_id, SkillType in_skill_type, bool is_player_root_trans) override;
    void SendDeadStartState() override;
    void AttackEnd() override;

    // Bosses with several HP gauges

    virtual void DequeueNextEnemyData() {}
    virtual void ChangeStatus() {}
    virtual void FallGauge(int in_max_hp) {}
    virtual void HPGaugeChangeEnd() { SetOrder(OrderType::TargetMove); }
    virtual void ChangeSkillList() {}

    // HP bar and status effects above the head

    Task<> CreateHpBar() override;
    Task<> CreateStatusEffectIconList() override;
    using BattleAIController::AddStatusEffect;
    using BattleAIController::DeleteStatusEffect;
    void AddStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                         int is_direct_type) override;
    void AddStatusEffectIcon(StatusEffectType in_status_effect_type, int in_effect_value) override;
    void DeleteStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                            bool is_icon_visible) override;
    void CreateStatusEffectText(const StatusEffectDirectData& in_data) override;

protected:
    void StateMachineTransitionInitialize() override;
    // Sets the enemy up. One frame later, registers HpCheck as the callback for changes of the HP, if the
    // enemy has a BattleParameter by then.
    virtual Task<> SetUp();
    // Removes the enemy after its death animation.
    virtual void DeadAnimEnd();

    void SwoonAction() override;
    void AttacklLottery() override;
    void AttackAction() override;
    void PatrolAction() override;
    void SelectVigilanceDirection() override;
    bool IsAttackDistance() override;
    // Called when an action has begun. The controller for co-op battles overrides this to send the action to
    // the other clients, where the enemy's copies perform it too.
    virtual void PushActionButton(EnemyAttackActionType in_action) {}
    virtual void HPGaugeChangeAction() { EndOrder(); }
    virtual void AngerAction() { StartAnger(); }
    // Starts the rage; false if the state machine refuses it.
    bool StartAnger();
    // Calls the callback that SetOrder has stored, unless that callback has been called already.
    void EndOrder();
    void UpdateChargeHold();
    Task<> MakeHpBar(std::string in_addressable_name, float in_height);
    // Moves the HP bar with the head, even if the enemy lies on the ground.
    void KeepHpBarOverHead(float in_delta_time);
    void HideHpGauge();

    WorldSpaceUI::ObjectDataPtr hp_bar_data;
    float hp_bar_height = 0;
    Ref<StatusEffectIconList> status_effect_icon_list_ui;
    // Carries out the enemy's current OrderType, such as `Attack`. Called once per frame.
    Callback<> order;
    EnemyAttackActionType current_attack_action_type{};

private:
    using Routine = void (EnemyController::*)();
    void SetRoutine(Routine routine) { action_event = {this, routine}; }

    // Called in every frame after a hit or an attack, until the enemy can move again. Then the enemy
    // continues with `order` in a battle, and with its patrol outside of battles.
    void Resume();
    bool React(ActionStateEventId event);
    bool React(ActionStateEventId event, DamageAction hit);
    Task<> DeadWait();

    // Attack
    bool IsAttackCondition(AttackConditionType in_condition) const;
    const EnemyAttackActionGroup* EnemyAttackActionGroupLottery(AttackConditionType in_condition) const;
    EnemyAttackAction EnemyAttackActionLottery(const std::vector<EnemyAttackAction>& in_actions,
                                               int check_step) const;
    bool IsActionAvailable(EnemyAttackActionType in_type) const;
    bool IsGoadDistance() const;
    const GameSkillParameter* FindSkill(SkillType in_type) const;
    void TakeSkill(const GameSkillParameter& in_skill, SkillType in_type);
    bool NextAttackAction();
    bool IsNextCombo() const;
    void AttackStarted(EnemyAttackActionType in_action);
    void ApproachTarget();
    void StartNormalAttack();
    void StartGuard();
    void StartSkill();
    void ComboAction();

    // Movement
    void DirectionAction();
    void TargetMove();
    void TargetPointMove();
    void TargetPointMoveDirection();
    // Sets `target_pos` to the next corner of the path to `goal`. Returns false if the enemy can't walk there
    // now.
    bool PlanWay(glm::vec3 goal);
    bool IsBlocked() const;
    bool IsArrived(glm::vec3 point) const;
    void WalkTo(glm::vec3 point, bool eased);
    // Turns the enemy a little towards its target. Returns false once the enemy faces the target.
    bool FaceTarget();
    void StandStill();
    glm::vec3 BattleAreaRange(glm::vec3 point) const;
    glm::vec3 WaitPlace() const;
    void SetSmoothDampMoveAngleAnimParameter(float in_value);
    void SetMoveAngleAnimParameter();

    Callback<> order_callback;
    // Whether the enemy has begun to carry out its order to attack. Until then, AttackEnd is only called for
    // older attacks, and must not end the order.
    bool is_attack_order_begun = false;
    std::vector<OverrideOrderData> override_order_data_list;
    bool is_last_hit_call = false;
    bool is_dead_wait = false;

    EnemyAttackActionData attack_action_data;
    // Conditions for attacks. The first condition that holds determines which attacks are possible.
    std::vector<AttackConditionType> check_attack_condition_list;
    // The remaining attacks of the current combo.
    std::deque<EnemyAttackAction> next_action;
    bool is_guard_damage = false;

    std::vector<glm::vec3> route_list;
    size_t route_index = 0;
    float patrol_wait_time = 2;
    float current_patrol_wait_time = 0;
    glm::vec3 target_pos = {0, 0, 0};
    glm::vec3 wait_point = {0, 0, 0};
    glm::vec3 stop_wait_point = {0, 0, 0};
    glm::vec3 target_point_move = {0, 0, 0};
    float delay_move = 0.1f;
    float move_wait_time = 1.5f;
    float init_move_wait_time = 0;
    float target_distance = 0;
    float battle_area_range = 0;
    std::vector<EnemyMoveDirectionLottery> move_direction_lottery;
    float _currentVelocity = 0;
};

}
