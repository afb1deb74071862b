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
