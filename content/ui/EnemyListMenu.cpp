/*
 * Builds the enemy list menu, the cell for one enemy in that list, and the two pop-ups about
 * making enemies reappear. The scene refers to the cell by its template name, and its list creates
 * cells from that template as entries need them. Builders only lay out parts and store pointers;
 * countdowns, counts and button captions are left empty for the components, and fixed phrases come
 * from the "FieldSystem" table.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/field/EnemyListMenuScene.h"
#include "game/ui/SmallIcons.h"

using namespace solvane;

static const AuthoredTemplate enemyCell("EnemyListMenu/Cell", [](SceneObject& root) {
    parts::SizedRoot(root, {1700, 148});
    auto& cell = root.Add<MainEnemyListMenuScrollCellView>();
    parts::Shape(root, "Back", theme.raised, theme.radius);
    auto& row = ui::Row(root, "Row", {.spacing = 32, .padding = {28, 10}});
    auto& face = ui::Area(row, "Face");
    ui::Sized(face, {124, 124});
    auto& icon = AuthoredTemplate::Find("UI/Common/EnemyIcon")->Instantiate(face.object());
    Rect::Of(icon)->Fill();
    cell._enemyIcon = &icon.GetRequired<EnemyIcon>();
    cell._namedMark = &parts::Sign(face, "#E5566D", "強", 44);
    // Centres the mark near the face's top right corner, 10 inwards on both axes. With a size of
    // 44 it reaches 22 from its centre, so it sticks out 12 beyond the face.
    Rect::Of(cell._namedMark->object())->AnchorAt({1, 1}, {0.5f, 0.5f}, {-10, -10});
    cell._fieldNameLabel =
        &parts::Line(row, "Field", 56, {.size = theme.heading, .weight = FontWeight::Bold});
    auto& state = ui::Row(row, "State", {.spacing = 20, .along = Align::End});
    ui::Sized(state, {440, 56});
    parts::Localised(ui::Text(state, "Head", "", {.color = theme.faint}), "FieldSystem", "REPOP_HEAD");
    cell._repopCountdownLabel =
        &ui::Text(state, "Time", "", {.size = theme.heading, .weight = FontWeight::Bold});
    auto& button = ui::PushButton<CustomButton>(row, "Go", "", ui::ButtonKind::Main, {320, 80});
    cell._button = &button;
    // Taken before the badge is added. The badge brings a second Label below the same button, and
    // this field must point to the caption.
    cell._button_label = button.object().GetInChildren<Label>();
    auto& badge = ui::Picture(button, "There", {120, 36});
    badge.color = theme.good;
    badge.radius = 18;
    // The badge straddles the button's top edge: its pivot is at half its height, so 18 of its 36
    // lie above the edge. Its right end reaches 8 beyond the button.
    Rect::Of(badge.object())->AnchorAt({1, 1}, {1, 0.5f}, {8, 0});
    auto& there = ui::Text(badge, "Text", "",
                           {.size = theme.small, .color = theme.textOnLight, .horizontal = Align::Middle});
    parts::Localised(there, "FieldSystem", "CURRENT_REPOP");
    // Stores the badge's object, not its picture, so that its text is shown and hidden along with
    // it.
    cell._moveFieldButtonBadge = &badge.object();
});

static const AuthoredScene enemyListMenu("Assets/Scenes/Menu/MainEnemyListMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<MainEnemyListMenuScene>(scene, "EnemyListMenu");
    SceneObject& screen = menu.object();
    menu._backButton = &parts::MenuBackButton(screen);

    auto& gems = ui::Row(screen, "Gems", {.spacing = 16, .along = Align::End});
    Rect::Of(gems.object())->AnchorAt({1, 1}, {1, 1}, {-64, -28}).size = {1100, 80};
    // Adds a caption and a bold number beside it, and returns the number's label. The caption also
    // serves as the object's name.
    const auto count = [&](const char* caption) {
        ui::Text(gems, caption, caption, {.size = theme.small, .color = theme.faint});
        auto& label = ui::Text(gems, "Count", "", {.weight = FontWeight::Bold});
        ui::Sized(label, {160, 56});
        return &label;
    };
    menu._freeDiaLabel = count("無償ダイヤ");
    menu._paidDiaLabel = count("有償ダイヤ");
    menu._gemButton =
        &ui::PushButton<CustomButton>(gems, "Shop", "ダイヤを買う", ui::ButtonKind::Plain, {360, 72});
    parts::ButtonGlyph(*menu._gemButton);

    menu._list = &parts::Items<MainEnemyListMenuScrollCellData>(screen, "Enemies", "EnemyListMenu/Cell");
    // The insets keep the list clear of its neighbours. The gem row ends 28 + 80 = 108 below the
    // top, within the 136 left there, and the button at the bottom reaches 92 + 88 = 180, within
    // the 200.
    Rect::Of(menu._list->object())->Fill(64, 136, 64, 200);
    parts::Localised(*menu._list->_empty->Get<Label>(), "FieldSystem", "NO_ENEMIES");
    auto& all = ui::PushButton<CustomButton>(screen, "All", "", ui::ButtonKind::Main, {480, 88});
    parts::Localised(*all.object().GetInChildren<Label>(), "FieldSystem", "REPOP_ALL");
    Rect::Of(all.object())->AnchorAt({1, 0}, {1, 0}, {-64, 92});
    parts::ButtonGlyph(all);
    menu._resetAllButton = &all;
    // Created last, so pop-ups placed in this area lie above the list and the buttons.
    menu._popups = &ui::Area(screen, "Popups").object();
});

// One look for the question and for its result. It works for a class that has `_bodyLabel`,
// `_freeDia` and `_paidDia` and that PopupFrame accepts.
template <class Popup> static void RepopLook(SceneObject& root) {
    auto& popup = root.Add<Popup>();
    auto& rows = parts::PopupFrame(popup, {1000, 560});
    rows.spacing = 16;
    popup._bodyLabel = &ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    ui::Sized(*popup._bodyLabel, {-1, 80}, 1);
    popup._freeDia = parts::Holding(rows, "Free", "無償ダイヤ");
    popup._paidDia = parts::Holding(rows, "Paid", "有償ダイヤ");
}

static const AuthoredTemplate repopPopup(EnemyRepopPopup::address, &RepopLook<EnemyRepopPopup>);
static const AuthoredTemplate repopResultPopup(EnemyRepopResultPopup::address,
                                               &RepopLook<EnemyRepopResultPopup>);
