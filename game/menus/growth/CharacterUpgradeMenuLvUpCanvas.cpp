/*
 * Lets the player pick a target level and keeps its cost up to date. SetCharacterData or
 * SetStyleData selects the experience item and finds the highest level the player can afford;
 * SetLevels then passes the limits to the counter. With each change OnChangeLevel informs the
 * owner through the callback, recalculates the cost and decides whether OK can be pressed.
 * Initialize must come before that, since it stores the callback. NeededExp hands out the cost of
 * the last choice.
 */
#include "game/menus/growth/CharacterUpgradeMenuLvUpCanvas.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/styles/StyleUpgradeWidgets.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/ItemIcon.h"

namespace solvane {

void CharacterUpgradeMenuLvUpCanvas::OnCreate() {
    SetAnswer(_okButton, Choice::Ok);
    SetAnswer(_cancelButton, Choice::Cancel);
}

void CharacterUpgradeMenuLvUpCanvas::Initialize(const CharacterUpgradeMenuLvUpCanvasData& data) {
    _initData = data;
}

// `_currentStyleRarity` selects the table, so it must be set before the first call.
int64_t CharacterUpgradeMenuLvUpCanvas::ExpOf(int level) const {
    const auto master = MasterDataAccessor::instance();
    return _currentStyleRarity ? master->GetStyleNextLevelExp(level, *_currentStyleRarity)
                               : master->GetCharacterNextLevelExp(level);
}

void CharacterUpgradeMenuLvUpCanvas::SetCharacterData(const CharacterParameter& character) {
    _expItem = GameDefine::ITEM_CHARACTER_EXP;
    // Clears what an earlier style may have left, or ExpOf would read the table for styles.
    _currentStyleRarity = {};
    _moneyData->object().SetActive(false);
    const int most = MasterDataAccessor::instance()->GetCharacterCurrentLevel(
        int64_t(character.exp) + SystemUtility::GetItemNum(_expItem));
    SetLevels(character.level, character.exp, most, GameDefine::CHARACTER_MAX_LEVEL);
}

void CharacterUpgradeMenuLvUpCanvas::SetStyleData(const StyleParameter& style) {
    const auto master = MasterDataAccessor::instance();
    const uint8_t rarity = master->GetStyleMaster(style.style_id)->rarity;
    _expItem = GameDefine::ITEM_STYLE_EXP;
    _currentStyleRarity = rarity;
    _moneyData->object().SetActive(true);
    const int cap = SystemUtility::GetStyleMaxLevel(rarity, style.awakening);
    // The level that experience alone allows, limited by the cap of the present awakening.
    const int reached =
        std::min<int>(cap, master->GetStyleGetLevel(style.exp + SystemUtility::GetItemNum(_expItem), rarity));
    const int money = SystemUtility::GetItemNum(GameDefine::ITEM_MONEY);
    int most = style.level;
    // Climbs while the money covers the whole way from the present experience to the next level.
    // If experience allows level 14 but the money ends at 12, `most` is 12. If not even one level
    // is affordable, it stays at the present level.
    while (most < reached &&
           StyleUpgradeMoneyChangeList::MoneyForStyleExp(ExpOf(most + 1) - style.exp) <= money)
        ++most;
    SetLevels(style.level, style.exp, most, cap);
}

void CharacterUpgradeMenuLvUpCanvas::SetLevels(int level, int64_t exp, int most, int cap) {
    // OnChangeLevel compares with these two fields, so they are set before the counter starts.
    _currentLevel = level;
    _currentExp = exp;
    _expIcon->SetData(_expItem, ItemType::Experience, 0, false);
    _expIcon->DisableCount();
    _maxLevelLabel->text = std::to_string(cap);
    _haveExpLabel->text = LocalizeManager::instance()->ToStringInteger(SystemUtility::GetItemNum(_expItem));
    _countChangeButtons->SetOnChangeValue({this, &CharacterUpgradeMenuLvUpCanvas::OnChangeLevel});
    _countChangeButtons->Initialize(level, level, most, cap);
}

void CharacterUpgradeMenuLvUpCanvas::OnChangeLevel(int level) {
    const auto texts = LocalizeManager::instance();
    _nextLevel = level;
    _currentLevelLabel->text = std::to_string(level);
    _initData._onParameterChangeEvent(level);

    const bool rises = level > _currentLevel;
    // Counts from the experience already gained, not from the start of the present level. With 550
    // experience and a target level that needs 900 in total, the cost is 350.
    _neddExp = rises ? ExpOf(level) - _currentExp : 0;
    const int64_t next = ExpOf(level + 1);
    // The distance to the level after the chosen one. If that level needs 1200 and the chosen one
    // 900, this shows 300. Without a rise it counts from the present experience, and 0 from ExpOf
    // means that there is no further level.
    _nextExpLabel->text = texts->ToStringInteger(next == 0 ? 0 : next - (rises ? ExpOf(level) : _currentExp));

    // What would remain in stock after the rise. It is negative if the stock is too small, which
    // also blocks the OK button.
    const int64_t left = SystemUtility::GetItemNum(_expItem) - _neddExp;
    _needExpLabel->text = texts->ToStringInteger(left);
    _needExpLabel->color = !rises     ? _defaultNeedExpColor
                           : left < 0 ? _notEnoughNeedExpColor
                                      : _remainExpColor;
    // For characters `paid` is true at once and the money list isn't touched. For styles this call
    // also refreshes the list, so it must run on each change.
    const bool paid = !_currentStyleRarity || _moneyData->SetData(_neddExp);
    _okButton->interactable = rises && left >= 0 && paid;
}

// The count is 0 while the present level is selected.
ItemData CharacterUpgradeMenuLvUpCanvas::NeededExp() const {
    return {int(ItemType::Experience), _expItem, int(_neddExp)};
}

void CharacterUpgradeMenuLvUpCanvas::OnController() {
    using Type = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::CharaLevelUp, "CharacterUpgradeLevel");
    _controllerData->SetUICommonButton(Type::Decide, _okButton);
    _controllerData->SetUICommonButton(Type::Cancel, _cancelButton);
    _countChangeButtons->SetController(_controllerData);
    _controllerData->SetFinished();
}

}
