/*
 * Fills the windows that follow a battle or quest with made-up rewards and shows them. The master
 * tables and texts are loaded first, because the windows look up names and pictures by the ids in
 * the data. The two result popups are pictured twice: as they open, and when their rewards have
 * all appeared. The rank and cell exhibits just build their widgets and leave them standing.
 */
#include "game/battle/ui/BattleChallengeCells.h"
#include "game/battle/ui/BattleResultPopup.h"
#include "game/battle/ui/PlayerRankUp.h"
#include "game/battle/ui/QuestResultPopup.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

// Turns short lists of type, id and number into the form in which rewards come from the server.
// The other fields keep their defaults. An empty list gives an empty vector.
static std::vector<ClientAPI::InsItemData> Things(std::initializer_list<ItemData> items) {
    std::vector<ClientAPI::InsItemData> things;
    for (const ItemData& item : items)
        things.push_back({.itemType = item.itemType, .itemId = item.itemId, .itemNum = item.itemNum});
    return things;
}

static const Exhibit battleResult("battle-result", [](Gallery& gallery) {
    UseMasterContent({"MainStoryQuestMaster", "BattleChallengeGroupMaster", "CharacterMaster", "ItemMaster",
                      "PieceMaster", "StyleMaster", "EquipMaster", "PlayerRankMaster"});
    LoadTexts(gallery, {"BattleChallenge", "CharacterName"});
    auto& popup = gallery.AddWindow<BattleResultPopup>("Main/Result/BattleResultPopup");
    popup.Initialize(
        {.questId = 1003,
         .firstReward = {.addItemList =
                             Things({{5, 2, 30}, {103, 1011, 1}, {11, 1001, 10}, {28, 28000001, 80}})},
         .questReward = {.addItemList = Things(
                             {{12, 12000001, 500}, {1, 1000001, 5}, {2, 2000001, 3}, {14, 14000002, 1}})},
         .battleChallengeRewardList = {{2, {.addItemList = Things({{5, 2, 10}})}}},
         .battleChallengeList = {1, 2, 0}});
    popup.Open();
    gallery.Take("begins");
    // The close button becomes active when the popup has finished showing its rewards. The test
    // fails if that doesn't happen.
    REQUIRE(gallery.game.Until([&] { return popup._closeButton->IsActive(); }));
    gallery.Take("all");
});

static const Exhibit questResult("quest-result", [](Gallery& gallery) {
    UseMasterContent({"CharacterMaster", "ItemMaster", "PieceMaster", "PlayerRankMaster"});
    LoadTexts(gallery, {"QuestRewardType"});
    auto& popup = gallery.AddWindow<QuestResultPopup>("DailyQuestResultPopup");
    const auto rewards = Things({{12, 12000001, 500}, {1, 1000001, 5}, {2, 2000001, 3}, {14, 14000001, 3}});
    popup.Initialize({{.addItemList = Things({{5, 2, 10}})}, {.addItemList = rewards}});
    popup.Open();
    gallery.Take("begins");
    // Here the end is recognized by the skip button, which goes away when there is nothing left to
    // skip.
    REQUIRE(gallery.game.Until([&] { return !popup._skipButton->IsActive(); }));
    gallery.Take("all");
});

static const Exhibit rankUp("battle-rank-up", [](Gallery& gallery) {
    UseMasterContent({"PlayerRankMaster"});
    const auto master = MasterDataAccessor::instance();
    auto& popup = gallery.AddWindow<PlayerRankUp>("Main/Battle/PlayerRankUp");
    // The two rows are neighbouring ranks, so the window shows a step from 9 to 10.
    popup.Initialize({{}, master->GetRankMaster(9), master->GetRankMaster(10)});
    popup.Open();
});

static const Exhibit resultCells("battle-result-cells", [](Gallery& gallery) {
    UseMasterContent({"ItemMaster", "MultiCoopRankIconMaster"});
    auto row = std::make_shared<MainBattleResultRewardCellViewCellData>();
    // The same item three times, with 100, 2000 and 30000 pieces, to see numbers of three, four
    // and five digits in one row.
    for (const auto& item : Things({{12, 12000001, 100}, {12, 12000001, 2000}, {12, 12000001, 30000}}))
        row->datas.push_back(std::make_shared<QuestRewardIcon::Data>(item, false));
    gallery.Add<MainBattleResultRewardCellView>("Main/Result/RewardRow").SetData(row);
    auto& rank = gallery.Add<MultiQuestResultBattleChallengeCellView>("Main/Result/ReachedRank");
    gallery.game.Run(
        rank.Initialize(std::make_shared<MultiQuestResultBattleChallengeCellView::Data>(true, 3, true)));
});
