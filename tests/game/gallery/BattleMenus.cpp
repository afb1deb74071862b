/*
 * Shows the windows that interrupt or end a battle: the pause menus, the questions about leaving,
 * the rules and the screen after a defeat. Windows shown in a loop are removed before the next one
 * is added, so that each picture has just one of them. The texts of the battle are loaded before
 * any window is made.
 */
#include "game/battle/ui/BattleLoseResult.h"
#include "game/battle/ui/BattlePopUps.h"
#include "game/battle/ui/BattleSubMenu.h"
#include "game/data/GameDataAccessor.h"
#include "tests/support/Gallery.h"

using namespace solvane;

static const Exhibit battlePause("battle-pause", [](Gallery& gallery) {
    LoadTexts(gallery, {"Battle"});
    auto& quests = GameDataAccessor::instance()->system->current_quest;
    // Keeps the current quests and empties the list, so the first menu is shown without a quest.
    // The list is put back at the end, because the accessor is shared with other exhibits.
    const auto before = std::exchange(quests, {});
    for (auto [key, name] : {std::pair("FieldSubMenu", "field"),
                             {"FieldSubMenu", "story"},
                             {"DailySubMenu", "daily"},
                             {"MultiPlaySubMenu", "online"},
                             {"TeamConflictSubMenu", "teams"}}) {
        // Compares the text, not the pointers. The quest set here stays for the menus after
        // "story".
        if (name == std::string("story")) quests = {{1001, int(QuestTypes::Main), 1, 0}};
        auto& menu = gallery.AddWindow<BattleSubMenu>(key);
        menu.Initialize();
        menu.Open({}, {});
        gallery.Take(name);
        SceneObject::Remove(&menu.object());
    }
    quests = before;
});

static const Exhibit battleQuestions("battle-questions", [](Gallery& gallery) {
    LoadTexts(gallery, {"Battle"});
    for (const BattlePopUpData& data : {BattleRetirePopUp::retire_data, BattleRetirePopUp::story_retire_data,
                                        BattleRetirePopUp::free_retire_data, BattleRetirePopUp::retry_data}) {
        auto& popup = gallery.AddWindow<BattleRetirePopUp>(data.pop_up_addressable_name);
        popup.Initialize(data);
        // The question is left open without waiting for an answer, since nobody gives one here.
        AskOnce(&popup).Forget();
        gallery.Take(data.body_key);
        SceneObject::Remove(&popup.object());
    }
    auto& rules = gallery.AddWindow<BattleInfoPopUp>("DailyInfoPopUp");
    rules.Initialize({.title = {"System", "INFORMATION"},
                      .sub_title = {"Battle", "INFO_SUB_TITLE_BattleEvent"},
                      .body = {"Battle", "TIME_LIMIT_INFO_BattleEvent"},
                      .button = {"System", "CLOSE"}});
    rules.Open();
    gallery.Take("rules");
});

static const Exhibit battleLost("battle-lost", [](Gallery& gallery) {
    LoadTexts(gallery, {"Battle"});
    auto& screen = gallery.AddWindow<BattleLoseResult>(BattleLoseResult::address);
    // The screen needs a callback for the player's decision, and this one ignores it.
    screen.Initialize([](bool, bool) {});
    screen.Open();
    gallery.Take("field");
    screen.ShowAdvice({"LOSE_PARTY", "LOSE_AUTO", "LOSE_ADVIVE", "LOSE_RESTART"});
    gallery.Take("story");
});
