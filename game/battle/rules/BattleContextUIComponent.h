#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Switches the HUD to its battle layout. Also adds the display that some kinds of battle have, such as a
// counter for enemies.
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
    // The display that this component adds to the HUD. Created for the first battle, and shown again in later
    // battles.
    Ref<SceneObject> obj;
};

}
