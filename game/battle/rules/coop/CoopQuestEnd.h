#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Reports the battle's result to the game server once the host has announced it. The end of the battle waits
// for the reply.
class RequestMultiCoopQuestEndComponent : public RuleComponent {
public:
    RequestMultiCoopQuestEndComponent() : RuleComponent(BattleComponentType::End, Priority::High) {}
    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Exit() override;
    // Called by the room; only the first call counts. `in_time` is the number of seconds that were left.
    void BattleEnd(BattleResult in_result, float in_time, int in_dead_enemy_count);

protected:
    // Whether this client has counted as many dead enemies as the host (`in_dead_enemy_count`). Always true
    // in quests that don't count dead enemies.
    virtual bool HasCounted(int in_dead_enemy_count) const { return true; }
    virtual Task<> RequestAPI();

    Ref<IAPIMultiCoopQuestEnd> quest_end;

private:
    Task<> Report(int dead_enemy_count);

    Ref<IBattleEndEvent> battle_end;
    Ref<IBCGameOverTimeData> time_limit;
    Ref<ICanRematch> rematch;
    bool is_announced = false;
    bool is_end = false;
};

// Reports the result of an event quest, with the enemies that have died.
class RequestEMultiCoopQuestEndComponent final : public RequestMultiCoopQuestEndComponent {
public:
    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;

protected:
    bool HasCounted(int in_dead_enemy_count) const override;
    Task<> RequestAPI() override;

private:
    Ref<IEnemyDeadCountData> dead_count_data;
};

// Shows the result and the rewards of a co-op quest.
class CoopResultPopup {
public:
    virtual ~CoopResultPopup() = default;
    // The task ends when the player has closed the pop-up.
    virtual Task<> Show(Ref<IAPIMultiCoopQuestEnd> in_quest_end) = 0;
};

class MultiCoopResultPopupComponent final : public RuleComponent {
public:
    MultiCoopResultPopupComponent() : RuleComponent(BattleComponentType::End, Priority::Middle) {}
    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Exit() override;

protected:
    void OnRemove() override;

private:
    Ref<IAPIMultiCoopQuestEnd> quest_end;
    // Created at the beginning of the battle, so that it appears at the end without delay. May be null.
    Ref<SceneObject> result_popup_object;
};

// Returns to the lobby. If no rematch is possible, an error window says so first.
class SendMultiCoopSceneComponent final : public RuleComponent {
public:
    SendMultiCoopSceneComponent() : RuleComponent(BattleComponentType::End, Priority::Low) {}
    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Exit() override;

private:
    Ref<ICanRematch> rematch;
};

}
