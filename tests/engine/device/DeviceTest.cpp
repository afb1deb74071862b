#include "engine/device/Phone.h"
#include "engine/device/Vendors.h"
#include "engine/Engine.h"
#include "engine/files/DataFolder.h"

using namespace engine;

TEST_CASE("a paid purchase stays pending over restarts until it is confirmed") {
    auto folder = std::filesystem::temp_directory_path() / "game-store-test";
    std::filesystem::remove_all(folder);
    std::string transaction;
    {
        Engine engine({.dataFolder = folder});
        auto purchase = Store::Purchase("gem_100");
        engine.Step();
        transaction = purchase.Result()->transactionId;
        Steering::Set("store.purchase", Outcome::Cancel);
        purchase = Store::Purchase("gem_200");
        engine.Step();
        CHECK_FALSE(purchase.Result());
    }
    Engine engine({.dataFolder = folder});
    REQUIRE(Store::Pending().size() == 1);
    CHECK(Store::Pending()[0].transactionId == transaction);
    Store::Confirm(transaction);
    CHECK(Store::Pending().empty());
    std::filesystem::remove_all(folder);
}

TEST_CASE("permissions follow the player's answers, and some services never answer") {
    Engine engine;
    auto ask = [&](Outcome outcome) {
        Steering::Set("permission.camera", outcome);
        auto answer = Phone::RequestPermission("camera");
        engine.Step();
        engine.Step();
        return answer;
    };
    CHECK_FALSE(ask(Outcome::NeverAnswer).IsDone());
    CHECK(ask(Outcome::Fail).Result() == Phone::Answer::Denied);
    CHECK(Phone::ShouldExplainPermission("camera"));
    CHECK(ask(Outcome::Cancel).Result() == Phone::Answer::DeniedForever);
    CHECK_FALSE(Phone::ShouldExplainPermission("camera"));
    CHECK(ask(Outcome::Succeed).Result() == Phone::Answer::Granted);
    CHECK(Phone::HasPermission("camera"));
    CHECK_THROWS(Phone::OpenBrowser("file:///etc/passwd"));
}
