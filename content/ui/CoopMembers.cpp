/*
 * Builds the larger pieces of the co-op lobby's pages: the row of buttons, a member with a 3D
 * model, and the panel about a stage. CoopMember creates a model stage in the scene, shows its
 * picture above a plate and returns the view with its fields connected. CoopRoomMember calls it
 * with a higher plate and then adds name, badges, buttons and readiness marks to the same view.
 * The positions of these additions depend on the measures in CoopMember, so the two have to change
 * together.
 */
#include "content/ui/CoopLobby.h"
#include "content/ui/StyleParts.h"
#include "game/menus/styles/StylePreview.h"
#include "game/multiplayer/lobby/MultiCoopStyleView.h"
#include "game/multiplayer/lobby/StageInfoStageDetail.h"
#include "game/multiplayer/lobby/StageRewards.h"
#include "game/ui/EventBonusBadge.h"

using namespace solvane;
using namespace solvane::parts;

// The row is fixed to the lower right corner, 64 from the side and at the same height as the stage
// panel. Its buttons gather at the right end, so with fewer of them the free space is on the left.
LayoutGroup& parts::CoopButtonRow(ui::Parent page) {
    auto& buttons = ui::Row(page, "Ways", {.spacing = 24, .along = Align::End});
    Rect::Of(buttons.object())->AnchorAt({1, 0}, {1, 0}, {-64, coopBottom}).size = {1300, 96};
    return buttons;
}

// Builds two contents for one place: "Free", for a place without a member, and "Visible", with the
// model and plate. Both are created active, and the view gets a reference to each to switch
// between them. Whatever belongs to a member must go under visible_root, or it would stay when the
// place is empty.
MultiCoopStyleView& parts::CoopMember(ui::Parent parent, Scene& scene, int number, glm::vec2 size,
                                      float plate) {
    SceneObject& place = ui::Area(parent, fmt::format("Member{}", number)).object();
    auto& view = place.Add<MultiCoopStyleView>();
    place.GetRequired<Rect>().size = size;
    // Menus that open over the lobby use the stage numbers up to 10.
    const auto stage = AddStyleStage(scene, 11 + number);
    // The narrow angle, seen from five units away, keeps the perspective of the model flat.
    stage.camera.fieldOfView = 18;
    stage.camera.transform().SetLocalPosition({0, 1.2f, -5});
    view.model_root = &stage.preview;

    auto& free = ui::Panel(place, "Free", {size.x - 32, size.y});
    free.color = Faded(theme.background, 0.5f);
    LobbyText(free, "LABEL_RECRUITING", {.color = theme.faint, .horizontal = Align::Middle});
    view.recruitment_image = &free.object();

    SceneObject& root = ui::Area(place, "Visible").object();
    view.visible_root = &root;
    // The picture ends at the plate's upper edge, as if the member stood behind the plate.
    Rect::Of(StylePicture(root, stage).object())->Fill(0, 0, 0, plate);
    auto& back = ui::Panel(root, "Plate", {size.x - 32, plate});
    back.color = coopPlate;
    Rect::Of(back.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 0});
    auto& rows =
        ui::Column(back, "Rows", {.spacing = 6, .padding = {24, 16, 24, plate - 156}, .stretch = true});
    auto& first = ui::Row(rows, "First", {.spacing = 12});
    ui::Sized(first, {-1, 36});
    const auto icon = [&](const char* name, glm::vec2 icon_size) {
        auto& image = ui::Picture(first, name, icon_size);
        image.color = Color(1);
        return &image;
    };
    view.rarity_image = icon("Rarity", {68, 32});
    view.type_icon = icon("Type", {32, 32});
    view.style_name_text = &Line(first, "Style", 36, {.size = theme.small, .color = theme.faint});
    // Replaces the size that Line set, now with growth, so the style's name takes the width that
    // the two icons leave.
    ui::Sized(*view.style_name_text, {-1, 36}, 1);
    view.chara_name_text =
        &Line(rows, "Character", 48, {.size = theme.subheading, .weight = FontWeight::Bold});
    auto& last = ui::Row(rows, "Last", {.spacing = 10});
    ui::Sized(last, {-1, 40});
    // Adds a caption and then its number to the row and returns only the number, since the caption
    // doesn't change. The order of the calls is the order on the screen.
    const auto number_of = [&](const char* key) {
        Localised(ui::Text(last, key, "", {.size = theme.small, .color = theme.faint}), "Menu", key);
        return &ui::Text(last, "Number", "", {.weight = FontWeight::Bold});
    };
    view.level_text = number_of("LEVEL");
    view.power_text = number_of("BATTLE_POWER");
    return view;
}

// The plate of 250 leaves 94 below the text for the buttons, which reach from 14 to 78. All
// additions are children of visible_root and therefore disappear with the member.
MultiCoopStyleView& parts::CoopRoomMember(ui::Parent places, Scene& scene, int number) {
    constexpr glm::vec2 size = {478, 858};
    auto& view = CoopMember(places, scene, number, size, 250);
    // CoopMember sets the size of the rectangle; this gives the same size to the layout that
    // arranges the places.
    ui::Sized(view.object().GetRequired<Rect>(), size);
    SceneObject& root = *view.visible_root;
    auto& top = ui::Column(root, "Top", {.spacing = 8});
    Rect::Of(top.object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, 0}).size = {470, 96};
    view.user_name_text = &ui::Text(
        top, "User", "", {.size = theme.subheading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    view.user_name_text->plate = theme.plate;
    view.user_name_text->markup = false;
    ui::Sized(*view.user_name_text, {460, 48});
    auto& badges = ui::Row(top, "Badges", {.spacing = 8, .along = Align::Middle});
    ui::Sized(badges, {460, 40});
    // Loops over the addresses of the two fields, so that the assignment stores the new badge in
    // the view and not in a local copy.
    for (auto* badge : {&view.bonus_badge1, &view.bonus_badge2})
        *badge = &AuthoredTemplate::Find("UI/Common/EventBonusBadge")
                      ->Instantiate(badges.object())
                      .GetRequired<EventBonusBadge>();

    auto& buttons = ui::Row(root, "Buttons", {.spacing = 12, .along = Align::Middle});
    Rect::Of(buttons.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 14}).size = {410, 64};
    const glm::vec2 half = {199, 60};
    // The row is 410 wide and holds either this button or the two halves, 199 + 12 + 199 = 410.
    // All three don't fit side by side, so the view has to show one set or the other.
    view.change_button = &CoopButton(buttons, "BUTTON_CHANGE_STYLE", ui::ButtonKind::Plain, {410, 60});
    view.user_detail_button = &CoopButton(buttons, "BUTTON_PROFILE", ui::ButtonKind::Plain, half);
    view.expulsion_button = &CoopButton(buttons, "BUTTON_REMOVE", ui::ButtonKind::Plain, half);

    SceneObject& marks = ui::Area(root, "Ready").object();
    // The plate's height of 250 plus 12, so the marks float just above its edge. A different plate
    // height needs a new value here.
    Rect::Of(marks)->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 262}).size = {260, 56};
    view.preparation_root = &marks;
    // Both marks take the same area, so only one of them should be visible at a time. The text
    // colour is chosen to suit the mark's own colour.
    const auto mark = [&](const char* key, Color color) {
        auto& shape = Shape(marks, key, color, 28);
        LobbyText(shape, key,
                  {.color = ui::TextColorOn(color), .weight = FontWeight::Bold, .horizontal = Align::Middle});
        return &shape.object();
    };
    view.preparation_ok = mark("MARK_READY", theme.good);
    view.preparation_ng = mark("MARK_PREPARING", theme.raised);
    return view;
}

// The panel holds nine parts. Apart from the two captions for bosses and rewards, they need 628,
// the gaps 96 and the padding 48, which leaves 78 of the 850 for those captions.
StageInfoStageDetail& parts::CoopStageDetail(ui::Parent page) {
    auto& panel = ui::Panel(page, "Detail", {560, 850});
    panel.color = coopPlate;
    Rect::Of(panel.object())->AnchorAt({0, 0}, {0, 0}, {64, coopBottom});
    auto& detail = panel.object().Add<StageInfoStageDetail>();
    auto& rows = ui::Column(panel, "Rows", {.spacing = 12, .padding = {28, 24}, .stretch = true});
    detail.stage_name = &Line(rows, "Name", 52, {.size = theme.subheading, .weight = FontWeight::Bold});
    detail.condition = &ui::Text(rows, "Text", "", {.size = theme.small});
    // Starts at the top of its box of 104, so a short condition doesn't move down to the middle.
    detail.condition->vertical = Align::Start;
    ui::Sized(*detail.condition, {-1, 104});
    detail.power = &CoopValueRow(rows, "RECOMMENDED_POWER");
    detail.limit_time = &CoopValueRow(rows, "TIME_LIMIT");
    detail.ticket_num = &CoopValueRow(rows, "TICKETS");
    detail.ticket_line_object = detail.ticket_num->object().Parent();
    LobbyText(rows, "BOSSES", {.size = theme.small, .color = theme.faint});
    auto& bosses = ui::Row(rows, "Bosses", {.spacing = 16});
    ui::Sized(bosses, {-1, 160});
    // Creates a fixed number of three icons in order; the component gets them all, whatever number
    // of bosses a stage has.
    for (int i = 0; i < 3; ++i) {
        auto& icon = AuthoredTemplate::Find("MultiCoop/EnemyIcon")->Instantiate(bosses.object());
        detail.boss_icons.push_back(&icon.GetRequired<MultiCoopEnemyIcon>());
    }
    LobbyText(rows, "REWARDS", {.size = theme.small, .color = theme.faint});
    detail.rewards = &Rewards(rows, 3);
    return detail;
}
