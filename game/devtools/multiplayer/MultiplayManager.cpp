/*
 * Opens, replaces and closes this client's connection to a co-op session, and fetches the list of
 * open sessions through a separate, short-lived runner. Joining a room, returning to a quest and
 * moving to a new host all go through Start, which drops the old connection and then waits for the
 * player's own object. The connection can change during such waits, so Start keeps its own
 * reference to the runner and compares it with net_connection. DestroyMultiplayGame clears
 * net_connection and end_reason, and OnSessionLost then records the cause of a loss.
 */
#include "game/devtools/multiplayer/MultiplayManager.h"

#include "engine/async/Async.h"
#include "engine/core/Random.h"
#include "engine/network/SessionRunner.h"
#include "engine/scene/Template.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SystemParameters.h"
#include "game/devtools/multiplayer/MultiplayGame.h"
#include "game/devtools/multiplayer/MultiplaySystem.h"
#include "game/field/main/MainUtility.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/NetworkUtility.h"
#include "game/multiplayer/lobby/MultiCoopScene.h"
#include "game/net/api/CoopAPI.h"
#include "game/net/api/Fetch.h"
#include "game/net/api/UserInfoAPI.h"
#include "game/platform/BattlePower.h"

namespace solvane {

static const UserParameter& Player() { return GameDataAccessor::instance()->system->user; }

// MultiManager's instance must exist before the first call, because the new manager is attached
// below its object.
MultiplayManager& MultiplayManager::GetOrCreate() {
    if (const auto manager = instance()) return *manager;
    return MultiManager::instance()->object().AddChild("MultiplayManager").Add<MultiplayManager>();
}

Ref<SessionRunner> MultiplayManager::InstantiateRunner() {
    return &MultiManager::InstantiateRunner(*AuthoredTemplate::Find("MultiplayTest/Runner"), object());
}

// Sessions (rooms)

Task<std::optional<std::vector<SessionInfo>>> MultiplayManager::GetSessionList() {
    constexpr double patience = 10;
    std::optional<std::vector<SessionInfo>> sessions;
    {
        const CoopConnecting connecting;
        const auto credentials = co_await MultiManager::instance()->authenticate();
        if (!credentials) co_return std::nullopt;
        // This runner is never stored in net_connection, so fetching the list leaves the current
        // session alone.
        const auto runner = InstantiateRunner();
        const Ref<MultiplaySystem> system = &runner->object().GetRequired<MultiplaySystem>();
        const SessionResult entered = co_await runner->JoinLobby("", *credentials);
        const double latest = Time::UnscaledNow() + patience;
        // Counts the 10 seconds from the end of JoinLobby. A list without sessions is still an
        // answer; `sessions` stays unset only if no list has arrived.
        co_await Until([=] {
            return !entered.IsOk() || !system || system->session_list || Time::UnscaledNow() > latest;
        });
        if (system) sessions = system->session_list;
        MultiManager::Disconnect(runner).Forget();
    }
    // Comes after the block, so that `connecting` is already destroyed when the message appears.
    if (!sessions) co_await MultiCoopScene::ShowTrouble();
    co_return sessions;
}

// Other players only see whether the room has a password.
static const char* ShownPassward(const std::string& passward) { return passward.empty() ? "" : "*"; }

// 1 << 24 is 16 to the power of 6, so the number fits into six hexadecimal digits. Smaller numbers
// are padded: 255 gives "0000ff".
std::string MultiplayManager::NewSessionName() { return fmt::format("{:06x}", Random::Below(1 << 24)); }

Task<std::optional<ShutdownReason>> MultiplayManager::JoinSession(int in_quest_id, bool in_host,
                                                                  std::string in_session_name,
                                                                  std::string in_passward) {
    quest_id = in_quest_id;
    const int style_id = GameDataAccessor::instance()->GetUseMultiplayStyleId();
    SessionStart start{.mode = in_host ? SessionMode::HostOrClient : SessionMode::Client,
                       .session = std::move(in_session_name),
                       .playerMax = CONNECT_MAX,
                       .password = in_passward};
    // Describes a room with this player in the first place and the other two free (style 0).
    // MultiplayGame::UpdateCustomProperties later sends new styles, power and first name, but
    // leaves the condition, password mark and quest alone.
    start.properties = {{"condition", condition_combat_power},
                        {"user1Name", Player().user_name},
                        {"user1StyleId", style_id},
                        {"user2StyleId", 0},
                        {"user3StyleId", 0},
                        {"totalPower", SystemUtility::CalcMultiCoopBattlePower(
                                           GameDataAccessor::instance()->temp->multicoop_style_data)},
                        {"passward", ShownPassward(in_passward)},
                        {"questId", in_quest_id}};
    const auto reason = co_await Start(std::move(start));
    // Even with `in_host`, the player may have entered a room that somebody else hosts. The host
    // needs this copy because GameStart removes the runner's password and LeaveBattle restores it
    // from here.
    if (const auto game = MultiplayGame::Current(); game && game->HasStateAuthority())
        game->session_passward = in_passward;
    co_return reason;
}

// The password itself goes to the replicated state and to the runner, while the room's properties
// only get the mark from ShownPassward.
void MultiplayManager::SetConditions(int in_power, const std::string& in_passward) {
    const auto game = MultiplayGame::Current();
    if (!game || !game->HasStateAuthority()) return;
    game->session_passward = in_passward;
    net_connection->SetPassword(in_passward);
    net_connection->UpdateProperties({{"condition", in_power}, {"passward", ShownPassward(in_passward)}});
}

Task<std::optional<ShutdownReason>> MultiplayManager::Start(SessionStart in_start) {
    constexpr double patience = 30;
    const CoopConnecting connecting;
    co_await DestroyMultiplayGame();
    const auto credentials = co_await MultiManager::instance()->authenticate();
    // The previous session has been left by now, so a refusal leaves the player without any
    // session.
    if (!credentials) co_return std::nullopt;
    // AddPlayer on the host compares this token with the members' user ids, which is how a
    // returning player gets the former place back.
    in_start.token = Player().user_id;
    in_start.authentication = *credentials;
    const auto runner = net_connection = InstantiateRunner();
    const SessionResult result = co_await runner->Start(std::move(in_start));
    ShutdownReason reason = result.reason;
    if (result.IsOk()) {
        // A successful start isn't enough. The player's object is found by user id, which the host
        // stores only after accepting the data from MultiplayPlayer::SendParameter.
        const auto is_there = [] {
            return MultiplayGame::Current() && MultiplayGame::Current()->GetMyPlayerObject();
        };
        const double latest = Time::UnscaledNow() + patience;
        co_await Until(
            [=, this] { return net_connection != runner || is_there() || Time::UnscaledNow() > latest; });
        // If the runner is still the current one, the 30 seconds have run out. Otherwise the
        // session was dropped during the wait, and `end_reason` holds what was recorded then.
        reason = is_there()                 ? ShutdownReason::Ok
                 : net_connection == runner ? ShutdownReason::ConnectionLost
                                            : end_reason;
    }
    if (reason != ShutdownReason::Ok) {
        log::Error("the session can't begin: {} {}", EnumName(reason), result.message);
        // If another connection has taken this one's place, it must not be closed here.
        if (net_connection == runner) co_await DestroyMultiplayGame();
    }
    co_return reason;
}

// This isn't a coroutine: both members are reset during the call itself, before anybody awaits the
// result. Callers that use Forget rely on that, and OnFrame therefore doesn't leave the same
// session twice.
Task<> MultiplayManager::DestroyMultiplayGame() {
    end_reason = ShutdownReason::Ok;
    return MultiManager::Disconnect(std::exchange(net_connection, nullptr));
}

const SessionInfo* MultiplayManager::GetSessionInfo() const {
    return net_connection ? net_connection->Info() : nullptr;
}

// Leaving, losing and resuming sessions

// Leaves the session if the player is neither in the lobby, nor in a battle (IsOldMulti), nor on the way back
// from a battle (`is_result`). Otherwise the other players would wait for this player.
void MultiplayManager::OnFrame() {
    if (net_connection && !lobby && !is_result && !MainUtility::IsOldMulti()) DestroyMultiplayGame().Forget();
}

void MultiplayManager::OnSessionLost(ShutdownReason in_reason) {
    log::Warning("the session was lost: {}", EnumName(in_reason));
    DestroyMultiplayGame().Forget();
    // Must follow DestroyMultiplayGame, which sets `end_reason` to Ok.
    end_reason = in_reason;
    // IsOldMulti is true only during a battle. In the lobby no pop-up is needed, because the lobby's pages
    // notice the lost session and tell the player.
    if (MainUtility::IsOldMulti())
        NetworkUtility::OpenErrorPopup(false, "System", "PHOTON_TIMEOUT_TITLE", "Multiplay", "ROOM_BREAK_UP");
}

Task<> MultiplayManager::HostMigration(std::shared_ptr<const SessionSnapshot> in_snapshot) {
    log::Warning("ホストが落ちたので、ほかのホストで続ける.");
    // Start clears net_connection before it connects again. This flag keeps IsInSession true in
    // the meantime.
    is_host_changing = true;
    const auto game = MultiplayGame::Current();
    // Read the state and password before Start drops the old session. During a battle the room
    // stays without a password, as GameStart left it, so that players can return.
    const bool is_room = game && game->GameState == BattleSession::NetworkGameState::Lobby;
    const std::string passward = is_room ? *game->session_passward : "";
    const auto reason =
        co_await Start({.session = in_snapshot->info.name, .password = passward, .snapshot = in_snapshot});
    is_host_changing = false;
    // An empty `reason` also differs from Ok. It means that authentication failed, hence the
    // substitute.
    if (reason != ShutdownReason::Ok) OnSessionLost(reason.value_or(ShutdownReason::NotAuthenticated));
}

Task<bool> MultiplayManager::QuestReturnProcessing() {
    auto info = std::make_shared<ClientAPI::GetUserInfoAPI>();
    info->SetRequestUserData(ClientAPI::GetUserInfoAPI::CoopQuest);
    co_await ClientAPI::ClientAPIManager::instance()->SendRequest(info);
    // Takes the data out of the shared parameters, so that the same quest isn't resumed a second
    // time from them.
    const auto [quest, session] = std::exchange(GameDataAccessor::instance()->system->coop_quest_data, {});
    if (quest == 0 || session.empty()) co_return false;
    // Try again every second: the host refuses the player (`NotAuthenticated`) until the host has noticed
    // that the player's old connection is lost.
    for (int attempts = 15; attempts > 0; --attempts) {
        // Joins as a client only, so that a session that has ended isn't created anew.
        const auto reason = co_await JoinSession(quest, false, session);
        if (reason == ShutdownReason::Ok) co_return true;
        // `reason` is empty if the game server refused to let the player join. Return without ending the
        // quest, so that the player can join again later.
        if (!reason) co_return false;
        // Waiting helps only against NotAuthenticated. Any other reason, like 15 refusals in a
        // row, leads to the end of the quest below.
        if (reason != ShutdownReason::NotAuthenticated) break;
        co_await Delay(1);
    }
    // The player can't return to the session, so end the quest on the game server.
    co_await Fetch<ClientAPI::MultiCoopQuestEndApi>(0, 0);
    co_return false;
}

}
