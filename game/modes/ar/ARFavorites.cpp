/*
 * Keeps the player's favourite characters in the system save data and lets the player overwrite
 * one of the slots. ARFavorites gives direct access to the saved list, All turns that list into
 * cells for display, and FavoritePopUp writes the chosen slot and saves. Slots are identified by
 * their registration number, which is also the id of their cell.
 */
#include "game/modes/ar/ARFavorites.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/styles/CostumePages.h"
#include "game/modes/ar/ARCharacterData.h"
#include "game/ui/SmallIcons.h"

namespace solvane {

// Fills a short list up with empty slots, so callers find at least AR_FAVORITE_MAX entries. A list
// of three gets the numbers 4 and 5. The result is a reference, so changes to it go straight into
// the data to be saved.
std::vector<ARFavoriteCharacterParameter>& ARFavorites() {
    auto& favorites = GameDataAccessor::instance()->system->ar_favorite_data;
    while (favorites.size() < AR_FAVORITE_MAX)
        favorites.push_back({.registration_number = int(favorites.size()) + 1});
    return favorites;
}

std::vector<CharacterSelectMenuFavoriteIconScrollViewCellData>
CharacterSelectMenuFavoriteIconScrollViewCellData::All() {
    const auto master = MasterDataAccessor::instance();
    std::vector<CharacterSelectMenuFavoriteIconScrollViewCellData> cells;
    for (const ARFavoriteCharacterParameter& favorite : ARFavorites()) {
        auto& cell = cells.emplace_back();
        cell.id = favorite.registration_number;
        cell.label = fmt::format("お気に入り{}", cells.size());
        // An empty slot still gets its cell with id and label, so that the player can choose it.
        if (favorite.another_character_id == 0) continue;
        cell.masterData = master->GetAnotherCharacterMaster(favorite.another_character_id);
        if (!favorite.costume_data.empty())
            cell.costumeMaster = master->GetCostumeMasterData(favorite.costume_data.front().costumeId);
    }
    return cells;
}

void CharacterSelectMenuFavoriteIconScrollViewCell::Show(
    const CharacterSelectMenuFavoriteIconScrollViewCellData& data) {
    _label->text = data.label;
    _image->object().SetActive(bool(data.masterData));
    _image->SetData(data.masterData);
    _emptyImage->SetActive(!data.masterData);
    _costumeIcon->object().SetActive(bool(data.costumeMaster));
    if (data.costumeMaster) _costumeIcon->SetData({data.costumeMaster}, false);
}

Task<> FavoritePopUp::Register(std::shared_ptr<const ARCharacterData> character) {
    CommonWindowInitData window;
    window._titleText = "お気に入り登録";
    Initialize(window);
    _favorite_list->id = &CharacterSelectMenuFavoriteIconScrollViewCellData::id;
    _favorite_list->chosen = {this, [this](const auto& cell) { Choose(cell.id); }};
    _favorite_list->Set(CharacterSelectMenuFavoriteIconScrollViewCellData::All());
    // The index is -1 until the first choice. If no cell can be found for it, the list shows no
    // cursor and the OK button stays disabled until Choose runs.
    if (!_favorite_list->MoveTo(_select_index)) _favorite_list->MoveCursor(-1);
    _button2->interactable = _select_index >= 0;
    if (co_await Ask() == Choice::Ok) OnDecisionButton(*character);
}

void FavoritePopUp::Choose(int id) {
    _select_index = id;
    _button2->interactable = true;
}

// Replaces whatever the slot held. A number that isn't in the list changes nothing and saves
// nothing.
void FavoritePopUp::OnDecisionButton(const ARCharacterData& character) const {
    auto& favorites = ARFavorites();
    const auto favorite =
        std::ranges::find(favorites, _select_index, &ARFavoriteCharacterParameter::registration_number);
    if (favorite == favorites.end()) return;
    favorite->another_character_id = character.another_character_id;
    favorite->style_id = character.style_id;
    favorite->costume_data = character.costume_data;
    SaveDataManager::instance()->Save();
}

}
