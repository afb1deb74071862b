/*
 * Recovers stamina on demand: StaminaOf works out from the stored time of the last recovery how
 * much has grown since then, gives it to the player and moves that time forward. Spending and
 * refilling call it first, so they act on the current count. CheckPeriod stands apart and reads
 * just the event schedule.
 */
#include "localserver/EventStamina.h"

#include "game/data/GameClock.h"
#include "localserver/Goods.h"

namespace localserver {

using namespace solvane;

// StaminaOf divides by recoverTime and recoverNum, so a row with a value below 1 in either is
// refused here.
static const EventStaminaMasterData& StaminaRow(GameServer& server, int groupId) {
    auto* row = server.Find<&EventStaminaMasterData::staminaGroupId>("EventStaminaMaster", groupId);
    if (!row || row->recoverTime < 1 || row->recoverNum < 1)
        throw Refusal{"99990", fmt::format("there is no stamina of group {}", groupId)};
    return *row;
}

void CheckPeriod(GameServer& server, EventQuestType type, int eventId, int64_t time) {
    // The dates are compared as text, so the table must write them in the format that Format()
    // returns.
    const std::string now = JapanTime(time).Format();
    for (auto run :
         server.FindAll<&EventQuestScheduleMasterData::eventQuestId>("EventQuestScheduleMaster", eventId))
        if (run->eventQuestType == type && run->openDate <= now && now <= run->closeDate) return;
    throw Refusal{"20001", fmt::format("the event {} is over", eventId)};
}

BattleTicketInfo StaminaOf(GameServer& server, PlayerAccount& player, int groupId, int64_t now) {
    const EventStaminaMasterData& row = StaminaRow(server, groupId);
    int64_t step = int64_t(row.recoverTime) * 1000;
    int64_t& since = player.staminaTimes[groupId];
    // If the clock was set back, the last recovery lies in the future.
    since = std::min(since, now);
    int missing = row.staminaMax - player.Count(row.staminaItemId);
    int64_t steps = (now - since) / step;
    int grown = int(std::min<int64_t>(steps * row.recoverNum, std::max(missing, 0)));
    if (grown > 0) player.Give(row.staminaItemType, row.staminaItemId, grown);
    missing -= grown;
    // Uses up whole steps only: with steps of 300 s and 700 s passed, 2 steps count and 100 s stay
    // credited. At full stamina the wait restarts from now.
    since = missing > 0 ? since + steps * step : now;
    // The times of recovery stay 0 while the stamina is full.
    BattleTicketInfo info{row.staminaItemType, row.staminaItemId, player.Count(row.staminaItemId)};
    if (missing > 0) {
        info.nextRecoverTime = since + step;
        // Rounds up: 5 missing at 2 per step take 3 steps.
        info.maxRecoverTime = since + (missing + row.recoverNum - 1) / row.recoverNum * step;
    }
    return info;
}

void SpendStamina(GameServer& server, PlayerAccount& player, int groupId, int count, int64_t now) {
    // Has to run before Take. Otherwise time that passed at full stamina would count towards
    // recovering what is spent now.
    BattleTicketInfo stamina = StaminaOf(server, player, groupId, now);
    player.Take(stamina.itemType, stamina.itemId, count);
}

std::vector<InsItemData> RefillStamina(GameServer& server, PlayerAccount& player, int groupId, int64_t now) {
    const EventStaminaMasterData& row = StaminaRow(server, groupId);
    if (StaminaOf(server, player, groupId, now).itemNum >= row.staminaMax)
        throw Refusal{"1002", "the player's stamina is already full"};
    std::vector<InsItemData> cost = SpendGems(player, row.consumeStoneNum);
    player.Give(row.staminaItemType, row.staminaItemId, row.stoneRecoverNum);
    return cost;
}

}
