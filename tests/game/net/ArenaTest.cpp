/*
 * Checks how arena tickets are created, shared, accepted, deleted and paid for. Requests go to the
 * test server, and the tests then compare the client's copy of the data with the expected values
 * and in places with the server's account. Changes made to the account directly reach the client
 * through Refresh. A battle also depends on the id of the played ticket, which the client stores
 * between the start and end requests.
 */
#include "game/data/GameClock.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/ItemRows.h"
#include "game/net/api/ArenaAPI.h"
#include "game/net/api/FieldAPI.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"
#include "tests/support/Player.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

// Returns a reference, so the tests can set the id as well as read it.
std::string& PlayedTicket() { return GameDataAccessor::instance()->temp->arena_ticket_id; }

// This and the next two functions read the client's balances. The server's are read through the
// player's account.
int Reputation() { return SystemUtility::GetItemNum(GameDefine::ARENA_REPUTATION_POINT_ITEM_ID); }
int Retries() { return SystemUtility::GetItemNum(GameDefine::ARENA_RETRY_POINT_ITEM_ID); }
int Gems() { return SystemUtility::GetGemNumPaidAndFree(); }

// Writes one character per ticket in list order, so "x-" means that the first of two tickets is
// shared.
std::string Shared() {
    std::string shared;
    for (auto& ticket : PlayerData().arena_ticket_infos)
        shared += ticket.share ? 'x' : '-';
    return shared;
}

// Sums up what a ticket request or a battle may change, so that two moments can be compared as
// text.
std::string ArenaState() {
    return fmt::format("{} {} {} {}", Gems(), Reputation(), PlayerData().arena_ticket_infos.size(),
                       PlayerData().daily_create_ticket);
}

}

TEST_CASE("a player can get one arena ticket a day for points, and further tickets for gems") {
    Game game;
    NewPlayer(game);
    UseMasterContent({"ItemMaster"});
    int gems = Gems();
    // The parameter chooses the payment, gems if true and points if false. It hides the outer
    // variable of the same name, which holds the gem balance.
    auto create = [](bool gems) { return NewRequest<ArenaCreateTicketAPI>(gems); };
    // The ticket for gems comes first, to show that it costs 50 gems and doesn't use up the daily
    // one.
    REQUIRE(Call(game, create(true)));
    CHECK_FALSE(PlayerData().daily_create_ticket);
    CHECK(Gems() == gems - 50);
    auto reply = Call(game, create(false));
    REQUIRE(reply);
    CHECK(PlayerData().daily_create_ticket);
    CHECK(Reputation() == 75);
    // A second ticket for points on the same day is refused.
    CHECK_FALSE(CallWithRawReply(game, create(false), ""));
    REQUIRE(PlayerData().arena_ticket_infos.size() == 2);
    CHECK(PlayerData().arena_ticket_infos[1].enemyIdList.size() == 3);

    std::string first = PlayerData().arena_ticket_infos[0].ticketId, second = reply->ticketInfo.ticketId;
    // Changes the sharing, then loads the data again and expects the same picture. This proves
    // that the client's own update agrees with what the server stored.
    auto share = [&](const std::string& id, ArenaShareType type) {
        REQUIRE(Call(game, NewRequest<ArenaSetShareTicketAPI>(id, int(type))));
        std::string shown = Shared();
        Refresh(game);
        CHECK(Shared() == shown);
        return shown;
    };
    CHECK(share(first, ArenaShareType::Share) == "x-");
    // Sharing the second ticket ends the sharing of the first, so "x-" turns into "-x".
    CHECK(share(second, ArenaShareType::Share) == "-x");
    CHECK(share(second, ArenaShareType::Stop) == "--");

    REQUIRE(Call(game, NewRequest<ArenaDeleteTicketAPI>(first)));
    REQUIRE(PlayerData().arena_ticket_infos.size() == 1);
    // With the first ticket gone, the second moves up to index 0.
    CHECK(PlayerData().arena_ticket_infos[0].ticketId == second);
    CheckMalformedReplies(game, ToJson(*reply), [&] { return create(false); }, ArenaState, [] {});
}

TEST_CASE("new players get arena tickets of the lowest grade, and experienced ones of all grades") {
    Game game;
    auto& player = NewPlayer(game);
    // If a ticket costs 50 gems as in the test above, the 330 tickets drawn here cost 16,500, so
    // the gems can't run out.
    player.info.stone.freeStone = 1000000;
    const auto grades = [&](int rank, int tickets) {
        // The column is counted from 0, so rank 3 reads entry 2. The player gets exactly the
        // experience listed there.
        player.info.userData.exp = std::stoi(MasterColumn("PlayerRankMaster.needExperience").at(rank - 1));
        std::set<int> drawn;
        for (; tickets > 0; --tickets) {
            // Emptied before each draw, so that the tickets don't pile up in the account.
            player.info.ticketList.clear();
            const auto reply = Call(game, NewRequest<ArenaCreateTicketAPI>(true));
            REQUIRE(reply);
            drawn.insert(reply->ticketInfo.grade);
        }
        return drawn;
    };
    CHECK(grades(3, 30) == std::set{1});
    // With 300 tickets, the chance that a grade is missing is below 1 in 10^18.
    CHECK(grades(24, 300) == std::set{1, 2, 3, 4, 5, 6, 7});
}

TEST_CASE("the player can accept arena tickets from friends and from characters in the field") {
    Game game;
    NewPlayer(game);
    auto friends = Call(game, NewRequest<ArenaGetFriendShareTicketAPI>());
    REQUIRE(friends);
    REQUIRE(friends->ticketList.size() == 1);
    // The two requests are of different types but take the same parameters, so one generic
    // function fills in both.
    auto take = [](auto api, const FriendTicketInfo& ticket) {
        api->SetRequestParam(ticket.friendUserData.friendCode, ticket.ticketId);
        return api;
    };
    auto ofFriend = [&] {
        return take(NewRequest<ArenaRecieveFriendShareTicketAPI>(), friends->ticketList[0]);
    };
    REQUIRE(Call(game, ofFriend()));
    // The same ticket can't be accepted a second time.
    CHECK_FALSE(CallWithRawReply(game, ofFriend(), ""));
    // The characters and their tickets are listed in the reply to a move, so the move has to come
    // first.
    auto move = Call(game, NewRequest<FieldMoveAPI>(1, std::vector<int>{}));
    REQUIRE(move);
    REQUIRE(Call(
        game, take(NewRequest<ArenaRecieveFieldNpcShareTicketAPI>(), move->fieldNpcList.fieldNpcList.at(2))));
    REQUIRE(PlayerData().arena_ticket_infos.size() == 2);
    CHECK(PlayerData().arena_ticket_infos[0].getType == int(ArenaTicletGetType::Share));
    CHECK(SystemUtility::CheckHaveArenaTicket(friends->ticketList[0].ticketId));
}

TEST_CASE(
    "an arena ticket that a character in the field offers can be accepted for 8 hours after it has changed") {
    Game game;
    auto& player = NewPlayer(game);
    // Starts from the next midnight in Japan, so both changes, at 12 and at 20 o'clock, are still
    // ahead.
    const DateTime day = JapanTime(game.server.Now()).Date().AddDays(1);
    for (const int change : {12, 20}) {
        CAPTURE(change);
        // Sets the clock relative to the change. For the change at 12 o'clock, -10 gives 11:50,
        // 470 gives 19:50 and 490 gives 20:10.
        const auto is = [&](int minutes) {
            GoToTime(game, FromJapanTime(day.AddHours(change).AddSeconds(60 * minutes)));
        };
        is(-10);
        // The ticket is fetched 10 minutes before the change and is therefore the one being
        // replaced. The list is copied, because the reference below points into it after the reply
        // is gone.
        const auto tickets = Call(game, NewRequest<FieldMoveAPI>(1, std::vector<int>{}))->fieldNpcList;
        const FriendTicketInfo& ticket = tickets.fieldNpcList.at(0);
        const auto accept = [&] {
            auto api = NewRequest<ArenaRecieveFieldNpcShareTicketAPI>();
            api->SetRequestParam(ticket.friendUserData.friendCode, ticket.ticketId);
            return api;
        };
        for (const int minutes : {10, 8 * 60 - 10}) {
            is(minutes);
            REQUIRE(Call(game, accept()));
            // The ticket is removed again, because a player who still has it can't accept it a
            // second time.
            player.info.ticketList.clear();
        }
        is(8 * 60 + 10);
        CHECK_FALSE(CallWithRawReply(game, accept(), ""));
    }
}

TEST_CASE("the price of an arena battle depends on how the player obtained the ticket") {
    Game game;
    auto& player = NewPlayer(game);
    UseMasterContent({"ItemMaster", "ArenaTicketGradeMaster"});
    // The tickets have the same enemies and grade, so differences in price come from the other two
    // values and the chosen payment.
    auto ticket = [](const char* id, bool clear, ArenaTicletGetType type) {
        return ArenaTicketInfo{.ticketId = id,
                               .enemyIdList = {501, 502},
                               .bossEnemyId = 503,
                               .clear = clear,
                               .getType = int(type),
                               .grade = 2};
    };
    player.info.ticketList = {
        ticket("own", false, ArenaTicletGetType::Create), ticket("shared", false, ArenaTicletGetType::Share),
        ticket("points", true, ArenaTicletGetType::Create), ticket("gems", true, ArenaTicletGetType::Share)};
    struct Row {
        const char* id;
        bool useStone;
        int reputation, retries, gems;
    };
    // A ticket that isn't cleared costs nothing if the player created it, and 20 reputation points
    // if it was shared. A cleared one costs 20 retry points or 20 gems, depending on useStone, and
    // a shared one then costs no reputation.
    const Row rows[] = {{"own", true, 0, 0, 0},
                        {"shared", true, 20, 0, 0},
                        {"points", false, 0, 20, 0},
                        {"gems", true, 0, 0, 20}};
    for (const Row& row : rows) {
        CAPTURE(row.id);
        Refresh(game);
        int reputation = Reputation(), retries = Retries(), gems = Gems();
        REQUIRE(Call(game, NewRequest<ArenaStartBattleAPI>(row.id, row.useStone)));
        // The end request doesn't take the ticket's id as a parameter, so the test stores it here.
        // A successful end clears it.
        PlayedTicket() = row.id;
        auto end = Call(game, NewRequest<ArenaEndBattleAPI>(row.useStone));
        REQUIRE(end);
        CHECK(end->enemyDrop.addItemList.size() == 3);
        CHECK(end->characterExpList.at(0).addExp == 200);
        CHECK(PlayedTicket().empty());
        CHECK(Reputation() == reputation - row.reputation);
        CHECK(Retries() == retries - row.retries);
        CHECK(Gems() == gems - row.gems);
        // The server's balances must agree with the client's, so both sides have charged the same
        // price.
        CHECK(player.Count(GameDefine::ARENA_REPUTATION_POINT_ITEM_ID) == Reputation());
        CHECK(player.Count(GameDefine::ARENA_RETRY_POINT_ITEM_ID) == Retries());
        CHECK(player.info.stone.freeStone == PlayerData().free_stone);
    }
    std::string before = ArenaState();
    PlayedTicket() = "gone";
    // The server refuses the request, because no battle has begun. The client must still remember the id of
    // the played ticket, "gone".
    CHECK_FALSE(CallWithRawReply(game, NewRequest<ArenaEndBattleAPI>(true), ""));
    CHECK(PlayedTicket() == "gone");
    // After a successful request, the client forgets the id. The player pays nothing, because no ticket has
    // the id "gone".
    CallWithReply(game, NewRequest<ArenaEndBattleAPI>(true), {});
    CHECK(PlayedTicket().empty());
    CHECK(ArenaState() == before);
}
