/*
 * Answers the requests of a player who moves through the fields: it hands out what was picked up,
 * reports which objects are gone and lets defeated enemies return for gems. The handlers share the
 * account's record of removed objects: PickUp adds to it through MarkRemoved, WaitingEnemies reads
 * the enemies from it, and BringBack erases them again. Each handler uses reply.timestamp as the
 * current time, so one request is judged at a single moment.
 */
#include "game/data/master/FieldRows.h"
#include "game/data/master/ItemRows.h"
#include "game/net/api/FieldAPI.h"
#include "localserver/ArenaTickets.h"
#include "localserver/Goods.h"
#include "localserver/QuestProgress.h"

namespace localserver {
namespace {

using namespace solvane;

// The EventType of enemies. PickUp skips slots of this type and WaitingEnemies keeps no others, so
// the two never handle the same slot.
constexpr int fieldEnemySlot = 1;

const FieldGenerateIdMasterData* SlotOf(GameServer& server, int generateId) {
    return server.Find<&FieldGenerateIdMasterData::GenerateId>("FieldGenerateIdMaster", generateId);
}

// Gives the player the items from the objects that were picked up. Skips objects that are already marked as
// collected, and enemies, whose rewards the player gets at the end of the battle.
IoItemResult PickUp(GameServer& server, PlayerAccount& player, const std::vector<int>& generateIds,
                    int64_t now) {
    std::vector<solvane::ItemData> items;
    for (int id : generateIds) {
        auto* slot = SlotOf(server, id);
        // MarkRemoved must stay the last condition, because it changes the account: unknown ids
        // and enemies must not be marked. It also makes an id that occurs twice in one request pay
        // once.
        if (!slot || slot->EventType == fieldEnemySlot || !MarkRemoved(server, player, id, now)) continue;
        for (auto row : server.FindAll<&DinamicFieldObjectMasterData::DinamicId>("DinamicFieldObjectMaster",
                                                                                 slot->DinamicGroupId))
            items.push_back({row->ItemType, row->ItemId, row->ItemNum});
    }
    return GiveRewards(server, player, items);
}

std::vector<IoRepopEnemyData> WaitingEnemies(GameServer& server, const PlayerAccount& player, int64_t now) {
    std::vector<IoRepopEnemyData> waiting;
    // The record isn't limited to enemies, so the type of each slot is looked up. Ids without a
    // table row are dropped, and the first enemy of a group stands for the whole group.
    for (auto& object : RemovedObjects(player, now))
        if (auto* slot = SlotOf(server, object.generateId); slot && slot->EventType == fieldEnemySlot)
            waiting.push_back({slot->FieldId, object.generateId,
                               EnemiesAt(server, object.generateId, now).enemies.at(0), object.nextAt});
    return waiting;
}

// Lets defeated enemies return at once, for gems. Returns the gems that were spent.
std::vector<solvane::ItemData> BringBack(GameServer& server, PlayerAccount& player,
                                         const std::vector<IoRepopEnemyData>& enemies) {
    auto* price = server.Find<&SettingMasterData::id>("SettingMaster",
                                                      "ResetUserOnceDailyFieldObjectReceiveDateConsumeStone");
    std::vector<solvane::ItemData> cost;
    // The price is per enemy: at 5 gems, 3 enemies cost 15. Without the setting they return for
    // free. The gems are spent before the enemies are erased from the record, so if SpendGems
    // throws, the enemies stay away.
    for (auto& gems : SpendGems(player, int(enemies.size()) * (price ? price->GetIntValue() : 0)))
        cost.push_back({gems.itemType, gems.itemId, gems.itemNum});
    for (auto& enemy : enemies)
        std::erase_if(player.field.away, [&](auto& object) { return object.generateId == enemy.generateId; });
    return cost;
}

const RequestHandlers fieldHandlers([](GameServer& server) {
    server.AddPlayerHandler<RequestFieldMoveData, ResponceFieldMoveData>(
        "/quest/fieldmove", [&server](PlayerAccount& player, auto& request, auto& reply) {
            player.purchases.nextTimeSales = player.purchases.comingTimeSales;
            reply.reward = PickUp(server, player, request.generateIds, reply.timestamp);
            ShowField(server, player, request.fieldId, reply);
            // Read after PickUp, so that the list already contains the objects collected by this
            // very request.
            reply.onceFieldGenerateIdDataList = RemovedObjects(player, reply.timestamp);
            reply.fieldNpcList = {request.fieldId,
                                  TicketsInField(server, player, request.fieldId, reply.timestamp)};
        });
    server.AddPlayerHandler<RequestAdjectFieldData, ResponceAdjectFieldData>(
        "/quest/adjectField", [&server](PlayerAccount& player, auto& request, auto& reply) {
            reply.reward = PickUp(server, player, request.generateIds, reply.timestamp);
            reply.onceFieldGenerateIdDataList = RemovedObjects(player, reply.timestamp);
        });
    server.AddPlayerHandler<RequestGetRepopEnemyData, ResponceGetRepopEnemyData>(
        "/quest/getRepopEnemy", [&server](PlayerAccount& player, auto&, auto& reply) {
            reply.repopEnemyDataList = WaitingEnemies(server, player, reply.timestamp);
        });
    server.AddPlayerHandler<RequestResetReceiveDateData, ResponceResetReceiveDateData>(
        "/quest/resetReceiveDate", [&server](PlayerAccount& player, auto& request, auto& reply) {
            auto enemies = WaitingEnemies(server, player, reply.timestamp);
            // Reduces the list to the requested enemy, so BringBack charges for one. An empty list
            // means that it isn't waiting any more, and the refusal below keeps the player from
            // paying for nothing.
            std::erase_if(enemies, [&](auto& enemy) { return enemy.generateId != request.generateId; });
            if (enemies.empty()) throw Refusal{"1002", "the enemy has already respawned"};
            reply.consumeItemList = BringBack(server, player, enemies);
            // The request's own time takes the place of the later return time, which tells the
            // client that the enemy is back now.
            reply.onceFieldGenerateIdData = {request.generateId, reply.timestamp};
        });
    server.AddPlayerHandler<RequestAllResetReceiveDateData, ResponceAllResetReceiveDateData>(
        "/quest/allResetReceiveDate", [&server](PlayerAccount& player, auto&, auto& reply) {
            auto enemies = WaitingEnemies(server, player, reply.timestamp);
            reply.consumeItemList = BringBack(server, player, enemies);
            for (auto& enemy : enemies)
                reply.userOnceDailyFieldObjace.push_back({enemy.generateId, reply.timestamp});
        });
});

}
}
