/*
 * Shows the daily quest menus twice over: first by clicking from the groups to the difficulties
 * and the skip window, then by opening each popup alone with made-up data. The first exhibit
 * depends on a fixed game time, which it sets before preparing the quests and clears at the end.
 */
#include "tests/support/DailyQuests.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/GameClock.h"
#include "game/menus/daily/DailyQuestBuyPopup.h"
#include "game/menus/daily/DailyQuestDifficultyDetails.h"
#include "game/menus/daily/DailyQuestDifficultyList.h"
#include "game/menus/daily/DailyQuestList.h"
#include "game/menus/daily/DailyQuestSkipPopup.h"
#include "game/menus/daily/DailyQuestStartConfirmationPopup.h"
#include "game/menus/daily/SkipResultPopup.h"
#include "game/ui/CountChangeButtons.h"
#include "tests/support/Gallery.h"

using namespace solvane;

// A Saturday in winter, when most daily quests are available.
static const Exhibit dailyQuests("daily-quests", [](Gallery& gallery) {
    Game& game = gallery.game;
    SetFixedGameTime(FromJapanTime({2026, 12, 26, 15}));
    PrepareDailyQuests(game);
    MenuManager::instance()->Open(MenuScene::DailyQuest);
    DailyGroups(game);
    gallery.Take("groups");
    game.fingers.Click(*Game::Find<DailyQuestListCellViewInfo>()->_button);
    auto& details = *DailyDifficulties(game)._details;
    // Set before the skip button is clicked, so the skip window opens for two runs.
    details._skipCountButtons->SetValue(2);
    gallery.Take("difficulties");
    game.fingers.Click(*details._skipButton);
    game.WaitForWindow<DailyQuestSkipPopup>();
    gallery.Take("skip");
    // The fixed time is shared by the whole game, so an empty value ends it here for whatever runs
    // next.
    SetFixedGameTime({});
});

static const Exhibit dailyQuestPopups("daily-quest-popups", [](Gallery& gallery) {
    PrepareDailyQuests(gallery.game);
    LoadTexts(gallery, {"Menu", "DailyQuestMenu", "DailyQuestGroup"});
    // The popup type cannot be deduced from the arguments, so callers name it through
    // show.operator()<Popup>. The data may have a different type for each popup.
    const auto show = [&]<class Popup>(const char* name, const auto& data) {
        auto& popup = gallery.AddWindow<Popup>(Popup::address);
        popup.Initialize(data);
        popup.Open();
        gallery.Take(name);
        // Closes the popup and lets 30 frames pass, so that it is gone before the next picture.
        popup.Close();
        gallery.game.StepFrames(30);
    };
    DailyQuestTries tries;
    tries.is_limited = true;
    tries.remaining = 1;
    tries.on_sale = 3;
    tries.buyable = 2;
    show.operator()<DailyQuestBuyPopup>("buy", tries);
    // The state after buying two tries: remaining goes from 1 to 1 + 2 = 3, and on_sale from 3 to
    // 3 - 2 = 1.
    tries.remaining = 3;
    tries.on_sale = 1;
    show.operator()<DailyQuestBuyResultPopup>("bought", DailyQuestBuyResultPopupInitData{2, tries});
    show.operator()<DailyQuestStartConfirmationPopup>("start", 30003);
    std::vector<SkippedFight> rewards(3);
    // Each fight gives the same four items, with amounts of 10, 11 and 12 for the first, second
    // and third fight.
    for (int i = 0; i < 3; ++i)
        for (auto [type, id] : {std::pair(3, 3010001), {14, 14000001}, {15, 15000001}, {28, 28000001}})
            rewards[size_t(i)].items.push_back({.itemType = type, .itemId = id, .itemNum = 10 + i});
    show.operator()<SkipResultPopup>("skipped", SkipResultPopupInitData{rewards});
});
