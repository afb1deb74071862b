#include "game/field/events/ArenaShareMenuEvent.h"

#include "game/core/UIManager.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

Task<MainStateEvent> ArenaShareMenuEvent::Run() {
    BlockButtons();
    const auto& offer = dynamic_cast<const ArenaShareMenuEventData&>(*event_data);
    const auto ticket = offer.friend_ticket_info;
    const auto menu = co_await SystemUtility::InstantiateAssetObject<ArenaFieldShareMenu>(
        ArenaFieldShareMenu::address, offer.ui_parent);
    if (!menu) {
        UIManager::instance()->ShowInoperableMessage();
        co_return MainStateEvent::None;
    }
    const Task<> left = menu->StartState(ticket);
    // The menu's parent belongs to the field. If the field closes, the menu is destroyed with it.
    co_await Until([left, menu] { return left.IsDone() || !menu; });
    if (menu) SceneObject::Remove(&menu->object());
    co_return MainStateEvent::None;
}

}
