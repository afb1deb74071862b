#pragma once

#include "engine/navigation/NavAgent.h"
#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/pawn/EnemyAISettings.h"

namespace solvane {

// Chooses by itself what a character does, or helps whoever does so: it finds ways, steps aside and knows
// which action starts a skill.
class BattleAIController : public BattleController {
public:
    // To which side a character steps while it waits for its chance.

    bool is_auto = false;

    using BattleController::Initialize;
    void Initialize() override {}

    // Squared.
    float TargetDistance() const;
    bool IsDamageState() const;
    void SurelyFlinch();
    bool IsNormalPossible() const;
    bool IsAutoBattle() const { return is_auto && IsBattle(); }

    using BattleController::AddStatusEffect;
    using BattleController::DeleteStatusEffect;
    void AddStatusEffect(StatusEffectType, int, int) override {}
    void DeleteStatusEffect(StatusEffectType, int, bool) override {}
    void Down(DamageAction, bool) override {}
    void Flinch(DamageAction, bool) override {}
    bool BlownAway(DamageAction, bool) override { return false; }
    void BreakDown(DamageAction, bool) override {}
    void Launcher(DamageAction, bool) override {}
    void GrappleDamage(DamageAction, bool) override {}
    void GrappleDamageCancel() override {}
    void Guard(const GameSkillParameter&) override {}
    void AttackEnd() override {}

protected:
    BattleAIController();
    ~BattleAIController() override;

    // The steps of an AI; each kind has its own.
    virtual void SwoonAction() {}
    virtual void AttacklLottery() {}
    virtual void SelectVigilanceDirection() {}
    virtual void AttackAction() = 0;
    virtual void AutoBattleAction() {}
    virtual void VigilanceAction() {}
    virtual void PatrolAction() {}
    virtual bool IsAttackDistance() { return false; }

    // Goes towards `goal_pos`, around what stands in the way, and stands when it is near enough.
    void Chase();
    void StopMove() { velocity = {0, 0, 0}; }
    // Where the way to a place turns next; none when there is no way.
    std::optional<glm::vec3> NextCorner(glm::vec3 goal);
    // Turns `direction_type` into `direction`.
    void UpdateDirectionvelocity();
    // In degrees from where it looks, in quarters of a circle.
    float GetMoveAngle() const;
    // None for a skill that no action starts.
    static std::optional<ActionStateEventId> SendAttackStateId(SkillType in_type);
    // Those who can't fade in and out by a skill of their own get the common ones.
    void AddCharaChangeSkill(BattleParameter& in_parameter) const;

    Ref<NavAgent> nav_agent;
    glm::vec3 goal_pos = {0, 0, 0};
    float current_attack_delay_time = 0;
    float stopping_distance = 1.5f;
    float attack_stopping_distance = 0;
    DirectionType direction_type = DirectionType::Forward;
    glm::vec3 direction = {0, 0, 0};
    // It has stepped to another side since the target came close.
    bool change_direction = false;
    float vigilance_rection = 4;
    // How long it goes after a target that it can't reach.
    float attack_extension = 3;
    SkillType current_skill_type = SkillType::None;

private:
    // To where the goal was; it serves while that hasn't moved far.
    std::vector<glm::vec3> path;
    glm::vec3 path_goal = {0, 0, 0};
    float path_age = 1e9f;
};

}
