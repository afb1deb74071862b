/*
 * Builds the cell that shows a friend, in a wide and a narrow form. Both templates call
 * FriendCell, which fills one FriendUserInfoCell and chooses sizes, and the place of the numbers,
 * by `is_narrow`.
 */
#include "content/ui/Widgets.h"
#include "game/core/LocalizeManager.h"
#include "game/ui/FriendUserInfoCell.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TitleIcon.h"

using namespace solvane;

// Adds a caption and a number to the row and returns just the number, since the caption gets its
// text here. The key serves both as the caption's object name and as the key of its localised
// text.
static Label* FriendNumber(ui::Parent row, const char* key, float size) {
    auto& caption = ui::Text(row, key, "", {.size = theme.small, .color = theme.faint});
    caption.wrap = false;
    parts::Localised(caption, LocalizeManager::FriendMenu, key);
    auto& number = ui::Text(row, "Number", "", {.size = size, .weight = FontWeight::Bold});
    number.wrap = false;
    return &number;
}

// A cell about a friend. In a narrow cell, the rank and the combat power are in a separate row.
static void FriendCell(SceneObject& root, glm::vec2 size, bool is_narrow) {
    parts::SizedRoot(root, size);
    auto& cell = root.Add<FriendUserInfoCell>();
    parts::Shape(root, "Back", theme.raised, theme.radius);
    const float between = is_narrow ? 16 : 28;
    auto& row = ui::Row(root, "Row", {.spacing = between, .padding = {12, 4, between, 4}});
    // The icon of 192 shrinks to about 138 in the narrow cell and 159 in the wide one.
    cell._style_icon =
        &parts::ScaledCopy<StyleIcon>(row, "UI/Common/StyleIcon", {192, 192}, is_narrow ? 0.72f : 0.83f);

    auto& words = ui::Column(row, "Words", {.spacing = 4, .along = Align::Middle, .stretch = true});
    // The 8 is the row's padding of 4 above and 4 below. The lines need 38 + 72 + 32 + 34 and
    // three gaps of 4, or 188 of 200, in the narrow cell. In the wide cell they need 160 of 172.
    ui::Sized(words, {-1, size.y - 8}, 1);
    auto& top = ui::Row(words, "Top", {.spacing = between});
    ui::Sized(top, {-1, is_narrow ? 38 : 46});
    cell._name_label = &parts::Line(top, "Name", 46, {.size = theme.subheading, .weight = FontWeight::Bold});
    // Without markup, a name that contains something like a tag is shown exactly as it is written.
    // The comment below gets the same setting.
    cell._name_label->markup = false;
    cell._name_label->autoSize = is_narrow;
    cell._name_label->maxSize = theme.body;
    cell._last_login_label =
        &ui::Text(top, "Login", "", {.size = is_narrow ? theme.tiny : theme.small, .color = theme.faint});
    cell._last_login_label->wrap = false;
    auto& middle = ui::Row(words, "Middle", {.spacing = 16});
    ui::Sized(middle, {-1, 72});
    // The scale brings the icon's height of 112 to about 71.7, just within the row's 72.
    cell._title_icon = &parts::ScaledCopy<TitleIcon>(middle, "UI/Common/TitleIcon", {560, 112}, 0.64f);
    cell._title_icon->_button->SetEnabled(false);
    // In the wide cell this is another reference to `middle`, so the numbers follow the title, and
    // the next line only sets the same height of 72 again. In the narrow cell it is a new row.
    auto& numbers = is_narrow ? ui::Row(words, "Numbers", {.spacing = 16}) : middle;
    ui::Sized(numbers, {-1, is_narrow ? 32 : 72});
    const float number_size = is_narrow ? 28 : 34;
    cell._rank_num_label = FriendNumber(numbers, "RANK", number_size);
    cell._strength_num_label = FriendNumber(numbers, "FIGHTING_STRENGTH", number_size);
    cell._strength_num_label->color = theme.warning;
    cell._comment_label = &parts::Line(words, "Comment", 34, {.size = theme.small, .color = theme.faint});
    cell._comment_label->markup = false;
    ui::Sized(*cell._comment_label, {-1, 34});

    auto& refuse = ui::PushButton<CustomButton>(row, "Refuse", "", ui::ButtonKind::Plain, {180, 80});
    parts::Localised(*refuse.object().GetInChildren<Label>(), LocalizeManager::FriendMenu, "REFUSE");
    refuse.object().GetRequired<Image>().color = theme.line;
    cell._refuse_button = &refuse;
    // The widths are written as floats because a value chosen at run time may not be narrowed from
    // an integer inside braces.
    auto& button = ui::PushButton<CustomButton>(row, "Action", "", ui::ButtonKind::Main,
                                                {is_narrow ? 180.0f : 320.0f, 80});
    cell._button = &button;
    cell._button_label = button.object().GetInChildren<Label>();
    cell._button_label->autoSize = true;
    cell._button_label->maxSize = theme.body;
    // The wide cell may break a long caption into lines. The narrow one keeps a single line and
    // relies on the automatic size.
    cell._button_label->wrap = !is_narrow;
}

static const AuthoredTemplate friendCell("FriendMenu/FriendUserInfoCell",
                                         [](SceneObject& root) { FriendCell(root, {1500, 180}, false); });
static const AuthoredTemplate narrowFriendCell("FriendMenu/FriendUserInfoCell_Narrow",
                                               [](SceneObject& root) { FriendCell(root, {800, 208}, true); });
