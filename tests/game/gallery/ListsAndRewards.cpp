/*
 * Shows the icons, counters and cells that lists are made of, and the popups that tell of received
 * items and the end of the service. Data is mostly made up on the spot, with amounts and flags
 * chosen so that one picture covers many states, including missing data and very large numbers.
 * Icons that need names or pictures look them up by id, so the exhibits load the master tables and
 * texts before they fill them. The popups are reused for several pictures by giving them new data,
 * while pages from the web need a wait for their text.
 */
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SystemParameters.h"
#include "game/ui/CounterWidgets.h"
#include "game/ui/ItemReceiptPopup.h"
#include "game/ui/MemorySoulIcon.h"
#include "game/ui/QuestReward.h"
#include "game/ui/ServiceEndPopup.h"
#include "game/ui/SlideBarItem.h"
#include "game/ui/SortFilterButtons.h"
#include "game/ui/StyleIcon.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

static const Exhibit styles("styles", [](Gallery& gallery) {
    UseMasterContent({"StyleMaster", "EquipMaster"});
    auto master = MasterDataAccessor::instance();
    auto& owned = Shelf(gallery, "Owned");
    // Grows tenfold on each pass, up to 100. The four icons get levels 1, 10, 100 and 100, and
    // dividing by 20 gives awakenings 0, 0, 5 and 5.
    int level = 1;
    for (int id : {1001, 2001, 3001, 1002}) {
        StyleParameter style(id, 0);
        style.level = level;
        style.awakening = uint8_t(level / 20);
        level = std::min(level * 10, 100);
        auto& icon = Put<StyleIcon>(owned, "UI/Common/StyleIcon");
        icon.SetData(&style, master->GetStyleMaster(id));
        // The first three icons each get a different mark and the fourth gets none, so the marks
        // can be compared with a plain icon.
        icon._new_icon_active(id == 1001);
        icon._select_active(id == 2001);
        icon._cursor_active(id == 3001);
    }
    // A style without player data, followed by an icon with neither player data nor a master row,
    // which is the empty case.
    Put<StyleIcon>(owned, "UI/Common/StyleIcon").SetData(nullptr, master->GetStyleMaster(4001));
    Put<StyleIcon>(owned, "UI/Common/StyleIcon").SetData(nullptr, nullptr);
    auto& souls = Shelf(gallery, "Souls");
    for (int id : {102001, 102003, 102101, 102102})
        Put<MemorySoulIcon>(souls, "UI/Common/MemorySoulIcon").SetData(id);
});

static const Exhibit counters("counters", [](Gallery& gallery) {
    auto& purse = gallery.Add<MoneyAndGemInfo>("UI/Common/MoneyAndGemInfo");
    // Nine digits test the width of the counter.
    purse.SetMoneyCount(999999999);
    purse.SetGemCount(1234567);
    // Covers both ends of the bar, where the handle or the fill may stick out, and two places
    // between.
    for (float value : {0.0f, 0.3f, 0.7f, 1.0f})
        gallery.Add<SlideBarItem>("UI/Common/SlideBar").SetSlideValue(value);
    auto& time = gallery.Add<RecoverTimeUI>("UI/Common/RecoverTime");
    // The time is put in place of {0}, so the text has to be set before the time.
    time.Initialize("次の回復まで {0}");
    time.SetTime(605);
});

static const Exhibit listControls("list-controls", [](Gallery& gallery) {
    UseMasterContent({"ItemMaster"});
    // One flag drives both the order and the filter, so two sets of buttons show both states of
    // each.
    for (bool on : {false, true}) {
        auto& buttons = gallery.Add<SortFilterButtons>("UI/Common/SortFilterButtons");
        buttons.SetSort("SPECIFIED_COMMERCIAL_TRANSACTIONS");
        buttons.SetAscAndDes(on);
        buttons.SetFilter(on);
    }
    auto& items = Shelf(gallery, "Results", 200);
    for (int count : {1, 25}) {
        auto& icon = Put<ResultItemIcon>(items, "UI/Common/ResultItemIcon");
        icon.SetData(12000001, ItemType::Currency, 500, false);
        icon.SetItemCount(count);
        // Sets the mark for a first reward on one of the two icons, so that the mark can be seen
        // next to an icon without it.
        if (count == 1) icon.SetDisplayFirst();
    }
});

static const Exhibit questRewards("quest-rewards", [](Gallery& gallery) {
    UseMasterContent({"ItemMaster", "StyleMaster", "PieceMaster", "EquipMaster"});
    auto title = std::make_shared<QuestRewardTitleCellData>();
    title->titleText = "バトルチャレンジの報酬";
    gallery.Add<QuestRewardTitleCellView>("UI/Common/QuestRewardTitleCell").SetData(title);
    // Seven rewards show the full range of states and two show a short row. The short row ends
    // before the rare and the large rewards.
    for (int count : {7, 2}) {
        auto row = std::make_shared<QuestRewardListCellData>();
        for (int i = 0; i < count; ++i) {
            auto reward =
                std::make_shared<QuestRewardIcon::Data>(ItemData{12, 12000001, i == 6 ? 9999999 : 100});
            // Rewards 1 and 2 belong to a battle challenge and the others carry -1 for none.
            // Reward 2 is also already received, which shows both states together, while reward 5
            // has no mark at all and reward 6 has a seven-digit amount.
            reward->isFirstReward = i == 0;
            reward->battleChallengeIndex = i == 1 || i == 2 ? i : -1;
            reward->rare = i == 3;
            reward->isGet = i == 2 || i == 4;
            row->rewards.push_back(reward);
        }
        gallery.Add<QuestRewardListCellView>("UI/Common/QuestRewardListCell").SetData(row);
    }
    // The same text with a cleared and an uncleared challenge, so that the status alone makes the
    // difference.
    for (auto status : {BattleChallengeStatus::Clear, BattleChallengeStatus::None}) {
        auto row = std::make_shared<QuestBattleChallengeCellData>();
        row->status = status;
        row->text = "60秒以内にクリア";
        gallery.Add<QuestBattleChallengeCellView>("UI/Common/QuestBattleChallengeCell").SetData(row);
    }
});

static const Exhibit receipts("item-receipt", [](Gallery& gallery) {
    UseMasterContent(
        {"ItemMaster", "StyleMaster", "PieceMaster", "EquipMaster", "HonourMaster", "ChallengeMaster"});
    LoadTexts(gallery, {"ItemName", "PieceName", "HonourName", "StyleName", "MissionName", "MissionMenu"});
    auto& popup = gallery.AddWindow<ItemReceiptPopup>("UI/ItemReceiptPopup");
    popup.Initialize();
    std::vector<ClientAPI::InsItemData> rewards;
    // Six kinds of items, since the name and the picture of a reward depend on its type. The
    // amounts run from 1 to eight digits.
    for (ItemData item : {ItemData{12, 12000001, 12345678},
                          {11, 1002, 30},
                          {17, 17000002, 1},
                          {1, 1000001, 5},
                          {13, 13000001, 2},
                          {101, 1001, 1}})
        rewards.push_back({.itemType = item.itemType, .itemId = item.itemId, .itemNum = item.itemNum});
    popup.SetDatas(rewards);
    popup.Open();
    gallery.Take("rewards");
    // The popup is already open and takes new data in place. The second list holds what went to
    // the presents.
    popup.SetDatas(rewards, {{14, 14000001, 3}});
    gallery.Take("presents");
    ClientAPI::ExpiredItem expired{.challengeId = 100201};
    expired.items.presentList = {{12, 12000001, 1000}, {2, 2000001, 3}};
    // Three copies of one entry are enough to show how the list repeats for several expired
    // challenges.
    popup.SetDatas(std::vector{expired, expired, expired});
    gallery.Take("expired");
});

static const Exhibit purchases("item-receipt-of-purchase", [](Gallery& gallery) {
    UseMasterContent({"ItemMaster"});
    LoadTexts(gallery, {"ItemName"});
    auto& popup = gallery.AddWindow<ItemReceiptPopup>("UI/ItemReceiptPopup");
    popup.Initialize();
    popup.SetDatas({{.itemType = int(ItemType::GachaTicket), .itemId = 13000001, .itemNum = 5}});
    // Called before Open, so that the popup appears in its form for a purchase from the start.
    popup.SetUse({});
    popup.Open();
});

static const Exhibit serviceEnd("service-end", [](Gallery& gallery) {
    LoadTexts(gallery, {"Title"});
    std::string page = WebSettings::Get().productSite + "/other/privacy-policy/privacy-policy.html";
    auto& pc = gallery.AddWindow<ServiceEndPopupForPC>("UI/ServiceEndPopupForPC");
    pc.Open(page, true, true);
    gallery.Take("pc");
    SceneObject::Remove(&pc.object());
    auto& phone = gallery.AddWindow<ServiceEndPopup2>("UI/ServiceEndPopup2");
    phone.Open(page, true, true);
    // The page arrives some time after Open. Without this wait the picture could show an empty
    // view.
    gallery.game.Until([&] { return !phone._web_view->page->text.empty(); });
    gallery.Take("phone");
    // Opens the same popup again with the first flag off, which leads to the other picture.
    phone.Open(page, false, true);
    gallery.Take("inquiry");
    SceneObject::Remove(&phone.object());
    auto& window = gallery.AddWindow<ServiceEndPopup>("UI/ServiceEndPopup");
    window.OpenURL(page);
    // This window has a web view of its own, so the wait for the text is needed again.
    gallery.game.Until([&] { return !window._web_view->page->text.empty(); });
    gallery.Take("window");
});
