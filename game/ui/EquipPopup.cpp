/*
 * Fills a popup with the name, picture and ability texts of one owned piece of equipment. SetData
 * finds the piece, then its master row, and changes nothing unless both exist. The picture goes
 * through the virtual SetSprite, which lets MemoryPopup show a memory soul and its rarity while
 * the rest of SetData stays shared.
 */
#include "game/ui/EquipPopup.h"

#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/SkillTexts.h"
#include "game/ui/ItemIcon.h"
#include "game/ui/MemorySoulIcon.h"

namespace solvane {

void EquipPopup::OnCreate() {
    for (auto& button : {_backButton, _backgroundButton})
        button->AddClickEvent({this, &EquipPopup::ClickToClose});
}

void EquipPopup::Initialize(const WindowInitDataBase&) {
    _closeButtonLabel->text = SystemUtility::GetMenuName("CLOSE");
    _popupTitleLabel->text = "装備詳細";
}

void EquipPopup::SetData(int64_t inId) {
    const EquipParameter* equip = GameDataAccessor::instance()->GetEquipParameter(inId);
    if (!equip) return;
    // The owned piece supplies the number of released abilities; the name, picture and ability ids
    // come from this master row.
    auto master = MasterDataAccessor::instance()->GetEquipMaster(equip->equip_id);
    if (!master) return;
    _equipNameLabel->text = LocalizeManager::instance()->GetLocalizedString("Equip_Name", master->nameId);
    SetSprite(master);
    SetExtraAbility(*master, equip->extra_ability_release_num);
}

void EquipPopup::SetSprite(const MasterRow<EquipMasterData>& inMaster) {
    _equipSprite->SetData(inMaster, 0, false);
}

void EquipPopup::SetExtraAbility(const EquipMasterData& inMaster, int inExtraAbilityReleaseNum) {
    // A reference to the label's own text, so the lines are built in place. It is cleared first,
    // or the abilities of the previous piece would remain.
    std::string& text = _equipTextLabel->text;
    text.clear();
    for (int id : {inMaster.extraAbilityId1, inMaster.extraAbilityId2, inMaster.extraAbilityId3}) {
        auto ability = MasterDataAccessor::instance()->GetExtraAbilityMaster(id);
        if (!ability) continue;
        // The break goes before an ability and not after it, so a skipped id leaves no blank line:
        // if only the first and third are found, the text has two lines.
        if (!text.empty()) text += '\n';
        text += SystemUtility::GetExtraAbilityText(*ability, inExtraAbilityReleaseNum,
                                                   StyleType(inMaster.extraAbilityConStyleType));
    }
}

void EquipPopup::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::None, "EquipPopup");
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Cancel, _backButton,
                                       &_backButton->object());
    _controllerData->SetFinished();
}

void MemoryPopup::SetSprite(const MasterRow<EquipMasterData>& inMaster) {
    _memorySoulSprite->SetData(inMaster);
    _rarityIcon->sprite =
        UIManager::instance()->GetRaritySprite(inMaster->rarity, UIManager::RarityIconType::Type01);
}

}
