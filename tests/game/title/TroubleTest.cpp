#include "engine/async/Scheduler.h"
#include "engine/device/PlatformServices.h"
#include "engine/files/DataFolder.h"
#include "engine/ui/TextInput.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/UserInfoAPI.h"
#include "game/title/DownloadWindows.h"
#include "game/title/Title2PlatformState.h"
#include "game/title/TitlePopups.h"
#include "game/ui/CommonWindow.h"
#include "tests/support/Beginner.h"

using namespace solvane;
using localserver::Fault;

namespace {

const std::string state = "/system/state", create = "/account/create", session = "/account/session",
                  index = "/system/index", tables = "/master/", page = "/site/other/terms/",
                  linkStatus = "/user/dataLinkage/checkStatus", linking = "/user/dataLinkage/setting",
                  startingData = "/user/initData", catalogue = "/assets/catalogue.hash",
                  bundles = "/assets/bundles/", userInfo = "/user/getInfo", userName = "/profile/update/name",
                  quest = "/quest/main/start";
bool IsFile(const std::string& path) { return path.starts_with("/master") || path.starts_with("/assets"); }
bool IsCall(const std::string& path) { return !IsFile(path) && path != page; }

// If `text` names an entry of a string table, such as "Menu/OK", returns that entry's text. Otherwise returns
// `text` itself.
std::string Text(const std::string& text) {
    size_t slash = text.find('/');
    return slash == text.npos ? text
                              : LocalizeManager::instance()->GetLocalizedString(text.substr(0, slash),
                                                                                text.substr(slash + 1));
}

// A new player whose server or disk fails on the way into the game. In the main scene, Act keeps sending
// requests, so that requests can fail there as well.
struct Unlucky : Beginner {
    void Spoil(Fault fault) {
        fault.times = -1;
        server.api.InjectFault(std::move(fault));
    }
    // Simulates a full disk: puts a folder where a file should be written, or a file where a folder should
    // be.
    void Fill(const std::string& name, bool isFolder) {
        filled_ = DataFolder::Path(name);
        std::filesystem::remove_all(filled_);
        isFolder ? DataFolder::Write(name, "") : DataFolder::CreateFolder(name + "/full");
    }
    // Simulates a disk that fails for a moment: replaces the file by a link to itself.
    void Silence(const std::string& name) {
        filled_ = DataFolder::Path(name);
        std::filesystem::remove_all(filled_);
        std::filesystem::create_symlink(filled_, filled_);
    }
    void MendAll() {
        server.api.ClearFaults();
        if (!filled_.empty()) std::filesystem::remove_all(std::exchange(filled_, {}));
    }
    void Act() override {
        Beginner::Act();
        if (CurrentScene() == SceneManager::Scene::MAIN &&
            !ClientAPI::ClientAPIManager::instance()->isRequestExist())
            ClientAPI::ClientAPIManager::instance()->Request(std::make_shared<ClientAPI::GetUserInfoAPI>(),
                                                             {});
    }

private:
    std::filesystem::path filled_;
};

// A column of the table of faults: one kind of fault, and the message that the player sees for each request
// or file that it affects. The message is empty if the player sees none. `rows` has roughly the order in
// which the game needs the requests and files.
struct Column {
    const char* name;
    void (*begin)(Unlucky&, std::string path);
    std::vector<std::pair<std::string, std::string>> rows;
};

const std::string connection = "Menu/CONNECTION_FAILED", download = "Menu/DOWNLOAD_ERROR_DEFAULT_BODY",
                  full = "Menu/DOWNLOAD_ERROR_UNABLE_TO_WRITE_DATA_BODY", refused = "Menu/STATUS_CODE_1002",
                  noSession = "Menu/STATUS_CODE_908", newMaster = "Menu/NEW_MASTER_DATA",
                  notLinked = "Title/DATASETTING_FAILED_BODY", deleted = "Title/ACCOUNTDELETED_BODY",
                  restart = "Title/FOUCE_END_OF_GAME_POPUP_BODY", maintenance = "6時まで休みます";

const Column table[] = {
    {"no network",
     [](Unlucky& game, std::string path) { game.Spoil({.path = path, .cut = 0}); },
     {{state, connection},
      {create, connection},
      {session, connection},
      {index, connection},
      {tables, download},
      {page, "Error (W-00001)"},
      {linkStatus, connection},
      {linking, connection},
      {startingData, connection},
      {catalogue, download},
      {bundles, download},
      {userInfo, connection},
      {userName, connection},
      {quest, connection}}},
    {"time-out",
     [](Unlucky& game, std::string path) {
         game.frameSeconds = 0.5;
         game.Spoil({.path = path, .delay = 20});
     },
     {{state, connection},
      {create, connection},
      {session, connection},
      {index, connection},
      {tables, download},
      {linkStatus, connection},
      {linking, connection},
      {startingData, connection},
      {catalogue, download},
      {bundles, download},
      {userInfo, connection},
      {userName, connection},
      {quest, connection}}},
    {"error code",
     [](Unlucky& game, std::string path) {
         IsCall(path) ? game.Spoil({.path = path, .code = "1002"})
                      : game.Spoil({.path = path, .status = 503});
     },
     {{state, refused},
      {create, refused},
      {session, refused},
      {index, refused},
      {tables, download},
      {page, "Error (W-00503)"},
      {linking, notLinked},
      {linkStatus, refused},
      {startingData, refused},
      {catalogue, download},
      {bundles, download},
      {userInfo, refused},
      {userName, refused},
      {quest, refused}}},
    {"maintenance",
     [](Unlucky& game, std::string path) {
         game.Spoil({.path = path, .code = "100", .message = "6時まで休みます"});
     },
     {{state, maintenance},
      {create, maintenance},
      {session, maintenance},
      {index, maintenance},
      {linking, notLinked},
      {linkStatus, maintenance},
      {startingData, maintenance},
      {userInfo, maintenance},
      {userName, maintenance},
      {quest, maintenance}}},
    {"new master version",
     [](Unlucky& game, std::string path) { game.Spoil({.path = path, .masterVersion = 99}); },
     {{userInfo, newMaster}, {userName, newMaster}, {quest, newMaster}}},
    // During the start, new resources are downloaded at once. Later the game has to be restarted for them.
    {"new resource version",
     [](Unlucky& game, std::string) { ++game.server.api.resourceVersion; },
     {{state, ""},
      {create, ""},
      {session, ""},
      {index, ""},
      {linkStatus, ""},
      {linking, ""},
      {startingData, ""},
      {quest, restart}}},
    {"deleted account",
     [](Unlucky& game, std::string path) {
         for (auto& account : game.server.accounts.All())
             account.accountDeleteDate = 1;
         game.Spoil({.path = path, .code = path == session ? "1007" : "908"});
     },
     {{session, deleted},
      {linking, notLinked},
      {linkStatus, noSession},
      {startingData, noSession},
      {userInfo, noSession},
      {userName, noSession},
      {quest, noSession}}},
    {"full disk",
     [](Unlucky& game, std::string path) {
         path == tables ? game.Fill("StyleMaster", false) : game.Fill("bundles", true);
     },
     {{tables, full}, {bundles, full}}},
    {"silent disk", [](Unlucky& game, std::string) { game.Silence("bundles"); }, {{catalogue, download}}},
};

}

TEST_CASE("if an error occurs while the game starts, the player sees a message and keeps the account") {
    for (const Column& column : table) {
        // Give up downloads after one second without data.
        setenv("GAME_HTTP_SILENCESECONDS", "1", 1);
        Unlucky game;
        unsetenv("GAME_HTTP_SILENCESECONDS");
        std::map<std::string, size_t> first;
        for (const auto& [path, expected] : column.rows)
            first[path] = game.server.api.CountRequests(path);
        for (auto& [path, expected] : column.rows) {
            std::string place = fmt::format("{}: {}", column.name, path);
            CAPTURE(place);
            // Reset what would keep the game from repeating a request: the sign-in, and the accepted terms.
            Title2PlatformState::authenticate_check() = false;
            SignIn::SignOut("google");
            if (path == page) GameDataAccessor::instance()->system->version.terms_version = 0;
            game.linksAccount = path == linking;
            // If no message is expected, the earlier rows didn't stop the game either, and the game may
            // already have sent this request. So compare with `first`, the count from before the first row.
            const size_t before = expected.empty() ? first[path] : game.server.api.CountRequests(path);
            game.MendAll();
            column.begin(game, path);
            REQUIRE(game.PlayUntil([&] {
                return game.server.api.CountRequests(path) > before && game.Message() == Text(expected);
            }));
            // While the player reads the message, the game may send one more request, but must not keep
            // sending requests.
            size_t asked = game.server.api.CountRequests("");
            for (int second = 0; second < 30 && !expected.empty(); ++second)
                game.engine.Step(1);
            CHECK(game.server.api.CountRequests("") <= asked + 1);
        }
        game.MendAll();
        REQUIRE(game.PlayUntil([] { return TitlePlayer::CurrentScene() == SceneManager::Scene::MAIN; }));
        auto& accounts = game.server.accounts.All();
        const UserParameter& user = GameDataAccessor::instance()->system->user;
        CHECK(std::ranges::count_if(accounts, [](auto& account) { return !account.IsDeleted(); }) == 1);
        CHECK(user.player_id == accounts.back().playerId);
        CHECK(user.user_name == "さくら");
    }
}
