#pragma once

#include "game/battle/flow/IEventBattleEnd.h"

namespace solvane {

struct BattleContextDataBase;

namespace Battle::BattleContext {

// When a rule takes part. A check stands alone.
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

// Beginning and end go by these: all of High first, together, then Middle, then Low.
enum class Priority { Low, Middle, High };

// One rule of a battle, as its controller runs it.
class IBattleContextComponent {
public:
    virtual ~IBattleContextComponent() = default;
    // Both are asked anew at every step.
    virtual BattleComponentType ComponentType() const = 0;
    virtual BattleContext::Priority Priority() const = 0;
    // Before each beginning, whatever its type: takes from the battle's data what it works on.
    virtual Task<> Init(Ref<BattleContextDataBase> in_context_data) = 0;
    // With Start, Playable and End.
    virtual Task<> Enter() = 0;
    virtual void PlayableUpdate(float in_delta_time) = 0;
    virtual Task<> Exit() = 0;
    // Of a check: Clear or GameOver once it is so.
    virtual BattleResult Result() = 0;
};

// A rule that is put on the object which starts the battle:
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
// Rules don't know each other: they meet in the battle's data. Whoever finds nothing there to work on stays
// out: `music = in_context_data.As<IBattleBGMData>(); TakesPart(bool(music));`
class RuleComponent : public Behaviour, public IBattleContextComponent {
public:
    BattleComponentType ComponentType() const final { return type; }
    BattleContext::Priority Priority() const final { return priority; }
    Task<> Init(Ref<BattleContextDataBase> in_context_data) override { co_return; }
    // Its type keeps these from being called, unless the class has its own.
    Task<> Enter() override { throw NotImplemented(); }
    void PlayableUpdate(float in_delta_time) override { throw NotImplemented(); }
    Task<> Exit() override { throw NotImplemented(); }
    BattleResult Result() override { throw NotImplemented(); }

protected:
    RuleComponent(BattleComponentType in_type, BattleContext::Priority in_priority)
        : priority(in_priority), own_type(in_type), type(in_type) {}
    // Whether it found what it needs: without that it stays out of this battle.
    bool TakesPart(bool has_all) {
        type = has_all ? own_type : BattleComponentType::None;
        return has_all;
    }

    BattleContext::Priority priority;

private:
    Error NotImplemented() const;

    const BattleComponentType own_type;
    BattleComponentType type;
};

// Of those who bring a lost battle back.
class IBattleRetryComponent {
public:
    virtual ~IBattleRetryComponent() = default;
    virtual void Retry() = 0;
};

// Of checks that developers can settle.
class IDebugBattleEndComponent {
public:
    virtual ~IDebugBattleEndComponent() = default;
    virtual void ForceBattleEnd(bool is_win) = 0;
};

// Of the one that shows last hits.
class ILastHitComponent {
public:
    virtual ~ILastHitComponent() = default;
    // Tells then whether it was the last enemy.
    virtual void PlayLastHit(IEventBattleEnd::LastHit in_last_hit, bool is_last_enemy,
                             Callback<bool> in_end_acion) = 0;
};

// Of the one that counts the points of enemies.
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
