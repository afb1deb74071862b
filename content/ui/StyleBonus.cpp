/*
 * Builds the style bonus popup and the row template for its list. Both the rows and the popup's
 * titles get their labels from BonusColumns, which keeps the values under their titles. The popup
 * passes the row template to its scroller's owner by address and leaves the creation of rows to
 * the component.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/ui/CharacterMasteryBounsPopup.h"

using namespace solvane;

// The order is a contract: the row template assigns its labels by index, and the titles use the
// same index for their text. The strings serve as object names and as keys of the "Menu" texts.
static constexpr const char* columns[] = {"RANK", "LV", "STATUS_REVISION_ATTACK", "STATUS_REVISION_DEFENSE",
                                          "STATUS_REVISION_HEALTH"};

static std::vector<Label*> BonusColumns(ui::Parent parent, const ui::TextLook& look) {
    auto& row = ui::Row(parent, "Row", {.spacing = 8, .padding = {24, 0}});
    std::vector<Label*> labels;
    for (const char* column : columns) {
        labels.push_back(&ui::Text(row, column, "", look));
        labels.back()->wrap = false;
        // Equal base widths and equal shares of the spare width keep the columns the same in
        // titles and rows.
        ui::Sized(*labels.back(), {200, 56}, 1);
    }
    return labels;
}

static const AuthoredTemplate bonusRow("UI/CharacterMasteryBounsCell", [](SceneObject& root) {
    parts::SizedRoot(root, {1200, 60});
    auto& cell = root.Add<CharacterMasteryBounsCell>();
    parts::Shape(root, "Back", theme.raised, 12);
    const auto labels = BonusColumns(root, {.weight = FontWeight::Bold, .horizontal = Align::Middle});
    cell._rankLabel = labels.at(0);
    cell._levelLabel = labels.at(1);
    cell._revisionAttackLabel = labels.at(2);
    cell._revisionDefenseLabel = labels.at(3);
    cell._revisionHealthLabel = labels.at(4);
    // Added after the labels so that it dims the whole row, including its text.
    cell._grayout = &parts::Shape(root, "Grayout", Faded(theme.background, 0.62f), 12).object();
});

static const AuthoredTemplate styleBonus("UI/CharacterMasteryBounsPopup", [](SceneObject& root) {
    auto& popup = root.Add<CharacterMasteryBounsPopup>();
    auto& rows = parts::PopupFrame(popup, {1320, 900});
    rows.spacing = 12;
    auto& top = ui::Row(rows, "Top", {.spacing = 16});
    ui::Sized(top, {-1, 72});
    auto& tabs = ui::Area(top, "Tabs");
    // Three tabs of 220 with gaps of 12 take 3 * 232 - 12 = 684 units, as the last tab has no gap
    // after it.
    ui::Sized(tabs, {3 * 232 - 12, 72});
    popup._typeBar = &parts::TabBar(tabs, "TabBar", 3, {220, 72});
    ui::Spacer(top);
    popup._typeTotalLabel = &ui::Text(top, "Total", "", {.size = theme.small, .color = theme.faint});
    parts::Localised(ui::Text(top, "Caption", "", {.size = theme.small, .color = theme.faint}), "Menu", "LV");
    popup._totalLevelLabel = &ui::Text(
        top, "Level", "", {.size = theme.heading, .color = theme.warning, .weight = FontWeight::Bold});
    auto& titles = ui::Area(rows, "Titles");
    ui::Sized(titles, {-1, 44});
    const auto labels =
        BonusColumns(titles, {.size = theme.small, .color = theme.faint, .horizontal = Align::Middle});
    for (size_t i = 0; i < labels.size(); ++i)
        parts::Localised(*labels[i], "Menu", columns[i]);
    popup._scroller = &ui::Scroll(rows, "Ranks");
    popup._scroller->content->object().GetRequired<LayoutGroup>().spacing = 8;
    ui::Sized(*popup._scroller, {-1, 100}, 1);
    // This address has to match the one under which bonusRow is registered.
    popup._cellTemplate = AuthoredTemplate::Find("UI/CharacterMasteryBounsCell");
});
