/*
 * Registers the objects of a co-op session, a battle and a quest, and builds the lobby scene with
 * its three pages. The session's templates refer to each other by name: the runner names the game,
 * and the game names the player. In the lobby, AddQuests, AddRooms and AddRoom each build a page
 * that starts hidden and store it in MultiplayTestScene. The scene can connect the pages to the
 * shared back button, popups and callback only after these three calls.
 */
#include "content/quest/Quest.h"
#include "content/ui/CoopLobby.h"
#include "content/ui/StyleParts.h"
#include "game/battle/rules/coop/CoopQuestEnd.h"
#include "game/devtools/multiplayer/MultiplayBattleContext.h"
#include "game/devtools/multiplayer/MultiplayCreateTeam.h"
#include "game/devtools/multiplayer/MultiplayGame.h"
#include "game/devtools/multiplayer/MultiplayManager.h"
#include "game/devtools/multiplayer/MultiplayQuestList.h"
#include "game/devtools/multiplayer/MultiplayStageDetail.h"
#include "game/devtools/multiplayer/MultiplaySystem.h"
#include "game/devtools/multiplayer/MultiplayTestScene.h"
#include "game/input/PageCursor.h"
#include "game/multiplayer/lobby/MultiCoopStyleView.h"
#include "game/multiplayer/lobby/StageInfoStageDetail.h"
#include "game/multiplayer/menus/QuestHistory.h"

using namespace solvane;
using namespace solvane::parts;

// The objects of a session in the old co-op mode, which only developers can play. Each client creates its own
// runner. The host spawns the other objects for all clients.

static const AuthoredTemplate runner("MultiplayTest/Runner", [](SceneObject& root) {
    root.Add<SessionRunner>();
    // This string must stay the same as the name of the template below, because nothing else
    // connects the two.
    root.Add<MultiplaySystem>().multiplay_game_template = "MultiplayTest/Game";
});
static const AuthoredTemplate game("MultiplayTest/Game", [](SceneObject& root) {
    auto& session = root.Add<MultiplayGame>();
    // These are names of templates too. "MultiplayTest/Player" is the one registered below.
    session.player_prefub = "MultiplayTest/Player";
    session.pawn_prefub = "Multiplay/Pawn";
});
static const AuthoredTemplate player("MultiplayTest/Player",
                                     [](SceneObject& root) { root.Add<MultiplayPlayer>(); });

// A battle of the old co-op mode. MultiplayGame starts the waves of enemies. The components here begin the
// battle, update the HUD and handle the battle's end.
static const AuthoredTemplate battle("Battle/MultiplayBattle", [](SceneObject& root) {
    auto& starter = root.Add<MultiplayBattleContextComponent>();
    starter.battle_ui_addressable_name = "MultiQuestBattleUI";
    BattleMoveAnimData& shows = starter.battle_move_anim_data;
    shows.start = "Battle/Move/MoveStart";
    // A defeat and the end of the time show the same animation.
    shows.lose = shows.time_up = "Battle/Move/MoveTimeUp";
    shows.clearAnim = true;
    root.Add<Battle::BattleContext::RequestMultiCoopQuestEndComponent>();
    root.Add<Battle::BattleContext::MultiCoopResultPopupComponent>();
    root.Add<Battle::BattleContext::SendMultiCoopSceneComponent>();
});

// A co-op quest for tests, which only developers can start.
static const AuthoredTemplate quest("Quest/Quest_80000001_1", [](SceneObject& root) {
    // The last argument is the number that also stands in the template's name, so change both
    // together.
    FightTogether(root, {{0, 20}}, "Battle/MultiCoopBattle", 80000001);
});

// The lobby

namespace {

// Creates a page of the lobby in the menu area and returns its component. The page is switched off
// before the component is added, so the component starts on an inactive object and the pages don't
// cover each other.
template <class Screen> Screen& Page(ui::Parent lobby, const char* name) {
    SceneObject& page = ui::Area(MenuArea(lobby), name).object();
    page.SetActive(false);
    return page.Add<Screen>();
}

void AddQuests(MultiplayTestScene& lobby, Scene& scene) {
    auto& page = Page<MultiplayQuestList>(lobby, "Quests");
    lobby.multi_play_quest_list = &page;
    // This view has the number 1. AddRoom counts its members from 2, so the numbers of the views
    // in this scene don't repeat.
    page.my_style = &CoopMember(page, scene, 1, {560, 850});
    Rect::Of(page.my_style->object())->AnchorAt({0, 0}, {0, 0}, {48, coopBottom});
    auto& buttons = CoopButtonRow(page);
    page.history_button = &CoopButton(buttons, "BUTTON_HISTORY", ui::ButtonKind::Plain, {360, 80});
    page.chara_change_button = &CoopButton(buttons, "BUTTON_CHANGE_STYLE", ui::ButtonKind::Plain, {360, 80});
    page.quest_list = &Items<CoopQuestClearData>(page, "Quests", "MultiCoop/Stage");
    // The list begins 640 units from the left. The style view ends at 48 + 560 = 608, which leaves
    // a gap of 32.
    Rect::Of(page.quest_list->object())->Fill(640, 130, 54, 196);
    page.quest_list->_scroller->padding = 10;
    page.quest_list->_wrapsAround = true;
}

void AddRooms(MultiplayTestScene& lobby) {
    auto& page = Page<MultiplayStageDetail>(lobby, "Rooms");
    lobby.multi_play_stage_detail = &page;
    page.detail = &CoopStageDetail(page);
    page.recruitment_list = &Items<SessionInfo>(page, "Rooms", "MultiCoop/Room");
    Rect::Of(page.recruitment_list->object())->Fill(640, 130, 54, 206);
    page.recruitment_list->_scroller->padding = 10;
    // The list brings its own object for the empty state. Only its label changes here, to the
    // message that there are no teams.
    auto& empty = page.recruitment_list->_empty->GetRequired<Label>();
    Localised(empty, "Multiplay", "MESSAGE_NON_TEAM");
    empty.color = Color(1);
    empty.plate = theme.plate;
    auto& buttons = CoopButtonRow(page);
    page.reload = &CoopButton(buttons, "BUTTON_RELOAD", ui::ButtonKind::Plain, {240, 88});
    page.random_join = &CoopButton(buttons, "BUTTON_RANDOM", ui::ButtonKind::Plain, {420, 88});
    page.create_team = &CoopButton(buttons, "BUTTON_CREATE_TEAM", ui::ButtonKind::Main, {420, 88});
    page.object().Add<PageCursor>().WrapAround(&page.object(), PageCursor::WrapAxis::Columns);
}

void AddRoom(MultiplayTestScene& lobby, Scene& scene) {
    auto& page = Page<MultiplayCreateTeam>(lobby, "Room");
    lobby.create_team = &page;
    auto& places = ui::Row(page, "Members", {.spacing = 0, .along = Align::End});
    // The members begin at 436 units from the left, just beyond the panel with the room's details,
    // which ends at 64 + 360 = 424.
    Rect::Of(places.object())->Fill(436, 130, 48, coopBottom);
    // Creates a place for as many members as a session can have. A member's index in the list is
    // also its position in the row, from the first place on.
    for (int i = 0; i < MultiplayManager::CONNECT_MAX; ++i)
        page.create_team_member_infos.push_back(&CoopRoomMember(places, scene, 2 + i));
    auto& info = ui::Panel(page, "Room", {360, 410});
    info.color = coopPlate;
    Rect::Of(info.object())->AnchorAt({0, 1}, {0, 1}, {64, -130});
    auto& rows = ui::Column(info, "Rows", {.spacing = 14, .padding = {24, 20}, .stretch = true});
    page.room_num_text = &CoopValueRow(rows, "ROOM_NUMBER");
    page.password_num_text = &CoopValueRow(rows, "ROOM_PASSWORD");
    page.join_condition_text = &CoopValueRow(rows, "ROOM_CONDITION");
    page.total_combat_powet_text = &CoopValueRow(rows, "ROOM_POWER");
    // The number and the password must appear exactly as they are, so that a player can read them
    // out to others. Markup would change characters that look like tags.
    for (const auto& text : {page.room_num_text, page.password_num_text})
        text->markup = false;
    page.condition_change_button = &CoopButton(rows, "BUTTON_CONDITIONS", ui::ButtonKind::Plain, {-1, 64});
    page.invite_button = &CoopButton(rows, "BUTTON_INVITE", ui::ButtonKind::Plain, {-1, 64});
    page.preparation_state_button =
        &CoopButton(page, "LABEL_IN_PREPARATION", ui::ButtonKind::Main, {360, 96});
    Rect::Of(page.preparation_state_button->object())->AnchorAt({0, 0}, {0, 0}, {64, coopBottom});
    // The page keeps the button's own label, so that it can change the text while the button
    // stays. The lookup has to follow the creation of the button.
    page.preparation_text = page.preparation_state_button->object().GetInChildren<Label>();
}

}

static const AuthoredScene multiplay("Assets/Scenes/Multiplay", [](Scene& scene) {
    auto& screen = ui::Screen(scene, "Multiplay");
    auto& lobby = screen.object().Add<MultiplayTestScene>();
    StyleBackdrop(screen);
    AddQuests(lobby, scene);
    AddRooms(lobby);
    AddRoom(lobby, scene);
    auto& back = MenuBackButton(MenuArea(screen));
    SceneObject& popups = ui::Area(screen, "Popups").object();
    // The popup is created once with the scene, and the page for quests keeps a reference to it.
    lobby.multi_play_quest_list->quest_history_popup =
        &AuthoredTemplate::Find(MultiPlayUIQuestHistoryPopUp::address)
             ->Instantiate(popups)
             .GetRequired<MultiPlayUIQuestHistoryPopUp>();
    // Shows or hides the whole lobby through its Canvas. The lobby's object stays active, so its
    // component can go on working while nothing of it is drawn. The page for quests and the page
    // for the room share this callback.
    const Callback<bool> show = {
        &lobby, [&lobby](bool shown) { lobby.object().GetRequired<Canvas>().SetEnabled(shown); }};
    lobby.multi_play_quest_list->show = lobby.create_team->show = show;
    // The three pages have different types, so the list converts them to references to their
    // common base, MenuPage. A new page must be added here, or it gets neither the back button nor
    // the object for popups.
    for (const Ref<MenuPage>& page : std::initializer_list<Ref<MenuPage>>{
             lobby.multi_play_quest_list, lobby.multi_play_stage_detail, lobby.create_team}) {
        page->_backButton = &back;
        page->_popups = &popups;
    }
});
