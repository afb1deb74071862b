/*
 * Provides the small builders that the co-op lobby's pages share and registers templates for list
 * cells and popups. The builders take a key of the "Multiplay" text table and use it as the
 * object's name as well. A template's function adds the component, builds its parts and stores
 * references to them in the component's fields; the texts that depend on a stage or room stay
 * empty. Templates can contain copies of others, which they find by name while they are being
 * built.
 */
#include "content/ui/CoopLobby.h"
#include "content/ui/Windows.h"
#include "game/multiplayer/lobby/RoomSearch.h"
#include "game/multiplayer/lobby/StageInfoMain.h"
#include "game/multiplayer/lobby/StageInfoStageDetail.h"
#include "game/multiplayer/lobby/StageRewards.h"
#include "game/multiplayer/lobby/StageSelectMain.h"
#include "game/multiplayer/menus/MultiplayUserIcon.h"

using namespace solvane;
using namespace solvane::parts;

// The label starts empty and gets its text from Localised. The key is also the object's name, so
// two labels with one key under the same parent share a name.
Label& parts::LobbyText(ui::Parent parent, const char* key, ui::TextLook look) {
    auto& label = ui::Text(parent, key, "", look);
    Localised(label, "Multiplay", key);
    return label;
}

// Sets the text on the label that PushButton creates inside the button, found as the first Label
// among its children.
CustomButton& parts::CoopButton(ui::Parent parent, const char* key, ui::ButtonKind kind, glm::vec2 size) {
    auto& button = ui::PushButton<CustomButton>(parent, key, "", kind, size);
    Localised(*button.object().GetInChildren<Label>(), "Multiplay", key);
    return button;
}

// The caption has the growth factor 1 and takes the free width, which pushes the value to the
// right end. The value is a direct child of the row, so callers can reach the whole line through
// its parent, as they do to get ticket_line_object.
Label& parts::CoopValueRow(LayoutGroup& rows, const char* key) {
    auto& row = ui::Row(rows, key, {.spacing = 12});
    ui::Sized(row, {-1, 40});
    ui::Sized(LobbyText(row, key, {.size = theme.small, .color = theme.faint}), {-1, 40}, 1);
    return ui::Text(row, "Value", "", {.weight = FontWeight::Bold, .horizontal = Align::End});
}

// Creates exactly `count` icons, in order from left to right, and puts the component that holds
// them on the row itself. The result of Find is used directly, so the template of the icon must be
// registered under this name.
MultiPlayQuestListItem& parts::Rewards(LayoutGroup& rows, int count, float height) {
    // Align the icons at their lower ends, because some icons have a word above them.
    auto& row = ui::Row(rows, "Rewards", {.spacing = 16, .across = Align::End});
    ui::Sized(row, {-1, height});
    auto& rewards = row.object().Add<MultiPlayQuestListItem>();
    for (int i = 0; i < count; ++i) {
        auto& icon = AuthoredTemplate::Find("UI/Common/QuestRewardIcon")->Instantiate(row.object());
        rewards.item_icon_list.push_back(&icon.GetRequired<QuestRewardIcon>());
    }
    return rewards;
}

// One stage in the list. The root carries both image and button, so the whole plate reacts. The
// words need 56 + 40 + 40 and two gaps of 10, together 156 of their 168.
static const AuthoredTemplate coopStage("MultiCoop/Stage", [](SceneObject& root) {
    // With this height, the list shows three stages at once.
    SizedRoot(root, {1206, 212});
    auto& cell = root.Add<MultiCoopStageListItem>();
    auto& back = root.Add<Image>();
    back.color = coopPlate;
    back.radius = theme.radius;
    cell._button = &root.Add<CustomButton>();
    auto& row = ui::Row(root, "Row", {.spacing = 24, .padding = {32, 10}});
    auto& words = ui::Column(row, "Words", {.spacing = 10, .stretch = true});
    ui::Sized(words, {-1, 168}, 1);
    cell.quest_name = &Line(words, "Name", 56, {.size = theme.subheading, .weight = FontWeight::Bold});
    cell.recommended_combat_power_text = &CoopValueRow(words, "RECOMMENDED_POWER");
    cell.ticket_num = &CoopValueRow(words, "TICKETS");
    // The whole line with caption and value, so that it can be hidden for a stage without leaving
    // the caption behind.
    cell.ticket_line_object = cell.ticket_num->object().Parent();
    auto& rewards = ui::Column(row, "Rewards", {});
    // Four icons with three gaps of 16 leave (624 - 48) / 4 = 144 for one icon. The height of 192
    // is what the cell's 212 leaves after its padding of 10 above and below.
    ui::Sized(rewards, {624, 192});
    cell.rewards = &Rewards(rewards, 4);
});

// An enemy's icon with a band for bosses near its lower edge. The word is a child of the band, so
// switching _bossLine affects both. CoopStageDetail places copies of this template.
static const AuthoredTemplate coopEnemy("MultiCoop/EnemyIcon", [](SceneObject& root) {
    auto& icon = root.Add<MultiCoopEnemyIcon>();
    IconLook(icon);
    auto& line = Shape(root, "Boss", theme.warning, 14);
    Rect::Of(line.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 6}).size = {112, 32};
    ui::Text(line, "Text", "BOSS",
             {.size = theme.tiny,
              .color = theme.background,
              .weight = FontWeight::Bold,
              .horizontal = Align::Middle});
    icon._bossLine = &line.object();
});

// One room in the list, with places for three members. Padding, gaps, members and the number
// column take 770 of the 1206, so the words in the middle get 436.
static const AuthoredTemplate coopRoom("MultiCoop/Room", [](SceneObject& root) {
    SizedRoot(root, {1206, 188});
    auto& cell = root.Add<MultiCoopRecruitmentTeamListItem>();
    auto& back = root.Add<Image>();
    back.color = coopPlate;
    back.radius = theme.radius;
    cell._button = &root.Add<CustomButton>();
    auto& row = ui::Row(root, "Row", {.spacing = 28, .padding = {28, 16}});
    auto& members = ui::Row(row, "Members", {.spacing = 16});
    ui::Sized(members, {3 * 152 + 2 * 16, 152});
    for (int i = 0; i < 3; ++i) {
        auto& place = ui::Area(members, fmt::format("Place{}", i));
        ui::Sized(place, {152, 152});
        auto& icon = AuthoredTemplate::Find("Multiplay/UserIcon")->Instantiate(place.object());
        // The scale shrinks the icon from 192 to 152 only when it is drawn. The row measures the
        // place around it, which is why that has a fixed size of its own.
        icon.transform.SetLocalScale({152.0f / 192, 152.0f / 192, 1});
        cell.user_icon_list.push_back(&icon.GetRequired<MultiplayUserIcon>());
    }
    auto& words = ui::Column(row, "Words", {.spacing = 8, .stretch = true});
    ui::Sized(words, {-1, 152}, 1);
    cell.leader_name = &Line(words, "Leader", 52, {.size = theme.subheading, .weight = FontWeight::Bold});
    // Shows the leader's name literally, even if it contains characters that markup would read as
    // tags.
    cell.leader_name->markup = false;
    cell.condition = &Line(words, "Condition", 36, {.size = theme.small, .color = theme.faint});
    cell.total_combat_power = &CoopValueRow(words, "ROOM_POWER");
    auto& number = ui::Column(row, "Number", {.spacing = 4});
    ui::Sized(number, {170, 150});
    LobbyText(number, "ROOM_NUMBER", {.size = theme.small, .color = theme.faint});
    cell.room_num_text = &ui::Text(number, "Text", "", {.weight = FontWeight::Bold});
    cell.room_num_text->markup = false;
    cell.password_mark =
        &LobbyText(number, "ROOM_PASSWORD", {.size = theme.small, .color = theme.warning}).object();
    // Has to be the last child: it lies over all other parts and dims the whole cell.
    cell.image_disable_button = &Shape(root, "Off", Faded(theme.background, 0.6f), theme.radius).object();
});

// A popup with a single input for a room number of at most six characters. The caption,
// placeholder and field all serve that number; what was typed is read through
// passward_input_field.
static const AuthoredTemplate searchRoom(MultiCoopSearchRoomWindow::address, [](SceneObject& root) {
    auto& popup = root.Add<MultiCoopSearchRoomWindow>();
    auto& rows = PopupFrame(popup, {1000, 540});
    rows.along = Align::Middle;
    ui::Sized(LobbyText(rows, "ROOM_NUMBER_INPUT", {.horizontal = Align::Middle}), {-1, 60});
    auto& middle = ui::Row(rows, "Middle", {.along = Align::Middle});
    ui::Sized(middle, {-1, 88});
    auto& field = ui::Field(middle, "Field", "", 420);
    Localised(*field.placeholder, "Multiplay", "INPUT_NUMBER");
    field.characterLimit = 6;
    popup.passward_input_field = &field;
});

// A popup with one tab for each of five channels. The tabs count from 0 but show 1 to 5, so code
// that reads the selected index must add 1 to get the shown number.
static const AuthoredTemplate channels(MultiCoopChannelMenu::address, [](SceneObject& root) {
    auto& popup = root.Add<MultiCoopChannelMenu>();
    auto& rows = PopupFrame(popup, {1000, 480});
    rows.along = Align::Middle;
    ui::Sized(LobbyText(rows, "CHANNEL_INFO", {.horizontal = Align::Middle}), {-1, 60});
    constexpr int count = 5;
    constexpr glm::vec2 tab = {140, 72};
    auto& tabs = ui::Row(rows, "Middle", {.along = Align::Middle});
    ui::Sized(tabs, {-1, 88});
    popup.channelButtons = &TabBar(tabs, "Channels", count, tab);
    popup.channelButtons->_wrapsAround = true;
    // Five tabs with gaps of 12 and none after the last: 5 * (140 + 12) - 12 = 748. The width has
    // to be exact for the row to centre the bar.
    ui::Sized(*popup.channelButtons, {count * (tab.x + 12) - 12, tab.y});
    for (int i = 0; i < count; ++i)
        popup.channelButtons->SetText(i, std::to_string(i + 1));
});
