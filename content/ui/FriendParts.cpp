#include "content/ui/Widgets.h"
#include "game/core/LocalizeManager.h"
#include "game/ui/FriendUserInfoCell.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TitleIcon.h"

using namespace solvane;

static Label* FriendNumber(ui::Parent row, const char* key) {
    auto& caption = ui::Text(row, key, "", {.size = theme.small, .color = theme.faint});
    caption.wrap = false;
    parts::Localised(caption, LocalizeManager::FriendMenu, key);
    auto& number = ui::Text(row, "Number", "", {.size = 34, .weight = FontWeight::Bold});
    number.wrap = false;
    return &number;
}

static const AuthoredTemplate friendCell("FriendMenu/FriendUserInfoCell", [](SceneObject& root) {
    parts::SizedRoot(root, {1500, 180});
    auto& cell = root.Add<FriendUserInfoCell>();
    parts::Shape(root, "Back", theme.raised, theme.radius);
    auto& row = ui::Row(root, "Row", {.spacing = 28, .padding = {12, 10, 32, 10}});
    cell._style_icon = &parts::Fitted<StyleIcon>(row, "UI/Common/StyleIcon", {192, 192}, 0.83f);

    auto& words = ui::Column(row, "Words", {.spacing = 4, .stretch = true});
    ui::Sized(words, {-1, 156}, 1);
    auto& top = ui::Row(words, "Top", {.spacing = 24});
    ui::Sized(top, {-1, 46});
    cell._name_label = &parts::Line(top, "Name", 46, {.size = 34, .weight = FontWeight::Bold});
    cell._name_label->marks = false;
    cell._last_login_label = &ui::Text(top, "Login", "", {.size = theme.small, .color = theme.faint});
    auto& middle = ui::Row(words, "Middle", {.spacing = 16});
    ui::Sized(middle, {-1, 68});
    cell._title_icon = &parts::Fitted<TitleIcon>(middle, "UI/Common/TitleIcon", {560, 112}, 0.6f);
    cell._title_icon->_button->SetEnabled(false);
    cell._rank_num_label = FriendNumber(middle, "RANK");
    cell._strength_num_label = FriendNumber(middle, "FIGHTING_STRENGTH");
    cell._strength_num_label->color = theme.warning;
    cell._comment_label = &parts::Line(words, "Comment", 34, {.size = theme.small, .color = theme.faint});
    cell._comment_label->marks = false;

    auto& refuse = ui::PushButton<CustomButton>(row, "Refuse", "", ui::ButtonKind::Plain, {180, 80});
    parts::Localised(*refuse.object().GetInChildren<Label>(), LocalizeManager::FriendMenu, "REFUSE");
    refuse.object().Need<Image>().color = theme.line;
    cell._refuse_button = &refuse;
    auto& button = ui::PushButton<CustomButton>(row, "Action", "", ui::ButtonKind::Main, {320, 80});
    cell._button = &button;
    cell._button_label = button.object().GetInChildren<Label>();
    cell._button_label->autoSize = true;
    cell._button_label->maxSize = theme.body;
});
