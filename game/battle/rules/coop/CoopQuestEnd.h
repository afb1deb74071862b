#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Once the host has said how the battle ended, tells the server so. The battle's end
// waits for that.
class RequestMultiCoopQuestEndComponent : public RuleComponent {
public:
    RequestMultiCoopQuestEndComponent() : RuleComponent(BattleComponentType::End, Priority::High) {}
    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Exit() override;
    // Told by the room; the first time counts. With the seconds that were left.
    void BattleEnd(BattleResult in_result, float in_time, int in_dead_enemy_count);

protected:
    // Whether this game knows of all who have fallen.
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

// Of an event, whose server also counts who has fallen.
class RequestEMultiCoopQuestEndComponent final : public RequestMultiCoopQuestEndComponent {
public:
    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;

protected:
    bool HasCounted(int in_dead_enemy_count) const override;
    Task<> RequestAPI() override;

private:
    Ref<IEnemyDeadCountData> dead;
};

// Shows what the quest has brought.
class CoopResultPopup {
public:
    virtual ~CoopResultPopup() = default;
    // Until the player has closed it.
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
    // Made while the battle begins, so that it is there at once; may be missing.
    Ref<SceneObject> result_popup_object;
};

// Back to the lobby: with the others when there can be another battle, else after a word about that.
class SendMultiCoopSceneComponent final : public RuleComponent {
public:
    SendMultiCoopSceneComponent() : RuleComponent(BattleComponentType::End, Priority::Low) {}
    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Exit() override;

private:
    Ref<ICanRematch> rematch;
};

}
