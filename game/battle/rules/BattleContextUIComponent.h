#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Puts the display into its form for battles, and what this one shows besides.
class BattleContextUIComponent final : public RuleComponent {
public:
    BattleContextUIComponent()
        : RuleComponent(BattleComponentType::Start | BattleComponentType::End, Priority::High) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Enter() override;
    Task<> Exit() override;

protected:
    void OnRemove() override;

private:
    // May be missing; the display changes all the same.
    Ref<IBattleUIData> data;
    // For all battles of this place.
    Ref<SceneObject> obj;
};

}
