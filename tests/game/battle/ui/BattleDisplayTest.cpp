/*
 * Puts parts of the battle HUD on screen from their authored templates, drives them through their
 * public methods and reads the result from image fills, active objects and positions. Parts that
 * need no character run in a bare `Display` or `GameState`, while those that depend on the field's
 * scene, camera or characters run in a `Playground`. Time passes only when a test calls
 * `PlayableUpdate`, `Evaluate` or an engine step, or waits through `Run`, so a check right after a
 * call sees what that call did at once, and a check after an update sees where the animation has
 * got to.
 */
#include "engine/animation/SpringBones.h"
#include "engine/render/Renderer.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/HitPresentationData.h"
#include "game/battle/skill/CutInClips.h"
#include "game/battle/skill/GuardButton.h"
#include "game/battle/ui/DamageUI.h"
#include "game/battle/ui/GuardGauge.h"
#include "game/battle/ui/MultipleGauge.h"
#include "game/battle/ui/PlayerHPBar.h"
#include "game/battle/ui/SkillCutIn.h"
#include "game/battle/ui/StatusEffectIconList.h"
#include "game/platform/GameDefine.h"
#include "tests/support/Fingers.h"
#include "tests/support/Playground.h"

using namespace solvane;

namespace {

// The HUD as it is in the field, but without a character.
struct Display : GameState {
    Display() { Fingers(engine).Move({0, 0}, false); }

    // Members are initialized in the order of their declaration, after the `GameState` base, so
    // `gauge` and `guard` must stay below `hud`, from which they are taken. The constructor's body
    // runs last, when the HUD already exists.
    PlayerUI& hud =
        AuthoredTemplate::Find("Main/PlayerUI")->Instantiate(Scene::Open("Display")).GetRequired<PlayerUI>();
    GuardGauge& gauge = *hud.guard_gauge;
    skill::GuardButton& guard = *hud.buttons->avoid_button.As<skill::GuardButton>();
};

// Looks at the object's active state alone. The fill amount, the alpha and the component's own
// enabled state don't matter here, so tests check those separately.
bool Shows(const Ref<Image>& image) { return image->object().IsActive(); }
// The icon must be active as well, so a matching sprite left in a hidden icon doesn't count.
// Sprites are compared by their picture.
bool Shows(const skill::GuardButton& button, const Sprite& icon) {
    return Shows(button.skill_icon) && button.skill_icon->sprite.picture == icon.picture;
}

}

TEST_CASE("the guard gauge drains slowly from the value before a hit to the value after the hit") {
    Display display;
    GuardGauge& gauge = display.gauge;
    // The curve's length is the time that the back fill takes to drain. Writing the times below as
    // parts of it keeps the test independent of the authored duration.
    const float all = gauge.curve.Length();
    gauge.SetEnabled(true);
    gauge.SetRatio(0.8f);
    gauge.Damage(0.6f);
    CHECK(gauge.fill_image->fillAmount == 0.6f);
    CHECK(gauge.back_fill_image->fillAmount == 0.8f);
    // After half of the time the back fill is halfway between 0.8 and 0.6, at 0.7. The button's
    // own back image follows the same value.
    gauge.PlayableUpdate(all / 2);
    CHECK(gauge.back_fill_image->fillAmount == doctest::Approx(0.7f));
    CHECK(display.guard.back_guard_image->fillAmount == doctest::Approx(0.7f));
    // A second hit during the drain starts a new drain from the value before that hit. The back
    // fill therefore jumps from 0.7 to 0.6 and doesn't go on from where it was.
    gauge.Damage(0.2f);
    CHECK(gauge.back_fill_image->fillAmount == 0.6f);
    // If the guard recovers while the back fill drains, the back fill goes on draining, down to the new
    // value.
    gauge.SetRatio(0.3f);
    CHECK(gauge.back_fill_image->fillAmount == 0.6f);
    // The extra 0.1 carries the update past the end of the curve, where the back fill must land
    // exactly on 0.3, the recovered value, and not on 0.2, the target of the last hit.
    gauge.PlayableUpdate(all + 0.1f);
    CHECK(gauge.back_fill_image->fillAmount == 0.3f);
    // If a hit leaves nothing of the gauge (0), the guard breaks, and the front fill is empty at once.
    gauge.Damage(0);
    CHECK(gauge.fill_image->fillAmount == 0);
    CHECK(gauge.back_fill_image->fillAmount == 0.3f);
}

TEST_CASE("the guard button shows whether the player's guard is up, hit, broken or recovering") {
    Display display;
    GuardGauge& gauge = display.gauge;
    skill::GuardButton& button = display.guard;
    CHECK_FALSE(Shows(button.skill_icon));
    CHECK_FALSE(Shows(gauge.fill_image));

    gauge.SetEnabled(true);
    gauge.PlayGuardAnim();
    CHECK(Shows(button, button.play_guard_sprite));
    gauge.Damage(0.5f);
    CHECK(Shows(button, button.break_hit_sprite));
    // One second is enough for the hit display to run out, after which the button goes back to the
    // sprite of a raised guard.
    gauge.PlayableUpdate(1);
    CHECK(Shows(button, button.play_guard_sprite));
    CHECK(Shows(button.back_guard_image));
    // The button's ratio is the part of the gauge that is still empty, so at 0 the gauge is full again.
    button.SetRatio(0);
    CHECK_FALSE(Shows(button.back_guard_image));

    // The empty gauge and the break display are separate calls. `PlayGuardBreakAnim` starts the
    // display, and after one second of updates `break_charge_anim` must be running in the gauge
    // and in the button, which have their own sequences.
    gauge.Damage(0);
    gauge.PlayGuardBreakAnim();
    gauge.PlayableUpdate(1);
    CHECK(Shows(button, button.break_sprite));
    CHECK(Shows(button.break_fill_image));
    CHECK(button.sequences.break_charge_anim->IsPlaying());
    CHECK(gauge.sequences.break_charge_anim->IsPlaying());

    // A full ratio ends the broken state. The button clears at once, but the gauge keeps its fill
    // visible until its closing animation has run, which is why the fill is checked both before
    // and after the update.
    gauge.SetRatio(1);
    CHECK_FALSE(Shows(button.skill_icon));
    CHECK_FALSE(Shows(button.break_fill_image));
    CHECK(Shows(gauge.fill_image));
    gauge.PlayableUpdate(1);
    CHECK_FALSE(Shows(gauge.fill_image));
    // The gauge was already full, so `charge_end_anim` must not play again.
    gauge.SetRatio(1);
    CHECK_FALSE(gauge.sequences.charge_end_anim->IsPlaying());
}

TEST_CASE("when the player switches to another character, the guard break animation ends") {
    Display display;
    display.gauge.PlayGuardBreakAnim();
    // No update runs between the two calls, so the animations are still in progress and must be
    // stopped by `ChangePlayerChara` itself.
    display.gauge.ChangePlayerChara();
    for (const GuardSequences* sequences : {&display.gauge.sequences, &display.guard.sequences}) {
        CHECK_FALSE(sequences->break_anim->IsPlaying());
        CHECK_FALSE(sequences->break_charge_anim->IsPlaying());
    }
    CHECK_FALSE(Shows(display.guard.skill_icon));
}

TEST_CASE("a skill button shows the skill's remaining cooldown") {
    Display display;
    skill::SkillButton& button = *display.hud.buttons->sa_skill_button;
    button.object().SetActive(true);
    // The ratio is the part of the cooldown that remains: 0.4 fills the charge icon to 0.6. At 0
    // the skill is ready, so the charge icon and background give way to the skill icon and its
    // effect.
    for (float ratio : {0.4f, 0.0f}) {
        button.SetRatio(ratio);
        const bool isReady = ratio == 0;
        CHECK(button.charge_icon->fillAmount == 1 - ratio);
        CHECK(Shows(button.charge_icon) == !isReady);
        CHECK(Shows(button.back_ground_icon) == !isReady);
        CHECK(Shows(button.skill_icon) == isReady);
        CHECK(button.effect->IsActive() == isReady);
    }
}

TEST_CASE("when one of a boss's HP gauges is empty, the dot for this gauge disappears") {
    GameState state;
    auto& gauge = AuthoredTemplate::Find("Main/Battle/EnemyBossHP")
                      ->Instantiate(Scene::Open("Boss"))
                      .GetRequired<MultipleGauge>();
    const auto& marks = gauge.multiple_gauge_ui_list;
    const auto& fills = gauge.multiple_gauge_fill_ui_list;
    // The colours are read before `Initialize` and identify the layers from then on: `shown` looks
    // up the colour of each visible dot and reports its index here. This needs the template's dots
    // to differ in colour, because the search returns the first match.
    std::vector<Color> colors;
    for (const auto& mark : marks)
        colors.push_back(mark->main_image->color);
    const auto shown = [&] {
        // A second passes before the dots are read, so that a running fall or hide animation can
        // finish.
        state.engine.Step(0.5);
        state.engine.Step(0.5);
        std::vector<int> layers;
        for (const auto& mark : marks)
            if (Shows(mark->main_image))
                layers.push_back(int(std::ranges::find(colors, mark->main_image->color) - colors.begin()));
        return layers;
    };
    gauge.Initialize(1000, {});
    gauge.SetGaugeCount(3);
    CHECK(shown() == std::vector{2, 3, 4});
    // With a maximum of 1000, the value 250 fills a quarter of the gauge in front, which is layer
    // 4, the highest of the three in use.
    gauge.SetValue(250);
    CHECK(fills[4]->fillAmount == 0.25f);
    // Drops the front gauge and gives the next one a maximum of 500. The same value of 250
    // therefore fills half of layer 3 below, while layer 2 behind it is still full.
    gauge.FallGauge(500);
    CHECK(shown() == std::vector{2, 3});
    gauge.SetValue(250);
    CHECK(fills[4]->fillAmount == 0);
    CHECK(fills[3]->fillAmount == 0.5f);
    CHECK(fills[2]->fillAmount == 1);
    // After this second fall one gauge is left, and the hide animation must remove its dot too.
    gauge.FallGauge(500);
    gauge.HideGaugeAnimPlay();
    CHECK(shown().empty());
}

TEST_CASE(
    "if a character has more status effect icons than slots, the icons are shown on alternating pages") {
    Display display;
    StatusEffectIconList& list = *display.hud.status_icon_list_ui;
    // Each call advances the list before counting, so the order of the calls matters. One second
    // moves from the first page to the second below, while 0 seconds refreshes the slots and stays
    // on the page.
    const auto shown = [&](float seconds) {
        list.PlayableUpdate(seconds);
        return std::ranges::count_if(list.icon_slot_list, [](const auto& slot) { return Shows(slot); });
    };
    list.Initialized(2);
    // Effect 8 is added twice but takes one slot, so there are 8 different icons: 6 on the first
    // page and 2 on the second.
    for (int effect : {1, 2, 3, 4, 5, 6, 7, 8, 8})
        list.AddIcon(fmt::format("StatusEffectIcon_{}", effect));
    // An icon that can't be loaded takes no slot.
    list.AddIcon("NoSuchIcon");
    LoggedErrors errors;
    // Icons are loaded while the engine runs, so a count taken before these steps could miss some.
    for (int i = 0; i < 20; ++i)
        display.engine.Step();
    CHECK(shown(1) == 6);
    CHECK(shown(1) == 2);
    // Effect 8 was added twice, so removing it once leaves its icon in place and the second page
    // still has 2. After the second removal and that of effect 7, 6 icons are left, which fit on
    // one page.
    list.RemoveIcon("StatusEffectIcon_8");
    CHECK(shown(0) == 2);
    for (const char* gone : {"StatusEffectIcon_8", "StatusEffectIcon_7", "NoSuchIcon"})
        list.RemoveIcon(gone);
    CHECK(shown(0) == 6);
    // Initializing the list again also clears the icons that it still holds.
    list.Initialized(2);
    CHECK(shown(0) == 0);
}

TEST_CASE("the digits of a damage number are placed side by side") {
    Playground field;
    auto numbers = std::make_shared<NumberData>();
    // The list holds a style for `Advantage` and none for `Injured`, which the end of the test
    // relies on.
    numbers->number_list = {{.type = DamageNumberType::Advantage,
                             .anim_state_name = "Damage",
                             .space = 4,
                             .size = {40, 60},
                             .is_sprite = true}};
    BattleManager::instance()->battle_data_assessor->number_data_obj = numbers;
    auto& number = AuthoredTemplate::Find("Battle/DamageUI")
                       ->Instantiate(*Scene::FindOpen("Field"))
                       .GetRequired<DamageUI>();
    number.Enable({73, DamageNumberType::Advantage}, {});
    const auto& parts = number.parent_trans->Children();
    // Two digits, each 40 wide with a space of 4, stand 44 apart: 40 - 44 = -4. The compatibility
    // icon is then placed relative to the left digit at -4.
    CHECK(Rect::Of(*parts[parts.size() - 1])->position.x == 40);
    CHECK(Rect::Of(*parts[parts.size() - 2])->position.x == -4);
    CHECK(Rect::Of(number.Compatibility_icon->object())->position.x ==
          -4 + number.compatibility_pos_list[7].x);
    CHECK(number.Compatibility_icon->object().IsActive());
    // A number whose type has no style in the settings ends at once, so that its caller doesn't wait forever.
    bool isOver = false;
    // The callback must run inside `Enable`, since no engine step follows before the check.
    number.Enable({1, DamageNumberType::Injured}, [&] { isOver = true; });
    CHECK(isOver);
}

TEST_CASE("if several hits quickly strike the same spot, the damage numbers don't overlap") {
    Playground field;
    const auto& world = PlayerUI::instance()->world_space_ui;
    std::vector<float> heights;
    for (int hit = 0; hit < 3; ++hit) {
        const auto made = field.Run(world->CreateUI("Battle/DamageUI", {0, 1, 0}));
        world->Separate(*made);
        // The height is noted right after `Separate`, so each entry is the place that the number
        // got when it appeared.
        heights.push_back(made->created_object->GetRequired<Rect>().position.y);
    }
    CHECK(heights[1] - heights[0] >= 60);
    CHECK(heights[2] - heights[1] >= 60);
}

TEST_CASE("overlapping HP bars are stacked, and the nearest enemy's bar is at the bottom") {
    Playground field;
    const auto& world = PlayerUI::instance()->world_space_ui;
    Scene& scene = *Scene::FindOpen("Field");
    const Transform& eye = Camera::All().front()->transform();
    std::vector<WorldSpaceUI::ObjectDataPtr> bars;
    // Index 0 is the farthest enemy, 1 the nearest and 2 the one between, so a stack sorted by
    // distance has the order 1, 2, 0.
    for (float distance : {30.0f, 10.0f, 20.0f}) {
        SceneObject& enemy = scene.Add("Enemy");
        // All enemies stand on the camera's line of sight and thus project to the middle of the
        // screen, at height 0. Without stacking, their bars would cover each other completely.
        enemy.transform.SetPosition(eye.Position() + distance * eye.Forward());
        bars.push_back(field.Run(world->CreateFollwingUI("Main/Battle/EnemyHP", &enemy, {0, 0, 0})));
        bars.back()->needed_size = {200, 44};
    }
    const auto height = [&](int bar) {
        return bars[size_t(bar)]->created_object->GetRequired<Rect>().position.y;
    };
    // Bars move to their places over several frames, so heights are compared only after they have
    // had time to settle.
    const auto wait = [&] {
        for (int i = 0; i < 90; ++i)
            field.engine.Step();
    };
    wait();
    CHECK(std::abs(height(1)) < 5);
    CHECK(height(2) - height(1) > 40);
    CHECK(height(0) - height(2) > 40);
    // Make the nearest enemy's bar as wide as a boss's bar. Wide bars are placed above narrow bars.
    bars[1]->needed_size.x = 444;
    wait();
    // The order is now 2, 0, 1: the narrow bars come first, sorted by distance, and the wide bar
    // stands above them although its enemy is the nearest.
    CHECK(std::abs(height(2)) < 5);
    CHECK(height(1) - height(0) > 40);
    bars[1]->needed_size.x = 200;
    // Narrow again, bar 1 would return to the bottom. Its enemy is now behind the camera, so the
    // bar must give up its place, and bar 2 stays at height 0.
    bars[1]->following_target->transform.SetPosition(eye.Position() - eye.Forward());
    wait();
    CHECK(std::abs(height(2)) < 5);
    // If the enemies' heads are above the screen's upper edge, the HP bars are stacked downwards, and the
    // nearest enemy's bar is at the top.
    for (const auto& bar : bars) {
        // Keeps the length of each enemy's way while turning it upwards by 45 degrees. Enemy 1,
        // which was 1 behind the camera, thus comes back in front of it and stays the nearest,
        // before 20 and 30.
        const glm::vec3 way = bar->following_target->transform.Position() - eye.Position();
        bar->following_target->transform.SetPosition(eye.Position() +
                                                     glm::length(way) * (eye.Forward() + eye.Up()));
    }
    Rect& plate = PlayerUI::instance()->SafeAreaObject->AddChild("Plate").Add<Rect>();
    // The plate hangs from the middle of the upper edge. Its height of 50 is less than 104, so it
    // makes no difference in the first pass of the loop.
    plate.AnchorAt({0.5f, 1}, {0.5f, 1}, {0, 0}).size = {300, 50};
    world->covers.push_back(&plate);
    // The bars begin below the upper 104 pixels of the screen, or below `plate` if `plate` reaches farther
    // down.
    for (float covered : {104.0f, 300.0f}) {
        wait();
        // Heights count from the middle of the screen, so 540 is the upper edge. Bar 1 is expected
        // at 540 - 104 - 84 = 352 in the first pass and at 540 - 300 - 84 = 156 in the second.
        CHECK(height(1) == doctest::Approx(540 - covered - 84).epsilon(0.02));
        CHECK(height(1) - height(2) > 40);
        CHECK(height(2) - height(0) > 40);
        // Takes effect in the second pass, where the plate reaches below the 104 pixels, and stays
        // for the marker checks after the loop.
        plate.size.y = 300;
    }
    // If a part of the HUD would cover a quest marker, the marker moves beside that part.
    const auto mark = field.Run(world->CreateFollwingSuggestUI("UI/Suggest/SubQuestMarkerIcon",
                                                               bars[1]->following_target, {0, 0, 0}));
    const Rect& icon = mark->created_object->GetRequired<Rect>();
    wait();
    // The plate is 300 wide and centred, so its sides are 150 from the middle. The marker's inner
    // edge must touch one of them, and either side is accepted.
    CHECK(std::abs(icon.position.x) - icon.ActualSize().x / 2 == doctest::Approx(150).epsilon(0.02));
    // If the marker is nearer to the lower edge of `plate` than to the left and right edges, the marker moves
    // below `plate`.
    Transform& enemy = bars[1]->following_target->transform;
    const glm::vec3 above = enemy.Position();
    enemy.SetPosition(eye.Position() + 10.0f * eye.Forward());
    // The enemy is at the middle of the screen again, and the plate reaches down to 540 - 520 =
    // 20. The way out is thus much shorter downwards than the 150 to either side, and the marker's
    // upper edge must end at 20.
    plate.size.y = 520;
    wait();
    CHECK(std::abs(icon.position.x) < 60);
    CHECK(icon.position.y + icon.ActualSize().y / 2 == doctest::Approx(20).epsilon(0.1));
    enemy.SetPosition(above);
    plate.size.y = 300;
    // A plate with an alpha of 0 is invisible and must no longer count as a cover. Position and
    // height were restored first, so the alpha alone explains why the marker returns to the middle
    // and the bars go back up to 352.
    plate.object().Add<CanvasGroup>().alpha = 0;
    wait();
    CHECK(std::abs(icon.position.x) < 60);
    CHECK(height(1) == doctest::Approx(540 - 104 - 84).epsilon(0.02));
}

TEST_CASE("a cut-in's changes to a character's hair motion and rim light are undone after the cut-in") {
    Playground field;
    PawnObject& pawn = field.AddCharacter(1001, {0, 0, 0});
    SceneObject& root = Scene::FindOpen("Field")->Add("CutIn");
    root.Add<Rect>();
    auto& label = root.Add<Label>();
    auto& hair = root.Add<SpringBones>();
    auto& sequence = root.Add<SequencePlayer>();
    // The sequence now advances only through `Evaluate`, which adds the given seconds to its time.
    sequence.manual = true;
    // The clip starts at 1 and lasts 3 seconds, so it ends at 4, like the two clips below.
    auto& text = sequence.AddClip<skill::TextPlayableAsset>("Text", 1, 3);
    text.message = "……";
    text.localize_table = "Battle";
    text.localize_key = "NOTHING";
    text.fade_start = 0.5f;
    text.fade_end = 1;
    sequence.AddClip<skill::CutinLimLightPlayableAsset>("Light", 1, 3).color_id = 2;
    sequence.AddClip<skill::CutinSpringBoneActivePlayableAsset>("Hair", 1, 3);
    sequence.Bind("Text", &label);
    sequence.Bind("Light", &pawn);
    sequence.Bind("Hair", &hair);
    const auto isAsBefore = [&] { return label.text.empty() && hair.Enabled() && !pawn.IsLimLightData(2); };
    sequence.Play();
    // At time 0 the sequence is playing, but no clip has begun, so nothing may have changed yet.
    CHECK(isAsBefore());
    sequence.Evaluate(1.25f);
    CHECK(label.text == "……");
    CHECK_FALSE(hair.Enabled());
    CHECK(pawn.IsLimLightData(2));
    // The seconds add up from 1.25. The fade-in lasts 0.5 from time 1, so the alpha is 0.5 at 1.25
    // and 1 at 1.5. The fade-out takes the clip's last second, so the alpha is still 1 at 3 and
    // 0.5 at 3.5.
    for (auto [seconds, alpha] : {std::pair(0.0f, 0.5f), {0.25f, 1}, {1.5f, 1}, {0.5f, 0.5f}}) {
        sequence.Evaluate(seconds);
        CHECK(label.color.a == doctest::Approx(alpha));
    }
    // doctest runs the whole test again for each subcase, so both endings start from a fresh
    // scene. Here the time goes from 3.5 to 4.5, past the end of the clips at 4.
    SUBCASE("the cut-in plays to its end") { sequence.Evaluate(1); }
    SUBCASE("the cut-in is stopped early") { sequence.Stop(); }
    CHECK(isAsBefore());
}

TEST_CASE("a skill's cut-in scene hides the HUD, and shows the HUD again at the end") {
    Playground field;
    PawnObject& pawn = field.AddCharacter(1001, {3, 0, 0});
    const Template made("CutIn", [](SceneObject& root) {
        auto& cutIn = root.Add<SkillCutInTimeLine>();
        cutIn.director = &root.Add<SequencePlayer>();
        cutIn.director->AddClip<skill::SkillCutInFaceTimelineAsset>("Smile", 0, 1).blend_shape_list = {
            {.index = 0, .blend = Curve::Linear(0, 100)}, {.index = 999}};
        // The sequence has a clip named "Smile" but none named "Nothing", so the cut-in must also
        // play with a binding that has no counterpart.
        cutIn.binding_data_list = {{"Nothing", SkillCutInTimeLine::BindingType::Anim},
                                   {"Smile", SkillCutInTimeLine::BindingType::Face}};
        cutIn.cinema_camera = &root.Add<Camera>();
        // The camera starts disabled, so the check after `Play` shows that the cut-in has turned
        // it on.
        cutIn.cinema_camera->SetEnabled(false);
    });
    auto& cutIn = made.Instantiate(*Scene::FindOpen("Field")).GetRequired<SkillCutInTimeLine>();
    CHECK(cutIn.GetPlayEndTime() == 1);

    int ends = 0;
    cutIn.SetLookAt(pawn);
    cutIn.SetCameraPriority(GameDefine::MAIN_CAMERA_PRIORITY + 1);
    cutIn.Play([&] { ++ends; });
    const auto display = PlayerUI::instance()->object().Get<Canvas>();
    // The character stands at x = 3, and `SetLookAt` must have brought the cut-in there.
    CHECK(cutIn.transform().Position().x == 3);
    CHECK(cutIn.cinema_camera->Enabled());
    CHECK_FALSE(display->Enabled());
    field.engine.Step(0.5);
    // The curve rises from 0 to 100 over the clip's second, so half a second gives 50.
    CHECK(pawn.GetFaceMesh()->BlendShapeWeight(0) == doctest::Approx(50));
    SUBCASE("the cut-in plays to its end") {}
    SUBCASE("the cut-in is ended early") { cutIn.CutInEnd(); }
    // The time goes to 1.1 and then 1.7, past the end at 1. After `CutInEnd` these steps also show
    // that the natural end doesn't call the callback a second time.
    field.engine.Step(0.6);
    field.engine.Step(0.6);
    CHECK(ends == 1);
    CHECK(display->Enabled());
}
