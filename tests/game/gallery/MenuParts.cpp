/*
 * Shows small parts that many menus share: status cells, title icons, tabs and displays of
 * remaining time. They are added to the gallery column one after another, with the same part
 * repeated in different states so that the states can be compared.
 */
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/ui/MenuTab.h"
#include "game/ui/StatusItemCells.h"
#include "game/ui/TimeLimitInfo.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TitleIcon.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

static const Exhibit statusCells("status-cells", [](Gallery& gallery) {
    // Each call adds a new cell with the same long name and value, so that the calls chained to it
    // show what they change.
    auto cell = [&]() -> CharacterUpgradeStatusItemCell& {
        auto& made = gallery.Add<CharacterUpgradeStatusItemCell>("UI/Common/CharacterUpgradeStatusItemCell");
        made.SetData("クリティカルダメージ耐性", 123456);
        return made;
    };
    cell();
    cell().SetUpgradeData("クリティカルダメージ耐性", 234567);
    cell().SetChangeData(9, true);
    cell().SetNonData("攻撃力");
    auto& added = gallery.Add<StatusAddItemCell>("UI/Common/StatusAddItemCell");
    added.SetData("クリティカルダメージ", 5, 20);
    added.SetUpgradeData("クリティカルダメージ", 1200, 12345);
});

static const Exhibit titles("titles", [](Gallery& gallery) {
    UseMasterContent({"HonourMaster"});
    auto master = MasterDataAccessor::instance();
    for (int id : {17000001, 17000002, 17000004})
        gallery.Add<TitleIcon>("UI/Common/TitleIcon").SetData(id);
    gallery.game.StepFrames(20);
    // One icon comes back from the search, so one of the three loses its lock and the others keep
    // theirs.
    gallery.column->object().GetInChildren<TitleIcon>()->SetLockActive(false);
    gallery.Add<TitleIcon>("UI/Common/TitleIcon")
        .SetData(master->GetHonourMasterData(17000003), false)
        .Forget();
    gallery.Add<TitleIcon>("UI/Common/TitleIcon").SetDataNonSelected();
    // Works on a copy, as clearing the frame in the master row itself would change it for other
    // readers of the table.
    HonourMasterData frameless = *master->GetHonourMasterData(17000001);
    frameless.frame_type.clear();
    gallery.Add<TitleIcon>("UI/Common/TitleIcon").SetData(MasterRow(frameless), true).Forget();
});

static const Exhibit menuParts("menu-parts", [](Gallery& gallery) {
    LoadTexts(gallery, {"DailyQuestMenu"});
    for (bool on : {true, false})
        gallery.Add<MenuTab>("UI/Common/MenuTab")
            .Initialize({.tab_text_key = "キャラクター強化", .select = on});
    gallery.Add("UI/Common/TipsButton");
    constexpr int64_t day = 86400000;
    // The second argument is the current time, so the time left is 300 days, 40 seconds and
    // nothing.
    for (int64_t left : {300 * day, int64_t(40000), int64_t(0)})
        gallery.Add<TimeLimitInfo>("UI/Common/TimeLimit").SetupTimer(day + left, day);
    for (bool all : {true, false}) {
        auto& time = gallery.Add<TimeRemainingView>("UI/Common/TimeRemaining");
        time._showAll = all;
        time.Setup(31 * day, 1000);
    }
});
