#include "engine/http/Http.h"
#include "engine/Engine.h"
#include "engine/files/DataFolder.h"
#include "localserver/HttpsServer.h"
#include "tests/support/LoggedErrors.h"

using namespace engine;
using namespace localserver;

namespace {

ServerReply Serve(const ServerRequest& request) {
    if (request.path == "/echo")
        return {.body = request.body + request.headers.at("x-test"), .headers = {{"X-Back", " 1 "}}};
    if (request.path == "/slow") return {.body = "late", .delaySeconds = 0.5};
    if (request.path == "/cut") return {.body = std::string(100000, 'x'), .cutAfter = 50000};
    if (request.path == "/big") return {.body = std::string(500000, 'x')};
    if (request.path == "/moved") return {.status = 302, .headers = {{"Location", "/big"}, {"X-Old", "1"}}};
    return {.status = 404, .body = "nothing here"};
}

}

TEST_CASE("HTTP replies, refusals, timeouts, broken connections and aborts are returned as results") {
    Engine engine;
    HttpsServer server(DataFolder::Path("server"), &Serve);
    auto get = [&](std::string path, double timeout = 0) {
        Task<HttpReply> reply = HttpGet(server.Url() + path, timeout);
        REQUIRE(engine.StepUntil([&] { return reply.IsDone(); }));
        return reply.Result();
    };
    // The server's certificate is not trusted yet.
    CHECK(get("/big").result == HttpResult::ConnectionError);
    TrustCertificate(server.Certificate());

    HttpCall echo({.url = server.Url() + "/echo", .body = "body ", .headers = {"X-Test: header"}});
    REQUIRE(engine.StepUntil([&] { return echo.Reply().IsDone(); }));
    HttpReply reply = echo.Reply().Result();
    CHECK(reply.result == HttpResult::Success);
    CHECK(reply.body == "body header");
    CHECK(reply.headers.at("x-back") == "1");

    CHECK(get("/big").body.size() == 500000);
    CHECK(get("/moved").body.size() == 500000);
    CHECK_FALSE(get("/moved").headers.contains("x-old"));
    CHECK(get("/nowhere").result == HttpResult::ProtocolError);
    CHECK(get("/nowhere").body == "nothing here");
    CHECK(get("/slow", 0.1).result == HttpResult::TimedOut);
    CHECK(get("/cut").result == HttpResult::ConnectionError);
    Task<HttpReply> refused = HttpGet("https://localhost:1/");
    REQUIRE(engine.StepUntil([&] { return refused.IsDone(); }));
    CHECK(refused.Result().result == HttpResult::ConnectionError);

    HttpCall slow({.url = server.Url() + "/slow"});
    engine.Step();
    slow.Abort();
    REQUIRE(engine.StepUntil([&] { return slow.Reply().IsDone(); }));
    CHECK(slow.Reply().Result().result == HttpResult::Aborted);
}

TEST_CASE("a reply that takes half a second is received within 60 frames") {
    Engine engine;
    HttpsServer server(DataFolder::Path("server"), &Serve);
    TrustCertificate(server.Certificate());
    const HttpCall fetched({.url = server.Url() + "/slow"}),
        posted({.url = server.Url() + "/slow", .body = ""});
    for (int frame = 0; frame < 60; ++frame)
        engine.Step();
    CHECK(fetched.Reply().IsDone());
    CHECK(posted.Reply().IsDone());
}

TEST_CASE("the end of an engine run cancels unfinished HTTP requests without an error") {
    LoggedErrors errors;
    for (int run = 0; run < 3; ++run) {
        Engine engine;
        HttpsServer server(DataFolder::Path("server"), &Serve);
        TrustCertificate(server.Certificate());
        [](std::string url) -> Task<> {
            co_await HttpGet(url);
            throw Error("never");
        }(server.Url() + "/slow")
                                   .Forget();
        engine.Step();
    }
    CHECK(errors.texts.empty());
}

TEST_CASE("two servers that ask for the same port get different ones") {
    Engine engine;
    const auto port = [](const HttpsServer& server) {
        return std::stoi(server.Url().substr(server.Url().rfind(':') + 1));
    };
    const HttpsServer first(DataFolder::Path("server"), &Serve);
    const HttpsServer second(DataFolder::Path("server"), &Serve, port(first));
    CHECK(port(second) != port(first));
}
