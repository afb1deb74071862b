/*
 * Runs a visit to a shop as a field event. Init hides the field's menu buttons and loads the
 * shop's sounds, Run shows the menu and waits until the player has left, and Exit undoes Init's
 * steps in reverse order.
 */
#include "game/field/shop/ShopEvent.h"

#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/shop/FieldShopMenu.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

static void ShowMenuButtons(bool is_shown) {
    const auto hud = PlayerUI::instance();
    if (!hud) return;
    hud->SetFieldMenusActive(is_shown);
    is_shown ? hud->visibility->ResetUiFadeCount() : hud->visibility->UiFadeStart();
}

void ShopEvent::Init(std::shared_ptr<const EventData> in_event_data) {
    ShowMenuButtons(false);
    SoundManager::instance()->LoadCRI(FieldShopMenu::SOUND_SHEET);
    TaskEvent::Init(std::move(in_event_data));
}

void ShopEvent::Exit() {
    TaskEvent::Exit();
    SoundManager::instance()->UnloadCRI(FieldShopMenu::SOUND_SHEET);
    ShowMenuButtons(true);
}

Task<MainStateEvent> ShopEvent::Run() {
    BlockButtons();
    // The cast to a reference throws std::bad_cast if the event was created with another type of
    // data.
    const int shop_id = dynamic_cast<const ShopEventData&>(*event_data).shop_id;
    const auto menu = co_await SystemUtility::InstantiateAssetObject<FieldShopMenu>(
        FieldShopMenu::address, PlayerUI::instance()->SafeAreaObject);
    if (!menu) {
        UIManager::instance()->ShowInoperableMessage();
        co_return MainStateEvent::None;
    }
    BringToFront(menu->object());
    TaskSource<> left;
    menu->Initialize({.shop_type_id = shop_id, .end_event = [left] { left.SetResult(); }});
    // Also stop waiting if the menu is destroyed before it calls end_event, because nothing else
    // would complete `left`.
    co_await Until([left, menu] { return left.IsDone() || !menu; });
    if (menu) SceneObject::Remove(&menu->object());
    co_return MainStateEvent::None;
}

}
