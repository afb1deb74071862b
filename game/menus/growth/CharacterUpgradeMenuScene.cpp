/*
 * Runs a menu with a list of characters on one side and tabs about the selected one on the other.
 * Begin connects the widgets, fills the list and makes the first selection; after that, Select
 * changes the selection and ShowCharacter redraws the widgets from the game data. Leveling up,
 * releasing potential and visiting the style menu are tasks started through RunExclusive, and each
 * of them leads back to ShowCharacter. The state they share is `_selectAnotherCharacterId`, which
 * Character() turns into the player's current data.
 */
#include "game/menus/growth/CharacterUpgradeMenuScene.h"

#include "game/core/CoveredMenu.h"
#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/StoryRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/menus/growth/CharacterUpgradeMenuLvPanel.h"
#include "game/menus/growth/CharacterUpgradeMenuLvUpCanvas.h"
#include "game/menus/growth/PotentialPopups.h"
#include "game/menus/home/MenuTutorials.h"
#include "game/menus/styles/GrowthMenuParameters.h"
#include "game/menus/styles/StylePreview.h"
#include "game/net/api/GrowthAPI.h"
#include "game/platform/DisplayNames.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TutorialMaskOrganizer.h"

namespace solvane {

using Characters = std::vector<MasterRow<AnotherCharacterMasterData>>;

// Returns the characters for whom the player owns a style, in the order of the gallery menu. Leaves out
// characters that aren't in `only`, unless no character would remain.
static Characters OwnedCharacters(const std::vector<int>& only) {
    const auto master = MasterDataAccessor::instance();
    const auto data = GameDataAccessor::instance();
    Characters characters;
    // Several styles can belong to one character, so an id that was already seen is skipped. With
    // styles of the characters 5, 5 and 7, the second 5 fails to insert and the result holds 5 and
    // 7 once each.
    std::set<int> known;
    for (const StyleParameter& style : data->system->style) {
        const auto row = master->GetStyleMaster(style.style_id);
        const int id = row ? row->another_character_id() : 0;
        if (!known.insert(id).second || (!only.empty() && std::ranges::count(only, id) == 0)) continue;
        auto character = master->GetAnotherCharacterMaster(id);
        // The list shows rows by `another_character_id`, but the player's progress is stored by
        // `character_id`. A row without such progress is left out, since Character() requires it.
        if (character && data->GetCharacterParameter(character->character_id))
            characters.push_back(std::move(character));
    }
    // The second call passes an empty filter, so it can't get here again. The result is still
    // empty if the player owns no fitting style at all.
    if (characters.empty() && !only.empty()) return OwnedCharacters({});
    // Characters without a gallery row get the highest possible key and go last. The sort is
    // stable, so they keep the order in which the player's styles named them.
    std::ranges::stable_sort(characters, {}, [&](const auto& character) {
        const auto gallery = master->GetCharacterGalleryMaster(character->another_character_id);
        return gallery ? gallery->display_order : std::numeric_limits<int>::max();
    });
    return characters;
}

Task<> CharacterUpgradeMenuScene::Begin() {
    const auto opening =
        MenuManager::instance()->GetSceneInitParameter<CharacterUpgradeMenuSceneInitParameter>();
    // The menu can be opened without a parameter; the defaults then apply.
    const auto wishes = opening ? *opening : CharacterUpgradeMenuSceneInitParameter();
    co_await Prepare(KeyGuideType::Member,
                     {"Menu", "CharacterName", "CharacterVoice", "CharacterProfile", "ItemName", "PieceName"},
                     "CHARACTER_UPGRADE_MENU_TITLE");
    _tipsButton->Initialize(TipsType::CharacterUpgradeMenu);
    _statusTabBar->SetTextList({Text("BASE_STATUS"), Text("MEMBER_STYLE"), Text("PROFILE")});
    // The cells of the tab bar are addressed by the value of `Tab`, so the texts above must stay
    // in the order of that enum.
    for (const auto& [tab, isHidden] :
         {std::pair(Tab::Style, wishes._isNoStyleTab), {Tab::Profile, wishes._isNoProfileTab}})
        _statusTabBar->GetTabCell(int(tab))->object().SetActive(!isHidden);
    _statusTabBar->SetCallback({this, &CharacterUpgradeMenuScene::ShowTab});
    _statusTabBar->Select(int(Tab::Status));

    _characterUpgradeMenuLvPanel->Initialize({this, [this] { RunExclusive([this] { return LevelUp(); }); }},
                                             {this, [this] { RunExclusive([this] { return Migrate(); }); }},
                                             {});
    // While the player tries out levels, the status display gets the chosen level along with the
    // unchanged character. Nothing is stored by this; ShowCharacter later puts the real values
    // back.
    _characterUpgradeMenuLvPanel->_characterUpgradeMenuLvUpCanvas->Initialize(
        {._onParameterChangeEvent = {
             this, [this](int level) { _characterParameterData->SetUpgradeData(Character(), level); }}});
    // Choosing a style and holding it do the same thing: both open the style menu for it.
    _characterUpgradeMenuStyleScrollView->chosen = _characterUpgradeMenuStyleScrollView->held = {
        this, [this](const CharacterUpgradeMenuStyleIconData& style) {
            RunExclusive([&] { return CheckStyle(style._styleMaster->style_id); });
        }};

    _scrollerView->id = [](const auto& character) { return character->another_character_id; };
    // Choosing another character selects it. Choosing the one that is already selected moves the
    // cursor on into the open tab, so a second press on the same character leads to its controls.
    _scrollerView->chosen = {this, [this](const auto& character) {
                                 const int id = character->another_character_id;
                                 id == _selectAnotherCharacterId ? EnterTab() : Select(id);
                             }};
    _scrollerView->Set(OwnedCharacters(wishes._narrowDownCharacterList));
    _scrollerView->MoveTo(wishes._anotherCharacterId);
    // The selection is read back from the list after MoveTo, because the wished character may be
    // absent from the list. The id starts at 0, so this first call to Select isn't mistaken for a
    // repeated selection.
    Select(_scrollerView->RequireCurrent()->another_character_id);
    PlayMusic("sv_bgm_style", "Sound/bgm_style");
    Open();
}

void CharacterUpgradeMenuScene::SetupController(ControllerData& data) {
    data.SetTabs(_statusTabBar);
    // Cancel goes to PressCancel instead of straight to the back button, because within a tab it
    // must first bring the cursor back to the characters.
    data.SetUICommonAction(ControllerData::UICommonType::Cancel,
                           {this, &CharacterUpgradeMenuScene::PressCancel},
                           &_backButton->GetButton()->object());
}

// Tries the level button, the potential button and the style list in this order, and stops at the
// first that is active and usable. If the level button can't be used but the potential button can,
// the cursor lands on the latter. If none qualifies, the cursor stays on the characters.
void CharacterUpgradeMenuScene::EnterTab() {
    auto& cursor = object().GetRequired<PageCursor>();
    if (!cursor.Focused()) return;
    const CharacterUpgradeMenuLvPanel& growth = *_characterUpgradeMenuLvPanel;
    for (const Ref<Control>& place : {Ref<Control>(growth._levelUpButton),
                                      {growth._potentialButton},
                                      {_characterUpgradeMenuStyleScrollView}})
        if (place->IsActive() && place->IsUsable()) return cursor.MoveTo(place);
}

void CharacterUpgradeMenuScene::PressCancel() {
    auto& cursor = object().GetRequired<PageCursor>();
    const Ref<SceneObject>& tab = _statusTabPanels.at(size_t(_statusTabBar->GetIndex()));
    // While a task is running, or when the cursor isn't inside the open tab, the press is handed
    // to the back button, which then decides what happens. Only the remaining case moves the
    // cursor.
    if (IsBusy() || !cursor.IsSeenIn(*tab)) return _backButton->GetButton()->ClickEventController();
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Back);
    // Scroll back to the selected character, which the player may have scrolled out of view.
    _scrollerView->MoveCursor(_scrollerView->CursorIndex());
    cursor.MoveTo(_scrollerView);
}

void CharacterUpgradeMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    // The tutorial starts from the callback given to the tips window, not beside it, so that the
    // two don't compete for the screen. Nothing waits for its task.
    UIManager::instance()->OpenTipsWindow(TipsType::CharacterUpgradeMenu, true,
                                          {this, [this] {
                                               if (MenuTutorial::About(MenuScene::CharacterUpgrade)->IsDue())
                                                   RunTutorial().Forget();
                                           }});
}

// Looks the character up anew on each call, so after a successful request it already gives the new
// values. It needs a valid selection, and the reference points into the game data: take a copy to
// keep old values, as LevelUp does.
const CharacterParameter& CharacterUpgradeMenuScene::Character() const {
    const auto form = MasterDataAccessor::instance()->GetAnotherCharacterMaster(_selectAnotherCharacterId);
    return GameDataAccessor::instance()->RequireCharacter(form->character_id);
}

// Exactly one panel is active for a valid index. PressCancel relies on the same match between the
// index of the tab bar and the index of the panel.
void CharacterUpgradeMenuScene::ShowTab(int tab) {
    for (int i = 0; i < int(_statusTabPanels.size()); ++i)
        _statusTabPanels[size_t(i)]->SetActive(i == tab);
}

void CharacterUpgradeMenuScene::Select(int anotherCharacterId) {
    if (anotherCharacterId == _selectAnotherCharacterId) return;
    // Close the panel for choosing a level, which was opened for the previous character.
    _characterUpgradeMenuLvPanel->_characterUpgradeMenuLvUpCanvas->Close();
    // Must be set before the calls to Character() and ShowCharacter below, which both start from
    // this id.
    _selectAnotherCharacterId = anotherCharacterId;
    const auto master = MasterDataAccessor::instance();
    const auto gallery = master->GetCharacterGalleryMaster(anotherCharacterId);
    const auto styles = master->GetStyleMasters(anotherCharacterId);
    // Show the character in the same costume as the gallery menu. Characters that aren't in the gallery menu
    // wear the costume of their first style.
    _preview->Show(gallery ? gallery->costumeId : styles.at(0)->style_id);
    _characterNameLabel->text =
        SystemUtility::GetCharacterName(master->GetCharacterMaster(Character().character_id)->name);
    _characterProfilePanel->Initialize(anotherCharacterId);
    ShowCharacter();
    // Comes after ShowCharacter, which fills the list with the new character's styles. The
    // refreshes after a level-up or a release call ShowCharacter alone, so they don't send the
    // cursor back to the first style.
    _characterUpgradeMenuStyleScrollView->MoveCursor(0);
}

void CharacterUpgradeMenuScene::ShowCharacter() {
    _characterParameterData->SetParameterData(Character());
    _characterUpgradeMenuLvPanel->SetCharacterData(Character());
    std::vector<CharacterUpgradeMenuStyleIconData> styles;
    for (const auto& style : MasterDataAccessor::instance()->GetStyleMasters(_selectAnotherCharacterId)) {
        // The list covers all the styles found for the character, owned or not. A style the player
        // doesn't own gets no parameter; an owned one gets a copy, so the list doesn't hold on to
        // a pointer into the game data.
        const StyleParameter* owned = GameDataAccessor::instance()->GetStyleParameter(style->style_id);
        styles.push_back({style, owned ? std::optional(*owned) : std::nullopt});
    }
    _characterUpgradeMenuStyleScrollView->Set(std::move(styles));
}

Task<> CharacterUpgradeMenuScene::LevelUp() {
    // This must be a copy, because the request changes the game data. For a rise from level 10 to
    // 12, `before.level` is still 10 when Character().level already gives 12, and the toast needs
    // both.
    const CharacterParameter before = Character();
    const ItemData experience = co_await _characterUpgradeMenuLvPanel->AskLevel(before);
    // An amount of 0 means that there is nothing to spend, and no request is sent.
    if (experience.itemNum > 0) {
        PlayGrowthSound(_selectAnotherCharacterId, SoundManager::SystemVoiceType::CharaLevelup);
        if (co_await Change<ClientAPI::CharacterUpgradeAPI>(before.character_id, experience))
            CharacterUpgradeMenuLvUpToast::ShowRise(before.level, Character().level, "LEVEL_UP");
    }
    // Runs even if the player backed out or the request failed, since the status display may still
    // show the values of a level that was only tried out.
    ShowCharacter();
}

Task<> CharacterUpgradeMenuScene::Migrate() {
    co_await ReleasePotential(_popups, _selectAnotherCharacterId);
    // ReleasePotential doesn't tell whether a step was released, so the display is refreshed in
    // either case.
    ShowCharacter();
}

Task<> CharacterUpgradeMenuScene::CheckStyle(int styleId) {
    const auto parameter = std::make_shared<StyleUpgradeMenuSceneInitParameter>();
    parameter->_styleId = styleId;
    parameter->_isCharacterUpgradeEnable = false;
    // The style menu can change the player's styles, so ShowCharacter is passed along as the
    // callback to bring this menu up to date.
    return ShowMenuOver(this, MenuScene::StyleUpgrade, parameter,
                        {this, &CharacterUpgradeMenuScene::ShowCharacter});
}

Task<> CharacterUpgradeMenuScene::RunTutorial() {
    const auto mask = co_await OpenTutorialMask();
    co_await mask->Explain(Rect::Of(_scrollerView->object()), "CHARACTER_CHOOSE");
    co_await mask->Explain(Rect::Of(_characterUpgradeMenuLvPanel->object()), "CHARACTER_GROW");
    // The mask is released before the completion is reported, so the player doesn't sit behind it
    // during that wait. The completion comes last, so a tutorial that ends early isn't reported
    // from here.
    UIManager::instance()->ReleaseTutorialMask(mask);
    co_await TutorialMaskOrganizer::Utility::TutorialComplete(TipsType::TutorialCharUpgradeEnd);
}

}
