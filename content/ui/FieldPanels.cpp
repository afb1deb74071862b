/*
 * Builds the panels of the field: the round minimap, the two story blocks, the challenge display
 * and the story destination pop-up. Each static template ties a key to a builder, which makes the
 * widgets and connects them to the game component that will drive them. Helpers such as MapLook
 * and StoryBlock do the larger parts and return what the builder still has to connect. Several
 * parts start inactive or fully transparent and stay so until something shows them.
 */
#include "content/ui/BattleParts.h"
#include "content/ui/Windows.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/field/free/FreeChallengeList.h"
#include "game/field/scene/Minimap.h"
#include "game/field/scene/StoryProgressUI.h"

using namespace solvane;

namespace {

// The map

// A cone that shows the camera's field of view on the map. It begins in the middle of the map and points
// down.
MeshGraphic& ViewCone(ui::Parent parent) {
    // The half angle is in radians, so the cone opens by 1.2 in total, about 69 degrees.
    constexpr float length = 120, half = 0.6f;
    constexpr int steps = 12;
    auto& cone = ui::Area(parent, "View").object().Add<MeshGraphic>();
    cone.hittable = false;
    // The square has sides of twice the length, so its middle is at (length, length). The vertices
    // below use that point as their origin.
    Rect::Of(cone.object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}).size = glm::vec2(2 * length);
    // The tip has an alpha of 0.6 and the rim has 0, so the cone fades out with distance.
    cone.vertices.push_back({glm::vec2(length), {0, 0}, {1, 1, 1, 0.6f}});
    for (int step = 0; step <= steps; ++step) {
        // Runs evenly from -half to +half: step 0 gives -0.6, step 6 gives 0 and step 12 gives
        // 0.6. The angle is measured from the vertical axis, so 0 is the middle of the cone.
        const float angle = half * (2 * float(step) / steps - 1);
        const glm::vec2 end = length * glm::vec2(std::sin(angle), std::cos(angle));
        cone.vertices.push_back({length + end, {0, 0}, {1, 1, 1, 0}});
        // The first rim point has no neighbour yet, so it makes no triangle.
        if (step == 0) continue;
        // The tip is vertex 0, so the rim point of a step has the index step + 1. Each triangle
        // joins the tip, the previous rim point and this one: step 1 gives 0, 1, 2 and step 12
        // gives 0, 12, 13.
        for (int corner : {0, step, step + 1})
            cone.indices.push_back(uint16_t(corner));
    }
    return cone;
}

SceneObject& OtherFieldMark(ui::Parent parent) {
    auto& mark =
        ui::Picture(parent, "OtherField", {52, 52},
                    Paint({.color = "#F0B429", .text = "！", .width = 64, .height = 64, .radius = 32}));
    mark.hittable = false;
    // The pivot is the middle of the mark, so 42 is the distance from the corner to its centre.
    Rect::Of(mark.object())->AnchorAt({0, 1}, {0.5f, 0.5f}, {42, -42});
    mark.object().SetActive(false);
    return mark.object();
}

Minimap& MapLook(ui::Parent parent, float radius) {
    constexpr float edge = 10;
    auto& plate = ui::Fill(parent, "Map", parts::battlePlate);
    // The plate is larger than the picture by the edge on each side. With a radius of 150 it needs
    // a square of 320 to look round, which is the size of the frame in the minimap template.
    plate.radius = radius + edge;
    auto& map = plate.object().Add<Minimap>();
    parts::ButtonCursor(plate.object().Add<CustomButton>(), radius + edge);
    // This is the radius of the picture and not its full width: 150 for a picture 300 wide.
    map._map_size = radius;
    map._map_image = &parts::Shape(plate, "Picture", Color(1), radius);
    Rect::Of(map._map_image->object())->Fill(edge, edge, edge, edge);
    // The cone is added after the picture and before the edge, so it lies over the map and under
    // the ring.
    map._player_direction_object = &ViewCone(plate).object();
    parts::Shape(plate, "Edge", parts::battleEdge, radius + edge, 3);
    auto& north = ui::Text(plate, "North", "北",
                           {.size = theme.small, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    north.plate = theme.plate;
    Rect::Of(north.object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -8}).size = {40, 34};
    map.frame_parent = &ui::Area(plate, "Frame").object();
    map.mission_icon = &OtherFieldMark(plate);
    // The prefab is a small builder and not a template with a key. It gives each marker a size and
    // an image that lets clicks through to the map's button.
    map._marker_prefab = {"Marker", [](SceneObject& root) {
                              root.Add<Rect>().size = {40, 40};
                              root.Add<Image>().hittable = false;
                          }};
    map.marker_icon_prehabs = {{Minimap::MarkerID::Player, "MapIcon_Player"},
                               {Minimap::MarkerID::MainQuest, "MapIcon_MainQuest"},
                               {Minimap::MarkerID::SabQuest, "MapIcon_SubQuest"},
                               {Minimap::MarkerID::Offer, "MapIcon_Offer"}};
    // The map is hidden until a field with a map is loaded.
    plate.object().SetActive(false);
    return map;
}

// The story

StoryProgressUI::Story StoryBlock(ui::Parent column, const char* name, const char* color, const char* sign) {
    // Builds one block and returns pointers to its parts. The block starts inactive, so an unused
    // story takes no place on the screen.
    auto& plate = ui::Picture(column, name, {470, 108});
    plate.color = parts::battlePlate;
    plate.radius = 16;
    StoryProgressUI::Story story;
    story.block = &plate.object();
    story.button = &plate.object().Add<CustomButton>();
    parts::Shape(plate, "Edge", parts::battleEdge, 16, 2);
    parts::ButtonCursor(*story.button, 20);
    story.icon = &ui::Picture(plate, "Icon", {56, 56},
                              Paint({.color = color, .text = sign, .width = 72, .height = 72, .radius = 36}));
    story.icon->hittable = false;
    Rect::Of(story.icon->object())->AnchorAt({0, 0.5f}, {0, 0.5f}, {16, 0});
    story.text = &ui::Text(plate, "Text", "", {.size = theme.small, .weight = FontWeight::Bold});
    // A long text is made smaller to fit its box, but a short one never grows beyond the small
    // size.
    story.text->autoSize = true;
    story.text->maxSize = theme.small;
    // The left margin of 88 is 16 + 56 for the icon and 16 for the gap. The text is 108 - 10 - 42
    // = 56 high and ends 2 above the caption line.
    Rect::Of(story.text->object())->Fill(88, 10, 16, 42);
    auto& caption = ui::Text(plate, "Caption", "場所", {.size = theme.tiny});
    Rect::Of(caption.object())->Fill(88, 68, 16, 10);
    story.destination_text =
        &ui::Text(plate, "Destination", "", {.size = theme.tiny, .color = theme.warning});
    Rect::Of(story.destination_text->object())->Fill(140, 68, 16, 10);
    plate.object().SetActive(false);
    return story;
}

}

static const AuthoredTemplate minimap("Main/Minimap", [](SceneObject& root) {
    constexpr float radius = 150;
    // The height holds the map frame of 320, a gap of 8 and the plate of 44 with the name of the
    // place.
    root.Add<Rect>().AnchorAt({1, 1}, {1, 1}, {-28, -144}).size = {320, 372};
    Rect& frame = ui::Area(root, "Frame").AnchorAt({0.5f, 1}, {0.5f, 1}, {0, 0});
    frame.size = {320, 320};
    auto& map = MapLook(frame, radius);
    auto& place = ui::Picture(root, "Place", {320, 44});
    place.color = parts::battlePlate;
    place.radius = 22;
    place.hittable = false;
    Rect::Of(place.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 0});
    map.MapLocationText = &ui::Text(
        place, "Name", "", {.size = theme.small, .weight = FontWeight::Bold, .horizontal = Align::Middle});
});

static const AuthoredTemplate storyProgress("Main/StoryProgress", [](SceneObject& root) {
    root.Add<Rect>();
    auto& column = root.Add<LayoutGroup>();
    column.spacing = 12;
    // Without stretching, the blocks keep their own width of 470.
    column.stretch = false;
    auto& panel = root.Add<StoryProgressUI>();
    panel.main_story = StoryBlock(root, "Main", "#F0B429", "主");
    panel.sub_story = StoryBlock(root, "Sub", "#3D6FC7", "副");
});

// The stamp appears enlarged, and shrinks to its normal size.
static SheetPtr StampSheet() {
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = 0.8f;
    // Both tracks repeat their final value at 0.8, so the stamp stays still and visible after it
    // has reached its normal size at 0.2.
    sheet->tracks = {{"", Animated::Alpha, {{0, 0}, {0.15f, 1}, {0.8f, 1}}},
                     {"", Animated::Scale, {{0, 1.8f}, {0.2f, 1}, {0.8f, 1}}}};
    return sheet;
}

static const AuthoredTemplate freeChallenge("Main/FreeChallengeList", [](SceneObject& root) {
    // The minimap ends at 144 + 372 = 516 from the top, so the offset of 522 used below leaves a
    // gap of 6. Move both together.
    constexpr glm::vec2 size = {470, 104};
    // The list is below the map, where it covers little of the field.
    root.Add<Rect>().AnchorAt({1, 1}, {1, 1}, {-28, -522}).size = size;
    auto& list = root.Add<FreeChallengeList>();
    auto& cell = ui::Fill(root, "Cell", parts::battlePlate);
    cell.radius = 16;
    cell.hittable = false;
    // The cell is active but invisible at first, and the fade animation added below brings it in.
    cell.object().Add<CanvasGroup>().alpha = 0;
    parts::Shape(cell, "Edge", parts::battleEdge, 16, 2);
    auto& sign =
        ui::Picture(cell, "Sign", {52, 52},
                    Paint({.color = "#4CC38A", .text = "目", .width = 72, .height = 72, .radius = 36}));
    sign.hittable = false;
    Rect::Of(sign.object())->AnchorAt({0, 0.5f}, {0, 0.5f}, {16, 0});
    list.challenge_title_text =
        &ui::Text<CustomRichText>(cell, "Title", "", {.size = theme.tiny, .color = theme.faint});
    Rect::Of(list.challenge_title_text->object())->Fill(84, 6, 16, 72);
    auto& text =
        ui::Text<CustomRichText>(cell, "Text", "", {.size = theme.small, .weight = FontWeight::Bold});
    text.autoSize = true;
    text.maxSize = theme.small;
    Rect::Of(text.object())->Fill(84, 32, 16, 6);

    auto& challenge = cell.object().Add<FreeChallengeCell>();
    list.challenge_cell = &challenge;
    challenge.mission_text = &text;
    cell.object().Add<StateAnimation>().AddInOut(FadeSheet(0.3f));
    challenge.ui_animation_player = &cell.object().Add<UISimpleAnimationPlayer>();
    auto& stamp = ui::Picture(cell, "Clear", {150, 60});
    stamp.color = theme.warning;
    stamp.radius = 12;
    stamp.hittable = false;
    // The pivot is the middle of the stamp, so it shrinks towards its centre. At -92, with half a
    // width of 75, its right edge is 17 from the edge of the cell.
    Rect::Of(stamp.object())->AnchorAt({1, 0.5f}, {0.5f, 0.5f}, {-92, 0});
    stamp.object().Add<CanvasGroup>().alpha = 0;
    auto& done =
        ui::Text(stamp, "Done", "達成！",
                 {.color = theme.background, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    done.hittable = false;
    auto& look = stamp.object().Add<StateAnimation>();
    // The stamp has its own group and player, so it can appear and vanish apart from the cell.
    // ClearOut uses the fade with a factor of -1, which runs it backwards.
    look.AddState("ClearIn", StampSheet()).AddState("ClearOut", FadeSheet(), -1);
    challenge.clear_animation_player = &stamp.object().Add<UISimpleAnimationPlayer>();
});

static const AuthoredTemplate storyDestination("Main/StoryDestination", [](SceneObject& root) {
    auto& popup = root.Add<StoryDestinationPopup>();
    // The window is a separate component on the same object. It gets the frame and the body text,
    // while the pop-up itself keeps only the window and the quest icon.
    popup.window = &root.Add<CommonWindow>();
    auto& row = ui::Row(parts::PopupFrame(*popup.window, {900, 520}), "Row", {.spacing = 32, .grow = 1});
    popup.quest_icon = &ui::Picture(row, "Quest", {96, 96});
    popup.quest_icon->color = Color(1);
    popup.window->_bodyLabel = &ui::Text(row, "Body", "");
    ui::Sized(*popup.window->_bodyLabel, {-1, 160}, 1);
});
