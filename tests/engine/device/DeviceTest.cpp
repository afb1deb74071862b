/*
 * Checks purchases, permissions, advertisements and web pages against a running Engine.
 * ServiceStubs::Set chooses how a named platform service will answer, a call then starts the
 * request, and engine.Step lets the answer arrive, so the outcome has to be set before the steps
 * that deliver it. The purchase tests also look at the list of pending purchases on disk, and the
 * web page test talks to a local HTTPS server.
 */
#include "engine/device/LocalDevice.h"
#include "engine/device/PlatformServices.h"
#include "engine/Engine.h"
#include "engine/files/DataFolder.h"
#include "engine/http/Http.h"
#include "localserver/HttpsServer.h"
#include "tests/support/KeptFolder.h"

using namespace engine;

TEST_CASE("a paid purchase stays pending over restarts until it is confirmed") {
    const KeptFolder folder;
    std::string transaction;
    {
        // This engine ends with the inner scope, before the next one starts on the same folder.
        // The second engine can therefore know the purchase only from what was saved there.
        Engine engine({.dataFolder = folder.path});
        auto purchase = Store::Purchase("gem_100");
        engine.Step();
        transaction = purchase.Result()->transactionId;
        ServiceStubs::Set("store.purchase", Outcome::Cancel);
        purchase = Store::Purchase("gem_200");
        engine.Step();
        // A cancelled purchase finishes without a result and adds nothing to the list, which is
        // why one entry is expected after the restart and not two.
        CHECK_FALSE(purchase.Result());
    }
    Engine engine({.dataFolder = folder.path});
    REQUIRE(Store::Pending().size() == 1);
    CHECK(Store::Pending()[0].transactionId == transaction);
    Store::Confirm(transaction);
    CHECK(Store::Pending().empty());
}

TEST_CASE("the player can't buy anything while the list of purchases can't be saved") {
    Engine engine;
    const std::string list = "store_pending.json", damaged = R"({"pending":[{"productId":"gem_)";
    const auto buy = [&] {
        auto purchase = Store::Purchase("gem_100");
        engine.Step();
        return purchase;
    };
    DataFolder::Write(list, damaged);
    // The store renames a damaged list to NAME.damaged. Make the renaming fail: a symbolic link that points
    // to itself takes the new name.
    const auto aside = DataFolder::Path(list + ".damaged");
    std::filesystem::create_symlink(aside, aside);
    // If the purchase got as far as the service, it would now stay unfinished. A failure after one
    // step thus shows that it was refused before that.
    ServiceStubs::Set("store.purchase", Outcome::NeverAnswer);
    CHECK(Store::Pending().empty());
    CHECK(buy().HasFailed());
    // As the list couldn't be set aside, it must keep its content and not be overwritten by a new
    // one.
    CHECK(DataFolder::Read(list) == damaged);
    // With the link gone the renaming works, and the next call to Pending moves the damaged text
    // to the new name unchanged.
    std::filesystem::remove(aside);
    CHECK(Store::Pending().empty());
    CHECK(ReadFile(aside) == damaged);
    // A folder that isn't empty now occupies the name NAME.writing, and the list can't be saved
    // while it is there.
    DataFolder::CreateFolder(list + ".writing/inside");
    CHECK(buy().HasFailed());
    std::filesystem::remove_all(DataFolder::Path(list + ".writing"));
    ServiceStubs::Set("store.purchase", Outcome::Succeed);
    CHECK(buy().Result());
    CHECK(Store::Pending().size() == 1);

    // A list that merely can't be opened at the moment isn't treated as damaged.
    DataFolder::Rename(list, "away");
    // A folder in place of the list makes reading fail although no content is damaged.
    DataFolder::CreateFolder(list);
    CHECK(Store::Pending().empty());
    DataFolder::Delete(list);
    DataFolder::Rename("away", list);
    // The earlier purchase is back, so the failed reading wasn't remembered as an empty list.
    CHECK(Store::Pending().size() == 1);
}

TEST_CASE("a permission request waits until the player answers, and returns the answer") {
    Engine engine;
    // Sets the outcome, asks, and gives the answer two steps to arrive. The stub's outcomes stand
    // for the player's choices: Fail is a refusal that may be asked again, Cancel a permanent one.
    auto ask = [&](Outcome outcome) {
        ServiceStubs::Set("permission.camera", outcome);
        auto answer = LocalDevice::RequestPermission("camera");
        engine.Step();
        engine.Step();
        return answer;
    };
    CHECK_FALSE(ask(Outcome::NeverAnswer).IsDone());
    CHECK(ask(Outcome::Fail).Result() == LocalDevice::Answer::Denied);
    // An explanation is worth showing after a plain refusal, but not after a permanent one, as the
    // check after Cancel shows.
    CHECK(LocalDevice::ShouldExplainPermission("camera"));
    CHECK(ask(Outcome::Cancel).Result() == LocalDevice::Answer::DeniedForever);
    CHECK_FALSE(LocalDevice::ShouldExplainPermission("camera"));
    CHECK(ask(Outcome::Succeed).Result() == LocalDevice::Answer::Granted);
    CHECK(LocalDevice::HasPermission("camera"));
    // OpenBrowser throws for a URL that names a local file.
    CHECK_THROWS(LocalDevice::OpenBrowser("file:///etc/passwd"));
}

TEST_CASE("an advertisement that doesn't load within the time limit fails and is never ready") {
    for (auto [outcome, ready] : {std::pair(Outcome::Succeed, true), {Outcome::NeverAnswer, false}}) {
        Engine engine;
        ServiceStubs::Set("ad.load", outcome);
        RewardedAd ad;
        Task<> load = ad.Load("unit", 5);
        // After four of the five seconds a load that succeeds is done, and one that gets no answer
        // is still waiting.
        for (int second = 0; second < 4; ++second)
            engine.Step(1);
        CHECK(load.IsDone() == ready);
        // These two steps bring the time to six seconds, past the limit of five, so the unanswered
        // load must have failed.
        engine.Step(1);
        engine.Step(1);
        CHECK(load.HasFailed() == !ready);
        // An answer after the time limit must not change whether the advertisement is ready.
        ServiceStubs::Set("ad.load", Outcome::Succeed);
        engine.Step();
        engine.Step();
        CHECK(ad.IsReady() == ready);
    }
}

TEST_CASE("the game sends its own HTTP headers when opening a web page") {
    Engine engine;
    localserver::HttpsServer server(
        DataFolder::Path("server"), [](const localserver::ServerRequest& request) {
            // Looks names up in lower case, although the view sets "X-Game", and returns "none"
            // for a header that wasn't sent.
            auto header = [&](const char* name) {
                auto found = request.headers.find(name);
                return found == request.headers.end() ? "none" : found->second;
            };
            return localserver::ServerReply{.body = fmt::format("<p>{}</p><p>{}</p><script>tellGame(\"a\");"
                                                                "tellGame(\"b c\")</script>",
                                                                header("x-game"), header("authorization"))};
        });
    TrustCertificate(server.Certificate());
    WebView view;
    auto text = [&] {
        view.Open(server.Url() + "/page");
        // REQUIRE ends the test if the page never finishes, so that no text of a half-loaded page
        // is compared.
        REQUIRE(engine.StepUntil([&] { return view.Status() == WebView::PageStatus::Finished; }));
        return view.Text();
    };
    CHECK(text() == "none\nnone\n");
    CHECK(view.Messages() == std::vector<std::string>{"a", "b c"});
    view.headers["X-Game"] = "1";
    view.SetBasicAuthentication("user", "pass");
    // The second line is "Basic " and the Base64 form of "user:pass".
    CHECK(text() == "1\nBasic dXNlcjpwYXNz\n");
    // Clearing the headers also removes the authentication, so SetBasicAuthentication must keep
    // its value among them.
    view.headers.clear();
    CHECK(text() == "none\nnone\n");
}
