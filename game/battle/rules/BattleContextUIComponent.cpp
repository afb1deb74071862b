/*
 * Changes the HUD between its field and battle layouts and manages one extra display for the
 * battle. Init creates that display or reuses it, Enter and Exit switch the layouts, and OnRemove
 * deletes it.
 */
#include "game/battle/rules/BattleContextUIComponent.h"

#include "game/field/main/PlayerUI.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/platform/SceneHelpers.h"

namespace solvane::Battle::BattleContext {

Task<> BattleContextUIComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    data = in_context_data.As<IBattleUIData>();
    if (!data) co_return;
    // Exit merely hides the display, so it is created only while there is none. If creation gave
    // null, the next Init tries again.
    if (!obj)
        obj = co_await SystemUtility::CreateAssetObject(data->battle_ui_data.battle_ui_menu_addressable_name,
                                                        PlayerUI::instance()->SafeAreaObject);
    if (obj) obj->SetActive(true);
    data->ui_obj = obj;
}

Task<> BattleContextUIComponent::Enter() {
    const auto hud = PlayerUI::instance();
    if (data) hud->ShowBattleButtons(data->battle_ui_data);
    hud->BattleStart();
    SolvaneActionsAssessor::instance()->SetCurrentActionMap(SolvaneActionsAssessor::ActionMapID::Main);
    co_return;
}

Task<> BattleContextUIComponent::Exit() {
    const auto hud = PlayerUI::instance();
    if (data) hud->ShowFieldButtons(data->battle_ui_data);
    hud->BattleEnd();
    if (obj) obj->SetActive(false);
    co_return;
}

void BattleContextUIComponent::OnRemove() {
    if (obj) SceneObject::Remove(obj.Get());
}

}
