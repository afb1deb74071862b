/*
 * Builds the scene objects for HP bars, guard gauges, portraits and status icons, and stores
 * references to them in the components that use them. `HpLook` and `Guard` work alike: they make a
 * plate with `BattlePlate`, stack fills on it with `BattleBar`, and add the edge after the fills
 * so that it lies on top. `GuardMotions` makes the sequences that `Guard` stores; they find the
 * plate by its object name, so that name and the path must agree.
 */
#include "content/ui/BattleParts.h"

#include "engine/ui/SheetClip.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/battle/ui/PartyCharaButton.h"

namespace solvane::parts {

Image& BattlePlate(ui::Parent parent, std::string name, glm::vec2 size, float height) {
    auto& plate = ui::Picture(parent, std::move(name), size);
    Rect::Of(plate.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, height});
    plate.color = battlePlate;
    // Half the height gives round ends, up to a radius of 8: a plate 12 high gets 6, one 18 high
    // gets 8.
    plate.radius = std::min(size.y / 2, 8.0f);
    plate.hittable = false;
    return plate;
}

Image& BattleBar(Image& plate, std::string name, Color color) {
    // The fill is inset by 3, so its corners are tighter than the plate's. A plate less than 4
    // high would make this radius negative.
    auto& fill = Shape(plate, std::move(name), color, plate.radius - 2);
    Rect::Of(fill.object())->Fill(3, 3, 3, 3);
    fill.fill = FillKind::FromLeft;
    return fill;
}

static Image& Edge(Image& plate) { return Shape(plate, "Edge", battleEdge, plate.radius, 2); }

// `colors` must not be empty, because `fills.back()` needs an element. The result keeps the order
// of `colors`, so a caller can match a fill to its colour by index.
std::vector<Ref<Image>> HpLook(HPBar& bar, glm::vec2 size, float height, std::span<const Color> colors) {
    Image& plate = BattlePlate(bar, "Bar", size, height);
    bar.back_ground_image = &plate;
    std::vector<Ref<Image>> fills;
    for (const Color& color : colors)
        fills.push_back(&BattleBar(plate, "Fill", color));
    bar.fill_image = fills.back();
    Edge(plate);
    const float icon = size.y + 14;
    bar.element_icon = &ui::Picture(plate, "Style", {icon, icon});
    Rect::Of(bar.element_icon->object())->AnchorAt({0, 0.5f}, {0.5f, 0.5f}, {-6, 0});
    bar.element_icon->color = Color(1);
    bar.element_icon->hittable = false;
    bar.element_icon->object().SetActive(false);
    bar.compatibility_icon = &Arrow(plate, icon);
    // Half the arrow's width plus 2 leaves a gap of 2 beside the plate. For a bar 18 high, `icon`
    // is 32 and the offset 18.
    Rect::Of(bar.compatibility_icon->object())->AnchorAt({1, 0.5f}, {0.5f, 0.5f}, {icon / 2 + 2, 0});
    return fills;
}

CompatibilityIcon& Arrow(ui::Parent parent, float size) {
    auto& image =
        ui::Picture(parent, "Compatibility", {size, size},
                    Paint({.color = "#00000000", .text = "▶", .width = 96, .height = 96, .outline = 7}));
    image.hittable = false;
    auto& arrow = image.object().Add<CompatibilityIcon>();
    arrow.icon = &image;
    arrow.advantage_data = {{}, theme.warning, 1};
    arrow.dis_advantage_data = {{}, theme.accent, -1};
    image.object().SetActive(false);
    return arrow;
}

GuardGauge& Guard(ui::Parent parent, glm::vec2 size, float height) {
    Rect& root = ui::Area(parent, "Guard");
    root.AnchorAt({0.5f, 0}, {0.5f, 0}, {0, height}).size = size;
    auto& gauge = root.object().Add<GuardGauge>();
    // `root` already stands at `height`, so the plate sits at 0 within it. The name "Look" is the
    // path given to `GuardMotions` below.
    Image& plate = BattlePlate(root, "Look", size, 0);
    gauge.back_ground_image = &plate;
    gauge.back_fill_image = &BattleBar(plate, "Lost", theme.text);
    gauge.fill_image = &BattleBar(plate, "Fill", theme.accent);
    gauge.break_fill_image = &BattleBar(plate, "Broken", theme.warning);
    // A child of the "Lost" fill, centred on its left end. It is 6 higher than the plate, so it
    // sticks out by 3 above and below.
    auto& spark = ui::Picture(*gauge.back_fill_image, "Spark", {4, size.y + 6});
    Rect::Of(spark.object())->AnchorAt({0, 0.5f}, {0.5f, 0.5f}, {0, 0});
    spark.color = theme.text;
    spark.radius = 2;
    spark.hittable = false;
    gauge.back_fill_particle_rect = Rect::Of(spark.object());
    gauge.frame_image = &Edge(plate);
    gauge.sequences = GuardMotions(root.object(), "Look", false);
    return gauge;
}

void MemberFace(PartyCharaButton& member, float size) {
    auto& face = ui::Picture(member, "Face", {size, size});
    Rect::Of(face.object())->AnchorAt({0, 0.5f}, {0, 0.5f}, {6, 0});
    face.color = Color(1);
    face.hittable = false;
    face.fit = PictureFit::Cover;
    member.chara_icon = &face;
    // This goes through `member.button`, which must be set before the call.
    member.button->_subGraphics.push_back(&face);
}

StatusEffectIconList& StatusIcons(ui::Parent parent, int count, float size, float height) {
    auto& row = ui::Row(parent, "StatusEffects", {.spacing = size * 0.2f, .along = Align::Middle});
    // Five icons of 30 get a width of 180; the icons and their four gaps of 6 take 174.
    Rect::Of(row.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, height}).size = {size * 1.2f * float(count),
                                                                                size};
    auto& list = row.object().Add<StatusEffectIconList>();
    for (int i = 0; i < count; ++i) {
        auto& slot = ui::Picture(row, "Icon", {size, size});
        slot.color = Color(1);
        slot.hittable = false;
        slot.object().SetActive(false);
        list.icon_slot_list.push_back(&slot);
    }
    return list;
}

GuardSequences GuardMotions(SceneObject& object, const std::string& path, bool stays) {
    using Keys = std::vector<AnimationKey>;
    auto& look = object.GetOrAdd<StateAnimation>();
    const auto make = [&](float seconds, Keys scale, Keys alpha, bool loop = false) {
        auto sheet = std::make_shared<AnimationSheet>();
        sheet->seconds = seconds;
        sheet->tracks = {{path, Animated::Scale, std::move(scale)},
                         {path, Animated::Alpha, std::move(alpha)}};
        auto& sequence = object.Add<SequencePlayer>();
        sequence.manual = true;
        sequence.loop = loop;
        // "Look" is only the name that ties the clip to `Bind` below. It is independent of `path`,
        // which the tracks use.
        sequence.AddClip<SheetClip>("Look", 0, seconds).sheet = std::move(sheet);
        sequence.Bind("Look", &look);
        return Ref<SequencePlayer>(&sequence);
    };
    GuardSequences made;
    made.play_guard_anim = make(0.2f, {{0, 1.12f}, {0.2f, 1}}, {{0, 0.4f}, {0.2f, 1}});
    made.hit_anim = make(0.25f, {{0, 1.2f}, {0.25f, 1}}, {{0, 1}});
    made.break_anim = make(0.5f, {{0, 1.4f}, {0.1f, 0.9f}, {0.2f, 1.15f}, {0.5f, 1}}, {{0, 1}});
    // Both loops end on the values they start with, so that they repeat without a jump.
    made.charge_anim = make(1.2f, {{0, 1}}, {{0, 1}, {0.6f, 0.8f}, {1.2f, 1}}, true);
    made.break_charge_anim = make(0.8f, {{0, 1}, {0.4f, 0.94f}, {0.8f, 1}}, {{0, 1}}, true);
    made.charge_end_anim = make(0.4f, {{0, 1.15f}, {0.4f, 1}}, {{0, 1}, {0.4f, stays ? 1.0f : 0.0f}});
    return made;
}

}
