/*
 * Turns a choice on either tab into an ARCharacterData and passes it to SetModel, which updates
 * the name, the preview and the button together. The choice lives in the one object behind
 * `_character_data`, which the next menu receives as well. The lists are built anew whenever a tab
 * is shown, and the earlier choice is then looked up again by its id. Begin therefore creates the
 * data and connects the lists before it selects the first tab.
 */
#include "game/modes/ar/CharacterSelectMenu.h"

#include "engine/core/Ranges.h"
#include "game/core/CoveredMenu.h"
#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/main/MainScene.h"
#include "game/field/main/PlayerUI.h"
#include "game/input/ControllerData.h"
#include "game/menus/styles/StylePreview.h"
#include "game/modes/ar/ARCharacterData.h"
#include "game/modes/ar/ARFavorites.h"
#include "game/platform/DisplayNames.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/SystemUI.h"

namespace solvane {

Task<> CharacterSelectMenu::Begin() {
    // Stays null if there is no PlayerUI. GoBack then leaves the menu in the way of the base class
    // instead of reopening a field.
    if (const auto hud = PlayerUI::instance()) field_ = hud->owner;
    if (field_) co_await field_->CloseField();
    // Needed before the first tab is shown, because ShowCharacters reads it and SetModel writes
    // into it.
    _character_data = std::make_shared<ARCharacterData>();
    co_await Prepare(KeyGuideType::Gallery, {"ARMenu", "CharacterName"}, "SELECT_TITLE");
    _character_scroll_view->id = &AnotherCharacterMasterData::another_character_id;
    _character_scroll_view->chosen = {
        this, [this](const auto& character) { SelectCharacter(character->another_character_id); }};
    _favorite_scroll_view->id = &CharacterSelectMenuFavoriteIconScrollViewCellData::id;
    _favorite_scroll_view->chosen = {this, [this](const auto& favorite) { SelectFavorite(favorite.id); }};
    _determination_button->AddClickEvent(
        {this, [this] { RunExclusive([this] { return OpenARFunctionSelectScene(); }); }});
    // There is nothing to confirm yet. SetModel enables the button with the first character.
    _determination_button->interactable = false;
    _tab_bar->SetTextList({Text("TAB_CHARACTER"), Text("TAB_FAVORITE")});
    _tab_bar->SetCallback({this, &CharacterSelectMenu::ShowTab});
    _tab_bar->Select(Characters);
    Open();
}

void CharacterSelectMenu::SetupController(ControllerData& data) { data.SetTabs(_tab_bar); }

void CharacterSelectMenu::GoBack() {
    if (!field_) return MenuSceneBase::GoBack();
    EndUse();
    ReturnToField().Forget();
}

Task<> CharacterSelectMenu::ReturnToField() {
    // Requested first, so that the player doesn't watch the field being rebuilt. The menu closes
    // only after ReopenField has finished.
    UIManager::instance()->SystemUI()->DisplayLoadScreen(true);
    co_await field_->ReopenField();
    Close();
}

void CharacterSelectMenu::ShowTab(int tab) {
    _character_scroll_view->object().SetActive(tab == Characters);
    _favorite_scroll_view->object().SetActive(tab == Favorites);
    tab == Characters ? ShowCharacters() : ShowFavorites();
}

// Returns all characters of whom the player owns a style.
static std::vector<MasterRow<AnotherCharacterMasterData>> OwnedCharacters() {
    const auto master = MasterDataAccessor::instance();
    std::vector<MasterRow<AnotherCharacterMasterData>> characters;
    for (const StyleParameter& owned : GameDataAccessor::instance()->system->style) {
        const auto style = master->GetStyleMaster(owned.style_id);
        const auto character =
            style ? master->GetAnotherCharacterMaster(style->another_character_id()) : nullptr;
        // Several styles can lead to the same character. If two owned styles belong to one
        // character and a third to another, the list gets two entries.
        if (character && !Contains(characters, character)) characters.push_back(character);
    }
    // Keeps the forms of one character next to each other: the pair (1, 12) comes before (2, 3),
    // because the second number counts only if the first ones are equal.
    std::ranges::sort(characters, {}, [](const auto& character) {
        return std::pair(character->character_id, character->another_character_id);
    });
    return characters;
}

// Lists the characters that the player owns. If the character in the preview (`_character_data`) is in the
// list, selects that character, which then changes to its usual costume.
void CharacterSelectMenu::ShowCharacters() {
    _character_scroll_view->Set(OwnedCharacters());
    // If the character isn't in the list, only the cursor is cleared. SetModel isn't called, so
    // the preview and `_character_data` stay as they are.
    if (_character_scroll_view->MoveTo(_character_data->another_character_id))
        SelectCharacter(_character_data->another_character_id);
    else
        _character_scroll_view->MoveCursor(-1);
}

void CharacterSelectMenu::ShowFavorites() {
    auto favorites = CharacterSelectMenuFavoriteIconScrollViewCellData::All();
    // Drops favourites without master data.
    std::erase_if(favorites, [](const auto& favorite) { return !favorite.masterData; });
    _favorite_scroll_view->Set(std::move(favorites));
    // `_select_id` is the favourite chosen last, or -1. If it is no longer listed,
    // SelectFavorite(-1) forgets it and leaves the button disabled.
    const bool is_there = _favorite_scroll_view->MoveTo(_select_id);
    if (!is_there) _favorite_scroll_view->MoveCursor(-1);
    SelectFavorite(is_there ? _select_id : -1);
}

// Returns the character's style for photographs, or else the newest one that the player owns.
static int StyleOf(int another_character_id) {
    const auto master = MasterDataAccessor::instance();
    // A row whose style is 0 counts as no row.
    if (const auto row = master->GetARCharacterMasterData(another_character_id); row && row->styleId != 0)
        return row->styleId;
    log::Error("ARCharacterMaster not found : characterId = {}", another_character_id);
    // Each match overwrites the one before, so the last one in the order of the player's list is
    // returned, or 0 if there is none.
    int newest = 0;
    for (const StyleParameter& owned : GameDataAccessor::instance()->system->style)
        if (const auto style = master->GetStyleMaster(owned.style_id);
            style && style->another_character_id() == another_character_id)
            newest = owned.style_id;
    return newest;
}

void CharacterSelectMenu::SelectCharacter(int another_character_id) {
    const int style = StyleOf(another_character_id);
    // The style's own id serves as the id of the costume, which replaces a costume taken over from
    // a favourite.
    SetModel({another_character_id, style, {{.costumeId = style}}});
}

void CharacterSelectMenu::SelectFavorite(int registration_number) {
    _select_id = registration_number;
    // Without a favourite, the button would confirm the character that was selected on the characters tab. If
    // there is a favourite, SetModel enables the button again.
    _determination_button->interactable = false;
    const auto& favorites = ARFavorites();
    const auto favorite =
        std::ranges::find(favorites, registration_number, &ARFavoriteCharacterParameter::registration_number);
    // A favourite with style 0 is treated like a missing one: the preview doesn't change and the
    // button stays disabled.
    if (favorite != favorites.end() && favorite->style_id != 0)
        SetModel({favorite->another_character_id, favorite->style_id, favorite->costume_data});
}

void CharacterSelectMenu::SetModel(ARCharacterData character) {
    *_character_data = std::move(character);
    const auto master = MasterDataAccessor::instance();
    // The name takes two steps, from the chosen form to its `character_id` and from there to the
    // character's row. If either row is missing, the name is empty.
    const auto form = master->GetAnotherCharacterMaster(_character_data->another_character_id);
    const auto person = form ? master->GetCharacterMaster(form->character_id) : nullptr;
    _name_text->text = person ? SystemUtility::GetCharacterName(person->name) : "";
    _guide->SetActive(false);
    _determination_button->interactable = true;
    _preview->Show(_character_data->style_id, _character_data->costume_data);
}

Task<> CharacterSelectMenu::OpenARFunctionSelectScene() {
    const auto parameter = std::make_shared<ARFunctionSelectMenuSceneInitParameter>();
    // Both menus then point to the same object, so a change that the next menu makes to it is seen
    // here too.
    parameter->_Init_data = _character_data;
    // The callback shows the current tab again, which rebuilds its list and selects the earlier
    // choice anew.
    co_await ShowMenuOver(this, MenuScene::ARFunctionSelect, parameter,
                          {this, [this] { ShowTab(_tab_bar->GetIndex()); }});
}

}
