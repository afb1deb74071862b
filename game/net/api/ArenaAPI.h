/*
 * Creates, deletes, shares and receives arena tickets, and reports the start and end of a battle.
 * A caller fills in the request with SetRequestParam and has the endpoint sent. On success,
 * ApplyReply passes the reply to the private Success, which updates the tickets and the player's
 * holdings. Where Success isn't overridden, the game data stays as it is and the caller reads the
 * reply through response(). Ticket ids tie the requests together, except that the end of a battle
 * is reported without one.
 */
#pragma once

#include "game/net/api/ClientAPIBase.h"
#include "game/net/api/FieldRecords.h"

// Requests for arena battles, and for the tickets that list the enemies of such a battle.
namespace solvane::ClientAPI {

struct RequestArenaCreateTicketData : ApiRequestStructBase {
    // Whether the player pays for the ticket with gems. Otherwise it costs arena points, which is possible
    // once a day.
    bool useStone = false;
    DERIVED_FIELDS(RequestArenaCreateTicketData, ApiRequestStructBase, useStone)
};
// The new ticket and what it cost. Success deducts exactly the listed items, so the price isn't
// worked out on the client.
struct ResponceArenaCreateTicketData : ApiResponseStructBase {
    ArenaTicketInfo ticketInfo;
    std::vector<InsItemData> consumeItemList;
    DERIVED_FIELDS(ResponceArenaCreateTicketData, ApiResponseStructBase, ticketInfo, consumeItemList)
};
class ArenaCreateTicketAPI final
    : public ClientAPIBase<RequestArenaCreateTicketData, ResponceArenaCreateTicketData> {
public:
    ArenaCreateTicketAPI() : ClientAPIBase("/arena/createTicket") {}
    // Changes this one field and leaves the common fields in place, unlike the setters that reset
    // the whole record first.
    void SetRequestParam(bool in_use_stone) { _requestParam.useStone = in_use_stone; }

private:
    void Success(const ResponceArenaCreateTicketData& reply) override;
};

struct RequestArenaDeleteTicketData : ApiRequestStructBase {
    std::string ticketId;
    DERIVED_FIELDS(RequestArenaDeleteTicketData, ApiRequestStructBase, ticketId)
};
class ArenaDeleteTicketAPI final : public ClientAPIBase<RequestArenaDeleteTicketData, ApiResponseStructBase> {
public:
    ArenaDeleteTicketAPI() : ClientAPIBase("/arena/deleteTicket") {}
    // Success uses this id again to remove the local ticket, as it takes nothing from the reply.
    void SetRequestParam(std::string in_ticket_id) { _requestParam.ticketId = std::move(in_ticket_id); }

private:
    void Success(const ApiResponseStructBase& reply) override;
};

// Sent as a plain number in `setType`: 1 shares the ticket, 2 stops sharing it. Success treats
// every value other than Share as stopping, so a new value would need its own case there.
enum class ArenaShareType { Share = 1, Stop };

struct RequestArenaSetShareTicketData : ApiRequestStructBase {
    std::string ticketId;
    // The initial 0 is neither of the ArenaShareType values, so SetRequestParam has to be called
    // before the request is sent.
    int setType = 0;
    DERIVED_FIELDS(RequestArenaSetShareTicketData, ApiRequestStructBase, ticketId, setType)
};
// Shares one of the player's tickets with others, or stops sharing it. Only one ticket can be shared at a
// time.
class ArenaSetShareTicketAPI final
    : public ClientAPIBase<RequestArenaSetShareTicketData, ApiResponseStructBase> {
public:
    ArenaSetShareTicketAPI() : ClientAPIBase("/arena/setShareTicket") {}
    void SetRequestParam(std::string in_ticket_id, int in_set_type);

private:
    void Success(const ApiResponseStructBase& reply) override;
};

struct RequestArenaGetFriendShareTicketData : ApiRequestStructBase {
    DERIVED_FIELDS(RequestArenaGetFriendShareTicketData, ApiRequestStructBase)
};
struct ResponceArenaGetFriendShareTicketData : ApiResponseStructBase {
    // Receiving this list adds nothing to the player's own tickets. ArenaRecieveTicketAPI does
    // that, for one ticket at a time.
    std::vector<FriendTicketInfo> ticketList;
    DERIVED_FIELDS(ResponceArenaGetFriendShareTicketData, ApiResponseStructBase, ticketList)
};
class ArenaGetFriendShareTicketAPI final
    : public ClientAPIBase<RequestArenaGetFriendShareTicketData, ResponceArenaGetFriendShareTicketData> {
public:
    ArenaGetFriendShareTicketAPI() : ClientAPIBase("/arena/getFriendShareTicket") {}
};

struct RequestRecieveFriendShareTicketData : ApiRequestStructBase {
    int64_t friendCode = 0;
    std::string ticketId;
    DERIVED_FIELDS(RequestRecieveFriendShareTicketData, ApiRequestStructBase, friendCode, ticketId)
};
struct ResponceRecieveFriendShareTicketData : ApiResponseStructBase {
    ArenaTicketInfo ticketInfo;
    DERIVED_FIELDS(ResponceRecieveFriendShareTicketData, ApiResponseStructBase, ticketInfo)
};
// Receives a ticket that another player shares.
class ArenaRecieveTicketAPI
    : public ClientAPIBase<RequestRecieveFriendShareTicketData, ResponceRecieveFriendShareTicketData> {
public:
    void SetRequestParam(int64_t in_friend_code, std::string in_ticket_id);

protected:
    using ClientAPIBase::ClientAPIBase;

private:
    void Success(const ResponceRecieveFriendShareTicketData& reply) override;
};
// Differs from ArenaRecieveFieldNpcShareTicketAPI only in the path. The base class has the setter
// and Success for both, and its protected constructor keeps it from being created on its own.
class ArenaRecieveFriendShareTicketAPI final : public ArenaRecieveTicketAPI {
public:
    ArenaRecieveFriendShareTicketAPI() : ArenaRecieveTicketAPI("/arena/recieveFriendShareTicket") {}
};
class ArenaRecieveFieldNpcShareTicketAPI final : public ArenaRecieveTicketAPI {
public:
    ArenaRecieveFieldNpcShareTicketAPI() : ArenaRecieveTicketAPI("/arena/recieveFieldNpcShareTicket") {}
};

struct RequestArenaStartBattle : ApiRequestStructBase {
    std::string ticketId;
    bool useStone = false;
    DERIVED_FIELDS(RequestArenaStartBattle, ApiRequestStructBase, ticketId, useStone)
};
struct ResponceArenaStartBattle : ApiResponseStructBase {
    DERIVED_FIELDS(ResponceArenaStartBattle, ApiResponseStructBase)
};
class ArenaStartBattleAPI final : public ClientAPIBase<RequestArenaStartBattle, ResponceArenaStartBattle> {
public:
    ArenaStartBattleAPI() : ClientAPIBase("/arena/startBattle") {}
    void SetRequestParam(std::string in_ticket_id, bool in_use_stone);

private:
    // Only logs, as the battle is charged when it ends. Because it doesn't call the default
    // Success, ApplyReply still reports that the game data may have changed.
    void Success(const ResponceArenaStartBattle& reply) override;
};

// Carries no ticket id. For the local charge, Success takes the id from `arena_ticket_id` in the
// temporary data, which must therefore be set before the reply is applied.
struct RequestArenaEndBattle : ApiRequestStructBase {
    bool useStone = false;
    DERIVED_FIELDS(RequestArenaEndBattle, ApiRequestStructBase, useStone)
};
struct ResponceArenaEndBattle : ApiResponseStructBase {
    IoItemResult enemyDrop, reward;
    std::vector<IoOnceFieldGenerateIdData> currentCoolDownDatas;
    std::vector<CharacterExp> characterExpList;
    DERIVED_FIELDS(ResponceArenaEndBattle, ApiResponseStructBase, enemyDrop, reward, currentCoolDownDatas,
                   characterExpList)
};
// Reports that the player has won an arena battle, and deducts the battle's cost (see
// SystemUtility::GetArenaBattleCost). With `in_use_stone`, the player pays with gems instead of retry points.
class ArenaEndBattleAPI final : public ClientAPIBase<RequestArenaEndBattle, ResponceArenaEndBattle> {
public:
    ArenaEndBattleAPI() : ClientAPIBase("/arena/endBattle") {}
    // Affects the local charge only for a ticket whose `clear` flag is set. Otherwise points are
    // deducted even if this is true.
    void SetRequestParam(bool in_use_stone) { _requestParam.useStone = in_use_stone; }

private:
    void Success(const ResponceArenaEndBattle& reply) override;
};

}
