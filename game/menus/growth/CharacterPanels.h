#pragma once

#include "game/data/MasterTable.h"
#include "game/data/SystemParameters.h"
#include "game/ui/ItemList.h"
#include "game/ui/StatusItemCells.h"

// Panels and list cells of the character menu.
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
    // Empty if the player doesn't have the style.
    std::optional<StyleParameter> _styleParameter;
};

class CharacterUpgradeMenuStyleIcon final : public ItemCell<CharacterUpgradeMenuStyleIconData> {
public:
    Ref<StyleIcon> _icon;
    // The highest level that the style can reach with its present awakening, or with full awakening if the
    // player doesn't have the style.
    Ref<Label> _capLabel;
    Ref<SceneObject> _mask;

    void Show(const CharacterUpgradeMenuStyleIconData& style) override;
};

// Shows a character's own stats, without those from styles and equipment.
class CharacterUpgradeMenuStatusAddItemCellCanvas final : public Behaviour {
public:
    std::vector<Ref<CharacterUpgradeStatusItemCell>> _cells;

    void SetParameterData(const CharacterParameter& character);
    // Shows the stats at another level. Values that change have another colour.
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
