#include "game/core/MenuManager.h"
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/modes/team-conflict/EventTeamConflictMenu.h"
#include "game/modes/team-conflict/EventTeamConflictMenuBattlePrepare.h"
#include "game/modes/team-conflict/EventTeamConflictMenuFinalPrepare.h"
#include "game/modes/team-conflict/EventTeamConflictMenuTop.h"
#include "game/modes/team-conflict/EventTeamConflictOpponentCell.h"
#include "game/modes/team-conflict/EventTeamConflictStaminaAndGem.h"
#include "game/modes/team-conflict/TeamConflictRewardPopups.h"
#include "game/modes/union/StaminaPurchasePopup.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/InputWindow.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

static EventTeamConflictMenu& OpenSeason(Gallery& gallery) {
    UseAllMasterContent();
    UseTodaysContent({"TeamStruggleMaster"});
    auto& player = NewPlayer(gallery.game);
    KnowLessons(player);
    player.info.tutorialFlagList.push_back(210011);
    player.info.stone = {.paidStone = 100, .freeStone = 70};
    Refresh(gallery.game);
    PlayerData().SetResLoginUtcTime(localserver::NowMilliseconds());
    PlayerData().last_login_time = localserver::NowMilliseconds();
    MenuManager::instance()->Open(MenuScene::EventTeamConflict);
    REQUIRE(gallery.game.Until([] {
        const auto* menu = Game::Find<EventTeamConflictMenu>();
        return menu && !menu->_topMenu->_scroller->Items().empty() && !menu->IsBusy() &&
               CustomButton::InputEnabled();
    }));
    gallery.game.Frames(60);
    return *Game::Find<EventTeamConflictMenu>();
}

static const Exhibit season("season", [](Gallery& gallery) {
    Game& game = gallery.game;
    auto& menu = OpenSeason(gallery);
    gallery.Take("top");
    game.fingers.Click(*menu._topMenu->_rewardButton);
    game.Opened<EventTeamConflictRewardListPopup>();
    game.Frames(20);
    gallery.Take("rewards");
    game.fingers.Click(*game.Opened<EventTeamConflictRewardListPopup>()._button1);
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    game.fingers.Click(*menu._staminaAndGem->_staminaButton);
    game.Opened<StaminaPurchasePopup>();
    gallery.Take("stamina");
    game.fingers.Click(*game.Opened<StaminaPurchasePopup>()._button1);
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    game.fingers.Click(*menu._topMenu->_perpationButton);
    auto& prepare = *menu._battlePrepare;
    REQUIRE(game.Until([&] { return prepare.IsActive() && !prepare.IsBusy(); }));
    game.Frames(60);
    gallery.Take("prepare");
    game.fingers.Click(*prepare._changeTeamNameButton);
    game.Opened<InputWindow>();
    gallery.Take("name");
    game.fingers.Click(*game.Opened<InputWindow>()._button1);
    REQUIRE(game.Until([&] { return !prepare.IsBusy(); }));
    game.fingers.Click(*prepare._opponentCell.at(1)->_button);
    auto& versus = *prepare._finalPrepare;
    REQUIRE(game.Until([&] { return versus.IsActive() && !versus.IsBusy(); }));
    game.Frames(90);
    gallery.Take("versus");
});

static Task<> ShowResult(Ref<EventTeamConflictMenu> menu, ClientAPI::IoTeamStruggleResult result) {
    const auto popup =
        co_await CreatePopup<EarnRewardsPopup>(EarnRewardsPopup::address, menu->_popups, result);
    co_await popup->Ask();
}

// Of somebody who has fought too little, with all that it has to say.
static const Exhibit lastSeason("season-result", [](Gallery& gallery) {
    auto& menu = OpenSeason(gallery);
    const std::vector<ItemData> rewards = {{int(ItemType::Stone), 2, 150},
                                           {int(ItemType::TeamConflictPoint), 24000001, 600}};
    ShowResult(&menu, {.ranking = 12, .point = 3600, .battleCount = 10, .rewardList = rewards}).Forget();
    gallery.game.Opened<EarnRewardsPopup>();
    gallery.Take("");
});

static const Exhibit countedSeason("season-over", [](Gallery& gallery) {
    OpenSeason(gallery);
    FixGameClock(GameNowMilliseconds() + int64_t(60) * 24 * 3600 * 1000);
    gallery.Take("");
    FixGameClock({});
});
