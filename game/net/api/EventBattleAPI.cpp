/*
 * Keeps the player's items and characters up to date during event battles. Event stamina is held
 * as an ordinary item: starting a battle takes its cost from the local amount, while the info,
 * skip and recover replies bring the amount left, which replaces the local one. Fought and skipped
 * battles share TakeEarnings for their rewards.
 */
#include "game/net/api/EventBattleAPI.h"

#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"

namespace solvane::ClientAPI {

static void SetEventStamina(const BattleTicketInfo& ticket) {
    // Sets the amount and does not add to it, so handling the same ticket twice changes nothing
    // more.
    SystemUtility::SetItem(ticket.itemId, ticket.itemNum);
}

// Adds the rewards of a battle, whether it was fought or skipped, to the game data.
template <class Result> static void TakeEarnings(const Result& battle) {
    // Result can be any type with the four members used here; both the reply of a fought battle
    // and an entry of a skip result have them.
    SystemUtility::AddReward(battle.evaluationReward);
    SystemUtility::AddReward(battle.dropReward.dropReward);
    SystemUtility::AddItem(battle.point);
    SystemUtility::SetCharacterExp(battle.characterExpList);
}

void EventBattleGetInfoAPI::Success(const ResponceEventBattleGetInfoData& reply) {
    SetEventStamina(reply.battleTicketInfo);
}

void EventBattleStartBattleAPI::SetRequestParam(int in_battle_event_id, int in_battle_quest_id) {
    _requestParam.battleEventId = in_battle_event_id;
    _requestParam.battleQuestId = in_battle_quest_id;
}

void EventBattleStartBattleAPI::Success(const ApiResponseStructBase&) {
    // The reply holds no data, so the cost comes from the master data: the stage gives the amount,
    // and the event leads through its stamina group to the item.
    auto master = MasterDataAccessor::instance();
    auto stage = master->GetBattleEventQuestMasterData(requestParam().battleQuestId);
    auto event = master->GetBattleEventMasterData(requestParam().battleEventId);
    auto stamina = event ? master->GetEventStaminaMasterData(event->staminaGroupId) : nullptr;
    // If the stage, the event or its stamina row is not found, nothing is taken.
    if (stage && stamina) SystemUtility::ConsumeItem(stamina->staminaItemId, stage->consumeStamina);
}

void EventBattleEndBattleAPI::SetRequestParam(int in_battle_event_id, int in_battle_quest_id,
                                              std::vector<int> in_enemy_list) {
    _requestParam.battleEventId = in_battle_event_id;
    _requestParam.battleQuestId = in_battle_quest_id;
    _requestParam.enemyList = std::move(in_enemy_list);
}

// Stamina is left alone here, as it was already taken when the battle started.
void EventBattleEndBattleAPI::Success(const ResponseEventBattleEndBattle& reply) { TakeEarnings(reply); }

void EventBattleSkipAPI::SetRequestParam(int in_battle_event_id, int in_battle_quest_id, int in_skip_count) {
    _requestParam.battleEventId = in_battle_event_id;
    _requestParam.battleQuestId = in_battle_quest_id;
    _requestParam.skipCount = in_skip_count;
}

void EventBattleSkipAPI::Success(const ResponseEventBattleSkipData& reply) {
    auto stage = MasterDataAccessor::instance()->GetBattleEventQuestMasterData(requestParam().battleQuestId);
    SystemUtility::ConsumeItem(stage->skipConsumeItemId, requestParam().skipCount);
    for (const IoBattleEventSkipReward& battle : reply.skipResult)
        TakeEarnings(battle);
    SetEventStamina(reply.battleTicketInfo);
}

void EventBattleRecoverAPI::Success(const ResponseEventBattleRecoverData& reply) {
    // These are amounts spent, so they are subtracted, whereas the ticket below holds the new
    // total.
    for (const InsItemData& item : reply.consumeItemList)
        SystemUtility::ConsumeItem(item.itemId, item.itemNum);
    SetEventStamina(reply.battleTicketInfo);
}

}
