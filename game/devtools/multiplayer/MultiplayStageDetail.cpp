/*
 * Runs the page of one quest's rooms and reports through `is_in_room_` whether the player got into
 * one. Creating a room, picking one and joining an open one all end in `JoinTeam`, which closes
 * the page on success and loads the rooms again after a refusal. The sessions themselves come from
 * the `MultiplayManager`, which also does the joining. The rows in `recruitment_list` are
 * converted copies of those sessions, and the join methods read their conditions and passwords
 * from these copies.
 */
#include "game/devtools/multiplayer/MultiplayStageDetail.h"

#include "game/devtools/multiplayer/MultiplayManager.h"
#include "game/input/ControllerData.h"
#include "game/multiplayer/lobby/MultiCoopScene.h"
#include "game/multiplayer/lobby/StageInfoStageDetail.h"
#include "game/multiplayer/menus/RoomPopups.h"
#include "game/ui/CreatePopup.h"

namespace solvane {

// The required power itself is enough: with a condition of 5000, a power of 5000 may join and 4999
// may not.
static bool MayJoin(const SessionInfo& session) {
    return MultiCoopScene::MyPower() >= session.Number("condition");
}

// Gives a room's properties the names that the list of rooms in the co-op lobby expects.
static SessionInfo ToRow(SessionInfo session) {
    // Each pair is the new name, then the old one. The old names must stay in the row, because
    // `MayJoin` still reads "condition" and `Join` still reads "passward" from it.
    const std::pair<const char*, const char*> keys[] = {
        {"un", "user1Name"}, {"po", "totalPower"}, {"cd", "condition"}, {"pw", "passward"}};
    for (const auto& [to, from] : keys)
        session.properties[to] = session.properties[from];
    // The session counts its users from 1 and the row counts from 0, so "user1StyleId" becomes
    // "s0".
    for (int i = 0; i < MultiplayManager::CONNECT_MAX; ++i) {
        const SessionValue style = session.properties[fmt::format("user{}StyleId", i + 1)];
        // The style can be stored as a number or as text. If it reads as the number 0, the text is
        // parsed: "12" gives 12, and text that doesn't begin with a number gives 0.
        session.properties[fmt::format("s{}", i)] =
            style.Number() ? style.Number() : std::atoi(style.Text().c_str());
    }
    return session;
}

void MultiplayStageDetail::OnCreate() {
    recruitment_list->chosen = {
        this, [this](const SessionInfo& session) { RunExclusive([&] { return Join(session); }); }};
    create_team->AddClickEvent(
        {this, [this] { RunExclusive([this] { return DisplayConditionSetting(); }); }});
    random_join->AddClickEvent({this, [this] { RunExclusive([this] { return JoinRandomSession(); }); }});
    reload->AddClickEvent({this, [this] { RunExclusive([this] { return ShowRooms(); }); }});
}

Task<bool> MultiplayStageDetail::Enter(int in_quest_id, bool in_clear) {
    quest_id_ = in_quest_id;
    // Must be reset on each visit, so that closing the page without joining returns false even
    // after an earlier visit has led into a room.
    is_in_room_ = false;
    co_await Prepare(KeyGuideType::MultiPlayMenuStageDetail,
                     {"Multiplay", "MultiplayQuestName", "MultiplayQuestExplanation"}, "LABEL_STAGE_DETAIL");
    detail->SetDetail(quest_id_, in_clear);
    // Removes the rooms of the previous quest, which would otherwise be shown until `ShowRooms`
    // has its answer.
    recruitment_list->Set({});
    co_await ShowModal();
    co_return is_in_room_;
}

void MultiplayStageDetail::OnShown() {
    RunExclusive([this] { return ShowRooms(); });
}

void MultiplayStageDetail::SetupController(ControllerData& data) {
    data.SetUICommonButton(ControllerData::UICommonType::North, reload, &reload->object());
}

Task<> MultiplayStageDetail::ShowRooms() {
    const auto sessions = co_await MultiplayManager::GetOrCreate().GetSessionList();
    // `is_in_room_` is false whenever this runs, so closing the page here makes `Enter` return
    // false, as if the player had gone back.
    if (!sessions) co_return GoBack();
    std::vector<SessionInfo> rooms;
    // Keeps the rooms of this quest that have a free place. A room can still fill up before the
    // player joins it, and `JoinTeam` then gets `SessionFull`.
    for (const SessionInfo& session : *sessions)
        if (session.Number("questId") == quest_id_ && session.playerCount < MultiplayManager::CONNECT_MAX)
            rooms.push_back(ToRow(session));
    // Has to come before the next line, which moves `rooms` away.
    random_join->interactable = !rooms.empty();
    recruitment_list->Set(std::move(rooms));
}

// Creating and joining rooms

Task<> MultiplayStageDetail::DisplayConditionSetting() {
    const auto popup = co_await CreatePopup<MultiplayConditionSetting>(MultiplayConditionSetting::address,
                                                                       _popups, WindowInitDataBase());
    if (co_await popup->Ask() != Choice::Ok) co_return;
    // Set before `JoinTeam`, so that the manager already knows the required power when it creates
    // the session.
    MultiplayManager::GetOrCreate().condition_combat_power = popup->GetInputTerms();
    co_await JoinTeam(true, MultiplayManager::NewSessionName(), popup->GetInputPassward());
}

// `session` is a copy owned by the coroutine, so it stays valid while the player types a password.
Task<> MultiplayStageDetail::Join(SessionInfo session) {
    if (!MayJoin(session)) co_return MultiCoopScene::Announce("NOT_FILLED_COMBAT_POWER", 2);
    // An empty string means that the room needs no password, while no value means that the player
    // has cancelled the popup. Only the latter stops the join.
    std::optional<std::string> passward = "";
    if (!session.Text("passward").empty()) passward = co_await AskPassward();
    if (passward) co_await JoinTeam(false, session.name, *passward);
}

Task<std::optional<std::string>> MultiplayStageDetail::AskPassward() {
    const auto popup = co_await CreatePopup<MultiplayInputPassward>(MultiplayInputPassward::address, _popups,
                                                                    WindowInitDataBase());
    if (co_await popup->Ask() != Choice::Ok) co_return std::nullopt;
    co_return popup->GetInputPassward();
}

Task<> MultiplayStageDetail::JoinRandomSession() {
    const auto& rooms = recruitment_list->Items();
    // Takes the first room in list order that the player may enter without a password.
    const auto open = std::ranges::find_if(
        rooms, [](const SessionInfo& room) { return MayJoin(room) && room.Text("passward").empty(); });
    if (open == rooms.end()) co_return MultiCoopScene::Announce("NOT_FILLED_COMBAT_POWER", 2);
    // `open` points into the list, which `JoinTeam` may replace through `ShowRooms`. The name is
    // therefore passed by value.
    co_await JoinTeam(false, open->name, "");
}

Task<> MultiplayStageDetail::JoinTeam(bool host, std::string session, std::string passward) {
    const auto reason = co_await MultiplayManager::GetOrCreate().JoinSession(
        quest_id_, host, std::move(session), std::move(passward));
    // `reason` may have no value. That compares unequal to `Ok`, so it counts as not being in a
    // room, and the next check but one ends without a message.
    is_in_room_ = reason == ShutdownReason::Ok;
    if (is_in_room_) co_return GoBack();
    if (!reason) co_return;
    co_await TellRefusal(*reason);
    // A refusal often means that the list is out of date, for example because the room was closed
    // or has filled up.
    co_await ShowRooms();
}

// Must not be called with `Ok`, because every reason without a branch of its own is reported as a
// failed connection. It is static because the lobby also uses it for invitations, without this
// page being open.
Task<> MultiplayStageDetail::TellRefusal(ShutdownReason reason) {
    const auto tell_closed = [](const char* why) {
        return MultiCoopScene::ShowMessage("Multiplay", "CANNOT_ENTER_THE_ROOM", why);
    };
    if (reason == ShutdownReason::WrongPassword)
        MultiCoopScene::Announce("WORONG_PASSWAARD", 2);
    else if (reason == ShutdownReason::SessionNotFound)
        co_await tell_closed("ROOM_DISSOLUTION");
    else if (reason == ShutdownReason::SessionFull)
        co_await tell_closed("ROOM_NOT_ENTER");
    else
        co_await MultiCoopScene::ShowTrouble("CONNECTION_FAILED");
}

}
