/*
 * Runs the account linking, transfer and deletion requests against the test server and checks both
 * the replies and the client's stored state. NewPlayer replaces the current player, so a second
 * call plays the part of another device or person. Values of the earlier player that are needed
 * later are therefore copied first. Who is asking depends on the tokens in PlayerData, and some
 * tests swap these to go back to the earlier player.
 */
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/SaveDataManager.h"
#include "game/net/api/AccountServiceAPI.h"
#include "tests/support/Player.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

// Adds 1 for an active window and 0 for an inactive one, so windows that exist but are closed
// don't count.
int OpenWindows() {
    int open = 0;
    for (auto& window : FindAll<CommonWindow>())
        open += window->IsActive();
    return open;
}

constexpr int password = int(LinkageType::Password);

}

TEST_CASE("a linked account moves to another device, and the old device loses access") {
    Game game;
    NewPlayer(game).info.userData.userName = "ハル";
    int64_t player = PlayerData().user.player_id;
    std::string oldDevice = PlayerData().web.device_token;
    REQUIRE(Call(game, NewRequest<DataLinkSettingsAPI>(password, "correct horse")));
    CHECK(PlayerData().is_platform_login);

    NewPlayer(game);
    std::string newDevice = PlayerData().web.device_token;
    REQUIRE(newDevice != oldDevice);
    std::string error;
    // A wrong password gives an error code to the caller and leaves no window open.
    CHECK_FALSE(Call(game, NewRequest<DataLinkCheckAPI>(password, "wrong horse", player), &error));
    CHECK(error == "13004");
    CHECK(OpenWindows() == 0);
    auto found = Call(game, NewRequest<DataLinkCheckAPI>(password, "correct horse", player));
    REQUIRE(found);
    CHECK(found->playerId == player);
    CHECK(found->playerName == "ハル");

    // Set to true first, so that the check after the transfer proves that the transfer cleared it.
    GameDataAccessor::instance()->game->valid = true;
    // The token comes from the reply to the successful check, so the check has to run before the
    // transfer.
    REQUIRE(Call(game, NewRequest<DataLinkExecutionAPI>(password, found->token, found->playerId)));
    CHECK(PlayerData().isLink);
    CHECK_FALSE(GameDataAccessor::instance()->game->valid);
    REQUIRE(Call(game, NewRequest<GenerateSessionAPI>()));
    // The id must be that of the first player, not of the one created for this device.
    CHECK(PlayerData().user.player_id == player);

    // With its former token the client acts as the old device again, and must get no session.
    PlayerData().web.device_token = oldDevice;
    CHECK_FALSE(CallWithRawReply(game, NewRequest<GenerateSessionAPI>(), ""));
    CHECK(PlayerData().isError);
}

TEST_CASE("a platform account can be linked to one player only, until the link is removed") {
    constexpr int android = int(LinkageType::Android);
    Game game;
    // Asks the server anew at each call, for the player whose session token is current. A password
    // alone doesn't count as a link here, as the first check below shows.
    auto isLinked = [&] { return Call(game, NewRequest<DataLinkStatusCheckAPI>())->dataLink; };
    NewPlayer(game);
    REQUIRE(Call(game, NewRequest<DataLinkSettingsAPI>(password, "correct horse")));
    CHECK_FALSE(isLinked());
    REQUIRE(Call(game, NewRequest<DataLinkSettingsAPI>(android, "google")));
    CHECK(isLinked());
    std::string first = PlayerData().web.session_token;
    int64_t player = PlayerData().user.player_id;

    NewPlayer(game);
    std::string error;
    CHECK_FALSE(Call(game, NewRequest<DataLinkSettingsAPI>(android, "google"), &error));
    CHECK(error == "13005");

    // Makes the first player current and keeps the second player's token in the same variable. The
    // second swap reverses this.
    std::swap(PlayerData().web.session_token, first);
    REQUIRE(Call(game, NewRequest<DataLinkRescissionAPI>()));
    CHECK_FALSE(PlayerData().is_platform_login);
    CHECK_FALSE(isLinked());
    std::swap(PlayerData().web.session_token, first);
    // Removing the platform link leaves the password in place, so the first player can still be
    // found with it. The platform account is free again, and the second player can link it.
    CHECK(Call(game, NewRequest<DataLinkCheckAPI>(password, "correct horse", player)));
    CHECK(Call(game, NewRequest<DataLinkSettingsAPI>(android, "google")));
}

TEST_CASE("an account stays linked to the phone's game services until it is deleted") {
    constexpr int android = int(LinkageType::Android);
    Game game;
    NewPlayer(game);
    const int64_t player = PlayerData().user.player_id;
    REQUIRE(Call(game, NewRequest<DataLinkSettingsAPI>(android, "google")));
    NewPlayer(game);
    // A reference into the server's account list, so the assignments below change the first
    // player's account directly.
    int64_t& date = game.server.accounts.All().at(0).accountDeleteDate;
    std::string error;

    // The deletion is scheduled, and can still be cancelled.
    date = localserver::NowMilliseconds() + 60000;
    // The player id is passed as 0, and the platform account alone is enough to find the player.
    CHECK(Call(game, NewRequest<DataLinkCheckAPI>(android, "google", int64_t(0)))->playerId == player);
    CHECK_FALSE(Call(game, NewRequest<DataLinkSettingsAPI>(android, "google"), &error));
    CHECK(error == "13005");

    // A date equal to the present already counts as reached. The account is no longer found, and
    // its platform account can be linked to the second player.
    date = localserver::NowMilliseconds();
    CHECK_FALSE(Call(game, NewRequest<DataLinkCheckAPI>(android, "google", int64_t(0)), &error));
    CHECK(error == "13004");
    CHECK(Call(game, NewRequest<DataLinkSettingsAPI>(android, "google")));
}

TEST_CASE(
    "an account's deletion can be scheduled and cancelled even if no master tables are downloaded yet") {
    Game game;
    REQUIRE(Call(game, NewRequest<CreateAccountAPI>()));
    // Makes sure that the client's master version really differs from the server's. Otherwise the
    // test wouldn't cover the case in its title.
    REQUIRE(PlayerData().version.master_version != game.server.Master().version);
    REQUIRE(Call(game, NewRequest<AccountDeleteReservationAPI>()));
    // The reply says when the account will be deleted: at the end of a day in Japan.
    const int64_t end = Call(game, NewRequest<GenerateSessionAPI>())->accountDeleteDate;
    CHECK(end > localserver::NowMilliseconds());
    // The format leaves out the seconds, so any time from 23:59:00 to 23:59:59 passes.
    CHECK(JapanTime(end).Format("HH:mm") == "23:59");
    REQUIRE(Call(game, NewRequest<AccountDeleteReservationCanselAPI>()));
    // After the cancellation a date of 0 stands for no scheduled deletion.
    CHECK(Call(game, NewRequest<GenerateSessionAPI>())->accountDeleteDate == 0);
}

TEST_CASE("if the check for a linked account fails, the player sees an error window") {
    Game game;
    NewPlayer(game);
    game.server.api.InjectFault({.path = "/user/dataLinkage", .code = "13006", .message = "not now"});
    // The request is started without waiting for its result, so that the test can click the error
    // window before it collects the error with Run.
    auto answer = ClientAPIManager::instance()->SendRequest(NewRequest<DataLinkStatusCheckAPI>());
    game.fingers.Click(*WaitForPopup(game)->GetButton1());
    CHECK(game.Run(answer).error->code == "13006");
    CHECK(OpenWindows() == 0);
}
