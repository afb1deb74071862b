/*
 * Registers builders for the cooperative-play popups, the room member's icon and the fighter's
 * name plate, each under the address by which it is looked up. A builder receives a bare root
 * object, adds the game component to it, builds the widgets below and stores pointers to them in
 * the component's fields. The component therefore works on widgets that it did not create, and a
 * field left unset here has no widget behind it. Both number popups get their inputs from
 * NumberField, so the digit limits and the validator are applied in one place.
 */
#include "content/ui/CoopLobby.h"
#include "content/ui/Windows.h"
#include "game/battle/ui/MultiPlayUserNameUI.h"
#include "game/input/PageCursor.h"
#include "game/multiplayer/menus/EventMultiCoopBuyPlayTicketPopup.h"
#include "game/multiplayer/menus/MultiplayUserIcon.h"
#include "game/multiplayer/menus/RoomPopups.h"
#include "game/ui/CustomToggle.h"
#include "game/ui/NumInputValidator.h"

using namespace solvane;

namespace {

// The limit counts characters, and the validator sits on the field's own object with a pointer
// back to it. Nine digits reach 999999999, which fits in a signed 32-bit integer; ten could pass
// 2147483647. A null placeholder leaves the placeholder text as ui::Field made it.
TextInput& NumberField(LayoutGroup& row, const char* placeholder, int digits) {
    auto& field = ui::Field(row, "Field", "", 420);
    if (placeholder) parts::Localised(*field.placeholder, "Multiplay", placeholder);
    field.characterLimit = digits;
    field.object().Add<NumInputValidator>()._inputField = &field;
    return field;
}

// A text field for a condition of joining the room, and a toggle that saves the value for the next room.
std::pair<TextInput*, CustomToggle*> Condition(LayoutGroup& rows, const char* name, const char* placeholder,
                                               int digits) {
    auto& row = ui::Row(rows, name, {.spacing = 24});
    ui::Sized(row, {-1, 88});
    ui::Sized(parts::LobbyText(row, name), {250, 60});
    auto& field = NumberField(row, placeholder, digits);
    ui::Spacer(row);
    auto& toggle =
        AuthoredTemplate::Find("UI/Common/Toggle")->Instantiate(row.object()).GetRequired<CustomToggle>();
    ui::Sized(parts::LobbyText(row, "LABEL_FROM_NEXT_TIME", {.size = theme.small}), {170, 60});
    return {&field, &toggle};
}

}

static const AuthoredTemplate conditions(MultiplayConditionSetting::address, [](SceneObject& root) {
    auto& popup = root.Add<MultiplayConditionSetting>();
    auto& rows = parts::PopupFrame(popup, {1160, 540});
    rows.along = Align::Middle;
    // Both calls to Condition return the same pair type, so tying a result to the wrong pair of
    // fields would still compile. Keep the power row, with 9 digits, on the terms fields and the
    // password row, with 4, on the passward fields.
    std::tie(popup.terms_input_field, popup.terms_use_next) =
        Condition(rows, "LABEL_MINIMUM_POWER", "LABEL_INPUT_CONDITION", 9);
    std::tie(popup.passward_input_field, popup.passward_use_next) =
        Condition(rows, "LABEL_TEAM_PASSWORD", "LABEL_INPUT_PASSWORD", 4);
    root.Add<PageCursor>().WrapAround(&root, PageCursor::WrapAxis::Columns);
});

static const AuthoredTemplate password(MultiplayInputPassward::address, [](SceneObject& root) {
    auto& popup = root.Add<MultiplayInputPassward>();
    auto& rows = parts::PopupFrame(popup, {1000, 540});
    rows.along = Align::Middle;
    ui::Sized(parts::LobbyText(rows, "LABEL_TEAM_PASSWORD_2", {.horizontal = Align::Middle}), {-1, 60});
    auto& middle = ui::Row(rows, "Middle", {.along = Align::Middle});
    ui::Sized(middle, {-1, 88});
    // The limit of 4 must equal the one in the conditions popup, or a password could be set there
    // that does not fit here.
    popup.passward_input_field = &NumberField(middle, nullptr, 4);
    ui::Sized(parts::LobbyText(rows, "LABEL_INPUT_SETTING_NUM4_2",
                               {.size = theme.small, .color = theme.faint, .horizontal = Align::Middle}),
              {-1, 48});
});

static const AuthoredTemplate tickets("Multiplay/BuyPlayTicket", [](SceneObject& root) {
    auto& popup = root.Add<EventMultiCoopBuyPlayTicketPopup>();
    auto& rows = parts::PopupFrame(popup, {1000, 600});
    rows.along = Align::Middle;
    rows.spacing = 24;
    auto& middle = ui::Row(rows, "Middle", {.spacing = 40, .along = Align::Middle});
    ui::Sized(middle, {-1, 160});
    popup._itemIcon = &parts::Icon(middle, "Ticket");
    auto& counts = ui::Column(middle, "Counts", {.spacing = 16, .along = Align::Middle, .stretch = true});
    ui::Sized(counts, {400, 160});
    popup._currentNumLabel = &parts::CoopValueRow(counts, "HAVE");
    popup._needNumLabel = &parts::CoopValueRow(counts, "NEED");
    popup._bodyLabel = &ui::Text(rows, "Body", "");
    ui::Sized(*popup._bodyLabel, {-1, 100});
});

static const AuthoredTemplate member("Multiplay/UserIcon", [](SceneObject& root) {
    parts::SizedRoot(root, {192, 192});
    auto& icon = root.Add<MultiplayUserIcon>();
    icon.empty_image = &parts::Shape(root, "Empty", theme.line, 20, 4);
    icon.style_icon =
        &AuthoredTemplate::Find("UI/Common/StyleIcon")->Instantiate(root).GetRequired<StyleIcon>();
    // Turn off the icon's own button, as the cell that contains the icon is a button.
    icon.style_icon->SetButtonEnabled(false);
    icon.leader_image = &parts::Sign(root, "#F0B429", "主", 56);
    // The sign is centred 20 units inside the top left corner. At size 56 it reaches 28 units from
    // its centre, so it overhangs the icon by 8 on both sides.
    Rect::Of(icon.leader_image->object())->AnchorAt({0, 1}, {0.5f, 0.5f}, {20, -20});
    // Comes last, when the three image fields are set, so that a new icon starts out empty.
    icon.SetEmpty();
});

static const AuthoredTemplate fighterName("MultiPlayUserNameUI", [](SceneObject& root) {
    parts::SizedRoot(root, {360, 40});
    auto& plate = root.Add<MultiPlayUserNameUI>();
    plate.text = &ui::Text(root, "Name", "",
                           {.size = theme.small, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    // Without markup, a player name that contains tag characters is shown as it was typed.
    plate.text->markup = false;
    plate.text->wrap = false;
    plate.text->plate = theme.plate;
});
