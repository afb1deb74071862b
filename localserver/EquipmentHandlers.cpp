/*
 * Strengthens the player's equipment in three ways, by experience, by a higher level limit and by
 * extra abilities, and lists the pieces for the gallery. Experience and abilities are paid for
 * with other pieces, which UseUp checks and erases from the player's list, while the level limit
 * costs items; all three also go through PayMoney. The erasing moves pieces in the list, so a
 * reference to a piece must be fetched again with PieceOf after UseUp. Limits, levels and prices
 * come from master tables, matched by the equipment's type and rarity.
 */
#include "engine/core/FunctionRef.h"
#include "game/data/master/ItemRows.h"
#include "game/net/api/EquipmentAPI.h"
#include "game/platform/GameDefine.h"
#include "localserver/GameServer.h"

namespace localserver {
namespace {

using namespace solvane;
using UserInfo::EquipData;

// Returns a reference into `equipList`, which is valid only until a piece is added to the list or
// erased from it.
EquipData& PieceOf(PlayerAccount& player, int64_t instanceId) {
    auto found = std::ranges::find(player.info.equipList, instanceId, &EquipData::equipInsId);
    if (found == player.info.equipList.end())
        throw Refusal{"1002", fmt::format("the player has no equipment {}", instanceId)};
    return *found;
}

// A missing row here means that the tables don't fit the player's data, so the refusal has another
// code than those for requests that can't be granted.
const EquipMasterData& MasterOf(GameServer& server, const EquipData& piece) {
    auto* row = server.Find<&EquipMasterData::equipId>("EquipMaster", piece.equipId);
    if (!row) throw Refusal{"99990", fmt::format("there is no equipment {}", piece.equipId)};
    return *row;
}

// Takes the money and returns the balance that is left, in the form in which the replies show it.
// The comparison beforehand refuses a price above the balance; a price equal to it is allowed.
ItemData PayMoney(PlayerAccount& player, int64_t money) {
    if (money > player.info.currency) throw Refusal{"1002", "the player has too little money"};
    player.Take(int(ItemType::Currency), GameDefine::ITEM_MONEY, int(money));
    return {int(ItemType::Currency), GameDefine::ITEM_MONEY, player.info.currency};
}

// Removes the materials from the player's equipment. Throws Refusal for a piece that is locked, worn or
// unsuitable, and for `base` itself.
void UseUp(PlayerAccount& player, int64_t base, const std::vector<int64_t>& materials,
           FunctionRef<bool(const EquipData&)> is_fit) {
    for (int64_t id : materials) {
        // An id that is listed twice fails here the second time, because its piece has already
        // been erased.
        EquipData& piece = PieceOf(player, id);
        if (id == base || piece.locked || !piece.partyUseStatus.empty() || !is_fit(piece))
            throw Refusal{"1002", fmt::format("the equipment {} can't be used up", id)};
        // The index follows from the address, since a vector keeps its pieces side by side.
        // Erasing shifts the later pieces, so `piece` and any reference that the caller holds
        // can't be used afterwards.
        player.info.equipList.erase(player.info.equipList.begin() + (&piece - player.info.equipList.data()));
    }
}

// The row of the highest level that `exp` reaches.
const EquipLevelMasterData& LevelOf(GameServer& server, const EquipMasterData& kind, int64_t exp) {
    const EquipLevelMasterData* reached = nullptr;
    // The last matching row wins, so the table must list the levels of a kind by rising `exp`.
    // With rows at 0, 100 and 250, an `exp` of 120 gives the row at 100.
    for (auto& row : server.Rows<EquipLevelMasterData>("EquipLevelMaster"))
        if (row.equipType == kind.equipType && row.rarity == kind.rarity && row.exp <= exp) reached = &row;
    if (!reached) throw Refusal{"99990", fmt::format("the equipment {} has no levels", kind.equipId)};
    return *reached;
}

// The experience that `target` gains when `piece` is used up to strengthen it.
int64_t MaterialExp(GameServer& server, const EquipData& piece, const EquipMasterData& target) {
    const EquipMasterData& kind = MasterOf(server, piece);
    // The row is chosen by the target's type but the material's own rarity.
    for (auto& row : server.Rows<EquipBaseExpMasterData>("EquipBaseExpMaster"))
        if (row.equip_type == target.equipType && row.rarity == kind.rarity) {
            float base = float(row.base_exp);
            // Each level of the material above the first adds the square root of the base. A base
            // of 100 at level 5 gives 100 + 10 * 4 = 140.
            return int64_t(base + std::sqrt(base) * float(LevelOf(server, kind, piece.exp).level - 1));
        }
    return 0;
}

// Returns the level limit that applies after `releaseNum` releases, or null if the table has no
// such step. ReleaseLevels takes null as the sign that the last step is reached.
const EquipLevelCapMasterData* CapOf(GameServer& server, const EquipMasterData& kind, int releaseNum) {
    for (auto& row : server.Rows<EquipLevelCapMasterData>("EquipLevelCapMaster"))
        if (row.equipType == kind.equipType && row.rarity == kind.rarity && row.releaseNum == releaseNum)
            return &row;
    return nullptr;
}

// The experience at which a piece reaches its current level limit: the highest `exp` among the
// levels up to the cap. Without a cap row the result is 0.
int64_t MostExp(GameServer& server, const EquipMasterData& kind, int releaseNum) {
    auto* cap = CapOf(server, kind, releaseNum);
    int64_t most = 0;
    for (auto& row : server.Rows<EquipLevelMasterData>("EquipLevelMaster"))
        if (cap && row.equipType == kind.equipType && row.rarity == kind.rarity && row.level <= cap->levelCap)
            most = std::max(most, row.exp);
    return most;
}

void RaisePiece(GameServer& server, PlayerAccount& player, const RequestEquipmentLevelUpData& request,
                ResponceEquipmentLevelUpData& reply) {
    const EquipMasterData& kind = MasterOf(server, PieceOf(player, request.baseInsId));
    int64_t gained = 0;
    // The gain is summed up before UseUp, as the materials can't be looked up once they are
    // erased.
    for (int64_t id : request.materialInsId)
        gained += MaterialExp(server, PieceOf(player, id), kind);
    UseUp(player, request.baseInsId, request.materialInsId,
          [&](const EquipData& material) { return MasterOf(server, material).equipType == kind.equipType; });
    EquipData& piece = PieceOf(player, request.baseInsId);
    int64_t before = piece.exp, most = MostExp(server, kind, piece.levelReleaseNum);
    // Experience stops at the level limit, and the outer maximum keeps a piece that is already
    // above it from losing any. With 900 before, 300 gained and a limit of 1000, the piece ends at
    // 1000.
    piece.exp = std::max(before, std::min(before + gained, most));
    // The price follows the experience really added, 100 in that example, and not the full value
    // of the materials.
    reply.currency =
        PayMoney(player, int64_t(float(piece.exp - before) * GameDefine::EQUIP_LEVELUP_CURRENCY_RATE));
    reply.baseInsId = piece.equipInsId;
    reply.exp = piece.exp;
}

// Raises the piece's level limit by one step. The row of the next step names both the money and,
// through `condId`, the items that it costs.
void ReleaseLevels(GameServer& server, PlayerAccount& player, const RequestEquipmentLevelReleaseData& request,
                   ResponceEquipmentLevelReleaseData& reply) {
    EquipData& piece = PieceOf(player, request.baseInsId);
    auto* next = CapOf(server, MasterOf(server, piece), piece.levelReleaseNum + 1);
    if (!next) throw Refusal{"1002", "the equipment's level limit can't rise further"};
    for (auto& cost : server.Rows<ItemCondMasterData>("ItemCondMaster")) {
        if (cost.condId != next->condId) continue;
        player.Take(cost.itemType, cost.itemId, cost.itemNum);
        // Reports how many of the item the player still has after the payment, not how many were
        // taken.
        reply.material.push_back({cost.itemType, cost.itemId, player.Count(cost.itemId)});
    }
    reply.currency = PayMoney(player, next->currency);
    reply.baseInsId = piece.equipInsId;
    reply.equipReleaseNum = ++piece.levelReleaseNum;
}

void UpgradeAbilities(GameServer& server, PlayerAccount& player,
                      const RequestEquipmentExtraAbilityUpgradeData& request,
                      ResponceEquipmentExtraAbilityUpgradeData& reply) {
    // The id is copied instead of keeping a reference, because UseUp erases pieces while its test
    // still needs the value.
    const int wanted = PieceOf(player, request.baseInsId).equipId;
    UseUp(player, request.baseInsId, request.materialInsId,
          [wanted](const EquipData& copy) { return copy.equipId == wanted; });
    EquipData& piece = PieceOf(player, request.baseInsId);
    const EquipMasterData& kind = MasterOf(server, piece);
    int before = piece.extraAbilityReleaseNum;
    // Each copy used up raises the abilities by one step.
    piece.extraAbilityReleaseNum += int(request.materialInsId.size());
    if (piece.extraAbilityReleaseNum > GameDefine::EQUIP_EXTRA_ABILITY_MAX_LEVEL)
        throw Refusal{"1002", "the equipment's extra abilities can't rise further"};
    int64_t money = 0;
    // Adds up the price of every step above the old number up to and including the new one. Going
    // from 1 to 3 costs the rows for 2 and 3.
    for (auto& row : server.Rows<ExtraAbilityUpgradeMasterData>("ExtraAbilityUpgradeMaster"))
        if (row.equipType == kind.equipType && row.rarity == kind.rarity && row.releaseNum > before &&
            row.releaseNum <= piece.extraAbilityReleaseNum)
            money += row.currency;
    reply.currency = PayMoney(player, money);
    reply.baseInsId = piece.equipInsId;
    reply.extraAbilityReleaseNum = piece.extraAbilityReleaseNum;
}

const RequestHandlers equipmentHandlers([](GameServer& server) {
    server.AddPlayerHandler("/equipment/levelUp", &RaisePiece);
    server.AddPlayerHandler("/equipment/levelRelease", &ReleaseLevels);
    server.AddPlayerHandler("/equipment/extraAbilityUpgrade", &UpgradeAbilities);
    server.AddPlayerHandler<RequestGetMemorySoulGallery, ResponceGetMemorySoulGallery>(
        "/equipment/getGallery", [&server](PlayerAccount& player, auto&, auto& reply) {
            // The set joins the kinds recorded as known with those the player owns now, without
            // duplicates.
            std::set<int> known(player.knownEquips.begin(), player.knownEquips.end());
            for (const EquipData& piece : player.info.equipList)
                known.insert(piece.equipId);
            // Walking the table instead of the set gives the reply the table's order and leaves
            // out ids that have no row or another type.
            for (const EquipMasterData& kind : server.Rows<EquipMasterData>("EquipMaster"))
                if (kind.equipType == uint8_t(SoulType::Memory) && known.contains(kind.equipId))
                    reply.equipIdList.push_back(kind.equipId);
        });
});

}
}
