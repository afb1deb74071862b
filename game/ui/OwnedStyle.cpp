/*
 * Joins each style the player owns with its master row and works out the sort values once, at
 * construction, so that lists can sort without further lookups.
 */
#include "game/ui/OwnedStyle.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/BattlePower.h"
#include "game/ui/StyleIcon.h"

namespace solvane {

// `master` must not be null. It is moved into the member, so the body reads the member.
OwnedStyle::OwnedStyle(const StyleParameter& style, MasterRow<StyleMasterData> master)
    : _styleMasterData(std::move(master)), _styleParameter(style) {
    sortName = LocalizeManager::instance()->GetLocalizedString(
        "StyleName_Sort", fmt::format("StyleName_Sort_{}", style.style_id));
    sortLevel = style.level;
    sortPower = SystemUtility::CalcBattlePower(style.style_id, true);
    sortStyleType = _styleMasterData->style_type;
    sortRarity = _styleMasterData->rarity;
    sortStyleId = style.style_id;
}

std::vector<OwnedStyle> OwnedStyle::All() {
    std::vector<OwnedStyle> styles;
    // Styles without a master row are left out, which keeps the constructor's precondition.
    for (const StyleParameter& style : GameDataAccessor::instance()->system->style)
        if (auto master = MasterDataAccessor::instance()->GetStyleMaster(style.style_id))
            styles.emplace_back(style, std::move(master));
    return styles;
}

void OwnedStyleCell::Show(const OwnedStyle& style) {
    _style_icon->SetData(&style._styleParameter, style._styleMasterData);
}

}
