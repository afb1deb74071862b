#include "game/devtools/multiplayer/MultiplayManager.h"

#include "engine/async/Async.h"
#include "engine/core/Random.h"
#include "engine/scene/Template.h"
#include "engine/sessions/SessionRunner.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SystemParameters.h"
#include "game/devtools/multiplayer/MultiplayGame.h"
#include "game/devtools/multiplayer/MultiplaySystem.h"
#include "game/field/main/MainUtility.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/NetworkUtility.h"
#include "game/net/api/CoopAPI.h"
#include "game/net/api/Fetch.h"
#include "game/platform/BattlePower.h"

namespace solvane {

static const UserParameter& Self() { return GameDataAccessor::instance()->system->user; }

MultiplayManager& MultiplayManager::Need() {
    if (const auto manager = instance()) return *manager;
    return MultiManager::instance()->object().AddChild("MultiplayManager").Add<MultiplayManager>();
}

Ref<SessionRunner> MultiplayManager::Connect() {
    return &MultiManager::Connect(*AuthoredTemplate::Find("MultiplayTest/Runner"), object());
}

// Rooms

Task<std::optional<std::vector<SessionInfo>>> MultiplayManager::GetSessionList() {
    constexpr double patience = 10;
    const auto credentials = co_await MultiManager::instance()->authenticate();
    if (!credentials) co_return std::nullopt;
    const auto runner = Connect();
    const Ref<MultiplaySystem> system = &runner->object().Need<MultiplaySystem>();
    const SessionResult entered = co_await runner->JoinLobby("", *credentials);
    const double latest = Time::UnscaledNow() + patience;
    co_await Until([=] {
        return !entered.IsOk() || !system || system->session_list || Time::UnscaledNow() > latest;
    });
    auto sessions = system ? system->session_list : std::nullopt;
    MultiManager::Disconnect(runner).Forget();
    co_return sessions;
}

std::string MultiplayManager::NewSessionName() { return fmt::format("{:06x}", Random::Below(1 << 24)); }

Task<ShutdownReason> MultiplayManager::JoinSession(int in_quest_id, bool in_host, std::string in_session_name,
                                                   std::string in_passward) {
    quest_id = in_quest_id;
    const int style_id = GameDataAccessor::instance()->GetUseMultiplayStyleId();
    SessionStart start{.mode = in_host ? SessionMode::HostOrClient : SessionMode::Client,
                       .session = std::move(in_session_name),
                       .playerMax = CONNECT_MAX};
    start.properties = {
        {"condition", condition_combat_power},
        {"user1Name", Self().user_name},
        {"user1StyleId", style_id},
        {"user2StyleId", 0},
        {"user3StyleId", 0},
        {"totalPower",
         SystemUtility::CalcMultiCoopBattlePower(GameDataAccessor::instance()->temp->multicoop_style_data)},
        {"passward", in_passward},
        {"questId", in_quest_id}};
    return Start(std::move(start));
}

Task<ShutdownReason> MultiplayManager::Start(SessionStart in_start) {
    constexpr double patience = 30;
    co_await DestroyMultiplayGame();
    const auto credentials = co_await MultiManager::instance()->authenticate();
    if (!credentials) co_return ShutdownReason::NotAuthenticated;
    in_start.token = Self().user_id;
    in_start.authentication = *credentials;
    const auto runner = net_connection = Connect();
    const SessionResult result = co_await runner->Start(std::move(in_start));
    ShutdownReason reason = result.reason;
    if (result.IsOk()) {
        const auto is_there = [] { return MultiplayGame::Current() && MultiplayGame::Current()->GetMyPlayerObject(); };
        const double latest = Time::UnscaledNow() + patience;
        co_await Until([=, this] {
            return net_connection != runner || is_there() || Time::UnscaledNow() > latest;
        });
        reason = is_there() ? ShutdownReason::Ok : net_connection == runner ? ShutdownReason::ConnectionLost : end_reason;
    }
    if (reason != ShutdownReason::Ok) {
        log::Error("the session can't begin: {} {}", EnumName(reason), result.message);
        if (net_connection == runner) co_await DestroyMultiplayGame();
    }
    co_return reason;
}

Task<> MultiplayManager::DestroyMultiplayGame() {
    end_reason = ShutdownReason::Ok;
    return MultiManager::Disconnect(std::exchange(net_connection, nullptr));
}

const SessionInfo* MultiplayManager::GetSessionInfo() const {
    return net_connection ? net_connection->Info() : nullptr;
}

// Trouble

void MultiplayManager::LoseSession(ShutdownReason in_reason) {
    log::Warning("the session was lost: {}", EnumName(in_reason));
    DestroyMultiplayGame().Forget();
    end_reason = in_reason;
    // The lobby sees it by itself.
    if (MainUtility::IsOldMulti())
        NetworkUtility::OpenErrorPopup(false, "System", "PHOTON_TIMEOUT_TITLE", "Multiplay", "ROOM_BREAK_UP");
}

Task<> MultiplayManager::HostMigration(std::shared_ptr<const SessionLegacy> in_legacy) {
    log::Warning("ホストが落ちたので、ほかのホストで続ける.");
    is_host_changing = true;
    const ShutdownReason reason = co_await Start({.session = in_legacy->info.name, .legacy = in_legacy});
    is_host_changing = false;
    if (reason != ShutdownReason::Ok) LoseSession(reason);
}

Task<bool> MultiplayManager::QuestReturnProcessing() {
    const auto data = GameDataAccessor::instance();
    const auto [quest, session] = std::exchange(data->system->coop_quest_data, {});
    if (quest == 0 || session.empty()) co_return false;
    // Until its host has noticed that he had gone, it lets nobody in under his name.
    for (int attempts = 15; attempts > 0; --attempts) {
        const ShutdownReason reason = co_await JoinSession(quest, false, session);
        if (reason == ShutdownReason::Ok) co_return true;
        if (reason != ShutdownReason::NotAuthenticated) break;
        co_await Delay(1);
    }
    // There is nothing to go back to.
    co_await Fetch<ClientAPI::MultiCoopQuestEndApi>(0, 0);
    co_return false;
}

}
