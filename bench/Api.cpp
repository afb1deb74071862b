// The headers of tests/support need doctest.
#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include "engine/files/DataFolder.h"
#include "game/net/api/APIUtility.h"
#include "tests/support/CaptureRequest.h"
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
    explicit EchoAPI(int size) : ClientAPIBase("/bench/echo", {.checksMasterVersion = false}) {
        SetRequestParam().size = size;
    }
};

size_t Collect(char* bytes, size_t size, size_t count, void* context) {
    static_cast<std::string*>(context)->append(bytes, size * count);
    return size * count;
}

struct ApiGame : Game {
    explicit ApiGame(int size) {
        NewPlayer(*this);
        server.api.AddHandler<RequestEcho, ResponseEcho>(
            "/bench/echo", [](const RequestEcho& request, ResponseEcho& reply, const std::string&) {
                for (int i = 0; i < request.size; ++i)
                    reply.equipList.push_back({.equipInsId = 1'000'000 + i * 7919, .equipId = 1000 + i % 97});
            });
        Call(*this, NewRequest<EchoAPI>(size));
    }
};

// Sends the same request again and again over one connection, without the game's own code.
class BareClient {
public:
    BareClient(const localserver::ServerRequest& request, const std::string& server,
               const std::string& certificate)
        : body_(request.body) {
        for (auto& [name, value] : request.headers)
            if (name != "host" && name != "content-length")
                headers_ = curl_slist_append(headers_, (name + ": " + value).c_str());
        headers_ = curl_slist_append(headers_, "Expect:");
        curl_easy_setopt(curl_, CURLOPT_URL, (server + request.path).c_str());
        curl_easy_setopt(curl_, CURLOPT_CAINFO, certificate.c_str());
        curl_easy_setopt(curl_, CURLOPT_HTTPHEADER, headers_);
        curl_easy_setopt(curl_, CURLOPT_TCP_NODELAY, 1L);
        curl_easy_setopt(curl_, CURLOPT_POSTFIELDS, body_.data());
        curl_easy_setopt(curl_, CURLOPT_POSTFIELDSIZE, long(body_.size()));
        curl_easy_setopt(curl_, CURLOPT_WRITEFUNCTION, &Collect);
        curl_easy_setopt(curl_, CURLOPT_WRITEDATA, &reply_);
    }
    ~BareClient() {
        curl_slist_free_all(headers_);
        curl_easy_cleanup(curl_);
    }
    bool Post() {
        reply_.clear();
        long status = 0;
        curl_easy_perform(curl_);
        curl_easy_getinfo(curl_, CURLINFO_RESPONSE_CODE, &status);
        return status == 200;
    }

private:
    CURL* curl_ = curl_easy_init();
    curl_slist* headers_ = nullptr;
    std::string body_, reply_;
};

class Stopwatch {
public:
    void Start() { begin_ = Clock::now(); }
    void Stop() { times_.push_back(std::chrono::duration<double>(Clock::now() - begin_).count()); }
    double Last() const { return times_.back(); }
    // The median, as other programs on this machine would distort a mean.
    double Median() {
        auto middle = times_.begin() + ptrdiff_t(times_.size() / 2);
        std::ranges::nth_element(times_, middle);
        return *middle;
    }

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point begin_;
    std::vector<double> times_;
};

}

// Measures a request from the call to the callback, including its encryption, its signature and the
// conversion of records. For comparison, two clients without the game's code send the same bytes: `served` to
// the same server, and `wire` to a server that returns a prepared reply.
static void ApiRoundTrip(benchmark::State& state) {
    int size = int(state.range(0));
    ApiGame game(size);
    localserver::ServerRequest request = CaptureRequest(game, [&] { return NewRequest<EchoAPI>(size); });
    localserver::ServerReply ready = game.server.api.Answer(request, "/bench/echo");
    localserver::HttpsServer wireServer(DataFolder::Path("server"),
                                        [&](const localserver::ServerRequest&) { return ready; });
    BareClient served(request, game.server.Url(), game.server.Certificate());
    BareClient wire(request, wireServer.Url(), wireServer.Certificate());
    Stopwatch gameTime, servedTime, wireTime;
    for (auto _ : state) {
        bool answered = false;
        gameTime.Start();
        ClientAPIManager::instance()->Request(std::make_shared<EchoAPI>(size), [&](const ResponseEcho&) {
            // Stop here, so that the rest of the frame doesn't count.
            gameTime.Stop();
            answered = true;
        });
        if (!game.Until([&] { return answered; })) state.SkipWithError("the server did not answer the game");
        state.SetIterationTime(gameTime.Last());
        for (auto [client, time] : {std::pair(&served, &servedTime), std::pair(&wire, &wireTime)}) {
            time->Start();
            if (!client->Post()) state.SkipWithError("the server did not answer the bare client");
            time->Stop();
        }
    }
    state.counters["bytes"] = double(ready.body.size());
    state.counters["game_us"] = gameTime.Median() * 1e6;
    state.counters["per_served"] = gameTime.Median() / servedTime.Median();
    state.counters["per_wire"] = gameTime.Median() / wireTime.Median();
}
// The argument is the number of pieces of equipment in the reply. The replies are 0.2, 20 and 500 kB long.
BENCHMARK(ApiRoundTrip)->Arg(0)->Arg(137)->Arg(3460)->UseManualTime()->Unit(benchmark::kMicrosecond);

// Measures a frame of the same game without a request, for comparison with ApiRoundTrip.
static void TitleFrame(benchmark::State& state) {
    ApiGame game(0);
    for (auto _ : state)
        game.engine.Step();
}
BENCHMARK(TitleFrame)->Unit(benchmark::kMicrosecond);
