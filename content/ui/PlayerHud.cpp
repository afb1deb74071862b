#include "content/ui/BattleParts.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/battle/skill/GuardButton.h"
#include "game/battle/ui/PlayerHPBar.h"
#include "game/field/main/PlayerUI.h"

using namespace solvane;

namespace {

Sprite Disc(const char* color, const char* text) {
    return Paint({.color = color, .text = text, .width = 160, .height = 160, .radius = 80});
}

Image& Ring(ui::Parent parent, const char* name, Color color, float size, float breadth) {
    auto& ring = parts::Shape(parent, name, color, size / 2, breadth);
    Rect::Of(ring.object())->Fill(2, 2, 2, 2);
    ring.fill = FillKind::Clockwise;
    return ring;
}

// A disc that stands so far from the lower right corner, with a ring that fills up while the skill is not
// ready.
template <class Button>
Button& ActionButton(ui::Parent parent, const char* name, float size, glm::vec2 place) {
    constexpr float breadth = 7;
    auto& plate = ui::Picture(parent, name, {size, size});
    Rect::Of(plate.object())->At({1, 0}, {0.5f, 0.5f}, place);
    plate.color = parts::battlePlate;
    plate.radius = size / 2;
    auto& shown = plate.object().Add<Button>();
    shown.button = &plate.object().Add<CustomButton>();
    parts::Shape(plate, "Edge", parts::battleEdge, size / 2, 2);
    auto& icon = parts::Shape(plate, "Icon", Color(1), 0);
    Rect::Of(icon.object())->Fill(breadth + 5, breadth + 5, breadth + 5, breadth + 5);
    shown.skill_icon = &icon;
    shown.charge_icon = &Ring(plate, "Wait", theme.accent, size, breadth);
    shown.charge_icon->object().SetActive(false);
    return shown;
}

// Another icon while it waits, and a bright ring once it is ready.
void ShowsWait(skill::SkillButton& shown, float size) {
    auto& waiting = parts::Shape(shown, "Waiting", Color(1), 0);
    Rect::Of(waiting.object())->Fill(12, 12, 12, 12);
    waiting.object().SetActive(false);
    shown.back_ground_icon = &waiting;
    shown.effect = &parts::Shape(shown, "Ready", theme.warning, size / 2, 5).object();
}

skill::GuardButton& GuardLook(ui::Parent parent, float size, glm::vec2 place) {
    auto& guard = ActionButton<skill::GuardButton>(parent, "Guard", size, place);
    auto& shield = ui::Picture(guard, "Shield", {size - 24, size - 24}, Disc("#2E5FA8", "盾"));
    shield.hittable = false;
    // The icon tells what is special, over the shield.
    shield.object().SetSiblingIndex(1);
    guard.default_sprite = shield.sprite;
    guard.play_guard_sprite = Disc("#4C8DFF", "盾");
    guard.break_hit_sprite = Disc("#F0B429", "盾");
    guard.break_sprite = Disc("#B5462E", "崩");
    guard.skill_icon->object().SetActive(false);
    guard.back_guard_image = &Ring(guard, "Lost", theme.text, size, 7);
    guard.back_guard_image->object().SetSiblingIndex(guard.charge_icon->object().SiblingIndex());
    guard.back_guard_image->object().SetActive(false);
    guard.break_fill_image = &Ring(guard, "Broken", theme.warning, size, 7);
    guard.sequences = parts::GuardMotions(guard.object(), "Icon", true);
    return guard;
}

void AddActions(ui::Parent parent, HudButtons& buttons) {
    auto& attack = ActionButton<skill::SkillButton>(parent, "Attack", 200, {-156, 156});
    attack.SetSkillIcon(Disc("#E5566D", "拳"));
    buttons.attack_button = &attack;
    buttons.avoid_button = &GuardLook(parent, 132, {-350, 98});
    auto& skill = ActionButton<skill::SkillButton>(parent, "Skill", 132, {-336, 258});
    ShowsWait(skill, 132);
    buttons.sa_skill_button = &skill;
    auto& grapple = ActionButton<skill::SkillButton>(parent, "Grapple", 120, {-244, 364});
    ShowsWait(grapple, 120);
    buttons.grapple_skill_button = &grapple;
    auto& special = ActionButton<skill::SpecialSkillButton>(parent, "Special", 132, {-104, 374});
    special.effect = &parts::Shape(special, "Ready", theme.warning, 66, 5).object();
    special.charge_icon->color = theme.warning;
    buttons.special_button = &special;
    for (const auto& unknown :
         {buttons.sa_skill_button, buttons.grapple_skill_button, buttons.special_button})
        unknown->object().SetActive(false);
}

void GuardIcon(GuardGauge& gauge, float size) {
    gauge.default_icon_sprite = Disc("#4C8DFF", "盾");
    gauge.break_icon_sprite = Disc("#B5462E", "崩");
    gauge.icon = &ui::Picture(*gauge.back_ground_image, "Icon", {size, size}, gauge.default_icon_sprite);
    gauge.icon->hittable = false;
    Rect::Of(gauge.icon->object())->At({0, 0.5f}, {0.5f, 0.5f}, {-6, 0});
}

// In the middle below: what works on the character, the numbers, the bar and the guard.
void AddHp(ui::Parent parent, PlayerUI& hud) {
    constexpr float width = 600;
    Rect& place = ui::Area(parent, "Hp").At({0.5f, 0}, {0.5f, 0}, {0, 24});
    place.size = {width, 130};
    auto& bar = place.object().Add<PlayerHPBar>();
    const auto fills = parts::HpLook(bar, {width, 28}, 34, {{Faded(theme.good, 0.45f), theme.good}});
    hud.player_hp_bar = &bar;
    auto& recovery = bar.back_ground_image->object().Add<HPBar>();
    recovery.fill_image = fills.front();
    hud.auto_recovery_hp_bar = &recovery;

    auto& numbers = ui::Row(place, "Numbers", {.spacing = 10, .along = Align::End});
    Rect::Of(numbers.object())->At({1, 0}, {1, 0}, {0, 64}).size = {300, 44};
    bar.current_hp = &ui::Text(numbers, "Current", "", {.weight = FontWeight::Bold});
    auto& stroke = ui::Text(numbers, "Of", "/", {.weight = FontWeight::Bold});
    bar.max_hp = &ui::Text(numbers, "Max", "", {.weight = FontWeight::Bold});
    for (Label* label : {bar.current_hp.Get(), &stroke, bar.max_hp.Get()})
        label->outline = 4;

    hud.status_icon_list_ui = &parts::StatusIcons(place, 6, 40, 68);
    Rect& icons = *Rect::Of(hud.status_icon_list_ui->object());
    icons.At({0, 0}, {0, 0}, {0, 68});
    icons.object().Need<LayoutGroup>().along = Align::Start;
    hud.guard_gauge = &parts::Guard(place, {width * 0.7f, 16}, 4);
    GuardIcon(*hud.guard_gauge, 30);
}

}

static const AuthoredTemplate playerUi("Main/PlayerUI", [](SceneObject& root) {
    ui::Screen(root);
    auto& hud = root.Add<PlayerUI>();
    hud.world_space_ui = &ui::Area(root, "World").object().Add<WorldSpaceUI>();
    Rect& safe = parts::SafeArea(root);
    hud.player_ui_canvas = &root;
    hud.SafeAreaObject = &safe.object();
    AddHp(safe, hud);
    AddActions(safe, *hud.buttons);
    hud.guard_gauge->guard_button = hud.buttons->avoid_button.As<skill::GuardButton>();
    SceneObject& results = root.AddChild("Results");
    ui::Screen(results);
    hud.resultParent = &results;
});
