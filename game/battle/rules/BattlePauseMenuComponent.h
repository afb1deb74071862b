#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane {
class BattleSubMenu;
}

namespace solvane::Battle::BattleContext {

// Lets the player pause the battle, and shows a menu meanwhile.
class BattlePauseMenuComponent final : public RuleComponent {
public:
    BattlePauseMenuComponent() : RuleComponent(BattleComponentType::None, Priority::Low) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;

protected:
    void OnRemove() override;

private:
    void Pause() { Open().Forget(); }
    Task<> Open();
    void Close();

    Ref<IPauseData> pause_data;
    Ref<IBattleUIData> ui_data;
    // Null before the first pause.
    Ref<BattleSubMenu> battle_pause_menu;
};

}
