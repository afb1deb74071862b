/*
 * Fills whichever widgets of an equipment panel are present from the data of one piece. Master
 * data supplies the icons, rarity and name, while the owned copy supplies the level, limit breaks
 * and ability level. The event badges are set up in either case.
 */
#include "game/menus/equipment/EquipMenuSelectEquipBaseInfo.h"

#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/EquipCellData.h"
#include "game/data/master/ItemRows.h"
#include "game/data/SystemParameters.h"
#include "game/menus/equipment/EquipReleaseNum.h"
#include "game/platform/SkillTexts.h"
#include "game/ui/EventBonusBadge.h"
#include "game/ui/ItemIcon.h"
#include "game/ui/MemorySoulIcon.h"
#include "game/ui/SmallIcons.h"

namespace solvane {

void EquipMenuSelectEquipBaseInfo::SetData(const EquipCellData& piece) {
    if (const auto& kind = piece.equipMasterData) {
        if (_icon) _icon->SetData(kind, 0, false);
        if (_memorySoulIcon) _memorySoulIcon->SetData(kind);
        if (_rarity)
            _rarity->sprite =
                UIManager::instance()->GetRaritySprite(kind->rarity, UIManager::RarityIconType::Type01);
        if (_equipName)
            _equipName->text = LocalizeManager::instance()->GetLocalizedString("Equip_Name", kind->nameId);
    }
    const EquipParameter* owned = piece.parameter();
    // Without an owned copy, the ability level passed to the badges is 0. The widgets for level,
    // limit breaks and ability level are then left untouched, so they keep what they showed
    // before.
    const int abilityLevel = owned ? owned->extra_ability_release_num : 0;
    if (owned) {
        if (_equipLevel) _equipLevel->text = std::to_string(owned->level);
        if (_equipReleaseNum) _equipReleaseNum->SetCurrentReleaseNum(owned->level_release_num);
        if (_equipExtraAbilityLevelIcon) _equipExtraAbilityLevelIcon->SetLevel(abilityLevel);
    }
    SystemUtility::SetupEventBonusBadgesData(_eventBonusBadges, piece.eventSpecialEffectDatas, abilityLevel,
                                             _upText);
}

}
