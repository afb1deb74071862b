/*
 * Shows the parts of the HUD and the result popups that belong to playing together. The battle UI
 * goes from waiting to fighting in one window, while the results get a new popup for each state.
 * All popups read one shared data object, which is changed before each of them is shown.
 */
#include "game/battle/ui/MultiPlayBattleUI.h"
#include "game/battle/ui/RevivalTimerUI.h"
#include "game/data/GameDataAccessor.h"
#include "game/multiplayer/menus/MultiQuestResultPopup.h"
#include "game/ui/Digits.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

static const Exhibit coopBattle("coop-battle", [](Gallery& gallery) {
    LoadTexts(gallery, {"DailyQuestMenu", "Multiplay"});
    auto& battle = gallery.AddWindow<Battle::MultiPlayBattleUI>("MultiEventQuestBattleUI");
    battle.waiting->SetActive(true);
    gallery.Take("waits");
    battle.BattleStart();
    battle.object().GetInChildren<EventPointUI>()->AddEventPoint(240);
    battle.timer_ui->SetTimerText(205);
    battle.enemy_count_ui->enemy_count = 1;
    // Setting the count alone doesn't change the text, so it is updated explicitly.
    battle.enemy_count_ui->CountTextUpdate();
    for (int i = 0; i < 3; ++i)
        battle.field_log->AddLog(
            LocalizeManager::instance()->GetLocalizedString("Multiplay", "REINFORCEMENT"));
    // Time for the three lines of the log to reach their places, which the check below compares.
    gallery.game.StepFrames(50);
    gallery.Take("fights");
    // The log's second line is below the first line (y grows downwards).
    const auto& lines = battle.field_log->logs;
    CHECK(Fingers::MiddleOf(lines[0]->object()).y < Fingers::MiddleOf(lines[1]->object()).y);
});

static const Exhibit revival("revival-timer", [](Gallery& gallery) {
    for (const char* key : {"RevivalTimerUI", "RevivalTimerUISmall"}) {
        auto& timer = gallery.Add<RevivalTimerUI>(key);
        // The maximum is set before the time, so that 6.4 is shown as 64% of it.
        timer.max_time = 10;
        timer.SetTime(6.4f);
    }
});

static const Exhibit coopResult("coop-result", [](Gallery& gallery) {
    UseMasterContent({"ItemMaster", "MultiCoopRankIconMaster", "PlayerRankMaster"});
    const auto made = Make<Battle::BattleContext::EMultiCoopBattleContextData>();
    // Refers to a part of the object behind `made`, so the changes in the loop reach the popup
    // that gets `made`.
    Battle::BattleContext::IAPIMultiCoopQuestEnd& data = *made;
    data.clear_time = 95;
    data.responce.defeat = 12;
    data.responce.firstReward.addItemList = {{.itemType = 5, .itemId = 2, .itemNum = 30}};
    data.responce.questReward.addItemList = {{.itemType = 12, .itemId = 12000001, .itemNum = 500},
                                             {.itemType = 14, .itemId = 14000001, .itemNum = 3}};
    for (auto [state, key, isClear] : {std::tuple("quest", "MultiQuestResultPopup", true),
                                       {"won", "EventMultiQuestResultPopup", true},
                                       {"lost", "EventMultiQuestResultPopup", false}}) {
        data.is_clear = isClear;
        data.responce.point.itemNum = isClear ? 1450 : 0;
        // The flag becomes a number: 1 for a victory and 0 for a defeat, which also has no points.
        data.responce.evaluation = isClear;
        auto& popup = gallery.AddWindow<MultiQuestResultPopup>(key);
        popup.Show(made).Forget();
        // The skip button is clicked only when the popup has finished opening and the button is
        // active, as an earlier click could be lost. The close button then tells that everything
        // has been shown.
        REQUIRE(gallery.game.Until([&] { return !popup.IsOpening() && popup._skipButton->IsActive(); }));
        gallery.game.fingers.Click(*popup._skipButton);
        REQUIRE(gallery.game.Until([&] { return popup._closeButton->IsActive(); }));
        gallery.Take(state);
        SceneObject::Remove(&popup.object());
    }
});
