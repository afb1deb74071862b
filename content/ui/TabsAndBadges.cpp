/*
 * Builds badges, tabs and the corner buttons of menus out of plain scene objects. `TabBar` makes
 * its tabs with `TabCell`, which gets its badges from `CornerBadges`, and every badge takes its
 * look from `BadgeLook`. The back and tips buttons go another way: they are instantiated from a
 * template found by its address, then put in a corner of the screen. The templates at the end are
 * reached by address only, so an address must be spelled the same in both places.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/ui/TipsButton.h"

using namespace solvane;

namespace solvane::parts {

// A badge that is as wide as its text. Without a text, it is a dot.
static Badge& BadgeLook(SceneObject& root) {
    constexpr float height = 30;
    SizedRoot(root, {height, height});
    auto& room = root.Add<LayoutGroup>();
    room.flow = Flow::Row;
    room.across = Align::Middle;
    // The padding of 15 on both sides adds up to the height of 30. So a badge without text is 30
    // by 30, a circle with its radius of 15, and a text 20 wide makes it 50 wide.
    room.padding = {height / 2, 0};
    room.fitWidth = true;
    auto& badge = root.Add<Badge>();
    badge._image = &root.Add<Image>();
    badge._image->color = theme.alert;
    badge._image->radius = height / 2;
    badge._image->hittable = false;
    badge._label = &ui::Text(root, "Count", "",
                             {.size = theme.tiny, .color = theme.textOnAction, .weight = FontWeight::Bold});
    badge._label->wrap = false;
    return badge;
}

std::vector<Ref<Badge>> CornerBadges(ui::Parent parent, int count) {
    auto& row = ui::Row(parent, "Badges", {.spacing = 2, .fit = true});
    // The pivot is on the row's right edge, so the row grows to the left as badges get wider. Its
    // right end stays 10 beyond the parent's top right corner.
    Rect::Of(row.object())->AnchorAt({1, 1}, {1, 0.5f}, {10, 2});
    std::vector<Ref<Badge>> badges;
    for (int badge = 0; badge < count; ++badge)
        badges.push_back(&BadgeLook(ui::Area(row, fmt::format("Badge{}", badge + 1)).object()));
    return badges;
}

static CommonTabBarCell& TabCell(ui::Parent parent, glm::vec2 size) {
    auto& look = ui::Picture(parent, "Tab", size);
    // This picture can't be seen, but it still takes the presses for the whole tab, as the
    // pictures above it are made not hittable below.
    look.color = {0, 0, 0, 0};
    SceneObject& root = look.object();
    auto& cell = root.Add<CommonTabBarCell>();
    cell._offImage = &ui::Fill(root, "Off", Color(1));
    cell._onImage = &ui::Fill(root, "On", Color(1));
    cell._off = &cell._offImage->object();
    cell._on = &cell._onImage->object();
    cell._label = &ui::Text<CustomRichText>(root, "Label", "",
                                            {.weight = FontWeight::Bold, .horizontal = Align::Middle});
    Rect::Of(cell._label->object())->Fill(20, 8, 20, 8);
    cell._label_color_on = theme.textOnLight;
    cell._label_color_off = theme.faint;
    auto& cover = ui::Fill(root, "Inactive", Faded(theme.background, 0.6f));
    cover.radius = 16;
    cell._inactive = &cover.object();
    for (Image* part : {&*cell._offImage, &*cell._onImage, &cover})
        part->hittable = false;
    cover.object().SetActive(false);
    cell._on->SetActive(false);
    auto& button = root.Add<BadgeButton>();
    // The selected tab is disabled, but not dimmed.
    button.tints.fill(Color(1));
    // `Badge1` stays with the button and `Badge2` becomes the cell's common badge. It must be read
    // with `back()` before `pop_back()` drops it from the button's list, or the cell would get the
    // wrong one.
    button._badges = CornerBadges(root, 2);
    cell._badge_button = &button;
    cell._common_badge = button._badges.back();
    button._badges.pop_back();
    cell._common_badge->object().SetActive(false);
    return cell;
}

CommonTabBar& TabBar(ui::Parent parent, std::string name, int count, glm::vec2 tab) {
    auto& row = ui::Row(parent, std::move(name), {.spacing = 12});
    // One gap fewer than tabs: five tabs of width 148 take 5 * 160 - 12 = 788. The 12 here must
    // equal the row's spacing.
    ui::Sized(row, {float(count) * (tab.x + 12) - 12, tab.y});
    auto& bar = row.object().Add<CommonTabBar>();
    for (int i = 0; i < count; ++i)
        bar._common_tab_bar_cell_list.push_back(&TabCell(row, tab));
    return bar;
}

BackButton& MenuBackButton(ui::Parent screen) {
    auto& button = AuthoredTemplate::Find("UI/Common/BackButton")->Instantiate(screen.object);
    Rect::Of(button)->AnchorAt({0, 1}, {0, 1}, {64, -32});
    auto& back = button.GetRequired<BackButton>();
    TightGlyph(*back._button, 78);
    return back;
}

TipsButton& MenuTipsButton(ui::Parent screen) {
    auto& button = AuthoredTemplate::Find("UI/Common/TipsButton")->Instantiate(screen.object);
    Rect::Of(button)->AnchorAt({1, 1}, {1, 1}, {-64, -32});
    auto& tips = button.GetRequired<TipsButton>();
    // Moves the key's glyph from its usual place to the button's bottom right corner, with its
    // centre 8 inwards and 8 up.
    Rect::Of(ButtonGlyph(*tips._button).object())->AnchorAt({1, 0}, {0.5f, 0.5f}, {-8, 8});
    return tips;
}

}

static const AuthoredTemplate badge("UI/Common/Badge", [](SceneObject& root) { parts::BadgeLook(root); });

static const AuthoredTemplate backButton("UI/Common/BackButton", [](SceneObject& root) {
    root.Add<Rect>().size = {420, 72};
    auto& look = root.Add<Image>();
    look.color = theme.raised;
    look.radius = 36;
    auto& back = root.Add<BackButton>();
    back._label = &ui::Text<CustomRichText>(root, "Label", "", {.weight = FontWeight::Bold});
    back._label->maxSize = theme.body;
    Rect::Of(back._label->object())->Fill(92, 8, 24, 8);
    auto& arrow = ui::Text(root, "Arrow", "‹", {.size = theme.title, .horizontal = Align::Middle});
    // The margins leave the arrow 420 - 8 - 344 = 68 of width, so it ends at 76, before the label
    // starts at 92. The -8 stretches the area beyond the top edge, which lifts the centred arrow
    // by 4.
    Rect::Of(arrow.object())->Fill(8, -8, 344, 0);
    back._button = &root.Add<CustomButton>();
    back._button->_buttonAnimation = false;
    back._button->_isSilent = true;
    root.Add<CanvasGroup>();
    root.Add<StateAnimation>().AddInOut(FadeSheet());
    root.Add<UISimpleAnimationPlayer>();
});
