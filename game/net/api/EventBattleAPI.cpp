#include "game/net/api/EventBattleAPI.h"

#include "engine/core/Numbers.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/OwnedThings.h"

namespace solvane::ClientAPI {

static void SetEventStamina(const BattleTicketInfo& ticket) {
    SystemUtility::SetItem(ticket.itemId, ticket.itemNum);
}

void EventBattleGetInfoAPI::Success(const ResponceEventBattleGetInfoData& reply) {
    SetEventStamina(reply.battleTicketInfo);
}

void EventBattleStartBattleAPI::SetRequestParam(int in_battle_event_id, int in_battle_quest_id) {
    _requestParam.battleEventId = in_battle_event_id;
    _requestParam.battleQuestId = in_battle_quest_id;
}

void EventBattleEndBattleAPI::SetRequestParam(int in_battle_event_id, int in_battle_quest_id,
                                              std::vector<int> in_enemy_list) {
    _requestParam.battleEventId = in_battle_event_id;
    _requestParam.battleQuestId = in_battle_quest_id;
    _requestParam.enemyList = std::move(in_enemy_list);
}

void EventBattleSkipAPI::SetRequestParam(int in_battle_event_id, int in_battle_quest_id, int in_skip_count) {
    _requestParam.battleEventId = in_battle_event_id;
    _requestParam.battleQuestId = in_battle_quest_id;
    _requestParam.skipCount = in_skip_count;
}

void EventBattleSkipAPI::Success(const ResponseEventBattleSkipData& reply) {
    auto stage = MasterDataAccessor::instance()->GetBattleEventQuestMasterData(requestParam().battleQuestId);
    SystemUtility::ConsumeItem(stage->skipConsumeItemId, requestParam().skipCount);
    int64_t playerExp = 0;
    for (const IoBattleEventSkipReward& battle : reply.skipResult) {
        for (const IoItemResult* reward : {&battle.evaluationReward, &battle.dropReward.dropReward}) {
            SystemUtility::AddItems(*reward);
            playerExp += SystemUtility::GetRewardPlayerExp(*reward);
        }
        SystemUtility::AddItem(battle.point);
        SystemUtility::SetCharacterExp(battle.characterExpList);
    }
    // Once for all battles, as it brings the new rank.
    if (playerExp != 0)
        SystemUtility::SetPlayerExp(Fit<int>(GameDataAccessor::instance()->system->user.exp + playerExp));
    SetEventStamina(reply.battleTicketInfo);
}

void EventBattleRecoverAPI::Success(const ResponseEventBattleRecoverData& reply) {
    for (const InsItemData& item : reply.consumeItemList)
        SystemUtility::ConsumeItem(item.itemId, item.itemNum);
    SetEventStamina(reply.battleTicketInfo);
}

}
