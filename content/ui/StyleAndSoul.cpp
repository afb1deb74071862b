/*
 * Builds the icons for styles, characters and memory souls that other screens instantiate by
 * address. Each template sizes its root, adds the icon component and stores pointers to the child
 * objects in it. The style and character icons share CanBeSelected for their chosen frame, cursor,
 * new mark and button. The memory soul icon sets up its own cursor and button and has neither a
 * chosen frame nor a new mark.
 */
#include "content/ui/Widgets.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/ui/MemorySoulIcon.h"
#include "game/ui/SmallIcons.h"
#include "game/ui/StyleIcon.h"

using namespace solvane;

static void CanBeSelected(SelectableIcon& icon) {
    SceneObject& root = icon.object();
    icon._select = &parts::Shape(root, "Select", theme.chosen, 20, 10).object();
    // The cursor is a light line with a dark inner edge. The dark edge separates the line from the frame that
    // marks a chosen icon.
    auto& cursor = parts::Shape(root, "Cursor", theme.background, 20, 6);
    // The line is 4 units wide and lies on a ring of 6, so 2 dark units stay visible inside it. As
    // a child of the cursor, it is shown and hidden with it.
    parts::Shape(cursor, "Line", theme.text, 20, 4);
    icon._cursor = &cursor.object();
    icon._new_icon = &parts::NewMark(root).object();
    // All three marks start hidden, so a new icon shows no state until something activates them.
    for (auto& mark : {icon._select, icon._cursor, icon._new_icon})
        mark->SetActive(false);
    icon._button = &root.Add<CustomButton>();
    // The button and the icon refer to the same cursor object.
    icon._button->_cursorParent = icon._cursor;
}

static const AuthoredTemplate styleIcon("UI/Common/StyleIcon", [](SceneObject& root) {
    parts::SizedRoot(root, {192, 192});
    auto& icon = root.Add<StyleIcon>();
    root.Add<Image>().color = {0, 0, 0, 0};
    icon._base = &parts::Shape(root, "Base", Color(1), 20);
    // The shape's own tint is white, so the painted sprite keeps its color.
    icon._base->sprite = Paint({.color = "#28324A", .radius = 20});
    icon._loading = &parts::LoadingRing(root, 56);
    icon._thumbnail = &parts::Thumbnail(root, 8);
    icon._rarity = &parts::Shape(root, "Rarity", Color(1), 8);
    Rect::Of(icon._rarity->object())->AnchorAt({1, 1}, {1, 1}, {-8, -8}).size = {78, 36};

    auto& parameters = parts::Shape(root, "Parameters", theme.dim, 12);
    // Of the 192 units of height, 140 stay free above and 8 below, which leaves a strip of 44
    // along the lower edge.
    Rect::Of(parameters.object())->Fill(8, 140, 8, 8);
    icon._parameterRoot = &parameters.object();
    auto& row = ui::Row(parameters, "Row", {.spacing = 4, .padding = {12, 0}});
    ui::Text(row, "Lv", "Lv", {.size = theme.tiny, .color = theme.faint});
    icon._levelLabel =
        &ui::Text<CustomRichText>(row, "Level", "", {.size = theme.body, .weight = FontWeight::Bold});
    ui::Spacer(row);
    auto& awakening = ui::Panel(row, "Awakening", {38, 38});
    awakening.color = theme.accent;
    // Half of the panel's 38 units, which makes it a circle.
    awakening.radius = 19;
    awakening.hittable = false;
    icon._capUnlockIcon = &awakening.object();
    icon._capUnlockLabel = &ui::Text<CustomRichText>(awakening, "Count", "",
                                                     {.size = theme.small,
                                                      .color = theme.textOnLight,
                                                      .weight = FontWeight::Bold,
                                                      .horizontal = Align::Middle});

    // Comes last so that the frame, the cursor and the new mark lie over the thumbnail and the
    // parameters.
    CanBeSelected(icon);
});

static const AuthoredTemplate characterIcon("UI/Common/CharacterIcon", [](SceneObject& root) {
    parts::SizedRoot(root, {192, 192});
    auto& icon = root.Add<CharacterIcon>();
    auto& frame = root.Add<Image>();
    frame.color = theme.raised;
    frame.radius = 20;
    icon._loading = &parts::LoadingRing(root, 56);
    icon._thumbnail = &parts::Thumbnail(root, 8);
    CanBeSelected(icon);
});

static const AuthoredTemplate memorySoul("UI/Common/MemorySoulIcon", [](SceneObject& root) {
    // The width is derived from the height, so a new height has to be entered in both places to
    // keep the ratio.
    parts::SizedRoot(root, {180 * MemorySoulIcon::GOLDEN_RATIO, 180});
    auto& icon = root.Add<MemorySoulIcon>();
    root.Add<Image>().color = {0, 0, 0, 0};
    icon._frameImage = &parts::Shape(root, "Frame", Color(1), 16);
    icon._loading = &parts::LoadingRing(root, 56);
    icon._loading->SetEnabled(false);
    icon._soulImage = &parts::Thumbnail(root, 10);
    icon._cursor = &parts::Shape(root, "Cursor", theme.text, 20, 4).object();
    icon._button = &root.Add<CustomButton>();
});
