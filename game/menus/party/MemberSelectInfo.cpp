/*
 * Writes one style's data into the labels and images of an info panel, replacing what the previous
 * style left there. Texts come from the localization helpers and sprites from UIManager.
 */
#include "game/menus/party/MemberSelectInfo.h"

#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/SkillTexts.h"
#include "game/ui/EventBonusBadge.h"

namespace solvane {

void MemberSelectInfo::SetData(const PartyMemberSelectCellData& style) {
    const auto& master = style._styleMasterData;
    const auto ui = UIManager::instance();
    const auto character = MasterDataAccessor::instance()->GetCharacterMaster(master);
    // Without a character row the name is cleared, so the previous style's name doesn't stay.
    _nameLabel->text = character ? SystemUtility::GetCharacterName(character->name) : "";
    _styleNameLabel->text = SystemUtility::GetStyleName(master);
    _rarity->sprite = ui->GetRaritySprite(master->rarity, UIManager::RarityIconType::Type02);
    _typeIcon->sprite = ui->GetStyleTypeIconSprite(master->style_type);
    _levelLabel->text =
        LocalizeManager::instance()->GetLocalizedString("Menu", "STYLE_LEVEL", {int(style.sortLevel)});
    _powerNumLabel->text = LocalizeManager::instance()->ToStringInteger(style.sortPower);
    // The badges depend on the style's awakening as well as on the event data.
    SystemUtility::SetupEventBonusBadgesData(_eventBonusBadges, style.eventSpecialEffectDatas,
                                             style._styleParameter.awakening, true);
}

}
