#pragma once

#include "game/battle/flow/BattleSetup.h"
#include "game/ui/WindowBase.h"

namespace solvane {

class BattleManager;
class SubMenuGrid;
struct BattlePopUpData;

// The menu of a paused battle: help, settings, another try, giving up. Which of them there are is up to its
// template.
class BattleSubMenu : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    // May be missing, but for the one that leads back to the battle.
    Ref<CustomButton> background_button, retire_button, retry_button, option_button, info_button,
        continue_button;
    Ref<SubMenuGrid> battle_sub_menu_grid;

    void Initialize(const WindowInitDataBase& data = {}) override;
    // The action runs once the menu has closed or gone.
    void Open(Callback<> in_close_action, const BattleInfoData& in_info_data);

protected:
    using PopupTransition::Open;
    // Before the grid is made.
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

// Of battles in quests and in the field. In the free field the player only leaves the battle, by the button
// that elsewhere would begin it anew.
class FieldBattleSubMenu final : public BattleSubMenu {
protected:
    void SetupButton() override;
};

}
