/*
 * Shows the items for a piece's next limit break and reports whether the player holds enough of
 * them. The next row of the level cap table leads to the item needs through its `condId`, and each
 * visible cell then fills itself from one need. Without a next row, the maximum label replaces the
 * material view.
 */
#include "game/menus/equipment/upgrade/EquipUpgradeLimitBreakMaterial.h"

#include "game/core/LocalizeManager.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SystemParameters.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/ItemIcon.h"

namespace solvane {

void EquipUpgradeLimitBreakMaterialItem::SetData(const ItemCondMasterData& need) {
    const auto texts = LocalizeManager::instance();
    const auto type = ItemType(need.itemType);
    const int held = SystemUtility::GetItemNum(need.itemId);
    _icon->SetData(need.itemId, type, 0, false);
    _nameLabel->text = SystemUtility::GetItemName(need.itemId, type);
    _countLabel->text =
        fmt::format("{}/{}", texts->ToStringInteger(held), texts->ToStringInteger(need.itemNum));
    // Holding exactly the needed number is enough: 5/5 keeps the normal color, while 4/5 gets the
    // lacking color.
    _countLabel->color = held < need.itemNum ? _lackingColor : _normalColor;
}

bool EquipUpgradeLimitBreakMaterial::UpdateMaterial(const EquipParameter& piece) {
    const auto master = MasterDataAccessor::instance();
    const auto kind = master->GetEquipMaster(piece.equip_id);
    const auto next = master->GetEquipLevelCapUnlockMasterData(uint8_t(piece.level_release_num + 1),
                                                               kind->rarity, kind->equipType);
    _limitBreakMaterialView->SetActive(next != nullptr);
    _limitBreakMaxLabel->SetActive(!next);
    // False here means that no further limit break exists, not that items are lacking.
    if (!next) return false;
    const auto needs = master->GetEquipLevelCapUnlockItemMasterDatas(next->condId);
    if (needs.size() > _materialItems.size())
        log::Error("a limit break needs {} kinds of items, but only {} can be shown", needs.size(),
                   _materialItems.size());
    // Checks the whole list of needs, even those beyond the available cells, so an item that can't
    // be shown still counts. An empty list gives true.
    bool has_all = true;
    for (const auto& need : needs)
        has_all &= SystemUtility::GetItemNum(need->itemId) >= need->itemNum;
    for (size_t i = 0; i < _materialItems.size(); ++i) {
        _materialItems[i]->object().SetActive(i < needs.size());
        if (i < needs.size()) _materialItems[i]->SetData(*needs[i]);
    }
    return has_all;
}

}
