#include "engine/scene/Scene.h"
#include "game/data/GameDataAccessor.h"
#include "game/net/api/SystemAPI.h"
#include "game/net/api/UserInfoAPI.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;

TEST_CASE("an account is created, gets its starting data, and is found again by its device") {
    Game game;
    SystemParameters& system = *GameDataAccessor::instance()->system;
    REQUIRE(Call(game, std::make_shared<CreateAccountAPI>()));
    CHECK(system.IsActiveAccount());
    std::string firstSession = system.web.session_token;
    auto start = std::make_shared<CreateInitUserDataAPI>();
    start->SetRequestParam(1);
    REQUIRE(Call(game, start));
    REQUIRE(Call(game, std::make_shared<GenerateSessionAPI>()));
    CHECK(system.user.init_type == 1);
    CHECK(system.web.session_token != firstSession);

    system.version.master_version = game.server.Master().version;
    auto info = std::make_shared<GetUserInfoAPI>();
    info->SetRequestUserData(GetUserInfoAPI::Stone | GetUserInfoAPI::UserData);
    REQUIRE(Call(game, info));
    CHECK(system.free_stone == 3000);
    CHECK(system.user.comment == "よろしくお願いします。");
    CHECK(system.user.title_id == 17000101);
    // Nobody asked for it.
    CHECK(system.currency == 0);
}

TEST_CASE("a wrong signature is refused, and an unknown session ends in a pop-up and the caller's callback") {
    Game game;
    std::string error;
    SystemParameters& system = *GameDataAccessor::instance()->system;
    system.web.session_token = "nobody's";
    bool told = false;
    ClientAPIManager::instance()->Request(std::make_shared<CreateInitUserDataAPI>(), {},
                                          [&](const ErrorResponce& refused) {
                                              error = refused.code;
                                              told = true;
                                          });
    auto window = ShownWindow(game);
    REQUIRE(window);
    CHECK(window->_titleLabel->text == "通信エラー");
    CHECK_FALSE(told);
    game.fingers.Click(*window->GetButton1());
    REQUIRE(game.Until([&] { return told; }));
    CHECK(error == "908");
}

TEST_CASE("a reply that breaks off is asked for again with the same key; one answer serves all that wait") {
    Game game;
    game.server.api.Make({.path = "/account", .times = 2, .cut = 10});
    int done = 0;
    for (int i = 0; i < 2; ++i)
        ClientAPIManager::instance()->Request(std::make_shared<CreateAccountAPI>(),
                                              [&](const ResCreateAccount&) { ++done; });
    auto window = ShownWindow(game);
    REQUIRE(window);
    game.Until([] { return !ClientAPIManager::instance()->isRequestExist(); });
    // On the title there is nothing to go back to.
    CHECK_FALSE(window->GetButton1()->object().ActiveSelf());
    game.fingers.Click(*window->GetButton2());
    REQUIRE(game.Until([&] { return done == 2; }));
    std::map<std::string, int> keys;
    for (auto& [path, key] : game.server.api.Calls())
        if (path == "/account/create") ++keys[key];
    CHECK(keys.size() == 2);
    for (auto& [key, count] : keys)
        CHECK(count == 2);
}

TEST_CASE("what the server answers with instead of a reply") {
    struct Row {
        localserver::Trouble trouble;
        std::string text;
        std::string code;
    };
    const Row rows[] = {
        {{.code = "100", .message = "6時まで休みます"}, "6時まで休みます", "100"},
        {{.status = 503},
         "通信中にエラーが発生しました。\n通信環境をご確認のうえ、もう一度お試しください。",
         "-503"},
        {{.body = "これはJSONではない"},
         "通信中にエラーが発生しました。\n通信環境をご確認のうえ、もう一度お試しください。",
         "-2"},
        {{.body = "{}", .plain = true},
         "通信中にエラーが発生しました。\n通信環境をご確認のうえ、もう一度お試しください。",
         "-2"},
        {{.masterVersion = 99}, "新しいデータがあります。\nタイトルに戻って更新してください。", "-1"},
    };
    Game game;
    SystemParameters& system = *GameDataAccessor::instance()->system;
    REQUIRE(Call(game, std::make_shared<CreateAccountAPI>()));
    system.version.master_version = game.server.Master().version;
    for (const Row& row : rows) {
        CAPTURE(row.code);
        game.server.api.Make(row.trouble);
        std::string code;
        auto info = std::make_shared<GetUserInfoAPI>();
        info->SetRequestUserData(GetUserInfoAPI::All);
        ClientAPIManager::instance()->Request(info, {},
                                              [&](const ErrorResponce& error) { code = error.code; });
        auto window = ShownWindow(game);
        REQUIRE(window);
        CHECK(window->_bodyLabel->text == row.text);
        game.fingers.Click(*window->GetButton1());
        REQUIRE(game.Until([&] { return !code.empty(); }));
        CHECK(code == row.code);
        CHECK(system.style.empty());
        game.Until([&] { return !window->IsActive(); });
    }
}
