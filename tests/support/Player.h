#pragma once

#include "game/data/GameDataAccessor.h"
#include "game/net/api/SystemAPI.h"
#include "game/net/api/UserInfoAPI.h"
#include "tests/support/Call.h"
#include "tests/support/MasterContent.h"

// Fetches what the server knows of the player.
inline void Refresh(Game& game, int what = solvane::ClientAPI::GetUserInfoAPI::All) {
    auto info = std::make_shared<solvane::ClientAPI::GetUserInfoAPI>();
    info->SetRequestUserData(what);
    if (!Call(game, info)) throw engine::Error("the player's data did not come");
}

// How far the player has come with a mission.
inline int64_t MissionProgress(const localserver::PlayerAccount& player, int missionId) {
    for (const solvane::ClientAPI::MissionData& mission : player.rewards.missions)
        if (mission.challengeId == missionId) return mission.progress;
    return 0;
}

// A new player with the starting data, in the game and on the server, whose account can be furnished before
// the next Refresh.
inline localserver::PlayerAccount& SignIn(Game& game) {
    using namespace solvane::ClientAPI;
    if (!Call(game, std::make_shared<CreateAccountAPI>()) ||
        !Call(game, std::make_shared<CreateInitUserDataAPI>()))
        throw engine::Error("the player could not sign in");
    auto& system = *solvane::GameDataAccessor::instance()->system;
    system.version.master_version = game.server.Master().version;
    Refresh(game);
    return game.server.accounts.OfSession(system.web.session_token);
}
