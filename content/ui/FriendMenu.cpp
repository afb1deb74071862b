/*
 * Builds the friend menu as a scene: a back button, six tabs, a head row with a notice, a search
 * field and a button, and the list of players below. FriendMenuScene receives a pointer to each
 * part that it has to fill or switch.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/social/FriendMenuScene.h"
#include "game/ui/NumInputValidator.h"

using namespace solvane;

static const AuthoredScene friendMenu("Assets/Scenes/Menu/FriendMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<FriendMenuScene>(scene, "FriendMenu");
    SceneObject& screen = menu.object();
    menu._backButton = &parts::MenuBackButton(screen);
    auto& tabs = ui::Area(screen, "Tabs").AnchorAt({0, 1}, {0, 1}, {64, -120});
    // Six steps of 292 give 1752, less the 12 of the gap after the last tab, which makes 1740.
    tabs.size = {6 * 292 - 12, 72};
    menu._tab_bar = &parts::TabBar(tabs, "TabBar", 6);

    auto& head = ui::Row(screen, "Head", {.spacing = 24});
    Rect& place = Rect::Of(head.object())->Fill(64, 212, 64, 0);
    // With both vertical anchors at the top, the row no longer stretches downwards and needs its
    // own height. Its centre is at 252, so it covers 212 to 292, and the list starts 20 lower at
    // 312.
    place.anchorMin.y = 1;
    place.size.y = 80;
    place.position.y = -252;
    menu._notice_label = &parts::Line(head, "Notice", 80);
    auto& search = ui::Row(head, "Search", {.spacing = 16});
    // The width is the sum of the field's 540, the gap of 16 and the button's 240.
    ui::Sized(search, {796, 80});
    menu._search = &search.object();
    menu._code_field = &ui::Field(search, "Code", "", 540);
    parts::Localised(*menu._code_field->placeholder, LocalizeManager::FriendMenu, "CODE");
    menu._code_field->characterLimit = 18;
    search.object().Add<NumInputValidator>()._inputField = menu._code_field;
    auto& find = ui::PushButton<CustomButton>(search, "Find", "", ui::ButtonKind::Main, {240, 80});
    parts::Localised(*find.object().GetInChildren<Label>(), LocalizeManager::FriendMenu, "SEARCH");
    menu._search_button = &find;
    auto& all = ui::PushButton<CustomButton>(head, "All", "", ui::ButtonKind::Main, {440, 80});
    menu._all_button = &all;
    menu._all_label = all.object().GetInChildren<Label>();

    menu._list = &parts::Items<FriendInfoInitData>(screen, "Players", "FriendMenu/FriendUserInfoCell");
    Rect::Of(menu._list->object())->Fill(64, 312, 64, 84);
    // The label belongs to the list's own object for the empty state, so the list must be built
    // first.
    menu._none_label = menu._list->_empty->Get<Label>();
    // The area for pop-ups is added last and so lies in front of the rest of the screen.
    menu._popups = &ui::Area(screen, "Popups").object();
});
