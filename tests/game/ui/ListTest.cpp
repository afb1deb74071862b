/*
 * Checks scrolling lists that reuse a small number of cells: which item a cell shows, which item
 * has the focus, how many columns a grid gets, and what stays visible when the list shrinks.
 * `ListScreen` builds an engine, a list and a view, and records clicks and focus changes. Items
 * carry their own index as content, so a cell can be compared with the item it should show.
 * Scrolling and resizing take effect while the engine steps, so frames are run before the cells
 * are read.
 */
#include "engine/ui/Build.h"
#include "game/ui/ChoiceScrollView.h"
#include "game/ui/ItemList.h"
#include "tests/support/Fingers.h"

using namespace solvane;

namespace {

struct Entry : CustomScrollItemData {
    explicit Entry(int number) : number(number) {}
    int number;
};

// Keeps what the list told the cell last. A `shown` of -1 means that the cell hasn't been given an
// item yet.
struct Row : CustomScrollViewCell {
    int shown = -1;
    bool focused = false;
    void UpdateData(const CustomScrollItem& item) override { shown = static_cast<Entry&>(*item).number; }
    void ChangeFocusCellEvent(bool on) override { focused = on; }
};

// `View` is the class under test. `engine` is declared first because `fingers` is built from it.
// The callbacks given to the view capture `this`, so a `ListScreen` must stay where it was
// created.
template <class View = CustomScrollView> struct ListScreen {
    Engine engine;
    Fingers fingers{engine};
    CustomScrollView* view = nullptr;
    std::vector<int> clicked;
    int focusChanges = 0;

    ListScreen() {
        Scene::Open("test", [&](Scene& scene) {
            auto& list = ui::List(ui::Screen(scene, "Screen"), "List");
            view = &list.object().Add<View>();
            view->scroller = &list;
            view->_cellTemplate = {"Row", [](SceneObject& root) {
                                       root.Add<Rect>().size = {600, 100};
                                       root.Add<Image>();
                                       root.Add<Row>()._cell_button = &root.Add<CustomButton>();
                                   }};
        });
        engine.Step();
        view->InitScrollView([this] { ++focusChanges; });
    }
    // Replaces the items by the numbers 0 to `count` - 1, then lets two frames pass so that the
    // list can fill its cells.
    void Show(int count, int focus = 0) {
        CustomScrollView::Items items;
        for (int i = 0; i < count; ++i)
            items.push_back(std::make_shared<Entry>(i));
        view->UpdateScrollView(std::move(items), [this](int index) { clicked.push_back(index); }, focus);
        Frames(2);
    }
    void Frames(int count) {
        for (int i = 0; i < count; ++i)
            engine.Step();
    }
    Row& Shown(int index) { return dynamic_cast<Row&>(*view->GetCellView(index)); }
};

struct NumberCell : ItemCell<int> {
    int shown = -1;
    void Show(const int& number) override { shown = number; }
};

}

TEST_CASE("a list has cells only for the items in view, and reports a clicked item once") {
    ListScreen<> screen;
    screen.Show(5000, 4999);
    screen.Show(5000);
    CHECK(screen.view->scroller->object().Find("Content")->Children().size() < 30);
    screen.fingers.Click(*screen.Shown(3)._cell_button);
    int rested = 0;
    // The valid indices are 0 to 4999. The jump to 5000 must neither call its callback, which
    // would add 100, nor stop the first jump, whose callback must run exactly once.
    screen.view->JumpScrollView(4000, [&] { ++rested; });
    screen.view->JumpScrollView(5000, [&] { rested += 100; });
    screen.Frames(30);
    CHECK(rested == 1);
    CHECK(screen.Shown(4002).shown == 4002);
    screen.fingers.Click(*screen.Shown(4002)._cell_button);
    CHECK(screen.clicked == std::vector{3, 4002});
}

TEST_CASE("scrolling a CustomScrollView moves the focus to another item, and reports the new focus once") {
    ListScreen<> screen;
    screen.Show(50);
    CHECK(screen.Shown(0).focused);
    screen.focusChanges = 0;
    screen.view->scroller->SetScrollPosition(30);
    screen.Frames(1);
    CHECK(screen.focusChanges == 0);
    screen.view->scroller->SetScrollPosition(150);
    screen.Frames(1);
    CHECK(screen.focusChanges == 1);
    CHECK(screen.Shown(1).focused);
    screen.view->UpdateFocusIndex(3);
    CHECK(screen.Shown(3).focused);
    CHECK_FALSE(screen.Shown(1).focused);
}

TEST_CASE(
    "a ChoiceScrollView moves the focus when the player clicks an item, but not when the list scrolls") {
    ListScreen<ChoiceScrollView> screen;
    screen.Show(50);
    // A scroll position of 150 already moved the focus in the test above. Here the focus must stay
    // at item 0 even at 250.
    screen.view->scroller->SetScrollPosition(250);
    screen.Frames(1);
    CHECK(screen.view->GetFocusIndex() == 0);
    screen.fingers.Click(*screen.Shown(4)._cell_button);
    CHECK(screen.clicked == std::vector{4});
    CHECK(screen.Shown(4).focused);
    CHECK_FALSE(screen.Shown(5).focused);
    // After scrolling, the cell of the focused item is reused for another item, which isn't focused.
    screen.view->scroller->SetScrollPosition(4000);
    screen.Frames(1);
    CHECK_FALSE(screen.Shown(41).focused);
    screen.view->scroller->SetScrollPosition(300);
    screen.Frames(1);
    CHECK(screen.Shown(4).focused);
}

TEST_CASE("a grid has as many columns as fit into its width, also after the width has changed") {
    Engine engine;
    ItemList<int>* grid = nullptr;
    Scene::Open("test", [&](Scene& scene) {
        auto& list = ui::List(ui::Screen(scene, "Screen"), "List");
        grid = &list.object().Add<ItemList<int>>();
        grid->_scroller = &list;
        grid->_cellTemplate = std::make_shared<Template>("Number", [](SceneObject& root) {
            root.Add<Rect>().size = {100, 100};
            root.Add<NumberCell>();
        });
        // This is the lower limit. With cells 100 wide and gaps of 10, three columns need 320,
        // four need 430 and five need 540, so the width 540 below is an exact fit and 435 is just
        // enough for four.
        grid->_columns = 3;
        grid->_columnSpacing = 10;
    });
    Rect& area = Rect::Of(grid->object())->AnchorAt({0, 1}, {0, 1}, {0, 0});
    // Column 2 of the screen matrix is its translation, which is the position of the cell.
    const auto placeOf = [&](int index) {
        auto& cell = dynamic_cast<NumberCell&>(*grid->CellAt(index));
        CHECK(cell.object().ActiveSelf());
        CHECK(cell.shown == index);
        return Rect::Of(cell.object())->ToScreen()[2];
    };
    std::vector<int> numbers(20);
    std::iota(numbers.begin(), numbers.end(), 0);
    area.size = {540, 600};
    grid->Set(numbers);
    grid->MoveCursor(7);
    // At a width of 250 there is room for only 2 columns, but the list never has fewer than `_columns`.
    for (auto [width, columns] : {std::pair(330, 3), {540, 5}, {435, 4}, {250, 3}}) {
        CAPTURE(width);
        area.size.x = float(width);
        engine.Step();
        engine.Step();
        // Cell number `columns` starts the second row, so it is straight below cell 0, and the
        // cell before it ends the first row. At a width of 435 these are cells 4 and 3.
        CHECK(placeOf(columns).x == placeOf(0).x);
        CHECK(placeOf(columns).y > placeOf(0).y);
        CHECK(placeOf(columns - 1).y == placeOf(0).y);
        CHECK(grid->CursorIndex() == 7);
    }
}

TEST_CASE("the selected row stays visible when the list's height shrinks") {
    ListScreen<ChoiceScrollView> screen;
    screen.Show(50);
    RecyclingList& list = *screen.view->scroller;
    auto& items = list.object().AddChild("Items").Add<ItemList<int>>();
    const auto height = [&](float cut) {
        Rect::Of(list.object())->Fill(0, 0, 0, cut);
        screen.Frames(2);
    };
    const auto is_seen = [&](int row) {
        return list.CellStart(row) >= list.ScrollPosition() &&
               list.CellEnd(row) <= list.ScrollPosition() + list.ViewSize() + 0.1f;
    };
    // Row 8 must stay in view when the list gets 500 lower. At position 3000 the row is already
    // out of view, and then the list must not jump back to it. The last two steps restore the
    // height and position for the next call.
    const auto check = [&](FunctionRef<void(int)> choose) {
        choose(8);
        CHECK(is_seen(8));
        height(500);
        CHECK(is_seen(8));
        height(0);
        list.SetScrollPosition(3000);
        height(500);
        CHECK(list.ScrollPosition() == 3000);
        height(0);
        list.SetScrollPosition(0);
    };
    check([&](int row) { screen.fingers.Click(*screen.Shown(row)._cell_button); });

    // The `ItemList` takes over the scroller only now, so the first check ran with the
    // `ChoiceScrollView` alone.
    items._scroller = &list;
    items._cellTemplate = std::make_shared<Template>("Number", [](SceneObject& root) {
        root.Add<Rect>().size = {600, 100};
        root.Add<NumberCell>();
    });
    std::vector<int> numbers(50);
    items.Set(numbers);
    check([&](int row) { items.MoveCursor(row); });
}
