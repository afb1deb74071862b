#pragma once

#include "game/ui/CustomButton.h"

namespace solvane {

class CharacterUpgradeMenuLvUpCanvas;
class StyleUpgradeCapUnlockCell;
struct CharacterParameter;
struct ItemData;
struct StyleParameter;

// How far a character or a style has grown, with the buttons that lead further. What concerns only one of the
// two is missing in the other's.
class CharacterUpgradeMenuLvPanel final : public Behaviour {
public:
    Ref<CustomButton> _levelUpButton, _potentialButton, _awakeningButton;
    Ref<Label> _currentLevelLabel, _maxLevelLabel;
    Ref<Label> _currentPotentialLabel, _maxPotentialLabel;
    // Why a button can't be pressed.
    Ref<Label> _termsLabel;
    Ref<StyleUpgradeCapUnlockCell> _styleUpgradeCapUnlockCell;
    Ref<CharacterUpgradeMenuLvUpCanvas> _characterUpgradeMenuLvUpCanvas;
    // What is off while the player chooses a level, and what is hidden.
    std::vector<Ref<SceneObject>> _restingParts;
    Ref<SceneObject> _hiddenPart;
    // Can be used meanwhile, by finger or mouse; may be missing.
    Ref<SceneObject> _usablePart;

    // For a character the level and the potential, for a style the level and the awakening.
    void Initialize(Callback<> levelUp, Callback<> potential, Callback<> awakening);
    void SetCharacterData(const CharacterParameter& character);
    void SetStyleData(const StyleParameter& style);
    // Asks for the level to reach, and answers the experience that it costs: none when the player thinks
    // better of it.
    Task<ItemData> AskLevel(const CharacterParameter& character);
    Task<ItemData> AskLevel(const StyleParameter& style);

private:
    Task<ItemData> AskLevel();
    void SetMenuRests(bool rests);
};

}
