#include "engine/http/Http.h"
#include "tests/support/Game.h"

TEST_CASE("any browser shows the local server's pages") {
    Game game;
    for (const char* page : {"/site/help", "/site/news.html", "/site/videos.html", "/site/store/"}) {
        CAPTURE(page);
        auto reply = game.Run(engine::HttpGet(game.server.Url() + page));
        CHECK(reply.status == 200);
        CHECK(reply.headers["content-type"] == "text/html; charset=utf-8");
    }
}

TEST_CASE("something that has only gone is no news") {
    Game game;
    const auto publish = [&](const char* news) {
        game.server.SetFile("/site/info/update/index.html", news);
        return game
            .Run(engine::HttpGet(game.server.Url() + "/site/info/?rest_route=/wp/v2/custom/home-new&id=7"))
            .body;
    };
    CHECK(publish("festival\nsale\n") == "{\"new_flg\":1}");
    game.Run(engine::HttpGet(game.server.Url() + "/site/info/update/?id=7"));
    CHECK(publish("festival\nsale\n") == "{\"new_flg\":0}");
    CHECK(publish("sale\n") == "{\"new_flg\":0}");
    CHECK(publish("sale\nfireworks\n") == "{\"new_flg\":1}");
}

TEST_CASE("new tables come while files are fetched") {
    Game game;
    constexpr int64_t round = 42LL * 24 * 60 * 60 * 1000;
    std::vector<engine::Task<engine::HttpReply>> files;
    for (int i = 0; i < 500; ++i)
        files.push_back(engine::HttpGet(game.server.Url() + "/assets/catalogue.json"));
    CHECK(game.Until([&] {
        game.server.api.ahead += round;
        game.server.KeepUp();
        return std::ranges::all_of(files, [](const auto& file) { return file.IsDone(); });
    }));
}
