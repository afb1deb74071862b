// What the tests' helpers need.
#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include "engine/files/DataFolder.h"
#include "game/net/api/APIUtility.h"
#include "tests/support/Player.h"

#include <benchmark/benchmark.h>
#include <curl/curl.h>

using namespace solvane::ClientAPI;

namespace {

struct RequestEcho : ApiRequestStructBase {
    int size = 0;
    DERIVED_FIELDS(RequestEcho, ApiRequestStructBase, size)
};
struct ResponseEcho : ApiResponseStructBase {
    std::vector<UserInfo::EquipData> equipList;
    DERIVED_FIELDS(ResponseEcho, ApiResponseStructBase, equipList)
};
struct EchoAPI : ClientAPIBase<RequestEcho, ResponseEcho> {
    explicit EchoAPI(int size) : ClientAPIBase("/bench/echo", {.masterGate = false}) {
        SetRequestParam().size = size;
    }
};

size_t Collect(char* bytes, size_t size, size_t count, void* context) {
    static_cast<std::string*>(context)->append(bytes, size * count);
    return size * count;
}

struct ApiGame : Game {
    explicit ApiGame(int size) {
        SignIn(*this);
        server.api.On<RequestEcho, ResponseEcho>(
            "/bench/echo", [](const RequestEcho& request, ResponseEcho& reply, const std::string&) {
                for (int i = 0; i < request.size; ++i)
                    reply.equipList.push_back({.equipInsId = 1'000'000 + i * 7919, .equipId = 1000 + i % 97});
            });
        Call(*this, std::make_shared<EchoAPI>(size));
    }
};

}

// A request with its cipher, signature and records, from the call to the callback.
static void ApiRoundTrip(benchmark::State& state) {
    ApiGame game(int(state.range(0)));
    using Clock = std::chrono::steady_clock;
    for (auto _ : state) {
        std::optional<Clock::time_point> answered;
        Clock::time_point begin = Clock::now();
        ClientAPIManager::instance()->Request(std::make_shared<EchoAPI>(int(state.range(0))),
                                              [&](const ResponseEcho&) { answered = Clock::now(); });
        if (!game.Until([&] { return answered.has_value(); })) state.SkipWithError("no answer");
        // Without the rest of the frame.
        state.SetIterationTime(std::chrono::duration<double>(*answered - begin).count());
    }
}
BENCHMARK(ApiRoundTrip)->Arg(0)->Arg(100)->Arg(2500)->UseManualTime()->Unit(benchmark::kMicrosecond);

// What the game sends for that call.
static localserver::ServerRequest Overhear(ApiGame& game, int size) {
    std::optional<localserver::ServerRequest> heard;
    localserver::HttpsServer listener(DataFolder::Path("server"),
                                      [&](const localserver::ServerRequest& request) {
                                          if (!heard) heard = request;
                                          return localserver::ServerReply{.status = 400, .body = "{}"};
                                      });
    std::string host = ApiSettings::Get().host;
    ApiSettings::SetHost(listener.Url().substr(8) + "/api");
    ClientAPIManager::instance()->Request(std::make_shared<EchoAPI>(size), [](const ResponseEcho&) {});
    game.Until([&] { return heard.has_value(); });
    ApiSettings::SetHost(host);
    return *heard;
}

// The same bytes through a bare client on a kept connection.
static void BareRoundTrip(benchmark::State& state) {
    ApiGame game(int(state.range(0)));
    localserver::ServerRequest request = Overhear(game, int(state.range(0)));
    CURL* curl = curl_easy_init();
    curl_slist* headers = curl_slist_append(nullptr, "Expect:");
    for (auto& [name, value] : request.headers)
        if (name != "host" && name != "content-length")
            headers = curl_slist_append(headers, (name + ": " + value).c_str());
    std::string reply;
    curl_easy_setopt(curl, CURLOPT_URL, (game.server.Url() + "/api/bench/echo").c_str());
    curl_easy_setopt(curl, CURLOPT_CAINFO, game.server.Certificate().c_str());
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers);
    curl_easy_setopt(curl, CURLOPT_TCP_NODELAY, 1L);
    curl_easy_setopt(curl, CURLOPT_POSTFIELDS, request.body.data());
    curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE, long(request.body.size()));
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &Collect);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &reply);
    for (auto _ : state) {
        reply.clear();
        long status = 0;
        curl_easy_perform(curl);
        curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
        if (status != 200) state.SkipWithError("no answer");
    }
    state.counters["bytes"] = double(reply.size());
    curl_slist_free_all(headers);
    curl_easy_cleanup(curl);
}
BENCHMARK(BareRoundTrip)->Arg(0)->Arg(100)->Arg(2500)->UseRealTime()->Unit(benchmark::kMicrosecond);

// What the frame around it costs.
static void TitleFrame(benchmark::State& state) {
    ApiGame game(0);
    for (auto _ : state)
        game.engine.Step();
}
BENCHMARK(TitleFrame)->Unit(benchmark::kMicrosecond);
