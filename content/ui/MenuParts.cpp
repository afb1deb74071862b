/*
 * Registers small parts that several menus share: status rows, a tab, a tips button, a time limit
 * and a title icon. Each builder makes the look, adds the game's component and connects the two
 * through pointers. Other builders create these parts by their registered names, as the mission
 * menu does with the time limit and the title icon, so a renamed template must be renamed there
 * too.
 */
#include "content/ui/Widgets.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/ui/MenuTab.h"
#include "game/ui/StatusItemCells.h"
#include "game/ui/TimeLimitInfo.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TitleIcon.h"

using namespace solvane;

namespace {

// A row with the name of a status value on the left, and the value on the right.
template <class T> T& StatusRow(SceneObject& root) {
    parts::SizedRoot(root, {560, 52});
    // T can be a cell class that has the fields _statusNameLabel and _statusCountLabel. The
    // callers set what is special to their class through the returned reference.
    auto& cell = root.Add<T>();
    auto& row = ui::Row(root, "Row", {.spacing = 16, .padding = {16, 0}});
    cell._statusNameLabel = &ui::Text(row, "Name", "", {.size = theme.small});
    // A long name gets smaller instead of breaking into a second line, and the maximum below keeps
    // a short one from growing past the normal size.
    cell._statusNameLabel->autoSize = true;
    cell._statusNameLabel->wrap = false;
    cell._statusNameLabel->maxSize = theme.small;
    ui::Sized(*cell._statusNameLabel, {-1, 48}, 1);
    cell._statusCountLabel =
        &ui::Text(row, "Count", "", {.weight = FontWeight::Bold, .horizontal = Align::End});
    cell._statusCountLabel->autoSize = true;
    cell._statusCountLabel->wrap = false;
    cell._statusCountLabel->maxSize = theme.body;
    // The value has a fixed width and the name takes the rest: 560 - 32 for the padding - 16 for
    // the gap - 220 = 292.
    ui::Sized(*cell._statusCountLabel, {220, 48});
    return cell;
}

}

static const AuthoredTemplate
    upgradeStatus("UI/Common/CharacterUpgradeStatusItemCell", [](SceneObject& root) {
        StatusRow<CharacterUpgradeStatusItemCell>(root)._downgradeTextColor = theme.danger;
    });

static const AuthoredTemplate addedStatus("UI/Common/StatusAddItemCell", [](SceneObject& root) {
    StatusRow<StatusAddItemCell>(root)._canvas = &root.Add<Canvas>();
});

static const AuthoredTemplate menuTab("UI/Common/MenuTab", [](SceneObject& root) {
    parts::SizedRoot(root, {320, 72});
    auto& tab = root.Add<MenuTab>();
    root.Add<Image>().color = {0, 0, 0, 0};
    tab._unselect_image = &parts::Shape(root, "Off", theme.raised, 16);
    tab._select_image = &parts::Shape(root, "On", theme.chosen, 16);
    tab._text = &ui::Text(root, "Text", "", {.weight = FontWeight::Bold, .horizontal = Align::Middle});
    tab._text->wrap = false;
    tab._text->overflow = Overflow::Ellipsis;
    Rect::Of(tab._text->object())->Fill(20, 8, 20, 8);
    tab._select_text_color = theme.textOnLight;
    tab._unselect_text_color = theme.faint;
    tab._unselect_text_size = 28;
    tab._toggle = &root.Add<Toggle>();
    // Equal white tints keep the toggle from colouring the tab. The chosen state shows through the
    // two shapes and the text colours instead.
    tab._toggle->tints.fill(Color(1));
});

static const AuthoredTemplate tipsButton("UI/Common/TipsButton", [](SceneObject& root) {
    // This has to come before the next line, which requires an Image on the root. A radius of 36
    // on a size of 72 makes the button round.
    auto& mark = ui::AddButtonGraphics(root, "？", ui::ButtonKind::Plain, {72, 72});
    root.GetRequired<Image>().radius = 36;
    auto& button = root.Add<CustomButton>();
    // The label was made before the button existed, so it is connected by hand.
    button.caption = &mark;
    root.Add<TipsButton>()._button = &button;
});

static const AuthoredTemplate timeLimit("UI/Common/TimeLimit", [](SceneObject& root) {
    parts::SizedRoot(root, {320, 48});
    auto& limit = root.Add<TimeLimitInfo>();
    auto& row = ui::Row(root, "Row", {.spacing = 6});
    // This word, "left" in the sense of remaining, is fixed. The number and its unit are separate
    // labels that start empty.
    auto& words = ui::Text(row, "Left", "残り", {.size = theme.small, .color = theme.faint});
    limit._time_limit_text = &words.object();
    limit._time_count_text = &ui::Text(row, "Count", "", {.weight = FontWeight::Bold});
    limit._time_unit_text = &ui::Text(row, "Unit", "", {.size = theme.small});
});

static const AuthoredTemplate titleIcon("UI/Common/TitleIcon", [](SceneObject& root) {
    parts::SizedRoot(root, {560, 112});
    auto& icon = root.Add<TitleIcon>();
    root.Add<Image>().color = {0, 0, 0, 0};
    auto label = [](ui::Parent parent) {
        auto& text = ui::Text(parent, "Text", "", {.weight = FontWeight::Bold, .horizontal = Align::Middle});
        text.wrap = false;
        text.overflow = Overflow::Ellipsis;
        // Both size limits are set to the same value below, so a title that is too long ends in an
        // ellipsis and does not shrink.
        text.autoSize = true;
        // Lists shrink the whole TitleIcon to two thirds, so the text has to be large.
        text.minSize = text.maxSize = theme.subheading;
        Rect::Of(text.object())->Fill(24, 8, 24, 8);
        return &text;
    };
    // A plain background, shown in place of a title that is secret or not chosen, and behind titles without a
    // frame.
    icon._unkonw_label = &parts::Shape(root, "Unknown", Faded(theme.background, 0.5f), 20);
    icon._unkonw_text = label(*icon._unkonw_label);
    icon._unkonw_text->color = theme.faint;
    icon._frame_image = &parts::Shape(root, "Frame", Color(1), 20);
    icon._character_image = &parts::Shape(root, "Character", Color(1), 12);
    // A picture of 88 in a height of 112 leaves 12 above and below, the same as the distance from
    // the left edge.
    Rect::Of(icon._character_image->object())->AnchorAt({0, 0.5f}, {0, 0.5f}, {12, 0}).size = {88, 88};
    icon._title_label = label(root);
    icon._title_mask = &parts::Shape(root, "Mask", Faded(theme.background, 0.6f), 20);
    icon._title_mask->object().SetActive(false);
    icon._loading = &parts::LoadingRing(root, 48);
    // The whole icon acts as a button. The cell of the mission menu switches it off, because there
    // the title is only shown as a reward.
    icon._button = &root.Add<CustomButton>();
});
