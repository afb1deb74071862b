/*
 * Builds the character upgrade screen and the two cell templates that its lists look up by path.
 * Characters are listed on the left beside the chosen figure, and three tab panels share the space
 * on the right: status with levelling, styles, and profile. The helpers create the parts and store
 * references to them in the menu component, which later fills them with data. Panels are
 * registered in the order in which they are built, and some links between parts need both ends to
 * exist first.
 */
#include "content/ui/GrowthParts.h"
#include "content/ui/LevelPanel.h"
#include "content/ui/StyleParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "engine/render/Camera.h"
#include "game/menus/growth/CharacterUpgradeMenuLvPanel.h"
#include "game/menus/growth/CharacterUpgradeMenuScene.h"
#include "game/menus/styles/StylePreview.h"
#include "game/ui/SmallIcons.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TipsButton.h"

using namespace solvane;

// The cell wraps the common icon template and passes on the icon's own button and selection mark,
// so it has no second set of either.
static const AuthoredTemplate characterCell("CharacterUpgradeMenu/Character", [](SceneObject& root) {
    parts::SizedRoot(root, {192, 192});
    auto& cell = root.Add<CharacterUpgradeMenuIconScrollViewCell>();
    auto& icon =
        AuthoredTemplate::Find("UI/Common/CharacterIcon")->Instantiate(root).GetRequired<CharacterIcon>();
    cell._icon = &icon;
    cell._button = icon._button;
    cell._chosenMark = icon._select;
});

static const AuthoredTemplate styleCell("CharacterUpgradeMenu/Style", [](SceneObject& root) {
    parts::SizedRoot(root, {192, 192});
    auto& cell = root.Add<CharacterUpgradeMenuStyleIcon>();
    auto& icon = AuthoredTemplate::Find("UI/Common/StyleIcon")->Instantiate(root).GetRequired<StyleIcon>();
    cell._icon = &icon;
    cell._button = icon._button;
    auto& cap = parts::Shape(root, "Cap", theme.dim, 12);
    Rect::Of(cap.object())->AnchorAt({0, 1}, {0, 1}, {8, -8}).size = {92, 36};
    cell._capLabel = &ui::Text(cap, "Text", "",
                               {.size = theme.tiny, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    // The mask comes last so that it covers both the icon and the cap label.
    cell._mask = &parts::Shape(root, "Mask", Faded(theme.background, 0.6f), 20).object();
});

namespace {

// `top` and `bottom` are the margins that a tab panel keeps from the screen's edges. The tabs end
// at 120 + 72 = 192, which leaves 20 between them and the panel.
constexpr float width = 800, top = 212, bottom = 92;

// The panel of a tab. It reaches from the tabs to the lower edge of the screen.
Rect& TabPanel(CharacterUpgradeMenuScene& menu, const char* name) {
    auto& panel = ui::Area(menu, name);
    panel.anchorMin = {1, 0};
    panel.anchorMax = {1, 1};
    panel.pivot = {1, 0.5f};
    // The panel stretches with the screen, so its size is a difference and its position moves the
    // centre. On a screen 1080 high it is 1080 - 304 = 776 high and its centre is 60 below the
    // middle, which leaves 212 above and 92 below.
    panel.position = {-64, (bottom - top) / 2};
    panel.size = {width, -top - bottom};
    // The order of the TabPanel calls decides each panel's index here. It has to follow the order
    // of the tabs: status, styles, profile.
    menu._statusTabPanels.push_back(&panel.object());
    return panel;
}

// A template because the status and profile components are different types that both have a
// `_cells` list. Rows are added from top to bottom, so a cell's index is its row. With `grow`
// above zero the rows share any height left over.
template <class Cells>
void StatusRows(Cells& cells, LayoutGroup& rows, int count, float height, float grow = 0) {
    for (int i = 0; i < count; ++i) {
        auto& cell =
            AuthoredTemplate::Find("UI/Common/CharacterUpgradeStatusItemCell")->Instantiate(rows.object());
        ui::Sized(cell.GetRequired<Rect>(), {-1, height}, grow);
        cells._cells.push_back(&cell.GetRequired<CharacterUpgradeStatusItemCell>());
    }
}

void Status(CharacterUpgradeMenuScene& menu) {
    auto& panel = TabPanel(menu, "Status");
    auto& card = ui::Fill(panel, "Stats", theme.surface);
    card.radius = theme.radius;
    // The 416 kept free below the card is the level panel's height of 400 plus a gap of 16. Change
    // it together with the size set below.
    Rect::Of(card.object())->Fill(0, 0, 0, 416);
    auto& rows = ui::Column(card, "Rows", {.spacing = 0, .padding = {16, 14}, .stretch = true});
    auto& status = rows.object().Add<CharacterUpgradeMenuStatusAddItemCellCanvas>();
    StatusRows(status, rows, 7, 40, 1);
    menu._characterParameterData = &status;
    menu._characterUpgradeMenuLvPanel = &parts::LevelPanel(panel, parts::LevelUpTarget::Character);
    Rect::Of(menu._characterUpgradeMenuLvPanel->object())->AnchorAt({0, 0}, {0, 0}, {0, 0}).size = {width,
                                                                                                    400};
}

}

CharacterUpgradeMenuProfilePanel& parts::CharacterProfile(ui::Parent place) {
    auto& card = ui::Fill(place, "Card", theme.surface);
    card.radius = theme.radius;
    auto& rows = ui::Column(card, "Rows", {.spacing = 8, .padding = {8, 24}, .stretch = true});
    auto& profile = rows.object().Add<CharacterUpgradeMenuProfilePanel>();
    // These rows keep their height of 56, unlike the status rows. All the remaining height goes to
    // the text area below, which has a grow of 1.
    StatusRows(profile, rows, 5, 56);
    ui::Sized(ui::Fill(rows, "Line", theme.line), {-1, 2});
    // Give the text the same margins as the values above it.
    auto& words = ui::Area(rows, "Words");
    ui::Sized(words, {-1, 100}, 1);
    profile._profileLabel = &ui::Text(words, "Text", "");
    Rect::Of(profile._profileLabel->object())->Fill(16, 8, 16, 0);
    profile._profileLabel->vertical = Align::Start;
    // A long text is made smaller to fit the area, while a short one stays at the normal body
    // size.
    profile._profileLabel->autoSize = true;
    profile._profileLabel->maxSize = theme.body;
    return profile;
}

static const AuthoredScene characterUpgradeMenu("Assets/Scenes/Menu/CharacterUpgradeMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<CharacterUpgradeMenuScene>(scene, "CharacterUpgradeMenu");
    SceneObject& screen = menu.object();
    parts::StyleBackdrop(parts::Behind(menu));
    auto& figure = ui::Area(screen, "Figure").AnchorAt({0, 0}, {0, 0}, {288, 0});
    // AnchorAt sets a single point, so the upper anchor is moved afterwards to stretch the figure
    // over the screen's height. A height of 0 then means exactly as high as the parent.
    figure.anchorMax = {0, 1};
    figure.size = {720, 0};
    menu._preview = &parts::StyleFigure(scene, 4, figure, 20, -0.28f);
    menu._backButton = &parts::MenuBackButton(screen);
    menu._tipsButton = &parts::MenuTipsButton(screen);

    menu._scrollerView = &parts::Items<MasterRow<AnotherCharacterMasterData>>(
        screen, "Characters", "CharacterUpgradeMenu/Character");
    menu._scrollerView->_choosesOnFocus = true;
    menu._scrollerView->_wrapsAround = true;
    auto& list = Rect::Of(menu._scrollerView->object())->AnchorAt({0, 0}, {0, 0.5f}, {56, -14});
    list.anchorMax = {0, 1};
    // With the centre moved down by 14, the list keeps 92 free below and 120 above, so its upper
    // edge is level with the tabs.
    list.size = {208, -212};

    auto& plate = ui::Panel(screen, "Name", {480, 92});
    // 648 is the middle of the figure, which starts at 288 and is 720 wide, so the name is centred
    // under the character.
    Rect::Of(plate.object())->AnchorAt({0, 0}, {0.5f, 0}, {648, 92});
    plate.color = Faded(theme.background, 0.82f);
    menu._characterNameLabel = &ui::Text(
        plate, "Text", "", {.size = theme.heading, .weight = FontWeight::Bold, .horizontal = Align::Middle});

    auto& tabs = ui::Area(screen, "Tabs").AnchorAt({1, 1}, {1, 1}, {-64, -120});
    tabs.size = {width, 72};
    menu._statusTabBar = &parts::TabBar(tabs, "TabBar", 3, {(width - 24) / 3, 72});
    Status(menu);
    // These links need the level panel, which Status creates, as well as the tips button, the tabs
    // and the list. They must therefore stay after all of those.
    menu._characterUpgradeMenuLvPanel->_disabledParts = {&menu._tipsButton->object()};
    menu._characterUpgradeMenuLvPanel->_hiddenPart = &tabs.object();
    menu._characterUpgradeMenuLvPanel->_usablePart = &menu._scrollerView->object();
    auto& styles = TabPanel(menu, "Styles");
    // Four cells of 192 with gaps of 10 take 798 of the panel's width of 800, so a wider cell or
    // gap no longer fits.
    auto& grid = parts::Items<CharacterUpgradeMenuStyleIconData>(styles, "Styles",
                                                                 "CharacterUpgradeMenu/Style", 4, 10);
    // Leaves 60 at the bottom for the hint, which is 44 high.
    Rect::Of(grid.object())->Fill(0, 0, 0, 60);
    menu._characterUpgradeMenuStyleScrollView = &grid;
    auto& hint = ui::Text(styles, "Hint", "", {.size = theme.small, .horizontal = Align::Middle});
    Rect::Of(hint.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 0}).size = {width, 44};
    parts::Localised(hint, "Menu", "MEMBER_STYLE_HINT");
    menu._characterProfilePanel = &parts::CharacterProfile(TabPanel(menu, "Profile"));
    // Added last, so that pop-ups appear above the rest of the screen.
    menu._popups = &ui::Area(screen, "Popups").object();
});
