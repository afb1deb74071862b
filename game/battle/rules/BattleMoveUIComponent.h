#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Plays the animations at the battle's start and end. Rules with a lower priority wait for them.
class BattleMoveUIComponent final : public RuleComponent {
public:
    BattleMoveUIComponent()
        : RuleComponent(BattleComponentType::Start | BattleComponentType::End, Priority::Middle) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Enter() override;
    Task<> Exit() override;

private:
    // The task ends after the animation, or at once if there is none.
    Task<> Show(const std::string& animation, const Ref<SceneObject>& parent) const;

    Ref<IBattleMoveAnimData> data;
    // Each may be null.
    Ref<IBattleEndEvent> battle_end;
    Ref<ITimeUpFlag> time_up_flag;
};

}
