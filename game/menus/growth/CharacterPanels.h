#pragma once

#include "game/data/MasterTable.h"
#include "game/data/SystemParameters.h"
#include "game/ui/ItemList.h"
#include "game/ui/StatusItemCells.h"

// What the character menu tells of a character.
namespace solvane {

class CharacterIcon;
class StyleIcon;
struct AnotherCharacterMasterData;
struct StyleMasterData;

class CharacterUpgradeMenuIconScrollViewCell final : public ItemCell<MasterRow<AnotherCharacterMasterData>> {
public:
    Ref<CharacterIcon> _icon;

    void Show(const MasterRow<AnotherCharacterMasterData>& character) override;
};

struct CharacterUpgradeMenuStyleIconData {
    MasterRow<StyleMasterData> _styleMaster;
    // None of a style that the player doesn't have.
    std::optional<StyleParameter> _styleParameter;
};

class CharacterUpgradeMenuStyleIcon final : public ItemCell<CharacterUpgradeMenuStyleIconData> {
public:
    Ref<StyleIcon> _icon;
    // As far as it has awakened, or could.
    Ref<Label> _capLabel;
    Ref<SceneObject> _mask;

    void Show(const CharacterUpgradeMenuStyleIconData& style) override;
};

// His stats, without those that styles and equipment bring.
class CharacterUpgradeMenuStatusAddItemCellCanvas final : public Behaviour {
public:
    std::vector<Ref<CharacterUpgradeStatusItemCell>> _cells;

    void SetParameterData(const CharacterParameter& character);
    // The same at another level; what is better or worse there has another colour.
    void SetUpgradeData(CharacterParameter character, int level);

private:
    void Show(const CharacterParameter& character, bool isLookAhead);
};

class CharacterUpgradeMenuProfilePanel final : public Behaviour {
public:
    std::vector<Ref<CharacterUpgradeStatusItemCell>> _cells;
    Ref<Label> _profileLabel;

    void Initialize(int anotherCharacterId);
};

}
