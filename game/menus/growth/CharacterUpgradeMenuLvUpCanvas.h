#pragma once

#include "game/ui/WindowBase.h"

namespace solvane {

class CountChangeButtons;
class ItemIcon;
class StyleUpgradeMoneyChangeList;
struct CharacterParameter;
struct ItemData;
struct StyleParameter;

struct CharacterUpgradeMenuLvUpCanvasData : WindowInitDataBase {
    // Called with each level that the player selects before confirming.
    Callback<int> _onParameterChangeEvent;
};

// Lets the player choose the level that a character or a style is to reach, and shows what that costs.
class CharacterUpgradeMenuLvUpCanvas final
    : public WindowBase<CharacterUpgradeMenuLvUpCanvasData, PopupTransition> {
public:
    Ref<CustomButton> _okButton, _cancelButton;
    Ref<CountChangeButtons> _countChangeButtons;
    Ref<Label> _currentLevelLabel, _maxLevelLabel, _nextExpLabel, _haveExpLabel, _needExpLabel;
    Ref<ItemIcon> _expIcon;
    // Hidden for characters: only the levels of styles cost money.
    Ref<StyleUpgradeMoneyChangeList> _moneyData;
    Color _defaultNeedExpColor = {0, 0, 0, 1};
    Color _notEnoughNeedExpColor = {1, 0, 0, 1};
    Color _remainExpColor = {0, 0, 1, 1};

    void Initialize(const CharacterUpgradeMenuLvUpCanvasData& data) override;
    void SetCharacterData(const CharacterParameter& character);
    void SetStyleData(const StyleParameter& style);
    int Level() const { return _nextLevel; }
    // The experience that the chosen level costs.
    ItemData NeededExp() const;

protected:
    void OnCreate() override;
    void OnController() override;

private:
    // Returns the total experience that a level needs; 0 for a level that doesn't exist.
    int64_t ExpOf(int level) const;
    void SetLevels(int level, int64_t exp, int most, int cap);
    void OnChangeLevel(int level);

    CharacterUpgradeMenuLvUpCanvasData _initData;
    int _expItem = 0;
    // The rarity of the style that is upgraded. Empty if a character is upgraded.
    std::optional<uint8_t> _currentStyleRarity;
    int64_t _currentExp = 0, _neddExp = 0;
    int _currentLevel = 0, _nextLevel = 0;
};

}
