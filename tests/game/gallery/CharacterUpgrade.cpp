/*
 * Opens the upgrade menu for a new player and goes through its tabs and its window for levels. The
 * account is prepared on the local server and carried over to the game by Refresh, so all gifts
 * must come before that call. After that the menu is worked through its own buttons and tabs.
 */
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/growth/CharacterUpgradeMenuLvPanel.h"
#include "game/menus/growth/CharacterUpgradeMenuLvUpCanvas.h"
#include "game/menus/growth/CharacterUpgradeMenuScene.h"
#include "game/platform/GameDefine.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/TipsType.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

static const Exhibit characterUpgrade("character-upgrade", [](Gallery& gallery) {
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterMaster", "CharacterLevelMaster",
                      "CharacterGalleryMaster", "CharacterProfileMaster", "CharacterCostumeMaster",
                      "CostumeModelMaster", "PartyStyleActionMaster", "PotentialReleaseMaster", "ItemMaster",
                      "StyleAwakeningMaster"});
    localserver::PlayerAccount& player = NewPlayer(gallery.game);
    player.Give(int(ItemType::Experience), GameDefine::ITEM_CHARACTER_EXP, 3000);
    for (const int style : {1002, 2002, 3001, 4001})
        player.Give(int(ItemType::Style), style, 1);
    // Comes after the styles have been given, since it works on those that the player owns.
    gallery.game.server.CompleteStyles(player);
    player.info.tutorialFlagList.push_back(int(TipsType::CharacterUpgradeMenu));
    Refresh(gallery.game);
    MenuManager::instance()->Open(MenuScene::CharacterUpgrade);
    // The menu opens over several frames, so its scene is looked up only after it has appeared.
    gallery.game.Until([] { return Game::Find<CharacterUpgradeMenuScene>(); });
    gallery.game.StepFrames(90);
    auto& menu = *Game::Find<CharacterUpgradeMenuScene>();
    gallery.Take("status");
    gallery.game.fingers.Click(*menu._characterUpgradeMenuLvPanel->_levelUpButton);
    gallery.game.StepFrames(30);
    const auto canvas = menu._characterUpgradeMenuLvPanel->_characterUpgradeMenuLvUpCanvas;
    // Asks for 20 at once through the buttons' own setter instead of many clicks.
    canvas->_countChangeButtons->SetValue(20);
    gallery.Take("level");
    // The window is closed and gets time to go before the tabs behind it are used.
    canvas->Close();
    gallery.game.StepFrames(30);
    for (const auto& [state, tab] : {std::pair("styles", 1), {"profile", 2}}) {
        menu._statusTabBar->Select(tab);
        gallery.Take(state);
    }
});
