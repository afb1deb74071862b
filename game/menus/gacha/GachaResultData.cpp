/*
 * Builds the reward record of one drawn style from master data: a default piece first, then an
 * override from the gacha's lineup, then amulets for a duplicate.
 */
#include "game/menus/gacha/GachaResultData.h"

#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/GameDefine.h"

namespace solvane {

GachaResultData::StyleResultData DrawnStyle(int style_id, bool is_new, int gacha_id) {
    GachaResultData::StyleResultData drawn = {.style_id = style_id, .is_new = is_new};
    const auto master = MasterDataAccessor::instance();
    const auto style = master->GetStyleMaster(style_id);
    if (!style) return drawn;
    drawn.piece = {int(ItemType::Piece), style_id, master->GetStyleRarityMaster(style->rarity)};
    // The scan goes on after a match, so the last row for this style decides; without one the
    // default piece stays.
    for (const auto& row : master->GetGachaLineupMasters(gacha_id))
        if (row->style_id == style_id) drawn.piece.itemId = row->bonus_item_id;
    const auto amulets = master->GetDuplicationConvertMaster(style->rarity);
    if (amulets && !is_new)
        drawn.amulet = {int(ItemType::Amulet), GameDefine::ITEM_AMULET, amulets->convert_amulet_num};
    return drawn;
}

}
