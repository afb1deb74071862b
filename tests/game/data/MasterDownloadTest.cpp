/*
 * Runs whole updates of the master tables against a local server and checks what the player is
 * left with. An update reads the index, fetches the tables that changed, stores them in the data
 * folder and puts them into use in memory. The cases disturb one of these steps through the
 * server's files, its replies or the data folder, then compare three things: whether the run
 * failed, the rows in memory and the stored copies. Most of them then run another update, because
 * a failed one must not block the next. The last case feeds damaged text directly to the readers
 * instead.
 */
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/files/Cipher.h"
#include "engine/files/Compress.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/MasterDataFiles.h"
#include "game/data/MasterDataManager.h"
#include "game/data/SaveDataManager.h"
#include "game/platform/SceneHelpers.h"
#include "tests/support/Game.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

namespace {

struct MasterGame : Game {
    // Runs an update, and returns whether it succeeded.
    bool Update() {
        // The request only starts the run, and isFailure is read once isConfirmingMaster has
        // turned false. A run that never ends throws, so that a hang can't pass for the failed
        // update that many cases expect.
        auto master = MasterDataManager::instance();
        master->RequestMasterDataIndex();
        if (!Until([&] { return !master->isConfirmingMaster(); })) throw Error("the run did not end");
        return !master->isFailure();
    }
    // The path of the first published file whose name begins with `begin`.
    std::string Path(const std::string& begin) {
        // The server lists its files without the leading "/master/", so a table is requested as
        // "/master/master/TopicsMaster_" and so on.
        for (auto& [path, bytes] : server.Master().files)
            if (path.starts_with(begin)) return "/master/" + path;
        throw Error("nothing is published as {}", begin);
    }
    // Counts the rows in memory, which can differ from those in the stored file.
    static int Topics() { return MasterDataAccessor::instance()->GetTopicsMasterCount(); }
};

// Builds a file as the game expects it: 16 bytes of vector, then the deflated and enciphered text.
// The vector is random, so packing the same text twice gives different bytes. The key can be
// replaced to make a file that the game can't decipher.
std::string Pack(std::string_view text, const std::string& key = MasterSettings::Get().key) {
    Bytes vector = RandomBytes(16);
    return vector + Encipher(Deflate(text), FromBase64(key), vector);
}

}

TEST_CASE("if a downloaded table or the index is broken, the update fails and the old tables stay in use") {
    MasterGame game;
    REQUIRE(game.Update());
    int topics = game.Topics();
    // With no topics at the start, the comparisons below would also hold for tables that had been
    // lost.
    REQUIRE(topics > 0);
    // It has a proper length of 32 bytes but isn't the game's key, so the fault lies in the
    // content and not in a malformed key.
    const std::string otherKey = ToBase64(std::string(32, 'k'));
    const std::string row = "TopicsMaster,h,t,1,1,1\n";
    // Faults of a table's file and of the index. Each function gets the good file, and returns the broken
    // one.
    const std::vector<std::pair<const char*, std::function<std::optional<std::string>(const std::string&)>>>
        faults = {
            {"master/TopicsMaster_", [](auto&) { return std::nullopt; }},
            {"master/TopicsMaster_", [](auto&) { return ""; }},
            {"master/TopicsMaster_", [](auto& good) { return good.substr(0, good.size() / 2); }},
            {"master/TopicsMaster_", [&](auto&) { return Pack("a,b\n1,2\n", otherKey); }},
            {"master/TopicsMaster_", [](auto&) { return Pack("\"topicsId\n1"); }},
            {"index/", [](auto&) { return std::nullopt; }},
            {"index/", [](auto& good) { return good.substr(0, 40); }},
            {"index/", [&](auto&) { return Pack("9\n" + row, otherKey); }},
            {"index/", [&](auto&) { return Pack("nine\n" + row); }},
            {"index/", [&](auto&) { return Pack("9\nTopicsMaster,h,nowhere,1,1,1\n"); }},
            {"index/", [&](auto&) { return Pack("9\n../escaped,h,t,1,1,1\n"); }},
            {"index/", [&](auto&) { return Pack("9\nsv_save,h,t,1,1,1\n"); }},
        };
    // One of the faulty indexes names a table "sv_save", like the player's save file. The file is
    // compared at the end to show that no update wrote over it.
    SaveDataManager::instance()->Save();
    std::string save = DataFolder::Read("sv_save");
    for (size_t i = 0; i < faults.size(); ++i) {
        CAPTURE(i);
        // Without a new publication, the game would have nothing to fetch and wouldn't meet a
        // fault in the table's file.
        game.server.PublishMasterAnew();
        std::string path = game.Path(faults[i].first), good = game.server.File(path);
        game.server.SetFile(path, faults[i].second(good));
        CHECK_FALSE(game.Update());
        CHECK(game.Topics() == topics);
        game.server.SetFile(path, good);
        // With the good file back, the same publication must load, so the failed run may not have
        // marked it as done.
        CHECK(game.Update());
        CHECK(game.Topics() == topics);
        CHECK(GameDataAccessor::instance()->system->version.master_version == game.server.Master().version);
    }
    CHECK(DataFolder::Read("sv_save") == save);
}

TEST_CASE("a table is downloaded again if the stored copy is missing or damaged") {
    MasterGame game;
    // A folder stands where the table's file should go. The folder inside keeps it from being
    // empty, so it can't be simply deleted or replaced by a file.
    DataFolder::CreateFolder("TopicsMaster/full");
    CHECK_FALSE(game.Update());
    // This is the first update, so there are no older tables to fall back on.
    CHECK(game.Topics() == 0);
    std::filesystem::remove_all(DataFolder::Path("TopicsMaster"));
    CHECK(game.Update());
    int topics = game.Topics();
    CHECK(topics > 0);
    // The 40 bytes keep the whole vector but only 24 bytes of the enciphered text.
    DataFolder::Write("TopicsMaster", DataFolder::Read("TopicsMaster").substr(0, 40));
    // The run that meets the damaged copy still fails. The following one fetches the table again,
    // although nothing new was published.
    CHECK_FALSE(game.Update());
    CHECK(game.Update());
    CHECK(game.Topics() == topics);
    // A table whose file was deleted is fetched again as well.
    DataFolder::Delete("TopicsMaster");
    CHECK(game.Update());
    CHECK(DataFolder::Exists("TopicsMaster"));
}

TEST_CASE("if the disk is full, new tables are used from memory, and a later update saves the tables") {
    MasterGame game;
    REQUIRE(game.Update());
    const std::string before = DataFolder::Read("TopicsMaster"), after = Pack("topicsId\n1\n");
    // A folder under the name used while writing makes the write fail as a full disk would, and
    // leaves the existing TopicsMaster untouched.
    DataFolder::CreateFolder("TopicsMaster.writing/full");
    game.server.PublishMasterAnew();
    game.server.SetFile(game.Path("master/TopicsMaster_"), after);
    CHECK(game.Update());
    CHECK(game.Topics() == 1);
    // The new row is in use, but the stored file is still the older one.
    CHECK(DataFolder::Read("TopicsMaster") == before);
    std::filesystem::remove_all(DataFolder::Path("TopicsMaster.writing"));
    // Nothing was published since the last run, so the game must notice by itself that the stored
    // copy is behind.
    CHECK(game.Update());
    CHECK(game.Topics() == 1);
    // As each packing has its own random vector, equal bytes mean that the file is stored just as
    // it was downloaded.
    CHECK(DataFolder::Read("TopicsMaster") == after);
    // For a new player, the update fails if a table can't be written and the device has no older copy.
    DataFolder::Delete("TopicsMaster");
    DataFolder::CreateFolder("TopicsMaster.writing/full");
    CHECK_FALSE(game.Update());
    // Now the player has an account, and can play with the tables in memory.
    GameDataAccessor::instance()->system->user.init_type = 0;
    CHECK(game.Update());
}

TEST_CASE("if a table update is requested during another update, both updates run one after the other") {
    MasterGame game;
    REQUIRE(game.Update());
    const std::string topics = game.Path("master/TopicsMaster_");
    // The first update has already asked for this file, so later requests are counted from here.
    const size_t asked = game.server.api.CountRequests(topics);
    game.server.PublishMasterAnew();
    game.server.SetFile(topics, Pack("topicsId\n1\n"));
    // The slow reply keeps the first run busy while the second one is requested.
    game.server.api.InjectFault({.path = topics, .delay = 4});
    const auto master = MasterDataManager::instance();
    master->RequestMasterDataIndex();
    // Once the table is requested, the first run has already read its index. What is published
    // from now on can reach the game only through a second run.
    REQUIRE(game.Until([&] { return game.server.api.CountRequests(topics) > asked; }));
    game.server.PublishMasterAnew();
    game.server.SetFile(topics, Pack("topicsId\n1\n2\n"));
    const size_t runs = game.server.api.CountRequests("/system/index");
    master->RequestMasterDataIndex();
    // A few frames without another index request show that the second run waits for the first to
    // end.
    game.StepFrames(5);
    CHECK(game.server.api.CountRequests("/system/index") == runs);
    // isConfirmingMaster stays true from the first run into the second, so this waits for both.
    REQUIRE(game.Until([&] { return !master->isConfirmingMaster(); }));
    CHECK(game.server.api.CountRequests("/system/index") == runs + 1);
    // The first run's table had one row and the second's has two, so the later content has won.
    CHECK(game.Topics() == 2);
    // If the player returns to the title during an update, that update fails, but the next one works.
    game.server.api.InjectFault({.path = "/system/index", .delay = 1});
    master->RequestMasterDataIndex();
    SystemUtility::ToTitle();
    REQUIRE(game.Until([&] { return !master->isConfirmingMaster(); }));
    CHECK(master->isFailure());
    CHECK(game.Until([&] { return game.Update(); }));
}

TEST_CASE("a table update fails if the connection breaks while a table is being downloaded") {
    MasterGame game;
    bool broken = true;
    // This server passes on the files of the game's own server, but can break off a reply halfway.
    // It reads `broken` by reference, so clearing the flag later repairs the connection without a
    // new server.
    localserver::HttpsServer host(DataFolder::Path("server"), [&](const localserver::ServerRequest& request) {
        localserver::ServerReply reply{.body = game.server.File("/master" + request.path)};
        if (broken && request.path.find("StyleMaster_") != std::string::npos)
            reply.cutAfter = reply.body.size() / 2;
        return reply;
    });
    MasterSettings::SetProductionUrl(host.Url() + "/");
    CHECK_FALSE(game.Update());
    broken = false;
    CHECK(game.Update());
    CHECK_FALSE(MasterDataAccessor::instance()->GetStyleMasterDataList().empty());
}

TEST_CASE("only changed tables are downloaded, even if the index lists the same table twice") {
    MasterGame game;
    REQUIRE(game.Update());
    auto& system = *GameDataAccessor::instance()->system;
    size_t tables = system.l_master_data.size();
    std::string index = "1\n", path = game.Path("index/");
    // Undoes Pack: the first 16 bytes are the vector, and the rest is deciphered and then
    // inflated.
    std::string plain =
        Inflate(Decipher(game.server.File(path).substr(16), FromBase64(MasterSettings::Get().key),
                         game.server.File(path).substr(0, 16)));
    // Remove all tables from the server, so that only the changed one can be fetched.
    for (auto& [file, bytes] : game.server.Master().files)
        if (file.starts_with("master/")) game.server.SetFile("/master/" + file, std::nullopt);
    // The Windows line ends, the empty line and the line with too few fields must not make the
    // index unreadable.
    std::string changed = "TopicsMaster,new,new,1,1,1\r\n\r\nshort,line\r\n";
    game.server.SetFile(path, Pack(plain + changed + changed));
    game.server.SetFile("/master/master/new.dat", Pack("topicsId\n1\n"));
    // In the index, replace the row of TopicsMaster by two copies of the changed row.
    std::string old = plain.substr(plain.find("\nTopicsMaster,") + 1);
    old = old.substr(0, old.find('\n') + 1);
    game.server.SetFile(path, Pack(Replace(plain, old, "") + changed + changed));
    // The files of the unchanged tables are gone, so a request for any of them would make this
    // update fail.
    CHECK(game.Update());
    CHECK(game.Topics() == 1);
    // The list of stored tables has not grown, so the second copy of the row replaced or repeated
    // the first and added no entry.
    CHECK(system.l_master_data.size() == tables);
}

TEST_CASE("randomly damaged tables are either read or refused with an error, but never crash the game") {
    Engine engine;
    std::vector<std::string> names = {"StyleMaster", "GachaMaster", "ShopItemMaster", "QuestStepMaster"};
    int refused = 0;
    for (int round = 0; round < 4000; ++round) {
        const std::string& name = names[size_t(round) % names.size()];
        // The cut can fall in the middle of a row, so a text may be invalid even before it is
        // damaged.
        std::string text = MasterFile(name).substr(0, 3000);
        // Makes one to four changes, as the loop also runs for 0.
        for (int i = Random::Below(4); i >= 0; --i) {
            size_t at = size_t(Random::Below(int(text.size())));
            switch (Random::Below(4)) {
            case 0:
                text[at] = char(Random::Below(256));
                break;
            case 1:
                text.erase(at, size_t(Random::Below(60)));
                break;
            case 2:
                text.insert(at, std::array{"\"", "\n", ",", "-99999999999999999999", "\r\n\"",
                                           "\xff"}[size_t(Random::Below(6))]);
                break;
            default:
                text.insert(at, text.substr(0, size_t(Random::Below(200))));
            }
        }
        try {
            // Only an Error counts as a refusal. Any other exception leaves the loop and fails the
            // case.
            ConvertMasterData::Find(name)->ConvertMaster(text);
        } catch (const Error&) {
            ++refused;
        }
    }
    // Guards the test itself: if nearly all the texts were refused, or nearly none, the damage
    // would exercise only one of the two outcomes.
    CHECK(refused > 100);
    CHECK(refused < 3900);
    std::string good = Pack("7\nStyleMaster,h,f,1,1,1\n");
    REQUIRE(ReadMasterIndex(good, MasterSettings::Get().key).tables.size() == 1);
    for (int round = 0; round < 2000; ++round) {
        std::string bad = good;
        // The mask is between 1 and 255 and never 0, so the chosen byte really changes. Wherever
        // it lies, even in the vector, the index must be refused.
        bad[size_t(Random::Below(int(bad.size())))] ^= char(1 + Random::Below(255));
        CHECK_THROWS_AS(ReadMasterIndex(bad, MasterSettings::Get().key), Error);
    }
}
