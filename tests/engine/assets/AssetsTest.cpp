#include "engine/assets/Assets.h"
#include "engine/Engine.h"
#include "engine/files/DataFolder.h"
#include "engine/http/Http.h"
#include "localserver/AssetFiles.h"
#include "localserver/HttpsServer.h"
#include "tests/support/LoggedErrors.h"

using namespace engine;

namespace {

struct Tuning {
    int speed = 3;
    FIELDS(Tuning, speed)
};

struct Door : Behaviour {};

const AuthoredTemplate doorTemplate("Test/Door", [](SceneObject& root) { root.Add<Door>(); });
const AuthoredScene hallScene("Test/Hall", [](Scene& scene) { scene.Add("Hall").Add<Door>(); });

// A content folder of its own, and a server that publishes it.
struct Published {
    std::filesystem::path content = DataFolder::Path("content");
    std::map<std::string, std::string> files;
    bool damaged = false;
    localserver::HttpsServer server{DataFolder::Path("server"),
                                    [this](const localserver::ServerRequest& request) {
                                        auto file = files.find(request.path.substr(1));
                                        if (file == files.end())
                                            return localserver::ServerReply{.status = 404};
                                        localserver::ServerReply reply{.body = file->second};
                                        if (damaged) reply.body += "x";
                                        return reply;
                                    }};
    Published() {
        std::filesystem::create_directories(content / "data");
        Publish(7);
        TrustCertificate(server.Certificate());
        Catalogue::SetAddress(server.Url() + "/");
    }
    void Publish(int speed) {
        WriteFile(content / "data/tuning.json", ToJson(Tuning{speed}));
        WriteFile(content / "bundles.json",
                  R"([{"name": "data", "keys": ["data/"], "labels": ["Download"]}])");
        files = localserver::PublishAssets(content);
    }
};

}

TEST_CASE("what can't be loaded is named, and the loop goes on") {
    Engine engine;
    auto missing = LoadAsset<Tuning>("data/nothing");
    auto scene = LoadScene("Test/Nowhere");
    auto door = LoadAsset<Template>("Test/Door");
    engine.Step();
    CHECK_THROWS_WITH(missing.Result(), "there is no asset data/nothing");
    CHECK(missing.Status() == LoadStatus::Failed);
    CHECK_THROWS_WITH(scene.Opened().Result(), "there is no scene Test/Nowhere");
    CHECK(door.Status() == LoadStatus::Succeeded);
    CHECK_THROWS_WITH(door.Result()->Prototype().Need<Scene>(), "Door has no Scene");
}

TEST_CASE("a scene that is unloaded while it loads never opens") {
    Engine engine;
    LoggedErrors errors;
    auto first = LoadScene("Test/Hall"), second = LoadScene("Test/Hall");
    Task<> unloaded = first.Unload();
    engine.Step();
    CHECK(first.Opened().HasFailed());
    CHECK(unloaded.IsDone());
    CHECK(Scene::All().size() == 1);
    unloaded = second.Unload();
    engine.Step();
    engine.Step();
    CHECK(unloaded.IsDone());
    CHECK(Scene::All().empty());
    CHECK(errors.texts.empty());
}

TEST_CASE("a slot shows only what was asked for last") {
    Engine engine;
    Latest<Template> slot;
    auto early = slot.Load("Test/Door"), late = slot.Load("Test/Door");
    engine.Step();
    CHECK_FALSE(early.Result());
    CHECK(late.Result());
}

TEST_CASE("bundles are fetched, checked, kept, updated and read") {
    Engine engine;
    Published published;
    auto run = [&](auto task) {
        REQUIRE(engine.StepUntil([&] { return task.IsDone(); }));
        return task.Result();
    };
    auto names = run(Catalogue::CheckForUpdates());
    CHECK(names.size() == 1);
    run(Catalogue::Update(names));
    CHECK(run(Catalogue::CheckForUpdates()).empty());
    auto bundles = Catalogue::BundlesOf(*Catalogue::Locate("Download").at(0));
    REQUIRE(bundles.size() == 1);

    published.damaged = true;
    auto broken = Catalogue::Download(bundles);
    run(broken->done);
    CHECK(broken->error == "bundle data arrived damaged");
    CHECK_FALSE(Catalogue::IsCached(bundles[0]->name, bundles[0]->hash));

    // Where the cache should be stands a file.
    published.damaged = false;
    DataFolder::Write("bundles", "");
    auto full = Catalogue::Download(bundles);
    run(full->done);
    CHECK(full->error == "Unable to write data");
    DataFolder::Delete("bundles");

    auto good = Catalogue::Download(bundles);
    run(good->done);
    CHECK(good->Succeeded());
    CHECK(good->Percent() == 1);
    CHECK(run(LoadAsset<Tuning>("data/tuning").Loaded())->speed == 7);

    std::string old = bundles[0]->hash;
    published.Publish(8);
    run(Catalogue::Update(run(Catalogue::CheckForUpdates())));
    CHECK_FALSE(Catalogue::IsCached("data", old));
    run(Catalogue::Download(Catalogue::BundlesOf(*Catalogue::Locate("Download").at(0)))->done);
    CHECK(run(LoadAsset<Tuning>("data/tuning").Loaded())->speed == 8);
}
