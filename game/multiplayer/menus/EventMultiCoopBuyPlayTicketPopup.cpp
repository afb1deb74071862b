/*
 * Fills the ticket offer: the shared window code handles the title and body, and this class adds
 * the item's icon and both ticket counts.
 */
#include "game/multiplayer/menus/EventMultiCoopBuyPlayTicketPopup.h"

#include "game/ui/ItemIcon.h"

namespace solvane {

void EventMultiCoopBuyPlayTicketPopup::Initialize(const InitData& data) {
    CommonWindowInitData texts;
    texts._titleTableName = "EventQuestMenu";
    texts._titleKey = "BATTLE_EVENT_STAMINA_RECOVER_TITLE";
    texts._bodyText = data.offer;
    texts._ignoresHastyPresses = true;
    // The argument's type selects the base class's overload, so this isn't a recursion.
    Initialize(texts);
    _itemIcon->SetData(data.itemId, data.itemType, 0, false);
    _currentNumLabel->text = std::to_string(data.currentNum);
    _needNumLabel->text = std::to_string(data.needNum);
}

}
