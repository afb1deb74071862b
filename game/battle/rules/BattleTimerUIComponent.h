#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Counts the time of the battle down. What follows when it is over is up to others.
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

// Shows the host's clock instead.
class MultiCoopBattleTimerUIComponent final : public BattleTimerUIComponent {
public:
    void PlayableUpdate(float in_delta_time) override;

protected:
    void Begin(float in_time_limit) override;
};

}
