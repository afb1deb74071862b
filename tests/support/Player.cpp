/*
 * Creates players through the game's own requests and then adjusts their accounts directly on the
 * local server. Such changes reach the client only when `Refresh` fetches them.
 */
#include "tests/support/Player.h"

#include "game/ui/TipsType.h"

solvane::SystemParameters& PlayerData() { return *solvane::GameDataAccessor::instance()->system; }

void Refresh(Game& game, int what) {
    auto info = NewRequest<solvane::ClientAPI::GetUserInfoAPI>();
    info->SetRequestUserData(what);
    if (!Call(game, info)) throw engine::Error("the server did not send the player's data");
}

void GoToTime(Game& game, int64_t time) {
    {
        const auto held = game.server.api.LockCalls();
        // The server's clock is the real time plus this offset, so it goes on running from `time`.
        game.server.api.clockOffset = time - localserver::NowMilliseconds();
    }
    game.server.PublishIfNewRound();
    const auto held = game.server.api.LockCalls();
    // Read after publishing, so that the client gets the version of the new round's tables.
    PlayerData().version.master_version = game.server.Master().version;
}

localserver::PlayerAccount& NewPlayer(Game& game) { return NewPlayer(game, game.server); }

localserver::PlayerAccount& NewPlayer(Game& game, localserver::GameServer& server) {
    using namespace solvane::ClientAPI;
    const auto start = NewRequest<CreateInitUserDataAPI>();
    start->SetRequestParam(1);
    // The order matters: `||` sends `start` only after the account was created.
    if (!Call(game, NewRequest<CreateAccountAPI>()) || !Call(game, start))
        throw engine::Error("the player could not sign in");
    PlayerData().version.master_version = server.Master().version;
    auto& account = server.accounts.GetBySession(PlayerData().web.session_token);
    // Removes what the server gave the new account. Instance ids then start at 1 again, so tests
    // can rely on the ids of equipment they add.
    account.info.tutorialFlagList.clear();
    account.info.equipList.clear();
    account.knownEquips.clear();
    account.nextInstanceId = 1;
    // Must follow the changes above, or the client would keep the removed equipment and tutorials.
    Refresh(game);
    // Turn off the download of voices. Otherwise each story would first ask about it.
    PlayerData().download_data.is_voice_download = false;
    return account;
}

void CompleteTutorials(localserver::PlayerAccount& account) {
    using enum solvane::TipsType;
    for (auto tutorial : {TutorialGachaDraw, TutorialGachaEnd, TutorialEnd, TutorialHome, TutorialMove,
                          TutorialQuestNotice, PartyMenu, TutorialParty, EquipMenu})
        account.info.tutorialFlagList.push_back(int(tutorial));
}
