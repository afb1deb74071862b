/*
 * Checks that equipment upgrades cost the same in the game's own data and in the server's account,
 * and that every piece of equipment can be collected in sufficient number. Furnish gives each
 * upgrade test the same stock. EquipmentState turns the game's money, items and pieces into one
 * text, which the tests compare before and after a Refresh or a refused request. The last test
 * needs no player, because it only reads the server's master data.
 */
#include "game/data/master/ItemRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/net/api/EquipmentAPI.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "tests/support/Player.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

// The result is null once a piece has been used up as material. The tests look a piece up again
// for each check instead of keeping a pointer across a request that changes the equipment.
EquipParameter* Piece(int64_t id) { return GameDataAccessor::instance()->GetEquipParameter(id); }

// Gives the player six equal pieces of equipment (rarity 1, instance ids 1 to 6), a memory soul and upgrade
// materials.
void Furnish(Game& game, localserver::PlayerAccount& player) {
    UseMasterContent({"EquipMaster", "EquipLevelMaster", "ItemMaster"});
    for (int i = 0; i < 6; ++i)
        player.Give(int(ItemType::Equip), 102001, 1);
    // The memory soul comes after the six pieces, so that those keep the instance ids 1 to 6 that
    // the tests rely on.
    player.Give(int(ItemType::Equip), 102101, 1);
    player.Give(int(ItemType::EquipUpgrade), 16000001, 7);
    Refresh(game);
}

// Items and pieces are listed in stored order, so two states are equal only if the order is the
// same too.
std::string EquipmentState() {
    auto& system = *GameDataAccessor::instance()->system;
    std::string text = fmt::format("{}", system.currency);
    for (auto& item : system.item)
        text += fmt::format(" {}x{}", item.count, item.item_id);
    for (auto& piece : system.equipments)
        text += fmt::format(" {}:{}/{}/{}", piece.instance_id, piece.exp, piece.level_release_num,
                            piece.extra_ability_release_num);
    return text;
}

}

TEST_CASE("the game and the server charge the same items and money for an equipment upgrade") {
    Game game;
    auto& player = NewPlayer(game);
    Furnish(game, player);
    int money = SystemUtility::GetItemNum(GameDefine::ITEM_MONEY);

    // Each of the two pieces gives 100 experience, and one point of experience costs 1.5 money.
    REQUIRE(Call(game, NewRequest<EquipmentLevelUpAPI>(1, std::vector<int64_t>{2, 3})));
    CHECK(Piece(1)->exp == 200);
    CHECK(Piece(1)->level == 4);
    CHECK_FALSE(Piece(2));
    CHECK(SystemUtility::GetItemNum(GameDefine::ITEM_MONEY) == money - 300);

    REQUIRE(Call(game, NewRequest<EquipmentLevelReleaseAPI>(1)));
    // The release costs five of the seven upgrade items and 2000 money (300 + 2000 = 2300). The
    // extra ability below costs piece 4 and another 3000.
    CHECK(Piece(1)->level_release_num == 1);
    CHECK(SystemUtility::GetItemNum(16000001) == 2);
    CHECK(SystemUtility::GetItemNum(GameDefine::ITEM_MONEY) == money - 2300);

    REQUIRE(Call(game, NewRequest<EquipmentExtraAbilityUpgradeAPI>(1, std::vector<int64_t>{4})));
    CHECK(Piece(1)->extra_ability_release_num == 1);
    CHECK_FALSE(Piece(4));
    CHECK(SystemUtility::GetItemNum(GameDefine::ITEM_MONEY) == money - 5300);

    auto gallery = Call(game, NewRequest<GetMemorySoulGalleryAPI>());
    REQUIRE(gallery);
    // The gallery lists the memory soul but not the pieces with id 102001, which the player also
    // owns.
    CHECK(gallery->equipIdList == std::vector<int>{102101});

    // Up to here the game has updated its own copy from the single replies. Refresh loads the
    // server's state, so a difference in any charge would show up as a different text.
    std::string here = EquipmentState();
    Refresh(game);
    CHECK(EquipmentState() == here);
    // Piece 1 can't be its own material, and the player has too few items for another level release. The
    // refused requests must cost nothing.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<EquipmentLevelUpAPI>(1, std::vector<int64_t>{5, 1}), ""));
    CHECK_FALSE(CallWithRawReply(game, NewRequest<EquipmentLevelReleaseAPI>(1), ""));
    Refresh(game);
    CHECK(EquipmentState() == here);
}

TEST_CASE("a malformed reply about an equipment upgrade doesn't add or remove equipment") {
    Game game;
    auto& player = NewPlayer(game);
    Furnish(game, player);
    auto release = [] { return NewRequest<EquipmentLevelReleaseAPI>(1); };
    auto reply = Call(game, release());
    REQUIRE(reply);
    // The pieces are counted after the valid release, which uses up items and money but no
    // equipment.
    size_t pieces = GameDataAccessor::instance()->system->equipments.size();
    CheckMalformedReplies(game, ToJson(*reply), release, EquipmentState, [&] {
        auto& system = *GameDataAccessor::instance()->system;
        CHECK(system.equipments.size() == pieces);
        // The game must not store items that aren't in the master data.
        for (auto& item : system.item)
            CHECK(MasterDataAccessor::instance()->GetItemMaster(item.item_id));
    });
}

TEST_CASE("the player can get enough copies of all equipment to upgrade the extra abilities fully") {
    Game game;
    std::set<int> coming;
    // Follows each daily quest from its reward group to the reward tables and collects the
    // equipment found there. The number of copies doesn't matter here, since daily quests can be
    // played again every day.
    for (const auto& quest : game.server.Rows<DailyQuestMasterData>("DailyQuestMaster"))
        for (const auto& set : game.server.FindAll<&QuestRewardGroupMasterData::rewardGroupId>(
                 "QuestRewardGroupMaster", quest.rewardGroupId))
            for (const auto& reward : game.server.FindAll<&QuestRewardTableMasterData::rewardId>(
                     "QuestRewardTableMaster", set->rewardId))
                if (reward->itemType == int(ItemType::Equip)) coming.insert(reward->itemId);
    // One copy is kept and each ability level uses up another, so a maximum of N levels takes N +
    // 1 copies. That is why a purchase limit must be greater than the maximum, not equal to it. A
    // limit of zero or less counts as unlimited.
    for (const auto& goods : game.server.Rows<ShopItemMasterData>("ShopItemMaster"))
        if (goods.itemType == int(ItemType::Equip) &&
            (goods.limitNum <= 0 || goods.limitNum > GameDefine::EQUIP_EXTRA_ABILITY_MAX_LEVEL))
            coming.insert(goods.itemID);
    for (const auto& soul : game.server.Rows<EquipMasterData>("EquipMaster")) {
        CAPTURE(soul.equipId);
        CHECK(coming.contains(soul.equipId));
    }
}
