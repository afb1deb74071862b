/*
 * Takes the player into and out of lobbies and co-op sessions with a state machine. A request
 * sends an event and stores its arguments in `start`, `call_back` and `lobby_callback`. The state
 * that OnFrame's next Update enters reads them, creates a runner and connects in a task that
 * doesn't block the frame. Sessions go through CreateState or JoinState to PlayState, while
 * lobbies stay in LobbyState. Every way out leads to UninitializedState, which disconnects the
 * runner, so a player must leave the lobby before creating or joining a session.
 */
#include "game/multiplayer/core/MultiManager.h"

#include "engine/core/Random.h"
#include "engine/files/Settings.h"
#include "engine/network/SessionRunner.h"
#include "engine/network/SessionService.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/ReviewInfoManager.h"
#include "game/data/SystemParameters.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/core/MultiSystem.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/CoopAPI.h"

namespace solvane {
namespace {

struct MultiplaySettings {
    // The game's id at the session service, and the key with which the game signs in there.
    std::string applicationId, apiKey;
    // The id that is used while a store reviews the game.
    std::string reviewApplicationId;
    FIELDS(MultiplaySettings, applicationId, apiKey, reviewApplicationId)
};

const UserParameter& User() { return GameDataAccessor::instance()->system->user; }

// Combines the key from the settings, the player's id and the `authkey` from the game server's
// response. No value means that the request failed or was cancelled, which the states report as
// ErrorConnect. The coroutine holds `api`, so the response can still be read after the wait.
Task<MultiManager::Credentials> AskServer() {
    auto api = std::make_shared<ClientAPI::MultiCoopNetAuthKey>();
    try {
        if (!co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api)) co_return std::nullopt;
    } catch (const Cancelled&) {
        // Return no value instead of throwing Cancelled again, which would also end the caller. The caller
        // must still report the failure.
        co_return std::nullopt;
    }
    co_return AuthenticationValues{{"apikey", LoadSettings<MultiplaySettings>("multiplay").apiKey},
                                   {"player_id", std::to_string(User().player_id)},
                                   {"authkey", api->response()->authkey}};
}

}

// The state without a connection, in which the manager starts. If there is no runner yet,
// Disconnect returns at once.
class MultiManager::UninitializedState final : public StateMachine<MultiManager>::State {
protected:
    // The task has its own reference to the runner, so CreateRunner may replace
    // `network_runner_instance` while the old runner is still shutting down.
    void Enter() override { Disconnect(context().network_runner_instance).Forget(); }
};

// Shows the rooms of a lobby. Success isn't reported through `call_back`, because the room list
// goes to `lobby_callback`. After an error the manager stays in this state until EndLobby is
// called.
class MultiManager::LobbyState final : public StateMachine<MultiManager>::State {
protected:
    void Enter() override {
        MultiManager& manager = context();
        manager.CreateRunner();
        // Must be set before List joins the lobby, or the first room list could arrive with no
        // callback to take it.
        manager.system->lobby_callback = manager.lobby_callback;
        // List gets copies of the lobby id and the callback, because a later request can overwrite
        // the manager's fields while List is waiting.
        List(manager.network_runner_instance, manager.authenticate(), manager.start.lobby, manager.call_back)
            .Forget();
    }

private:
    // Joins the lobby to get the list of its rooms. Reports errors to `call_back`, unless the player has left
    // the lobby meanwhile.
    static Task<> List(Ref<SessionRunner> runner, Task<Credentials> asked, std::string lobby,
                       ResultAction call_back) {
        const Credentials credentials = co_await asked;
        if (!runner) co_return;
        if (!credentials) co_return call_back(ResultType::ErrorConnect);
        const SessionResult result = co_await runner->JoinLobby(lobby, *credentials);
        if (!runner || result.IsOk()) co_return;
        log::Error("the lobby can't be read: {} {}", EnumName(result.reason), result.message);
        call_back(ResultType::ErrorCertification);
    }
};

// Base of the states that connect to a session. In CreateState this client hosts the session, in JoinState it
// joins one.
class MultiManager::StartState : public StateMachine<MultiManager>::State {
protected:
    void Enter() override {
        MultiManager& manager = context();
        manager.CreateRunner();
        Start(manager.network_runner_instance, manager.call_back).Forget();
    }

private:
    // Sends the event before calling `call_back`, so the callback finds the state change already
    // requested. If the player has left, the callback still gets ErrorConnect, but no event is
    // sent, because it would reach whichever state is current by then.
    Task<> Start(Ref<SessionRunner> runner, ResultAction call_back) {
        const ResultType result = co_await Connect(runner);
        if (IsWanted(runner)) stateMachine().SendEvent(result == ResultType::Success ? Play : End);
        call_back(result);
    }

    // False if the player has left while the session was starting.
    bool IsWanted(const Ref<SessionRunner>& runner) const {
        // Comparing the state isn't enough. If EndSession was called earlier in this frame, the
        // state is still current but a transition is pending. If the player has left and started
        // again, the same state can be current with a different runner.
        return stateMachine().CurrentState() == this && !stateMachine().IsTransitionPending() && runner &&
               runner == context().network_runner_instance;
    }

    // Signs in, then starts the session, and after each wait checks that the player hasn't left. A
    // session that did start but is no longer wanted also gives ErrorConnect.
    Task<ResultType> Connect(Ref<SessionRunner> runner) {
        const Credentials credentials = co_await context().authenticate();
        if (!credentials || !IsWanted(runner)) co_return ResultType::ErrorConnect;
        // Works on a copy, so that the credentials don't stay in `start` and the move below
        // doesn't empty it. GetPassward reads `start.password` during the session.
        SessionStart start = context().start;
        start.authentication = *credentials;
        const SessionResult result = co_await runner->Start(std::move(start));
        if (!IsWanted(runner)) co_return ResultType::ErrorConnect;
        if (result.IsOk()) co_return ResultType::Success;
        log::Error("the session can't begin: {} {}", EnumName(result.reason), result.message);
        // A wrong password has its own result. The other reasons all become ErrorCertification and
        // can be told apart only in the log.
        co_return result.reason == ShutdownReason::WrongPassword ? ResultType::ErrorPassward
                                                                 : ResultType::ErrorCertification;
    }
};

class MultiManager::CreateState final : public StartState {};
class MultiManager::JoinState final : public StartState {};

// Needs no code, because the runner from CreateState or JoinState keeps running. The state marks
// that a session is in progress, which GameStart and OnSessionLost check.
class MultiManager::PlayState final : public StateMachine<MultiManager>::State {};

MultiManager::MultiManager() : authenticate(&AskServer) {}
MultiManager::~MultiManager() = default;

void MultiManager::OnCreate() {
    SingletonBehaviour::OnCreate();
    state_machine = Make<StateMachine<MultiManager>>(*this);
    // SendEvent refuses an event that has no transition from the current state. Request relies on
    // this: Lobby, Create and Join are listed for UninitializedState alone, so a request made in a
    // lobby or session is rejected.
    state_machine->AddTransition<UninitializedState, LobbyState>(Lobby);
    state_machine->AddTransition<LobbyState, UninitializedState>(End);
    state_machine->AddTransition<UninitializedState, CreateState>(Create);
    state_machine->AddTransition<UninitializedState, JoinState>(Join);
    state_machine->AddTransition<CreateState, PlayState>(Play);
    state_machine->AddTransition<CreateState, UninitializedState>(End);
    state_machine->AddTransition<JoinState, PlayState>(Play);
    state_machine->AddTransition<JoinState, UninitializedState>(End);
    state_machine->AddTransition<PlayState, UninitializedState>(End);
    state_machine->SetStartState<UninitializedState>();
}

void MultiManager::OnFrame() { state_machine->Update(); }

// Both references point into the same object, so they become invalid together when Disconnect
// removes it.
void MultiManager::CreateRunner() {
    network_runner_instance = &InstantiateRunner(*network_runner_prefub, object());
    system = &network_runner_instance->object().GetRequired<MultiSystem>();
}

SessionRunner& MultiManager::InstantiateRunner(const Template& in_prefub, SceneObject& in_parent) {
    const auto settings = LoadSettings<MultiplaySettings>("multiplay");
    const bool is_review = !ReviewInfoManager::instance().server_api.empty();
    // Chosen again for each runner, before it can connect. A non-empty `server_api` selects the
    // review id.
    SessionService::SetApplication(is_review ? settings.reviewApplicationId : settings.applicationId);
    SceneObject& made = in_prefub.Instantiate(in_parent);
    auto& runner = made.GetRequired<SessionRunner>();
    runner.providesInput = true;
    // Disconnect removes this same listener, so a change here needs the matching change there.
    runner.AddListener(&made.GetRequired<NetworkInput>());
    return runner;
}

Task<> MultiManager::Disconnect(Ref<SessionRunner> in_runner) {
    if (!in_runner) co_return;
    // Ignore the session's events from now on.
    in_runner->RemoveListener(&in_runner->object().GetRequired<NetworkInput>());
    co_await in_runner->Shutdown();
    // The object must exist until the shutdown has finished. It may also have been removed during
    // the wait, so the reference is checked again.
    if (in_runner) SceneObject::Remove(&in_runner->object());
}

// Requests to enter or leave a lobby or session

bool MultiManager::Request(StateEvent in_event, ResultAction in_call_back) {
    // Sent before anything is stored. If the event is refused, the fields still belong to the
    // lobby or session in progress, whose callback must not be replaced.
    if (!state_machine->SendEvent(in_event)) {
        log::Error("[UninitializedState]以外では受け付けない:{}", state_machine->CurrentStateName());
        in_call_back(ResultType::ErrorNotAccepted);
        return false;
    }
    call_back = std::move(in_call_back);
    return true;
}

void MultiManager::StartLobby(std::string in_lobby_id, Callback<std::vector<SessionInfo>> in_lobby_callback,
                              ResultAction in_call_back) {
    // The fields can be set after the event, because LobbyState is entered in the next Update and
    // not inside SendEvent. Begin relies on the same order.
    if (!Request(Lobby, std::move(in_call_back))) return;
    start.lobby = std::move(in_lobby_id);
    lobby_callback = std::move(in_lobby_callback);
}

void MultiManager::EndLobby() {
    if (!state_machine->IsCurrentState<LobbyState>())
        return log::Error("[LobbyState]以外では受け付けない:{}", state_machine->CurrentStateName());
    state_machine->SendEvent(End);
}

void MultiManager::Begin(StateEvent in_event, SessionStart in_start, ResultAction in_call_back) {
    if (!Request(in_event, std::move(in_call_back))) return;
    // Reset only after the request is accepted, so a refused request keeps the reason of the last
    // loss.
    lost_by = ShutdownReason::Ok;
    start = std::move(in_start);
    // Must be the user id: the host compares this token with the id in a player's remote calls,
    // and MultiRoom finds players by it.
    start.token = User().user_id;
}

void MultiManager::CreateSession(std::string in_lobby_id, SessionProperties in_custom_parameter,
                                 int in_player_max, ResultAction in_call_back) {
    // A number from 0 to 16777215 as six hexadecimal digits, padded with zeros: 255 becomes
    // "0000ff".
    const std::string name = fmt::format("{:06x}", Random::Below(1 << 24));
    std::string password;
    // Takes the password out of the properties that others can see. With "pw" = "1234", `password`
    // becomes "1234" and the property becomes "*". The text must be copied before it is
    // overwritten. If "pw" is absent or empty, the properties stay unchanged and the password is
    // empty.
    if (const auto set = in_custom_parameter.find("pw");
        set != in_custom_parameter.end() && !set->second.Text().empty()) {
        password = set->second.Text();
        set->second = "*";
    }
    Begin(Create,
          {.mode = SessionMode::Host,
           .session = name,
           .lobby = std::move(in_lobby_id),
           .playerMax = in_player_max,
           .properties = std::move(in_custom_parameter),
           .password = std::move(password)},
          std::move(in_call_back));
}

void MultiManager::JoinSession(std::string in_lobby_id, std::string in_session, ResultAction in_call_back,
                               std::string in_passward) {
    Begin(Join,
          {.mode = SessionMode::Client,
           .session = std::move(in_session),
           .lobby = std::move(in_lobby_id),
           .playerMax = PLAYER_MAX,
           .password = std::move(in_passward)},
          std::move(in_call_back));
}

void MultiManager::EndSession() {
    // Reset even if no session is running, so a call after a lost session clears that loss.
    lost_by = ShutdownReason::Ok;
    // A session that is still starting can be ended too.
    if (!state_machine->IsCurrentState<PlayState>() && !state_machine->IsCurrentState<StartState>())
        return log::Info("[PlayState]以外では受け付けない:{}", state_machine->CurrentStateName());
    state_machine->SendEvent(End, true);
}

// Acts only in PlayState. If the connection fails while the session is still starting, Connect
// gives the reason through `call_back` instead.
void MultiManager::OnSessionLost(ShutdownReason in_reason) {
    // The connection to the session is lost. Remember the reason, unless the player is already leaving.
    if (state_machine->IsCurrentState<PlayState>() && state_machine->SendEvent(End)) lost_by = in_reason;
}

void MultiManager::GameStart() {
    if (!state_machine->IsCurrentState<PlayState>())
        return log::Error("[PlayState]以外では受け付けない:{}", state_machine->CurrentStateName());
    // There is no room until it has spawned on this client. Until then the call does nothing.
    if (const Ref<MultiRoom> room = GetRoom()) room->GameStart();
}

// Data of the current session

Ref<MultiRoom> MultiManager::GetRoom() const {
    // Check IsSpawned too, because the room's object still exists for a moment after the session has ended.
    const bool is_there = system && system->room_instance && system->room_instance->IsSpawned();
    return is_there ? system->room_instance : nullptr;
}

// Stored in the runner's MultiSystem and not in the manager, so the reference disappears together
// with the connection.
void MultiManager::SetRoom(MultiRoom& in_room) {
    if (!system) return;
    system->room_instance = &in_room;
}

const SessionInfo* MultiManager::GetSessionInfo() const {
    return network_runner_instance ? network_runner_instance->Info() : nullptr;
}

void MultiManager::SetSessionVisible(bool in_visible) {
    const SessionInfo* info = GetSessionInfo();
    // MultiRoom asks for visibility whenever a player leaves the lobby, even if the session is
    // already listed. Comparing first avoids needless updates.
    if (info && info->isVisible != in_visible) network_runner_instance->SetVisible(in_visible);
}

}
