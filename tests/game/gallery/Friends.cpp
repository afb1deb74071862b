/*
 * Takes pictures of the cells that show other players, and of the friend menu around them. The
 * first exhibit fills cells by hand and needs neither a player nor a menu. The second makes a
 * player, opens the menu and goes through its tabs with real taps.
 */
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/menus/social/FriendMenuScene.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/FriendUserInfoCell.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

static const Exhibit players("players", [](Gallery& gallery) {
    UseMasterContent({"HonourMaster", "StyleMaster", "CharacterMaster"});
    LoadTexts(gallery, {"FriendMenu"});
    // Takes the user by value, so the caller can change and reuse its own copy between calls.
    const auto show = [&](FriendTab tab, FriendUserInfoData user) {
        gallery.Add<FriendUserInfoCell>("FriendMenu/FriendUserInfoCell").Initialize({tab, user});
    };
    FriendUserInfoData user;
    user.name = "ぜんかくじゅうもじだよ";
    user.titleId = 17000004;
    user.comment = "毎日ログインしています！共闘クエストもいっしょに遊んでください！";
    user.favoriteStyleId = 1002;
    user.rank = 124;
    user.combatPower = 1234567;
    // 26 hours ago in milliseconds, so the last login is more than one day old.
    user.lastLoginedAt = SystemUtility::GetUnixTime() - 26 * 3600000;
    user.receiveGreeting = true;
    show(FriendTab::List, user);
    // Reset every field, so that the next cells show a user with only a name and a favourite
    // style.
    user = {};
    user.name = "MIO";
    user.favoriteStyleId = 3001;
    show(FriendTab::None, user);
    for (FriendTab tab : {FriendTab::AwaitApproval, FriendTab::Recommend})
        show(tab, user);
});

static const Exhibit friends("friends", [](Gallery& gallery) {
    UseMasterContent({"HonourMaster", "StyleMaster"});
    Game& game = gallery.game;
    NewPlayer(game);
    Refresh(game);
    MenuManager::instance()->Open(MenuScene::Friend);
    game.Until([] { return Game::Find<FriendUserInfoCell>(); });
    game.StepFrames(60);
    auto& menu = *Game::Find<FriendMenuScene>();
    const auto show = [&](FriendTab tab, const char* state) {
        // The tab's enum value serves as its index in the bar, so both must keep the same order.
        game.fingers.Click(*menu._tab_bar->GetTabCell(int(tab))->GetButton());
        // Switching tabs keeps the menu busy for a while. A picture taken earlier could show
        // unfinished contents.
        game.Until([&] { return !menu.IsBusy(); });
        game.StepFrames(20);
        gallery.Take(state);
    };
    gallery.Take("list");
    show(FriendTab::AwaitApproval, "waiting");
    show(FriendTab::Block, "nobody");
    show(FriendTab::Recommend, "others");
    show(FriendTab::Search, "search");
});
