/*
 * Plays through the arena menus and the ticket offer of a character in the field, against a local
 * server whose accounts the tests read and edit directly. ArenaGame covers the menu: a test
 * prepares an account, calls Open to hand its session token to the client, then clicks through
 * Visit, Press and Answer, and CheckHoldings compares the client's copy with the account.
 * TicketInField starts in a field instead and reaches the offer through TurnToSharer. An edit to
 * an account after the client has loaded its copy leaves the two different, and several tests use
 * this to provoke refusals.
 */
#include "game/battle/ui/QuestResultPopup.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/SoundManager.h"
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/field/free/ArenaShareMenuObject.h"
#include "game/field/main/PlayerUI.h"
#include "game/menus/arena/ArenaFieldShareMenuCtrl.h"
#include "game/menus/arena/ArenaMenuScene.h"
#include "game/menus/arena/ArenaMenuTop.h"
#include "game/menus/arena/ArenaPointInfoView.h"
#include "game/menus/arena/ArenaPopups.h"
#include "game/menus/arena/ArenaTicketListCellView.h"
#include "game/menus/arena/ArenaTickets.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"
#include "game/platform/SceneHelpers.h"
#include "game/platform/TimeUtility.h"
#include "game/title/Title2Scene.h"
#include "game/ui/BackButton.h"
#include "game/ui/FriendUserInfoCell.h"
#include "game/ui/TipsType.h"
#include "game/ui/Toast.h"
#include "tests/support/FieldWalk.h"
#include "tests/support/FreeField.h"
#include "tests/support/Pad.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;
using ClientAPI::ArenaTicketInfo;
using ClientAPI::ArenaTicletGetType;

namespace {

constexpr int reputation = GameDefine::ARENA_REPUTATION_POINT_ITEM_ID,
              retry = GameDefine::ARENA_RETRY_POINT_ITEM_ID;

// Builds a ticket as the server stores it. The type sets both getType and creator, so the two
// always agree: Create gives creator = true, Share gives false. Members not named here, such as
// share and shareCnt, keep their defaults.
ArenaTicketInfo Ticket(std::string id, bool clear = false,
                       ArenaTicletGetType type = ArenaTicletGetType::Create) {
    return {.ticketId = std::move(id),
            .enemyIdList = {501, 502, 501},
            .bossEnemyId = 503,
            .clear = clear,
            .createUserName = "ハル",
            .getType = int(type),
            .creator = type == ArenaTicletGetType::Create,
            .grade = 2};
}

struct ArenaGame : Game {
    // This initializer runs Join before errors and menu are constructed, because members are
    // initialized in the order of their declaration. Join must therefore not use either of them.
    std::string player = Join();
    LoggedErrors errors;

    // Adds an account and returns its session token, but leaves `player` alone. A test with two
    // players calls it a second time and later assigns the token to `player` to change sides.
    std::string Join() {
        auto& joined = NewPlayer(*this);
        UseMasterContent({"ItemMaster", "StyleMaster", "HonourMaster", "SettingMaster", "EnemyDataMaster",
                          "EnemyStatusMaster", "ArenaEnemyMaster", "ArenaTicketGradeMaster",
                          "QuestRewardGroupMaster", "QuestRewardTableMaster", "TipsMaster"});
        joined.friends = {.metNeighbours = true};
        CompleteTutorials(joined);
        // Marks these tips as already shown, so that no tips window opens over the pages that a
        // test is about to click.
        for (const TipsType tips : {TipsType::ArenaMenu, TipsType::PartyMenu, TipsType::TutorialArenaEnd})
            joined.info.tutorialFlagList.push_back(int(tips));
        return joined.sessionToken;
    }
    // Looks the account up by token on each call, so the result follows `player` as soon as a test
    // assigns another token.
    localserver::PlayerAccount& Account() { return server.accounts.GetBySession(player); }
    // Logs the client in as `player`, refreshes its data and opens the arena menu. Account changes
    // that the menu should show from the start have to be made before this call. It can be called
    // again after Leave, also for a different player.
    ArenaMenuScene& Open() {
        PlayerData().web.session_token = player;
        Refresh(*this);
        // The flag is shared with the callback because a failed REQUIRE leaves this function while
        // the menu may still hold the callback. A plain local variable would be gone by then.
        const auto has_opened = std::make_shared<bool>(false);
        MenuManager::instance()->Open(MenuScene::Arena,
                                      {._onOpendEvent = [has_opened] { *has_opened = true; }});
        REQUIRE(Until([&] { return *has_opened; }));
        menu = Find<ArenaMenuScene>();
        StepFrames(60);
        return *menu;
    }
    // Waits until the scene no longer exists. `menu` must not be used after this until Open has
    // set it again.
    void Leave() {
        fingers.Click(*menu->_backButton->_button);
        REQUIRE(Until([] { return !Find<ArenaMenuScene>(); }));
        StepFrames(30);
    }
    // The buttons for using, sharing and receiving tickets all lead to the same page object, which
    // shows a different list for each. References from two visits therefore mean the same page,
    // and the content depends on the latest button.
    ArenaTicketSelectTop& Visit(const CustomButton& button) {
        fingers.Click(button);
        REQUIRE(Until([&] { return menu->_arenaTicketSelectTop->IsActive(); }));
        StepFrames(40);
        return *menu->_arenaTicketSelectTop;
    }
    // Returns from the ticket page to the top page of the menu. The scene stays open, so the wait
    // is for the menu to become idle, not for it to disappear as in Leave.
    void GoBack() {
        fingers.Click(*menu->_arenaTicketSelectTop->_backButton->_button);
        REQUIRE(Until([&] { return !menu->IsBusy(); }));
        StepFrames(20);
    }
    // Clicks an action for the ticket at the cursor. What an index does depends on the page: 0
    // uses, shares or accepts the ticket, 1 deletes it or stops sharing it, and 2 pays with gems
    // in the player's own list. It doesn't wait for a reply or a window, so the caller has to.
    void Press(int button) {
        fingers.Click(
            *menu->_arenaTicketSelectTop->_arenaTicketInfoViewButton->_buttons[size_t(button)].button);
        StepFrames(20);
    }
    // Waits for a pop-up of exactly this type, so the call also checks that the right question was
    // asked. The second button means yes and the first one no.
    template <class Popup> void Answer(bool yes) {
        auto& popup = WaitForWindow<Popup>();
        fingers.Click(yes ? *popup._button2 : *popup._button1);
        StepFrames(20);
    }
    // Polls until a toast shows exactly this text. Comparing the text matters because the toast of
    // an earlier press may still be on screen when the next message is due.
    bool Says(std::string_view text) {
        return Until([&] { return Find<Toast>() && Find<Toast>()->_label->text == text; }, 20);
    }
    // Compares what the client believes with what the server has stored. Gems are compared as the
    // sum of free and paid ones, so a wrong split between the two would not show up here.
    void CheckHoldings() {
        CHECK(SystemUtility::GetItemNum(reputation) == Account().Count(reputation));
        CHECK(SystemUtility::GetItemNum(retry) == Account().Count(retry));
        CHECK(SystemUtility::GetGemNumPaidAndFree() ==
              Account().info.stone.freeStone + Account().info.stone.paidStone);
        const auto& tickets = PlayerData().arena_ticket_infos;
        // The ranges are compared element by element, so the tickets must also be in the same
        // order and equal in number. The second comparison repeats this for the share flags, so a
        // failure tells whether ids or flags differ.
        CHECK(std::ranges::equal(tickets, Account().info.ticketList, {}, &ArenaTicketInfo::ticketId,
                                 &ArenaTicketInfo::ticketId));
        CHECK(std::ranges::equal(tickets, Account().info.ticketList, {}, &ArenaTicketInfo::share,
                                 &ArenaTicketInfo::share));
    }

    Ref<ArenaMenuScene> menu;
};

// The player is in a field. A character there offers an arena ticket that another player, Ren, has shared.
struct TicketInField : FreeField {
    // The account of Ren is created by a member initializer, so it exists before this body runs,
    // although the member is declared last. The ticket is shared before the scene changes, so that
    // the field loads with the offer in place.
    TicketInField() {
        UseMasterContent({"ItemMaster", "StyleMaster", "HonourMaster", "EnemyDataMaster", "EnemyStatusMaster",
                          "ArenaEnemyMaster", "ArenaTicketGradeMaster"});
        ren.info.userData.userName = "レン";
        ren.info.ticketList = {Ticket("of Ren", true)};
        Share(true);
        Account().info.currentQuestList = {{1001, int(QuestTypes::Main), 1, 0}};
        SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
        // Waits first for the old field's interface to vanish. Without this step, WaitForField
        // could take the field that is about to be unloaded for the new one.
        REQUIRE(Until([] { return !PlayerUI::instance(); }));
        WaitForField(*this);
    }
    // Takes the token from the client, since the base class has already logged a player in and
    // there is no token member as in ArenaGame.
    localserver::PlayerAccount& Account() {
        return server.accounts.GetBySession(PlayerData().web.session_token);
    }
    // Changes the flag on the server without telling the client. A menu that is already open goes
    // on showing the ticket as available.
    void Share(bool is_shared) { ren.info.ticketList.at(0).share = is_shared; }
    // Walks to a point one unit in front of the character on the z axis and uses the attack
    // button. The button's label is empty at first, and its text signals that the click will
    // address the character.
    void TurnToSharer() {
        GoTo(Find<ArenaShareMenuObject>()->transform().Position() + glm::vec3(0, 0, -1));
        const auto& buttons = *PlayerUI::instance()->buttons;
        REQUIRE(Until([&] { return buttons.attack_button_text->text != ""; }));
        fingers.Click(*buttons.attack_button->button);
    }
    localserver::PlayerAccount& ren = server.accounts.Create();
};

}

// Two accounts take turns on one client. The first player creates and shares a ticket, then the
// second accepts a copy, wins its battle and pays for it.
TEST_CASE("the player can share an arena ticket, and a friend can use the ticket to start a battle") {
    ArenaGame game;
    const std::string second = game.Join();
    auto& haru = game.Account();
    auto& ren = game.server.accounts.GetBySession(second);
    // The friendship has to be entered in both accounts, since each one keeps its own list.
    haru.friends.friends = {ren.info.userData.friendCode};
    ren.friends.friends = {haru.info.userData.friendCode};

    game.Open();
    // While no ticket is shared, a label says so, and the mask over the place for a shared ticket stays
    // hidden.
    CHECK(game.menu->_arenaMenuTop->_notShareLabel->IsActive());
    CHECK_FALSE(game.menu->_arenaMenuTop->_shareArenaTicket->_mask->IsActive());
    game.fingers.Click(*game.menu->_arenaMenuTop->_createButton);
    game.Answer<ArenaTicketCreateCheckPopup>(true);
    game.fingers.Click(*game.WaitForWindow<ArenaTicketCreateResult>()._screenButton);
    REQUIRE(game.Until([&] { return !game.menu->IsBusy(); }));
    game.CheckHoldings();
    REQUIRE(haru.info.ticketList.size() == 1);
    // A ticket can't be shared before its battle is won.
    ArenaTicketInfo& ticket = haru.info.ticketList[0];
    game.Visit(*game.menu->_arenaMenuTop->_shareButton);
    game.Press(0);
    CHECK(game.Says("クリアしていないチケットは共有できません"));
    game.GoBack();
    game.Leave();
    // No music played before the menu opened, so none plays after it has closed.
    CHECK(game.Until([] { return SoundManager::instance()->GetPlayingInfo().cueName.empty(); }, 10));
    // `ticket` refers to the entry in the server's account, so this stands in for winning the
    // battle. The menu was closed before and is opened again after, because Open refreshes the
    // client's copy, which still says the ticket is not won.
    ticket.clear = true;
    game.Open();
    game.Visit(*game.menu->_arenaMenuTop->_shareButton);
    game.Press(0);
    CHECK(game.Says("チケットを共有しました"));
    game.GoBack();
    CHECK(game.menu->_arenaMenuTop->_shareArenaTicket->_content->IsActive());
    game.CheckHoldings();
    game.Leave();

    // From here on Account, Open and CheckHoldings work with the second player, while `haru` and
    // `ticket` still refer to the first.
    game.player = second;
    game.Open();
    auto& friends = game.Visit(*game.menu->_arenaMenuTop->_friendButton);
    REQUIRE(friends._scrollView->Items().size() == 1);
    game.Press(0);
    CHECK(game.Says("チケットを受け取りました"));
    // Accepting the same ticket again must be refused and must not raise the owner's count, which
    // is why shareCnt is 1 after two presses.
    game.Press(0);
    CHECK(game.Says("このチケットは受取済みです"));
    CHECK(ticket.shareCnt == 1);
    game.GoBack();
    game.CheckHoldings();

    // The tables loaded by Join serve the menus. The battle takes place in a field, so the field's
    // content and tables are added before the ticket is used.
    PlayerData().version.SetDownloadedVersion(game.server.api.resourceVersion);
    UseFieldContent();
    UseMasterContent(
        {"FieldMaster", "QuestEventObjectMaster", "MainStoryQuestMaster", "FieldGenerateIdMaster"});
    game.Visit(*game.menu->_arenaMenuTop->_selectButton);
    game.Press(0);
    game.Answer<ArenaTicketUseCheckPopup>(true);
    REQUIRE(game.Until([] { return Game::Find<PartyMenuScene>(); }));
    game.StepFrames(60);
    // The party screen uses the same start button for arena battles as for daily quests, but the
    // confirmation that follows is the arena's own.
    game.fingers.Click(*Game::Find<PartyMenuScene>()->_dailyQuestStartButton);
    game.Answer<ArenaStartCheckPopup>(true);
    WaitForField(game);
    // Read after the field has loaded. The later check that the count is lower thus shows that the
    // points are taken after this moment and not when the ticket is chosen.
    const int points = ren.Count(reputation);
    // Runs once per poll: it carries the battle on, clicks the result away if it is open, and
    // returns the arena menu, which is null until the game has come back to it.
    const auto play = [&] {
        PlayQuest(game, 0);
        if (auto* result = Game::Find<QuestResultPopup>()) game.fingers.Click(*result->_button);
        return Game::Find<ArenaMenuScene>();
    };
    CHECK(game.Until(play, 240));
    CHECK(ren.info.ticketList.at(0).clear);
    CHECK(ren.Count(reputation) < points);
    game.CheckHoldings();
}

// Each row starts a fresh game with its own points, gems and tickets, and names the way the
// request to create a ticket must end.
TEST_CASE("the first arena ticket of a day costs points, and each further ticket on that day costs gems") {
    struct Row {
        bool is_created;
        int points, gems;
        size_t tickets;
        const char* outcome;
    };
    // The values sit at the limits. A ticket costs 25 points, so 24 points lead to the offer for
    // 50 gems, as does a daily ticket already created. With 49 gems the offer fails. Twenty
    // tickets are the maximum, so 19 leave room for one, and a full list is reported before any
    // payment is discussed.
    for (const Row& row : {Row{false, 25, 0, 19, "points"},
                           {false, 24, 50, 19, "gems"},
                           {true, 100, 50, 0, "gems"},
                           {true, 100, 49, 0, "few gems"},
                           {true, 100, 500, 20, "full"},
                           {false, 100, 500, 20, "full"}}) {
        INFO(row.outcome, " ", row.points, " ", row.gems);
        ArenaGame game;
        auto& info = game.Account().info;
        info.dailyCreateTicket = row.is_created;
        // Giving the difference sets the count to an exact value whatever the account starts with.
        // From 100 points, a target of 25 gives 25 - 100 = -75.
        game.Account().Give(int(ItemType::ArenaReputationPoint), reputation,
                            row.points - game.Account().Count(reputation));
        info.stone = {.paidStone = 0, .freeStone = row.gems};
        for (size_t i = 0; i < row.tickets; ++i)
            info.ticketList.push_back(Ticket(std::to_string(i)));
        game.Open();
        game.fingers.Click(*game.menu->_arenaMenuTop->_createButton);
        const std::string outcome = row.outcome;
        if (outcome == "points") game.Answer<ArenaTicketCreateCheckPopup>(true);
        if (outcome == "gems") game.Answer<ArenaTicketCreateDiaCheckPopup>(true);
        // With too few gems a general window appears instead of the arena's own question, and the
        // player declines it.
        if (outcome == "few gems") game.Answer<CommonWindow>(false);
        if (outcome == "full") CHECK(game.Says("チケットをこれ以上持てません"));
        const bool is_made = outcome == "points" || outcome == "gems";
        if (is_made) game.fingers.Click(*game.WaitForWindow<ArenaTicketCreateResult>()._screenButton);
        REQUIRE(game.Until([&] { return !game.menu->IsBusy(); }));
        // is_made counts as 1 or 0, so 19 tickets become 20 after a purchase, while 20 stay 20
        // when the list is full. Points and gems must likewise change only for their own outcome:
        // the row with 24 points still has 24 after paying gems.
        CHECK(info.ticketList.size() == row.tickets + is_made);
        CHECK(game.Account().Count(reputation) == row.points - (outcome == "points" ? 25 : 0));
        CHECK(info.stone.freeStone == row.gems - (outcome == "gems" ? 50 : 0));
        game.CheckHoldings();
        CHECK(game.errors.texts.empty());
    }
}

TEST_CASE("game and server have the same arena tickets after lost replies and refused requests") {
    ArenaGame game;
    game.Account().info.ticketList = {Ticket("a", true), Ticket("b", true), Ticket("c")};
    game.Open();
    // Waits for the ticket page, which is busy while a deletion is under way. The creation of a
    // ticket is awaited on the menu instead.
    const auto settle = [&] {
        REQUIRE(game.Until([&] { return !game.menu->_arenaTicketSelectTop->IsBusy(); }));
    };
    // The reply is lost. The request is repeated, and creates one ticket only.
    game.server.api.InjectFault({.path = "/arena/createTicket", .cut = 10});
    game.fingers.Click(*game.menu->_arenaMenuTop->_createButton);
    game.Answer<ArenaTicketCreateCheckPopup>(true);
    // The window reports the failed connection, and its second button sends the request again. The
    // server has already carried out the first one, so a ticket must not be added twice: 3 + 1 =
    // 4.
    game.Answer<CommonWindow>(true);
    game.fingers.Click(*game.WaitForWindow<ArenaTicketCreateResult>()._screenButton);
    REQUIRE(game.Until([&] { return !game.menu->IsBusy(); }));
    CHECK(game.Account().info.ticketList.size() == 4);
    game.CheckHoldings();

    auto& tickets = game.Visit(*game.menu->_arenaMenuTop->_selectButton);
    CHECK(tickets._scrollView->Items().size() == 4);
    tickets._scrollView->MoveCursor(0);
    // The first ticket has been deleted on another device.
    const std::string gone = tickets._scrollView->Items()[0].parameter.ticketId;
    std::erase_if(game.Account().info.ticketList, [&](auto& ticket) { return ticket.ticketId == gone; });
    // The client still shows the deleted ticket and asks the server to delete it. The server
    // refuses, and after the window is closed the page must show the three tickets that are left.
    game.Press(1);
    game.Answer<ArenaTicketDeleteCheckPopup>(true);
    game.Answer<CommonWindow>(false);
    settle();
    CHECK(tickets._scrollView->Items().size() == 3);
    game.CheckHoldings();
    // Declining the question must change nothing, so there are still three tickets. Agreeing in
    // the next step leaves two.
    game.Press(1);
    game.Answer<ArenaTicketDeleteCheckPopup>(false);
    settle();
    CHECK(game.Account().info.ticketList.size() == 3);
    game.Press(1);
    game.Answer<ArenaTicketDeleteCheckPopup>(true);
    settle();
    CHECK(game.Account().info.ticketList.size() == 2);
    game.CheckHoldings();
}

TEST_CASE("after an arena ticket is deleted, the cursor moves to the first ticket in the list") {
    ArenaGame game;
    for (const char* id : {"f", "e", "d", "c", "b", "a"})
        game.Account().info.ticketList.push_back(Ticket(id));
    game.Open();
    auto& page = game.Visit(*game.menu->_arenaMenuTop->_selectButton);
    const auto& list = *page._scrollView;
    list.CellAt(2)->_button->ClickEventController();
    // The declined deletion has to come first. It shows that the cursor stays on index 2 with six
    // tickets, and only then can the move to index 0 with five be put down to the deletion.
    for (const bool is_deleted : {false, true}) {
        game.Press(1);
        game.Answer<ArenaTicketDeleteCheckPopup>(is_deleted);
        REQUIRE(game.Until([&] { return !page.IsBusy(); }));
        CHECK(list.Items().size() == size_t(is_deleted ? 5 : 6));
        CHECK(list.CursorIndex() == (is_deleted ? 0 : 2));
    }
}

TEST_CASE("the player can't use an arena ticket that costs more points than the player has") {
    ArenaGame game;
    game.Account().info.ticketList = {Ticket("own"), Ticket("shared", false, ArenaTicletGetType::Share),
                                      Ticket("won", true)};
    // The part of the id above the last six digits is the item type that Give expects. The count
    // is set to 19, one less than the 20 points that a ticket costs.
    for (int item : {reputation, retry})
        game.Account().Give(item / 1000000, item, 19 - game.Account().Count(item));
    game.Open();
    auto& page = game.Visit(*game.menu->_arenaMenuTop->_selectButton);
    struct Row {
        const char *id, *cost, *gems, *refusal;
    };
    // The player's own new ticket is free. A ticket from another player costs reputation points,
    // and a ticket already won costs retry points or, alternatively, gems.
    for (const Row& row : {Row{"own", "0", "0", nullptr},
                           {"shared", "-20", "0", "評判ポイントが足りません"},
                           {"won", "-20", "-20", "再挑戦ポイントが足りません"}}) {
        CAPTURE(row.id);
        const auto& tickets = page._scrollView->Items();
        // Finds the row of the ticket by its id, because the list on screen may be sorted
        // differently from the account.
        const auto at =
            std::ranges::find(tickets, row.id, [](const auto& cell) { return cell.parameter.ticketId; });
        game.fingers.Click(*page._scrollView->CellAt(int(at - tickets.begin()))->_button);
        game.StepFrames(5);
        const auto& actions = *page._arenaTicketInfoViewButton;
        CHECK(actions._costCountLabel->text == row.cost);
        CHECK(actions._costDiaCountLabel->text == row.gems);
        // The button for paying with gems can be pressed only where a gem price is shown.
        CHECK(actions._buttons[2].button->interactable == (std::string_view(row.gems) != "0"));
        game.Press(0);
        // A null refusal means that the ticket may be used. The question is then declined, so that
        // the menu stays open for the rows that follow.
        if (row.refusal)
            CHECK(game.Says(row.refusal));
        else
            game.Answer<ArenaTicketUseCheckPopup>(false);
    }
    // The cursor is still on the ticket of the last row, the one already won, which can be paid
    // for with gems although the points don't suffice.
    game.Press(2);
    CHECK(game.WaitForWindow<ArenaTicketUseDiaCheckPopup>()._itemCount.after->text != "");
}

TEST_CASE("a player who keeps pressing Enter doesn't pay for an arena battle by accident") {
    struct Row {
        ArenaTicketInfo ticket;
        bool costs;
    };
    for (const Row& row : {Row{Ticket("won", true), true},
                           {Ticket("shared", false, ArenaTicletGetType::Share), true},
                           {Ticket("own"), false}}) {
        CAPTURE(row.ticket.ticketId);
        ArenaGame game;
        game.Account().info.ticketList = {row.ticket};
        game.Open();
        game.Visit(*game.menu->_arenaMenuTop->_selectButton);
        const auto has_agreed = [] { return Game::Find<PartyMenuScene>() != nullptr; };
        // Presses Enter up to 30 times at short intervals and stops once the party screen opens,
        // which means that the use of the ticket was confirmed. For a free ticket this must
        // happen, for a ticket with a price it must not.
        for (int press = 0; press < 30 && !has_agreed(); ++press) {
            PressKey(game, "<Keyboard>/enter");
            game.StepFrames(6);
        }
        CHECK(has_agreed() == !row.costs);
        if (!row.costs) continue;
        // One more press after the window has settled must confirm. Without this check, a window
        // that ignores Enter altogether would pass the test.
        game.WaitForWindow<ArenaTicketUseCheckPopup>();
        PressKey(game, "<Keyboard>/enter");
        CHECK(game.Until(has_agreed));
    }
}

TEST_CASE("the player can take another player's arena ticket only while the owner shares the ticket") {
    TicketInField game;
    auto& player = game.Account();
    // Other players have accepted the ticket four times.
    game.ren.info.ticketList.at(0).shareCnt = 4;
    game.TurnToSharer();
    REQUIRE(game.Until([] { return Game::Find<ArenaFieldShareMenuCtrl>(); }));
    game.StepFrames(60);
    const auto& menu = *Game::Find<ArenaFieldShareMenuCtrl>();
    CHECK(menu._friendUserInfoCell->_name_label->text == "レン");
    const auto take = [&] { game.fingers.Click(*menu._arenaTicketInfoViewButton->_buttons[0].button); };
    // Sharing ends after the menu has opened, so the client still offers the ticket and the
    // refusal has to come from the server. The player gets no ticket and can try again once it is
    // shared.
    game.Share(false);
    take();
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    REQUIRE(game.Until([&] { return !menu.IsBusy(); }));
    CHECK(player.info.ticketList.empty());
    CHECK(GameDataAccessor::instance()->IsFreeMode());
    game.Share(true);
    take();
    REQUIRE(game.Until([&] {
        // Holds the server's lock while the list is read, so that a request being handled can't
        // change the account at the same time.
        const auto held = game.server.api.LockCalls();
        return player.info.ticketList.size() == 1 && !menu.IsBusy();
    }));
    // The owner's count goes from 4 to 5, while the refused attempt before it must not have
    // counted.
    CHECK(game.ren.info.ticketList.at(0).shareCnt == 5);
    // No player has accepted this copy yet.
    CHECK(PlayerData().arena_ticket_infos.at(0).shareCnt == 0);
    game.fingers.Click(*menu._arenaTicketInfoViewButton->_buttons[1].button);
    REQUIRE(game.Until([] { return !Game::Find<ArenaFieldShareMenuCtrl>(); }));
    CHECK(GameDataAccessor::instance()->IsFreeMode());
}

TEST_CASE("the key guide of a shared arena ticket says what the confirm button does at the cursor") {
    TicketInField game;
    game.TurnToSharer();
    REQUIRE(game.Until([] { return Game::Find<ArenaFieldShareMenuCtrl>(); }));
    Pad pad(game);
    game.StepFrames(60);
    // Each text is followed by a space, hence the one at the end. At first the cursor is on the
    // button that accepts the ticket. After a step to the left it is on the button that closes the
    // menu, and the guide shows the general word for confirming.
    CHECK(KeyGuideTexts() == "受け取る キャンセル フレンド申請 ");
    pad.Press("dpad/left");
    CHECK(KeyGuideTexts() == "決定 キャンセル フレンド申請 ");
    pad.Press("buttonSouth");
    CHECK(game.Until([] { return !Game::Find<ArenaFieldShareMenuCtrl>(); }));
}

TEST_CASE("an NPC in the field waits for the server's reply before offering an arena ticket") {
    TicketInField game;
    const char* news = "/user/getInfo";
    const auto& server = game.server.api;
    // Requests for this path may have been sent before, so the wait further down looks for a
    // number above this one.
    const size_t asked = server.CountRequests(news);
    enum class Reply { Late, Refused, GivenUp, TooLate } reply{};
    SUBCASE("the player can't move while waiting for a late reply") { reply = Reply::Late; }
    SUBCASE("the ticket is offered even if the server replies with an error") { reply = Reply::Refused; }
    SUBCASE("the title screen opens if the connection is lost and the player doesn't retry") {
        reply = Reply::GivenUp;
    }
    SUBCASE("if the player returns to the title screen before the reply arrives, the title screen works") {
        reply = Reply::TooLate;
    }
    if (reply == Reply::Refused) game.server.api.InjectFault({.path = news, .code = "1002"});
    if (reply == Reply::GivenUp) game.server.api.InjectFault({.path = news, .cut = 0});
    // Empty unless the lock is taken below. Its truth value later tells whether replies are being
    // held. The lock must be taken before the character is addressed, or the reply could arrive
    // too early.
    std::unique_lock<std::mutex> late;
    if (reply == Reply::Late || reply == Reply::TooLate) late = game.server.api.LockCalls();
    game.TurnToSharer();
    bool is_seen = false;
    REQUIRE(game.Until([&] {
        // Remembers whether the offer showed up in any poll before the request was sent, even if
        // it was gone again afterwards.
        is_seen |= Game::Find<ArenaFieldShareMenuCtrl>() != nullptr;
        // While replies are held, the server can't count the requests.
        return late ? ClientAPI::ClientAPIManager::instance()->isRequestExist()
                    : server.CountRequests(news) > asked;
    }));
    CHECK_FALSE(is_seen);
    if (reply == Reply::Late) {
        // While the reply is outstanding, the test tries the attack button, the buttons on screen,
        // the keys for menus and walking. No menu may open, and the player may move less than 0.1
        // units.
        const glm::vec3 place = PlayersPlace();
        const auto& buttons = *PlayerUI::instance()->buttons;
        game.fingers.Click(*buttons.attack_button->button);
        for (const auto& button : {buttons.minimap, buttons.menu, buttons.pause, buttons.home})
            game.fingers.Click(*button);
        for (const char* key : {"<Keyboard>/enter", "<Keyboard>/escape", "<Keyboard>/m"})
            PressKey(game, key);
        Input::Set("<Keyboard>/w", 1);
        game.StepFrames(30);
        Input::Set("<Keyboard>/w", 0);
        CHECK_FALSE(Game::Find<MenuPage>());
        CHECK(glm::distance(place, PlayersPlace()) < 0.1f);
        late.unlock();
    } else if (reply == Reply::TooLate) {
        // Leaves for the title with the request still open. After 30 frames the lock is released,
        // so the reply reaches a game whose field is being or has been left.
        SystemUtility::ToTitle();
        game.StepFrames(30);
        late.unlock();
    } else {
        // The first button closes the message. After an error from the server the offer still
        // follows, but after a lost connection it means giving up and leads to the title.
        game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    }
    if (reply == Reply::GivenUp || reply == Reply::TooLate) {
        REQUIRE(game.Until([] { return Game::Find<Title2Scene>(); }));
        CHECK(game.Until([] { return CustomButton::InputEnabled(); }));
        return;
    }
    REQUIRE(game.Until([] { return Game::Find<ArenaFieldShareMenuCtrl>(); }));
    const auto& menu = *Game::Find<ArenaFieldShareMenuCtrl>();
    const auto& buttons = menu._arenaTicketInfoViewButton->_buttons;
    CHECK(menu._friendUserInfoCell->_name_label->text == "レン");
    CHECK(buttons[0].label->text == "受け取る");
    game.StepFrames(60);
    game.fingers.Click(*buttons[0].button);
    REQUIRE(game.Until([&] { return PlayerData().arena_ticket_infos.size() == 1 && !menu.IsBusy(); }));
    game.fingers.Click(*buttons[1].button);
    REQUIRE(game.Until([] { return !Game::Find<ArenaFieldShareMenuCtrl>(); }));
    // Shows that the player can walk again after the menu has closed, so nothing that blocked
    // movement during the wait is left behind.
    RunTo(game, PlayersPlace() + glm::vec3(0, 0, -3));
}

TEST_CASE("if a new day begins while the arena menu is open, the player can create a new daily ticket") {
    ArenaGame game;
    game.Account().info.dailyCreateTicket = true;
    game.Account().info.ticketList = {Ticket("a")};
    for (int item : {reputation, retry})
        game.Account().Take(item / 1000000, item, game.Account().Count(item));
    game.Open();
    CHECK(game.menu->_arenaMenuTop->_createdTicketObj->IsActive());
    game.Visit(*game.menu->_arenaMenuTop->_selectButton);
    constexpr int64_t day = 24 * 60 * 60 * 1000;
    // The server's clock jumps a whole day, the client's time only to the end of its current day,
    // which is enough for the change to be noticed. Both have to move, or client and server would
    // disagree about the day.
    game.server.api.clockOffset += day;
    PlayerData().SetResLoginUtcTime(SystemUtility::EndOfDay(PlayerData().GetNowTime()));
    CHECK(game.Until([&] { return SystemUtility::GetItemNum(retry) == 100; }));
    // The new day began while the ticket page was open. The top page must be up to date on return
    // and no longer say that today's ticket has been created.
    game.GoBack();
    CHECK_FALSE(game.menu->_arenaMenuTop->_createdTicketObj->IsActive());
    game.CheckHoldings();
}

TEST_CASE("if a new day begins before the player pays gems for an arena ticket, the player keeps the gems") {
    ArenaGame game;
    game.Account().info.dailyCreateTicket = true;
    game.Account().info.ticketList = {Ticket("a", true)};
    game.Account().info.stone = {.paidStone = 0, .freeStone = 100};
    game.Open();
    const auto day_begins = [&] {
        constexpr int64_t day = 24 * 60 * 60 * 1000;
        game.server.api.clockOffset += day;
        PlayerData().SetResLoginUtcTime(SystemUtility::EndOfDay(PlayerData().GetNowTime()));
    };
    game.fingers.Click(*game.menu->_arenaMenuTop->_createButton);
    game.WaitForWindow<ArenaTicketCreateDiaCheckPopup>();
    // The gem question is already open when the day changes. Agreeing to it must not take gems,
    // because the daily ticket is available again, so the question about points follows instead.
    day_begins();
    game.Answer<ArenaTicketCreateDiaCheckPopup>(true);
    game.Answer<ArenaTicketCreateCheckPopup>(true);
    game.fingers.Click(*game.WaitForWindow<ArenaTicketCreateResult>()._screenButton);
    REQUIRE(game.Until([&] { return !game.menu->IsBusy(); }));

    // Without retry points, a ticket already won has to be paid for with gems. The client is
    // refreshed because the account was changed behind its back.
    game.Account().Take(int(ItemType::ArenaRetryPoint), retry, game.Account().Count(retry));
    Refresh(game);
    const auto& tickets = game.Visit(*game.menu->_arenaMenuTop->_selectButton);
    const auto& all = tickets._scrollView->Items();
    // The list now also holds the ticket just created, so the one already won is searched for
    // instead of assumed to be first.
    const auto won =
        std::ranges::find(all, true, [](const auto& cell) { return cell.parameter.clear; }) - all.begin();
    game.fingers.Click(*tickets._scrollView->CellAt(int(won))->_button);
    game.StepFrames(5);
    game.Press(2);
    game.WaitForWindow<ArenaTicketUseDiaCheckPopup>();
    day_begins();
    // The answer comes after the second change of day, which restores 100 retry points. The
    // purchase is dropped: no party screen opens and the 100 gems remain.
    game.Answer<ArenaTicketUseDiaCheckPopup>(true);
    CHECK(game.Until([&] { return SystemUtility::GetItemNum(retry) == 100; }));
    CHECK_FALSE(Game::Find<PartyMenuScene>());
    CHECK(game.Account().info.stone.freeStone == 100);
    game.CheckHoldings();
}

TEST_CASE("NPCs in the field offer new arena tickets at noon and at 20:00 Japan time") {
    const auto at = [](int day, int hour, int minute = 0) {
        return FromJapanTime({2026, 12, day, hour, minute});
    };
    // The result is strictly later than the given time: at exactly 12:00 the answer is 20:00 on
    // the same day, and at exactly 20:00 it is noon on the next day.
    CHECK(NextSharedArenaTickets(at(24, 0)) == at(24, 12));
    CHECK(NextSharedArenaTickets(at(24, 11, 59)) == at(24, 12));
    CHECK(NextSharedArenaTickets(at(24, 12)) == at(24, 20));
    CHECK(NextSharedArenaTickets(at(24, 20)) == at(25, 12));
}

TEST_CASE("a short press of the gamepad's down button moves the cursor by exactly one arena ticket") {
    ArenaGame game;
    for (const char* id : {"a", "b", "c", "d", "e"})
        game.Account().info.ticketList.push_back(Ticket(id, true));
    const Pad pad(game);
    game.Open();
    const auto& own = game.Visit(*game.menu->_arenaMenuTop->_selectButton);
    REQUIRE(own._scrollView->CursorIndex() == 0);
    // Release the arrow button before its press begins to repeat.
    Input::Set("<Gamepad>/dpad/down", 1);
    game.StepFrames(20);
    Input::Set("<Gamepad>/dpad/down", 0);
    game.StepFrames(2);
    CHECK(own._scrollView->CursorIndex() == 1);
    game.GoBack();
    game.Visit(*game.menu->_arenaMenuTop->_shareButton);
    game.Press(0);
    // The menu stays busy for a moment, so that an accidental second tap doesn't stop sharing the ticket.
    CHECK(game.menu->_arenaTicketSelectTop->IsBusy());
    CHECK(game.Says("チケットを共有しました"));
    // The second action ends the sharing again. Both directions use the same request path, so two
    // requests show that this press was accepted once the menu was idle.
    game.Press(1);
    CHECK(game.Until([&] { return game.server.api.CountRequests("/arena/setShareTicket") == 2; }, 5));
    REQUIRE(game.Until([&] { return !game.menu->_arenaTicketSelectTop->IsBusy(); }));
    game.CheckHoldings();
}
