/*
 * Lists the rooms of the chosen stage and brings the player into one. The buttons and the list
 * start their coroutines through RunExclusive, and these call each other directly while they hold
 * the page. Join and JoinAny lead to Enter, and CreateTeam opens a new room; success moves on to
 * the team page, while a failed attempt reloads the list with ShowRooms. The actions leave their
 * state for ShowRooms to read: the room number searched for, the saved channel, and whether the
 * player pressed the create button during loading.
 */
#include "game/multiplayer/lobby/StageInfoMain.h"

#include "engine/core/Ranges.h"
#include "engine/ui/Canvas.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/multiplayer/core/NetworkUtility.h"
#include "game/multiplayer/lobby/CreateTeamMain.h"
#include "game/multiplayer/lobby/RoomSearch.h"
#include "game/multiplayer/lobby/StageInfoStageDetail.h"
#include "game/multiplayer/lobby/StageSelectMain.h"
#include "game/multiplayer/menus/MultiplayUserIcon.h"
#include "game/ui/CreatePopup.h"

namespace solvane {

// Equal power is enough: if a room asks for 5000, a player with 5000 passes and one with 4999
// doesn't.
static bool IsStrongEnough(const SessionInfo& session) {
    return MultiCoopScene::MyPower() >= session.Number("cd");
}

static bool IsFull(const SessionInfo& session) { return session.playerCount >= session.playerMax; }

void MultiCoopRecruitmentTeamListItem::Show(const SessionInfo& session) {
    const int power = session.Number("cd");
    const auto text = &NetworkUtility::GetLocalizeText;
    condition->text = text("LABEL_POWER_COLON", "") +
                      (power == 0 ? text("MESSAGE_ANYONE", "") : text("MESSAGE_MORE", std::to_string(power)));
    // Limit the length: these texts come from another client, which may send anything.
    leader_name->text = FixedText<10>(session.Text("un"));
    total_combat_power->text = std::to_string(session.Number("po"));
    room_num_text->text = FixedText<8>(session.name);
    // The room's properties s0, s1 and so on hold one style ID per icon, and 0 means an empty
    // place. The first icon is marked differently from the others.
    for (size_t i = 0; i < user_icon_list.size(); ++i) {
        const int style = session.Number(fmt::format("s{}", i));
        if (style != 0)
            user_icon_list[i]->SetUserInfo(style, i == 0);
        else
            user_icon_list[i]->SetEmpty();
    }
    password_mark->SetActive(!session.Text("pw").empty());
    image_disable_button->SetActive(!IsStrongEnough(session));
}

void StageInfoMain::OnCreate() {
    scroll_view->chosen = {
        this, [this](const SessionInfo& session) { RunExclusive([&] { return Join(session); }); }};
    reload_button->AddClickEvent({this, [this] { RunExclusive([this] { return ShowRooms(); }); }});
    // This button alone doesn't go straight to RunExclusive, because a press while the page is
    // busy has to be remembered.
    create_team_button->AddClickEvent({this, &StageInfoMain::PressCreate});
    random_join_button->AddClickEvent({this, [this] { RunExclusive([this] { return JoinAny(); }); }});
    search_room_button->AddClickEvent({this, [this] { RunExclusive([this] { return Search(); }); }});
    channel_button->AddClickEvent({this, [this] { RunExclusive([this] { return ChangeChannel(); }); }});
}

Ref<MultiCoopSubSceneBase> StageInfoMain::PreviousPage() const { return scene->stage_select_main; }

Task<bool> StageInfoMain::Load() {
    co_await Prepare(KeyGuideType::MultiPlayMenuStageDetail, {"Multiplay"}, "LABEL_STAGE_DETAIL");
    stage_detail->SetDetail(scene->SelectedStage, scene->IsClearSelectedStage);
    // Drop the rooms of an earlier visit, which may belong to another stage, and keep random
    // joining off until ShowRooms has a list to pick from.
    scroll_view->Set({});
    random_join_button->interactable = false;
    non_team_message_text->text.clear();
    co_return true;
}

void StageInfoMain::OnShown() {
    RunExclusive([this] { return ShowRooms(); });
}

void StageInfoMain::SetupController(ControllerData& data) {
    data.SetUICommonButton(ControllerData::UICommonType::North, reload_button, &reload_button->object());
}

// During loading, the last press wins. Back and then create opens the new team, because the back
// press is forgotten here; create and then back leaves the page, because ShowRooms finds the back
// press queued.
void StageInfoMain::PressCreate() {
    if (!IsBusy()) return RunExclusive([this] { return CreateTeam(); });
    is_team_wanted = true;
    // Forget an earlier press of the back button: the newest press counts.
    QueueBackPresses();
}

Task<> StageInfoMain::CreateTeamOnceIdle() {
    // ShowRooms starts this while its own action still holds the page, so it must not await it:
    // the page would never become idle.
    co_await UntilIdle();
    RunExclusive([this] { return CreateTeam(); });
}

Task<> StageInfoMain::ShowRooms() {
    const int channel = GameDataAccessor::instance()->system->multi_channel_id;
    // Channels are stored from 0 but shown from 1, so channel 0 appears as number 1.
    channel_label->text = NetworkUtility::GetLocalizeText("CHANNEL_NUMBER", std::to_string(channel + 1));
    search_label->text = search_room_name.empty() ? Text("ROOM_SEARCH") : search_room_name;
    // The page is locked while the list loads, but the page remembers presses of this button and of the back
    // button.
    is_team_wanted = false;
    QueueBackPresses();
    const Ref<CanvasGroup> create_team_group = &create_team_button->object().GetOrAdd<CanvasGroup>();
    // Takes this one button out of the page's lock, so that it still reacts while the list loads.
    // The flag is reset as soon as ListRooms returns.
    create_team_group->ignoresParentGroups = true;
    auto rooms = co_await scene->ListRooms();
    create_team_group->ignoresParentGroups = false;
    // If the list couldn't be loaded, the player has read an error message meanwhile, and no longer expects
    // the press to have an effect.
    const bool creates_team = is_team_wanted && rooms && !IsBackQueued();
    // From here on a failed load is treated like an empty list, which also turns random joining
    // off.
    if (!rooms) rooms.emplace();
    const auto& hidden = GameDataAccessor::instance()->temp->multi_exclusion_room;
    // Keeps only rooms the player could pick: a room with 3 of 3 players goes, one with 2 of 3
    // stays. After a search, only the room with exactly that number remains.
    std::erase_if(*rooms, [&](const SessionInfo& room) {
        return IsFull(room) || Contains(hidden, room.name) ||
               (!search_room_name.empty() && room.name != search_room_name);
    });
    random_join_button->interactable = !rooms->empty();
    non_team_message_text->text = Text(search_room_name.empty() ? "MESSAGE_NON_TEAM" : "ROOM_NOT_FOUND");
    // Empty the list first, so that it scrolls back to its top.
    scroll_view->Set({});
    scroll_view->Set(std::move(*rooms));
    // Move the focus off the list, so that one press too many doesn't join a stranger's room.
    auto& cursor = object().GetRequired<PageCursor>();
    // A cursor already on the create button stays there, so a player about to press it isn't moved
    // away.
    if (!cursor.IsAt(create_team_button)) cursor.MoveTo(search_room_button);
    if (creates_team) CreateTeamOnceIdle().Forget();
}

// Takes the strings by value, because the room they come from may sit in the list that ShowRooms
// empties.
Task<> StageInfoMain::Enter(std::string session, std::string password) {
    if (co_await scene->JoinRoom(std::move(session), std::move(password)))
        co_return GoTo(scene->create_team_main);
    co_await ShowRooms();
}

Task<> StageInfoMain::CreateTeam() {
    auto popup = co_await CreatePopup<MultiplayConditionSetting>(MultiplayConditionSetting::address, _popups,
                                                                 WindowInitDataBase());
    if (co_await popup->Ask() == Choice::Ok) {
        SessionProperties room = MultiCoopScene::CreateSessionProperty();
        room["cd"] = popup->GetInputTerms();
        room["pw"] = popup->GetInputPassward();
        if (co_await scene->CreateRoom(std::move(room), scene->PlayerMax))
            co_return GoTo(scene->create_team_main);
    }
    // Reached if the player cancels or the room can't be created. Time has passed in the pop-up,
    // so load the list again.
    co_await ShowRooms();
}

Task<> StageInfoMain::Search() {
    auto popup = co_await CreatePopup<MultiCoopSearchRoomWindow>(MultiCoopSearchRoomWindow::address, _popups,
                                                                 WindowInitDataBase());
    // Any answer but Ok clears the number, and so does an empty field; the list then shows all
    // rooms again. Otherwise the number stays in force for later reloads.
    search_room_name = co_await popup->Ask() == Choice::Ok ? popup->GetInputPassward() : "";
    co_await ShowRooms();
}

Task<> StageInfoMain::ChangeChannel() {
    auto popup = co_await CreatePopup<MultiCoopChannelMenu>(MultiCoopChannelMenu::address, _popups,
                                                            WindowInitDataBase());
    // A reference to the setting itself, so the assignment below changes what Save writes and what
    // ShowRooms reads. Choosing the same channel again does neither.
    int& channel = GameDataAccessor::instance()->system->multi_channel_id;
    if (co_await popup->Ask() != Choice::Ok || popup->selectChannelId() == channel) co_return;
    channel = popup->selectChannelId();
    SaveDataManager::instance()->Save();
    co_await ShowRooms();
}

// Check the power before asking for a password, so that the player doesn't type one in vain. The
// room is a copy that outlives the list's own item while the pop-up is open.
Task<> StageInfoMain::Join(SessionInfo session) {
    if (!IsStrongEnough(session)) co_return MultiCoopScene::Announce("NOT_FILLED_COMBAT_POWER");
    if (session.Text("pw").empty()) co_return co_await Enter(session.name);
    auto popup = co_await CreatePopup<MultiplayInputPassward>(MultiplayInputPassward::address, _popups,
                                                              WindowInitDataBase());
    if (co_await popup->Ask() == Choice::Ok)
        co_return co_await Enter(session.name, popup->GetInputPassward());
    co_await ShowRooms();
}

Task<> StageInfoMain::JoinAny() {
    // Picks from the rooms on display, so full and hidden ones are already gone and a search still
    // applies. The first room that needs no password and accepts the player's power is taken; a
    // list with only other rooms leads to the message.
    const auto& rooms = scroll_view->Items();
    const auto open = std::ranges::find_if(
        rooms, [](const SessionInfo& room) { return IsStrongEnough(room) && room.Text("pw").empty(); });
    if (open != rooms.end()) co_return co_await Enter(open->name);
    co_await ShowMessage("CANNOT_ENTER_THE_ROOM");
}

}
