/*
 * Runs the style list, the style details and the way from the list to the upgrade menu and back,
 * with simulated presses. StyleRoom owns the game and a server account with several styles. Tests
 * change the account first and then call Open, which refreshes the game's data before it opens the
 * menu. Filters and levels are written straight into the game's data instead, so that a menu
 * already open has to cope with them.
 */
#include "engine/ui/Build.h"
#include "game/core/MenuScene.h"
#include "game/core/SoundManager.h"
#include "game/data/BattleStatus.h"
#include "game/data/GameEquipParameter.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/gacha/GachaStyleNamePlate.h"
#include "game/menus/growth/CharacterUpgradeMenuLvPanel.h"
#include "game/menus/styles/GrowthMenuParameters.h"
#include "game/menus/styles/StyleDetailMenuScene.h"
#include "game/menus/styles/StyleDetailSkillScrollView.h"
#include "game/menus/styles/StyleMenuScene.h"
#include "game/menus/styles/StylePreview.h"
#include "game/menus/styles/StyleUpgradeMenuScene.h"
#include "game/menus/styles/StyleUpgradeStatusAddItemCellCanvas.h"
#include "game/platform/BattlePower.h"
#include "game/ui/BackButton.h"
#include "game/ui/SortFilterButtons.h"
#include "game/ui/TipsType.h"
#include "game/ui/TutorialMask.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

struct StyleRoom : Game {
    // The base class is constructed before `player`, so NewPlayer gets a game that already exists.
    StyleRoom() : player(NewPlayer(*this)) {
        UseMasterContent({"StyleMaster", "StyleAwakeningMaster", "StyleLevelMaster", "AnotherCharacterMaster",
                          "CharacterMaster", "CharacterCostumeMaster", "CostumeModelMaster", "SkillSetMaster",
                          "SkillMaster", "AbilityMaster", "PotentialReleaseMaster",
                          "PartyStyleActionMaster"});
        // Sorting, and choosing a style other than the current one, need more than one style in
        // the list.
        for (const int style : {2002, 4001})
            player.Give(int(ItemType::Style), style, 1);
    }
    // The refresh comes first, so whatever a test has added to `player` since the constructor is
    // known to the menu. Without `opening` the menu gets no parameter, which suits the style list
    // but not the details page.
    template <class Menu> Menu& Open(MenuScene scene, MenuSceneInitParameterPtr opening = {}) {
        Refresh(*this);
        MenuManager::instance()->Open(scene, {}, std::move(opening));
        REQUIRE(Until([] { return Find<Menu>(); }));
        StepFrames(60);
        return *Find<Menu>();
    }
    void Press(const Ref<CustomButton>& button) {
        fingers.Click(*button);
        StepFrames(30);
    }
    localserver::PlayerAccount& player;
};

// Reads the ids in display order from the list's items rather than from its cells.
std::vector<int> Listed(const StyleMenuScene& menu) {
    std::vector<int> ids;
    for (const OwnedStyle& style : menu._scroll_view->Items())
        ids.push_back(style.sortStyleId);
    return ids;
}

}

TEST_CASE("the selected character style stays selected when the player sorts or filters the style menu") {
    StyleRoom room;
    const auto plays = [&](const char* music) {
        return room.Until([&] { return SoundManager::instance()->GetPlayingInfo().cueName == music; }, 10);
    };
    // Some music must play before the menu opens, because the end of the test checks that closing
    // the menu brings it back.
    SoundManager::instance()->PlayStreamCRI("sv_bgm_home", "Sound/bgm_home", true);
    REQUIRE(plays("sv_bgm_home"));
    auto& menu = room.Open<StyleMenuScene>(MenuScene::Style);
    CHECK(plays("sv_bgm_style"));
    const std::vector<int> by_name = Listed(menu);
    // No filter is set at first, so the list must hold every style the player has.
    CHECK(by_name.size() == PlayerData().style.size());
    // The second style is chosen because the first one is selected by default, and a selection
    // that was lost and set anew could look the same.
    room.Press(menu._scroll_view->CellAt(1)->_button);
    room.Press(menu._sort_filter_buttons->GetSortAscAndDesButton());
    CHECK(Listed(menu) == std::vector(by_name.rbegin(), by_name.rend()));
    // The selection follows the style, not its place. After the order is reversed, the style at
    // index 1 of n styles is at index n - 2.
    CHECK(menu._scroll_view->Current()->sortStyleId == by_name[1]);

    // This filter hides all styles, so there is none to upgrade.
    GameDataAccessor::instance()->temp->style_filter = {0x0e, 0, 0, 0};
    // Writing the filter doesn't touch the open list. The sort button makes the menu build the
    // list again, now with the filter.
    room.Press(menu._sort_filter_buttons->GetSortAscAndDesButton());
    CHECK(menu._scroll_view->_empty->IsActive());
    CHECK(!menu._determination_button->interactable);
    GameDataAccessor::instance()->temp->style_filter = {0, 0, 0, 0};
    room.Press(menu._sort_filter_buttons->GetSortAscAndDesButton());
    CHECK(menu._determination_button->interactable);
    // The selection has to survive the time when the list was empty and there was nothing to
    // select.
    CHECK(menu._scroll_view->Current()->sortStyleId == by_name[1]);
    room.Press(menu._backButton->GetButton());
    CHECK(room.Until([] { return !Game::Find<StyleMenuScene>(); }));
    CHECK(plays("sv_bgm_home"));
}

TEST_CASE(
    "after a character style's upgrade, the style menu shows the new level without sorting the list again") {
    StyleRoom room;
    room.player.info.tutorialFlagList.push_back(int(TipsType::StyleUpgradeMenu));
    auto& menu = room.Open<StyleMenuScene>(MenuScene::Style);
    // The menu selects the first item when it opens, which is why the checks below look at index
    // 0.
    const int chosen = menu._scroll_view->Current()->sortStyleId;
    room.Press(menu._determination_button);
    REQUIRE(room.Until([] { return Game::Find<StyleUpgradeMenuScene>(); }));
    room.StepFrames(60);
    const auto& upgrade = *Game::Find<StyleUpgradeMenuScene>();
    // The preview of a covered menu is inactive.
    CHECK_FALSE(menu._preview->IsActive());
    // The level is written directly, in place of a real upgrade, so the test needs neither items
    // nor a request to the server.
    GameDataAccessor::instance()->GetStyleParameter(chosen)->level = 33;
    room.Press(upgrade._backButton->GetButton());
    // The upgrade menu being gone isn't enough: the style menu is ready for checks only when it is
    // no longer busy.
    REQUIRE(room.Until([&] { return !Game::Find<StyleUpgradeMenuScene>() && !menu.IsBusy(); }));
    CHECK(menu._preview->IsActive());
    CHECK(menu._scroll_view->Items()[0].sortLevel == 33);
    CHECK(Listed(menu)[0] == chosen);
}

TEST_CASE("the player can leave the menus for styles if the server no longer sends the player's styles") {
    StyleRoom room;
    room.player.info.tutorialFlagList.push_back(int(TipsType::StyleUpgradeMenu));
    const auto& menu = room.Open<StyleMenuScene>(MenuScene::Style);
    room.Press(menu._determination_button);
    REQUIRE(room.Until([] { return Game::Find<StyleUpgradeMenuScene>(); }));
    room.StepFrames(60);
    // The styles vanish while the upgrade menu is open on one of them. Its buttons are then
    // pressed without a style behind them, and both menus must still close.
    PlayerData().style.clear();
    const auto& upgrade = *Game::Find<StyleUpgradeMenuScene>();
    room.Press(upgrade._characterUpgradeMenuLvPanel->_levelUpButton);
    room.Press(upgrade._characterUpgradeMenuLvPanel->_awakeningButton);
    room.Press(upgrade._backButton->GetButton());
    REQUIRE(room.Until([&] { return !Game::Find<StyleUpgradeMenuScene>() && !menu.IsBusy(); }));
    room.Press(menu._backButton->GetButton());
    CHECK(room.Until([] { return !Game::Find<StyleMenuScene>(); }));
}

TEST_CASE("the tutorial for character styles leads the player from the style menu to the upgrade menu") {
    StyleRoom room;
    // This flag puts the player at the start of the tutorial. It has to be on the account before
    // Open refreshes the game's data.
    room.player.info.tutorialFlagList.push_back(int(TipsType::TutorialStyleUpgradeOpen));
    // The tutorial shows the styles even if the player's filter hides all of them.
    GameDataAccessor::instance()->temp->style_filter = {0x0e, 0, 0, 0};
    auto& menu = room.Open<StyleMenuScene>(MenuScene::Style);
    const int first = menu._scroll_view->Current()->sortStyleId;
    const auto mask = Game::Find<TutorialMask>();
    REQUIRE(mask);
    // The mask lies over the menu and takes a press of its own at each step, once here and once
    // more after the other style is chosen.
    room.Press(mask->_button);
    // The tutorial doesn't accept the style that is already selected. The player must choose another style.
    room.Press(menu._determination_button);
    // An idle menu shows that the press was ignored, since opening the upgrade menu would make it
    // busy.
    CHECK_FALSE(menu.IsBusy());
    room.Press(menu._scroll_view->CellAt(1)->_button);
    CHECK(menu._scroll_view->Current()->sortStyleId != first);
    room.Press(mask->_button);
    room.Press(menu._determination_button);
    CHECK(room.Until([] { return Game::Find<StyleUpgradeMenuScene>(); }));
    CHECK_FALSE(Game::Find<TutorialMask>());
    // The account on the server must have the end of the tutorial, and exactly once, or the list
    // of flags would grow with duplicates.
    CHECK(std::ranges::count(room.player.info.tutorialFlagList, int(TipsType::TutorialStyleUpgradeEnd)) == 1);
}

TEST_CASE("in the gacha menu, the info button on a character style's name plate opens the style's details") {
    StyleRoom room;
    // The name plate is placed on a bare screen without the gacha menu, so the button must be able
    // to open the details by itself.
    auto& screen = ui::Screen(Scene::Open("News"), "Screen", 5);
    auto& plate = AuthoredTemplate::Find("Gacha/GachaStyleNamePlate")
                      ->Instantiate(screen.object())
                      .GetRequired<GachaStyleNamePlate>();
    plate.Initialize(1001);
    room.StepFrames(2);
    room.Press(plate._info_button);
    REQUIRE(room.Until([] { return Game::Find<StyleDetailMenuScene>(); }));
    room.StepFrames(60);
    room.Press(Game::Find<StyleDetailMenuScene>()->_backButton->GetButton());
    CHECK(room.Until([] { return !Game::Find<StyleDetailMenuScene>(); }));
}

TEST_CASE("the details of a character style show the same stats that battles use") {
    StyleRoom room;
    auto& menu = room.Open<StyleDetailMenuScene>(MenuScene::StyleDetail,
                                                 std::make_shared<StyleDetailMenuScene::InitParameter>(1001));
    // Reads the number in parentheses from a row. For "900(1,234)" the text after the parenthesis
    // is "1,234)", and without the other characters it is 1234. Without a parenthesis, find
    // returns npos, npos + 1 wraps to 0, and the whole text is used. A row without digits makes
    // stoi throw.
    const auto total = [&](size_t row) {
        const std::string text = menu._status_panel->_cells.at(row)->_statusCountLabel->text;
        std::string digits = text.substr(text.find('(') + 1);
        std::erase_if(digits, [](char c) { return c < '0' || c > '9'; });
        return std::stoi(digits);
    };
    // The battle's own calculation gives the expected values, so the test needs no fixed numbers
    // and holds when the master data changes.
    const BattleStatus fight = SystemUtility::CreateBattleStatus(1001);
    CHECK(total(0) == fight.hp);
    CHECK(total(1) == fight.atk);
    CHECK(total(2) == fight.def);
    CHECK(total(6) == fight.skill);
    const auto& ability =
        *menu._skill_scroll_view->_ability_cell_root->GetInChildren<StyleDetailSkillScrollViewCell>();
    // An ability that hasn't been learned shows the lock and its first level at the same time.
    CHECK(ability._lock->IsActive());
    CHECK(ability._skill_level_num_label->IsActive());
    CHECK(ability._skill_level_num_label->text == "Lv 1");
    // The button previews the style at its highest level. `fight` keeps the values of the real
    // level, so the shown total must now be greater.
    room.Press(menu._upgrade_info._max_upgrade_button);
    CHECK(total(0) > fight.hp);
    CHECK(menu._upgrade_info._level_num_label->text == "100/100");
}

TEST_CASE("the details page of a character style closes immediately if the style doesn't exist") {
    StyleRoom room;
    bool has_ended = false;
    // No style has the id 5. The menu must report its end quickly and leave no scene behind.
    MenuManager::instance()->Open(MenuScene::StyleDetail,
                                  {._onEndEvent = [&](auto, const auto&) { has_ended = true; }},
                                  std::make_shared<StyleDetailMenuScene::InitParameter>(5));
    CHECK(room.Until([&] { return has_ended; }, 10));
    CHECK(!Game::Find<StyleDetailMenuScene>());
}
