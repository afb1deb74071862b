/*
 * Connects a pause menu to the battle's shared data. Init stores the pause action there, provided
 * that the data has both the pause and the UI part. The first pause loads the menu, and later
 * pauses open the same one again.
 */
#include "game/battle/rules/BattlePauseMenuComponent.h"

#include "game/battle/ui/BattleSubMenu.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/SceneHelpers.h"

namespace solvane::Battle::BattleContext {

Task<> BattlePauseMenuComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    pause_data = in_context_data.As<IPauseData>();
    ui_data = in_context_data.As<IBattleUIData>();
    if (pause_data && ui_data) pause_data->pause_action = {this, &BattlePauseMenuComponent::Pause};
    co_return;
}

Task<> BattlePauseMenuComponent::Open() {
    if (!battle_pause_menu) {
        battle_pause_menu = co_await SystemUtility::InstantiateAssetObject<BattleSubMenu>(
            ui_data->battle_ui_data.pause_menu_addressable_name, PlayerUI::instance()->player_ui_canvas);
        // If the menu can't be loaded, end the pause, so that the caller doesn't wait for it to close.
        if (!battle_pause_menu) co_return Close();
        battle_pause_menu->Initialize();
    }
    battle_pause_menu->Open({this, &BattlePauseMenuComponent::Close}, ui_data->battle_ui_data.info_data);
}

void BattlePauseMenuComponent::Close() {
    // The stored action is emptied before it runs, so a new one that it stores meanwhile is kept.
    // While it runs, is_pause is still true.
    std::exchange(pause_data->pause_close_action, {})();
    pause_data->is_pause = false;
}

void BattlePauseMenuComponent::OnRemove() {
    if (battle_pause_menu) SceneObject::Remove(&battle_pause_menu->object());
}

}
