/*
 * Builds what a battle shows above enemies, and the floating damage numbers and status texts. The
 * two templates for enemies stack their parts by height over a root that has no height itself,
 * with the gauges and icons taken from `solvane::parts`. The other templates consist of a few
 * pictures or labels and the animations that move them. An animation is a sheet whose tracks find
 * their targets by object name, registered as a named state, so the names of objects and states
 * must be kept in step.
 */
#include "content/ui/BattleParts.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/battle/ui/AttackSignUI.h"
#include "game/battle/ui/DamageUI.h"
#include "game/battle/ui/MultipleGauge.h"
#include "game/battle/ui/StatusEffectText.h"

using namespace solvane;

namespace {

constexpr float signSize = 72;

// The warning of an enemy's attack. It is white if guarding stops the attack, and red if the attack breaks
// the guard.
void AttackSign(SceneObject& root, float height) {
    // Holds both marks in the same place. The animations scale this object and switch the marks
    // below it.
    Rect& place = ui::Area(root, "AttackSign");
    place.AnchorAt({0.5f, 0}, {0.5f, 0}, {0, height}).size = {signSize, signSize};
    auto& sign = place.object().Add<AttackSignUI>();
    const SpriteLook white = {
        .color = "#F2F5FB", .textColor = "#10141F", .text = "！", .width = 96, .height = 96, .radius = 48};
    SpriteLook red = white;
    red.color = "#E5203D";
    red.textColor = "#FFFFFF";
    // The names given here are the paths that the tracks of `pulse` use.
    for (auto [name, look] : {std::pair("White", white), {"Red", red}}) {
        auto& mark = ui::Picture(place, name, {signSize, signSize}, Paint(look));
        mark.hittable = false;
        mark.radius = signSize / 2;
        mark.shadow = {0, 0, 0, 0.6f};
    }
    // Each sheet sets both marks, one active and the other not, so a change of state swaps them
    // and cannot leave both visible. The empty path stands for the animated object itself, which
    // shrinks from 1.25 to 0.95 and then jumps back, like a beat.
    const auto pulse = [](const char* shown, const char* hidden) {
        auto sheet = std::make_shared<AnimationSheet>();
        sheet->seconds = 0.4f;
        sheet->wrap = Wrap::Loop;
        sheet->tracks = {{"", Animated::Scale, {{0, 1.25f}, {0.4f, 0.95f}}},
                         {shown, Animated::Active, {{0, 1}}},
                         {hidden, Animated::Active, {{0, 0}}}};
        return sheet;
    };
    // Must come before the next line, which requires the `StateAnimation` to exist on the object.
    sign.anim_player = &parts::AnimationPlayer(place.object(), "AttackRoop", pulse("White", "Red"));
    place.object().GetRequired<StateAnimation>().AddState("GuardBreakRoop", pulse("Red", "White"));
    place.object().SetActive(false);
}

// The place of the exclamation mark that shows which enemy saw the player first.
void Noticing(HPBar& bar, float height) {
    Rect& place = ui::Area(bar, "Noticing");
    place.AnchorAt({0.5f, 0}, {0.5f, 0}, {0, height}).size = {signSize, signSize};
    bar.exclamation_mark_parent = &place.object();
}

// A number starts at the scale `pop`, reaches its normal size after 0.15 seconds and rises by
// `rise` over the whole time. It fades out in the last 0.25 seconds: with `seconds` at 0.8, from
// 0.55 on. `seconds` must be more than 0.3, or the alpha keys would be out of order.
SheetPtr NumberSheet(float pop, float rise, float seconds) {
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = seconds;
    sheet->tracks = {{"Number", Animated::Scale, {{0, pop}, {0.15f, 1}}},
                     {"Number", Animated::MoveY, {{0, 0}, {seconds, rise}}},
                     {"Number", Animated::Alpha, {{0, 0}, {0.05f, 1}, {seconds - 0.25f, 1}, {seconds, 0}}}};
    return sheet;
}

// Moves the text from `from` to `to` in 0.6 seconds. The keys in `alpha` should stay within that
// time.
SheetPtr TextSheet(float from, float to, std::vector<AnimationKey> alpha) {
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = 0.6f;
    sheet->tracks = {{"Text", Animated::MoveY, {{0, from}, {0.6f, to}}, false},
                     {"Text", Animated::Alpha, std::move(alpha)}};
    return sheet;
}

// The colours of a boss's layers of HP, from back to front.
const Color layerColors[] = {ParseColor("#4C8DFF"), ParseColor("#8C5BD9"), ParseColor("#4CC38A"),
                             ParseColor("#F0B429"), parts::battleRed};

// Adds a row of marks above the right end of the bar, one for each layer of HP. The mark on the left stands
// for the front layer.
void LayerMarks(MultipleGauge& gauge) {
    constexpr float size = 18;
    // Needs the bar's plate, so `HpLook` must run first. The size of 0 is a placeholder, since the
    // layout below fits the plate to its marks.
    Image& plate = parts::BattlePlate(*gauge.back_ground_image, "Marks", {0, 0}, 0);
    Rect::Of(plate.object())->AnchorAt({1, 1}, {1, 0}, {0, 4});
    // Half the plate's height: a mark of 18 and the padding of 5 above and below make 28, and the
    // radius is 14.
    plate.radius = size / 2 + 5;
    gauge.multiple_gauge_ui_base = &plate;
    auto& row = plate.object().Add<LayoutGroup>();
    row.flow = Flow::Row;
    row.spacing = 5;
    row.padding = {8, 5};
    row.fitWidth = row.fitHeight = true;
    for (const Color& color : layerColors) {
        auto& image = ui::Picture(plate, "Mark", {size, size});
        image.color = color;
        image.radius = size / 2;
        image.hittable = false;
        // Puts each new mark before the earlier ones, so the last colour, that of the front layer,
        // ends up on the left. The list below keeps the order from back to front, the same as the
        // list of fills, so an index means the same layer in both.
        image.object().SetSiblingIndex(0);
        auto& mark = image.object().Add<MultipleMemory>();
        mark.main_image = &image;
        image.object().Add<StateAnimation>().AddInOut(PopSheet(0.15f));
        mark.ui_anim_player = &image.object().Add<UISimpleAnimationPlayer>();
        gauge.multiple_gauge_ui_list.push_back(&mark);
    }
}

}

// The gauges and icons above an enemy. From bottom to top: the guard gauge, HP, status effects and the
// warning of an attack.
static const AuthoredTemplate enemyHp("Main/Battle/EnemyHP", [](SceneObject& root) {
    // With a height of 0, the heights below count from the root's own position. The guard gauge
    // reaches from 4 to 16, the HP bar from 20 to 38, the status icons from 52 to 82, and the
    // attack sign starts at 96.
    root.Add<Rect>().size = {180, 0};
    parts::Guard(root, {130, 12}, 4);
    auto& bar = root.Add<HPBar>();
    parts::HpLook(bar, {170, 18}, 20, {{parts::battleRed}});
    parts::StatusIcons(root, 5, 30, 52);
    AttackSign(root, 96);
    Noticing(bar, 96);
});

static const AuthoredTemplate bossHp("Main/Battle/EnemyBossHP", [](SceneObject& root) {
    root.Add<Rect>().size = {420, 0};
    parts::Guard(root, {300, 14}, 4);
    auto& gauge = root.Add<MultipleGauge>();
    // Keeps all five fills, one for each layer, while a common enemy's bar needs only the front
    // one that `HpLook` sets.
    gauge.multiple_gauge_fill_ui_list = parts::HpLook(gauge, {420, 28}, 22, layerColors);
    LayerMarks(gauge);
    auto& effects = parts::StatusIcons(root, 6, 34, 58);
    effects.object().GetRequired<LayoutGroup>().along = Align::Start;
    // Makes room for the layer marks on the right. The row is 244.8 wide, so it now ends 52.4
    // right of the centre. The marks, 126 wide with all five shown, start at 84. Without the
    // shift, the row would reach 122.4 and overlap them.
    Rect::Of(effects.object())->position.x = -70;
    AttackSign(root, 106);
    Noticing(gauge, 106);
});

static const AuthoredTemplate exclamation("Main/ExclamationMark", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    auto& mark = ui::Picture(root, "Mark", {signSize * 1.4f, signSize * 1.4f},
                             Paint({.color = "#00000000",
                                    .textColor = "#F0B429",
                                    .text = "！",
                                    .width = 128,
                                    .height = 128,
                                    .outline = 8}));
    mark.hittable = false;
    // The mark jumps up past its place, grows to 1.3 and settles after 0.24 seconds. It stays
    // until 1.1 seconds and then fades out.
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = 1.4f;
    sheet->tracks = {{"Mark", Animated::MoveY, {{0, -24}, {0.12f, 14}, {0.24f, 0}}},
                     {"Mark", Animated::Scale, {{0, 0.3f}, {0.12f, 1.3f}, {0.24f, 1}}},
                     {"Mark", Animated::Alpha, {{0, 1}, {1.1f, 1}, {1.4f, 0}}}};
    parts::AnimationPlayer(root, "In", sheet);
});

static const AuthoredTemplate damage("Battle/DamageUI", [](SceneObject& root) {
    root.Add<Rect>().size = {0, 0};
    root.Add<CanvasGroup>().blocksPointers = false;
    auto& number = root.Add<DamageUI>();
    // Holds the digits, the text, the "CRITICAL" label and the arrow, so that they move as one.
    // `NumberSheet` finds it by the name "Number".
    Rect& all = ui::Area(root, "Number");
    number.parent_trans = &all.object();
    // How to make one digit: a bare image without a sprite, since the digit is not known yet.
    number.number_obj = {"Digit", [](SceneObject& digit) {
                             digit.Add<Rect>();
                             digit.Add<Image>().hittable = false;
                         }};
    number.custom_text =
        &ui::Text(all, "Text", "", {.weight = FontWeight::Bold, .horizontal = Align::Middle});
    number.custom_text->wrap = false;
    number.custom_text->outline = 4;
    Rect::Of(number.custom_text->object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}).size = {480, 130};
    Label& critical = ui::Text(all, "Critical", "CRITICAL",
                               {.size = theme.small,
                                .color = theme.warning,
                                .weight = FontWeight::Bold,
                                .horizontal = Align::Middle});
    critical.outline = 3;
    Rect::Of(critical.object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}).size = {240, 36};
    number.critical_obj = &critical.object();
    number.critical_pos_y = 54;
    number.Compatibility_icon = &parts::Arrow(all, 40);
    // The position of the arrow `Compatibility_icon` relative to the number's first digit, for each value of
    // this digit. The arrow is closer to a 1, because a 1 is narrow.
    number.compatibility_pos_list.fill({-40, 0});
    number.compatibility_pos_list[1] = {-34, 0};
    number.ui_anim_player = &parts::AnimationPlayer(root, "Damage", NumberSheet(1.6f, 16, 0.8f));
    // The states differ in their numbers only. A critical hit starts larger, at 2.4 instead of
    // 1.6, and lasts 0.2 seconds longer. "Heel" starts small, at 0.7, and rises by 30 instead of
    // 16.
    root.GetRequired<StateAnimation>()
        .AddState("Critical", NumberSheet(2.4f, 16, 1))
        .AddState("Heel", NumberSheet(0.7f, 30, 1));
});

static const AuthoredTemplate statusText("Battle/StatusEffectText", [](SceneObject& root) {
    root.Add<Rect>().size = {0, 0};
    root.Add<CanvasGroup>().blocksPointers = false;
    auto& text = root.Add<StatusEffectText>();
    text.label = &ui::Text(root, "Text", "",
                           {.size = theme.body, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    text.label->outline = 4;
    text.label->wrap = false;
    Rect::Of(text.label->object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}).size = {560, 44};
    // The text moves up by its height while it appears, which makes room for the next text.
    text.ui_animation_player =
        &parts::AnimationPlayer(root, "TextIn", TextSheet(0, 48, {{0, 0}, {0.12f, 1}}));
    // Starts at 48, where "TextIn" ends, so that the text does not jump between the two states. It
    // moves up by another 48 and fades in the second half.
    root.GetRequired<StateAnimation>().AddState("TextOut", TextSheet(48, 96, {{0, 1}, {0.3f, 1}, {0.6f, 0}}));
});
