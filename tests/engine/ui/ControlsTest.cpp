/*
 * Drives UI controls with simulated touches and checks clicks, drags, typing, layout, scrolling
 * and the pixels that are drawn. A typical test builds its controls inside Scene::Open, attaches
 * counters to their events, steps the engine and compares what arrived. Time passes only through
 * steps, so a test decides exactly how long a finger rests or a list glides. Touch points and
 * screen pixels count y downwards from the upper edge, whereas anchored positions count it
 * upwards, so an anchored y of -400 lies 400 below that edge.
 */
#include "engine/ui/Build.h"
#include "tests/support/Fingers.h"

using namespace engine;

namespace {

struct Dragged : Behaviour, DragHandler, EndDragHandler {
    int moves = 0;
    glm::vec2 last = {0, 0};
    void OnDrag(const PointerEvent&) override { ++moves; }
    // The delta at the end of a drag isn't the last step's movement. It is the distance that the
    // finger's speed would cover in PointerEvent::endSeconds.
    void OnEndDrag(const PointerEvent& event) override { last = event.delta; }
};

struct PlainRows : Behaviour, ListSource {
    TemplateOf<ListCell> cell{"Row", [](SceneObject& root) {
                                  root.Add<Rect>();
                                  root.Add<ListCell>();
                              }};
    int GetNumberOfCells(RecyclingList&) override { return 200; }
    float GetCellViewSize(RecyclingList&, int) override { return 96; }
    // Rows are requested from the list by template instead of being created here, which lets the
    // list hand out a row that has scrolled out of view.
    ListCell& GetCellView(RecyclingList& list, int, int) override { return list.GetCell(cell); }
};

struct ListScreen {
    // The engine must stay declared before the fingers, because members are initialised in this
    // order and the fingers are constructed with the engine.
    Engine engine;
    Fingers fingers{engine};
    RecyclingList* list = nullptr;
    int made = 0;

    ListScreen() {
        PlainRows* rows = nullptr;
        Scene::Open("test", [&](Scene& scene) {
            list = &ui::List(ui::Screen(scene, "Screen"), "List");
            rows = &list->object().Add<PlainRows>();
        });
        engine.Step();
        // The counter is attached before the list gets its source, so that `made` includes the
        // very first cells.
        list->cellInstantiated.Add([this](RecyclingList&, ListCell&) { ++made; });
        list->SetSource(rows);
        list->ReloadData();
        engine.Step();
    }
    // Returns the scroll position after the given number of steps. Comparing two calls shows
    // whether the list moved in between.
    float AfterFrames(int frames) {
        for (int i = 0; i < frames; ++i)
            engine.Step();
        return list->ScrollPosition();
    }
};

}

TEST_CASE("a button can't be clicked while the button's canvas is disabled or covered") {
    Engine engine;
    Canvas* layer = nullptr;
    Button* button = nullptr;
    Scene::Open("test", [&](Scene& scene) {
        // The button gets a canvas of its own below the screen's canvas, so the test can disable
        // or reorder this layer without touching the rest of the screen.
        layer = &ui::Area(ui::Screen(scene, "Screen"), "Layer").object().Add<Canvas>();
        button = &ui::PushButton(*layer, "Button", "OK");
    });
    engine.Step();
    int clicks = 0;
    button->clicked.Add([&] { ++clicks; });
    Fingers fingers(engine);
    layer->SetEnabled(false);
    fingers.Click(*button);
    CHECK(clicks == 0);
    layer->SetEnabled(true);
    fingers.Click(*button);
    CHECK(clicks == 1);
    // Without a sorting order of its own, the canvas lies below controls that are added after it.
    ui::Fill(*layer->object().Parent(), "Cover", Color(1));
    engine.Step();
    fingers.Click(*button);
    CHECK(clicks == 1);
    // With a sorting order of 1 the layer rises above the cover, and the button can be reached
    // again.
    layer->sortingOrder = 1;
    fingers.Click(*button);
    CHECK(clicks == 2);
}

TEST_CASE("a button shows a new tint even if the button's state stays the same") {
    Engine engine;
    Button* button = nullptr;
    Scene::Open("test",
                [&](Scene& scene) { button = &ui::PushButton(ui::Screen(scene, "Screen"), "Button", "OK"); });
    engine.Step();
    for (const Color& tint : {Color(0.5f), Color(1)}) {
        // Every state gets the same tint, so the check doesn't depend on the state the button is
        // in. No state change occurs that could refresh the tint by itself.
        button->tints.fill(tint);
        for (int frames = 0; frames < 10; ++frames)
            engine.Step();
        // The comparison is exact: after ten frames the tint must have arrived, not just be close.
        CHECK(button->target->Tint() == tint);
    }
}

TEST_CASE("a disabled drag handler passes drags to the parent object") {
    Engine engine;
    Dragged *outer = nullptr, *inner = nullptr;
    Scene::Open("test", [&](Scene& scene) {
        outer = &ui::Fill(ui::Screen(scene, "Screen"), "Outer", {}).object().Add<Dragged>();
        // Inner fills the whole of Outer, so the finger is over both, and only the disabled
        // handler makes the drag go to Outer.
        inner = &ui::Fill(*outer, "Inner", {}).object().Add<Dragged>();
    });
    engine.Step();
    inner->SetEnabled(false);
    // 100 pixels in 5 steps are 20 pixels per step.
    Fingers(engine).Drag({300, 300}, {400, 300}, 5);
    CHECK(inner->moves == 0);
    CHECK(outer->moves > 0);
    // The finger moved by 20 pixels in each step of 1/60 s.
    CHECK(outer->last.x / PointerEvent::endSeconds == doctest::Approx(20 * 60));
    CHECK(outer->last.y == 0);
}

TEST_CASE("a text field reports when typing begins and ends, and keeps the caret visible") {
    Engine engine;
    TextInput* field = nullptr;
    Scene::Open("test", [&](Scene& scene) { field = &ui::Field(ui::Screen(scene, "Screen"), "Field", ""); });
    engine.Step();
    std::string heard;
    field->begun.Add([&](const std::string&) { heard += "begun "; });
    field->finished.Add([&](const std::string& text) { heard += text; });
    Fingers fingers(engine);
    fingers.Click(*field);
    field->Type("いろはにほへとちりぬるをわかよたれそつねならむ");
    // The text is too long for the field, so the label shows only a part of it. That part must
    // include the characters typed last.
    CHECK(field->label->text.ends_with("ならむ"));
    // The caret stands directly behind the last visible character, and the next check makes sure
    // that this place is still inside the label.
    CHECK(field->caret->position.x == doctest::Approx(field->label->TextSize().x));
    CHECK(field->caret->position.x < field->label->rect().ActualSize().x);
    field->SetText("ハル");
    // Deactivating the object ends the typing, which reports the final text and gives up the
    // focus.
    field->object().SetActive(false);
    // The exact text also shows that neither Type nor SetText triggers `finished` on its own.
    CHECK(heard == "begun ハル");
    CHECK(TextInput::Focused() == nullptr);
}

TEST_CASE("nested layout groups fit their contents, also after the contents were hidden and shown again") {
    Engine engine;
    Rect *buttons = nullptr, *left = nullptr, *right = nullptr;
    ScrollView* view = nullptr;
    Scene::Open("test", [&](Scene& scene) {
        auto& screen = ui::Screen(scene, "Screen");
        auto& rows = ui::Column(screen, "Rows");
        auto& row = ui::Row(rows, "Buttons");
        buttons = Rect::Of(row.object());
        ui::PushButton(row, "Ok", "OK", ui::ButtonKind::Main, {300, 80});
        left = Rect::Of(ui::Column(row, "Left", {.grow = 1}).object());
        right = Rect::Of(ui::Fill(row, "Right", {}).object());
        // Right grows by the same factor as Left, so both get an equal share of the width that the
        // button leaves over.
        ui::Sized(*right, {-1, -1}, 1);
        view = &ui::Scroll(screen, "View");
        for (int i = 0; i < 30; ++i)
            ui::PushButton(*view->content, "Row", "OK", ui::ButtonKind::Plain, {300, 80});
    });
    engine.Step();
    CHECK(buttons->ActualSize() == glm::vec2(1920, 80));
    float before = left->ActualSize().x;
    CHECK(before == doctest::Approx(right->ActualSize().x));
    // While Left is hidden, the layout is computed without it. Showing it again must give exactly
    // the earlier width, with nothing left over from the hidden state.
    left->object().SetActive(false);
    engine.Step();
    left->object().SetActive(true);
    engine.Step();
    CHECK(left->ActualSize().x == before);
    // Thirty rows have only 29 gaps between them.
    CHECK(view->content->ActualSize() == glm::vec2(1920, 30 * 80 + 29 * theme.gap));
    // The view is 1080 high, and the content can scroll only by the part that doesn't fit into it.
    CHECK(view->MaxOffset().y == view->content->ActualSize().y - 1080);
}

TEST_CASE("the width of a text can be measured at any font size, even before the text is shown") {
    Engine engine;
    // The object belongs to no scene and the engine never steps, so the text is measured without
    // ever being drawn.
    SceneObject root("Root");
    Label& label = ui::Text(root, "Label", "あいう");
    for (float size : {1.0f, 30.0f, 300.0f}) {
        label.fontSize = size;
        // Each of these characters is as wide as the font size: three of them at size 30 measure
        // 90.
        CHECK(label.TextSize().x == doctest::Approx(3 * size));
    }
    // Characters are counted, not bytes: the text takes nine bytes in UTF-8.
    CHECK(label.CharacterCount() == 3);
}

TEST_CASE("ReloadData scrolls a list to the given position and reuses the list's cells") {
    ListScreen screen;
    RecyclingList& list = *screen.list;
    list.ReloadData(0.5f);
    float place = list.object().GetRequired<ScrollView>().content->position.y;
    CHECK(place == doctest::Approx(list.ScrollSize() / 2));
    list.ReloadData(0.5f);
    // The second reload must land on exactly the same place, so repeated reloads can't make the
    // list drift.
    CHECK(list.object().GetRequired<ScrollView>().content->position.y == place);
    bool there = false;
    // No duration is given, so the jump has to finish before JumpTo returns. The callback already
    // finds the cell of row 20, without any step in between.
    list.JumpTo(20, {.whenDone = [&] { there = list.GetCellViewAt(20); }});
    CHECK(there);
    // If a reload threw cells away and made new ones, `made` would exceed the number of cells that
    // the list holds now.
    CHECK(screen.made == int(list.object().Find("Content")->Children().size()));
}

TEST_CASE("a touch stops a list that is still scrolling after a swipe") {
    ListScreen screen;
    Fingers& fingers = screen.fingers;
    for (int i = 0; i < 6; ++i)
        fingers.Press({300, 600 - 40 * i});
    // The finger stays down without moving for 30 frames, so no speed is left from the swipe when
    // it is lifted.
    float rested = screen.AfterFrames(30);
    fingers.Move({300, 400}, false);
    CHECK(screen.AfterFrames(30) == doctest::Approx(rested));

    fingers.Drag({300, 600}, {300, 400});
    float thrown = screen.AfterFrames(2);
    // This proves that the list is still gliding. Without it, the checks below would also pass for
    // a list that had never moved.
    CHECK(screen.AfterFrames(2) > thrown);
    fingers.Press({300, 300});
    float held = screen.AfterFrames(1);
    // The finger is still down here, and the position must be exactly the same, not just nearly.
    CHECK(screen.AfterFrames(5) == held);
}

TEST_CASE("a swipe scrolls a list equally far at any frame rate") {
    // Engine steps per second, and engine steps from one touch event to the next.
    const std::pair<int, int> rates[] = {{120, 1}, {60, 1}, {60, 2}, {30, 1}};
    for (double rest : {0.0, 0.5}) {
        CAPTURE(rest);
        std::vector<float> thrown;
        for (const auto& [rate, every] : rates) {
            // Each rate gets a new engine and list, so no leftover movement affects the next
            // measurement.
            ListScreen screen;
            // The finger rests for a while, and then moves by 220 pixels until it is lifted.
            const double lifted = rest + 0.11;
            bool isDown = true;
            for (int step = 0; isDown; ++step) {
                const double now = double(step) / rate;
                if (step % every == 0) {
                    // The lift is noticed only at the next touch event. Without a rest, at 30
                    // steps per second, the finger is down at 0.1 s after 200 pixels and up at
                    // 0.133 s.
                    isDown = now < lifted;
                    // The clamp ends the movement at the moment of lifting, so every rate gets the
                    // full 0.11 s * 2000 = 220 pixels, even when the lift is reported late.
                    const double moved = std::clamp(now - rest, 0.0, lifted - rest) * 2000;
                    Input::SetPointer({0, {300, 600 - moved}, isDown});
                }
                screen.engine.Step(1.0 / rate);
            }
            // Three seconds give the list time to run out, whatever the rate.
            for (int step = 0; step < 3 * rate; ++step)
                screen.engine.Step(1.0 / rate);
            // How far the list has scrolled beyond the finger's own movement.
            const float scale = designSize.y / float(GraphicsDevice::Size().y);
            // The finger moves in screen pixels, but the list scrolls in layout units, so the 220
            // pixels are converted before they are subtracted.
            thrown.push_back(screen.list->ScrollPosition() - 220 * scale);
        }
        CAPTURE(fmt::format("{}", fmt::join(thrown, " ")));
        const auto [least, most] = std::ranges::minmax(thrown);
        // Requires a real throw. Otherwise lists that barely glide could pass the comparison
        // below.
        CHECK(least > 300);
        // The rates may differ by less than 15 percent: if the shortest throw is 400, the longest
        // must stay below 460.
        CHECK(most < 1.15f * least);
    }
}

TEST_CASE("a list row can be tapped even if the finger slips a little, but not while the list is scrolling") {
    Engine engine({.size = {1920, 1080}});
    ScrollView* view = nullptr;
    int taps = 0;
    Scene::Open("test", [&](Scene& scene) {
        view = &ui::Scroll(ui::Screen(scene, "Screen"), "View");
        for (int i = 0; i < 50; ++i)
            ui::PushButton(*view->content, "Row", "OK", ui::ButtonKind::Plain, {900, 200}).clicked.Add([&] {
                ++taps;
            });
    });
    engine.Step();
    Fingers fingers(engine);
    // Presses, slips by the given number of pixels, lifts, and returns the clicks since the last
    // call. Resetting the count keeps the taps independent of each other.
    const auto tap = [&](float slip) {
        fingers.Press({400, 500});
        fingers.Press({400, 500 + slip});
        fingers.Move({400, 500 + slip}, false);
        return std::exchange(taps, 0);
    };
    // The limit for a slip lies between these two cases: 20 pixels are still a tap, while 35
    // pixels are already a drag.
    CHECK(tap(20) == 1);
    CHECK(tap(-35) == 0);
    // The slip of 35 pixels scrolled the list, so it gets 120 steps to settle before the swipe.
    for (int i = 0; i < 120; ++i)
        engine.Step();
    fingers.Drag({400, 900}, {400, 500});
    // A touch on the moving list only stops the list. The next tap at the same place presses a row
    // again.
    CHECK(tap(0) == 0);
    const float stopped = view->Offset().y;
    engine.Step();
    CHECK(view->Offset().y == stopped);
    CHECK(tap(0) == 1);
}

TEST_CASE("a button also reacts to a touch just beside the button, unless the touch hits another control") {
    // The empty handler is enough: having it makes its object a receiver of touches.
    struct Pad final : Behaviour, PointerDownHandler {
        void OnPointerDown(const PointerEvent&) override {}
    };
    Engine engine({.size = {1920, 1080}});
    Image *page = nullptr, *other = nullptr;
    Button* button = nullptr;
    Scene::Open("test", [&](Scene& scene) {
        page = &ui::Fill(ui::Screen(scene, "Screen"), "Page", Color(1));
        button = &ui::PushButton(*page, "Button", "OK", ui::ButtonKind::Plain, {200, 60});
        // The button covers x from 400 to 600 and y from 400 to 460. A tap at x = 500 can
        // therefore miss it only above or below.
        Rect::Of(button->object())->AnchorAt({0, 1}, {0, 1}, {400, -400});
        other = &ui::Picture(*page, "Other", {200, 200});
        Rect::Of(other->object())->AnchorAt({0, 1}, {0, 1}, {400, -470});
    });
    int clicks = 0;
    button->clicked.Add([&] { ++clicks; });
    const auto tap = [&](glm::vec2 point, int id = 0) {
        // This step comes first so that changes made since the last tap, such as a new button or a
        // disabled handler, take effect before the finger goes down.
        engine.Step();
        for (bool pressed : {true, false}) {
            Input::SetPointer({id, point, pressed});
            engine.Step();
        }
        return std::exchange(clicks, 0);
    };
    // The button's lower edge is at y = 460, and the image `other` begins at y = 470. A tap in the gap
    // between them presses the button.
    CHECK(tap({500, 465}) == 1);
    // The button's upper edge is at y = 400. On this screen a finger may miss the button by up to 33 pixels,
    // but the mouse pointer must be on the button.
    CHECK(tap({500, 375}) == 1);
    // The point at 375 is 25 pixels above the button and within the limit, while 360 is 40 pixels
    // away.
    CHECK(tap({500, 360}) == 0);
    CHECK(tap({500, 375}, Pointer::mouse) == 0);
    // This point lies on `other`, which keeps the touch while it is hittable.
    CHECK(tap({500, 475}) == 0);
    // Once `other` is out of the way, the point is 15 pixels below the button and counts for it.
    other->hittable = false;
    CHECK(tap({500, 475}) == 1);
    // A touch just beside the button presses the button, unless the page behind the button handles touches.
    page->object().Add<Pad>();
    CHECK(tap({500, 375}) == 0);
    page->object().Get<Pad>()->SetEnabled(false);
    CHECK(tap({500, 375}) == 1);
    // A touch on a disabled button doesn't press the button beside it.
    auto& off = ui::PushButton(*page, "Off", "OK", ui::ButtonKind::Plain, {200, 60});
    // This button reaches from y = 335 to y = 395. The point at 390 lies on it, and also only 10
    // pixels above the first button.
    Rect::Of(off.object())->AnchorAt({0, 1}, {0, 1}, {400, -335});
    off.SetEnabled(false);
    CHECK(tap({500, 390}) == 0);
    // Unlike a disabled button, an inactive one no longer takes the touch, so the neighbour gets
    // it.
    off.object().SetActive(false);
    CHECK(tap({500, 390}) == 1);
    // A window's mask covers the whole screen and keeps all touches from the button.
    Scene::Open("window", [&](Scene& scene) { ui::Fill(ui::Screen(scene, "Screen", 1), "Mask", {}); });
    CHECK(tap({500, 390}) == 0);
}

TEST_CASE("a finger that holds a stick also moves a later stick at that place, but presses no button there") {
    struct Stick final : Behaviour, PointerDownHandler, DragHandler {
        // Set directly after the stick is added and before the next step, so it is valid when the
        // first press arrives.
        int* presses = nullptr;
        void OnPointerDown(const PointerEvent&) override { ++*presses; }
        void OnDrag(const PointerEvent&) override {}
    };
    for (const bool beginsOnStick : {true, false}) {
        CAPTURE(beginsOnStick);
        Engine engine;
        Canvas* screen = nullptr;
        Scene::Open("test", [&](Scene& scene) { screen = &ui::Screen(scene, "Screen"); });
        Ref<SceneObject> shown;
        int presses = 0, clicks = 0;
        // Replaces the control at the place while the finger stays as it is. A press on the new
        // control can then come only from the finger that is already down.
        const auto show = [&](bool isStick) {
            if (shown) SceneObject::RemoveNow(shown.Get());
            if (isStick) {
                shown = &ui::Fill(*screen, "Stick", Color(1)).object();
                shown->Add<Stick>().presses = &presses;
            } else {
                auto& button = ui::PushButton(*screen, "Button", "OK", ui::ButtonKind::Plain, {1000, 700});
                button.clicked.Add([&] { ++clicks; });
                shown = &button.object();
            }
            engine.Step();
            engine.Step();
        };
        const glm::vec2 place(640, 360);
        Fingers fingers(engine);
        show(beginsOnStick);
        fingers.Press(place);
        fingers.Press(place + glm::vec2(60, 0));
        // The second round shows that the finger still moves sticks after a button has taken their
        // place in between.
        for (int time = 0; time < 2; ++time) {
            // Forgets the earlier sticks, so the check counts only the press on the newest one.
            presses = 0;
            show(false);
            show(true);
            CHECK(presses == (beginsOnStick ? 1 : 0));
        }
        // The finger is lifted over a button that appeared under it, which must not count as a
        // click.
        show(false);
        fingers.Move(place, false);
        CHECK(clicks == 0);
    }
}

TEST_CASE("a list's lowest row also reacts to a touch just below the list, unless the list is scrolling") {
    Engine engine({.size = {1920, 1080}});
    ScrollView* view = nullptr;
    int pressed = -1;
    // The list is 5 * 68 + 12 = 352 high. It shows rows 0 to 4 in full and only the upper 12 of
    // row 5.
    constexpr float height = 60, gap = 8, visible = 12;
    Scene::Open("test", [&](Scene& scene) {
        view = &ui::Scroll(ui::Screen(scene, "Screen"), "View");
        Rect::Of(view->object())->AnchorAt({0, 1}, {0, 1}, {100, -100}).size = {900,
                                                                                5 * (height + gap) + visible};
        view->content->object().GetRequired<LayoutGroup>().spacing = gap;
        for (int row = 0; row < 100; ++row)
            ui::PushButton(*view->content, "Row", "OK", ui::ButtonKind::Plain, {900, height})
                .clicked.Add([&pressed, row] { pressed = row; });
    });
    engine.Step();
    Fingers fingers(engine);
    // The list ends at y = 452, so this point at y = 462 is 10 pixels below it.
    const glm::vec2 below(400, 100 + 5 * (height + gap) + visible + 10);
    const auto tap = [&] {
        fingers.Click(below);
        return std::exchange(pressed, -1);
    };
    // The tap presses row 5, although only the upper edge of this row is visible.
    CHECK(tap() == 5);
    fingers.Drag({400, 400}, {400, 200});
    // A tap must not press a row of a moving list. Let the list slow down first: in a fast list, no row stays
    // under the finger long enough to be pressed, and the test would prove nothing.
    for (int i = 0; i < 30; ++i)
        engine.Step();
    REQUIRE(view->IsMoving());
    CHECK(tap() == -1);
    view->Stop();
    // The swipe moved the list onwards, so a later row than row 5 is now at the lower edge.
    CHECK(tap() > 5);
}

TEST_CASE("a UI image can be drawn with a colour gradient, or as half a ring") {
    // The screen has a tenth of the layout's size, so 10 layout units are one pixel.
    Engine engine({.pictures = true, .size = {192, 108}});
    Scene::Open("test", [](Scene& scene) {
        auto& screen = ui::Screen(scene, "Screen");
        ui::Fill(screen, "Back", {0, 0, 0, 1}).bottomColor = Color(1, 0, 0, 1);
        auto& ring = ui::Picture(screen, "Ring", {800, 800});
        ring.color = {0, 1, 0, 1};
        ring.radius = 400;
        // With a radius of 400 and a border of 100, the ring covers the pixels between 30 and 40
        // from its centre at (96, 54).
        ring.border = 100;
        ring.fill = FillKind::Clockwise;
        ring.fillAmount = 0.5f;
    });
    engine.Step();
    Pixels shown = GraphicsDevice::ReadScreen();
    // Near the lower edge the gradient from black to red is almost complete. The limit of 230
    // leaves room for the last few pixels.
    CHECK(shown.At(5, 105).r > 230);
    CHECK(shown.At(96 + 35, 54).g == 255);
    // At 20 pixels from the centre lies the hole. The last check looks at the left half of the
    // ring, which a clockwise fill of one half leaves empty.
    CHECK(shown.At(96 + 20, 54).g == 0);
    CHECK(shown.At(96 - 35, 54).g == 0);
}

TEST_CASE("text has enough contrast on every fill colour of the theme") {
    for (const Color& color : {theme.surface, theme.raised, theme.line, theme.action, theme.alert,
                               theme.accent, theme.chosen, theme.good, theme.warning}) {
        INFO(color.r, " ", color.g, " ", color.b);
        CHECK(Contrast(ui::TextColorOn(color), color) >= 4.5f);
    }
    CHECK(ui::TextColorOn(theme.action) == theme.textOnAction);
    CHECK(ui::TextColorOn(theme.alert) == theme.textOnAction);
    // White on black is the largest possible contrast, (1 + 0.05) / (0 + 0.05) = 21, which ties
    // Contrast to the usual scale.
    CHECK(Contrast(Color(1), {0, 0, 0, 1}) == doctest::Approx(21));
}

TEST_CASE("a label's background covers only the text, not the whole label") {
    Engine engine({.pictures = true, .size = {192, 108}});
    Label* label = nullptr;
    Scene::Open("test", [&](Scene& scene) {
        // The text is pure red, so its own pixels can't be mistaken for the blue background.
        label = &ui::Text(ui::Screen(scene, "Screen"), "Text", "", {.size = 300, .color = {1, 0, 0, 1}});
    });
    label->plate = {0, 0, 1, 1};
    // Returns three characters, for the left, the middle and the right of the screen: "X" where the label's
    // blue background is visible, and "-" elsewhere.
    const auto blue = [&] {
        engine.Step();
        const Pixels shown = GraphicsDevice::ReadScreen();
        std::string places;
        for (int x : {2, 96, 189})
            places += shown.At(x, 42).b > 200 ? "X" : "-";
        return places;
    };
    // An empty text must show no background at all, not even a thin strip at the left edge.
    CHECK(blue() == "---");
    // At size 300 the character is about 30 of the 192 pixels wide, so its background reaches only
    // one of the three places.
    label->text = "・";
    CHECK(blue() == "X--");
    label->horizontal = Align::Middle;
    CHECK(blue() == "-X-");
    label->horizontal = Align::End;
    CHECK(blue() == "--X");
}

TEST_CASE("a picture can be stretched, fitted or cropped to an area with a different aspect ratio") {
    Engine engine({.pictures = true, .size = {192, 108}});
    // A green square with a red border.
    Pixels pixels{.size = {100, 100}};
    for (int y = 0; y < 100; ++y)
        for (int x = 0; x < 100; ++x) {
            // The smallest distance to any side decides: column 9 is still border, and column 10
            // is green if the row is also far enough inside.
            bool red = std::min({x, y, 99 - x, 99 - y}) < 10;
            for (int channel : {red ? 255 : 0, red ? 0 : 255, 0, 255})
                pixels.bytes.push_back(uint8_t(channel));
        }
    Image* image = nullptr;
    Scene::Open("test",
                [&](Scene& scene) { image = &ui::Fill(ui::Screen(scene, "Screen"), "Picture", Color(1)); });
    image->sprite = {std::make_shared<Picture>(pixels)};
    // Stretch keeps the border at all edges. Whole scales the square to 108 by 108, which leaves
    // the left of the screen empty. Cover scales it to 192 by 192 and cuts 42 pixels off the top
    // and the bottom, so only the side borders remain.
    struct {
        PictureFit fit;
        // The expected colours in the middle of the left edge and of the upper edge.
        const char *left, *top;
        // The share of the picture that must stay visible when it is cropped. With 0.8 by 0.4 the
        // picture can grow to 240 by 240, which pushes the side borders off the screen. With 1 by
        // 0.4 the full width must remain, so the left edge stays red.
        glm::vec2 core = {1, 1};
    } cases[] = {{PictureFit::Stretch, "red", "red"},
                 {PictureFit::Whole, "nothing", "red"},
                 {PictureFit::Cover, "red", "green"},
                 {PictureFit::Cover, "green", "green", {0.8f, 0.4f}},
                 {PictureFit::Cover, "red", "green", {1, 0.4f}}};
    for (auto& [fit, left, top, core] : cases) {
        CAPTURE(int(fit));
        image->fit = fit;
        image->core = core;
        engine.Step();
        Pixels shown = GraphicsDevice::ReadScreen();
        auto at = [&](int x, int y) {
            // Returns a std::string so that the checks compare text and not the addresses of two
            // literals.
            return std::string(shown.At(x, y).r > 200 ? "red" : shown.At(x, y).g > 200 ? "green" : "nothing");
        };
        CHECK(at(2, 54) == left);
        CHECK(at(96, 2) == top);
    }
}

TEST_CASE("a looping list scrolls in the requested direction, even past the last row to the first row") {
    ListScreen screen;
    RecyclingList& list = *screen.list;
    list.loop = true;
    list.ReloadData();
    float travelled = 0;
    // Adds up the signed movement, because the final position alone can't tell in which direction
    // the list went.
    list.scrolled.Add([&](RecyclingList&, glm::vec2 moved, float) { travelled += moved.y; });
    auto jump = [&](int item, RecyclingList::Way way) {
        travelled = 0;
        list.JumpTo(item, {.seconds = 0.25f, .way = way});
        // Twenty frames are a third of a second, enough for the jump of 0.25 s.
        screen.AfterFrames(20);
        // One unit past the scroll position lies inside the top row instead of on its edge.
        // DataIndexOf turns the index in the loop back into a row from 0 to 199.
        CHECK(list.DataIndexOf(list.GetCellIndexAt(list.ScrollPosition() + 1)) == item);
        return int(std::round(travelled / (96 + list.spacing)));
    };
    using enum RecyclingList::Way;
    CHECK(jump(199, Closest) == -1);
    CHECK(jump(3, Closest) == 4);
    // From row 3 to row 1 is two rows up, but going down it takes 200 - 2 = 198 rows.
    CHECK(jump(1, Down) == 198);
    CHECK(jump(198, Up) == -3);
    // The targets are 78, 158 and 38. Each is 80 rows ahead, less than half of the loop, so the
    // closest way is always forwards, and two of the jumps pass the last row.
    for (int i = 0; i < 3; ++i)
        CHECK(jump((198 + 80 * (i + 1)) % 200, Closest) == 80);
}

TEST_CASE("a list's rows are as wide as the list, even after the list's width changes") {
    ListScreen screen;
    Rect& area = *Rect::Of(screen.list->object());
    // Makes the list narrower without reloading it, so the rows that already exist have to follow.
    area.Fill(0, 0, 300, 0);
    screen.AfterFrames(2);
    for (const auto& row : screen.list->VisibleCells())
        CHECK(Rect::Of(row->object())->ActualSize().x == area.ActualSize().x);
}
