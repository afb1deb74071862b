#include "tests/support/Player.h"

solvane::SystemParameters& PlayerData() { return *solvane::GameDataAccessor::instance()->system; }

void Refresh(Game& game, int what) {
    auto info = Asking<solvane::ClientAPI::GetUserInfoAPI>();
    info->SetRequestUserData(what);
    if (!Call(game, info)) throw engine::Error("the player's data did not come");
}

localserver::PlayerAccount& NewPlayer(Game& game) {
    using namespace solvane::ClientAPI;
    const auto start = Asking<CreateInitUserDataAPI>();
    start->SetRequestParam(1);
    if (!Call(game, Asking<CreateAccountAPI>()) || !Call(game, start))
        throw engine::Error("the player could not sign in");
    PlayerData().version.master_version = game.server.Master().version;
    auto& account = game.server.accounts.OfSession(PlayerData().web.session_token);
    account.info.tutorialFlagList.clear();
    Refresh(game);
    return account;
}
