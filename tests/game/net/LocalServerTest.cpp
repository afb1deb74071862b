/*
 * Talks to the local server mostly by plain HTTP, without the game's API classes, to check how it
 * treats unusual requests and failures: missing tokens, wrong signatures, oversized bodies,
 * damaged files and a failed write. The expected results are HTTP statuses, the server's account
 * list and its files on disk. Several tests send nearly the same request twice, once refused and
 * once accepted, so that the refusal can only come from the one difference.
 */
#include "engine/files/Cipher.h"
#include "engine/files/DataFolder.h"
#include "engine/http/Http.h"
#include "game/net/api/FriendAPI.h"
#include "tests/support/Player.h"
#include "tests/support/Possessions.h"
#include "tests/support/Replies.h"

using namespace solvane::ClientAPI;

TEST_CASE("any browser can show the local server's pages") {
    Game game;
    for (const char* page : {"/site/help", "/site/news.html", "/site/videos.html", "/site/store/"}) {
        CAPTURE(page);
        auto reply = game.Run(engine::HttpGet(game.server.Url() + page));
        CHECK(reply.status == 200);
        CHECK(reply.headers["content-type"] == "text/html; charset=utf-8");
    }
}

TEST_CASE("the local server simulates faults only for requests with the server's secret token") {
    Game game;
    const std::string token = game.server.Environment().at("TROUBLE_TOKEN");
    // Asks for a fault, then loads an ordinary page below the path in question. The pair holds
    // both statuses, so a refused request must also leave the page working.
    const auto ask = [&](std::vector<std::string> headers) {
        engine::HttpCall call({.url = game.server.Url() + "/trouble",
                               .body = R"({"path": "/site", "status": 503})",
                               .headers = std::move(headers)});
        const int answer = game.Run(call.Reply()).status;
        const int disturbed = game.Run(engine::HttpGet(game.server.Url() + "/site/help")).status;
        return std::pair(answer, disturbed);
    };
    CHECK(ask({}) == std::pair(401, 200));
    // An empty token must be refused like a missing one.
    CHECK(ask({"Authorization: Bearer "}) == std::pair(401, 200));
    // This comes last because it leaves a fault behind, which would spoil the 200 that the other
    // checks expect for the page.
    CHECK(ask({"Authorization: Bearer " + token}) == std::pair(200, 503));
}

TEST_CASE("the local server refuses API calls that aren't signed with its key") {
    Game game;
    // Returns the number of accounts after the attempt. The status of the reply is ignored,
    // because what counts is whether an account came into being.
    const auto accountsAfterCreating = [&](const ApiSettings& settings) {
        const ApiCipher cipher(settings);
        engine::HttpCall call({.url = game.server.Url() + "/api/account/create",
                               .body = cipher.Encrypt("{}"),
                               .headers = {"X-Api-Signature: " + cipher.Sign("{}")}});
        game.Run(call.Reply());
        return game.server.accounts.All().size();
    };
    ApiSettings settings = ApiSettings::Get();
    // Only the signature key differs. The encryption stays correct, so a refusal can't be due to
    // an unreadable body.
    settings.signatureKey = engine::ToBase64(engine::RandomBytes(64));
    CHECK(accountsAfterCreating(settings) == 0);
    // The same call with the real key creates an account, which shows that the request was
    // otherwise complete.
    CHECK(accountsAfterCreating(ApiSettings::Get()) == 1);
}

TEST_CASE("the local server refuses requests of several megabytes, with or without chunked encoding") {
    Game game;
    // The first header has no effect on the transfer and stands for the usual case, in which the
    // length is announced. With chunked encoding, the server learns the size only while it reads.
    for (const char* header : {"X-Plain: 1", "Transfer-Encoding: chunked"}) {
        CAPTURE(header);
        const auto send = [&](size_t size) {
            engine::HttpCall call({.url = game.server.Url() + "/site/help",
                                   .body = std::string(size, 'x'),
                                   .headers = {header, "Content-Type: text/plain"}});
            return game.Run(call.Reply()).result;
        };
        for (int time = 0; time < 3; ++time)
            CHECK(send(600'000) == engine::HttpResult::Success);
        // The server breaks off the connection, so the caller sees no HTTP status. The small
        // request that follows must work again.
        CHECK(send(3'000'000) == engine::HttpResult::ConnectionError);
        CHECK(send(1000) == engine::HttpResult::Success);
    }
}

TEST_CASE("removing a news item doesn't make the badge for unread news appear") {
    Game game;
    // Replaces the news page and then asks whether the badge should appear for player 7.
    const auto publish = [&](const char* news) {
        game.server.SetFile("/site/info/update/index.html", news);
        return game
            .Run(engine::HttpGet(game.server.Url() + "/site/info/?rest_route=/wp/v2/custom/home-new&id=7"))
            .body;
    };
    CHECK(publish("festival\nsale\n") == "{\"new_flg\":1}");
    // Opening the page marks its present items as read for this player, so the next call returns
    // 0.
    game.Run(engine::HttpGet(game.server.Url() + "/site/info/update/?id=7"));
    CHECK(publish("festival\nsale\n") == "{\"new_flg\":0}");
    // The text of the page has changed, but its only item is already known. The server must
    // therefore compare single items, not the page as a whole.
    CHECK(publish("sale\n") == "{\"new_flg\":0}");
    CHECK(publish("sale\nfireworks\n") == "{\"new_flg\":1}");
}

TEST_CASE("the local server can update its tables while it serves files") {
    Game game;
    // 42 days are 3,628,800,000 milliseconds, too many for a 32-bit integer, so the calculation
    // starts with a 64-bit number.
    constexpr int64_t round = 42LL * 24 * 60 * 60 * 1000;
    std::vector<engine::Task<engine::HttpReply>> files;
    for (int i = 0; i < 500; ++i)
        files.push_back(engine::HttpGet(game.server.Url() + "/assets/catalogue.json"));
    // The condition is evaluated again and again while the downloads run. Each time it moves the
    // clock on by a whole round, so the server has reason to publish new tables between the
    // downloads.
    CHECK(game.Until([&] {
        game.server.api.clockOffset += round;
        game.server.PublishIfNewRound();
        return std::ranges::all_of(files, [](const auto& file) { return file.IsDone(); });
    }));
}

TEST_CASE("if one of the local server's files is damaged, the error names the file") {
    Game game;
    for (const char* name : {"accounts.json", "informed.json"}) {
        // The folder is named after the file it will contain, so each damaged file gets a folder
        // of its own.
        const auto folder = engine::DataFolder::Path(name);
        std::filesystem::create_directory(folder);
        engine::WriteFile(folder / name, "[{");
        CHECK_THROWS_WITH(localserver::GameServer(folder, engine::ContentFolder()),
                          doctest::Contains((folder / name).c_str()));
    }
}

TEST_CASE("a request that fails because the server's disk is full changes nothing and can be retried later") {
    Game game;
    UseAllMasterContent();
    NewPlayer(game);
    // Must be read before the second NewPlayer, after which PlayerData describes the other player.
    // The friend request below needs the code of the first.
    const int64_t code = PlayerData().user.friend_code;
    NewPlayer(game);
    const auto file = engine::DataFolder::Path("server/accounts.json"),
               aside = engine::DataFolder::Path("accounts.json");
    const auto known = [&] { return engine::ToJson(game.server.accounts.All()); };
    // Each of these requests changes the accounts in a different way, so each has to be written to
    // disk.
    for (const EndpointPtr& api : std::initializer_list<EndpointPtr>{
             NewRequest<GachaDrawAPI>(RequestGachaDrawData{.gachaId = 1, .count = 10}),
             NewRequest<FriendApplyAPI>(code), NewRequest<GenerateSessionAPI>(),
             NewRequest<CreateAccountAPI>()}) {
        CAPTURE(api->GetRequestPath());
        const std::string before = known(), held = Possessions();
        // The server can't write the accounts while there is a folder in the place of their file.
        std::filesystem::rename(file, aside);
        std::filesystem::create_directory(file);
        // The second try shows that the server doesn't take a failed request for one it has
        // already answered.
        for (int time = 0; time < 2; ++time)
            CHECK_FALSE(CallWithRawReply(game, api, ""));
        // The double parentheses keep CHECK from printing the JSON of all accounts, which is too long for a
        // failure message.
        CHECK((known() == before));
        CHECK(Possessions() == held);
        std::filesystem::remove(file);
        std::filesystem::rename(aside, file);
        // The file moved back is the one from before the failure, and it matches the accounts in
        // memory.
        CHECK((engine::ReadFile(file) == before));

        // The very same request object now succeeds, although it has failed twice.
        CHECK(CallWithRawReply(game, api, ""));
        CHECK((known() != before));
        CHECK((engine::ReadFile(file) == known()));
    }
    const auto& players = game.server.accounts.All();
    // Two players were created above, and the last request added one. Three sendings of it led to
    // only one account, and the checks below show the same for the friend request and the draw.
    REQUIRE(players.size() == 3);
    CHECK(players[0].friends.waiting.size() == 1);
    CHECK(players[1].friends.applied == std::vector{code});
    CHECK(players[1].purchases.draws.size() == 1);
    CHECK(players[1].info.stone.freeStone == 0);
}
