#include "game/ui/StyleIcon.h"

#include "game/core/UIManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/SystemParameters.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/platform/SystemUtility.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

void StyleIcon::OnCreate() {
    _button->AddClickEvent({this, &StyleIcon::OnClick});
    _button->AddLongTapEvent({this, &StyleIcon::OnLongTap});
    _button->AddSelectEvent({this, &StyleIcon::OnSelect});
    _button->AddDeselectEvent({this, &StyleIcon::OnDeselect});
}

void StyleIcon::SetData(const StyleParameter* inStyleParameter,
                        const MasterRow<StyleMasterData>& inStyleMasterData) {
    _styleId = inStyleParameter    ? inStyleParameter->style_id
               : inStyleMasterData ? inStyleMasterData->style_id
                                   : 0;
    _parameterRoot->SetActive(inStyleParameter);
    if (inStyleParameter) {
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
    LoadThumbnail().Forget();
}

Task<> StyleIcon::LoadThumbnail() {
    int id = 0;
    // Without a style the indicator stays.
    if (!TryGetStyleId(id)) return ShowPicture(_handler, "", _thumbnail, _loading);
    return ShowPicture(_handler, SystemUtility::GetItemIconAddressName(id, ItemType::Style), _thumbnail,
                       _loading, WhenMissing::HideLoading);
}

bool StyleIcon::TryGetStyleId(int& outStyleId) const {
    outStyleId = _styleId;
    return outStyleId > 0;
}

void StyleIcon::AddLongTapEvent(Callback<int> inOnLongTapEvent) {
    _onLongTapEvent = std::move(inOnLongTapEvent);
    _button->SetLongTapEnabled(bool(_onLongTapEvent));
}

void StyleIcon::RemoveButtonEvent() {
    _onClickEvent = {};
    AddLongTapEvent({});
}

void StyleIcon::RemoveSelectEvent() {
    _button->RemoveSelectEvent({this, &StyleIcon::OnSelect});
    _button->RemoveDeselectEvent({this, &StyleIcon::OnDeselect});
}

void StyleIcon::Tell(Callback<int> listener) const {
    if (int id = 0; TryGetStyleId(id)) listener(id);
}

void StyleIcon::OnSelect() {
    if (SolvaneActionsAssessor::GetIsControllerMode()) _button->CursorEnable();
}

void StyleIcon::OnDeselect() {
    if (SolvaneActionsAssessor::GetIsControllerMode()) _button->OffCursor();
}

}
