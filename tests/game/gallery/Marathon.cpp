/*
 * Takes pictures of the marathon event: its menu with the popups that it opens, the menu for
 * another schedule and the result after a battle. EventPlayer prepares an account with points,
 * tickets and stones, and OpenEvent then opens the menu and waits until it takes input. The main
 * exhibit walks through the menu with real clicks, so each popup must be closed and the menu idle
 * again before the next click. The result popup needs no account, as its data is written by hand.
 */
#include "game/battle/ui/EventQuestResultPopup.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/daily/SkipResultPopup.h"
#include "game/modes/marathon/EventBonusListPopup.h"
#include "game/modes/marathon/EventMarathonAreaInfo.h"
#include "game/modes/marathon/EventMarathonCommonInfo.h"
#include "game/modes/marathon/EventMarathonMenuScene.h"
#include "game/modes/marathon/EventMarathonMenuSceneInitParameter.h"
#include "game/modes/marathon/EventMarathonSkipPopup.h"
#include "game/modes/marathon/EventMarathonStageInfo.h"
#include "game/modes/marathon/EventMarathonStaminaPopups.h"
#include "game/modes/marathon/EventMarathonTicketInfo.h"
#include "game/net/api/ClientAPIManager.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

constexpr int skipTicket = 29000001, eventPoints = 4000001;

// Opens the event menu for the given schedule and returns it once it can be used. The reference
// stays valid only while the menu is open.
static EventMarathonMenuScene& OpenEvent(Gallery& gallery, int schedule) {
    MenuManager::instance()->Open(MenuScene::EventMarathon, {},
                                  std::make_shared<EventMarathonMenuSceneInitParameter>(schedule));
    // Looks up the menu again on each check, since it does not exist at first. An enabled canvas
    // is not enough, because the menu may still be busy or input may be locked.
    const auto is_open = [] {
        const auto* menu = Game::Find<EventMarathonMenuScene>();
        return menu && menu->_canvasList.at(0)->Enabled() && !menu->IsBusy() && CustomButton::InputEnabled();
    };
    REQUIRE(gallery.game.Until(is_open));
    gallery.game.StepFrames(60);
    // The menu loads its banners only after opening. Wait, so that the pictures show the banners.
    REQUIRE(gallery.game.Until([] { return !ClientAPI::ClientAPIManager::instance()->isRequestExist(); }));
    // A finished request still needs a few frames until its picture is on the screen.
    gallery.game.StepFrames(30);
    return *Game::Find<EventMarathonMenuScene>();
}

static localserver::PlayerAccount& EventPlayer(Gallery& gallery) {
    // Loads the tables first, so that the change to the banners below is not overwritten.
    UseAllMasterContent();
    // Remove the banners: the test that presses every button would leave the menu through them.
    if (gallery.visit) SetMasterRows("BannerMaster", "bannerId\n");
    auto& player = NewPlayer(gallery.game);
    // An open tutorial would cover the menu and take the clicks. One more flag is added by hand
    // below.
    CompleteTutorials(player);
    player.info.tutorialFlagList.push_back(210021);
    // Two stages already have points, 640 and 320, so their cells can be told apart.
    player.field.stagePoints = {{40001, 640}, {40002, 320}};
    player.info.stone = {.paidStone = 100, .freeStone = 70};
    player.Give(int(ItemType::EventMarathonSkipTicket), skipTicket, 4);
    player.Give(int(ItemType::Event), eventPoints, 12345);
    // Follows the changes to the account above, so that the game starts from them.
    Refresh(gallery.game);
    PlayerData().SetResLoginUtcTime(localserver::NowMilliseconds());
    return player;
}

static const Exhibit marathon("marathon", [](Gallery& gallery) {
    Game& game = gallery.game;
    localserver::PlayerAccount& player = EventPlayer(gallery);
    // Stamina counts from this moment, so the time passed since then is close to zero.
    player.staminaTimes[1] = localserver::NowMilliseconds();
    player.Give(1, 1000002, 66);
    auto& menu = OpenEvent(gallery, 1);
    gallery.Take("stages");
    const auto& list = *menu._eventMarathonStageInfo->_eventMarathonAreaList;
    // The side button of a cell leads to skipping, while its main button, used at the end, opens
    // the stage.
    game.fingers.Click(*list.CellAt(0)->_sideButton);
    game.WaitForWindow<EventMarathonSkipPopup>();
    gallery.Take("skip");
    // Waiting for a window that is already open returns it, so it is also the way to reach its
    // buttons. The second button confirms and the first one, on the result, closes.
    game.fingers.Click(*game.WaitForWindow<EventMarathonSkipPopup>()._button2);
    game.WaitForWindow<SkipResultPopup>();
    gallery.Take("skipped");
    game.fingers.Click(*game.WaitForWindow<SkipResultPopup>()._button1);
    // The menu is busy while it takes in the result, and a click in that time could be lost.
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    game.fingers.Click(*menu._eventMarathonCommonInfo->_eventBonusButton);
    game.WaitForWindow<EventBonusListPopup>();
    game.StepFrames(30);
    gallery.Take("bonuses");
    game.fingers.Click(*game.WaitForWindow<EventBonusListPopup>()._button1);
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    game.fingers.Click(*menu._eventMarathonCommonInfo->_eventMarathonTicketInfo->_staminaButton);
    game.WaitForWindow<EventMarathonStaminaRecoverPopup>();
    gallery.Take("recover");
    // Leads from the list of ways to recover to the popup for the chosen one, and closing that one
    // ends both.
    game.fingers.Click(*game.WaitForWindow<EventMarathonStaminaRecoverPopup>()._button2);
    game.WaitForWindow<EventMarathonStaminaPopup>();
    gallery.Take("recovered");
    game.fingers.Click(*game.WaitForWindow<EventMarathonStaminaPopup>()._button1);
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    // The second cell this time, through its main button, which changes the page instead of
    // opening a popup.
    game.fingers.Click(*list.CellAt(1)->_button);
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    game.StepFrames(60);
    gallery.Take("stage");
});

// The same account with schedule 3 in place of 1, so the difference in the picture comes from the
// schedule.
static const Exhibit marathonOver("marathon-over", [](Gallery& gallery) {
    EventPlayer(gallery);
    OpenEvent(gallery, 3);
});

static const Exhibit marathonResult("marathon-result", [](Gallery& gallery) {
    UseAllMasterContent();
    auto& popup = gallery.AddWindow<EventQuestResultPopup>(EventQuestResultPopup::address);
    EventQuestResultPopup::InitData data = {.battleQuestId = 40001, .defeat = 66};
    data.result.evaluation = 4;
    // The event points item again, with an amount of 990 for this battle.
    data.result.point = {4, eventPoints, 990};
    data.result.evaluationReward.addItemList = {{.itemType = 28, .itemId = 28000001, .itemNum = 50}};
    data.result.dropReward = {{.addItemList = {{.itemType = 15, .itemId = 15000001, .itemNum = 1},
                                               {.itemType = 14, .itemId = 14000002, .itemNum = 1}}},
                              true};
    popup.Initialize(data);
    popup.Open();
    // The close button becomes active at the end of the popup's own sequence, so this waits until
    // the results are shown.
    REQUIRE(gallery.game.Until([&] { return popup._closeButton->IsActive(); }));
});
