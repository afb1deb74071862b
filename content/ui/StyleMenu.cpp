/*
 * Builds the screen for choosing a style: a grid of owned styles on the left, and the chosen
 * style's figure, name plate and decision button on the right. The list and the menu component
 * share the decision button. The right column is 560 wide with a margin of 64, and the list and
 * its sort buttons keep clear of it by the resulting 624 units.
 */
#include "content/ui/PartyParts.h"
#include "content/ui/StyleParts.h"
#include "game/menus/party/MemberSelectInfo.h"
#include "game/menus/styles/StyleMenuScene.h"
#include "game/menus/styles/StylePreview.h"
#include "game/ui/SortFilterButtons.h"

using namespace solvane;

static const AuthoredScene styleMenu("Assets/Scenes/Menu/StyleMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<StyleMenuScene>(scene, "StyleMenu");
    SceneObject& screen = menu.object();
    parts::StyleBackdrop(parts::Behind(menu));
    auto& figure = ui::Area(screen, "Chosen").AnchorAt({1, 0}, {1, 0}, {0, 0});
    figure.anchorMin = {1, 0};
    figure.anchorMax = {1, 1};
    figure.size = {760, 0};
    // Stage 0 differs from the numbers that the detail and upgrade screens use, so their stages
    // can't overlap.
    menu._preview = &parts::StyleFigure(scene, 0, figure, 17, -0.34f);

    menu._backButton = &parts::MenuBackButton(screen);
    auto& order = AuthoredTemplate::Find("UI/Common/SortFilterButtons")->Instantiate(screen);
    Rect::Of(order)->AnchorAt({1, 1}, {1, 1}, {-624, -32});
    menu._sort_filter_buttons = &order.GetRequired<SortFilterButtons>();
    menu._scroll_view = &parts::Items<OwnedStyle>(screen, "Styles", "UI/Common/OwnedStyle", 6);
    // The lower inset of 120 clears the hint, which ends at 78 + 40 = 118.
    Rect::Of(menu._scroll_view->object())->Fill(64, 140, 624, 120);
    menu._scroll_view->_fromLeft = true;
    menu._scroll_view->_choosesOnFocus = true;
    menu._scroll_view->_empty->Get<Label>()->text = "表示できるスタイルがありません";

    auto& hint = ui::Text(screen, "Hint", "", {.size = theme.small});
    Rect::Of(hint.object())->AnchorAt({0, 0}, {0, 0}, {64, 78}).size = {1232, 40};
    parts::Localised(hint, "Menu", "MEMBER_STYLE_HINT");

    auto& plate = ui::Panel(screen, "Name", {560, 130});
    // The button below ends at 78 + 88 = 166, which leaves a gap of 16.
    Rect::Of(plate.object())->AnchorAt({1, 0}, {1, 0}, {-64, 182});
    plate.color = Faded(theme.background, 0.82f);
    menu._memberSelectInfo = &plate.object().Add<MemberSelectInfo>();
    parts::AddMemberLines(*menu._memberSelectInfo,
                          ui::Column(plate, "Rows", {.spacing = 10, .padding = {24, 16}, .stretch = true}),
                          "BASE_BATTLE_POWER");
    // The plate starts hidden, as no style has filled its lines yet.
    plate.object().SetActive(false);
    auto& decide = ui::PushButton<CustomButton>(screen, "Decide", "", ui::ButtonKind::Main, {560, 88});
    Rect::Of(decide.object())->AnchorAt({1, 0}, {1, 0}, {-64, 78});
    parts::Localised(*decide.object().GetInChildren<Label>(), "Menu", "DECISION");
    menu._determination_button = menu._scroll_view->_decideButton = &decide;
    menu._popups = &ui::Area(screen, "Popups").object();
});
