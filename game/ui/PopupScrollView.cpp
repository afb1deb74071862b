/*
 * Fills one row of the list of expired mission rewards with the item's icon, name and count and
 * the mission it came from.
 */
#include "game/ui/PopupScrollView.h"

#include "game/core/LocalizeManager.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/MissionRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/ui/CommonItemListCell_Small.h"

namespace solvane {

void ExpiredPopupScrollViewCell::UpdateData(const CustomScrollItem& item) {
    // A reference cast, so an item of another type throws std::bad_cast.
    auto& data = dynamic_cast<const ExpiredListScrollItemData&>(*item);
    auto type = ItemType(data.item_data.itemType);
    auto texts = LocalizeManager::instance();
    auto mission = MasterDataAccessor::instance()->GetChallengeMasterData(data.challengeId);
    object().SetActive(true);
    _item_name->text = CommonItemListCell_Small::SetName(type, data.item_data.itemId);
    item_icon->SetData(data.item_data.itemId, type, data.item_data.itemNum, false);
    item_icon->SetNumTextEnable(true);
    _challenge_text->text = texts->GetLocalizedString(
        "MissionMenu", "EXPIRED_TEXT",
        {mission ? texts->GetLocalizedString("MissionName", mission->nameId) : std::string()});
}

}
