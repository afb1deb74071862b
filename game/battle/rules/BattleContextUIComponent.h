#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Switches the HUD to its battle layout, and shows the battle's own display.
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
    // May be null; the HUD changes to its battle layout nevertheless.
    Ref<IBattleUIData> data;
    // The battle's own display, which all battles of this object share.
    Ref<SceneObject> obj;
};

}
