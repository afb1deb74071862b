/*
 * Opens the gallery as a player who was given one piece of equipment, and checks its entries, its
 * cursor and its way in and out. The fixture prepares the account and the client's badge data but
 * opens no menu. Each test opens one itself and then calls the helper that waits for the gallery
 * to be filled. Clicks, keys and a connected gamepad are used in separate tests, because they
 * place the cursor differently.
 */
#include "engine/input/Input.h"
#include "game/core/MenuScene.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/input/PageCursor.h"
#include "game/menus/equipment/upgrade/EquipUpgradeMenuScene.h"
#include "game/menus/social/GalleryMenuScene.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/TipsType.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

struct Memories : Game {
    Memories() : player(NewPlayer(*this)) {
        UseMasterContent({"StyleMaster", "CharacterMaster", "AnotherCharacterMaster",
                          "CharacterGalleryMaster", "CharacterProfileMaster",
                          "CharacterRelationshipChartMaster", "EquipMaster", "ExtraAbilityMaster",
                          "SettingMaster"});
        // The account has to be complete before Refresh, which brings the client up to date with
        // it.
        player.Give(int(ItemType::Equip), 102101, 1);
        player.info.tutorialFlagList.push_back(int(TipsType::EquipmentUpgradeMenu));
        Refresh(*this);
        // Creates empty badge data. The gallery's list of unconfirmed characters is read through
        // this optional value, so it must exist.
        GameDataAccessor::instance()->badge->info.emplace();
    }
    // Waits for a gallery that was opened by the caller. The soul count is empty at first, so its
    // text shows that the contents are there.
    GalleryMenuScene& Gallery() {
        REQUIRE(Until([] {
            return Find<GalleryMenuScene>() && !Find<GalleryMenuScene>()->_soul_num_label->text.empty();
        }));
        StepFrames(40);
        return *Find<GalleryMenuScene>();
    }
    localserver::PlayerAccount& player;
};

}

TEST_CASE("the gallery still shows memory souls that the player no longer owns") {
    Memories game;
    PlayerData().quest_status.emplace_back(1001, int(QuestTypes::Main), int(QuestStatusType::Clear),
                                           std::vector<uint8_t>());
    // The player no longer has the memory soul, but the gallery must still show it.
    game.player.info.equipList.clear();
    // This is a reference, so the later check sees the changes that the menu makes.
    const auto& seen = GameDataAccessor::instance()->badge->info->gallery;
    REQUIRE(seen.GetUnconfirmedCharacterIdList().size() == 3);
    MenuManager::instance()->Open(MenuScene::Gallery);
    GalleryMenuScene& menu = game.Gallery();
    CHECK(menu._characters->Items().size() == 3);
    game.fingers.Click(*menu._characters->CellAt(2)->_button);
    // Only one character was clicked, yet the number falls from 3 to 1. One more character is
    // confirmed without a click of its own.
    CHECK(seen.GetUnconfirmedCharacterIdList().size() == 1);

    game.fingers.Click(*menu._tab_bar->GetTabCell(1)->GetButton());
    game.StepFrames(10);
    // The second entry must not open anything, so the menu stays idle. Only then is the first
    // entry opened.
    game.fingers.Click(*menu._souls->CellAt(1)->_button);
    CHECK_FALSE(menu.IsBusy());
    game.fingers.Click(*menu._souls->CellAt(0)->_button);
    REQUIRE(game.Until([&] { return menu._soul_view->IsActive(); }));
    CHECK(menu._soul_view->_text_label->text == "夕日の中、三人で笑った放課後の思い出。");
}

TEST_CASE("opening a gallery tab with the keyboard moves the cursor into the tab's contents") {
    Memories game;
    MenuManager::instance()->Open(MenuScene::Gallery);
    GalleryMenuScene& menu = game.Gallery();
    // Climbs from the focused object through its parents, so focus on any object inside `part`
    // counts. The result is false if nothing has the focus.
    const auto is_in = [&](const Behaviour& part) {
        game.StepFrames(10);
        const SceneObject* focused = menu.object().GetRequired<PageCursor>().Focused();
        while (focused && focused != &part.object())
            focused = focused->Parent();
        return focused != nullptr;
    };
    PressKey(game, "<Keyboard>/downArrow");
    CHECK(is_in(*menu._characters));
    PressKey(game, "<Keyboard>/r");
    CHECK(is_in(*menu._souls));
    PressKey(game, "<Keyboard>/r");
    // In this tab the cursor stays on the tab's own cell instead of moving into a list.
    CHECK(is_in(*menu._tab_bar->GetTabCell(2)));
    PressKey(game, "<Keyboard>/j");
    CHECK(is_in(*menu._souls));
    PressKey(game, "<Keyboard>/upArrow");
    // The next key must be pressed while the cursor is on the tab bar, to show that changing tabs
    // moves it into the contents from there too.
    REQUIRE(is_in(*menu._tab_bar));
    PressKey(game, "<Keyboard>/j");
    CHECK(is_in(*menu._characters));
}

TEST_CASE("with a gamepad connected, tapping a gallery tab moves the cursor to the tab's first entry") {
    Memories game;
    Input::ConnectGamepad(true);
    MenuManager::instance()->Open(MenuScene::Gallery);
    GalleryMenuScene& menu = game.Gallery();
    // Tab 2 comes first, so the souls tab is entered from a tab other than the one the gallery
    // starts on.
    for (const int tab : {2, 1}) {
        game.fingers.Click(*menu._tab_bar->GetTabCell(tab)->GetButton());
        game.StepFrames(10);
    }
    CHECK(menu.object().GetRequired<PageCursor>().Focused() == &menu._souls->CellAt(0)->object());
}

TEST_CASE("a menu can't be opened while another menu is still opening") {
    Memories game;
    MenuManager::instance()->Open(MenuScene::Gallery);
    // No frame passes between the two calls, so the gallery is still opening. The second request
    // must be finished at once, without a menu.
    CHECK(MenuManager::instance()->ShowMenuModal(MenuScene::EquipUpgrade).IsDone());
    game.Gallery();
    CHECK_FALSE(Game::Find<EquipUpgradeMenuScene>());
}

TEST_CASE("from the upgrade menu for memory souls, the player can open the gallery and come back") {
    Memories game;
    MenuManager::instance()->Open(MenuScene::EquipUpgrade);
    REQUIRE(game.Until([] { return Game::Find<EquipUpgradeMenuScene>(); }));
    game.StepFrames(60);
    auto& menu = *Game::Find<EquipUpgradeMenuScene>();
    game.fingers.Click(*menu._memorySoulButton);
    game.StepFrames(20);
    game.fingers.Click(*menu._galleryButton);
    GalleryMenuScene& gallery = game.Gallery();
    // Coming from the memory souls, the gallery must start on the souls tab and not on the
    // characters.
    CHECK(gallery._souls->IsActive());
    game.fingers.Click(*gallery._backButton->_button);
    // The upgrade menu stays alive beneath the gallery, so the reference to it can still be used
    // here.
    CHECK(game.Until([&] { return !Game::Find<GalleryMenuScene>() && !menu.IsBusy(); }));
}
