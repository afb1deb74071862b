#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Shows that the battle begins, and how it has ended. Others wait for that.
class BattleMoveUIComponent final : public RuleComponent {
public:
    BattleMoveUIComponent()
        : RuleComponent(BattleComponentType::Start | BattleComponentType::End, Priority::Middle) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Enter() override;
    Task<> Exit() override;

private:
    // Done when it has been shown, or when there is nothing to show.
    Task<> Show(const std::string& animation, const Ref<SceneObject>& parent) const;

    Ref<IBattleMoveAnimData> data;
    // Each may be missing.
    Ref<IBattleEndEvent> battle_end;
    Ref<ITimeUpFlag> time_up_flag;
};

}
