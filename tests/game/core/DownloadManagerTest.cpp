/*
 * Publishes a small catalogue of three bundles on the test server and checks how DownloadManager
 * measures, fetches and remembers them. PublishedGame wraps the callbacks: Missing returns the
 * size still to be fetched for a label, and Download runs to the end and returns whether it
 * succeeded. The tests then make single files disappear, delay them, block the disk or write the
 * saved list by hand. Expected sizes come from SizeOf, so they follow the real size of the packed
 * bundles.
 */
#include "game/core/DownloadManager.h"
#include "engine/assets/Catalogue.h"
#include "engine/files/Cipher.h"
#include "engine/files/Json.h"
#include "game/core/UIManager.h"
#include "game/data/SaveDataManager.h"
#include "game/ui/LoadingUI.h"
#include "game/ui/SystemUI.h"
#include "tests/support/Game.h"
#include "tests/support/SilentPath.h"

using namespace solvane;

namespace {

// Mirrors the saved list of downloaded bundles. The two lists belong together by position: a name
// counts with the hash at the same index.
struct CacheList {
    std::vector<std::string> bundleNames, hashs;
    FIELDS(CacheList, bundleNames, hashs)
};

// Publishes the bundles "one", "two" and "both", with an asset each. The assets of "one" and "two" also need
// the bundle "both".
struct PublishedGame : Game {
    PublishedGame() {
        for (std::string name : {"one", "two", "both"}) {
            // The content grows with the length of the name, 3000 bytes for "one" and "two" and
            // 4000 for "both", so that "both" differs from the others in size.
            std::string bytes = PackBundle({{"test/" + name, std::string(1000 * name.size(), 'x')}});
            catalogue.bundles.push_back({name, ToHex(Md5(bytes)), int64_t(bytes.size()), name + ".bundle"});
            server.SetFile(Path(name), bytes);
        }
        catalogue.assets = {{"test/one", {"Part"}, {"one", "both"}},
                            {"test/two", {"Part", "Second"}, {"two", "both"}},
                            {"test/both", {"Rest"}, {"both"}}};
        // The text is built after all bundles and assets are entered, and the hash file is made
        // from exactly this text. The catalogue is loaded last, when everything it names is on the
        // server.
        std::string text = ToJson(catalogue);
        server.SetFile("/assets/catalogue.json", text);
        server.SetFile("/assets/catalogue.hash", ToHex(Md5(text)));
        Run(DownloadManager::InitializeAssetCatalog());
    }
    static std::string Path(const std::string& name) { return "/assets/" + name + ".bundle"; }
    // Adds up bundles by their position in the catalogue: 0 is "one", 1 is "two" and 2 is "both".
    // An unknown position throws.
    int64_t SizeOf(std::initializer_list<size_t> bundles) {
        int64_t size = 0;
        for (size_t i : bundles)
            size += catalogue.bundles.at(i).size;
        return size;
    }
    // Starts the check and plays until its callback arrives. A check that hangs throws instead of
    // returning the size left by an earlier one.
    int64_t Missing(const std::string& label) {
        bool checked = false;
        downloads->CheckUpdateDownloadSize(label, [&] { checked = true; });
        CHECK(downloads->checkingDownloadData());
        if (!Until([&] { return checked; })) throw Error("the check did not end");
        CHECK_FALSE(downloads->checkingDownloadData());
        return downloads->downloadResourceSize();
    }
    // One label goes through DownloadResource and several go through DownloadBulkResource. The
    // callback also runs after a failure, so success is read from the error state at the end.
    bool Download(std::vector<std::string> labels) {
        bool done = false;
        if (labels.size() == 1)
            downloads->DownloadResource(labels[0], [&] { done = true; });
        else
            downloads->DownloadBulkResource(labels, [&] { done = true; });
        // If nothing is missing, the callback may already have run inside the call. The manager
        // must be busy exactly when it hasn't.
        CHECK(downloads->isDownloading() != done);
        int64_t before = 0;
        // Called on every step of the wait, so it also checks that the progress never goes
        // backwards.
        auto grows = [&] {
            CHECK(downloads->downloadingSize() >= before);
            before = downloads->downloadingSize();
            return done;
        };
        if (!Until(grows)) throw Error("the download did not end");
        CHECK_FALSE(downloads->isDownloading());
        return !downloads->isDownloadError();
    }

    CatalogueFile catalogue;
    Ref<DownloadManager> downloads = DownloadManager::instance();
};

}

TEST_CASE("after a failed download, a new attempt fetches only the bundles that are still missing") {
    PublishedGame game;
    auto downloads = game.downloads;
    // "Part" covers the assets of "one" and "two", and both of them need "both" as well. The
    // shared bundle is counted once.
    CHECK(game.Missing("Part") == game.SizeOf({0, 1, 2}));
    CHECK(downloads->downloadRscourceTotalAmount() == 3);
    // The labels overlap and the last one is unknown, yet the total is still the three bundles.
    downloads->CheckBulkDownloadSize({"Rest", "Part", "nothing"});
    CHECK(downloads->downloadBulkSize() == game.SizeOf({0, 1, 2}));
    CHECK_FALSE(downloads->isNoData());
    CHECK(game.Missing("nothing") == 0);
    CHECK(downloads->isNoData());
    // A download with nothing to fetch counts as a success.
    CHECK(game.Download({"nothing"}));

    std::string good = game.server.File(game.Path("two"));
    game.server.SetFile(game.Path("two"), std::nullopt);
    CHECK_FALSE(game.Download({"Part"}));
    CHECK(downloads->errorType() == DownloadManager::ErrorType::DownloadError);
    // "one" and "both" were downloaded before the failure, so only "two" is missing.
    CHECK(game.Missing("Part") == game.SizeOf({1}));
    // Only the assets with the label "Part" need the missing bundle, but the whole download fails.
    CHECK_FALSE(game.Download({"Part", "Rest"}));
    game.server.SetFile(game.Path("two"), good);
    // Cancelling while nothing is being downloaded has no effect.
    downloads->CancelDownload();
    CHECK(game.Download({"Part", "Rest"}));
    // Only "two" had to be fetched this time, so the bulk size contains neither of the bundles
    // from the first attempt.
    CHECK(downloads->downloadingBulkSize() == game.SizeOf({1}));
    CHECK(game.Missing("Part") == 0);
}

TEST_CASE("a bulk download doesn't affect the status of another download that is already running") {
    PublishedGame game;
    const auto downloads = game.downloads;
    const int64_t size = game.Missing("Part");
    // The delay on "one" keeps the first download running while the bulk downloads below begin and
    // end.
    game.server.api.InjectFault({.path = game.Path("one"), .delay = 2});
    bool is_there = false;
    downloads->DownloadResource("Part", [&] { is_there = !downloads->isDownloadError(); });
    // Runs a bulk download to its end and checks that the figures of the waiting download haven't
    // moved. Returns whether the bulk download succeeded.
    const auto fetches = [&] {
        bool is_over = false;
        downloads->DownloadBulkResource({"Second"}, [&] { is_over = true; });
        REQUIRE(game.Until([&] { return is_over; }));
        CHECK(downloads->isDownloading());
        CHECK(downloads->downloadResourceSize() == size);
        CHECK(downloads->downloadingSize() == 0);
        return !downloads->isDownloadError();
    };
    const std::string two = game.Path("two"), good = game.server.File(two);
    game.server.SetFile(two, std::nullopt);
    CHECK_FALSE(fetches());
    game.server.SetFile(two, good);
    CHECK(fetches());
    // "Second" belongs to the asset of "two", which also needs "both".
    CHECK(downloads->downloadingBulkSize() == game.SizeOf({1, 2}));
    REQUIRE(game.Until([&] { return !downloads->isDownloading(); }));
    CHECK(is_there);
    // DownloadBulkResource has requested the bundle "two" twice, as the first request failed.
    // DownloadResource doesn't request the bundle again.
    CHECK(game.server.api.CountRequests(two) == 2);
}

TEST_CASE("the gauge of a finished download closes even if another download is still running") {
    PublishedGame game;
    const auto ui = UIManager::instance()->SystemUI();
    game.Missing("Rest");
    // "Rest" needs just "both", so it can finish while the delayed "two" holds up the bulk
    // download.
    game.server.api.InjectFault({.path = game.Path("two"), .delay = 2});
    bool is_there = false;
    game.downloads->DownloadResource("Rest", [&] { is_there = true; });
    ui->DisplayDownLoadUI(true);
    game.downloads->DownloadBulkResource({"Second"});
    REQUIRE(game.Until([&] {
        // The gauge must stay open until the callback of "Rest" has run. After that its state is
        // no longer checked here, because it may close at any step.
        if (!is_there) CHECK(ui->_backDownloadUICtrl->downloadCanvas->IsActive());
        return is_there;
    }));
    game.StepFrames(2);
    CHECK(game.downloads->isDownloading());
    CHECK_FALSE(ui->_backDownloadUICtrl->downloadCanvas->IsActive());
}

TEST_CASE("if the disk doesn't respond, calculating the size of the missing downloads reports an error") {
    PublishedGame game;
    // The saved list names "one" with its current hash, so "two" and "both" are left to download.
    SaveDataAccesser::Save("UNCACHE_DATA_LIST", CacheList{{"one"}, {game.catalogue.bundles[0].hash}});
    CHECK(game.Missing("Part") == game.SizeOf({1, 2}));
    {
        // Both paths stop responding until the end of this block. The check must still end, and it
        // reports the error besides the size.
        const SilentPath bundles(DataFolder::Path("bundles")), list(DataFolder::Path("UNCACHE_DATA_LIST"));
        CHECK(game.Missing("Part") == game.SizeOf({1, 2}));
        CHECK(game.downloads->isDownloadError());
    }
    CHECK(game.Missing("Part") == game.SizeOf({1, 2}));
    CHECK_FALSE(game.downloads->isDownloadError());
}

TEST_CASE("a download reports an error if the disk is full") {
    PublishedGame game;
    // Simulate the full disk: a file blocks the folder of the bundles, and a folder blocks the file with the
    // list of downloaded bundles.
    std::filesystem::remove_all(DataFolder::Path("bundles"));
    // With a file in the place of the folder, no bundle can be stored, and the error must be the
    // one for writing, not for downloading.
    DataFolder::Write("bundles", "");
    DataFolder::CreateFolder("UNCACHE_DATA_LIST/full");
    CHECK_FALSE(game.Download({"Part"}));
    CHECK(game.downloads->errorType() == DownloadManager::ErrorType::UnableToWriteData);
    // Remove the file that blocks the folder of the bundles. The download must now succeed, although the list
    // of downloaded bundles still can't be written.
    std::filesystem::remove(DataFolder::Path("bundles"));
    CHECK(game.Download({"Part"}));
    CHECK(game.downloads->errorType() == DownloadManager::ErrorType::None);
}

TEST_CASE("a bundle that is in the saved list of downloaded bundles isn't downloaded again") {
    PublishedGame game;
    auto& bundles = game.catalogue.bundles;
    // "one" matches its hash and counts as downloaded, and its second entry with another hash
    // doesn't change that. "two" has a different hash and "both" isn't listed, so these two are
    // missing.
    SaveDataAccesser::Save("UNCACHE_DATA_LIST",
                           CacheList{{"one", "two", "one"}, {bundles[0].hash, "another hash", "late"}});
    CHECK(game.Missing("Part") == game.SizeOf({1, 2}));
    // There are two names but one hash. "two" has no partner, so it counts as missing and the
    // check must cope with the shorter list.
    SaveDataAccesser::Save("UNCACHE_DATA_LIST", CacheList{{"one", "two"}, {bundles[0].hash}});
    CHECK(game.Missing("Part") == game.SizeOf({1, 2}));
    // If the list of downloaded bundles can't be read, all bundles count as missing.
    DataFolder::Write("UNCACHE_DATA_LIST", "damaged");
    CHECK(game.Missing("Part") == game.SizeOf({0, 1, 2}));
}

TEST_CASE("the DownloadManager downloads a file from a URL, and reports a missing file as failed") {
    PublishedGame game;
    auto downloads = game.downloads;
    std::string heard;
    game.server.SetFile("/assets/here", "bytes");
    // Both requests run at the same time and can finish in either order, so both orders are
    // accepted below.
    for (const char* name : {"here", "gone"})
        downloads->DownloadRequest(
            game.server.Url() + "/assets/" + name, [&](std::string body) { heard += body + " "; },
            [&] { heard += "failed "; });
    REQUIRE(game.Until([&] { return !downloads->isDownloading(); }));
    game.StepFrames(1);
    CHECK((heard == "bytes failed " || heard == "failed bytes "));
    // One failed request sets this flag although the other succeeded, and it stays set until
    // ResetFailure is called.
    CHECK(downloads->isFailure());
    downloads->ResetFailure();
    CHECK_FALSE(downloads->isFailure());
}
