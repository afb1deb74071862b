#include "game/multiplayer/lobby/CreateTeamMain.h"

#include "engine/core/Ranges.h"
#include "engine/device/LocalDevice.h"
#include "engine/ui/Canvas.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/multiplayer/core/MultiPlayer.h"
#include "game/multiplayer/core/NetworkUtility.h"
#include "game/multiplayer/lobby/CoopStart.h"
#include "game/multiplayer/lobby/MultiCoopStamina.h"
#include "game/multiplayer/lobby/MultiCoopStyleView.h"
#include "game/multiplayer/lobby/StageInfoMain.h"
#include "game/multiplayer/lobby/StageSelectMain.h"
#include "game/multiplayer/menus/MultiplayFriendUserInfoPopup.h"

namespace solvane {

static const std::string& OwnId() { return GameDataAccessor::instance()->system->user.user_id; }

void CreateTeamMain::OnCreate() {
    gamestart_button->AddClickEvent({this, [this] {
                                         if (HasTickets()) MultiManager::instance()->GameStart();
                                     }});
    preparation_button->AddClickEvent({this, &CreateTeamMain::PressReady});
    room_copy_button->AddClickEvent({this, &CreateTeamMain::CopyRoomNumber});
    for (size_t i = 0; i < teams.size(); ++i)
        BindMember(i);
}

void CreateTeamMain::BindMember(size_t place) {
    const MultiCoopStyleView& view = *teams[place];
    view.change_button->AddClickEvent({this, [this] { RunExclusive([this] { return ChangeStyle(); }); }});
    view.user_detail_button->AddClickEvent(
        {this, [this, place] { RunExclusive([&] { return ShowProfile(place); }); }});
    view.expulsion_button->AddClickEvent({this, [this, place] { SendAway(place); }});
}

Task<bool> CreateTeamMain::Load() {
    co_await Prepare(KeyGuideType::MultiPlayMenuCreateTeam, {"Multiplay"}, "LABEL_CREATE_TEAM");
    const bool is_solo = scene->PlayerMax == 1;
    room_info_root_object->SetActive(!is_solo);
    preparation_button->object().SetActive(!is_solo);
    for (size_t i = 0; i < teams.size(); ++i) {
        teams[i]->object().SetActive(int(i) < scene->PlayerMax);
        teams[i]->preparation_root->SetActive(!is_solo);
        teams[i]->ReleaseModel();
    }
    has_been_in_lobby = false;
    const auto room = Room();
    const bool is_host = room && room->HasStateAuthority();
    gamestart_button->object().SetActive(is_host);
    hint_text->object().Parent()->SetActive(!is_solo);
    hint_text->text = Text(is_host ? "HINT_HOST" : "HINT_GUEST");
    if (room) ShowRoom(*room);
    object().GetOrAdd<PageCursor>().FocusWhenUsable(is_solo ? gamestart_button : preparation_button);
    co_return true;
}

Ref<MultiCoopSubSceneBase> CreateTeamMain::PreviousPage() const {
    if (scene->PlayerMax == 1) return scene->stage_select_main;
    return scene->stage_info_main;
}

void CreateTeamMain::GoBack() {
    // Stop following the room: a player who leaves it needs no message that it is gone.
    is_used = false;
    MultiManager::instance()->EndSession();
    MultiCoopSubSceneBase::GoBack();
}

void CreateTeamMain::Clear() {
    is_used = false;
    for (const auto& view : teams)
        view->ReleaseModel();
}

// Showing the members and their state

bool CreateTeamMain::IsReady(const MultiRoom& room, const std::string& user_id) const {
    // The host clears `ReadyPlayer` when the battle starts.
    const bool is_starting = has_been_in_lobby && room.GameState == MultiRoom::NetworkGameState::Game;
    return is_starting || Contains(*room.ReadyPlayer, user_id, &FixedText<64>::Text);
}

void CreateTeamMain::SetReady(bool is_ready) {
    const auto room = Room();
    const auto player = room ? room->GetMultiPlayer(OwnId()) : nullptr;
    if (!player) return;
    if (is_ready)
        player->RpcPushReady(OwnId());
    else
        player->RpcPushReadyCancel(OwnId());
}

void CreateTeamMain::PressReady() {
    const auto room = Room();
    if (!room) return;
    const bool is_ready = IsReady(*room, OwnId());
    if (is_ready || HasTickets()) SetReady(!is_ready);
}

bool CreateTeamMain::HasTickets() {
    const auto quest = MasterDataAccessor::instance()->GetMultiCoopQuestMasterData(scene->SelectedStage);
    const int needed = quest ? quest->consumeStamina : 0;
    if (scene->stamina_info->HasEnough(needed)) return true;
    RunExclusive([&] { return scene->stamina_info->Recover(true); });
    return false;
}

void CreateTeamMain::OnFrame() {
    if (!is_used) return;
    const auto room = Room();
    if (NetworkUtility::IsNotAlive(room)) return RunExclusive([this] { return TellDissolution(); });
    ShowRoom(*room);
    // After a battle, the room stays in the state Game until the host has returned too. Wait for the state
    // Lobby first, so that this client doesn't start the old battle again.
    has_been_in_lobby |= room->GameState == MultiRoom::NetworkGameState::Lobby;
    if (!has_been_in_lobby) return;
    if (room->GameState == MultiRoom::NetworkGameState::Game) return Start().Forget();
    // The two test users in a developer's team are always ready.
    const bool has_dummies = GameDataAccessor::instance()->temp->debug_parameter.open_multiplay_dummy;
    const int ready = room->ReadyPlayer->size() + (has_dummies ? 2 : 0);
    gamestart_button->interactable = scene->PlayerMax == 1 || (ready > 0 && ready == room->Party->size());
    if (scene->PlayerMax > 1 && ready == scene->PlayerMax && room->HasStateAuthority())
        MultiManager::instance()->GameStart();
}

void CreateTeamMain::ShowRoom(const MultiRoom& room) {
    const SessionInfo& session = *MultiManager::instance()->GetSessionInfo();
    const int condition = session.Number("cd");
    room_num_text->text = session.name;
    total_power_text->text = std::to_string(session.Number("po"));
    condition_text->text = condition == 0
                               ? Text("MESSAGE_ANYONE")
                               : NetworkUtility::GetLocalizeText("MESSAGE_MORE", std::to_string(condition));
    const std::string& password = MultiManager::instance()->GetPassward();
    password_num_text->text = password.empty() ? "----" : password;
    preparation_button_text->text = Text(IsReady(room, OwnId()) ? "LABEL_READY" : "LABEL_IN_PREPARATION");
    for (size_t i = 0; i < teams.size() && int(i) < scene->PlayerMax; ++i)
        ShowMember(room, i);
    MoveFocusFromHidden();
}

void CreateTeamMain::MoveFocusFromHidden() {
    // If the focused `expulsion_button` has disappeared, move the focus to `preparation_button`. Otherwise
    // the focus would jump to another member's button, and an accidental press would remove that member.
    auto& cursor = object().GetRequired<PageCursor>();
    for (const auto& view : teams)
        if (cursor.IsAt(view->expulsion_button) && !view->expulsion_button->IsActive())
            cursor.MoveTo(preparation_button);
}

void CreateTeamMain::ShowMember(const MultiRoom& room, size_t place) {
    MultiCoopStyleView& view = *teams[place];
    if (int(place) >= room.Party->size()) {
        if (!view.UserID().empty()) view.ReleaseModel();
        return;
    }
    const Member& member = (*room.Party)[place];
    const bool is_own = member.user_id == OwnId();
    view.SetUserStyle(member);
    view.SetPreparationState(IsReady(room, member.user_id));
    view.change_button->object().SetActive(is_own);
    view.user_detail_button->object().SetActive(!is_own);
    view.expulsion_button->object().SetActive(!is_own && room.HasStateAuthority());
}

// The player's actions

void CreateTeamMain::CopyRoomNumber() {
    LocalDevice::SetClipboard(room_num_text->text);
    // Don't wait until the message is closed, as the page must continue to react to changes in the room.
    MultiCoopScene::ShowMessage("Multiplay", "ROOM_COPY_TITLE", "ROOM_COPY").Forget();
}

Task<> CreateTeamMain::ChangeStyle() {
    // The battle must not begin while the player is in another menu.
    SetReady(false);
    co_await scene->OpenPartyMenu();
    const auto room = Room();
    if (const auto player = room ? room->GetMultiPlayer(OwnId()) : nullptr) player->SendParameter();
}

Task<> CreateTeamMain::ShowProfile(size_t place) {
    SetReady(false);
    return ShowCoopMember(_popups, teams[place]->UserID(), teams[place]->GetPower());
}

// Removes a member from the room. The next member then moves into the free place. A press right after this
// move is ignored, as it was meant for the former member.
void CreateTeamMain::SendAway(size_t place) {
    constexpr double rest = 1;
    const MultiCoopStyleView& view = *teams[place];
    if (const auto room = Room(); room && view.SecondsSinceChange() > rest) room->Kick(view.UserID());
}

void CreateTeamMain::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    data.SetUICommonAction(Type::MoveLeft, {this, [this] { MoveAside(-1); }});
    data.SetUICommonAction(Type::MoveRight, {this, [this] { MoveAside(1); }});
}

void CreateTeamMain::MoveAside(int by) {
    std::vector<Ref<CustomButton>> buttons = {room_copy_button, preparation_button};
    for (const auto& view : teams)
        buttons.insert(buttons.end(),
                       {view->change_button, view->user_detail_button, view->expulsion_button});
    buttons.push_back(gamestart_button);
    auto& cursor = object().GetRequired<PageCursor>();
    std::erase_if(buttons, [](const auto& button) { return !button->IsActiveAndInteractable(); });
    const auto focused =
        std::ranges::find(buttons, cursor.Focused(), [](const auto& button) { return &button->object(); });
    if (focused == buttons.end()) return;
    // Moving left from the first button wraps to the last one, but skips buttons that remove a member.
    const auto sends_away = [this](const auto& button) {
        return Contains(teams, button, [](const auto& view) { return view->expulsion_button; });
    };
    while (by < 0 && focused == buttons.begin() && sends_away(buttons.back()))
        buttons.pop_back();
    const int count = int(buttons.size());
    cursor.MoveTo(buttons[size_t((int(focused - buttons.begin()) + by + count) % count)]);
}

// Starting the battle, or leaving the room

Task<> CreateTeamMain::TellDissolution() {
    is_used = false;
    co_await TellRoomLost();
    GoBack();
}

// Lets all controls of a page look disabled while this object exists.
struct DisabledLook {
    Ref<CanvasGroup> group;
    explicit DisabledLook(SceneObject& page) : group(&page.GetOrAdd<CanvasGroup>()) {
        group->interactable = false;
    }
    DisabledLook(const DisabledLook&) = delete;
    ~DisabledLook() {
        if (group) group->interactable = true;
    }
};

// Takes the player into the battle that the host is starting.
Task<> CreateTeamMain::Start() {
    is_used = false;
    // LockInput below would also lock an open pop-up. So wait until the player has closed the pop-up, or
    // until the host has set `CoopKey`, with which all members enter the battle. The host doesn't wait,
    // because StartCoopBattle below sets `CoopKey`.
    const auto is_decided = [room = Room()] {
        return NetworkUtility::IsNotAlive(room) || room->HasStateAuthority() || !room->CoopKey.empty();
    };
    co_await Until([=, this] { return IsDestroyed() || !IsBusy() || is_decided(); });
    if (IsDestroyed()) throw Cancelled();
    auto lock = CustomButton::LockInput(this);
    CoopStart result;
    {
        // The guests wait here until the game server has answered the host.
        const DisabledLook disabled(object());
        const CoopConnecting connecting;
        result = co_await StartCoopBattle(scene->SelectedStage, scene->PlayerMax);
    }
    if (result == CoopStart::Begun) co_return GoTo(nullptr);
    // The battle didn't start. Leave the session, so that the others don't wait for this player.
    MultiManager::instance()->EndSession();
    lock = nullptr;
    co_await UntilIdle();
    if (result == CoopStart::Dissolved) co_return RunExclusive([this] { return TellDissolution(); });
    GoBack();
}

}
