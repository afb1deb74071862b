#include "content/ui/BattleParts.h"
#include "content/ui/Windows.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/battle/skill/GuardButton.h"
#include "game/battle/ui/BattlePartyCharaButton.h"
#include "game/battle/ui/PlayerHPBar.h"
#include "game/field/free/FreeChallengeList.h"
#include "game/field/main/FreeTalkWindow.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/main/SceneComponents.h"
#include "game/field/scene/FieldLog.h"
#include "game/field/scene/Minimap.h"
#include "game/field/scene/StoryProgressUI.h"
#include "game/input/Joystick.h"
#include "game/ui/SafeAreaAdjuster.h"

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

// A round button, `place` away from the lower right corner, with a ring that fills until the skill is ready.
template <class Button>
Button& ActionButton(ui::Parent parent, const char* name, float size, glm::vec2 place) {
    constexpr float breadth = 7;
    auto& plate = ui::Picture(parent, name, {size, size});
    Rect::Of(plate.object())->AnchorAt({1, 0}, {0.5f, 0.5f}, place);
    plate.color = parts::battlePlate;
    plate.radius = size / 2;
    auto& shown = plate.object().Add<Button>();
    shown.button = &plate.object().Add<CustomButton>();
    parts::Shape(plate, "Edge", parts::battleEdge, size / 2, 2);
    auto& icon = parts::Shape(plate, "Icon", Color(1), 0);
    Rect::Of(icon.object())->Fill(breadth + 5, breadth + 5, breadth + 5, breadth + 5);
    shown.skill_icon = &icon;
    shown.button->_subGraphics.push_back(&icon);
    shown.charge_icon = &Ring(plate, "Wait", theme.accent, size, breadth);
    shown.charge_icon->object().SetActive(false);
    return shown;
}

// Adds an icon that is shown until the skill is ready, and a bright ring that is shown once it is ready.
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
    // Put the shield behind `skill_icon`, which shows special states of the guard.
    shield.object().SetSiblingIndex(1);
    guard.default_sprite = shield.sprite;
    guard.play_guard_sprite = Disc("#3D6FC7", "盾");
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

// A label above the button, for the action that the button starts.
Label& ActionName(ui::Parent button) {
    auto& name = ui::Text(button, "Name", "",
                          {.size = theme.body, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    name.plate = theme.plate;
    name.wrap = false;
    Rect::Of(name.object())->AnchorAt({0.5f, 1}, {0.5f, 0}, {0, 4}).size = {320, 44};
    return name;
}

void AddActions(ui::Parent parent, HudButtons& buttons) {
    auto& attack = ActionButton<skill::SkillButton>(parent, "Attack", 200, {-156, 156});
    buttons.attack_button = &attack;
    buttons.normal_attack_icon = Disc("#E5566D", "拳");
    // The signs for the actions in the field, in the order of FieldActionType.
    constexpr const char* offers[] = {"…", "話", "調", "進", "入", "店", "戦", "闘", "日", "団"};
    for (size_t offer = 0; offer < std::size(offers); ++offer)
        buttons.field_action_icons.at(offer) = Disc(offer == 0 ? "#3A4663" : "#2C8A6B", offers[offer]);
    buttons.attack_button_text = &ActionName(attack);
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
    // Add the guard button last, so that it is in front of the other buttons. While the player holds the
    // guard button, its tap area grows and overlaps the other buttons.
    buttons.avoid_button = &GuardLook(parent, 132, {-350, 98});
    // Add each button's key hint (an image of the key to press) after the button's ring. Otherwise, the ring
    // would cover the key hint.
    for (const auto& shown : {buttons.attack_button, buttons.avoid_button, buttons.sa_skill_button,
                              buttons.grapple_skill_button, buttons.special_button})
        Rect::Of(parts::ButtonGlyph(*shown->button).object())->AnchorAt({0.5f, 0}, {0.5f, 0.5f}, {0, 6});
    // Move the key hints of the grapple and special buttons to the buttons' upper edges. At the lower edges,
    // the key hints would cover the name of the attack button's action.
    for (const SceneObject* upper : {&grapple.object(), &special.object()})
        Rect::Of(*upper->Find("KeyGuide"))->AnchorAt({0.5f, 1}, {0.5f, 0.5f}, {0, -6});
    for (const auto& unknown :
         {buttons.sa_skill_button, buttons.grapple_skill_button, buttons.special_button})
        unknown->object().SetActive(false);
}

void GuardIcon(GuardGauge& gauge, float size) {
    gauge.default_icon_sprite = Disc("#3D6FC7", "盾");
    gauge.break_icon_sprite = Disc("#B5462E", "崩");
    gauge.icon = &ui::Picture(*gauge.back_ground_image, "Icon", {size, size}, gauge.default_icon_sprite);
    gauge.icon->hittable = false;
    Rect::Of(gauge.icon->object())->AnchorAt({0, 0.5f}, {0.5f, 0.5f}, {-6, 0});
}

// A pulsing red frame around the whole screen.
SceneObject& DangerFrame(ui::Parent screen) {
    Rect& frame = ui::Area(screen, "Danger");
    frame.object().Add<CanvasGroup>();
    for (float width : {14.0f, 34.0f, 64.0f})
        parts::Shape(frame, "Edge", Faded(parts::battleRed, 0.28f), 0, width);
    auto pulse = std::make_shared<AnimationSheet>();
    pulse->seconds = 1;
    pulse->wrap = Wrap::Loop;
    pulse->tracks = {{"", Animated::Alpha, {{0, 0.45f}, {0.3f, 1}, {1, 0.45f}}}};
    frame.object().Add<StateAnimation>().AddState("Pulse", pulse).Play("Pulse");
    frame.object().SetActive(false);
    return frame.object();
}

// Adds the status effects, the HP as a number and as a bar, and the guard gauge, in the middle of the lower
// edge.
void AddHp(ui::Parent parent, PlayerUI& hud) {
    constexpr float width = 600;
    Rect& place = ui::Area(parent, "Hp").AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 24});
    place.size = {width, 130};
    auto& bar = place.object().Add<PlayerHPBar>();
    const auto fills = parts::HpLook(bar, {width, 28}, 34, {{Faded(theme.good, 0.45f), theme.good}});
    hud.player_hp_bar = &bar;
    bar.danger = &DangerFrame(*hud.ScreenEffectRoot);
    bar.danger_color = parts::battleRed;
    auto& recovery = bar.back_ground_image->object().Add<HPBar>();
    recovery.fill_image = fills.front();
    hud.auto_recovery_hp_bar = &recovery;

    auto& numbers = ui::Row(place, "Numbers", {.spacing = 10, .padding = {14, 0}, .fit = true});
    Rect::Of(numbers.object())->AnchorAt({1, 0}, {1, 0}, {0, 66});
    auto& plate = numbers.object().Add<Image>();
    plate.color = theme.plate;
    plate.radius = 12;
    plate.hittable = false;
    bar.current_hp = &ui::Text(numbers, "Current", "", {.weight = FontWeight::Bold});
    ui::Text(numbers, "Of", "/", {.weight = FontWeight::Bold});
    bar.max_hp = &ui::Text(numbers, "Max", "", {.weight = FontWeight::Bold});

    hud.status_icon_list_ui = &parts::StatusIcons(place, 6, 40, 68);
    Rect& icons = *Rect::Of(hud.status_icon_list_ui->object());
    icons.AnchorAt({0, 0}, {0, 0}, {0, 68});
    icons.object().GetRequired<LayoutGroup>().along = Align::Start;
    hud.guard_gauge = &parts::Guard(place, {width * 0.7f, 16}, 4);
    GuardIcon(*hud.guard_gauge, 30);
}

// Menus

CustomButton& MenuButton(ui::Parent row, const char* name, const char* icon, const char* caption) {
    constexpr glm::vec2 size = {100, 100};
    auto& plate = ui::Picture(row, name, size);
    plate.object().tag = "UI";
    plate.color = parts::battlePlate;
    plate.radius = 20;
    auto& button = plate.object().Add<CustomButton>();
    parts::Shape(plate, "Edge", parts::battleEdge, 20, 2);
    parts::ButtonCursor(button, 24);
    auto& sign =
        ui::Picture(plate, "Icon", {76, 76},
                    Paint({.color = "#00000000", .text = icon, .width = 152, .height = 152, .radius = 0}));
    Rect::Of(sign.object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, 4});
    auto& text = ui::Text(plate, "Caption", caption, {.size = theme.tiny, .horizontal = Align::Middle});
    text.wrap = false;
    Rect::Of(text.object())->Fill(-8, 62, -8, 6);
    return button;
}

// Adds the menu buttons at the right end of the upper edge. Hidden buttons leave no gap.
Rect& AddMenus(ui::Parent parent, HudButtons& buttons) {
    auto& row = ui::Row(parent, "Menus", {.spacing = 12, .fit = true});
    Rect& place = Rect::Of(row.object())->AnchorAt({1, 1}, {1, 1}, {-28, -24});
    buttons.member = &MenuButton(row, "Member", "人", "メンバー");
    buttons.style = &MenuButton(row, "Style", "型", "スタイル");
    buttons.soul = &MenuButton(row, "Soul", "魂", "ソウル");
    buttons.team = &MenuButton(row, "Team", "隊", "編成");
    buttons.enemy = &MenuButton(row, "Enemy", "敵", "再戦");
    buttons.auto_battle = &MenuButton(row, "Auto", "▶", "オート");
    buttons.auto_mark = &parts::Shape(*buttons.auto_battle, "On", theme.chosen, 20, 5).object();
    buttons.auto_mark->SetActive(false);
    buttons.information = &MenuButton(row, "Information", "？", "条件");
    buttons.pause = &MenuButton(row, "Pause", "Ⅱ", "ポーズ");
    buttons.home = &MenuButton(row, "Home", "家", "ホーム");
    buttons.menu = &MenuButton(row, "Menu", "≡", "メニュー");
    for (const auto& button : {buttons.member, buttons.auto_battle, buttons.information, buttons.pause,
                               buttons.home, buttons.menu})
        Rect::Of(parts::ButtonGlyph(*button).object())->AnchorAt({1, 1}, {0.5f, 0.5f}, {-10, -10});
    for (const auto& later : {buttons.auto_battle, buttons.information, buttons.pause})
        later->object().SetActive(false);
    return place;
}

// The buttons of the party members

// Played on a member's button when the player can switch to this member again.
SheetPtr Awake() {
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = 0.3f;
    sheet->tracks = {{"", Animated::Scale, {{0, 1.08f}, {0.3f, 1}}}};
    return sheet;
}

// Catches taps on a disabled button, so that the taps don't reach the controls behind the button.
class TapStop final : public Behaviour, public PointerDownHandler, public PointerClickHandler {
public:
    void OnPointerDown(const PointerEvent&) override {}
    void OnPointerClick(const PointerEvent&) override {}
};

// The button of the team attack. The team's gauge goes around the button, which lights up once the gauge is
// full.
void TeamAttackLook(BattlePartyCharaButton& member) {
    constexpr float size = 92;
    auto& plate = ui::Picture(member, "TeamAttack", {size, size}, Disc("#3A4663", "友"));
    Rect::Of(plate.object())->AnchorAt({1, 0.5f}, {0, 0.5f}, {10, 0});
    plate.color = Color(1);
    member.team_attack_button = &plate.object().Add<CustomButton>();
    plate.object().Add<TapStop>();
    member.charge_icon = &Ring(plate, "Charge", theme.accent, size, 7);
    member.charge_full = &ui::Picture(plate, "Full", {size, size}, Disc("#7A4FD0", "友"));
    member.charge_full->color = Color(1);
    member.charge_full->hittable = false;
    member.charge_full->object().SetActive(false);
    parts::Shape(*member.charge_full, "Edge", theme.warning, size / 2, 6);
    Rect::Of(parts::ButtonGlyph(plate).object())->AnchorAt({0.5f, 0}, {0.5f, 0.5f}, {0, 4});
}

BattlePartyCharaButton& MemberButton(ui::Parent column, const char* name) {
    constexpr glm::vec2 size = {320, 108};
    constexpr float portrait = 96;
    auto& plate = ui::Picture(column, name, size);
    plate.color = parts::battlePlate;
    plate.radius = 16;
    auto& member = plate.object().Add<BattlePartyCharaButton>();
    member.button = &plate.object().Add<CustomButton>();
    parts::MemberFace(member, portrait);
    parts::Shape(plate, "Edge", parts::battleEdge, 16, 2);

    Rect& bar = ui::Area(plate, "Hp").AnchorAt({0, 0}, {0, 0}, {portrait + 34, 0});
    bar.size = {180, 40};
    member.hp_bar = &bar.object().Add<HPBar>();
    const auto fills = parts::HpLook(*member.hp_bar, {180, 20}, 14, {{Faded(theme.good, 0.45f), theme.good}});
    member.hp_bar->danger_color = parts::battleRed;
    member.auto_recovery_hp_bar = &member.hp_bar->back_ground_image->object().Add<HPBar>();
    member.auto_recovery_hp_bar->fill_image = fills.front();
    member.auto_recovery_hp_bar->back_ground_image = member.hp_bar->back_ground_image;
    member.status_effect_icon_list = &parts::StatusIcons(plate, 5, 30, 56);
    Rect::Of(member.status_effect_icon_list->object())->AnchorAt({0, 0}, {0, 0}, {portrait + 16, 56});
    member.status_effect_icon_list->object().GetRequired<LayoutGroup>().along = Align::Start;

    member.chara_change_cool_time_obj = &parts::Shape(plate, "Wait", Faded(theme.background, 0.35f), 16);
    member.chara_change_cool_time_image = &parts::Shape(plate, "Waited", Faded(theme.accent, 0.3f), 16);
    member.chara_change_cool_time_image->fill = FillKind::FromLeft;
    auto& alert = parts::Shape(plate, "Alert", Color(0), 16);
    alert.hittable = true;
    member.chara_change_alert_button = &alert.object().Add<CustomButton>();
    for (const auto& hidden : {member.chara_change_cool_time_obj, member.chara_change_cool_time_image})
        hidden->object().SetActive(false);
    alert.object().SetActive(false);
    member.chara_change_anim_state = "Ready";
    member.ui_anim_player = &parts::AnimationPlayer(plate.object(), "Ready", Awake());
    // PartyButtons uses the first key hint that it finds in a member's button. So add the member's own key
    // hint before the team attack's button, which has a key hint too.
    Rect::Of(parts::ButtonGlyph(plate).object())->AnchorAt({0, 0}, {0.5f, 0.5f}, {12, 10});
    TeamAttackLook(member);

    Rect& effects = ui::Area(plate, "Effects").AnchorAt({0, 0.5f}, {0.5f, 0.5f}, {portrait / 2 + 6, 0});
    effects.size = {portrait, portrait};
    member.ui_particle = &effects.object();
    Rect& revival = ui::Area(plate, "Revival").AnchorAt({0, 0.5f}, {0.5f, 0.5f}, {portrait / 2 + 6, 0});
    revival.size = effects.size;
    member.revival_prent = &revival.object();
    member.damage_ui =
        &AuthoredTemplate::Find("Battle/DamageUI")->Instantiate(effects.object()).GetRequired<DamageUI>();
    member.damage_ui->object().SetActive(false);
    return member;
}

void AddParty(ui::Parent parent, PartyButtons& party) {
    auto& column = ui::Column(parent, "Party", {.spacing = 24, .across = Align::Start});
    Rect::Of(column.object())->AnchorAt({0, 1}, {0, 1}, {28, -24}).size = {320, 372};
    for (const char* name : {"First", "Second", "Third"})
        party.party_chara_button_list.push_back(&MemberButton(column, name));
}

// Map, tasks and quest markers

void AddGuides(ui::Parent left, ui::Parent right, PlayerUI& hud) {
    const auto add = [](ui::Parent where, const char* key) -> SceneObject& {
        return AuthoredTemplate::Find(key)->Instantiate(where.object);
    };
    SceneObject& map = add(right, "Main/Minimap");
    hud.map_parent = map.Find("Frame");
    hud.map_location = map.Find("Place");
    hud.minimap = map.GetInChildren<Minimap>(true);
    hud.buttons->minimap = hud.minimap->object().Get<CustomButton>();
    Rect::Of(parts::ButtonGlyph(*hud.buttons->minimap).object())->AnchorAt({0, 1}, {0.5f, 0.5f}, {47, -47});
    // Place the list of tasks below the party's buttons, where it doesn't cover the character that the player
    // talks to.
    auto& tasks = ui::Column(left, "Tasks", {.spacing = 12, .across = Align::Start});
    Rect::Of(tasks.object())->AnchorAt({0, 1}, {0, 1}, {28, -276}).size = {640, 296};
    hud.main_story = &add(tasks, "Main/StoryProgress");
    add(tasks, "Main/ActiveFood");
    hud.challenge_list = &add(right, "Main/FreeChallengeList").GetRequired<FreeChallengeList>();
    hud.main_story->GetRequired<StoryProgressUI>().popup =
        &add(*hud.player_ui_canvas, "Main/StoryDestination").GetRequired<StoryDestinationPopup>();
    hud.field_navigation->field_navigation_offset_list = {{0, 2, 0}, {0, 3, 0}, {0, 4.5f, 0}};
    hud.field_navigation->main_quest_ui_addressable_name = "UI/Suggest/QuestMarkerIcon";
    hud.field_navigation->sub_quest_ui_addressable_name = "UI/Suggest/SubQuestMarkerIcon";
}

// Sticks

// A stick that appears under the finger, anywhere between `low` and `high` on the screen.
template <class Kind>
Kind& Stick(ui::Parent parent, const char* name, glm::vec2 low, glm::vec2 high, float size) {
    const float knob = size * 0.43f;
    auto& field = ui::Fill(parent, name, Color(0));
    Rect& area = *Rect::Of(field.object());
    area.Fill();
    area.anchorMin = low;
    area.anchorMax = high;
    field.hittable = true;
    auto& stick = field.object().Add<Kind>();
    auto& ring = ui::Picture(field, "Ring", {size, size});
    ring.color = Faded(theme.background, 0.35f);
    ring.radius = size / 2;
    ring.hittable = false;
    Rect::Of(ring.object())->AnchorAt({0, 0}, {0.5f, 0.5f}, {0, 0});
    parts::Shape(ring, "Edge", parts::battleEdge, size / 2, 3);
    auto& middle = ui::Picture(ring, "Knob", {knob, knob});
    middle.color = Faded(theme.text, 0.75f);
    middle.radius = knob / 2;
    middle.hittable = false;
    stick.background = Rect::Of(ring.object());
    stick.handle = Rect::Of(middle.object());
    return stick;
}

// A ring that shows where to put the left thumb.
Rect& RestingPlace(ui::Parent stick) {
    auto& ring = parts::Shape(stick, "Rest", Faded(theme.background, 0.3f), 90);
    Rect::Of(ring.object())->AnchorAt({0, 0}, {0.5f, 0.5f}, {210, 190}).size = {180, 180};
    parts::Shape(ring, "Edge", parts::battleEdge, 90, 3);
    auto& middle = parts::Shape(ring, "Middle", parts::battleEdge, 38);
    Rect::Of(middle.object())->Fill(52, 52, 52, 52);
    return *Rect::Of(ring.object());
}

// Moves a part by `way` at once, and then lets it slide back. All animations of a part change the same
// properties, so that one can interrupt another.
SheetPtr Nudge(glm::vec2 way) {
    constexpr float seconds = 0.25f;
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = seconds;
    sheet->tracks = {{"", Animated::Alpha, {{0, 1}}},
                     {"", Animated::MoveX, {{0, way.x}, {seconds, 0}}},
                     {"", Animated::MoveY, {{0, way.y}, {seconds, 0}}}};
    return sheet;
}

// Fades a part in without moving it. Played backwards, the animation fades the part out.
SheetPtr FadeInSheet() {
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = 0.3f;
    sheet->tracks = {{"", Animated::Alpha, {{0, 0}, {0.3f, 1}}},
                     {"", Animated::MoveX, {{0, 0}}},
                     {"", Animated::MoveY, {{0, 0}}}};
    return sheet;
}

// A part of the HUD that can slide out over one edge of the screen. `beyond` is the distance that it moves.
Rect& Part(ui::Parent parent, PlayerUI& hud, const char* name, glm::vec2 beyond) {
    Rect& part = ui::Area(parent, name);
    part.object().Add<CanvasGroup>();
    auto& look = part.object().Add<StateAnimation>();
    look.AddInOut(SlideSheet(beyond, 0.3f));
    look.AddState("Wake", FadeInSheet()).AddState("Rest", FadeInSheet(), -1);
    look.AddState("BattleStart", Nudge(beyond * 0.12f)).AddState("BattleEnd", Nudge(beyond * 0.12f));
    hud.visibility->animation_list.push_back(&part.object().Add<UISimpleAnimationPlayer>());
    return part;
}

}

static const AuthoredTemplate playerUi("Main/PlayerUI", [](SceneObject& root) {
    ui::Screen(root);
    auto& hud = root.Add<PlayerUI>();
    hud.ScreenEffectRoot = &ui::Area(root, "ScreenEffects").object();
    // A small stick, so that even a short swipe turns the camera.
    hud.joystick_camera = &Stick<SVCameraFloatingJoystick>(root, "CameraStick", {0.4f, 0}, {1, 1}, 90);
    hud.joystick_move = &Stick<SVJoystick>(root, "MoveStick", {0, 0}, {0.4f, 0.75f}, 240);
    hud.joystick_move->flick = &hud.joystick_move->object().Add<Flick>();
    // Add WorldSpaceUI after the on-screen joysticks, so that taps on its icons don't hit a joystick.
    hud.world_space_ui = &ui::Area(root, "World").object().Add<WorldSpaceUI>();
    // The frames until the HUD fades out: 20 seconds at 60 frames per second, which is long enough to read
    // everything.
    hud.visibility->freemode_ui_fade_frame = 1200;
    hud.game_pad_flick = &root.Add<Flick>();
    hud.flick_data = "battle/FlickAvoidData";
    Rect& safe = parts::SafeArea(root);
    // Let the phone's system bar overlap the HUD by this height, because the HUD's lower edge is empty.
    safe.object().GetRequired<SafeAreaAdjuster>()._foot = 40;
    hud.player_ui_canvas = &root;
    hud.SafeAreaObject = &safe.object();
    Rect& left = Part(safe, hud, "Left", {-420, 0});
    hud.joystick_move_transform = &RestingPlace(left);
    AddParty(left, *hud.party_buttons);
    for (const auto& member : hud.party_buttons->party_chara_button_list)
        for (const SceneObject* plate : {&member->object(), &member->team_attack_button->object()})
            hud.world_space_ui->covers.push_back(Rect::Of(*plate));
    // The log is between the list of tasks and the on-screen joystick.
    hud.field_log = &parts::LogLines(left, {560, 44});
    Rect::Of(hud.field_log->object())->AnchorAt({0, 0}, {0, 0}, {28, 254}).size = {560, 260};
    hud.world_space_ui->covers.push_back(&AddMenus(Part(safe, hud, "Top", {0, 180}), *hud.buttons));
    AddHp(Part(safe, hud, "Bottom", {0, -180}), hud);
    Rect& right = Part(safe, hud, "Right", {520, 0});
    AddActions(right, *hud.buttons);
    AddGuides(left, right, hud);
    const auto& story = hud.main_story->GetRequired<StoryProgressUI>();
    for (const SceneObject* guide :
         {&hud.minimap->object(), hud.map_location.Get(), &hud.challenge_list->object(),
          story.main_story.block.Get(), story.sub_story.block.Get()})
        hud.world_space_ui->covers.push_back(Rect::Of(*guide));
    hud.guard_gauge->guard_button = hud.buttons->avoid_button.As<skill::GuardButton>();
    hud.talk_window =
        &AuthoredTemplate::Find("Main/FreeTalk")->Instantiate(safe.object()).GetRequired<FreeTalkWindow>();
    hud.charaShader = &root.Add<CharaShader_Controller>();
    hud.charaShader->SetEnabled(false);
    SceneObject& results = root.AddChild("Results");
    ui::Screen(results);
    hud.resultParent = &results;
});

// The animation with which the tutorial shows how to flick.
static const AuthoredTemplate swipe("Tutorial/Swipe", [](SceneObject& root) {
    root.Add<Rect>().size = {120, 120};
    // A dot that demonstrates how to move the finger.
    auto& finger = ui::Picture(root, "Finger", {72, 72});
    finger.color = Faded(theme.warning, 0.9f);
    finger.radius = 36;
    finger.shadow = {0, 0, 0, 0.6f};
    finger.hittable = false;
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = 1.2f;
    sheet->wrap = Wrap::Loop;
    sheet->tracks = {{"Finger", Animated::MoveX, {{0, 0}, {0.4f, 0}, {0.7f, 220}, {1.2f, 220}}},
                     {"Finger", Animated::Alpha, {{0, 0}, {0.15f, 1}, {1, 1}, {1.2f, 0}}}};
    auto& look = root.Add<StateAnimation>();
    look.AddState("Loop", sheet);
    look.Play("Loop");
});
