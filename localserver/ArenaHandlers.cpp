/*
 * Creates, shares, transfers and deletes arena tickets and settles the battles that are fought
 * with them. The player's tickets are stored in `player.info.ticketList`, while those of simulated
 * players are calculated again from friend code and time whenever they are needed.
 * /arena/startBattle puts the chosen ticket's id into `player.field.arenaTicketId`.
 * /arena/endBattle takes it out again, charges the player, marks the ticket as cleared and gives
 * the rewards. Requests that break a rule end with a thrown Refusal.
 */
#include "engine/files/Cipher.h"
#include "game/data/GameClock.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/ItemRows.h"
#include "game/net/api/ArenaAPI.h"
#include "game/platform/GameDefine.h"
#include "localserver/ArenaTickets.h"
#include "localserver/Friends.h"
#include "localserver/Goods.h"
#include "localserver/Missions.h"
#include "localserver/QuestProgress.h"

namespace localserver {
namespace {

using namespace solvane;

// With the boss, a new ticket thus lists four enemies.
constexpr size_t enemiesBesideBoss = 3;

// Creates a ticket whose grade and enemies are calculated from `number`.
ArenaTicketInfo NewTicket(GameServer& server, std::string id, uint32_t number, size_t highestGrade = 7) {
    const auto enemies = server.Rows<ArenaEnemyMasterData>("ArenaEnemyMaster");
    const auto grades = server.Rows<ArenaTicketGradeMasterData>("ArenaTicketGradeMaster");
    // Takes one digit off `number`, as in a number system with base `count`: the remainder is the
    // result, and the quotient stays for the next draw. The same number thus gives the same
    // ticket, which TicketOfNeighbour relies on. Example with 7 grades and 5 rows per grade: 100
    // gives the grade index 2 and leaves 14. The boss is row 14, and the draws 2, 3 and 0 choose
    // the rows 11, 10 and 13.
    const auto draw = [&](size_t count) { return std::exchange(number, number / uint32_t(count)) % count; };
    // The smaller count is used, so a high rank can't lead past the last grade.
    const size_t grade = draw(std::min(highestGrade, grades.size()));
    // Each grade has `ofGrade` consecutive rows in ArenaEnemyMaster. The last of these rows is the boss.
    const size_t ofGrade = enemies.size() / grades.size(), boss = (grade + 1) * ofGrade - 1;
    ArenaTicketInfo ticket{.ticketId = std::move(id),
                           .bossEnemyId = enemies.at(boss).arenaEnemyId,
                           .grade = grades.at(grade).grade};
    // Chooses among the rows of the grade that lie before the boss. An enemy can be drawn more
    // than once. There must be at least two rows per grade, as a draw from 0 rows would divide by
    // zero.
    for (size_t i = 0; i < enemiesBesideBoss; ++i)
        ticket.enemyIdList.push_back(enemies.at(boss - 1 - draw(ofGrade - 1)).arenaEnemyId);
    return ticket;
}

// The highest grade that a new ticket can have at the player's rank. 1 stands for the lowest grade.
size_t HighestGrade(GameServer& server, const PlayerAccount& player) {
    // Ranks 0 to 3 give 1 and ranks 4 to 7 give 2. NewTicket takes the result as the number of
    // grades to draw from, so at rank 9 it draws from the first three.
    constexpr int ranksForNext = 4;
    return size_t(1 + PlayerRank(server, player) / ranksForNext);
}

// Combines a ticket with the profile of the player who shares it. This needn't be the creator: a
// ticket that was taken over keeps its `createUserName` and can be shared again.
FriendTicketInfo Offer(GameServer& server, int64_t friendCode, const ArenaTicketInfo& ticket, int64_t now) {
    FriendTicketInfo offer{.ticketId = ticket.ticketId,
                           .createUserInfo = ticket.createUserName,
                           .enemyIdList = ticket.enemyIdList,
                           .bossEnemyId = ticket.bossEnemyId,
                           .getType = ticket.getType,
                           .shareCnt = ticket.shareCnt,
                           .grade = ticket.grade};
    // Assigns through a reference to FriendUserData, so that just this part of `friendUserData` is
    // replaced.
    static_cast<FriendUserData&>(offer.friendUserData) = Summary(server, friendCode, now);
    return offer;
}

// Returns the arena ticket that `neighbour`, a simulated player, shares with other players. The ticket stays
// the same until the time of NextSharedArenaTickets.
ArenaTicketInfo TicketOfNeighbour(GameServer& server, const FriendUserData& neighbour, int64_t now) {
    // The time of the next change, in hours, stays the same between two changes. It is part of
    // both the id and the number, so each change brings a ticket with a new id, although nothing
    // is stored.
    const int64_t hours = solvane::NextSharedArenaTickets(now) / (60 * 60 * 1000);
    ArenaTicketInfo ticket = NewTicket(server, fmt::format("{}-{}", neighbour.friendCode, hours),
                                       uint32_t(neighbour.friendCode * 31 + hours));
    ticket.share = ticket.creator = true;
    ticket.createUserName = neighbour.name;
    ticket.getType = int(ArenaTicletGetType::Create);
    return ticket;
}

// Returns the ticket that the player or simulated player with this friend code shares now. If no ticket is
// shared, the returned ticket has an empty id.
ArenaTicketInfo SharedTicket(GameServer& server, int64_t friendCode, int64_t now) {
    // `now` matters only for simulated players. For an account, the result is the ticket that is
    // marked as shared at the moment of the call.
    for (const FriendUserData& neighbour : neighbours)
        if (neighbour.friendCode == friendCode) return TicketOfNeighbour(server, neighbour, now);
    if (PlayerAccount* player = AccountOf(server, friendCode))
        for (const ArenaTicketInfo& ticket : player->info.ticketList)
            if (ticket.share) return ticket;
    return {};
}

// The result refers to an element of `ticketList`, so don't use it after adding or removing
// tickets. An unknown id throws, so callers need no check of their own.
ArenaTicketInfo& TicketOf(PlayerAccount& player, const std::string& ticketId) {
    auto& tickets = player.info.ticketList;
    auto found = std::ranges::find(tickets, ticketId, &ArenaTicketInfo::ticketId);
    if (found == tickets.end()) throw Refusal{"1002", "the player has no such ticket"};
    return *found;
}

// Callers run this before they charge the player or change a ticket, so a player without room pays
// nothing.
void CheckRoom(const PlayerAccount& player) {
    if (player.info.ticketList.size() >= size_t(GameDefine::ARENA_TICKET_MAX))
        throw Refusal{"1002", "the player has the maximum number of tickets"};
}

// A ticket costs either gems or, once a day, reputation points. It is added to the account last,
// after the steps that can refuse the request.
void CreateTicket(GameServer& server, PlayerAccount& player, bool useStone,
                  ResponceArenaCreateTicketData& reply) {
    CheckRoom(player);
    BeginDay(server, player, reply.timestamp);
    if (useStone) {
        // If the setting is missing, the price is 0 gems.
        auto* price = server.Find<&SettingMasterData::id>("SettingMaster", "ArenaTicketCreateConsumeStone");
        reply.consumeItemList = SpendGems(player, price ? price->GetIntValue() : 0);
    } else {
        // Reads the old flag and sets it in one step. The branch for gems leaves the flag alone,
        // so a ticket bought with gems doesn't use up the daily one.
        if (std::exchange(player.info.dailyCreateTicket, true))
            throw Refusal{"1002", "the player has already created a ticket today"};
        InsItemData cost{.itemType = int(ItemType::ArenaReputationPoint),
                         .itemId = GameDefine::ARENA_REPUTATION_POINT_ITEM_ID,
                         .itemNum = GameDefine::CREATE_TICKET_ARENA_REPUTATION_POINT};
        player.Take(cost.itemType, cost.itemId, cost.itemNum);
        reply.consumeItemList = {cost};
    }
    uint32_t random = 0;
    std::memcpy(&random, RandomBytes(sizeof random).data(), sizeof random);
    // The id is made of separate random bytes, so two tickets with the same grade and enemies can
    // still be told apart.
    reply.ticketInfo = NewTicket(server, ToHex(RandomBytes(16)), random, HighestGrade(server, player));
    reply.ticketInfo.createUserName = player.info.userData.userName;
    reply.ticketInfo.createDate = reply.timestamp;
    reply.ticketInfo.getType = int(ArenaTicletGetType::Create);
    reply.ticketInfo.creator = true;
    player.info.ticketList.push_back(reply.ticketInfo);
}

// The request names just the sharer and the ticket's id. Grade and enemies come from the sharer's
// ticket, which is looked up here again.
void TakeOver(GameServer& server, PlayerAccount& player, const RequestRecieveFriendShareTicketData& request,
              ResponceRecieveFriendShareTicketData& reply) {
    CheckRoom(player);
    ArenaTicketInfo ticket = SharedTicket(server, request.friendCode, reply.timestamp);
    // A character in the field still offers the ticket from the time when the player entered the field. So
    // after the tickets have changed, also accept the one before for 8 hours.
    constexpr int64_t grace = int64_t(8) * 60 * 60 * 1000;
    // The earlier time makes a difference only for simulated players. For an account, the second
    // search gives the same ticket as the first, so a ticket that the account has stopped sharing
    // is refused below.
    if (ticket.ticketId != request.ticketId)
        ticket = SharedTicket(server, request.friendCode, reply.timestamp - grace);
    auto& owned = player.info.ticketList;
    // The test for an empty id is needed too: without it, a request with an empty id would match
    // the empty ticket that stands for "nothing shared".
    if (ticket.ticketId.empty() || ticket.ticketId != request.ticketId)
        throw Refusal{"11002", "the ticket is not shared any more"};
    // This also keeps players from taking over their own shared ticket.
    if (std::ranges::find(owned, ticket.ticketId, &ArenaTicketInfo::ticketId) != owned.end())
        throw Refusal{"1002", "the player has the ticket already"};
    // `ticket` is a copy, so the count must be raised on the ticket in the sharer's account.
    // Tickets of simulated players aren't stored and have no count to raise.
    if (PlayerAccount* sharer = AccountOf(server, request.friendCode))
        ++TicketOf(*sharer, ticket.ticketId).shareCnt;
    // Resets what applied to the sharer: the new owner hasn't won with the ticket, doesn't share
    // it and didn't create it. The type Share later makes Charge ask for reputation points until
    // the first win.
    ticket.clear = ticket.share = ticket.creator = false;
    ticket.getType = int(ArenaTicletGetType::Share);
    ticket.shareCnt = 0;
    ticket.createDate = reply.timestamp;
    owned.push_back(ticket);
    reply.ticketInfo = ticket;
}

// A ticket stores only the number of its grade, so costs, experience and rewards are read from the
// master data when they are needed.
const ArenaTicketGradeMasterData& GradeOf(GameServer& server, const ArenaTicketInfo& ticket) {
    auto* grade = server.Find<&ArenaTicketGradeMasterData::grade>("ArenaTicketGradeMaster", ticket.grade);
    if (!grade) throw Refusal{"99990", fmt::format("there is no grade {}", ticket.grade)};
    return *grade;
}

// Charges the player for a battle with this ticket. After the player has won with the ticket, a battle costs
// gems (`useStone`) or retry points. Before that, a battle with the player's own ticket is free, and a battle
// with another player's ticket costs reputation points.
void Charge(GameServer& server, PlayerAccount& player, const ArenaTicketInfo& ticket, bool useStone) {
    // Before the first win, `useStone` has no effect: the ticket is then free or costs reputation
    // points, depending on `getType`.
    const ArenaTicketGradeMasterData& grade = GradeOf(server, ticket);
    if (ticket.clear && useStone)
        player.Take(int(ItemType::Stone), GameDefine::ITEM_FREE_GEM, grade.consumeStone);
    else if (ticket.clear)
        player.Take(int(ItemType::ArenaRetryPoint), GameDefine::ARENA_RETRY_POINT_ITEM_ID,
                    grade.consumeRetryPoint);
    else if (ticket.getType != int(ArenaTicletGetType::Create))
        player.Take(int(ItemType::ArenaReputationPoint), GameDefine::ARENA_REPUTATION_POINT_ITEM_ID,
                    grade.consumeSharePlayReputationPoint);
}

void EndBattle(GameServer& server, PlayerAccount& player, bool useStone, ResponceArenaEndBattle& reply) {
    // The id is taken out as it is read, so each end of a battle uses up the id that
    // /arena/startBattle stored.
    ArenaTicketInfo& ticket = TicketOf(player, std::exchange(player.field.arenaTicketId, ""));
    const ArenaTicketGradeMasterData& grade = GradeOf(server, ticket);
    // Must come before `clear` is set. Otherwise the first win with the player's own ticket, which
    // is free, would be charged like a repeated battle.
    Charge(server, player, ticket, useStone);
    ticket.clear = true;
    std::vector<int> beaten = ticket.enemyIdList;
    beaten.push_back(ticket.bossEnemyId);
    std::vector<solvane::ItemData> drops;
    // An enemy that the ticket lists twice drops its item twice. An id without a row drops
    // nothing, but still counts for the mission EnemiesBeaten below.
    for (int enemy : beaten)
        if (auto* row = server.Find<&ArenaEnemyMasterData::arenaEnemyId>("ArenaEnemyMaster", enemy))
            drops.push_back({row->itemType, row->itemId, row->itemNum});
    reply.enemyDrop = GiveRewards(server, player, drops);
    reply.reward = GiveRewards(server, player, RollRewards(server, grade.rewardGroupId));
    reply.characterExpList = Train(server, player, reply, grade.characterExp);
    reply.currentCoolDownDatas = RemovedObjects(player, reply.timestamp);
    Achieve(server, player, reply, MissionCondition::ArenaWin);
    Achieve(server, player, reply, MissionCondition::EnemiesBeaten, int(beaten.size()));
}

// Registers the arena's endpoints on a server. Several handlers keep a reference to the server, so
// it must outlive them.
const RequestHandlers arenaHandlers([](GameServer& server) {
    server.AddPlayerHandler<RequestArenaCreateTicketData, ResponceArenaCreateTicketData>(
        "/arena/createTicket", [&server](PlayerAccount& player, auto& request, auto& reply) {
            CreateTicket(server, player, request.useStone, reply);
        });
    server.AddPlayerHandler<RequestArenaDeleteTicketData, ApiResponseStructBase>(
        "/arena/deleteTicket", [](PlayerAccount& player, auto& request, auto&) {
            // Called only for its Refusal: erase_if would accept an unknown id and remove nothing.
            TicketOf(player, request.ticketId);
            std::erase_if(player.info.ticketList,
                          [&](auto& ticket) { return ticket.ticketId == request.ticketId; });
        });
    server.AddPlayerHandler<RequestArenaSetShareTicketData, ApiResponseStructBase>(
        "/arena/setShareTicket", [](PlayerAccount& player, auto& request, auto&) {
            // Looked up before the flags are cleared, so an unknown id leaves the current choice
            // as it is. Clearing the flags of all tickets first keeps at most one shared, which
            // matters because SharedTicket returns the first that it finds. With a `setType` other
            // than Share, no ticket is shared afterwards.
            ArenaTicketInfo& chosen = TicketOf(player, request.ticketId);
            for (ArenaTicketInfo& ticket : player.info.ticketList)
                ticket.share = false;
            chosen.share = request.setType == int(ArenaShareType::Share);
        });
    server.AddPlayerHandler<RequestArenaGetFriendShareTicketData, ResponceArenaGetFriendShareTicketData>(
        "/arena/getFriendShareTicket", [&server](PlayerAccount& player, auto&, auto& reply) {
            UpdateFriends(server, player.friends);
            // Friends who share nothing are left out: SharedTicket returns an empty id for them.
            for (int64_t code : player.friends.friends)
                if (auto ticket = SharedTicket(server, code, reply.timestamp); !ticket.ticketId.empty())
                    reply.ticketList.push_back(Offer(server, code, ticket, reply.timestamp));
        });
    for (const char* path : {"/arena/recieveFriendShareTicket", "/arena/recieveFieldNpcShareTicket"})
        server.AddPlayerHandler<RequestRecieveFriendShareTicketData, ResponceRecieveFriendShareTicketData>(
            path, [&server](PlayerAccount& player, const RequestRecieveFriendShareTicketData& request,
                            ResponceRecieveFriendShareTicketData& reply) {
                TakeOver(server, player, request, reply);
            });
    server.AddPlayerHandler<RequestArenaStartBattle, ResponceArenaStartBattle>(
        "/arena/startBattle", [&server](PlayerAccount& player, auto& request, auto&) {
            // Only check that the player can pay: the cost is taken at the end of the battle.
            PlayerAccount purse = player;
            Charge(server, purse, TicketOf(player, request.ticketId), request.useStone);
            // Reached only if the player has the ticket and the charge to the copy went through.
            // EndBattle takes the ticket's id from here.
            player.field.arenaTicketId = request.ticketId;
        });
    server.AddPlayerHandler<RequestArenaEndBattle, ResponceArenaEndBattle>(
        "/arena/endBattle", [&server](PlayerAccount& player, auto& request, auto& reply) {
            EndBattle(server, player, request.useStone, reply);
        });
});

}

// Collects the shared tickets of the other accounts, rotates them by `fieldId` and then adds those
// of simulated players. With the tickets A, B and C, field 4 begins at index 4 % 3 = 1 and gets B,
// C, A.
std::vector<FriendTicketInfo> TicketsInField(GameServer& server, const PlayerAccount& player, int fieldId,
                                             int64_t now) {
    std::vector<FriendTicketInfo> tickets;
    const auto add = [&](int64_t friendCode) {
        const ArenaTicketInfo ticket = SharedTicket(server, friendCode, now);
        if (!ticket.ticketId.empty()) tickets.push_back(Offer(server, friendCode, ticket, now));
    };
    for (const PlayerAccount& other : server.accounts.All())
        if (other.info.userData.friendCode != player.info.userData.friendCode)
            add(other.info.userData.friendCode);
    // The few characters in a field offer only the first tickets. Begin with another ticket in each field, so
    // that not all fields offer the same tickets.
    if (!tickets.empty())
        std::rotate(tickets.begin(), tickets.begin() + fieldId % int(tickets.size()), tickets.end());
    // Added after the rotation, which would otherwise move some of them in front of real players'
    // tickets.
    for (const FriendUserData& neighbour : neighbours)
        add(neighbour.friendCode);
    return tickets;
}

}
