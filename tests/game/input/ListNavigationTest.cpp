/*
 * Tests how a cursor moves through lists and tabs, first with simulated gamepad buttons and then
 * by direct calls. The scroll test fills a list with 30 rows, holds a direction for a given time
 * and reads back which rows show their frame. The tab and row tests call the move methods
 * themselves and compare the index that results, so no control is pressed there.
 */
#include "engine/input/Input.h"
#include "engine/ui/Build.h"
#include "game/core/UIManager.h"
#include "game/input/ListControllerData.h"
#include "game/input/ScrollControllerSetting.h"
#include "game/input/TabControllerSetting.h"
#include "tests/support/Game.h"

using namespace solvane;

TEST_CASE("the gamepad's cursor scrolls a list, and stops at both ends of the list") {
    Engine engine;
    Input::ConnectGamepad(true);
    CustomScrollView* view = nullptr;
    Scene::Open("test", [&](Scene& scene) {
        scene.Add("Input").Add<SolvaneActionsAssessor>();
        auto& list = ui::List(ui::Screen(scene, "Screen"), "List");
        view = &list.object().Add<CustomScrollView>();
        view->scroller = &list;
        view->_cellTemplate = {"Row", [](SceneObject& root) {
                                   root.Add<Rect>().size = {600, 200};
                                   auto& cell = root.Add<CustomScrollViewCell>();
                                   // The frame starts hidden, so a row counts in framed() only
                                   // once the cursor has shown its frame.
                                   cell._selectFlame = &root.AddChild("Frame");
                                   cell._selectFlame->SetActive(false);
                               }};
    });
    engine.Step();
    view->InitScrollView();
    view->UpdateScrollView(CustomScrollView::Items(30));
    auto data = ControllerData::New(KeyGuideType::None, "List");
    auto scroll = std::make_shared<ScrollControllerSetting>(Ref(view), data.get());
    data->SetScrollController(scroll);
    data->SetFinished();
    // Holds a control for 20 steps per second, so 0.1 seconds are two steps and give a single
    // move. After the release, one more second passes before the test looks at the list.
    auto hold = [&](std::string_view control, double seconds) {
        Input::Set(control, 1);
        for (int i = 0; i < int(seconds * 20); ++i)
            engine.Step(0.05f);
        Input::Set(control, 0);
        for (int i = 0; i < 20; ++i)
            engine.Step(0.05f);
    };
    // Rows without a cell view are passed over. The text names every framed row, so "1 " also
    // proves that the frame of row 0 was hidden again.
    auto framed = [&] {
        std::string frames;
        for (int i = 0; i < 30; ++i)
            if (auto cell = view->GetCellView(i); cell && cell->_selectFlame->ActiveSelf())
                frames += fmt::format("{} ", i);
        return frames;
    };
    hold("<Gamepad>/dpad/up", 0.1);
    CHECK(framed() == "0 ");
    hold("<Gamepad>/dpad/down", 0.1);
    CHECK(framed() == "1 ");
    // From row 1 the cursor needs 28 more moves. The control stays down beyond that, so a list
    // that wrapped would not end on 29.
    hold("<Gamepad>/dpad/down", 6);
    CHECK(scroll->GetCurrentIndex() == 29);
    CHECK(framed() == "29 ");
    // The check refuses the move down but not the move up: the cursor goes from 29 to 28, and then
    // stays there.
    scroll->SetNextMoveCheck([](CustomScrollViewCell*) { return false; });
    hold("<Gamepad>/dpad/up", 0.1);
    hold("<Gamepad>/dpad/down", 0.1);
    CHECK(framed() == "28 ");
    data->OffController();
    CHECK(framed() == "");
}

TEST_CASE("the shoulder buttons switch between tabs") {
    Game game;
    auto made = LoadAsset<Template>("UI/Common/TabBar");
    REQUIRE(game.Until([&] { return made.IsDone(); }));
    SceneObject& screen = ui::Screen(Scene::Open("tabs", nullptr), "Screen", 900).object();
    auto bar = made.Result()->Instantiate(screen).GetInChildren<CommonTabBar>();
    bar->Select(0);
    TabControllerSetting tabs(bar);
    auto go = [&](int step) {
        bool moved = tabs.MoveTab(step);
        game.StepFrames(2);
        return std::pair(moved, bar->GetIndex());
    };
    CHECK(go(-1) == std::pair(false, 0));
    bar->_wrapsAround = true;
    CHECK(go(-1) == std::pair(true, bar->GetTabCount() - 1));
    CHECK(go(1) == std::pair(true, 0));
    bar->_wrapsAround = false;
    CHECK(go(1) == std::pair(true, 1));
    // Steps now follow the positions in this order. Tab 1 is in the middle, so a step forward
    // leads to tab 0, where the order ends, and two steps back lead to tabs 1 and 3.
    tabs.SetCustonOrder({3, 1, 0});
    CHECK(go(1) == std::pair(true, 0));
    CHECK(go(1) == std::pair(false, 0));
    CHECK(go(-1) == std::pair(true, 1));
    CHECK(go(-1) == std::pair(true, 3));
}

TEST_CASE("when the cursor moves up or down, rows without an entry in the cursor's column are skipped") {
    Engine engine;
    struct Spot final : Behaviour, ControllerBase {
        SceneObject* cursor() const override { return nullptr; }
        void SelectController() override {}
    };
    Scene& scene = Scene::Open("test");
    std::vector<SceneObject*> spots;
    for (int i = 0; i < 5; ++i) {
        spots.push_back(&scene.Add(std::to_string(i)));
        spots.back()->Add<Spot>();
    }
    ListControllerData list;
    // Indices count row by row: 0 and 1, then 2 and 3, then 4 alone.
    list.SetRows({{spots[0], spots[1]}, {spots[2], spots[3]}, {spots[4]}});
    const auto path = [&](int from, void (ListControllerData::*move)()) {
        list.OnSelecte(from);
        (list.*move)();
        return list.GetCurrentIndex();
    };
    // Below 3 comes the row of 4, which has no second column. It is skipped, and the move wraps to
    // the first row, at 1.
    CHECK(path(3, &ListControllerData::SelectDown) == 1);
    CHECK(path(1, &ListControllerData::SelectUp) == 3);
    CHECK(path(2, &ListControllerData::SelectDown) == 4);
    CHECK(path(0, &ListControllerData::SelectUp) == 4);
    // Sideways moves wrap within their row, so 4, which is alone, stays where it is.
    CHECK(path(4, &ListControllerData::SelectRight) == 4);
    CHECK(path(0, &ListControllerData::SelectLeft) == 1);
}
