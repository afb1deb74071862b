/*
 * Leads a new player through the team event's menus, taking pictures on the way, and shows the
 * event's reward popup on its own. OpenSeason prepares the account and waits until the menu has
 * come to rest. Two exhibits start from it: one presses its way through rewards, stamina and
 * battle preparation, the other moves the login time to the season's end while the menu is open.
 * Presses depend on the state left by the one before, so their order matters.
 */
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/modes/team-conflict/EventTeamConflictMenu.h"
#include "game/modes/team-conflict/EventTeamConflictMenuBattlePrepare.h"
#include "game/modes/team-conflict/EventTeamConflictMenuFinalPrepare.h"
#include "game/modes/team-conflict/EventTeamConflictMenuTop.h"
#include "game/modes/team-conflict/EventTeamConflictOpponentCell.h"
#include "game/modes/team-conflict/EventTeamConflictStaminaAndGem.h"
#include "game/modes/team-conflict/TeamConflictRewardPopups.h"
#include "game/modes/union/StaminaPurchasePopup.h"
#include "game/ui/InputWindow.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;
using ClientAPI::IoTeamStruggleResult;

// Gives back the menu that the game itself holds. Both login times are written after Refresh, so
// these values are the ones in force when the menu opens.
static EventTeamConflictMenu& OpenSeason(Gallery& gallery) {
    UseAllMasterContent();
    auto& player = NewPlayer(gallery.game);
    CompleteTutorials(player);
    player.info.tutorialFlagList.push_back(210011);
    player.info.stone = {.paidStone = 100, .freeStone = 70};
    Refresh(gallery.game);
    PlayerData().SetResLoginUtcTime(localserver::NowMilliseconds());
    PlayerData().last_login_time = localserver::NowMilliseconds();
    MenuManager::instance()->Open(MenuScene::EventTeamConflict);
    // The null check has to come first, because the menu may not exist during the early frames.
    // Filled opponents, an idle menu and enabled buttons are all required, or an exhibit's first
    // press could come too early.
    REQUIRE(gallery.game.Until([] {
        const auto* menu = Game::Find<EventTeamConflictMenu>();
        return menu && !menu->_topMenu->_scroller->Items().empty() && !menu->IsBusy() &&
               CustomButton::InputEnabled();
    }));
    gallery.game.StepFrames(60);
    return *Game::Find<EventTeamConflictMenu>();
}

static const Exhibit season("season", [](Gallery& gallery) {
    Game& game = gallery.game;
    auto& menu = OpenSeason(gallery);
    gallery.Take("top");
    game.fingers.Click(*menu._topMenu->_rewardButton);
    game.WaitForWindow<EventTeamConflictRewardListPopup>();
    game.StepFrames(20);
    gallery.Take("rewards");
    game.fingers.Click(*game.WaitForWindow<EventTeamConflictRewardListPopup>()._button1);
    // The button closes the popup, but the next press goes to the menu underneath, so the menu
    // must be idle again first.
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    game.fingers.Click(*menu._staminaAndGem->_staminaButton);
    game.WaitForWindow<StaminaPurchasePopup>();
    gallery.Take("stamina");
    game.fingers.Click(*game.WaitForWindow<StaminaPurchasePopup>()._button1);
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    game.fingers.Click(*menu._topMenu->_perpationButton);
    auto& prepare = *menu._battlePrepare;
    REQUIRE(game.Until([&] { return prepare.IsActive() && !prepare.IsBusy(); }));
    game.StepFrames(60);
    // After this press, the player has to wait before other opponents can be requested.
    game.fingers.Click(*prepare._opponentResetButton);
    // The active time image proves that the press took effect and the waiting time has begun,
    // which is what the picture is meant to show.
    REQUIRE(game.Until([&] { return prepare._opponentResetTimeImage->ActiveSelf() && !prepare.IsBusy(); }));
    gallery.Take("prepare");
    game.fingers.Click(*prepare._changeTeamNameButton);
    game.WaitForWindow<InputWindow>();
    gallery.Take("name");
    game.fingers.Click(*game.WaitForWindow<InputWindow>()._button1);
    REQUIRE(game.Until([&] { return !prepare.IsBusy(); }));
    // Cells count from 0, so this challenges the second opponent.
    game.fingers.Click(*prepare._opponentCell.at(1)->_button);
    auto& versus = *prepare._finalPrepare;
    REQUIRE(game.Until([&] { return versus.IsActive() && !versus.IsBusy(); }));
    game.StepFrames(90);
    gallery.Take("versus");
});

static const Exhibit seasonResult("season-result", [](Gallery& gallery) {
    UseAllMasterContent();
    LoadTexts(gallery, {"Menu", "TeamStruggleSystem", "ItemName"});
    // The icons are loaded before the popup that belongs to them is created.
    gallery.game.Run(
        UIManager::instance()->LoadSpriteAtlas(SpriteAtlasNameEnum::Icon_TeamConflict_SpriteAtlas));
    // The stored points stay below the result's: 132,600 - 131,500 leaves a gain of 1,100.
    PlayerData().team_conflict_data.SetPoint(131'500);
    IoTeamStruggleResult result = {.ranking = 4, .point = 132'600, .battleCount = 120};
    result.rewardList = {{5, 2, 100}, {24, 24000001, 400}, {13, 13000001, 1}};
    auto& popup = gallery.AddWindow<EarnRewardsPopup>(EarnRewardsPopup::address);
    popup.Initialize(result);
    popup.Open();
    gallery.Take("");
});

static const Exhibit seasonOver("season-over", [](Gallery& gallery) {
    auto& menu = OpenSeason(gallery);
    const auto season =
        MasterDataAccessor::instance()->GetTeamStruggleMasterData(PlayerData().team_conflict_data.seasonId);
    // This must follow OpenSeason, which sets the login time to now and would undo it. The menu is
    // already open, so the exhibit shows it noticing the end by itself within ten frames.
    PlayerData().SetResLoginUtcTime(season->GetEndDateEpoch());
    gallery.game.StepFrames(10);
    REQUIRE(menu._topMenu->_totallingObject->ActiveSelf());
    gallery.Take("");
});
