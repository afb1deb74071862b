#pragma once

#include "game/battle/flow/IEventBattleEnd.h"

namespace solvane {

struct BattleContextDataBase;

namespace Battle::BattleContext {

// The moments at which a rule is called. ClearCheck and GameOverCheck can't be combined with other flags.
enum class BattleComponentType {
    None = 0,
    Playable = 1,
    Start = 2,
    End = 4,
    ClearCheck = 8,
    GameOverCheck = 16
};
constexpr BattleComponentType operator|(BattleComponentType a, BattleComponentType b) {
    return BattleComponentType(int(a) | int(b));
}
constexpr bool Has(BattleComponentType type, BattleComponentType flag) {
    return (int(type) & int(flag)) != 0;
}

// The order in which rules begin and end a battle: first all rules with High, at the same time, then those
// with Middle, then those with Low.
enum class Priority { Low, Middle, High };

// One rule of a battle. BattleContextController calls these functions.
class IBattleContextComponent {
public:
    virtual ~IBattleContextComponent() = default;
    // BattleContextController asks for the type and the priority each time before it calls the rules, so a
    // rule may change them.
    virtual BattleComponentType ComponentType() const = 0;
    virtual BattleContext::Priority Priority() const = 0;
    // Called before each start of the battle, also before a retry, whatever flags ComponentType() returns.
    // The rule takes the parts that it needs from `in_context_data`.
    virtual Task<> Init(Ref<BattleContextDataBase> in_context_data) = 0;
    // ComponentType() returns flags. Enter is called only with the flag Start, PlayableUpdate with Playable,
    // and Exit with End.
    virtual Task<> Enter() = 0;
    virtual void PlayableUpdate(float in_delta_time) = 0;
    virtual Task<> Exit() = 0;
    // Called only if ComponentType() is ClearCheck or GameOverCheck. Returns Clear or GameOver, respectively,
    // once the rule's condition is met.
    virtual BattleResult Result() = 0;
};

// Base class for a rule, which is attached to the object that starts the battle:
//
//     class BattleBGMComponent final : public RuleComponent {
//     public:
//         BattleBGMComponent() : RuleComponent(BattleComponentType::Start | BattleComponentType::End,
//                                              Priority::High) {}
//         Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
//         Task<> Enter() override;
//         Task<> Exit() override;
//     };
//
// Rules don't call each other: they only share the battle's data. A rule that doesn't find the part of the
// data that it needs switches itself off: `music = in_context_data.As<IBattleBGMData>();
// ParticipateIf(bool(music));`
class RuleComponent : public Behaviour, public IBattleContextComponent {
public:
    BattleComponentType ComponentType() const final { return type; }
    BattleContext::Priority Priority() const final { return priority; }
    Task<> Init(Ref<BattleContextDataBase> in_context_data) override { co_return; }
    // A subclass must override the functions that are called for its BattleComponentType (see
    // IBattleContextComponent).
    Task<> Enter() override { throw NotImplemented(); }
    void PlayableUpdate(float in_delta_time) override { throw NotImplemented(); }
    Task<> Exit() override { throw NotImplemented(); }
    BattleResult Result() override { throw NotImplemented(); }

protected:
    RuleComponent(BattleComponentType in_type, BattleContext::Priority in_priority)
        : priority(in_priority), own_type(in_type), type(in_type) {}
    // Switches the rule on for this battle if `has_all` is true, and off if it is false. `has_all` says
    // whether the battle's data contain all parts that the rule needs. Returns `has_all`.
    bool ParticipateIf(bool has_all) {
        type = has_all ? own_type : BattleComponentType::None;
        return has_all;
    }

    BattleContext::Priority priority;

private:
    Error NotImplemented() const;

    const BattleComponentType own_type;
    BattleComponentType type;
};

// Interface for rules that restore the battle for a retry.
class IBattleRetryComponent {
public:
    virtual ~IBattleRetryComponent() = default;
    virtual void Retry() = 0;
};

// Interface for rules that let a debug command end the battle.
class IDebugBattleEndComponent {
public:
    virtual ~IDebugBattleEndComponent() = default;
    virtual void ForceBattleEnd(bool is_win) = 0;
};

// Interface for the rule that shows how an enemy dies from its last hit.
class ILastHitComponent {
public:
    virtual ~ILastHitComponent() = default;
    // Shows how the last enemy or a boss dies, and then calls `in_end_acion` with `is_last_enemy`. For other
    // enemies, calls `in_end_acion` at once.
    virtual void PlayLastHit(IEventBattleEnd::LastHit in_last_hit, bool is_last_enemy,
                             Callback<bool> in_end_acion) = 0;
};

// Interface for the rule that counts the points for defeated enemies.
class IEnemyPointComponent {
public:
    virtual ~IEnemyPointComponent() = default;
    virtual int GetEnemyPoint() const = 0;
    virtual void SetEnemyPoint(int in_point) = 0;
    virtual void AddEnemydPoint(int in_add_point, glm::vec3 in_field_ui_pos) = 0;
    virtual void AddEnemyPointFromEnemyId(int in_enemy_id, glm::vec3 in_field_ui_pos) = 0;
};

}

}
