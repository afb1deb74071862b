/*
 * Registers small widgets that other screens look up by address: the result item's icon, the
 * purses for money and gems, the recovery time, the slide bar and the sort and filter buttons.
 * Each builder sizes or styles its root, adds the game component and hands it pointers to the
 * labels and buttons it has to update. The texts set here are mostly starting values, such as "0"
 * or an empty string, that stand until the component writes its own.
 */
#include "content/ui/Widgets.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/ui/CounterWidgets.h"
#include "game/ui/CustomButton.h"
#include "game/ui/SlideBarItem.h"
#include "game/ui/SortFilterButtons.h"

using namespace solvane;

static const AuthoredTemplate resultItemIcon("UI/Common/ResultItemIcon", [](SceneObject& root) {
    auto& icon = root.Add<ResultItemIcon>();
    parts::IconLook(icon);
    auto& first = ui::Panel(root, "First", {76, 36});
    // Anchor and pivot are both the top left corner, so the offset lets the badge stick out of the
    // icon by 8 units to the left and at the top.
    Rect::Of(first.object())->AnchorAt({0, 1}, {0, 1}, {-8, 8});
    first.color = theme.alert;
    first.radius = 18;
    first.hittable = false;
    icon._first = &ui::Text(first, "Text", "初回",
                            {.size = theme.small, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    // The line hangs below the icon: its top is 4 under the bottom edge and it is 36 high. Whoever
    // lays out these icons must leave 40 units free beneath them.
    auto& count = ui::Area(root, "CountLine").AnchorAt({0.5f, 0}, {0.5f, 1}, {0, -4});
    count.size = {160, 36};
    icon._count = &ui::Text(count, "Count", "", {.size = theme.small, .horizontal = Align::Middle});
    // The badge and the count line are switched off as whole objects, while _first and _count
    // point at the texts inside. Setting a text is not enough to show it; its container must be
    // activated too.
    first.object().SetActive(false);
    count.object().SetActive(false);
});

namespace {

// A coin or a gem, and how many the player has.
CustomRichText& Purse(LayoutGroup& row, std::string name, const SpriteLook& look) {
    auto& plate = ui::Panel(row, std::move(name), {300, 64});
    plate.color = theme.raised;
    plate.radius = 32;
    plate.shadow.a = 0;
    auto& inner = ui::Row(plate, "Row", {.spacing = 12, .padding = {12, 0}});
    ui::Picture(inner, "Icon", {44, 44}, Paint(look));
    auto& count =
        ui::Text<CustomRichText>(inner, "Count", "0", {.weight = FontWeight::Bold, .horizontal = Align::End});
    // The count takes what the plate has left, 300 - 24 of padding - 44 for the icon - 12 of
    // spacing = 220, and is aligned to the end, so digits are added towards the icon.
    ui::Sized(count, {-1, 64}, 1);
    return count;
}

}

static const AuthoredTemplate moneyAndGems("UI/Common/MoneyAndGemInfo", [](SceneObject& root) {
    // The width is the sum of the row: two purses of 300, the button of 64 and two gaps of 16 make
    // 696.
    parts::SizedRoot(root, {696, 64});
    auto& info = root.Add<MoneyAndGemInfo>();
    auto& row = ui::Row(root, "Row", {.spacing = 16});
    info._moneyLabel =
        &Purse(row, "Money", {.color = "#D9A441", .text = "金", .width = 64, .height = 64, .radius = 32});
    info._gemLabel =
        &Purse(row, "Gems", {.color = "#3D6FC7", .text = "◆", .width = 64, .height = 64, .radius = 32});
    info._gemButton = &ui::PushButton<CustomButton>(row, "Buy", "＋", ui::ButtonKind::Main, {64, 64});
});

static const AuthoredTemplate recoverTime("UI/Common/RecoverTime", [](SceneObject& root) {
    parts::SizedRoot(root, {420, 48});
    auto& time = root.Add<RecoverTimeUI>();
    time.canvas_group = &root.Add<CanvasGroup>();
    time.label = &ui::Text<CustomRichText>(root, "Time", "", {.size = theme.small, .color = theme.faint});
});

static const AuthoredTemplate slideBar("UI/Common/SlideBar", [](SceneObject& root) {
    parts::SizedRoot(root, {760, 72});
    auto& bar = root.Add<SlideBarItem>();
    auto& row = ui::Row(root, "Row", {.spacing = 28});
    bar.speakerIcon =
        &ui::Picture(row, "Speaker", {56, 56},
                     Paint({.color = "#3A4663", .text = "×", .width = 64, .height = 64, .radius = 32}));
    bar.slider = &ui::Slide(row, "Slider", 0, 1, 560);
    bar.parameterLabel =
        &ui::Text<CustomRichText>(row, "Level", "0", {.weight = FontWeight::Bold, .horizontal = Align::End});
    // A fixed width keeps the slider from moving when the number gains a digit. The row needs 56 +
    // 28 + 560 + 28 + 60 = 732 of the 760 units.
    ui::Sized(*bar.parameterLabel, {60, 56});
});

static const AuthoredTemplate sortFilter("UI/Common/SortFilterButtons", [](SceneObject& root) {
    parts::SizedRoot(root, {700, 76});
    auto& buttons = root.Add<SortFilterButtons>();
    // The buttons and gaps take 260 + 12 + 320 + 12 + 76 = 680 of the 700 units; aligned to the
    // end, they leave the spare 20 at the start.
    auto& row = ui::Row(root, "Row", {.spacing = 12, .along = Align::End});
    auto button = [&](const char* name, float width, const SpriteLook& look) {
        auto& image = ui::Picture(row, name, {width, 76}, Paint(look));
        return &image.object().Add<CustomButton>();
    };
    // A long label shrinks from the body size instead of wrapping. The insets leave it 220 by 68
    // on the filter button and 280 by 68 on the sort button.
    auto text = [](CustomButton& on) {
        auto& label = ui::Text<CustomRichText>(on, "Label", "",
                                               {.weight = FontWeight::Bold, .horizontal = Align::Middle});
        label.wrap = false;
        label.autoSize = true;
        label.maxSize = theme.body;
        Rect::Of(label.object())->Fill(20, 4, 20, 4);
        return &label;
    };
    const SpriteLook plain = {.color = "#28324A", .width = 96, .height = 76, .radius = 18};
    buttons._filterButton = button("Filter", 260, plain);
    buttons._sortButton = button("Sort", 320, plain);
    buttons._sortAscAndDesButton = button("Order", 76, plain);
    buttons._filterButtonLabel = text(*buttons._filterButton);
    buttons._sortButtonLabel = text(*buttons._sortButton);
    buttons._filterOffColor = theme.text;
    buttons._filterOnColor = theme.textOnLight;
});
