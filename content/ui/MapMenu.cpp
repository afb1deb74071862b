/*
 * Builds the map menu: a list of places on the left, a map view on the right, two buttons below
 * the list and a popup with quest details. The scene builder creates the view and the list and
 * stores them in the menu component, which connects them at run time. The rows of the list come
 * from the cell template, which is found by its registered name, and the icons on the map come
 * from IconLook. The sizes of list, map and buttons are fitted to each other, so a change to one
 * of them usually needs a change to the others.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/field/MapMenuScene.h"
#include "game/ui/DotIndicator.h"

using namespace solvane;

namespace {

// The space for the cursor's frame on both sides of a row.
constexpr float frameRoom = 10;
// The rows themselves are 800 wide. The room for the frame is added outside them, which makes 820,
// and the list is later moved left by the same 10.
constexpr float placesWidth = 800 + 2 * frameRoom;
// The map reaches from the list to the right edge of the screen, and from the header to the lower edge of the
// buttons.
constexpr glm::vec2 mapSize = {928, 852};

// Puts the middle of the part at the middle of its parent.
Rect& Centered(ui::Parent part, glm::vec2 size) {
    Rect& rect = Rect::Of(part.object)->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0});
    rect.size = size;
    return rect;
}

// Makes a centred picture for use on the map. White leaves the colours of a sprite as they are,
// and the picture lets the pointer through to the parts below it.
Image& Sight(ui::Parent parent, const char* name, glm::vec2 size) {
    auto& image = ui::Picture(parent, name, size);
    image.color = Color(1);
    image.hittable = false;
    Centered(image, size);
    return image;
}

void IconLook(SceneObject& root) {
    parts::SizedRoot(root, {64, 64});
    Centered(root, {64, 64});
    auto& icon = root.Add<MapIcon>();
    icon._image = &Sight(root, "Picture", {56, 56});
}

// Nests the parts by what has to change together. The frame clips its content, the body inside it
// fades, and the sheet inside the body carries icons, ring and shop name. The label with the name
// of the place is a child of the frame, so it neither fades with the body nor moves with the
// sheet.
Map2DController& View(ui::Parent screen) {
    auto& frame = ui::Picture(screen, "Map", mapSize);
    // On a canvas of 1920 by 1080, the map covers x from 928 to 1856 and ends 92 above the lower
    // edge, which is where the buttons start.
    Rect::Of(frame.object())->AnchorAt({1, 1}, {1, 1}, {-64, -136});
    frame.color = theme.raised;
    frame.radius = theme.radius;
    frame.object().Add<Mask>();
    auto& body = ui::Area(frame, "Body").object();
    body.Add<CanvasGroup>();
    body.Add<StateAnimation>().AddInOut(FadeSheet());
    auto& view = body.Add<Map2DController>();
    view._map_animation_player = &body.Add<UISimpleAnimationPlayer>();
    view._size = mapSize;
    view._map = &ui::Fill(body, "Picture", Color(1));
    view._map->hittable = false;
    view._map->radius = theme.radius;
    // Without an image the picture would be a plain white area, so it stays off and the frame's
    // own colour shows.
    view._map->SetEnabled(false);
    auto& sheet = ui::Area(body, "Sheet");
    view._sheet = &sheet;
    view._icon_root = &ui::Area(sheet, "Icons").object();
    view._icon_template = {"MapIcon", &IconLook};
    auto& mark = Sight(sheet, "Chosen", {84, 84});
    mark.color = theme.warning;
    // Half of the size of 84, which makes the mark a circle, and the border turns it into a ring.
    mark.radius = 42;
    mark.border = 8;
    view._map_icon_select = Rect::Of(mark.object());
    // The mark is hidden until the player chooses a place.
    mark.object().SetActive(false);
    view._shop_name = &ui::Text(sheet, "Shop", "", {.weight = FontWeight::Bold, .horizontal = Align::Middle});
    view._shop_name->plate = theme.plate;
    Centered(*view._shop_name, {480, 48});
    view._shop_name->object().SetActive(false);
    view._start_point_label =
        &ui::Text(frame, "Place", "", {.size = theme.heading, .weight = FontWeight::Bold});
    view._start_point_label->plate = theme.plate;
    Rect::Of(view._start_point_label->object())->AnchorAt({0, 1}, {0, 1}, {28, -20}).size = {800, 60};
    return view;
}

}

static const AuthoredTemplate mapPlaceCell("MapMenu/Cell", [](SceneObject& root) {
    using Cell = MapListCellView;
    // The root has the height of a plain place row, although the column below also holds a region
    // line and a map line. Their heights are constants of the cell class, so change them there.
    parts::SizedRoot(root, {placesWidth, Cell::place_height});
    auto& cell = root.Add<Cell>();
    auto& rows = ui::Column(root, "Rows", {.spacing = 0, .padding = {frameRoom, 0}, .stretch = true});
    cell._region_label = &parts::Line(rows, "Region", Cell::region_height,
                                      {.size = theme.heading, .weight = FontWeight::Bold});
    auto& map = ui::Row(rows, "Map", {.spacing = 16, .padding = {24, 4}});
    ui::Sized(map, {-1, Cell::map_height});
    cell._map_row = &map.object();
    cell._field_label = &parts::Line(map, "Field", 48, {.color = theme.faint, .weight = FontWeight::Bold});
    // The first three signs have the same character and differ only in colour. The player's sign
    // shares its green with the offer sign and differs by its character, which means "now".
    cell._mapIcon = &parts::Sign(map, "#F0B429", "！", 44);
    cell._requestIcon = &parts::Sign(map, "#3D6FC7", "！", 44);
    cell._offerIcon = &parts::Sign(map, "#4CC38A", "！", 44);
    cell._playerIcon = &parts::Sign(map, "#4CC38A", "今", 44);

    auto& place = ui::Area(rows, "Place");
    ui::Sized(place, {-1, Cell::place_height});
    parts::Shape(place, "Off", theme.raised, theme.radius);
    cell._chosenMark = &parts::ChosenRow(place, "On").object();
    cell._nameLabel = &ui::Text(place, "Name", "");
    cell._nameLabel->wrap = false;
    Rect::Of(cell._nameLabel->object())->Fill(48, 0, 24, 0);
    // The button covers the place line only, so a tap on the region or map line above does not
    // choose the place.
    cell._button = &ui::Fill(place, "Button", {0, 0, 0, 0}).object().Add<CustomButton>();
});

static const AuthoredScene mapMenu("Assets/Scenes/Map", [](Scene& scene) {
    auto& menu = parts::MenuScreen<MapMenuScene>(scene, "Map");
    SceneObject& screen = menu.object();
    menu._backButton = &parts::MenuBackButton(screen);
    menu._map_2d_controller = &View(screen);

    menu._map_list = &parts::Items<MapPlace>(screen, "Places", "MapMenu/Cell");
    Rect& room = Rect::Of(menu._map_list->object())->Fill(64, 136, 0, 200);
    // Fill has stretched the list in both directions. Moving the right anchor and the pivot to the
    // left edge gives it a fixed width, while the height still follows the screen. It starts at 64
    // - 10 = 54, so the rows without their frame begin at 64.
    room.anchorMax.x = 0;
    room.pivot.x = 0;
    room.position.x = 64 - frameRoom;
    room.size.x = placesWidth;
    parts::Localised(*menu._map_list->_empty->Get<Label>(), "MapMenu", "NO_MAP");

    // The key serves both as the object's name and as the key of the localised text.
    const auto button = [&](const char* key, ui::ButtonKind kind, float x) {
        auto& made = ui::PushButton<CustomButton>(screen, key, "", kind, {392, 88});
        parts::Localised(*made.object().GetInChildren<Label>(), "MapMenu", key);
        Rect::Of(made.object())->AnchorAt({0, 0}, {0, 0}, {x, 92});
        parts::ButtonGlyph(made);
        return &made;
    };
    menu._quest_info_button = button("QUEST_DETAIL", ui::ButtonKind::Plain, 64);
    // The first button is 392 wide and 16 are left between the two, so this one starts at 472 and
    // ends at 864, level with the rows.
    menu._move_button = button("MAP_MOVE", ui::ButtonKind::Main, 64 + 408);
    menu._map_list->_choosesOnFocus = true;
    menu._map_list->_decideButton = menu._move_button;
    menu._popups = &ui::Area(screen, "Popups").object();
});

static const AuthoredTemplate mapQuestPopup(MapQuestInfoPopup::address, [](SceneObject& root) {
    auto& popup = root.Add<MapQuestInfoPopup>();
    auto& rows = parts::PopupFrame(popup, {1200, 720});
    auto& page = ui::Row(rows, "Page", {.spacing = 32});
    ui::Sized(page, {-1, 100}, 1);
    // The row places its parts in the order of creation, so the right arrow is made only after the
    // words.
    const auto arrow = [&](const char* name, const char* sign) {
        return &ui::PushButton<CustomButton>(page, name, sign, ui::ButtonKind::Plain, {64, 120});
    };
    popup._leftButton = arrow("Left", "‹");
    auto& words = ui::Column(page, "Words", {.spacing = 16, .along = Align::Middle, .stretch = true});
    ui::Sized(words, {-1, 360}, 1);
    auto& head = ui::Row(words, "Kind", {.spacing = 16});
    ui::Sized(head, {-1, 64});
    popup._iconImage = &ui::Picture(head, "Icon", {56, 56});
    popup._iconImage->color = Color(1);
    popup._typeLabel = &parts::Line(head, "Type", 48, {.color = theme.faint});
    popup._titleLabel = &parts::Line(words, "Title", 60, {.size = theme.heading, .weight = FontWeight::Bold});
    popup._explanationLabel = &ui::Text(words, "Explanation", "");
    popup._explanationLabel->vertical = Align::Start;
    ui::Sized(*popup._explanationLabel, {-1, 200});
    popup._rightButton = arrow("Right", "›");
    auto& dots = AuthoredTemplate::Find("UI/Common/DotIndicator")->Instantiate(rows.object());
    popup._dotIndicator = &dots.GetRequired<DotIndicator>();
    ui::Sized(*popup._dotIndicator, {-1, 24});
});
