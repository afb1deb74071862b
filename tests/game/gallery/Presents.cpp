/*
 * Fills the present box of a new player and takes a picture of the list, after waiting for its
 * first cell and 60 more frames. The presents are sent before Refresh, and the menu opens after
 * it.
 */
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/rewards/PresentMenuScene.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

static const Exhibit presents("presents", [](Gallery& gallery) {
    using localserver::PresentSource;
    UseMasterContent({"ItemMaster", "LoginBonusMaster", "ChallengeMaster"});
    localserver::PlayerAccount& player = NewPlayer(gallery.game);
    player.rewards.presents.clear();
    player.rewards.Send({int(ItemType::Stone), 2, 300}, PresentSource::LoginBonus, "1", "3");
    player.rewards.Send({int(ItemType::Experience), 3010001, 12}, PresentSource::ExpiryChallenge, "10001");
    // With the two presents above this makes 122, enough for a list that must scroll.
    for (int i = 0; i < 120; ++i)
        player.rewards.Send({int(ItemType::Currency), 12000001, 1500}, PresentSource::Apology);
    Refresh(gallery.game);
    MenuManager::instance()->Open(MenuScene::Present);
    gallery.game.Until([] { return Game::Find<PresentBoxScrollCellView>(); });
    gallery.game.StepFrames(60);
    gallery.Take("list");
});
