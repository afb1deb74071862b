/*
 * Shows the arena's menu, its field share window and its popups, all for the same prepared player.
 * PrepareArena comes first in each exhibit, because it creates the account and fills in the
 * tickets that the screens then read. The menu is driven by taps like a real visit, while the
 * share window and the popups are added straight to the gallery and given their data by hand.
 */
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/field/events/ArenaShareMenuEvent.h"
#include "game/menus/arena/ArenaMenuScene.h"
#include "game/menus/arena/ArenaMenuTop.h"
#include "game/menus/arena/ArenaPopups.h"
#include "game/menus/arena/ArenaTickets.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/BackButton.h"
#include "game/ui/TipsType.h"
#include "localserver/ArenaTickets.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;
using ClientAPI::ArenaTicketInfo;
using ClientAPI::ArenaTicletGetType;

// Returns a reference to the account held by the local server, so a caller can pass the same
// player to server functions.
static localserver::PlayerAccount& PrepareArena(Game& game) {
    localserver::PlayerAccount& player = NewPlayer(game);
    UseMasterContent({"ItemMaster", "StyleMaster", "HonourMaster", "SettingMaster", "EnemyDataMaster",
                      "EnemyStatusMaster", "ArenaEnemyMaster", "ArenaTicketGradeMaster",
                      "QuestRewardGroupMaster", "QuestRewardTableMaster"});
    player.info.tutorialFlagList = {int(TipsType::ArenaMenu)};
    const auto ticket = [](const char* id, int grade, bool clear, ArenaTicletGetType type, bool share) {
        // Grade 1 starts at enemy 501, not at the 511 the general formula would give. Grade 2
        // starts at 521 and grade 7 at 571, so a grade 7 ticket has enemies 571, 572, 571 and boss
        // 573.
        const int first = grade == 1 ? 501 : 501 + 10 * grade;
        return ArenaTicketInfo{.ticketId = id,
                               .enemyIdList = {first, first + 1, first},
                               .bossEnemyId = first + 2,
                               .clear = clear,
                               .share = share,
                               .createUserName = type == ArenaTicletGetType::Create ? "ハルカ" : "レン",
                               .getType = int(type),
                               .creator = type == ArenaTicletGetType::Create,
                               .shareCnt = share ? 1234 : 0,
                               .grade = grade};
    };
    // The five tickets vary grade, cleared state and origin. Only "a" is shared, which also gives
    // it a share count of 1234, and "c" and "d" differ only in id and in who created them.
    player.info.ticketList = {ticket("a", 7, true, ArenaTicletGetType::Create, true),
                              ticket("b", 4, true, ArenaTicletGetType::Share, false),
                              ticket("c", 2, false, ArenaTicletGetType::Create, false),
                              ticket("d", 2, false, ArenaTicletGetType::Share, false),
                              ticket("e", 1, true, ArenaTicletGetType::Create, false)};
    // Refresh comes after the edits to the account, so that the game picks up the tickets and the
    // tutorial flag.
    Refresh(game);
    return player;
}

static const Exhibit arena("arena", [](Gallery& gallery) {
    Game& game = gallery.game;
    PrepareArena(game);
    MenuManager::instance()->Open(MenuScene::Arena);
    // The scene object can exist before buttons accept input, so both are awaited; a tap made
    // earlier could be lost.
    REQUIRE(game.Until([] { return Game::Find<ArenaMenuScene>() && CustomButton::InputEnabled(); }));
    ArenaMenuScene& menu = *Game::Find<ArenaMenuScene>();
    game.StepFrames(90);
    gallery.Take("top");
    // All three buttons lead to the same ticket selection screen, so one loop can open it, take
    // the picture and go back.
    for (const auto& [button, name] : {std::pair(menu._arenaMenuTop->_selectButton, "tickets"),
                                       {menu._arenaMenuTop->_shareButton, "share"},
                                       {menu._arenaMenuTop->_friendButton, "friends"}}) {
        game.fingers.Click(*button);
        game.Until([&] { return menu._arenaTicketSelectTop->IsActive(); });
        game.StepFrames(90);
        gallery.Take(name);
        game.fingers.Click(*menu._arenaTicketSelectTop->_backButton->_button);
        // The next button is tapped only after the menu has finished going back.
        game.Until([&] { return !menu.IsBusy(); });
        game.StepFrames(30);
    }
});

static const Exhibit arenaField("arena-field", [](Gallery& gallery) {
    const auto& player = PrepareArena(gallery.game);
    // The tickets come straight from the local server's own function, using the game's current
    // time. The list must not be empty, since its last ticket is the one shown.
    const auto tickets = localserver::TicketsInField(gallery.game.server, player, 1,
                                                     GameDataAccessor::instance()->system->GetNowTime());
    auto& menu = gallery.AddWindow<ArenaFieldShareMenu>(ArenaFieldShareMenu::address);
    // The state is started without waiting for its end, and the label text below serves as the
    // sign that the window has been filled in.
    menu.StartState(tickets.back()).Forget();
    gallery.game.Until([&] { return menu._backButton->_label->text != ""; });
    gallery.game.StepFrames(60);
    gallery.Take("ticket");
});

static const Exhibit arenaPopups("arena-popups", [](Gallery& gallery) {
    PrepareArena(gallery.game);
    LoadTexts(gallery, {"Menu"});
    // The popup type is given explicitly and the data type is deduced, because each Initialize
    // takes its own kind of data: a ticket id, a number or a whole ticket. The popup is closed and
    // given 30 frames before the next one opens.
    const auto show = [&]<class Popup>(const char* name, const auto& data) {
        auto& popup = gallery.AddWindow<Popup>(Popup::address);
        popup.Initialize(data);
        popup.Open();
        gallery.Take(name);
        popup.Close();
        gallery.game.StepFrames(30);
    };
    const auto tickets = OwnArenaTickets(false);
    show.operator()<ArenaStartCheckPopup>("start", std::string("a"));
    // The two uses of this popup differ only in the ticket, picked by its position in the list, so
    // a change to the prepared tickets can change what these pictures show.
    show.operator()<ArenaTicketUseCheckPopup>("use-points", tickets[0].parameter);
    show.operator()<ArenaTicketUseCheckPopup>("use-own", tickets[3].parameter);
    show.operator()<ArenaTicketUseDiaCheckPopup>("use-gems", 30);
    show.operator()<ArenaTicketCreateCheckPopup>("create", WindowInitDataBase());
    show.operator()<ArenaTicketCreateDiaCheckPopup>("create-gems",
                                                    ArenaTicketCreateCheckDiaPopupInitData{300, 50, false});
    show.operator()<ArenaTicketDeleteCheckPopup>("delete", tickets[1]);
    show.operator()<ArenaTicketCreateResult>("created", tickets[2]);
});
