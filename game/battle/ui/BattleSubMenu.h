#pragma once

#include "game/battle/flow/BattleSetup.h"
#include "game/ui/WindowBase.h"

namespace solvane {

class BattleManager;
class SubMenuGrid;
struct BattlePopUpData;

// The menu of a paused battle: rules, options, retry and retire. The menu's template in content/ decides
// which of these buttons exist.
class BattleSubMenu : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    // All but `continue_button` may be null.
    Ref<CustomButton> background_button, retire_button, retry_button, option_button, info_button,
        continue_button;
    Ref<SubMenuGrid> battle_sub_menu_grid;

    void Initialize(const WindowInitDataBase& data = {}) override;
    // The action runs when the menu has closed or was removed.
    void Open(Callback<> in_close_action, const BattleInfoData& in_info_data);

protected:
    using PopupTransition::Open;
    // Shows and hides buttons before the grid arranges them.
    virtual void SetupButton() {}
    void FinishOpen() override;
    void FinishClose() override;
    void OnController() override;
    void OnRemove() override;
    void OnBackKey() override;

private:
    void SetButtonEvent(const Ref<CustomButton>& button, Task<> (BattleSubMenu::*answer)());
    Task<> Retire();
    Task<> Retry();
    Task<> ShowOptions();
    Task<> ShowInfo();
    Task<> Ask(BattlePopUpData question, void (BattleManager::*order)());
    void TellClosed();

    BattleInfoData info_data;
    Callback<> close_action;
    Ref<PopupTransition> shown_popup;
};

// The menu for battles in quests and in the field. In free mode, where the player walks about outside of the
// story, the retry button ends the battle instead of restarting it.
class FieldBattleSubMenu final : public BattleSubMenu {
protected:
    void SetupButton() override;
};

}
