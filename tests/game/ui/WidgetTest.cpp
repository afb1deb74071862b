/*
 * Tests reusable widgets by operating them like a player, with fingers or controller clicks, and
 * by calling their setters directly. The widgets come from authored templates or are built in
 * place, on a screen in a scene named "test". Many cases record what a widget's callback reports
 * and compare the whole record, which also reveals reports that are missing, doubled or out of
 * order. Widgets that load pictures or use the interface's camera run in a full Game, the others
 * in a bare Engine.
 */
#include "engine/ui/Build.h"
#include "game/core/UIManager.h"
#include "game/data/master/ItemRows.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/CustomToggle.h"
#include "game/ui/FilterCells.h"
#include "game/ui/ItemIcon.h"
#include "game/ui/NumInputValidator.h"
#include "tests/support/Game.h"

using namespace solvane;

namespace {

// The component may be on a child of the template's root. The result is dereferenced unchecked, so
// the template must contain a T.
template <class T> T& Made(const char* key, SceneObject& parent) {
    return *AuthoredTemplate::Find(key)->Instantiate(parent).GetInChildren<T>();
}

// The members are built in this order because the fingers and the buttons need a running engine.
// The callback keeps a pointer to this object, so it must stay where it was created.
struct Counter {
    Engine engine;
    Fingers fingers{engine};
    CountChangeButtons& buttons = Made<CountChangeButtons>(
        "UI/Common/CountChangeButtons", ui::Screen(Scene::Open("test", nullptr), "Screen").object());
    std::vector<int> values;

    Counter() {
        engine.Step();
        buttons.SetOnChangeValue([this](int value) { values.push_back(value); });
    }
    // `down` is the finger's distance from the button's upper edge, as a fraction of the button's height.
    void Hold(const Ref<CustomButton>& button, int frames, float down = 0.5f) {
        const Rect& rect = *Rect::Of(button->object());
        // The third coordinate is 1 so that the matrix also applies its translation.
        const glm::vec2 point = rect.ToScreen() * glm::vec3(rect.ActualSize() * glm::vec2(0.5f, down), 1);
        for (int i = 0; i < frames; ++i)
            fingers.Press(point);
        // Lifting the finger needs a step of its own before the button notices it, otherwise the
        // next hold would continue this one.
        fingers.Move(point, false);
        engine.Step();
    }
};

}

TEST_CASE("the player can't raise a quantity above the maximum or lower the quantity below the minimum") {
    Counter counter;
    auto& buttons = counter.buttons;
    // The arguments are the value, the minimum and the maximum.
    buttons.Initialize(5, 1, 99);
    buttons.SetValue(150);
    CHECK(buttons.GetValue() == 99);
    CHECK_FALSE(buttons._addButton->interactable);
    CHECK(buttons._subButton->interactable);
    buttons.SetValue(0);
    CHECK(buttons.GetValue() == 1);
    CHECK_FALSE(buttons._minButton->interactable);
    // The third argument limits what the maximum button chooses: it sets 20, although the range
    // goes up to 99.
    buttons.SetMinMax(1, 99, 20);
    counter.fingers.Click(*buttons._maxButton);
    CHECK(buttons.GetValue() == 20);
    // If the player can't pay for an exchange, the quantity can only be lowered. In an exchange, `_minButton`
    // lowers the quantity by 10 instead of setting it to the minimum.
    auto change = std::make_shared<PurchasedChange>();
    buttons.SetPurchasedChange(change);
    // A negative amount left after the exchange means that the player can't pay.
    change->afterRequiredNum = -1;
    buttons.SetValue(15);
    CHECK_FALSE(buttons._addButton->interactable);
    counter.engine.Step();
    // 15 - 10 = 5, whereas a jump to the minimum would give 1.
    counter.fingers.Click(*buttons._minButton);
    CHECK(buttons.GetValue() == 5);
}

TEST_CASE("a tap changes a quantity by one step, and a held button keeps changing the quantity") {
    Counter counter;
    counter.buttons.Initialize(1, 1, 4);
    // Only the changes made by the finger are of interest, so anything reported during the setup
    // is dropped.
    counter.values.clear();
    counter.Hold(counter.buttons._addButton, 5);
    CHECK(counter.values == std::vector{2});
    counter.values.clear();
    // The value goes from 2 to the maximum of 4 and stops there, without reporting 4 again.
    counter.Hold(counter.buttons._addButton, 50);
    CHECK(counter.values == std::vector{3, 4});
    counter.buttons.Initialize(1, 1, 99);
    counter.values.clear();
    // A hold of 60 frames makes three steps and one of 25 frames only one, so there is a pause
    // before the steps repeat.
    counter.Hold(counter.buttons._addButton, 60);
    CHECK(counter.values == std::vector{2, 3, 4});
    // A short hold makes one step, and lifting the finger makes none.
    counter.Hold(counter.buttons._addButton, 25);
    CHECK(counter.buttons.GetValue() == 5);
    // A finger that narrowly misses the button counts as well.
    counter.Hold(counter.buttons._addButton, 60, 1.1f);
    CHECK(counter.buttons.GetValue() == 8);
    counter.buttons.Initialize(4, 1, 4);
    // The add button is disabled at the limit, which must not block the subtract button.
    counter.Hold(counter.buttons._subButton, 3);
    CHECK(counter.buttons.GetValue() == 3);
}

TEST_CASE("a quantity button doesn't react while something covers it") {
    Counter counter;
    counter.buttons.Initialize(1, 1, 9);
    // The cover is on a separate screen in the same scene, and the finger still presses at the
    // button's position.
    ui::Fill(ui::Screen(*Scene::FindOpen("test"), "Above", 5), "Cover", Color(1));
    counter.engine.Step();
    counter.Hold(counter.buttons._addButton, 60);
    CHECK(counter.buttons.GetValue() == 1);
}

TEST_CASE("a group's selected toggle can be switched off only if the group allows an empty selection") {
    Engine engine;
    SceneObject& screen = ui::Screen(Scene::Open("test", nullptr), "Screen").object();
    auto& toggle = Made<CustomToggle>("UI/Common/Toggle", screen);
    auto& group = screen.Add<ToggleGroup>();
    engine.Step();
    auto click = [&] {
        toggle.OnControllerClick();
        return toggle.IsOn();
    };
    CHECK(click());
    CHECK_FALSE(click());
    // Without a group, the toggle just switched on and off freely. In the group, the second click
    // must leave it on.
    toggle.group = &group;
    CHECK(click());
    CHECK(click());
    group.allowNone = true;
    CHECK_FALSE(click());
}

TEST_CASE("a row of filter toggles can be reused to show a different group of filter options") {
    Engine engine;
    Fingers fingers(engine);
    auto& screen = ui::Screen(Scene::Open("test", nullptr), "Screen").object();
    auto& cell = Made<FilterCellView>("UI/Common/FilterCell", screen);
    std::string told;
    cell.Initialize(
        [&](bool on, int group, int toggle) { told += fmt::format("{}{}{} ", on, group, toggle); });
    FilterCellView::CellData group;
    group.cellSize = 300;
    for (int i = 0; i < 8; ++i)
        group.toggleDatas.push_back({._index = i + 5, ._isOn = true});
    // The cell first shows eight toggles and then five, as when a list reuses its rows. Neither
    // call may report a change, although the third toggle goes from on to off.
    cell.SetData(group, 0, false);
    group.filterIndex = 2;
    group.toggleDatas.resize(5);
    group.toggleDatas[2]._isOn = false;
    cell.SetData(group, 0, false);
    engine.Step();
    CHECK(told.empty());
    auto toggles = screen.GetAllInChildren<ToggleItem>();
    REQUIRE(toggles.size() == 5);
    // The three surplus toggles are kept but inactive, so they are found only if inactive objects
    // are included.
    CHECK(screen.GetAllInChildren<ToggleItem>(true).size() == 8);
    fingers.Click(toggles[2]->object());
    cell.OnControllerClick(0);
    // The reports contain the toggle's `_index` and not its place in the row: the third toggle has
    // index 7 and is switched on, the first has 5 and is switched off.
    CHECK(told == "true27 false25 ");
}

TEST_CASE("labels in a group share the largest font size at which all labels fit") {
    Engine engine;
    SceneObject& screen = ui::Screen(Scene::Open("test", nullptr), "Screen").object();
    std::vector<Ref<Label>> labels;
    for (const char* text : {"ああ", "ああああ", "いいいい"}) {
        auto& label = ui::Text<CustomRichText>(screen, text, text);
        Rect::Of(label.object())->AnchorAt({0, 0}, {0, 0}, {0, 0}).size = {80, 100};
        labels.push_back(&label);
    }
    // Full-width letters are as wide as the font size, so four of them fit into a width of 80 at
    // size 20. The short label could have 40 but must take the size of the others.
    RichTextUtility::FitsAllFontSize(labels, 1, 40);
    for (auto& label : labels)
        CHECK(label->fontSize == doctest::Approx(20));
    RichTextUtility::FitsAllFontSize(labels, 1, 12);
    CHECK(labels[0]->fontSize == 12);
    labels[1]->text = "";
    // An empty text has no size that could be fitted, which is reported as 0.
    CHECK(RichTextExtension::FitFontSize(*labels[1], 1, 40) == 0);

    auto& one = dynamic_cast<CustomRichText&>(*labels[0]);
    one.minSize = 10;
    one.maxSize = 30;
    // One letter would fit at 80 but is limited to maxSize. Eight letters need 80 / 8 = 10, which
    // is just minSize.
    one.SetFitText("あ");
    CHECK(one.fontSize == 30);
    one.SetFitText("ああああああああ");
    CHECK(one.fontSize == 10);
}

TEST_CASE("a number field accepts digits, converts full-width digits, and ignores all other characters") {
    Engine engine;
    auto& field = ui::Field(ui::Screen(Scene::Open("test", nullptr), "Screen"), "Field", "");
    field.object().Add<NumInputValidator>()._inputField = &field;
    engine.Step();
    field.OnSubmit();
    // The full-width 1 and 2 become plain digits. The letter, the minus sign, the full-width point
    // and the space are dropped.
    field.Type("１a２-． 3");
    CHECK(field.Text() == "123");
}

TEST_CASE("an item icon shows the item that was requested most recently") {
    Game game({.pictures = true});
    REQUIRE(game.Until([] { return UIManager::instance() && UIManager::instance()->uiCamera(); }));
    SceneObject& screen = ui::Screen(Scene::Open("test", nullptr), "Screen").object();
    auto& icon = Made<ItemIcon>("UI/Common/ItemIcon", screen);
    game.StepFrames(1);
    auto shown = [&] {
        // The frames give a picture time to load, and also give an outdated one time to appear
        // wrongly. A disabled thumbnail counts as no picture.
        game.StepFrames(20);
        return icon._thumbnail->Enabled() ? icon._thumbnail->sprite.picture : nullptr;
    };
    icon.SetData(1001, ItemType::Piece, 1, false);
    auto piece = shown();
    REQUIRE(piece);
    CHECK_FALSE(icon._loading->Enabled());
    // A style that was replaced while it loaded must not show its picture.
    icon.SetData(2001, ItemType::Style, 1, false);
    icon.SetThumbnail(piece);
    CHECK(shown() == piece);
    icon.SetNoneData(false);
    CHECK_FALSE(shown());
    // The same item is requested as at the beginning. It must be shown again after the icon was
    // emptied.
    icon.SetData(1001, ItemType::Piece, 1, false);
    CHECK(shown());

    // Whether the number appears depends on the type: a style needs at least 2, equipment and
    // currency show even 1, a title shows none, and a count of 0 is hidden for a piece.
    struct {
        ItemType type;
        int count;
        bool shown;
    } counts[] = {{ItemType::Style, 1, false}, {ItemType::Style, 2, true},  {ItemType::Equip, 1, true},
                  {ItemType::Title, 5, false}, {ItemType::Piece, 0, false}, {ItemType::Currency, 1, true}};
    for (auto& [type, count, visible] : counts) {
        icon.SetCount(type, count, true);
        CHECK(icon.itemNum->Find("Back")->ActiveSelf() == visible);
    }
    icon.SetCount(ItemType::Currency, 1234, true);
    CHECK(icon._count_label->text == "1,234");
}

TEST_CASE("a tab bar reports the selected tab, and starts without badges") {
    Game game;
    REQUIRE(game.Until([] { return UIManager::instance() && UIManager::instance()->uiCamera(); }));
    SceneObject& screen = ui::Screen(Scene::Open("test", nullptr), "Screen", 900).object();
    auto& bar = Made<CommonTabBar>("UI/Common/TabBar", screen);
    std::vector<int> chosen;
    bar.SetCallback([&](int index) { chosen.push_back(index); });
    // There are more texts than the bar has tabs. The fifth is ignored, and asking for its cell
    // gives null.
    bar.SetTextList({"あ", "い", "う", "え", "お"});
    bar.Select(0);
    game.StepFrames(2);
    CHECK_FALSE(bar.GetTabCell(0)->GetButton()->_badges[0]->object().ActiveSelf());
    game.fingers.Click(*bar.GetTabCell(2)->GetButton());
    game.StepFrames(2);
    // Clicking the tab that is already selected must not report it again. The 0 in the result
    // comes from Select, which reports just like a click.
    game.fingers.Click(*bar.GetTabCell(2)->GetButton());
    CHECK(chosen == std::vector{0, 2});
    CHECK(bar.GetTabCell(2)->_on->ActiveSelf());
    CHECK_FALSE(bar.GetTabCell(0)->_on->ActiveSelf());
    CHECK_FALSE(bar.GetTabCell(4));
}
