/*
 * Builds the party menu and the parts that it shares with other pages about a party member.
 * StageForParty sets up the models, and its camera's picture is shown inside the menu, between the
 * background and the controls. The menu scene places three copies of the MemberInfo template over
 * that picture, one for each stand, and adds the party's name, the total power and the pages that
 * open from it. The builders create objects and store pointers to them in the fields of the menu's
 * components, so a part has to exist before another can refer to it.
 */
#include "content/ui/PartyParts.h"
#include "content/ui/StyleParts.h"
#include "engine/render/Light.h"
#include "game/input/PageCursor.h"
#include "game/menus/party/AbilitySetTop.h"
#include "game/menus/party/PartyMemberSelect.h"
#include "game/menus/party/PartyMenuCamera.h"
#include "game/menus/party/PartyMenuCharacterController.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/platform/CameraComponents.h"
#include "game/ui/DotIndicator.h"
#include "game/ui/EventBonusBadge.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TipsButton.h"

using namespace solvane;

namespace {

// A member's width on the screen, and the distance between members on the stage in metres.
constexpr float member_width = 580, member_distance = 1.004f;

}

// The members

parts::PartyStage parts::StageForParty(Scene& scene, const MenuSceneBase& menu, int members) {
    // Lies behind the menu's own canvas, while the picture of the members is inside it. The
    // background therefore shows through wherever that picture is transparent.
    auto& background = ui::Fill(Behind(menu), "Place", Color(1));
    background.fit = PictureFit::Cover;
    background.hittable = false;
    SceneObject& stage = scene.Add("Stage");
    stage.transform.SetLocalPosition({0, -600, 0});
    auto& party = stage.Add<PartyMenuCharacterController>();
    auto& view = stage.Add<PartyMenuCamera>();
    const auto place = [&](const char* name, glm::vec3 position) {
        SceneObject& object = stage.AddChild(name);
        object.transform.SetLocalPosition(position);
        return &object;
    };
    constexpr glm::vec3 from = {0, 1.15f, -4.22f};
    view._mainVirtualCamera = place("All", from);
    for (int i = 0; i < members; ++i) {
        // Centres the party on x = 0 for any number of members: three get the ranks -1, 0 and 1
        // and stand at -1.004, 0 and 1.004, and a single one gets 0.
        const float rank = float(i) - float(members - 1) / 2, side = rank * member_distance;
        auto& stand = *place("Stand", {side, 0, 0});
        // The cameras are at negative z, so 180 degrees turns a model round to them. With three
        // members the angles are 171, 180 and 189, which turns the outer two in opposite
        // directions.
        stand.transform.SetLocalRotation(FromDegrees({0, 180 + 9 * rank, 0}));
        // Stand i and camera i are added in the same pass, so one index serves both lists.
        party._stands.push_back(&stand.Add<ModelStage>());
        // The position from which the camera shows this member alone, in the left half of the picture.
        view._charaVirtualCameras.push_back(place("One", {side + 0.77f, 1.06f, -3.9f}));
    }
    auto& camera = place("Camera", from)->Add<Camera>();
    // A model has to be in this layer to appear in the picture.
    camera.layers = Layers::Mask({"MenuLighting"});
    // From 4.22 m away, a vertical angle of 25 degrees shows about 1.871 m at the stands. On a
    // canvas 1080 units high, the 1.004 m between members then come to 580 units, which is
    // member_width, so each model stands above its own plate. A change to the angle, the distance
    // or either constant breaks that match.
    camera.fieldOfView = 25;
    camera.farPlane = 20;
    // An alpha of 0 keeps the picture clear around the models, so that the background stays
    // visible.
    camera.background = {0, 0, 0, 0};
    // Stands on the far side of the members from the cameras and so lights them from behind. It
    // shares the camera's layers, which keeps it off the rest of the scene.
    auto& light = place("Light", {0.6f, 2.4f, 1.6f})->Add<Light>();
    light.layers = camera.layers;
    light.range = 6;
    light.color = ParseColor("#9FC4FF");
    light.intensity = 2;
    auto& picture = ui::Fill(menu, "Members", Color(1));
    picture.hittable = false;
    picture.object().Add<CameraPicture>().main_camera = &camera;
    ToScreenEdges(picture);
    view._camera = &camera;
    view._rawImage = &picture;
    return {&background, &party, &view};
}

CustomButton& parts::TextButton(ui::Parent parent, const char* name, const char* key, glm::vec2 size,
                                ui::ButtonKind kind) {
    auto& button = ui::PushButton<CustomButton>(parent, name, "", kind, size);
    auto& label = *button.object().GetInChildren<Label>();
    // Translations differ in length, so a long text shrinks to fit on one line instead of
    // wrapping. theme.small is the upper limit.
    label.autoSize = true;
    label.wrap = false;
    label.maxSize = theme.small;
    parts::Localised(label, "Menu", key);
    return button;
}

std::vector<Ref<EventBonusBadge>> parts::EventBadges(ui::Parent parent, glm::vec2 anchor, glm::vec2 place,
                                                     float scale) {
    std::vector<Ref<EventBonusBadge>> badges;
    for (int i = 0; i < 2; ++i) {
        auto& badge = AuthoredTemplate::Find("UI/Common/EventBonusBadge")->Instantiate(parent.object);
        // The step shrinks with the badge, so the gap keeps its proportion: the second badge is
        // 132 units to the right at scale 1 and about 95 at 0.72. The pivot in the lower left
        // corner keeps that corner in place when the badge is scaled.
        Rect::Of(badge)->AnchorAt(anchor, {0, 0}, place + glm::vec2(132 * scale * float(i), 0));
        badge.transform.SetLocalScale({scale, scale, 1});
        badges.push_back(&badge.GetRequired<EventBonusBadge>());
    }
    return badges;
}

LayoutGroup& parts::PlateRow(LayoutGroup& rows, const char* name, float height) {
    auto& row = ui::Row(rows, name, {.spacing = 12});
    ui::Sized(row, {-1, height});
    return row;
}

Image& parts::PlateIcon(LayoutGroup& row, const char* name, glm::vec2 size) {
    auto& picture = ui::Picture(row, name, size);
    picture.color = Color(1);
    return picture;
}

void parts::AddMemberLines(MemberSelectInfo& info, LayoutGroup& rows, const char* strength) {
    auto& style = PlateRow(rows, "Style", 38);
    info._typeIcon = &PlateIcon(style, "Type", {38, 38});
    info._rarity = &PlateIcon(style, "Rarity", {46, 36});
    info._styleNameLabel = &Line(style, "StyleName", 36, {.size = theme.small, .color = theme.faint});
    ui::Sized(*info._styleNameLabel, {-1, 36}, 1);
    info._levelLabel = &ui::Text(style, "Level", "", {.size = theme.body, .weight = FontWeight::Bold});
    auto& name = PlateRow(rows, "Name", 48);
    info._nameLabel = &Line(name, "Name", 48, {.size = theme.heading, .weight = FontWeight::Bold});
    ui::Sized(*info._nameLabel, {-1, 48}, 1);
    Localised(ui::Text(name, "Caption", "", {.size = theme.small, .color = theme.faint}), "Menu", strength);
    info._powerNumLabel = &ui::Text(
        name, "Power", "", {.size = theme.subheading, .color = theme.warning, .weight = FontWeight::Bold});
}

void parts::MemberPage(SceneObject& root, MenuPage& page) {
    root.Add<CanvasGroup>();
    root.Add<StateAnimation>().AddInOut(FadeSheet(0.15f));
    page._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
    auto& side = ui::Fill(root, "Side", Faded(theme.background, 0.72f));
    side.hittable = false;
    // With a room of 64 the shade is 852 + 128 = 980 wide and its centre is 490 from the right
    // edge, so it ends exactly at that edge. It also runs 64 units past the top and the bottom.
    ToTheSide(side, 0, 0, 64);
    // How far the shade extends beyond the phone's safe area, so that it reaches the edge of the screen.
    constexpr float beyond = 400;
    Rect& shade = *Rect::Of(side.object());
    // Growing by 400 about the centre would move both sides by 200. The shift by 200 cancels this
    // on the left, so the left side stays at -980 and the right side moves out to 400.
    shade.position.x += beyond / 2;
    shade.size.x += beyond;
    page._backButton = &MenuBackButton(root);
    page._tipsButton = &MenuTipsButton(root);
}

void parts::ToTheSide(const Behaviour& part, float top, float bottom, float room) {
    Rect& rect = Rect::Of(part.object())->Fill(0, top - room, 0, bottom - room);
    // Fill stretches the part across the parent. Moving the left anchor to the right edge ends the
    // horizontal stretch, so that size.x below is a real width. Fill has to come first, since it
    // sets these values too.
    rect.anchorMin.x = 1;
    rect.position.x = -64 - party_side / 2;
    rect.size.x = party_side + 2 * room;
}

static const AuthoredTemplate memberInfo("PartyMenu/MemberInfo", [](SceneObject& root) {
    // Neighbouring plates are member_width apart, so 36 less leaves a gap of 36 between them. The
    // plate's height holds rows of 38, 48, 54 and 54, three gaps of 8 and a padding of 14 at both
    // ends, 246 in all.
    constexpr float width = member_width - 36, plate_height = 254;
    parts::SizedRoot(root, {width, 776});
    auto& member = root.Add<PartyMenuMemberInfo>();

    auto& empty = ui::Fill(root, "Empty", Faded(theme.background, 0.6f));
    empty.radius = theme.radius;
    parts::Shape(empty, "Edge", theme.faint, theme.radius, 3);
    ui::Text(empty, "Plus", "＋", {.size = 120, .color = theme.text, .horizontal = Align::Middle});
    member._emptyButton = &empty.object().Add<CustomButton>();

    auto& there = ui::Area(root, "Member");
    member._memberObject = &there.object();
    // A tap on the character's model changes the member.
    auto& change = ui::Fill(there, "Change", Color(0));
    Rect::Of(change.object())->Fill(0, 0, 0, plate_height + 8);
    member._changeButton = &change.object().Add<CustomButton>();
    member._changeButton->_buttonAnimation = false;
    auto& sign = ui::Panel(change, "Sign", {132, 48});
    Rect::Of(sign.object())->AnchorAt({1, 0}, {1, 0}, {0, 4});
    sign.color = Faded(theme.background, 0.82f);
    sign.hittable = false;
    parts::Localised(ui::Text(sign, "Text", "", {.size = theme.small, .horizontal = Align::Middle}), "Menu",
                     "PARTY_CHANGE_MEMBER");

    auto& plate = ui::Panel(there, "Plate", {width, plate_height});
    Rect::Of(plate.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 0});
    plate.color = Faded(theme.background, 0.86f);
    plate.bottomColor = Faded(theme.surface, 0.96f);
    auto& rows = ui::Column(plate, "Rows", {.spacing = 8, .padding = {20, 14}, .stretch = true});
    // Works because PartyMenuMemberInfo is also a MemberSelectInfo, so these lines are the same as
    // on the select pages.
    parts::AddMemberLines(member, rows, "BATTLE_POWER");
    const auto button = [](LayoutGroup& line, const char* key) {
        // Two buttons and the gap of 12 make 504, which is the plate's width of 544 less the
        // padding of 20 on both sides.
        return &parts::TextButton(line, key, key, {246, 54});
    };
    member._eventBonusBadges = parts::EventBadges(there, {0, 0}, {0, plate_height + 14}, 1);
    auto& first = parts::PlateRow(rows, "First", 54);
    member._charaInfoButton = button(first, "MEMBER");
    member._styleInfoButton = button(first, "STYLE");
    auto& second = parts::PlateRow(rows, "Second", 54);
    member._abilitySetButton = button(second, "ABILITY");
    member._equipButton = button(second, "PARTY_EQUIP");
});

// The whole party

static void PartyName(PartyMenuScene& menu, ui::Parent top) {
    auto& name = ui::Panel(top, "PartyName", {380, 88});
    Rect::Of(name.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 78});
    name.color = Faded(theme.surface, 0.95f);
    menu._partyNameButton = &name.object().Add<CustomButton>();
    menu._partyNameLabel =
        &ui::Text(name, "Name", "",
                  {.size = theme.subheading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    menu._partyNameLabel->wrap = false;
    // The 32 units left free at the bottom are for the dots, whose centre is 20 above the lower
    // edge.
    Rect::Of(menu._partyNameLabel->object())->Fill(16, 4, 16, 32);
    auto& dots = AuthoredTemplate::Find("UI/Common/DotIndicator")->Instantiate(name.object());
    Rect::Of(dots)->AnchorAt({0.5f, 0}, {0.5f, 0.5f}, {0, 20});
    dots.transform.SetLocalScale({0.7f, 0.7f, 1});
    menu._dotIndicator = &dots.GetRequired<DotIndicator>();
    const auto arrow = [&](const char* part, const char* text, float x) {
        auto& button = ui::PushButton<CustomButton>(top, part, text, ui::ButtonKind::Plain, {80, 80});
        Rect::Of(button.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {x, 82});
        parts::ButtonGlyph(button);
        return &button;
    };
    // The name plate reaches 190 to either side and an arrow's inner edge is at 242 - 40 = 202,
    // which leaves a gap of 12. Both are centred at a height of 122.
    menu._partyChangePrevButton = arrow("Previous", "◀", -242);
    menu._partyChangeNextButton = arrow("Next", "▶", 242);
}

static void TotalPower(PartyMenuScene& menu, ui::Parent top) {
    auto& plate = ui::Panel(top, "TotalPower", {400, 72});
    Rect::Of(plate.object())->AnchorAt({1, 1}, {1, 1}, {-160, -32});
    plate.color = Faded(theme.background, 0.82f);
    auto& row = ui::Row(plate, "Row", {.spacing = 16, .along = Align::Middle});
    parts::Localised(ui::Text(row, "Caption", "", {.size = theme.small, .color = theme.faint}), "Menu",
                     "PARTY_TOTAL_POWER");
    menu._totalPowerNumberLabel = &ui::Text(
        row, "Number", "", {.size = theme.heading, .color = theme.warning, .weight = FontWeight::Bold});
}

static const AuthoredScene partyMenu("Assets/Scenes/Menu/PartyMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<PartyMenuScene>(scene, "PartyMenu");
    SceneObject& screen = menu.object();
    const parts::PartyStage stage = parts::StageForParty(scene, menu, 3);
    menu._background = stage.background;
    menu._partyMenuCharacterController = stage.members;
    menu._partyMenuCamera = stage.view;

    // Holds the controls of the first page apart from the select page, the ability page and the
    // popups, which are added to `screen`. Fading or hiding this object therefore leaves those
    // alone.
    SceneObject& top = ui::Area(screen, "PartySelectTop").object();
    top.Add<CanvasGroup>();
    top.Add<StateAnimation>().AddInOut(FadeSheet(0.15f));
    menu._partySelectTop = &top.Add<UISimpleAnimationPlayer>();
    menu._backButton = &parts::MenuBackButton(top);
    menu._tipsButton = &parts::MenuTipsButton(top);
    PartyName(menu, top);
    TotalPower(menu, top);
    screen.Add<PageCursor>().WrapAround(&top, PageCursor::WrapAxis::Rows);
    // The count has to match the 3 passed to StageForParty. Plate i lies at -580, 0 or 580, in the
    // same order from left to right as the stands.
    for (int i = 0; i < 3; ++i) {
        auto& member = AuthoredTemplate::Find("PartyMenu/MemberInfo")->Instantiate(top);
        Rect::Of(member)->AnchorAt({0.5f, 0}, {0.5f, 0}, {float(i - 1) * member_width, 184});
        menu._partyMenuMemberInfos.push_back(&member.GetRequired<PartyMenuMemberInfo>());
    }
    const auto button = [&](const char* key, glm::vec2 corner, glm::vec2 place, glm::vec2 size) {
        auto& made = parts::TextButton(top, key, key, size);
        Rect::Of(made.object())->AnchorAt(corner, corner, place);
        parts::TightGlyph(made);
        return &made;
    };
    menu._recommendedMemberButton = button("PARTY_RECOMMEND", {0, 0}, {64, 82}, {292, 80});
    menu._resetMemberButton = button("PARTY_RESET", {0, 0}, {372, 82}, {292, 80});
    // Ends 16 units left of the total power, which covers 160 to 560 from the right edge.
    menu._styleBonusButton = button("STYLE_BOUNS", {1, 1}, {-576, -32}, {344, 72});
    auto& start = parts::TextButton(top, "Start", "DECISION", {460, 88}, ui::ButtonKind::Main);
    Rect::Of(start.object())->AnchorAt({1, 0}, {1, 0}, {-64, 78});
    menu._dailyQuestStartButton = &start;

    menu._partyMemberSelect = &AuthoredTemplate::Find("PartyMenu/MemberSelect")
                                   ->Instantiate(screen)
                                   .GetRequired<PartyMemberSelect>();
    // The template can't know the stage of a particular scene, so the page gets the controller
    // here, after the stage was made.
    menu._partyMemberSelect->_partyMenuCharacterController = menu._partyMenuCharacterController;
    menu._skillSetTop =
        &AuthoredTemplate::Find("PartyMenu/AbilitySet")->Instantiate(screen).GetRequired<AbilitySetTop>();
    menu._popups = &ui::Area(screen, "Popups").object();
});
