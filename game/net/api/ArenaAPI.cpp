/*
 * Brings the local tickets, items and experience in line with the server after an arena request
 * succeeds. Several Success handlers read the request record again to learn what was asked for, so
 * it has to stay unchanged until the reply has been applied. Starting a battle charges nothing
 * here; the cost is deducted with the reply to its end.
 */
#include "game/net/api/ArenaAPI.h"

#include "game/data/GameDataAccessor.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"

namespace solvane::ClientAPI {

void ArenaCreateTicketAPI::Success(const ResponceArenaCreateTicketData& reply) {
    // A ticket paid with gems leaves the daily flag as it is.
    if (!requestParam().useStone) GameDataAccessor::instance()->system->daily_create_ticket = true;
    SystemUtility::AddArenaTicketInfo(reply.ticketInfo);
    for (const InsItemData& item : reply.consumeItemList)
        SystemUtility::ConsumeItem(item.itemType, item.itemId, item.itemNum);
}

void ArenaDeleteTicketAPI::Success(const ApiResponseStructBase&) {
    SystemUtility::RemoveArenaTicketInfo(requestParam().ticketId);
}

void ArenaSetShareTicketAPI::SetRequestParam(std::string in_ticket_id, int in_set_type) {
    _requestParam.ticketId = std::move(in_ticket_id);
    _requestParam.setType = in_set_type;
}

void ArenaSetShareTicketAPI::Success(const ApiResponseStructBase&) {
    // One pass leaves at most one ticket id shared. If A is shared and the player shares B, A
    // becomes false and B true. Stopping sets every ticket to false, whatever id was sent.
    bool shares = requestParam().setType == int(ArenaShareType::Share);
    for (ArenaTicketInfo& ticket : GameDataAccessor::instance()->system->arena_ticket_infos)
        ticket.share = shares && ticket.ticketId == requestParam().ticketId;
}

void ArenaRecieveTicketAPI::SetRequestParam(int64_t in_friend_code, std::string in_ticket_id) {
    _requestParam.friendCode = in_friend_code;
    _requestParam.ticketId = std::move(in_ticket_id);
}

void ArenaRecieveTicketAPI::Success(const ResponceRecieveFriendShareTicketData& reply) {
    SystemUtility::AddArenaTicketInfo(reply.ticketInfo);
}

void ArenaStartBattleAPI::SetRequestParam(std::string in_ticket_id, bool in_use_stone) {
    RequestArenaStartBattle& request = ClientAPIBase::SetRequestParam();
    request.ticketId = std::move(in_ticket_id);
    request.useStone = in_use_stone;
}

void ArenaStartBattleAPI::Success(const ResponceArenaStartBattle&) {
    log::Info("ArenaStartBattleAPI:Success");
}

static void ChargeBattle(const ArenaTicketInfo& ticket, bool useStone) {
    const ArenaBattleCost cost = SystemUtility::GetArenaBattleCost(
        ArenaTicketGrade(ticket.grade), ArenaTicletGetType(ticket.getType), ticket.clear);
    // Gems are charged only if both flags are set. With `clear` false, the cost is `cost.points`
    // of the item, even if the request had `useStone`.
    if (ticket.clear && useStone)
        SystemUtility::ConsumeStone(cost.gems);
    else
        SystemUtility::ConsumeItem(cost.itemId, cost.points);
}

void ArenaEndBattleAPI::Success(const ResponceArenaEndBattle& reply) {
    log::Info("ArenaEndBattleAPI:Success");
    auto data = GameDataAccessor::instance();
    // Takes the id out and clears it, so that one stored id is charged at most once. Without an id
    // or a matching ticket nothing is charged, but the rewards below are still added.
    std::string ticketId = std::exchange(data->temp->arena_ticket_id, {});
    if (const ArenaTicketInfo* ticket = ticketId.empty() ? nullptr : data->GetArenaTicketInfo(ticketId))
        ChargeBattle(*ticket, requestParam().useStone);
    SystemUtility::AddReward(reply.enemyDrop);
    SystemUtility::AddReward(reply.reward);
    SystemUtility::SetCharacterExp(reply.characterExpList);
}

}
