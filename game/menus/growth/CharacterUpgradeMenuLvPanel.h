#pragma once

#include "game/ui/CustomButton.h"

namespace solvane {

class CharacterUpgradeMenuLvUpCanvas;
class StyleUpgradeCapUnlockCell;
struct CharacterParameter;
struct ItemData;
struct StyleParameter;

// Shows the level of a character or a style, and the buttons that raise it. Some parts exist only for
// characters or only for styles, and are null otherwise.
class CharacterUpgradeMenuLvPanel final : public Behaviour {
public:
    Ref<CustomButton> _levelUpButton, _potentialButton, _awakeningButton;
    Ref<Label> _currentLevelLabel, _maxLevelLabel;
    Ref<Label> _currentPotentialLabel, _maxPotentialLabel;
    // Tells why a button can't be pressed.
    Ref<Label> _termsLabel;
    Ref<StyleUpgradeCapUnlockCell> _styleUpgradeCapUnlockCell;
    Ref<CharacterUpgradeMenuLvUpCanvas> _characterUpgradeMenuLvUpCanvas;
    // While the player chooses a level, `_disabledParts` are disabled and `_hiddenPart` is hidden.
    std::vector<Ref<SceneObject>> _disabledParts;
    Ref<SceneObject> _hiddenPart;
    // While the player chooses a level, the page is locked, but touch and mouse can still use this part of
    // it. May be null.
    Ref<SceneObject> _usablePart;

    // Sets the callbacks of the buttons. `awakening` is null for characters, `potential` is null for styles.
    void Initialize(Callback<> levelUp, Callback<> potential, Callback<> awakening);
    void SetCharacterData(const CharacterParameter& character);
    void SetStyleData(const StyleParameter& style);
    // Lets the player choose a level. Returns the experience that the level costs, or an empty ItemData if
    // the player cancels.
    Task<ItemData> AskLevel(const CharacterParameter& character);
    Task<ItemData> AskLevel(const StyleParameter& style);

private:
    Task<ItemData> AskLevel();
    void SetMenuDisabled(bool disabled);
};

}
