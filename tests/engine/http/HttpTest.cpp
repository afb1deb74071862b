/*
 * Sends requests through the engine's HTTP client to an HTTPS server in the same process, whose
 * replies come from Serve. Each path in Serve stands for one situation, such as a delay, a cut
 * connection or a redirect. A request progresses while the engine steps, so the tests step until
 * the reply is done or for a fixed number of frames. The server's certificate must be trusted
 * before a request can succeed.
 */
#include "engine/http/Http.h"
#include "engine/Engine.h"
#include "engine/files/DataFolder.h"
#include "localserver/HttpsServer.h"
#include "tests/support/LoggedErrors.h"

#include <arpa/inet.h>
#include <sys/resource.h>
#include <unistd.h>

using namespace engine;
using namespace localserver;

namespace {

ServerReply Serve(const ServerRequest& request) {
    // Returns the body and a request header joined together, which shows that both arrived. The
    // spaces around the 1 test that the client trims header values.
    if (request.path == "/echo")
        return {.body = request.body + request.headers.at("x-test"), .headers = {{"X-Back", " 1 "}}};
    if (request.path == "/slow") return {.body = "late", .delaySeconds = 0.5};
    // Promises 100000 bytes and breaks off after 50000.
    if (request.path == "/cut") return {.body = std::string(100000, 'x'), .cutAfter = 50000};
    if (request.path == "/big") return {.body = std::string(500000, 'x')};
    // X-Old belongs to the redirect alone and must not turn up in the final reply.
    if (request.path == "/moved") return {.status = 302, .headers = {{"Location", "/big"}, {"X-Old", "1"}}};
    return {.status = 404, .body = "nothing here"};
}

// Takes the digits after the last colon, since the scheme has a colon too: a URL that ends in
// ":8443" gives 8443.
int PortOf(const HttpsServer& server) { return std::stoi(server.Url().substr(server.Url().rfind(':') + 1)); }

}

TEST_CASE("HTTP replies, refusals, timeouts, broken connections and aborts are returned as results") {
    Engine engine;
    HttpsServer server(DataFolder::Path("server"), &Serve);
    // Steps the engine until the reply is done. Failures are read from the result's `result` field
    // and aren't thrown.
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
    // Names of reply headers are stored in lower case, whatever the server sent.
    CHECK(reply.headers.at("x-back") == "1");

    CHECK(get("/big").body.size() == 500000);
    CHECK(get("/moved").body.size() == 500000);
    CHECK_FALSE(get("/moved").headers.contains("x-old"));
    // A 404 counts as ProtocolError, but its body is still available.
    CHECK(get("/nowhere").result == HttpResult::ProtocolError);
    CHECK(get("/nowhere").body == "nothing here");
    // The limit of 0.1 seconds runs out well before the server's delay of 0.5.
    CHECK(get("/slow", 0.1).result == HttpResult::TimedOut);
    CHECK(get("/cut").result == HttpResult::ConnectionError);
    Task<HttpReply> refused = HttpGet("https://localhost:1/");
    REQUIRE(engine.StepUntil([&] { return refused.IsDone(); }));
    CHECK(refused.Result().result == HttpResult::ConnectionError);

    HttpCall slow({.url = server.Url() + "/slow"});
    // Let the request begin, so that Abort meets one that is under way. The reply still has to
    // finish, with Aborted as its result.
    engine.Step();
    slow.Abort();
    REQUIRE(engine.StepUntil([&] { return slow.Reply().IsDone(); }));
    CHECK(slow.Reply().Result().result == HttpResult::Aborted);
}

TEST_CASE("a reply that takes half a second is received within 60 frames") {
    Engine engine;
    HttpsServer server(DataFolder::Path("server"), &Serve);
    TrustCertificate(server.Certificate());
    // Both calls wait at the same time, one without a body and one with an empty body.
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
        // The URL is a parameter and not a capture: a coroutine keeps its parameters, but the
        // lambda object is gone after this statement, while the coroutine is still waiting.
        [](std::string url) -> Task<> {
            co_await HttpGet(url);
            throw Error("never");
        }(server.Url() + "/slow")
                                   .Forget();
        // The request starts here, and the end of the loop body destroys the server and then the
        // engine while it is unfinished. If the coroutine went on after co_await, its Error would
        // be logged.
        engine.Step();
    }
    CHECK(errors.texts.empty());
}

TEST_CASE("two servers that ask for the same port get different ones") {
    Engine engine;
    const HttpsServer first(DataFolder::Path("server"), &Serve);
    const HttpsServer second(DataFolder::Path("server"), &Serve, PortOf(first));
    CHECK(PortOf(second) != PortOf(first));
}

TEST_CASE("the server closes a connection that it can't watch because too many connections are open") {
    Engine engine;
    const HttpsServer server(DataFolder::Path("server"), &Serve);
    // Let the server serve a connection first: the sanitizer needs free file descriptors to check an object
    // of a class that it hasn't seen yet.
    TrustCertificate(server.Certificate());
    const Task<HttpReply> reply = HttpGet(server.Url() + "/big");
    REQUIRE(engine.StepUntil([&] { return reply.IsDone(); }));

    // Create the client's socket before the descriptors run out. Connecting it needs no further
    // one.
    const int client = socket(AF_INET, SOCK_STREAM, 0);
    // The time limit keeps recv from waiting forever if the server leaves the connection open.
    const timeval patience = {.tv_sec = 2, .tv_usec = 0};
    setsockopt(client, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    // Use up this process's file descriptors except one. The server needs two for a connection.
    rlimit usual;
    getrlimit(RLIMIT_NOFILE, &usual);
    // The limit applies to descriptor numbers, so a few above the client's remain for the loop to
    // fill.
    const rlimit few = {.rlim_cur = rlim_t(client) + 10, .rlim_max = usual.rlim_max};
    setrlimit(RLIMIT_NOFILE, &few);
    std::vector<int> taken;
    // dup takes the lowest free number and returns -1 when none is left.
    for (int copy; (copy = dup(client)) >= 0;)
        taken.push_back(copy);
    // The server can accept the connection with this one, but lacks the second that it needs to
    // watch it.
    close(taken.back());
    taken.pop_back();
    sockaddr_in address = {};
    address.sin_family = AF_INET;
    address.sin_port = htons(uint16_t(PortOf(server)));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    const int connected = connect(client, reinterpret_cast<sockaddr*>(&address), sizeof address);
    char byte;
    const ssize_t received = recv(client, &byte, 1, 0);
    // Give everything back before the checks. Their results are kept in `connected` and `received`
    // until then.
    for (const int copy : taken)
        close(copy);
    close(client);
    setrlimit(RLIMIT_NOFILE, &usual);
    CHECK(connected == 0);
    // 0 means that the server has closed the connection, and -1 that it was still open after two seconds.
    CHECK(received == 0);
}
