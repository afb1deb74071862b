/*
 * Sets out the small interface parts that many menus share, with the same part repeated in
 * different states so that they can be compared. No menu is opened: the parts are created from
 * their templates and filled directly with sample data. Exhibits whose icons or cells look up
 * master data or texts name those tables first, before they create any part.
 */
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/MissionRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonItemListCell_Small.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/CustomToggle.h"
#include "game/ui/FilterCells.h"
#include "game/ui/SmallIcons.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

static const Exhibit tabs("tabs", [](Gallery& gallery) {
    std::vector<std::string> texts = {"すべて", "キャラクター強化", "期間限定", "交換チケット"};
    // `state` is both the selected tab and the variant of the bar: 0 leaves all tabs active, 1
    // switches off tab 2, and 2 switches off the whole bar. So the "NEW" badge on tab 2 is seen on
    // an active tab, on an inactive one, and on the selected tab of an inactive bar.
    for (int state : {0, 1, 2}) {
        auto& bar = *gallery.Add("UI/Common/TabBar").GetInChildren<CommonTabBar>();
        bar.SetTextList(texts);
        bar.Select(state);
        BadgeData many;
        many._count = 120;
        bar.SetBadge(3, &many);
        BadgeData fresh;
        fresh._text = "NEW";
        bar.SetBadge(2, &fresh);
        if (state == 1) bar.SetActive(2, false);
        if (state == 2) bar.SetActiveAll(false);
    }
});

static const Exhibit badges("badges", [](Gallery& gallery) {
    gallery.Add<BackButton>("UI/Common/BackButton").Initialize("ホーム", {});
    gallery.Add<BackButton>("UI/Common/BackButton").SetFitText("キャラクターのスタイル覚醒");
    // Covers a count below zero and counts of one, two and four digits, to show how the badge
    // copes with each width.
    for (int count : {-1, 3, 99, 5000}) {
        BadgeData data;
        data._count = count;
        auto& button = gallery.Add<BadgeButton>("UI/Common/BadgeButton");
        button.object().GetInChildren<Label>()->text = "プレゼント";
        button.SetBadge(data, 0);
    }
});

static const Exhibit counts("counts", [](Gallery& gallery) {
    // The range is 1 to 99, so the three parts stand at the lower limit, in between and at the
    // upper limit.
    for (int value : {1, 50, 99})
        gallery.Add("UI/Common/CountChangeButtons")
            .GetInChildren<CountChangeButtons>()
            ->Initialize(value, 1, 99);
    for (bool on : {false, true})
        gallery.Add<CustomToggle>("UI/Common/Toggle").SetOn(on);
});

static const Exhibit icons("icons", [](Gallery& gallery) {
    UseMasterContent({"StyleMaster", "EquipMaster", "AnotherCharacterMaster", "EnemyDataMaster",
                      "EnemyStatusMaster", "DifficultyTypeMaster", "FunctionReleaseConditionMaster",
                      "MainStoryQuestMaster"});
    LoadTexts(gallery, {"Difficulty"});
    auto master = MasterDataAccessor::instance();
    auto& items = Shelf(gallery, "Items");
    // Returns the new icon, so that a call can add a frame, a mask or another count after the data
    // is set.
    auto item = [&](int id, ItemType type, int count) -> ItemIcon& {
        auto& icon = Put<ItemIcon>(items, "UI/Common/ItemIcon");
        icon.SetData(id, type, count, false);
        return icon;
    };
    item(1001, ItemType::Style, 1);
    // The same id as the style above: for a piece, the id is that of its style, and the type tells
    // the two apart.
    item(1001, ItemType::Piece, 30);
    item(102005, ItemType::Equip, 1).SetSelectFrame(true);
    item(1002, ItemType::Costume, 1);
    item(12000001, ItemType::Currency, 0).SetCount(9999999, true);
    item(17000002, ItemType::Title, 1);
    item(4000001, ItemType::Event, 5).SetMask(true);
    Put<ItemIcon>(items, "UI/Common/ItemIcon").SetNoneData(false);

    auto& people = Shelf(gallery, "People");
    // Each of the first three characters shows one state, selected, new or cursor, and 401 shows
    // none, so that no mark hides another.
    for (int id : {101, 201, 301, 401}) {
        auto& icon = Put<CharacterIcon>(people, "UI/Common/CharacterIcon");
        icon.SetData(master->GetAnotherCharacterMaster(id));
        icon._select_active(id == 101);
        icon._new_icon_active(id == 201);
        icon._cursor_active(id == 301);
    }
    for (int id : {501, 502, 503})
        Put<EnemyIcon>(people, "UI/Common/EnemyIcon").SetData(master->GetEnemyData(id), false);

    auto& marks = Shelf(gallery, "Marks");
    for (int type : {1, 2, 3})
        Put<DifficultyUI>(marks, "UI/Common/Difficulty").SetDifficulty(type);
    Put<EquippedStyleIcon>(marks, "UI/Common/EquippedStyleIcon").SetIcon(true, true);
    Put<EquippedStyleIcon>(marks, "UI/Common/EquippedStyleIcon").SetIcon(true, false);
    Put<ExtraAbilityLevelIcon>(marks, "UI/Common/ExtraAbilityLevelIcon").SetLevel(10);
    Put<FunctionReleaseConditionText>(marks, "UI/Common/FunctionReleaseCondition")
        .Initialize(FunctionReleaseType::MultiPlay);
});

static const Exhibit things("item-icons", [](Gallery& gallery) {
    UseMasterContent({"ItemMaster"});
    // Three shelves of nine icons each. The first list spells out `std::vector`, because the
    // compiler deduces the type of the other two from it.
    for (const std::vector<int>& ids :
         {std::vector{1, 2, 1000001, 1000002, 1000003, 2000001, 3010001, 3020001, 4000001},
          {7000001, 8000001, 9000001, 10000001, 12000001, 13000001, 14000001, 15000001, 16000001},
          {18000001, 19000001, 20000001, 24000001, 25000001, 26000001, 27000001, 28000001, 29000001}}) {
        auto& shelf = Shelf(gallery, "Things");
        // The type comes from the item's row, so each id listed above must exist in ItemMaster.
        for (const int id : ids)
            Put<ItemIcon>(shelf, "UI/Common/ItemIcon")
                .SetData(id, MasterDataAccessor::instance()->GetItemMaster(id)->item_type, 1, false);
    }
    auto& pieces = Shelf(gallery, "Pieces");
    // Pieces take style ids and a fixed type, so they need no lookup in ItemMaster.
    for (const int style : {1001, 1002, 2001, 2002, 3001, 4001})
        Put<ItemIcon>(pieces, "UI/Common/ItemIcon").SetData(style, ItemType::Piece, 1, false);
});

static const Exhibit filters("filters", [](Gallery& gallery) {
    FilterTitleCellView::CellData title;
    title.text = "レアリティ";
    gallery.Add<FilterTitleCellView>("UI/Common/FilterTitleCell").SetData(title, 0, false);
    FilterCellView::CellData row;
    row.cellSize = 200;
    // The size is read before the new entry is added, so it is 0 for "R", which is off, and 1 for
    // "SR", which is on. The toggles go on alternating up to the fifth, which is off.
    for (const char* text : {"R", "SR", "UR", "アタックタイプ", "ガードブレイク強化"})
        row.toggleDatas.push_back({._text = text, ._isOn = row.toggleDatas.size() % 2 == 1});
    // Reads `row` anew at each call, so a change to `row` between two calls shows only in the
    // later cell. The cell's height also comes from `row`, so `cellSize` must be set before the
    // first call.
    auto add = [&]() -> FilterCellView& {
        auto& cell = gallery.Add<FilterCellView>("UI/Common/FilterCell");
        // In the game, the list around the cell sets this height.
        Rect::Of(cell.object())->size.y = row.cellSize;
        cell.SetData(row, 0, false);
        return cell;
    };
    add();
    // Set after the first cell is filled, so that the two cells show the default anchor and this
    // one with otherwise equal data.
    row.textAnchor = TextAnchor::UpperLeft;
    add().SetCursor(2, true);
});

static const Exhibit itemCells("item-cells", [](Gallery& gallery) {
    UseMasterContent({"StyleMaster", "EquipMaster", "PieceMaster", "HonourMaster", "ItemMaster"});
    LoadTexts(gallery, {"ItemName", "PieceName", "HonourName", "StyleName", "Equip_Name"});
    // Naming ItemData in the first entry gives the others their type. The first count has eight
    // digits, to show a long number in the small cell, and each cell gets its own shared copy of
    // its item.
    for (ItemData item : {ItemData{12, 12000001, 12345678},
                          {11, 1002, 1},
                          {17, 17000002, 1},
                          {101, 1001, 1},
                          {102, 102005, 2}})
        gallery.Add<CommonItemListCell_Small>("UI/Common/ItemListCell_Small")
            .UpdateData(std::make_shared<CommonItemListScrollItemData>(item));
});
