/*
 * Runs the team room in which players gather before a co-op battle. Stay opens the page, waits
 * until it closes and returns whether the battle begins. Meanwhile OnFrame polls the networked
 * game and refreshes the whole page from it, so the handlers change the shared state and the
 * display follows. The host starts the game once enough players are ready, and each player's page
 * closes when it sees the state turn to Game. GoBack is the common way out, and also ends the
 * multiplayer game unless the battle has begun.
 */
#include "game/devtools/multiplayer/MultiplayCreateTeam.h"

#include "engine/network/SessionRunner.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/devtools/multiplayer/MultiplayGame.h"
#include "game/devtools/multiplayer/MultiplayManager.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/multiplayer/core/NetworkUtility.h"
#include "game/multiplayer/lobby/MultiCoopScene.h"
#include "game/multiplayer/lobby/MultiCoopStyleView.h"
#include "game/multiplayer/menus/MultiplayFriendUserInfoPopup.h"
#include "game/multiplayer/menus/RoomPopups.h"
#include "game/platform/SNSShareUtility.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/Toast.h"

namespace solvane {

static const std::string& OwnUserId() { return GameDataAccessor::instance()->system->user.user_id; }

static void Say(const std::string& text, float seconds = 2) {
    auto toast = std::make_shared<ToastData>(text, text);
    toast->_showTime = seconds;
    ToastManager::instance()->Show(ToastType::Normal, std::move(toast));
}

void MultiplayCreateTeam::OnCreate() {
    preparation_state_button->AddClickEvent({this, [this] {
                                                 // Toggles the networked state instead of a local
                                                 // copy. Without a game or an own player object, the
                                                 // click does nothing.
                                                 const auto game = MultiplayGame::Current();
                                                 const auto own = game ? game->GetMyPlayerObject() : nullptr;
                                                 if (own) SetReady(!own->preparation_state);
                                             }});
    condition_change_button->AddClickEvent(
        {this, [this] { RunExclusive([this] { return ChangeConditions(); }); }});
    invite_button->AddClickEvent({this, &MultiplayCreateTeam::Invite});
    for (size_t i = 0; i < create_team_member_infos.size(); ++i)
        BindMember(i);
}

// The handlers are bound to a place, not to a user, and look up who is shown there when they are
// clicked, as members come and go.
void MultiplayCreateTeam::BindMember(size_t place) {
    const MultiCoopStyleView& view = *create_team_member_infos[place];
    view.change_button->AddClickEvent({this, [this] { RunExclusive([this] { return ChangeStyle(); }); }});
    // The inner lambda refers to the outer one's `place`, so RunExclusive has to call it before
    // returning. ShowProfile and Exclude take the place by value, so their tasks don't depend on
    // that reference.
    view.user_detail_button->AddClickEvent(
        {this, [this, place] { RunExclusive([&] { return ShowProfile(place); }); }});
    view.expulsion_button->AddClickEvent(
        {this, [this, place] { RunExclusive([&] { return Exclude(place); }); }});
}

void MultiplayCreateTeam::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    // Held weakly, so this page doesn't keep the controller data alive; ShowGuide has to lock it
    // before each use.
    controls_ = data.weak_from_this();
    data.SetUICommonAction(Type::West,
                           {this, [this] { Chosen().user_detail_button->ClickEventController(); }});
    // Press both buttons: a member's entry shows at most one of these buttons, and the hidden one does
    // nothing.
    data.SetUICommonAction(Type::North,
                           {this, [this] {
                                const MultiCoopStyleView& view = Chosen();
                                for (const auto& button : {view.change_button, view.expulsion_button})
                                    button->ClickEventController();
                            }});
}

// Picks the entry that the gamepad's actions apply to: the focused one, else the player's own,
// else the first. The list of entries must not be empty.
const MultiCoopStyleView& MultiplayCreateTeam::Chosen() {
    const SceneObject* focused = object().GetOrAdd<PageCursor>().Focused();
    if (const auto view = focused ? focused->GetInParents<MultiCoopStyleView>() : nullptr) return *view;
    const auto own = std::ranges::find(create_team_member_infos, OwnUserId(), &MultiCoopStyleView::UserID);
    return own == create_team_member_infos.end() ? *create_team_member_infos.front() : **own;
}

// Shows what the gamepad's upper button (North) does. On the player's own entry, the button changes the
// character. On another player's entry, the button lets the host remove that player.
void MultiplayCreateTeam::ShowGuide() {
    const auto controls = controls_.lock();
    const auto guide = Chosen().expulsion_button->IsActive() ? KeyGuideType::MultiPlayMenuCreateTeamClient
                                                             : KeyGuideType::MultiPlayMenuCreateTeam;
    // This runs in each frame, so the guide is changed only when it differs from the current one.
    if (controls && controls->IsOn() && controls->KeyGuideType_() != guide) controls->ChangeKeyGuide(guide);
}

Task<bool> MultiplayCreateTeam::Stay() {
    // Begin sets this while the page is open. It stays false if the player goes back or the
    // session ends.
    is_begun_ = false;
    // Empty terms mark the first display, for which ShowTerms announces no change.
    terms_.clear();
    for (const auto& view : create_team_member_infos)
        view->ReleaseModel();
    co_await Prepare(KeyGuideType::MultiPlayMenuCreateTeam, {"Multiplay"}, "LABEL_CREATE_TEAM");
    // Fills the page before it opens, so that it doesn't start with the content of an earlier
    // room.
    if (const auto game = MultiplayGame::Current()) ShowRoom(*game);
    co_await ShowModal();
    for (const auto& view : create_team_member_infos)
        view->ReleaseModel();
    co_return is_begun_;
}

void MultiplayCreateTeam::GoBack() {
    // Stops OnFrame first. Otherwise it would notice the session that is closed below and report
    // it to the player as trouble.
    is_used_ = false;
    // After Begin, the game must live on, as the battle uses it.
    if (!is_begun_) MultiplayManager::GetOrCreate().DestroyMultiplayGame().Forget();
    MenuPage::GoBack();
}

// Updates in each frame

void MultiplayCreateTeam::OnFrame() {
    if (!is_used_) return;
    const MultiplayManager& manager = MultiplayManager::GetOrCreate();
    // Comes before the check for a missing game, which merely waits for a later frame. In the
    // other order, a lost session could go unexplained.
    if (!manager.IsInSession()) return RunExclusive([this] { return ShowEndReason(); });
    const auto game = MultiplayGame::Current();
    // While the session moves to a new host, there is no room to show.
    if (!game || !manager.GetSessionInfo()) return;
    ShowRoom(*game);
    // Must follow ShowRoom, which decides whether the expulsion button is active; the guide
    // depends on that.
    ShowGuide();
    if (game->GameState == BattleSession::NetworkGameState::Game)
        return RunExclusive([this] { return Begin(); });
    // Only the peer with authority starts the game. It then leaves the page as the others do,
    // through the check above in a later frame.
    if (game->HasStateAuthority() && IsEnough(*game)) game->GameStart();
}

bool MultiplayCreateTeam::IsEnough(const MultiplayGame& game) const {
    const auto ready = std::ranges::count_if(*game.Players, [](const auto& place) {
        const auto player = place.Get();
        return player && player->preparation_state;
    });
    // Exactly three ready players are needed, or exactly two with debug_preparetion. With
    // debug_game_start, one is enough. Empty places don't count.
    return ready == (debug_preparetion ? 2 : 3) || (debug_game_start && ready > 0);
}

void MultiplayCreateTeam::ShowRoom(const MultiplayGame& game) {
    // The session info must exist here; OnFrame returns early while there is none.
    const SessionInfo& session = *MultiplayManager::GetOrCreate().GetSessionInfo();
    const auto own = game.GetMyPlayerObject();
    room_num_text->text = session.name;
    total_combat_powet_text->text = std::to_string(session.Number("totalPower"));
    preparation_text->text = Text(own && own->preparation_state ? "LABEL_READY" : "LABEL_IN_PREPARATION");
    // Set again in each frame, because the authority can pass to this player when the session
    // moves to a new host.
    condition_change_button->object().SetActive(game.HasStateAuthority());
    invite_button->object().SetActive(game.HasStateAuthority());
    ShowTerms(session.Number("condition"), *game.session_passward);
    for (size_t i = 0; i < create_team_member_infos.size(); ++i)
        ShowMember(game, i);
}

void MultiplayCreateTeam::ShowTerms(int condition, const std::string& passward) {
    join_condition_text->text =
        condition == 0 ? Text("MESSAGE_ANYONE")
                       : NetworkUtility::GetLocalizeText("MESSAGE_MORE", std::to_string(condition));
    password_num_text->text = passward.empty() ? "----" : passward;
    // Joins the condition and the password, so that a change of either one is noticed.
    const std::string terms = join_condition_text->text + "\n" + passward;
    // The line break makes any stored value non-empty, so `terms_` is empty only before the first
    // display.
    if (!terms_.empty() && terms != terms_) Say(Text("CHANGE_TERMS"));
    terms_ = terms;
}

void MultiplayCreateTeam::ShowMember(const MultiplayGame& game, size_t place) {
    MultiCoopStyleView& view = *create_team_member_infos[place];
    const auto player = (*game.Players)[place].Get();
    // A player whose style_id is 0 is treated like an empty place.
    if (!player || player->Member().style_id == 0) {
        if (!view.UserID().empty()) view.ReleaseModel();
        return;
    }
    const bool is_own = player->Member().user_id == OwnUserId();
    // Tested before SetUserStyle fills the entry. An empty id means that the player's own entry is
    // only now appearing, so the focus moves there once and isn't pulled back in later frames.
    if (is_own && view.UserID().empty()) object().GetOrAdd<PageCursor>().FocusWhenUsable(view.change_button);
    view.SetUserStyle(player->Member());
    view.user_name_text->color = is_own ? ParseColor("#fff000") : Color(1);
    view.SetPreparationState(player->preparation_state);
    view.change_button->object().SetActive(is_own);
    view.user_detail_button->object().SetActive(!is_own);
    view.expulsion_button->object().SetActive(!is_own && game.HasStateAuthority());
}

// Actions of the player

void MultiplayCreateTeam::SetReady(bool is_ready) {
    const auto game = MultiplayGame::Current();
    // The page isn't touched here; ShowMember picks up the networked value when it changes.
    if (const auto own = game ? game->GetMyPlayerObject() : nullptr) own->RpcSendPreparation(is_ready);
}

Task<> MultiplayCreateTeam::ChangeStyle() {
    // The battle must not begin while the player is in another menu.
    SetReady(false);
    co_await MenuManager::instance()->ShowMenuModal(MenuScene::MultiplayParty, nullptr, show);
    // Fetched only now, because the session may have ended while the menu was open. The party may
    // have changed there, so the parameters are sent again.
    const auto game = MultiplayGame::Current();
    if (const auto own = game ? game->GetMyPlayerObject() : nullptr) own->SendParameter();
}

Task<> MultiplayCreateTeam::ShowProfile(size_t place) {
    SetReady(false);
    const MultiCoopStyleView& view = *create_team_member_infos[place];
    return ShowCoopMember(_popups, view.UserID(), view.GetPower());
}

Task<> MultiplayCreateTeam::Exclude(size_t place) {
    // The id and name are copied before the question, because this entry may show somebody else by
    // the time it is answered. The player is then found by id, not by place.
    const std::string user_id = create_team_member_infos[place]->UserID();
    const std::string name = create_team_member_infos[place]->user_name_text->text;
    CommonWindowInitData question;
    question._titleText = Text("LABEL_CREATE_TEAM");
    question._bodyText = NetworkUtility::GetLocalizeText("MESSAGE_EXCLUD", name);
    if (co_await UIManager::instance()->Ask(std::move(question)) != Choice::Ok) co_return;
    const auto game = MultiplayGame::Current();
    // The player may have left meanwhile.
    const auto player = game ? game->GetPlayerObject(user_id) : nullptr;
    // The authority may also have moved to another peer meanwhile. A player is found only through
    // a game, so `game` isn't null in the second test.
    if (!player || !game->HasStateAuthority()) co_return;
    game->runner().Disconnect(player->networkedObject().InputAuthority());
    Say(NetworkUtility::GetLocalizeText("MESSAGE_EXCLUDED", name), 3);
}

Task<> MultiplayCreateTeam::ChangeConditions() {
    const auto popup = co_await CreatePopup<MultiplayConditionSetting>(MultiplayConditionSetting::address,
                                                                       _popups, WindowInitDataBase());
    // Any other choice leaves the terms alone. After a change, ShowTerms notices the new values
    // and shows the toast.
    if (co_await popup->Ask() == Choice::Ok)
        MultiplayManager::GetOrCreate().SetConditions(popup->GetInputTerms(), popup->GetInputPassward());
}

void MultiplayCreateTeam::Invite() {
    const MultiplayManager& manager = MultiplayManager::GetOrCreate();
    // The link carries the session's name and quest id, but not the password.
    if (const SessionInfo* session = manager.GetSessionInfo())
        SNSShareUtility::Share(nullptr, "", "", "",
                               fmt::format("solvanedeeplink://?SessionName={}&QuestId={}", session->name,
                                           session->Number("questId")));
}

// Leaving the room

Task<> MultiplayCreateTeam::ShowEndReason() {
    // Stops OnFrame before the first wait, so that the same ending isn't handled again while the
    // message is open.
    is_used_ = false;
    // Kicked means that this player was removed; any other reason is shown as the room being
    // dissolved.
    const bool is_removed = MultiplayManager::GetOrCreate().GetEndReason() == ShutdownReason::Kicked;
    co_await MultiCoopScene::ShowTrouble(is_removed ? "ROOM_EXCLUDED" : "ROOM_DISSOLUTION");
    GoBack();
}

Task<> MultiplayCreateTeam::Begin() {
    // Must be set before GoBack, which would otherwise destroy the game.
    is_begun_ = true;
    GoBack();
    co_return;
}

}
