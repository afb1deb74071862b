/*
 * Holds the small building blocks that the other menu builders share, such as shapes, text lines,
 * cursor frames, loading rings and item icons, and registers templates for the common icons and
 * badges. The functions create objects under a parent and return them for further changes, and the
 * templates mostly wrap these functions with a size and a game component. Later children lie over
 * earlier ones, so the order of creation decides what covers what. Parts that depend on a state,
 * such as frames, masks and thumbnails, start hidden or disabled.
 */
#include "content/ui/Widgets.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/ui/CommonItemListCell_Small.h"
#include "game/ui/CustomToggle.h"
#include "game/ui/EventBonusBadge.h"
#include "game/ui/LocalizationTextComponent.h"
#include "game/ui/SafeAreaAdjuster.h"
#include "game/ui/SmallIcons.h"

using namespace solvane;

namespace solvane::parts {

Rect& SizedRoot(SceneObject& root, glm::vec2 size) {
    // Some callers have already added a Rect or a component that brings one, so it is reused if
    // present.
    auto found = Rect::Of(root);
    Rect& rect = found ? *found : root.Add<Rect>();
    rect.AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}).size = size;
    return rect;
}

Image& ChosenRow(ui::Parent row, std::string name, float radius) {
    auto& ground = Shape(row, std::move(name), ParseColor("#5E473F"), radius);
    Shape(ground, "Edge", theme.chosen, radius, 4);
    return ground;
}

// Ties a label to an entry of a text table through a component on the label's own object. Each
// call adds another component, so call it once for a label.
void Localised(Label& label, const char* table, const char* key) {
    auto& text = label.object().Add<LocalizationTextComponent>();
    text.text_label = &label;
    text.table_name = table;
    text.key = key;
}

Image& Shape(ui::Parent parent, std::string name, Color color, float radius, float border) {
    auto& image = ui::Fill(parent, std::move(name), color);
    image.radius = radius;
    image.border = border;
    // Shapes are decoration and let pointer events through to the control below. A caller that
    // wants to block events must turn this on again, as the cover of FunctionReleaseCondition
    // does.
    image.hittable = false;
    return image;
}

// Gives the object a single named state and the player that runs it. Both components go on the
// same object.
UISimpleAnimationPlayer& AnimationPlayer(SceneObject& object, std::string state, SheetPtr sheet) {
    object.Add<StateAnimation>().AddState(std::move(state), std::move(sheet));
    return object.Add<UISimpleAnimationPlayer>();
}

Rect& SafeArea(ui::Parent parent) {
    auto& area = ui::Area(parent, "SafeArea");
    area.object().Add<SafeAreaAdjuster>();
    return area;
}

Rect& MenuArea(ui::Parent parent) {
    auto& area = SafeArea(parent);
    // Relies on SafeArea having added the adjuster to this same object.
    area.object().GetRequired<SafeAreaAdjuster>()._foot = 64;
    return area;
}

Label& Line(ui::Parent parent, const char* name, float height, ui::TextLook look) {
    auto& text = ui::Text(parent, name, "", look);
    text.wrap = false;
    // The ellipsis only makes sense with wrapping off: a text that is too long is cut instead of
    // running into a second line.
    text.overflow = Overflow::Ellipsis;
    ui::Sized(text, {-1, height}, 1);
    return text;
}

Label& PlayerText(ui::Parent parent, const char* name, float height, ui::TextLook look) {
    Label& text = Line(parent, name, height, look);
    // Players can type what they like into their names and messages. Without markup, a tag in such
    // a text is shown as typed instead of changing the look.
    text.markup = false;
    return text;
}

static std::pair<LayoutGroup&, Label&> CaptionRow(ui::Parent rows, const char* name, const char* caption) {
    auto& row = ui::Row(rows, name, {.spacing = 12, .padding = {8, 0}});
    ui::Sized(row, {-1, 44});
    auto& words = ui::Text(row, "Caption", caption, {.size = theme.small, .color = theme.faint});
    // The spacer takes up the free width, so whatever the caller adds next ends up at the right
    // end of the row. The caption stays at the left.
    ui::Spacer(row);
    return {row, words};
}

HoldingLabels Holding(ui::Parent rows, const char* name, const char* caption) {
    auto [row, words] = CaptionRow(rows, name, caption);
    auto& before = ui::Text(row, "Before", "", {.weight = FontWeight::Bold});
    ui::Text(row, "Arrow", "→", {.size = theme.small, .color = theme.faint});
    auto& after = ui::Text(row, "After", "", {.weight = FontWeight::Bold});
    // The order is the number before, the number after, then the caption.
    return {&before, &after, &words};
}

Label& Value(ui::Parent rows, const char* name, const char* caption) {
    return ui::Text(CaptionRow(rows, name, caption).first, "Value", "", {.weight = FontWeight::Bold});
}

void ItemsLook(ItemListBase& list, const char* cellTemplate, int columns, float spacing) {
    // The object must already have a RecyclingList.
    list._scroller = &list.object().GetRequired<RecyclingList>();
    list._cellTemplate = AuthoredTemplate::Find(cellTemplate);
    list._columns = columns;
    list._columnSpacing = spacing;
    // Keeps the label's object rather than the label, so that the whole notice can be switched on
    // when there is nothing to list.
    list._empty = &ui::Text(list, "Empty", "", {.color = theme.faint, .horizontal = Align::Middle}).object();
    list._empty->SetActive(false);
}

// A light frame with dark edges, which can be seen on any background.
static void FrameLook(Image& frame, float radius) {
    constexpr float edge = 2, line = 4;
    frame.color = theme.background;
    frame.radius = radius;
    // The dark border is 4 + 2 * 2 = 8 wide. The light line of 4 lies 2 further in, which leaves 2
    // of dark on both sides of it. Its radius is 2 smaller so that the corners stay parallel.
    frame.border = line + 2 * edge;
    frame.hittable = false;
    Rect::Of(Shape(frame, "Line", theme.text, radius - edge, line).object())->Fill(edge, edge, edge, edge);
}

SceneObject& CursorFrame(ui::Parent parent, float radius, float outside) {
    auto& cursor = ui::Fill(parent, "Cursor", Color(1));
    FrameLook(cursor, radius);
    // Negative insets push the frame beyond the parent's edges, so it surrounds the control
    // instead of covering it.
    Rect::Of(cursor.object())->Fill(-outside, -outside, -outside, -outside);
    // The parent may be a row or column, which must not reserve room for the cursor.
    cursor.object().Add<LayoutElement>().ignore = true;
    cursor.object().SetActive(false);
    return cursor.object();
}

// Gives the button its own frame, which starts inactive and which the button reaches through
// `_cursorParent`.
void ButtonCursor(CustomButton& button, float radius, float outside) {
    button._cursorParent = &CursorFrame(button, radius, outside);
}

Image& LoadingRing(ui::Parent parent, float size) {
    auto& ring = ui::Picture(parent, "Loading", {size, size});
    ring.color = theme.faint;
    // Half the size makes the image a circle, and the border turns it into a ring.
    ring.radius = size / 2;
    ring.border = size / 9;
    ring.fill = FillKind::Clockwise;
    // The gap of 30 percent makes the turning visible; a full ring would look still. This function
    // adds no animation, which is the task of TurningLoadingRing.
    ring.fillAmount = 0.7f;
    ring.hittable = false;
    return ring;
}

SheetPtr TurnSheet(float seconds) {
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = seconds;
    sheet->wrap = Wrap::Loop;
    // One full turn in `seconds`. The end at -360 looks the same as the start at 0, so the loop
    // has no jump.
    sheet->tracks = {{"", Animated::Rotation, {{0, 0}, {seconds, -360}}, false}};
    return sheet;
}

Image& TurningLoadingRing(ui::Parent parent, float size) {
    auto& ring = LoadingRing(parent, size);
    // Starts at once, so the caller has nothing to play.
    ring.object().Add<StateAnimation>().AddState("Loading", TurnSheet(1)).Play("Loading");
    return ring;
}

Image& Thumbnail(ui::Parent parent, float inset) {
    auto& picture = Shape(parent, "Thumbnail", Color(1), 12);
    Rect::Of(picture.object())->Fill(inset, inset, inset, inset);
    // Disabled until there is a picture, since the plain white shape would otherwise hide the
    // loading ring.
    picture.SetEnabled(false);
    return picture;
}

void IconLook(EnemyIcon& icon) {
    SceneObject& root = icon.object();
    SizedRoot(root, {160, 160});
    icon._base = &Shape(root, "Base", Color(1), 16);
    // The ring comes before the thumbnail, so a loaded picture covers it.
    icon._loading = &LoadingRing(root, 48);
    icon._thumbnail = &Thumbnail(root, 12);
}

// Builds an item icon whose parts scale with `size`. The creation order stacks them: base, ring,
// picture, number, mask and selection frame on top.
void IconLook(ItemIcon& icon, float size) {
    SceneObject& root = icon.object();
    SizedRoot(root, {size, size});
    icon._baseImage = &Shape(root, "Base", Color(1), 16);
    icon._loading = &LoadingRing(root, size * 0.3f);
    // The even inset is replaced right below. The new insets also add up to 0.16 of the size in
    // both directions, so the picture stays square. At 160 it has 4.8 above, 20.8 below and 12.8
    // at the sides.
    icon._thumbnail = &Thumbnail(root, size * 0.08f);
    // Place the picture above the icon's middle, so that the number covers only the picture's lower edge.
    Rect::Of(icon._thumbnail->object())->Fill(size * 0.08f, size * 0.03f, size * 0.08f, size * 0.13f);
    auto& number = ui::Area(root, "Number").AnchorAt({1, 0}, {1, 0}, {-4, 3});
    // Small icons need most of their width for a number that can be read.
    number.size = {std::min(std::max(size * 0.74f, 100.0f), size - 8), std::max(size * 0.23f, 30.0f)};
    icon.itemNum = &number.object();
    icon._coutn_bg = &Shape(number, "Back", theme.dim, size * 0.12f);
    icon._count_label =
        &ui::Text(*icon._coutn_bg, "Count", "", {.weight = FontWeight::Bold, .horizontal = Align::Middle});
    // Long numbers shrink to fit the plate, since they may not wrap. The next line limits how
    // large short ones get.
    icon._count_label->autoSize = true;
    icon._count_label->maxSize = std::max(size * 0.17f, theme.tiny);
    icon._count_label->wrap = false;
    Rect::Of(icon._count_label->object())->Fill(5, 0, 5, 0);
    icon._mask = &Shape(root, "Mask", Faded(theme.background, 0.6f), 16);
    icon._selectFrame = &Shape(root, "Select", theme.chosen, 18, 6).object();
    // Both overlays start hidden and are switched on for icons that are dimmed or selected.
    icon._mask->object().SetActive(false);
    icon._selectFrame->SetActive(false);
}

Image& NewMark(ui::Parent parent) {
    auto& fresh = ui::Panel(parent, "New", {88, 40});
    fresh.color = theme.alert;
    fresh.radius = 20;
    fresh.hittable = false;
    // Anchored to the upper left corner and moved 8 outwards both ways, so the mark juts out over
    // the parent's edge.
    Rect::Of(fresh.object())->AnchorAt({0, 1}, {0, 1}, {-8, 8});
    ui::Text(fresh, "Text", "NEW",
             {.size = theme.small, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    return fresh;
}

static CustomButton& RoundButton(ui::Parent parent, std::string name, std::string text) {
    auto& button = ui::PushButton<CustomButton>(parent, std::move(name), std::move(text),
                                                ui::ButtonKind::Plain, {72, 72});
    // Half of 72, which makes the button a circle.
    button.object().GetRequired<Image>().radius = 36;
    button.acbAssetAddress = "Sound/menu";
    button.cueName = "se_sys_menu_choose_02";
    return button;
}

CountChangeButtons& AddCountChangeButtons(ui::Parent parent, std::string name, float middle) {
    auto& row = ui::Row(parent, std::move(name), {.spacing = 16, .along = Align::Middle});
    auto& count = row.object().Add<CountChangeButtons>();
    count._minButton = &RoundButton(row, "Min", "≪");
    count._subButton = &RoundButton(row, "Sub", "−");
    // An empty area between the two inner buttons. It reserves room for what the caller shows
    // there, such as the number itself.
    ui::Sized(ui::Area(row, "Middle"), {middle, 72});
    count._addButton = &RoundButton(row, "Add", "＋");
    count._maxButton = &RoundButton(row, "Max", "≫");
    return count;
}

}

// The frame around the focused control, for gamepad and keyboard.
static const AuthoredTemplate cursorFrame("UI/CursorFrame", [](SceneObject& root) {
    // Reaches 10 beyond the control on all sides. The radius grows by the same 10, so the frame
    // follows the control's rounded corners.
    root.Add<Rect>().Fill(-10, -10, -10, -10);
    parts::FrameLook(root.Add<Image>(), theme.radius + 10);
    root.Add<LayoutElement>().ignore = true;
});

static const AuthoredTemplate commonItemIcon("UI/Common/CommonItemIcon", [](SceneObject& root) {
    parts::IconLook(root.Add<CommonItemIcon>());
});

static const AuthoredTemplate countButtons("UI/Common/CountChangeButtons", [](SceneObject& root) {
    // Four buttons of 72 and four gaps of 16 take 352, which leaves 240 for the middle.
    root.Add<Rect>().size = {592, 72};
    parts::AddCountChangeButtons(root, "Buttons");
});

static const AuthoredTemplate customToggle("UI/Common/Toggle", [](SceneObject& root) {
    root.Add<Rect>().size = {48, 48};
    auto& box = root.Add<Image>();
    box.color = theme.raised;
    box.radius = 12;
    auto& mark = parts::Shape(root, "Mark", theme.chosen, 8);
    // An inset of 8 in the box of 48 leaves a mark of 32.
    Rect::Of(mark.object())->Fill(8, 8, 8, 8);
    auto& toggle = root.Add<CustomToggle>();
    toggle.mark = &mark.object();
    // The frame lies 6 outside the box, so its radius is the box's 12 plus 6.
    toggle._cursorParent = &parts::CursorFrame(root, 18, 6);
});

static const AuthoredTemplate enemyIcon("UI/Common/EnemyIcon",
                                        [](SceneObject& root) { parts::IconLook(root.Add<EnemyIcon>()); });

static const AuthoredTemplate equippedIcon("UI/Common/EquippedStyleIcon", [](SceneObject& root) {
    parts::SizedRoot(root, {56, 56});
    auto& mark = root.Add<EquippedStyleIcon>();
    mark._icon = &parts::Shape(root, "Icon", Color(1), 0);
    // The two sprites differ only in colour. `_icon` gets neither here, so the component has to
    // choose one.
    mark._selfSprite = Paint({.color = "#F0B429", .text = "Ｅ", .width = 56, .height = 56, .radius = 28});
    mark._otherSprite = Paint({.color = "#9AA7C2", .text = "Ｅ", .width = 56, .height = 56, .radius = 28});
});

static const AuthoredTemplate abilityLevel("UI/Common/ExtraAbilityLevelIcon", [](SceneObject& root) {
    parts::SizedRoot(root, {56, 56});
    auto& image = root.Add<Image>();
    image.color = theme.accent;
    image.radius = 28;
    root.Add<ExtraAbilityLevelIcon>()._levelLabel =
        &ui::Text(root, "Level", "",
                  {.color = theme.textOnLight, .weight = FontWeight::Bold, .horizontal = Align::Middle});
});

static const AuthoredTemplate eventBonus("UI/Common/EventBonusBadge", [](SceneObject& root) {
    parts::SizedRoot(root, {128, 34});
    auto& back = root.Add<Image>();
    back.color = theme.alert;
    // Half the height of 34, which gives the badge round ends.
    back.radius = 17;
    back.hittable = false;
    auto& badge = root.Add<EventBonusBadge>();
    auto& row = ui::Row(root, "Row", {.spacing = 4, .padding = {10, 0}, .along = Align::Middle});
    badge._bonusIcon = &ui::Picture(row, "Icon", {24, 24});
    badge._bonusIcon->color = Color(1);
    badge._bonusNumLabel =
        &ui::Text<CustomRichText>(row, "Value", "", {.size = theme.tiny, .weight = FontWeight::Bold});
    badge._bonusUpLabel =
        &ui::Text<CustomRichText>(row, "Up", "", {.size = theme.tiny, .weight = FontWeight::Bold});
});

static const AuthoredTemplate difficulty("UI/Common/Difficulty", [](SceneObject& root) {
    parts::SizedRoot(root, {240, 64});
    auto& badge = root.Add<DifficultyUI>();
    badge._image = &parts::Shape(root, "Image", Color(1), 0);
    // Disabled at first, so that no blank white shape shows behind the name before there is a
    // picture.
    badge._image->SetEnabled(false);
    badge._label = &ui::Text(root, "Name", "", {.weight = FontWeight::Bold, .horizontal = Align::Middle});
});

static const AuthoredTemplate functionRelease("UI/Common/FunctionReleaseCondition", [](SceneObject& root) {
    parts::SizedRoot(root, {420, 160});
    auto& cover = root.Add<FunctionReleaseConditionText>();
    cover._image = &parts::Shape(root, "Cover", theme.dim, theme.radius);
    // Shape turns this off. The cover needs it so that it catches presses meant for the locked
    // control beneath.
    cover._image->hittable = true;
    cover._label = &ui::Text(root, "Condition", "", {.horizontal = Align::Middle});
    cover._label->autoSize = true;
    cover._label->maxSize = theme.body;
    // Leaves 372 by 128 of the 420 by 160 for the text, which shrinks if the condition is long.
    Rect::Of(cover._label->object())->Fill(24, 16, 24, 16);
});

static const AuthoredTemplate itemCell("UI/Common/ItemListCell_Small", [](SceneObject& root) {
    // The height is the icon's 96 plus the row's padding of 8 above and below.
    parts::SizedRoot(root, {1000, 112});
    auto& back = root.Add<Image>();
    back.color = theme.raised;
    back.radius = theme.radius;
    auto& cell = root.Add<CommonItemListCell_Small>();
    auto& row = ui::Row(root, "Row", {.spacing = 24, .padding = {24, 8}});
    cell.item_icon = &parts::Icon(row, "Icon", 96);
    cell.itemName = &ui::Text(row, "Name", "");
    cell.itemName->autoSize = true;
    cell.itemName->maxSize = theme.body;
    // The name gets the remaining width: 1000 less 48 of padding, 96 for the icon, 220 for the
    // count and two gaps of 24 leaves 588.
    ui::Sized(*cell.itemName, {-1, 96}, 1);
    cell.num = &ui::Text(row, "Count", "", {.weight = FontWeight::Bold, .horizontal = Align::End});
    ui::Sized(*cell.num, {220, 96});
});
