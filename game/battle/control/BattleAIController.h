#pragma once

#include "engine/navigation/NavAgent.h"
#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/pawn/EnemyAISettings.h"

namespace solvane {

// Base of the controllers of characters that can act by themselves. Finds paths, moves the character, and
// knows which event of the state machine starts each type of skill.
class BattleAIController : public BattleController {
public:
    bool is_auto = false;

    using BattleController::Initialize;
    void Initialize() override {}

    // Despite its name, returns the squared distance to the target.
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

    // The AI's routines. Subclasses override those that they use.
    virtual void SwoonAction() {}
    virtual void AttacklLottery() {}
    virtual void SelectVigilanceDirection() {}
    virtual void AttackAction() = 0;
    virtual void AutoBattleAction() {}
    virtual void VigilanceAction() {}
    virtual void PatrolAction() {}
    virtual bool IsAttackDistance() { return false; }

    // Walks around obstacles towards `goal_pos`, and stops close to it.
    void Chase();
    void StopMove() { velocity = {0, 0, 0}; }
    // Returns the next corner of the path to `goal`, or `goal` itself after the last corner. If a search
    // finds no path, returns nothing in that frame, and then `goal` until the next search.
    std::optional<glm::vec3> NextCorner(glm::vec3 goal);
    // Sets `direction` from `direction_type`.
    void UpdateDirectionvelocity();
    // The direction of movement relative to the direction in which the character faces, in degrees, rounded
    // to a multiple of 90.
    float GetMoveAngle() const;
    // Despite its name, sends nothing: returns the event that starts a skill of this type, if there is one.
    static std::optional<ActionStateEventId> SendAttackStateId(SkillType in_type);
    // Adds the common skills for switching characters, unless the character has its own.
    void AddCharaChangeSkill(BattleParameter& in_parameter) const;

    Ref<NavAgent> nav_agent;
    glm::vec3 goal_pos = {0, 0, 0};
    float current_attack_delay_time = 0;
    float stopping_distance = 1.5f;
    float attack_stopping_distance = 0;
    DirectionType direction_type = DirectionType::Forward;
    glm::vec3 direction = {0, 0, 0};
    // Whether the character has chosen a new direction since the target came close.
    bool change_direction = false;
    float vigilance_rection = 4;
    // Seconds that are left to reach the target, before the attack is given up.
    float attack_extension = 3;
    SkillType current_skill_type = SkillType::None;

private:
    // Finds a path to `goal`. While a battle's area is shown, the path stays inside if possible.
    NavPath FindPath(glm::vec3 goal) const;

    // The last path that was found, and its goal. NextCorner uses the path until it is too old, or the goal
    // has moved too far.
    std::vector<glm::vec3> path;
    glm::vec3 path_goal = {0, 0, 0};
    float path_age = 1e9f;
};

}
