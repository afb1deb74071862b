#pragma once

#include "game/data/MasterTable.h"
#include "game/data/SystemParameters.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/ItemList.h"

namespace solvane {

class CharacterIcon;
class CostumeSelectIcon;
struct AnotherCharacterMasterData;
struct ARCharacterData;
struct CharacterCostumeMasterData;

// The number of favourite characters that the player can store, and the slots that hold them.
constexpr int AR_FAVORITE_MAX = 5;
std::vector<ARFavoriteCharacterParameter>& ARFavorites();

struct CharacterSelectMenuFavoriteIconScrollViewCellData {
    // Null for an empty slot.
    MasterRow<AnotherCharacterMasterData> masterData;
    MasterRow<CharacterCostumeMasterData> costumeMaster;
    int id = 0;
    std::string label;

    static std::vector<CharacterSelectMenuFavoriteIconScrollViewCellData> All();
};

class CharacterSelectMenuFavoriteIconScrollViewCell final
    : public ItemCell<CharacterSelectMenuFavoriteIconScrollViewCellData> {
public:
    Ref<Label> _label;
    Ref<CharacterIcon> _image;
    Ref<CostumeSelectIcon> _costumeIcon;
    Ref<SceneObject> _emptyImage;

    void Show(const CharacterSelectMenuFavoriteIconScrollViewCellData& data) override;
};

// Asks in which slot of the favourites to store a character and its costume. Initially selects the slot of
// the previous choice.
class FavoritePopUp final : public CommonWindow {
public:
    Ref<ItemList<CharacterSelectMenuFavoriteIconScrollViewCellData>> _favorite_list;

    Task<> Register(std::shared_ptr<const ARCharacterData> character);

private:
    void Choose(int id);
    void OnDecisionButton(const ARCharacterData& character) const;

    int _select_index = -1;
};

}
