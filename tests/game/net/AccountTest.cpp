/*
 * Checks how the client creates an account, builds its requests and deals with replies that are
 * late, cut off, invalid or refused. Most tests put a fault into the test server, send a request
 * and then act as the player who answers the error window. The callbacks run after that answer, so
 * a test has to click or close the window before it waits for them. ShowPlayer turns the client's
 * data into text, which lets a test see whether a reply has changed anything.
 */
#include "engine/device/LocalDevice.h"
#include "engine/scene/Scene.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/net/api/SystemAPI.h"
#include "game/net/api/UserInfoAPI.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/SystemUI.h"
#include "tests/support/CaptureRequest.h"
#include "tests/support/LoggedErrors.h"
#include "tests/support/Player.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

// Returns the player's data as text. Tests compare this text before and after a reply.
std::string ShowPlayer() {
    SystemParameters& system = *GameDataAccessor::instance()->system;
    // Data that isn't written here can change without being noticed, so a new field that replies
    // fill in should be added. Entries follow the order of their lists, so a different order also
    // counts as a change.
    std::string text =
        fmt::format("{} {} {} | {} {} {} |", system.user.user_name, system.user.exp, system.user.party_index,
                    system.free_stone, system.currency, fmt::join(system.tutorial, ","));
    for (auto& character : system.character)
        text += fmt::format(" {}:{}", character.character_id, character.exp);
    for (auto& style : system.style)
        text += fmt::format(" {}:{}", style.style_id, style.exp);
    for (auto& piece : system.equipments)
        text += fmt::format(" {}", piece.instance_id);
    for (auto& item : system.item)
        text += fmt::format(" {}x{}", item.item_id, item.count);
    // A party is written through its members: the name "A" and style 7 give " A7". A party without
    // members adds nothing.
    for (auto& party : system.party)
        for (auto& member : party.party_style_parameters)
            text += fmt::format(" {}{}", party.name, member.style_id);
    for (auto& quest : system.quest_status)
        text += fmt::format(" {}", quest.questId);
    for (auto& ticket : system.arena_ticket_infos)
        text += " " + ticket.ticketId;
    return text;
}

}

TEST_CASE("a new account gets the starting gems and profile") {
    Game game;
    SystemParameters& system = *GameDataAccessor::instance()->system;
    REQUIRE(Call(game, NewRequest<CreateAccountAPI>()));
    CHECK(system.IsActiveAccount());
    // Copied, because GenerateSessionAPI below replaces the token and the test compares the two.
    std::string firstSession = system.web.session_token;
    auto start = NewRequest<CreateInitUserDataAPI>();
    // The 1 is the value that must turn up as init_type further down.
    start->SetRequestParam(1);
    REQUIRE(Call(game, start));
    REQUIRE(Call(game, NewRequest<GenerateSessionAPI>()));
    CHECK(system.user.init_type == 1);
    CHECK(system.web.session_token != firstSession);

    // The client takes over the server's master version first. A reply with a different version
    // would be refused with code -3, as a later test shows.
    system.version.master_version = game.server.Master().version;
    auto info = NewRequest<GetUserInfoAPI>();
    info->SetRequestUserData(GetUserInfoAPI::Stone | GetUserInfoAPI::UserData);
    REQUIRE(Call(game, info));
    CHECK(system.free_stone == 3000);
    CHECK(system.user.comment == "よろしくお願いします。");
    CHECK(system.user.title_id == 17000101);
    // The request didn't ask for the currency, so it stays 0.
    CHECK(system.currency == 0);
}

TEST_CASE("requests are encrypted and signed, and contain the token from the link that started the game") {
    struct Row {
        std::string link, token;
    };
    // The first link gives the text after its last question mark. The second contains a line
    // break, which would start a header of its own if it were copied into the request. The token
    // must then be empty, not shortened to "7".
    const Row rows[] = {{"sakura://open?app?campaign=7", "campaign=7"}, {"sakura://app?7\r\nX-Evil: 1", ""}};
    for (const Row& row : rows) {
        CAPTURE(row.link);
        Game game;
        // The link has to be set before the request is built, since its token goes into the
        // headers.
        LocalDevice::SetLaunchUrl(row.link);
        auto request = CaptureRequest(game, [] { return NewRequest<CreateAccountAPI>(); });
        std::string plain = ApiCipher::Get().Decrypt(request.body);
        // The comparison stops before the time, which differs from run to run.
        CHECK(plain.starts_with(R"({"platform":"2","romVersion":14,"requestTime":)"));
        // The signature is made from the plain text, not from the encrypted body.
        CHECK(request.headers["x-api-signature"] == ApiCipher::Get().Sign(plain));
        CHECK(request.headers["x-mtoken"] == row.token);
        CHECK_FALSE(request.headers.contains("x-evil"));
        // The first request is sent before there is a session. The request after it must carry the
        // session token.
        CHECK_FALSE(request.headers.contains("authorization"));
        auto later = CaptureRequest(game, [] { return NewRequest<CreateInitUserDataAPI>(); });
        CHECK(later.headers["authorization"] ==
              "Bearer " + GameDataAccessor::instance()->system->web.session_token);
        CHECK(later.headers["x-mtoken"] == row.token);
        // Two different requests have different retry keys. A repeated request keeps its key, as
        // the tests of lost replies show.
        CHECK(later.headers["x-api-retry-key"] != request.headers["x-api-retry-key"]);
    }
}

TEST_CASE("tokens, ids, keys and request contents never appear in the log") {
    // Created before the game and set to the Debug level, so that messages from the start of the
    // game are collected too.
    LoggedErrors logged(LogLevel::Debug);
    Game game;
    REQUIRE(Call(game, NewRequest<CreateAccountAPI>()));
    REQUIRE(Call(game, NewRequest<GenerateSessionAPI>()));
    SystemParameters& system = *GameDataAccessor::instance()->system;
    auto request = CaptureRequest(game, [] { return NewRequest<CreateInitUserDataAPI>(); });
    // The reply consists of the session token itself and can't be read as a valid reply. Code that
    // logged the bad text would reveal the token.
    game.server.api.InjectFault({.body = system.web.session_token});
    ClientAPIManager::instance()->Send(NewRequest<CreateInitUserDataAPI>(), {});
    // Once the window is open, the bad reply has been handled, and the log can be read.
    REQUIRE(WaitForPopup(game));
    const std::string log = fmt::format("{}", fmt::join(logged.texts, "\n"));
    // Proves that requests were logged at all. With an empty log, the searches below would pass
    // without testing anything.
    REQUIRE(log.find("CreateInitUserDataAPI") != std::string::npos);
    const ApiSettings& settings = ApiSettings::Get();
    for (const std::string& secret :
         {system.web.session_token, system.web.device_token, system.user.user_id,
          std::to_string(system.user.player_id), settings.cipherKey, settings.signatureKey, request.body,
          ApiCipher::Get().Decrypt(request.body)}) {
        // A search for an empty string succeeds at position 0, so a missing value would look like
        // a leak. This stops the test with the true cause.
        REQUIRE_FALSE(secret.empty());
        CHECK(log.find(secret) == std::string::npos);
    }
}

TEST_CASE("if the server doesn't know the session, an error window is shown before the error callback runs") {
    Game game;
    std::string error;
    SystemParameters& system = *GameDataAccessor::instance()->system;
    system.web.session_token = "nobody's";
    bool told = false;
    ClientAPIManager::instance()->Send(NewRequest<CreateInitUserDataAPI>(), {},
                                       [&](const ErrorResponce& refused) {
                                           error = refused.code;
                                           told = true;
                                       });
    auto window = WaitForPopup(game);
    REQUIRE(window);
    CHECK(window->_titleLabel->text == "通信エラー");
    // The window is open, but the callback has to wait for the click.
    CHECK_FALSE(told);
    game.fingers.Click(*window->GetButton1());
    REQUIRE(game.Until([&] { return told; }));
    CHECK(error == "908");
}

TEST_CASE("requests with a lost reply are retried together, each with its own retry key") {
    Game game;
    // Two replies are cut, one for each of the two requests below.
    game.server.api.InjectFault({.path = "/account", .times = 2, .cut = 10});
    int done = 0;
    for (int i = 0; i < 2; ++i)
        ClientAPIManager::instance()->Send(NewRequest<CreateAccountAPI>(),
                                           [&](const ApiResponseStructBase&) { ++done; });
    auto window = WaitForPopup(game);
    REQUIRE(window);
    // Both requests must have failed before the click, so that one answer covers them both.
    game.Until([] { return !ClientAPIManager::instance()->isRequestExist(); });
    // On the title the error message has no button for returning to the title.
    CHECK_FALSE(window->GetButton1()->object().ActiveSelf());
    game.fingers.Click(*window->GetButton2());
    REQUIRE(game.Until([&] { return done == 2; }));
    // Counts the calls by retry key. Two requests sent twice make 4 calls, so 2 keys with 2 calls
    // each are expected. A new key for a retry would give 4 keys with 1 call each.
    std::map<std::string, int> keys;
    for (auto& [path, key] : game.server.api.Calls())
        if (path == "/account/create") ++keys[key];
    CHECK(keys.size() == 2);
    for (auto& [key, count] : keys)
        CHECK(count == 2);
}

TEST_CASE("retrying a request for a new account after a time-out creates only one account") {
    Game game;
    game.server.api.InjectFault({.path = "/account", .delay = 2});
    bool done = false;
    ClientAPIManager::instance()->Send(NewRequest<CreateAccountAPI>(),
                                       [&](const ApiResponseStructBase&) { done = true; });
    // Waits until the server has recorded the call. The time-out then hits a request that has
    // arrived, which is the case where a retry could create a second account.
    REQUIRE(game.Until([&] { return !game.server.api.Calls().empty(); }));
    // The waiting time is split to test the limit from both sides: the request is still pending
    // shortly before TIME_OUT, and the remaining 2 bring it to the end.
    game.engine.Step(ClientAPIManager::TIME_OUT - 2);
    CHECK(ClientAPIManager::instance()->isRequestExist());
    game.engine.Step(2);
    auto window = WaitForPopup(game);
    REQUIRE(window);
    CHECK_FALSE(done);
    game.fingers.Click(*window->GetButton2());
    REQUIRE(game.Until([&] { return done; }));
    auto calls = game.server.api.Calls();
    REQUIRE(calls.size() == 2);
    // Path and retry key are the same in both calls, so the server can recognise the repetition
    // and keep to one account.
    CHECK(calls[0] == calls[1]);
    CHECK(game.server.accounts.All().size() == 1);
}

TEST_CASE("if the retry window is closed without an answer, the failed requests aren't retried") {
    Game game;
    game.server.api.InjectFault({.path = "/account", .times = 2, .cut = 10});
    std::vector<std::string> errors;
    for (int i = 0; i < 2; ++i)
        ClientAPIManager::instance()->Send(NewRequest<CreateAccountAPI>(), {},
                                           [&](const ErrorResponce& error) { errors.push_back(error.code); });
    REQUIRE(WaitForPopup(game));
    game.Until([] { return !ClientAPIManager::instance()->isRequestExist(); });
    // Closes the window without pressing either of its buttons.
    UIManager::instance()->SystemUI()->DeleteAllPopup();
    REQUIRE(game.Until([&] { return errors.size() == 2; }));
    // Both callbacks still run, with the code "-1", so no caller is left waiting.
    CHECK(errors == std::vector<std::string>{"-1", "-1"});
    // The two faults are used up, and a new request must work as usual after the abandoned ones.
    REQUIRE(Call(game, NewRequest<CreateAccountAPI>()));
}

TEST_CASE("a reply with the player's data is applied completely or not at all") {
    Game game;
    // Works on a copy, so the changes below affect the reply but not the account on the server.
    ResponceUserInfoData reply = NewPlayer(game).info;
    // The unspoiled reply has to be acceptable. With a wrong version it would be refused for that
    // reason, whatever else was in it.
    reply.code = "0";
    reply.masterVersion = game.server.Master().version;
    reply.resourceVersion = game.server.api.resourceVersion;
    // One entry in each list is enough, as CheckMalformedReplies spoils every value in turn.
    reply.characterList.resize(1);
    reply.styleList.resize(1);
    reply.possessionItemList.resize(1);
    reply.partyList.resize(1);
    reply.partyList[0].detailList.resize(1);
    reply.equipList = {{.equipInsId = 5, .equipId = 102001}};
    reply.questStatusList = {{1001, 1, 3}};
    reply.currentQuestList = {{1002, 1, 1, 0}};
    reply.battleChallengeStatusList = {{1001, {1}}};
    reply.ticketList = {{.ticketId = "t"}};
    CheckMalformedReplies(
        game, ToJson(reply),
        [] {
            auto info = NewRequest<GetUserInfoAPI>();
            info->SetRequestUserData(GetUserInfoAPI::All);
            return info;
        },
        ShowPlayer, &ShowPlayer);
    // The game can't be played without a party, so it refuses a reply without one.
    reply.partyList.clear();
    auto info = NewRequest<GetUserInfoAPI>();
    info->SetRequestUserData(GetUserInfoAPI::All);
    // The party list is the one thing changed since the lists were filled, so the refusal is due
    // to it.
    CHECK_FALSE(CallWithRawReply(game, info, ToJson(reply)));
}

TEST_CASE(
    "a server error, an invalid reply and outdated game data each show their own message and error code") {
    struct Row {
        localserver::Fault fault;
        std::string text;
        std::string code;
    };
    // An error from the server keeps its own text and code. An HTTP status becomes a negative
    // code, as 404 becomes "-404". Replies that can't be used share "-2", and a different master
    // version gives "-3".
    const Row rows[] = {
        {{.code = "100", .message = "6時まで休みます"}, "6時まで休みます", "100"},
        {{.status = 404},
         "通信中にエラーが発生しました。（-404）\n時間をおいて、もう一度お試しください。",
         "-404"},
        {{.status = 200},
         "通信中にエラーが発生しました。（-2）\n時間をおいて、もう一度お試しください。",
         "-2"},
        {{.body = "これはJSONではない"},
         "通信中にエラーが発生しました。（-2）\n時間をおいて、もう一度お試しください。",
         "-2"},
        {{.body = "{}", .plain = true},
         "通信中にエラーが発生しました。（-2）\n時間をおいて、もう一度お試しください。",
         "-2"},
        {{.masterVersion = 99}, "新しいデータがあります。\nタイトルに戻って更新してください。", "-3"},
    };
    Game game;
    SystemParameters& system = *GameDataAccessor::instance()->system;
    REQUIRE(Call(game, NewRequest<CreateAccountAPI>()));
    // Without equal versions, rows other than the last could also be reported as outdated data.
    system.version.master_version = game.server.Master().version;
    for (const Row& row : rows) {
        CAPTURE(row.code);
        game.server.api.InjectFault(row.fault);
        std::string code;
        auto info = NewRequest<GetUserInfoAPI>();
        info->SetRequestUserData(GetUserInfoAPI::All);
        ClientAPIManager::instance()->Send(info, {}, [&](const ErrorResponce& error) { code = error.code; });
        auto window = WaitForPopup(game);
        REQUIRE(window);
        CHECK(window->_bodyLabel->text == row.text);
        game.fingers.Click(*window->GetButton1());
        // The callback writes to a variable of this loop pass, so the pass must not end before the
        // callback has run.
        REQUIRE(game.Until([&] { return !code.empty(); }));
        CHECK(code == row.code);
        CHECK(system.style.empty());
        // The old window must be gone before the next row, or WaitForPopup could return it again.
        game.Until([&] { return !window->IsActive(); });
    }
}

TEST_CASE("a small reply that unpacks to an enormous size is refused") {
    Game game;
    // Puts the spaces into an additional field of a valid reply, so the length alone decides the
    // result. Spaces compress very well, which keeps the sent reply small.
    auto answers = [&](size_t length) {
        std::string padding(length, ' ');
        return CallWithRawReply(game, NewRequest<CheckAccessServerAPI>(),
                                R"({"code":"0","more":")" + padding + "\"}");
    };
    // 1 << 20 is 1,048,576 characters and must pass, while 17 << 20 is 17,825,792 and must not.
    // The limit lies somewhere between them.
    CHECK(answers(1 << 20));
    CHECK_FALSE(answers(17 << 20));
    // Checks the reason as well, because a refusal for another cause would also satisfy the line
    // above.
    CHECK(ClientAPIManager::instance()->errorResponce().message.find("unpacks to more than") !=
          std::string::npos);
}
