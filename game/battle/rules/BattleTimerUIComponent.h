#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Shows the remaining time and counts it down. Other rules decide what happens when the time is up.
class BattleTimerUIComponent : public RuleComponent {
public:
    BattleTimerUIComponent() : RuleComponent(BattleComponentType::Playable, Priority::Middle) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    void PlayableUpdate(float in_delta_time) override;

protected:
    void OnRemove() override;
    virtual void Begin(float in_time_limit);

    Ref<TimerUI> ui;
};

// In co-op battles, shows the remaining time that the host sends to all clients.
class MultiCoopBattleTimerUIComponent final : public BattleTimerUIComponent {
public:
    void PlayableUpdate(float in_delta_time) override;

protected:
    void Begin(float in_time_limit) override;
};

}
