/*
 * Fills a style's icon from up to two sources: the player's own data gives level and awakenings,
 * the master row gives rarity and background. Either may be missing, and the parts that depend on
 * it are then hidden or left alone. The picture itself is loaded through Show of the base class.
 */
#include "game/ui/StyleIcon.h"

#include "game/core/UIManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/SystemParameters.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/platform/IconAddresses.h"

namespace solvane {

void StyleIcon::OnCreate() {
    SelectableIcon::OnCreate();
    _button->AddSelectEvent({this, &StyleIcon::OnSelect});
    _button->AddDeselectEvent({this, &StyleIcon::OnDeselect});
}

void StyleIcon::SetData(const StyleParameter* inStyleParameter,
                        const MasterRow<StyleMasterData>& inStyleMasterData) {
    _parameterRoot->SetActive(inStyleParameter);
    if (inStyleParameter) {
        // A style with no awakenings shows no badge at all, rather than a 0.
        _capUnlockIcon->SetActive(inStyleParameter->awakening != 0);
        if (inStyleParameter->awakening != 0)
            _capUnlockLabel->text = std::to_string(inStyleParameter->awakening);
        _levelLabel->text = std::to_string(inStyleParameter->level);
    }
    _rarity->SetEnabled(bool(inStyleMasterData));
    if (inStyleMasterData) {
        auto ui = UIManager::instance();
        _rarity->sprite = ui->GetRaritySprite(inStyleMasterData->rarity, UIManager::RarityIconType::Type01);
        if (_changeBaseSprite) _base->sprite = ui->GetStyleBaseSprite(inStyleMasterData->style_type);
    }
    // The player's data takes precedence, so an owned style gets its picture even without a master
    // row.
    int id = inStyleParameter    ? inStyleParameter->style_id
             : inStyleMasterData ? inStyleMasterData->style_id
                                 : 0;
    if (id > 0)
        Show(id, SystemUtility::GetItemIconAddressName(id, ItemType::Style), WhenMissing::HideLoading);
    else
        Show(0, "");
}

bool StyleIcon::TryGetStyleId(int& outStyleId) const {
    // Written even on failure, so the caller then gets an id of 0 or less.
    outStyleId = Id();
    return outStyleId > 0;
}

void StyleIcon::RemoveSelectEvent() {
    // These must name the same object and methods as in OnCreate, and there is nothing to remove
    // before OnCreate has run.
    _button->RemoveSelectEvent({this, &StyleIcon::OnSelect});
    _button->RemoveDeselectEvent({this, &StyleIcon::OnDeselect});
}

void StyleIcon::OnSelect() {
    // Outside controller mode, selecting the button leaves the cursor alone.
    if (SolvaneActionsAssessor::GetIsControllerMode()) _button->CursorEnable();
}

void StyleIcon::OnDeselect() {
    if (SolvaneActionsAssessor::GetIsControllerMode()) _button->OffCursor();
}

}
