/*
 * Tests which screen receives input, and where a cursor goes in response. Most tests use
 * Navigation, which runs the input owner in a bare engine: a screen is registered with its
 * actions, a control is set, the engine steps, and the test reads what was recorded. Later tests
 * add scroll areas, button grids and page cursors on top of the same path. The last one runs the
 * whole game, because it needs real pop-up windows. Input is read during steps, so a changed
 * control has no effect until the engine has advanced.
 */
#include "engine/input/Input.h"
#include "engine/ui/Build.h"
#include "game/core/UIManager.h"
#include "game/input/ControllerData.h"
#include "game/input/ListControllerData.h"
#include "game/input/PageCursor.h"
#include "game/ui/ItemList.h"
#include "game/ui/KeyGuide.h"
#include "tests/support/Game.h"

using namespace solvane;
using ActionMapID = SolvaneActionsAssessor::ActionMapID;
using UICommonType = ControllerData::UICommonType;

namespace {

// Runs a SolvaneActionsAssessor without the rest of the game. Each ControllerData made here adds its name to
// `heard` when it receives the Decide button.
struct Navigation {
    // Declared first, so the engine exists before the constructor opens a scene, and is destroyed
    // after the other members.
    Engine engine;
    SolvaneActionsAssessor* owner = nullptr;
    std::string heard;

    Navigation() {
        Scene::Open("test", [&](Scene& scene) { owner = &scene.Add("Input").Add<SolvaneActionsAssessor>(); });
        engine.Step();
    }
    // The action keeps its own copy of the name, but refers to this Navigation, which must
    // therefore outlive the data. The data isn't finished yet, so a test can add more actions or
    // hand it to ReplaceControllerData.
    std::shared_ptr<ControllerData> Hearing(const std::string& name, int priority = 0) {
        auto data = ControllerData::New(KeyGuideType::None, name, priority);
        data->SetUICommonAction(UICommonType::Decide, [this, name] { heard += name + " "; });
        return data;
    }
    // Finishing the data registers it as a screen. Tests may drop the returned pointer: the screen
    // still receives input until it is removed by name.
    std::shared_ptr<ControllerData> Screen(const std::string& name, int priority = 0) {
        auto data = Hearing(name, priority);
        data->SetFinished();
        return data;
    }
    // The control is down for one step and up for the next, so two calls in a row count as two
    // presses. Taking the text out of `heard` makes each check see its own press alone.
    std::string Press(std::string_view control) {
        Input::Set(control, 1);
        engine.Step();
        Input::Set(control, 0);
        engine.Step();
        return std::exchange(heard, "");
    }
};

}

TEST_CASE("only the topmost screen receives the gamepad's buttons") {
    Navigation game;
    Input::ConnectGamepad(true);
    game.engine.Step();
    const char* decide = "<Gamepad>/buttonSouth";
    game.Screen("A");
    CHECK(game.Press(decide) == "A ");
    // Priority comes before the order of opening: Top has 5, so it stays above B, which opens
    // later with 0. Among equal priorities the later screen is on top, which is why B hears the
    // button rather than A once Top is gone.
    game.Screen("Top", 5);
    game.Screen("B");
    game.Screen("Never", -1);
    CHECK(game.Press(decide) == "Top ");
    game.owner->RemoveControllerData("B");
    CHECK(game.Press(decide) == "Top ");
    game.Screen("B");
    game.owner->RemoveControllerData("Top");
    CHECK(game.Press(decide) == "B ");
    // A screen that is registered again replaces its older registration.
    game.Screen("A");
    game.Screen("A");
    // A was registered twice but is removed once. An older A left behind would lie above B and
    // hear the next press.
    game.owner->RemoveControllerData("A");
    CHECK(game.Press(decide) == "B ");
    game.owner->RemoveControllerData("B");
    // The screen with priority -1 is still registered, yet it doesn't receive the button even with
    // no other screen left.
    CHECK(game.Press(decide) == "");

    // If a screen's input is replaced, the screen stays below those that were opened over it.
    const auto page = game.Screen("Page");
    game.Screen("Pop-up");
    // This data is left unfinished, because ReplaceControllerData puts it in the place of the
    // page. Finishing it would register it as a new screen above the pop-up.
    const auto news = game.Hearing("News");
    game.owner->ReplaceControllerData(page, news);
    CHECK(game.Press(decide) == "Pop-up ");
    game.owner->RemoveControllerData("Pop-up");
    CHECK(game.Press(decide) == "News ");
    game.owner->ReplaceControllerData(news, game.Hearing("Page"));
    CHECK(game.Press(decide) == "Page ");
    game.owner->ExcludeExceptSpecifiedData("");

    // A removed screen stays removed when the gamepad is connected again.
    Input::ConnectGamepad(false);
    game.engine.Step();
    Input::ConnectGamepad(true);
    game.engine.Step();
    CHECK(game.Press(decide) == "");
}

TEST_CASE("without a gamepad, the first key press on a newly opened screen isn't lost") {
    Navigation game;
    auto screen = game.Screen("A");
    // Without a gamepad, a screen's input is off until a key is pressed. That first key must both
    // turn it on and reach the screen as Decide.
    CHECK_FALSE(screen->IsOn());
    CHECK(game.Press("<Keyboard>/enter") == "A ");
    CHECK(game.Press("<Keyboard>/enter") == "A ");
    Input::Set("<Mouse>/leftButton", 1);
    game.engine.Step();
    CHECK_FALSE(screen->IsOn());
    CHECK_FALSE(SolvaneActionsAssessor::ShowsKeys());

    auto field = ControllerData::New(KeyGuideType::None, "Field", 0, ActionMapID::Main);
    field->onlyConextController = true;
    field->SetFinished();
    // The Main actions must be enabled in both passes, though the field's data is on only with a
    // gamepad. The pass without a gamepad comes last, because the checks below use keyboard and
    // mouse.
    for (bool gamepad : {true, false}) {
        Input::ConnectGamepad(gamepad);
        game.engine.Step();
        CHECK(game.owner->GetActions().Main.enabled());
        CHECK(field->IsOn() == gamepad);
    }
    // In menus, a click hides the hints for keys. In the field the hints stay, because the mouse only turns
    // the camera there.
    game.Press("<Keyboard>/w");
    game.Press("<Mouse>/leftButton");
    CHECK(SolvaneActionsAssessor::ShowsKeys());

    // If the player begins to use the keyboard while another screen lies over the field, the pictures of keys
    // in the field appear, too.
    SceneObject& button = game.owner->object().AddChild("Button");
    SceneObject& sign = button.AddChild("Key");
    sign.Add<Rect>();
    sign.Add<KeyGuideImage>();
    field->SetKeyGuideImage("Main/Take", &button);
    // The hints are visible at this point, so the click has to hide the sign and the key after it
    // has to bring it back. Both happen while the tutorial covers the field, and the sign is
    // checked after the tutorial is gone.
    for (const char* control : {"<Mouse>/leftButton", "<Keyboard>/enter"}) {
        game.Screen("Tutorial", 1);
        game.Press(control);
        game.owner->RemoveControllerData("Tutorial");
        CHECK(sign.IsActive() == SolvaneActionsAssessor::ShowsKeys());
        // One side is made a std::string because comparing two const char pointers would compare
        // addresses, not text.
        CHECK(sign.IsActive() == (control == std::string("<Keyboard>/enter")));
    }
}

TEST_CASE("a held direction moves the cursor once, and then repeatedly at an even rate") {
    Navigation game;
    Input::ConnectGamepad(true);
    auto data = game.Screen("A");
    std::string steps;
    data->SetUICommonAction(UICommonType::MoveRight, [&] { steps += "R"; });
    data->SetUICommonAction(UICommonType::MoveUp, [&] { steps += "U"; });
    // Starts at a value that the stick doesn't give here, so the later check for 0 proves that the
    // release was reported.
    float last = -1;
    data->SetUICommonValueChange(UICommonType::MoveX, [&](float value) { last = value; });
    game.engine.Step();
    auto hold = [&](double seconds) {
        // Adding 0.5 rounds to the nearest step, so that a product just below a whole number
        // doesn't lose one.
        for (int i = 0; i < int(seconds * 20 + 0.5); ++i)
            game.engine.Step(0.05f);
        return std::exchange(steps, "");
    };
    // A stick must be pushed far enough to count as a direction: 0.49 does nothing, while 0.6
    // moves the cursor.
    Input::Set("<Gamepad>/leftStick/right", 0.49f);
    CHECK(hold(0.1) == "");
    Input::Set("<Gamepad>/leftStick/right", 0.6f);
    // The first 8 steps give one move. The next 8 give four, which is one move every 0.1 seconds.
    CHECK(hold(0.4) == "R");
    CHECK(hold(0.4) == "RRRR");
    Input::Set("<Gamepad>/leftStick/right", 0);
    CHECK(hold(1) == "");
    CHECK(last == 0);
    // While this check returns false, even a direction that has an action, such as up, does
    // nothing.
    data->SetCheckControll([](auto&) { return false; });
    Input::Set("<Gamepad>/leftStick/up", 1);
    CHECK(hold(1) == "");
}

TEST_CASE("a screen ignores a direction that was already held when the screen opened") {
    Navigation game;
    std::string steps;
    const auto open = [&](const char* name) {
        const auto data = game.Hearing(name);
        data->SetUICommonAction(UICommonType::MoveLeft, [&steps, name] { steps += name; });
        data->SetFinished();
    };
    // Unlike Press, this leaves the control at the given value, so a direction stays held from one
    // call to the next and while screens open. 60 steps are long enough for a held direction to
    // repeat.
    const auto hold = [&](const char* control, float value) {
        Input::Set(control, value);
        for (int i = 0; i < 60; ++i)
            game.engine.Step();
        return std::exchange(steps, "");
    };
    for (const char* control : {"<Gamepad>/leftStick/left", "<Keyboard>/a"}) {
        CAPTURE(control);
        Input::ConnectGamepad(control[1] == 'G');
        // In the second pass, A and B from the first are still registered. The new field opens
        // over them, so holding the direction here doesn't move their cursors.
        auto field = ControllerData::New(KeyGuideType::None, "Field", 0, ActionMapID::Main);
        field->onlyConextController = true;
        field->SetFinished();
        hold(control, 0);
        CHECK(hold(control, 1) == "");
        open("A");
        // The value of a held stick varies slightly. That must not count as a new press.
        CHECK(hold(control, 0.9f) == "");
        // The direction is still held from before A opened, and B must ignore it as well. Only
        // after the release to 0 does a new press count, and then it moves B and repeats, hence at
        // least two B.
        open("B");
        CHECK(hold(control, 1) == "");
        CHECK(hold(control, 0) == "");
        CHECK(hold(control, 1).starts_with("BB"));
        // Releases the control, so that the next pass doesn't begin with a direction held.
        hold(control, 0);
    }
}

TEST_CASE("a long text scrolls while a direction is held, and stops at its ends") {
    Navigation game;
    ScrollView* area = nullptr;
    Scene::Open("page", [&](Scene& scene) {
        area = &ui::Scroll(ui::Screen(scene, "Screen"), "Page");
        ui::Sized(ui::Area(*area->content, "Text"), {100, 3000});
    });
    auto data = game.Screen("Page");
    data->SetScrollArea(area);
    // The key is released and one more step runs before the offset is read, so each call starts
    // with no key held.
    auto hold = [&](const char* key, double seconds) {
        Input::Set(key, 1);
        for (int i = 0; i < int(seconds * 20); ++i)
            game.engine.Step(0.05);
        Input::Set(key, 0);
        game.engine.Step();
        return area->Offset().y;
    };
    float some = hold("<Keyboard>/downArrow", 1);
    CHECK(some > 0);
    CHECK(some < area->MaxOffset().y);
    // An exact comparison works because the offset is held at its limit: ten seconds would
    // otherwise carry it past the end. The same goes for 0 at the top.
    CHECK(hold("<Keyboard>/downArrow", 10) == area->MaxOffset().y);
    CHECK(hold("<Keyboard>/upArrow", 10) == 0);
}

TEST_CASE("the cursor moves from button to button, and stays at the end of a row that doesn't wrap") {
    Navigation game;
    Input::ConnectGamepad(true);
    ObjectGrid grid;
    std::vector<Ref<SceneObject>> cursors;
    Scene::Open("buttons", [&](Scene& scene) {
        for (int row = 0; row < 2; ++row) {
            grid.emplace_back();
            for (int column = 0; column < 2; ++column) {
                auto& object = scene.Add("Button");
                auto& button = object.Add<CustomButton>();
                button._buttonAnimation = false;
                button._cursorParent = &object.AddChild("Cursor");
                button._cursorParent->SetActive(false);
                // Row and column are copied, because the loops have ended by the time the button
                // is clicked.
                button.AddClickEvent([&, row, column] { game.heard += fmt::format("{}{} ", row, column); });
                cursors.push_back(button._cursorParent);
                grid.back().push_back(&object);
            }
        }
    });
    // Hidden before SetGrid, so this button gets no cell and the list counts 3 instead of 4.
    grid[0][1]->SetActive(false);
    auto list = std::make_shared<ListControllerData>();
    list->SetGrid(grid, true);
    CHECK(list->GetCellCount() == 3);
    auto data = ControllerData::New(KeyGuideType::None, "Buttons");
    data->SetListControllerData(list);
    data->SetFinished();
    game.engine.Step();
    // One character for each button, in the order 00, 01, 10, 11, with x where the cursor shows.
    auto at = [&] {
        std::string shown;
        for (auto& cursor : cursors)
            shown += cursor->ActiveSelf() ? "x" : "-";
        return shown;
    };
    CHECK(at() == "x---");
    // Button 01 is hidden, so 00 is alone in its row and the cursor has nowhere to go.
    game.Press("<Gamepad>/dpad/right");
    CHECK(at() == "x---");
    // Up from the first row wraps to the last one, at 10, and left from there wraps within the row
    // to 11.
    game.Press("<Gamepad>/dpad/up");
    CHECK(at() == "--x-");
    game.Press("<Gamepad>/dpad/left");
    CHECK(at() == "---x");
    CHECK(game.Press("<Gamepad>/buttonSouth") == "11 ");
    // A screen on top hides the cursor, but the list keeps its place and shows it on 11 again
    // afterwards.
    game.Screen("Popup");
    CHECK(at() == "----");
    game.owner->RemoveControllerData("Popup");
    CHECK(at() == "---x");
}

TEST_CASE("the cursor wraps round inside a group of buttons only in the directions set for the group") {
    Navigation game;
    Ref<PageCursor> cursor;
    Ref<SceneObject> part;
    // Places are measured from the upper left corner with y growing downwards, so y is negated for
    // the Rect.
    const auto button = [](SceneObject& parent, const char* name, glm::vec2 place) {
        auto& made = ui::PushButton<CustomButton>(parent, name, "", ui::ButtonKind::Plain, {200, 80});
        Rect::Of(made.object())->AnchorAt({0, 1}, {0, 1}, {place.x, -place.y});
    };
    Scene::Open("page", [&](Scene& scene) {
        SceneObject& screen = ui::Screen(scene, "Screen").object();
        SceneObject& grid = ui::Area(screen, "Grid").object();
        // The grid has the rows A B, C D and E, with the place to the right of E left empty. Above
        // and Beside lie outside it, so they show when a move leaves the group.
        for (const auto& [name, place] : {std::pair("A", glm::vec2(300, 200)),
                                          {"B", {520, 200}},
                                          {"C", {300, 400}},
                                          {"D", {520, 400}},
                                          {"E", {300, 600}}})
            button(grid, name, place);
        button(screen, "Above", {300, 20});
        button(screen, "Beside", {1200, 200});
        part = &grid;
        cursor = &screen.Add<PageCursor>();
    });
    auto data = ControllerData::New(KeyGuideType::None, "Page");
    cursor->BindInputs(*data);
    data->SetFinished();
    // No gamepad is connected, so this first key turns the page's input on. Without it, the first
    // arrow key would be spent on that.
    game.Press("<Keyboard>/enter");
    const auto find = [&](const std::string& name) {
        for (const auto& button : cursor->object().GetAllInChildren<CustomButton>(true))
            if (button->object().name == name) return button;
        throw Error("there is no {}", name);
    };
    using enum PageCursor::WrapAxis;
    struct Step {
        PageCursor::WrapAxis axis;
        const char *from, *way, *to;
    };
    // Setting the axis again replaces the group's earlier one, so the steps don't depend on each
    // other: in the last one, A leads up to Above although Columns was set before.
    const auto goes = [&](const Step& step) {
        cursor->WrapAround(part, step.axis);
        cursor->MoveTo(find(step.from));
        game.Press(fmt::format("<Keyboard>/{}Arrow", step.way));
        INFO(step.from, " ", step.way);
        CHECK(cursor->Focused()->name == step.to);
    };
    for (const Step& step : {Step{Columns, "A", "up", "E"},
                             {Columns, "E", "down", "A"},
                             // The last row has only E, so the second column also leads to E.
                             {Columns, "B", "up", "E"},
                             {Columns, "D", "down", "E"},
                             {Columns, "B", "right", "Beside"},
                             {Columns, "Beside", "left", "B"},
                             {Both, "B", "right", "A"},
                             {Both, "A", "left", "B"},
                             {Rows, "D", "right", "C"},
                             {Rows, "A", "up", "Above"}})
        goes(step);
    // The opposite direction leads back to the button from which the cursor came.
    goes({Columns, "E", "right", "D"});
    // Pressed directly, because goes() would place the cursor anew and lose where it came from. By
    // position alone, left from D would lead to C, which is in the same row.
    game.Press("<Keyboard>/leftArrow");
    CHECK(cursor->Focused()->name == "E");
    // The cursor wraps round within each group of buttons separately. The new group has the buttons F and G.
    SceneObject& other = ui::Area(cursor->object(), "Other").object();
    for (const auto& [name, place] : {std::pair("F", glm::vec2(900, 200)), {"G", {900, 400}}})
        button(other, name, place);
    game.engine.Step();
    cursor->WrapAround(&other, Columns);
    // This sets the axis of the grid again but leaves the other group's alone, so F still wraps to
    // G.
    goes({Columns, "F", "up", "G"});
    goes({Columns, "A", "up", "E"});
    // The group goes away while its wrapping is still set, and moves in the grid must keep working
    // after that.
    SceneObject::Remove(&other);
    game.engine.Step();
    // In a group with a single row, up and down leave the group.
    for (const char* name : {"C", "D", "E"})
        find(name)->object().SetActive(false);
    goes({Columns, "A", "up", "Above"});
}

TEST_CASE("sideways moves leave a grid only to controls beside it, also from a row that isn't full") {
    // Shows nothing, because the test looks at the index of the cursor and not at the numbers.
    struct NumberCell : ItemCell<int> {
        void Show(const int&) override {}
    };
    Navigation game;
    Ref<PageCursor> cursor;
    Ref<ItemList<int>> grid;
    Ref<CustomButton> above, beside;
    Scene::Open("page", [&](Scene& scene) {
        SceneObject& screen = ui::Screen(scene, "Screen").object();
        auto& list = ui::List(screen, "List");
        grid = &list.object().Add<ItemList<int>>();
        grid->_scroller = &list;
        // Three items in two columns give a full row, 0 and 1, and a row with 2 alone.
        grid->_columns = 2;
        grid->_cellTemplate = std::make_shared<Template>("Number", [](SceneObject& root) {
            root.Add<Rect>().size = {300, 100};
            root.Add<NumberCell>()._button = &root.Add<CustomButton>();
        });
        Rect::Of(list.object())->AnchorAt({0, 1}, {0, 1}, {100, -200}).size = {620, 600};
        const auto button = [&](const char* name, glm::vec2 place) {
            auto& made = ui::PushButton<CustomButton>(screen, name, "", ui::ButtonKind::Plain, {200, 80});
            Rect::Of(made.object())->AnchorAt({0, 1}, {0, 1}, {place.x, -place.y});
            return Ref(&made);
        };
        above = button("Above", {500, 100});
        beside = button("Beside", {900, 500});
        // Lies to the right of the list but higher up. It must not be taken for a control beside
        // the list when Beside is hidden.
        button("Corner", {900, 100});
        cursor = &screen.Add<PageCursor>();
    });
    grid->Set({1, 2, 3});
    auto data = ControllerData::New(KeyGuideType::None, "Page");
    cursor->BindInputs(*data);
    data->SetFinished();
    game.Press("<Keyboard>/enter");
    const auto right_from = [&](int index) {
        cursor->MoveTo(grid);
        grid->MoveCursor(index);
        game.engine.Step();
        game.Press("<Keyboard>/rightArrow");
    };
    // 1 ends the full row, and 2 ends the short one with an empty place to its right. Both must
    // lead to Beside.
    for (const int last : {1, 2}) {
        right_from(last);
        CHECK(cursor->IsAt(beside));
    }
    game.Press("<Keyboard>/leftArrow");
    CHECK(cursor->IsAt(grid));
    // The list keeps its cursor while another control has the focus, so coming back leads to 2,
    // the cell that was left last.
    CHECK(grid->CursorIndex() == 2);
    beside->object().SetActive(false);
    for (const int last : {1, 2}) {
        right_from(last);
        CHECK(cursor->IsAt(grid));
        CHECK(grid->CursorIndex() == last);
    }
    // The first press goes from 2 to the row above, and the second leaves the list.
    for (int i = 0; i < 2; ++i)
        game.Press("<Keyboard>/upArrow");
    CHECK(cursor->IsAt(above));
}

TEST_CASE("the player can answer a pop-up by keyboard or gamepad") {
    Game game;
    // -1 means that no button has been pressed yet. The window reports 0 or 1.
    int answer = -1;
    auto ask = [&] {
        answer = -1;
        CommonWindowInitData data;
        data._titleText = "?";
        data._selectButtonEvent = [&](int button) { answer = button; };
        UIManager::instance()->OpenPopup(data);
        game.WaitForWindow<CommonWindow>();
    };
    // The control goes down and up with no step between, so a tap shorter than a frame must count
    // too. If no answer comes, the result stays -1 and the caller's check fails.
    auto answerWith = [&](std::string_view control) {
        ask();
        Input::Set(control, 1);
        Input::Set(control, 0);
        game.Until([&] { return answer >= 0; });
        return answer;
    };
    // Compared again at the end, to prove that closed pop-ups leave no input of their own behind.
    auto before = SolvaneActionsAssessor::instance()->GetCurrentControllerData();
    // The first key press only focuses a button, and the second one presses it.
    ask();
    Input::Set("<Keyboard>/enter", 1);
    Input::Set("<Keyboard>/enter", 0);
    // Waits long enough for a wrong answer to arrive before checking that there is none.
    game.StepFrames(60);
    CHECK(answer == -1);
    CHECK(Game::Find<CommonWindow>()->object().GetRequired<PageCursor>().Focused() ==
          &Game::Find<CommonWindow>()->_button2->object());
    Input::Set("<Keyboard>/enter", 1);
    Input::Set("<Keyboard>/enter", 0);
    CHECK(game.Until([&] { return answer == 1; }));
    // The keyboard is in use by now, so a new pop-up takes its answer from a single press.
    CHECK(answerWith("<Keyboard>/enter") == 1);
    CHECK(answerWith("<Keyboard>/backspace") == 0);
    Input::ConnectGamepad(true);
    CHECK(answerWith("<Gamepad>/buttonSouth") == 1);
    CHECK(answerWith("<Gamepad>/buttonEast") == 0);
    CHECK(SolvaneActionsAssessor::instance()->GetCurrentControllerData() == before);

    // Two pop-ups lie over each other. When the upper one has been closed, the lower one can still be
    // answered.
    ask();
    // This pop-up has no button event, so an answer of 1 at the end can only come from the lower
    // one.
    CommonWindowInitData upper;
    upper._titleText = "!";
    UIManager::instance()->OpenPopup(upper, CommonWindow::WindowType::Small);
    auto open = [] { return FindAll<CommonWindow>().size(); };
    REQUIRE(game.Until([&] { return open() == 2 && CustomButton::InputEnabled(); }));
    // Each press must close exactly one window, leaving first 1 and then 0. Waiting for input to
    // be enabled again keeps the second press from coming too early.
    for (size_t left : {1, 0}) {
        Input::Set("<Gamepad>/buttonSouth", 1);
        Input::Set("<Gamepad>/buttonSouth", 0);
        CHECK(game.Until([&] { return open() == left && CustomButton::InputEnabled(); }));
    }
    CHECK(answer == 1);
}
