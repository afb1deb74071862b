/*
 * Loads assets, templates and scenes, and downloads asset bundles from an HTTPS server that runs
 * inside the test. Published writes a small content folder, turns it into files with PublishAssets
 * and serves them from memory; the Catalogue fetches them and keeps the bundles in the data folder
 * under "bundles". Loads and downloads finish only while the engine runs, so the tests step it,
 * often until a task is done, before they read a result.
 */
#include "engine/assets/Assets.h"
#include "engine/Engine.h"
#include "engine/files/DataFolder.h"
#include "engine/http/Http.h"
#include "localserver/AssetFiles.h"
#include "localserver/HttpsServer.h"
#include "tests/support/LockedFolder.h"
#include "tests/support/LoggedErrors.h"

using namespace engine;

namespace {

// The default of 3 differs from every published speed, so a check can't pass with an object that
// was never read.
struct Tuning {
    int speed = 3;
    FIELDS(Tuning, speed)
};

using Texts = std::map<std::string, std::string>;
struct Door : Behaviour {};

// These constants make the template and the scene known under their names, by which the tests load
// them.
const AuthoredTemplate doorTemplate("Test/Door", [](SceneObject& root) { root.Add<Door>(); });
const AuthoredScene hallScene("Test/Hall", [](Scene& scene) { scene.Add("Hall").Add<Door>(); });

// A content folder, and a server that publishes its bundles.
struct Published {
    std::filesystem::path content = DataFolder::Path("content");
    // `files` and `damaged` are declared before `server`, whose handler reads them, so they exist
    // before it starts and until it is gone.
    std::map<std::string, std::string> files;
    bool damaged = false;
    localserver::HttpsServer server{DataFolder::Path("server"),
                                    [this](const localserver::ServerRequest& request) {
                                        // The path starts with a slash, which the keys of `files`
                                        // don't have.
                                        auto file = files.find(request.path.substr(1));
                                        if (file == files.end())
                                            return localserver::ServerReply{.status = 404};
                                        localserver::ServerReply reply{.body = file->second};
                                        // One extra byte is enough to change the hash. It is added
                                        // to every file, so the catalogue must be fetched before
                                        // `damaged` is set.
                                        if (damaged) reply.body += "x";
                                        return reply;
                                    }};
    Published() {
        std::filesystem::create_directories(content / "data");
        Publish(7);
        // The client must trust the server's certificate before the first request.
        TrustCertificate(server.Certificate());
        Catalogue::SetAddress(server.Url() + "/");
    }
    // Writes the content with a new speed and replaces all served files. A different speed gives
    // the bundle a different hash, but clients notice only when they update their catalogue.
    void Publish(int speed) {
        WriteFile(content / "data/tuning.json", ToJson(Tuning{speed}));
        WriteFile(content / "bundles.json",
                  R"([{"name": "data", "keys": ["data/"], "labels": ["Download"]}])");
        files = localserver::PublishAssets(content);
    }
};

}

TEST_CASE("the error for a missing asset, scene or behaviour contains the missing name") {
    Engine engine;
    // Asking for something that doesn't exist doesn't throw here. The error is kept and thrown by
    // Result().
    auto missing = LoadAsset<Tuning>("data/nothing");
    auto scene = LoadScene("Test/Nowhere");
    auto door = LoadAsset<Template>("Test/Door");
    engine.Step();
    CHECK_THROWS_WITH(missing.Result(), "there is no asset data/nothing");
    CHECK(missing.Status() == LoadStatus::Failed);
    CHECK_THROWS_WITH(scene.WhenOpened().Result(), "there is no scene Test/Nowhere");
    CHECK(door.Status() == LoadStatus::Succeeded);
    CHECK_THROWS_WITH(door.Result()->Prototype().GetRequired<Scene>(), "Door has no Scene");
}

TEST_CASE("a scene that is unloaded while it loads never opens") {
    Engine engine;
    LoggedErrors errors;
    auto first = LoadScene("Test/Hall"), second = LoadScene("Test/Hall");
    // The first scene is unloaded before any step, so waiting for it to open fails. The second
    // request for the same scene must not be affected and opens as usual.
    Task<> unloaded = first.Unload();
    engine.Step();
    CHECK(first.WhenOpened().HasFailed());
    CHECK(unloaded.IsDone());
    CHECK(Scene::All().size() == 1);
    unloaded = second.Unload();
    // Unloading twice is allowed: the second call gives a task that is still waiting, as the scene
    // isn't gone yet.
    CHECK_FALSE(second.Unload().IsDone());
    engine.Step();
    engine.Step();
    CHECK(unloaded.IsDone());
    CHECK(Scene::All().empty());
    // Breaking off a load on purpose must not be logged as an error.
    CHECK(errors.texts.empty());
}

TEST_CASE("requests for the same asset share one copy, which is freed after its last release") {
    Engine engine;
    auto first = LoadAsset<Texts>("texts/ja/Menu"), second = LoadAsset<Texts>("texts/ja/Menu");
    engine.Step();
    // A weak pointer shows when the copy is freed without keeping it alive.
    std::weak_ptr<const Texts> held = first.Result();
    CHECK(first.Result() == second.Result());
    // The asset is already loaded, so this request is done without a step. Its handle is destroyed
    // at once and must give up its share, or the copy would outlive the second release below.
    CHECK(LoadAsset<Texts>("texts/ja/Menu").IsDone());
    first.Release();
    CHECK_FALSE(held.expired());
    second.Release();
    CHECK(held.expired());
}

TEST_CASE("asset bundles are downloaded, verified, cached, updated and read") {
    Engine engine;
    Published published;
    // Steps the engine until the task is done and returns its result. If the task failed, Result()
    // throws and the test fails, unless the check expects that error.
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
    // A failed download doesn't make its task fail: `done` completes normally, and the reason is
    // in `error`.
    run(broken->done);
    CHECK(broken->error == "the downloaded bundle data doesn't match its hash");
    CHECK_FALSE(Catalogue::IsCached(bundles[0]->name, bundles[0]->hash));

    published.damaged = false;
    // Put a file in the place of the cache folder, so that every write fails.
    DataFolder::Write("bundles", "");
    auto full = Catalogue::Download(bundles);
    run(full->done);
    CHECK(full->error == "Unable to write data");
    // With the file out of the way, the cache folder can be created again and the next download
    // succeeds.
    DataFolder::Delete("bundles");

    auto good = Catalogue::Download(bundles);
    run(good->done);
    CHECK(good->Succeeded());
    CHECK(good->Progress() == 1);
    CHECK(run(LoadAsset<Tuning>("data/tuning").WhenLoaded())->speed == 7);

    // The update deletes the outdated bundle's file. The old catalogue entries in `bundles` stay readable.
    published.Publish(8);
    run(Catalogue::Update(run(Catalogue::CheckForUpdates())));
    CHECK(bundles[0]->name == "data");
    CHECK_FALSE(Catalogue::IsCached("data", bundles[0]->hash));
    // The asset was loaded with speed 7 before, but the new catalogue names another bundle, so the
    // old data must not be used any more.
    CHECK_THROWS_WITH(run(LoadAsset<Tuning>("data/tuning").WhenLoaded()),
                      "data/tuning has not been downloaded");
    // The old entries still carry the old hash, so the bundles must be looked up again in the new
    // catalogue.
    bundles = Catalogue::BundlesOf(*Catalogue::Locate("Download").at(0));
    run(Catalogue::Download(bundles)->done);
    CHECK(run(LoadAsset<Tuning>("data/tuning").WhenLoaded())->speed == 8);

    // A bundle that is damaged on the disk counts as not downloaded.
    DataFolder::Write("bundles/" + bundles[0]->hash, "[]");
    run(Catalogue::Update({"main"}));
    CHECK_THROWS_WITH(run(LoadAsset<Tuning>("data/tuning").WhenLoaded()),
                      "data/tuning has not been downloaded");
    CHECK_FALSE(Catalogue::IsCached("data", bundles[0]->hash));
    // Now a folder that isn't empty takes the place of the bundle's file, so it can't be read as a
    // file. This too must count as not downloaded.
    DataFolder::CreateFolder("bundles/" + bundles[0]->hash + "/full");
    CHECK_THROWS_WITH(run(LoadAsset<Tuning>("data/tuning").WhenLoaded()),
                      "data/tuning has not been downloaded");

    // An outdated bundle that can't be deleted doesn't make the update fail.
    DataFolder::Write("bundles/old", "");
    published.Publish(9);
    const LockedFolder locked(DataFolder::Path("bundles"));
    // The file "old" belongs to no bundle in the catalogue, so the update tries to delete it,
    // which the locked folder prevents. run() would throw if the update failed.
    run(Catalogue::Update({"main"}));
    CHECK(DataFolder::Exists("bundles/old"));
}

TEST_CASE("simultaneous downloads of one bundle all succeed") {
    Engine engine;
    Published published;
    // Three million bytes take a while to transfer, so the downloads below can overlap. They are
    // also no valid picture, which the last check needs.
    WriteFile(published.content / "data/picture.png", std::string(3000000, 'x'));
    // The constructor published the content before the picture was there.
    published.Publish(7);
    // A folder in place of the catalogue's file prevents saving the catalogue. Downloads must still work.
    DataFolder::CreateFolder("catalogue.json/taken");
    auto run = [&](Task<> task) {
        REQUIRE(engine.StepUntil([&] { return task.IsDone(); }));
        task.Result();
    };
    run(Catalogue::Update({"main"}));
    auto bundles = Catalogue::BundlesOf(*Catalogue::Locate("Download").at(0));
    std::vector<std::shared_ptr<BundleDownload>> downloads;
    // All eight are requested before the first is waited for, so they compete for the same bundle
    // file.
    for (int i = 0; i < 8; ++i)
        downloads.push_back(Catalogue::Download(bundles));
    for (auto& download : downloads) {
        run(download->done);
        CHECK(download->error == "");
    }
    auto broken = LoadAsset<Picture>("data/picture");
    // `run` takes only a Task without a result, so the lambda wraps the picture's task in one and
    // passes on its error. The message is about the PNG format, which shows that the bundle itself
    // arrived and was read.
    CHECK_THROWS_WITH(run([](auto task) -> Task<> { co_await task; }(broken.WhenLoaded())),
                      doctest::Contains("data/picture: the file is no PNG: Not a PNG file"));
}
