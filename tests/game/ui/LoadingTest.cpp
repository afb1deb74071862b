/*
 * Checks that the loading screen runs the callback of a Display call once, even if the next call
 * reverses the change, and that it shows a topic only if the table has one. The callbacks add
 * letters to a string, so one comparison checks both their number and their order. Both tests
 * first wait for the UI manager, which owns the way to the loading screen.
 */
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/ui/SystemUI.h"
#include "tests/support/Game.h"
#include "tests/support/MasterRows.h"

using namespace solvane;

TEST_CASE("the loading screen runs each callback exactly once") {
    Game game;
    REQUIRE(game.Until([] { return UIManager::instance() && UIManager::instance()->uiCamera(); }));
    auto& loading = *UIManager::instance()->SystemUI()->_loadUICtrl;
    REQUIRE(game.Until([&] { return !loading.IsShown(); }));
    std::string heard;
    auto tell = [&](char who) { return Callback<>([&heard, who] { heard += who; }); };

    // The screen is hidden already, so the callback runs during the call.
    loading.Display(false, tell('a'), false);
    CHECK(heard == "a");
    loading.Display(true, tell('b'), true);
    CHECK(heard == "a");
    CHECK(game.Until([&] { return heard == "ab"; }));
    // The loading screen covers everything already, so the callback runs at once.
    loading.Display(true, tell('c'), true);
    CHECK(heard == "abc");

    loading.Display(false, tell('d'), false);
    game.StepFrames(2);
    // Reverses the hiding shortly after it began. By the end of this call 'd' must have been
    // heard, while 'e' has to wait until the screen is shown.
    loading.Display(true, tell('e'), true);
    CHECK(heard == "abcd");
    game.StepFrames(60);
    CHECK(heard == "abcde");
    CHECK(loading.IsShown());
    loading.Display(false, tell('f'), false);
    CHECK(game.Until([&] { return !loading.IsShown(); }));
    CHECK(heard == "abcdef");
}

TEST_CASE("the loading screen shows a topic if the table TopicsMaster has a row") {
    Game game;
    REQUIRE(game.Until([] { return UIManager::instance() && UIManager::instance()->uiCamera(); }));
    game.Run(LocalizeManager::instance()->LoadStringTableAsync("TopicsTitle"));
    auto& loading = *UIManager::instance()->SystemUI()->_loadUICtrl;
    // A header without rows makes an empty table.
    SetMasterRows("TopicsMaster", "id,titleKey,bodyKey\n");
    loading.Display(true, {}, false);
    CHECK_FALSE(loading.topics_object->ActiveSelf());
    SetMasterRows("TopicsMaster", "id,titleKey,bodyKey\n1,TOPIC_001_TITLE,TOPIC_001_BODY\n");
    loading.Display(true, {}, false);
    CHECK(loading.topics_object->ActiveSelf());
    CHECK_FALSE(loading.topics_title->text.empty());
}
