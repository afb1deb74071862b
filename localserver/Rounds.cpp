/*
 * Resets a player's event progress once for each round. The first day of the server's round is
 * compared with the one kept in the account, and if they differ, progress is dropped for the table
 * rows that opened on or after that day. Rows that opened earlier keep their progress.
 */
#include "localserver/Rounds.h"

#include "game/data/GameClock.h"
#include "game/data/master/MissionRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/master/ShopRows.h"
#include "localserver/Missions.h"

namespace localserver {

using namespace solvane;

void BeginRound(GameServer& server, PlayerAccount& player) {
    const DateTime began = server.FirstDayOfRound();
    // The new date is stored before the comparison, so further calls in the same round end here.
    if (std::exchange(player.round, began) == began) return;
    RenewMissions(server, player, FromJapanTime(began));
    // Trade points move to `endedPoint` and the other fields return to their defaults: 30 ended
    // and 20 trade points leave `endedPoint` at 50.
    for (auto& [id, use] : player.purchases.gachas)
        if (const auto* gacha = server.Find<&GachaMasterData::gacha_id>("GachaMaster", id);
            gacha && gacha->open_date >= began)
            use = {.endedPoint = use.endedPoint + use.tradePoint};
    for (const auto& goods : server.Rows<ShopItemMasterData>("ShopItemMaster"))
        if (goods.openDate >= began) player.purchases.shopItems.erase(goods.shopItemID);
    for (const auto& bonus : server.Rows<LoginBonusMasterData>("LoginBonusMaster"))
        if (bonus.open_date >= began) player.rewards.bonusDays.erase(bonus.login_bonus_id);
    // A date that can't be read is an empty optional, which compares as earlier than `began`, so
    // its row is skipped.
    for (const auto& campaign : server.Rows<SerialCodeMasterData>("SerialCodeMaster"))
        if (ReadDate(campaign.open_date) >= began)
            std::erase(player.rewards.usedSerialCodes, campaign.serial_code_id);
    for (const auto& group : server.Rows<DailyQuestGroupMasterData>("DailyQuestGroupMaster"))
        if (ReadDate(group.startDate) >= began)
            for (auto quest : server.FindAll<&DailyQuestMasterData::dailyQuestGroupId>(
                     "DailyQuestMaster", group.dailyQuestGroupId))
                std::erase_if(player.info.questStatusList,
                              [&](auto& status) { return status.questId == quest->dailyQuestId; });
    player.field.stagePoints.clear();
}

}
