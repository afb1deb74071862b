/*
 * Checks two displays of remaining time, which receive both the end and the current time as
 * arguments, so the results don't depend on the real clock. After the setup, time passes only
 * through engine steps, and the texts are read from labels that the test attaches itself.
 */
#include "engine/ui/Build.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameClock.h"
#include "game/ui/TimeLimitInfo.h"
#include "tests/support/Game.h"

using namespace solvane;

namespace {

// Times are in milliseconds, whereas Engine::Step takes seconds.
constexpr int64_t second = 1000, minute = 60 * second, hour = 60 * minute, day = 24 * hour;
const int64_t now = FromJapanTime({2026, 12, 23, 10});

template <class T> T& AddClock() {
    auto& object = engine::Scene::All()[0]->Add("Clock");
    object.Add<Rect>();
    return object.Add<T>();
}

}

TEST_CASE("a time limit shows the remaining time in a suitable unit, and signals the end only once") {
    Game game;
    auto& limit = AddClock<TimeLimitInfo>();
    limit._time_count_text = &limit.object().Add<Label>();
    limit._time_unit_text = &ui::Text(limit, "Unit", "");
    auto shown = [&](int64_t left) {
        CHECK(limit.SetupTimer(now + left, now));
        return limit._time_count_text->text + limit._time_unit_text->text;
    };
    CHECK(shown(50 * hour) == "2日");
    CHECK(shown(day - 1) == "23時間");
    CHECK(shown(59 * minute + 59 * second) == "59分");
    // Seconds are rounded up, so 59.5 s show as 60, but the larger units are rounded down, as the
    // cases above show.
    CHECK(shown(59500) == "60秒");
    CHECK_FALSE(limit.SetupTimer(FromJapanTime({2099, 1, 1}), now));

    int finished = 0;
    // A second event replaces the first. If both were kept, `finished` would be 101 at the end
    // instead of 1.
    limit.AddFinishedTimerEvent([&] { finished += 100; });
    limit.AddFinishedTimerEvent([&] { ++finished; });
    CHECK(shown(minute + 500) == "1分");
    game.engine.Step(1);
    CHECK(limit._time_count_text->text == "60");
    // The time also runs while the timer is hidden.
    limit.object().SetActive(false);
    // After the first second 59.5 s are left, so the limit passes while the object is inactive.
    // The next 60 s must not signal the end again.
    game.engine.Step(60);
    limit.object().SetActive(true);
    game.engine.Step(60);
    CHECK(finished == 1);
    CHECK(limit._time_count_text->text == "終了");
}

TEST_CASE("the remaining time of a daily quest counts down to zero") {
    Game game;
    game.Run(LocalizeManager::instance()->LoadStringTableAsync("DailyQuestMenu"));
    auto& view = AddClock<TimeRemainingView>();
    view._label = &view.object().Add<Label>();
    view.Setup(now + 25 * hour, now);
    CHECK(view._label->text == "あと1日");
    view.Setup(now + 90 * second, now);
    CHECK(view._label->text == "あと1分");
    game.engine.Step(31);
    CHECK(view._label->text == "あと59秒");
    // More time passes than is left, and the display stops at zero instead of going negative.
    game.engine.Step(100);
    CHECK(view._label->text == "あと0秒");
    view._showAll = true;
    view.Setup(now + 2 * day + 3 * hour + 4 * minute + 5 * second, now);
    CHECK(view._label->text == "終了まで 2日 3時間4分5秒");
}
