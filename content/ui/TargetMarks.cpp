/*
 * Builds the marks that battles put on targets and party members: the lock-on marker, the ripples
 * for healing and harm, and the target indicator. Each is a template that other code finds by its
 * address. The marker and the indicator hand their parts to a game component that controls them,
 * while a ripple plays by itself as soon as it is built. The marks with a `CanvasGroup` let
 * pointers through, so they don't block the controls beneath them.
 */
#include "content/ui/BattleParts.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/ui/LockOnMarker.h"
#include "game/battle/ui/TargetIndicator.h"

using namespace solvane;

namespace {

// Four corners that close in on the target.
SheetPtr Closing() {
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = 0.25f;
    // The corners shrink from 2.2 times their size and turn by 135 degrees, from -90 to 45, so the
    // square comes to rest on its tip. They are fully visible at 0.12, about halfway, so the end
    // of the movement is seen clearly.
    sheet->tracks = {{"Look", Animated::Scale, {{0, 2.2f}, {0.25f, 1}}},
                     {"Look", Animated::Rotation, {{0, -90}, {0.25f, 45}}},
                     {"", Animated::Alpha, {{0, 0}, {0.12f, 1}}}};
    return sheet;
}

}

static const AuthoredTemplate lockOn("Main/Battle/LockOnMarkerUI", [](SceneObject& root) {
    constexpr float size = 84, length = 26, breadth = 6;
    root.Add<Rect>().size = {size, size};
    auto& group = root.Add<CanvasGroup>();
    group.blocksPointers = false;
    // Starts unseen, which matches the first alpha key of `Closing`, so the marker doesn't flash
    // at full size before its animation runs.
    group.alpha = 0;
    Rect& look = ui::Area(root, "Look");
    // Two bars in each of four corners make eight pictures. The corner is both anchor and pivot,
    // so a flat bar of 26 by 6 and an upright one of 6 by 26 meet in an L that stays inside the
    // square.
    for (glm::vec2 corner : {glm::vec2(0, 0), {0, 1}, {1, 0}, {1, 1}})
        for (glm::vec2 line : {glm::vec2(length, breadth), {breadth, length}}) {
            auto& part = ui::Picture(look, "Corner", line);
            Rect::Of(part.object())->AnchorAt(corner, corner, {0, 0});
            part.color = parts::battleRed;
            part.radius = breadth / 2;
            part.shadow = {0, 0, 0, 0.6f};
            part.shadowBlur = 8;
            part.hittable = false;
        }
    auto& marker = root.Add<LockOnMarker>();
    marker.simple_anim_player = &parts::AnimationPlayer(root, "In", Closing());
    // "Out" is the same sheet run backwards, so the corners open and fade. This has to follow the
    // call that makes the animation player, as nothing else in this function adds the
    // `StateAnimation` required here.
    root.GetRequired<StateAnimation>().AddState("Out", Closing(), -1);
    marker.start_lock_on_se_addressable_name = marker.end_lock_on_se_addressable_name =
        BattleDataAssessor::default_se_acb_file;
    marker.start_lock_on_se_cue_name = "se_btl_sign";
    marker.end_lock_on_se_cue_name = "se_btl_sign_end";
});

// A ring that spreads over a party member's button when the member is healed or hurt while not fighting.
static void Ripple(SceneObject& root, Color color) {
    root.Add<Rect>().Fill();
    root.Add<CanvasGroup>().blocksPointers = false;
    parts::Shape(root, "Ring", color, 48, 8);
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = 0.6f;
    sheet->tracks = {{"Ring", Animated::Scale, {{0, 0.4f}, {0.6f, 1.5f}}},
                     {"", Animated::Alpha, {{0, 1}, {0.6f, 0}}}};
    auto& look = root.Add<StateAnimation>();
    look.AddState("Ripple", std::move(sheet));
    // No component here starts the animation later, so the look does it itself. The state must
    // have been added first.
    look.Play("Ripple");
}
static const AuthoredTemplate memberHeal("Battle/MemberEffect/Heal",
                                         [](SceneObject& root) { Ripple(root, theme.good); });
static const AuthoredTemplate memberHurt("Battle/MemberEffect/Hurt",
                                         [](SceneObject& root) { Ripple(root, parts::battleRed); });

static const AuthoredTemplate indicator("Main/Battle/Event/TargetIndicator", [](SceneObject& root) {
    constexpr float size = 72;
    root.Add<Rect>().size = {size, size};
    root.Add<CanvasGroup>().blocksPointers = false;
    auto& shown = root.Add<TargetIndicator>();
    shown.icon = &ui::Picture(root, "Icon", {size, size});
    shown.text = &ui::Text(root, "Arrow", "▶",
                           {.size = theme.title, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    // The text is an arrow. Its outline makes the arrow visible on any background. Don't use `plate` for
    // this, because the plate would turn with the arrow.
    shown.text->outline = 5;
    shown.text->wrap = false;
    // Pairs each icon type with its colour. `Enemy` and `Boss` share the same red, so colour alone
    // doesn't tell them apart.
    shown.icon_data_list = {{TargetIndicator::IconType::Normal, "", theme.text},
                            {TargetIndicator::IconType::Enemy, "", parts::battleRed},
                            {TargetIndicator::IconType::MidBoss, "", theme.warning},
                            {TargetIndicator::IconType::Boss, "", parts::battleRed}};
    // Both the icon and the arrow start hidden, so nothing shows until `icon` or `text` is
    // switched on.
    shown.icon->object().SetActive(false);
    shown.text->object().SetActive(false);
});
