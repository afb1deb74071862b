/*
 * Shows the profile menu of a player with a long name and comment, then the pages and the input
 * window that open from its buttons, and separately the popup for a new rank. The account is
 * changed first, then refreshed, and only then is the menu opened. The pages for styles and titles
 * are visited one after the other from the same menu, so each visit has to return to it.
 */
#include "game/core/MenuScene.h"
#include "game/data/master/CharacterRows.h"
#include "game/menus/social/ProfileMenuFavoriteStyleChange.h"
#include "game/menus/social/ProfileMenuScene.h"
#include "game/menus/social/ProfileMenuTitleChange.h"
#include "game/menus/social/ProfileMenuUserLankPopup.h"
#include "game/ui/BackButton.h"
#include "game/ui/InputWindow.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

static const Exhibit profile("profile", [](Gallery& gallery) {
    UseMasterContent({"HonourMaster", "StyleMaster", "PlayerRankMaster", "PartyStyleActionMaster",
                      "CharacterMaster", "AnotherCharacterMaster", "CharacterCostumeMaster",
                      "CostumeModelMaster", "ConCharacterGroupMaster", "ChallengeMaster",
                      "ChallengeRewardMaster", "ChallengeConditionsMaster"});
    Game& game = gallery.game;
    auto& player = NewPlayer(game);
    player.info.userData.userName = "ぜんかくじゅうもじだよ";
    player.info.userData.comment = "毎日ログインしています！共闘クエストもいっしょに遊んで！";
    player.info.userData.titleId = 17000004;
    // The title chosen above is also in this list, so the player owns the title that the card
    // shows.
    player.info.titleList = {17000001, 17000004};
    player.info.userData.exp = 5000;
    Refresh(game);
    MenuManager::instance()->Open(MenuScene::Profile);
    // The scene can be found before its texts are filled in, so wait for the id as well.
    game.Until([] {
        return Game::Find<ProfileMenuScene>() && !Game::Find<ProfileMenuScene>()->_id_label->text.empty();
    });
    game.StepFrames(120);
    gallery.Take("card");
    auto& menu = *Game::Find<ProfileMenuScene>();
    // Presses `button`, waits for `page` to become active and takes the picture. It then goes back
    // and waits until the menu isn't busy, so that the next button can be pressed.
    const auto visit = [&](const CustomButton& button, const char* state, MenuPage& page) {
        game.fingers.Click(button);
        game.Until([&] { return page.IsActive(); });
        game.StepFrames(40);
        gallery.Take(state);
        if (Game::Find<ProfileMenuScene>() != &menu) return;
        game.fingers.Click(*page._backButton->_button);
        game.Until([&] { return !menu.IsBusy(); });
        game.StepFrames(10);
    };
    visit(*menu._favorite_button, "styles", *menu._favorite_style_change);
    visit(*menu._title_button, "titles", *menu._title_change);
    game.fingers.Click(*menu._comment_button);
    game.WaitForWindow<InputWindow>();
    gallery.Take("comment");
});

static const Exhibit rank("player-rank", [](Gallery& gallery) {
    auto& popup = gallery.AddWindow<ProfileMenuUserLankPopup>("ProfileMenu/UserLankPopup");
    // The popup gets all its numbers here, so this exhibit needs no player account.
    popup.Initialize({.rank = 120, .hp_bonus = 1200, .atk_bonus = 240, .def_bonus = 180});
    popup.Open();
});
