/*
 * Drives the game from startup through the title screen and into play against a server held by the
 * same test object, and disturbs the way with injected faults, locked folders, damaged saves or
 * changed accounts. The usual path is to construct a player object, wait for the title, set up the
 * disturbance, tap on, and then compare the game's data with the server's account list. The order
 * matters, because a fault set before the title is reached hits the sign-in, while one set
 * afterwards hits the requests that follow the tap. Cases that need data to outlive a game pass a
 * KeptFolder to two game objects, one after the other.
 */
#include "engine/device/LocalDevice.h"
#include "engine/device/PlatformServices.h"
#include "engine/device/ServiceStubs.h"
#include "engine/files/DataFolder.h"
#include "game/core/DownloadManager.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/SaveDataManager.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/DailyQuestAPI.h"
#include "game/net/api/UserInfoAPI.h"
#include "game/platform/GameDefine.h"
#include "game/platform/SceneHelpers.h"
#include "game/title/DownloadWindows.h"
#include "game/title/Title2PlatformState.h"
#include "game/title/TitlePopups.h"
#include "game/ui/TipsType.h"
#include "localserver/QuestProgress.h"
#include "tests/support/Beginner.h"
#include "tests/support/Errands.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/LockedFolder.h"
#include "tests/support/MasterContent.h"
#include "tests/support/Player.h"
#include "tests/support/Possessions.h"
#include "tests/support/Replies.h"
#include "tests/support/SilentPath.h"
#include "tests/support/TitlePlayer.h"

using namespace solvane;
using localserver::Fault;

namespace {

// Waits for the title, and checks that no further message appears there.
void ComeToTitle(Game& game) {
    // The title has to be reached first. The 120 frames then give a late message time to open;
    // without them, the check would pass merely because the window didn't exist yet.
    REQUIRE(game.Until(&TitlePlayer::IsAtTitle));
    game.StepFrames(120);
    CHECK_FALSE(Game::Find<CommonWindow>());
}

bool IsPlaying() {
    // Play can begin in either scene, depending on how far the player has come, so callers accept
    // both.
    return TitlePlayer::CurrentScene() == SceneManager::Scene::MAIN ||
           TitlePlayer::CurrentScene() == SceneManager::Scene::Home;
}

}

TEST_CASE("a failed first sign-in is reported once, and the next tap signs in") {
    // The rows cover the different ways in which a reply can go wrong: an error code from one of
    // two requests, an error code with a text from the server, an HTTP error status, and a reply
    // that is cut off at its start.
    const Fault faults[] = {
        {.path = "/account/create", .times = -1, .code = "1004"},
        {.path = "/account/session", .times = -1, .code = "1008"},
        {.path = "/account", .times = -1, .code = "100", .message = "6時まで休みます"},
        {.path = "/account", .times = -1, .status = 503},
        {.path = "/account", .times = -1, .cut = 0},
    };
    for (const Fault& fault : faults) {
        CAPTURE(ToJson(fault));
        Game game;
        // The fault is in place before PlayTitle(), so that the very first sign-in request already
        // meets it.
        game.server.api.InjectFault(fault);
        game.PlayTitle();
        REQUIRE(WaitForPopup(game));
        // The back key leads to the title, whichever buttons the message has.
        Input::Set("<Keyboard>/escape", 1);
        // The key stays down for one frame so that the game sees it, and is then released so that
        // it can't act on whatever comes next.
        game.StepFrames(1);
        Input::Set("<Keyboard>/escape", 0);
        ComeToTitle(game);
        // The game shows the title without a signed-in account in this mode. The tap below
        // therefore has to sign in before the terms can appear.
        CHECK(TitlePlayer::Title().title_context.mode == TitleContext::Mode::Restriction);
        game.server.api.ClearFaults();
        game.fingers.Click(*TitlePlayer::Title().tap_screen);
        game.WaitForWindow<TitleAgreementPopup>();
        // If only the session request failed, the account may already exist from the first
        // attempt. The second attempt has to use it again; creating another one would make the
        // count 2.
        CHECK(game.server.accounts.All().size() == 1);
    }
}

TEST_CASE("taps before the title is ready can't skip the sign-in") {
    TitlePlayer game;
    LoggedErrors errors;
    // Waits just until the scene object exists, not until the title is ready, so that the taps
    // begin as early as possible.
    REQUIRE(game.Until([] { return Game::Find<Title2Scene>(); }));
    // Serves as the condition of Until(), so each check that finds the title unready raises one
    // more tap. The readiness test comes first, because a tap on the finished title would rightly
    // start the game and send /system/index. The event is raised directly, so nothing that lies
    // over the button can hold the tap back.
    const auto is_ready = [] {
        if (TitlePlayer::IsAtTitle()) return true;
        TitlePlayer::Title().tap_screen->clicked.Raise();
        return false;
    };
    REQUIRE(game.Until(is_ready));
    // Exactly one request means that the taps neither skipped the sign-in nor started it a second
    // time. The count of 0 for /system/index shows that none of them went on into the game.
    CHECK(game.server.api.CountRequests("/account/session") == 1);
    CHECK(game.server.api.CountRequests("/system/index") == 0);
    CHECK(errors.texts.empty());
}

TEST_CASE("if a server error occurs at startup, the player sees one message and returns to the title") {
    // The first three rows name no path, so they aren't confined to one request. The last one is
    // confined to /system/index, which isn't sent before the player taps the title.
    const Fault faults[] = {{.times = -1, .code = "100", .message = "6時まで休みます"},
                            {.times = -1, .status = 503},
                            {.times = -1, .cut = 0},
                            {.path = "/system/index", .times = -1, .code = "1002"}};
    for (const Fault& fault : faults) {
        CAPTURE(ToJson(fault));
        TitlePlayer game;
        // The sign-in has to succeed before the fault is set. Otherwise this would repeat the case
        // of a failed first sign-in.
        game.WaitForTitle();
        game.server.api.InjectFault(fault);
        game.fingers.Click(*game.Title().tap_screen);
        REQUIRE(WaitForPopup(game));
        game.Press("<Keyboard>/escape");
        // This also checks that there is just one message: if a second request failed and reported
        // it separately, its window would be found here.
        ComeToTitle(game);
    }
}

TEST_CASE("if the phone can't show the terms of use, a message takes their place") {
    TitlePlayer game;
    // The service has to fail before the tap, since the tap opens the window that shows the terms.
    ServiceStubs::Set("webview", Outcome::Fail);
    game.WaitForTitle();
    game.fingers.Click(*game.Title().tap_screen);
    const auto& terms = game.WaitForWindow<TitleAgreementPopup>();
    const std::string failed = LocalizeManager::instance()->GetLocalizedString("Menu", "WEB_PAGE_FAILED");
    // The expected text is looked up by its key, so a changed translation doesn't break the test.
    // The failure may be reported some time after the window has opened, hence the wait.
    CHECK(game.Until([&] { return terms._webView->page->text == failed; }, 10));
}

TEST_CASE("the game starts even if the server has no terms of use") {
    TitlePlayer game;
    game.WaitForTitle();
    game.fingers.Click(*game.Title().tap_screen);
    // Without terms, the game sends checkStatus before the player has agreed to anything.
    CHECK(game.Until([&] {
        // Remove the terms in each frame, because the game loads them from the server meanwhile.
        SetMasterRows("TermsVersionMaster", "temsversion,policyversion\n");
        // The table set above has a header but no rows. The condition removes the terms and then
        // looks at the count, so both happen again at each check until the request arrives.
        return game.server.api.CountRequests("/user/dataLinkage/checkStatus") > 0;
    }));
}

TEST_CASE("if an account was moved to another device, the old device can start with a new account") {
    TitlePlayer game;
    game.WaitForTitle();
    auto& accounts = game.server.accounts;
    const int64_t moved = accounts.All().at(0).playerId;
    // With a different token on the server, this phone no longer counts as the account's device,
    // while the game's own data still name the account.
    accounts.All().at(0).deviceToken = "another device's";
    SaveDataManager::instance()->Save();
    SceneManager::instance()->SetNextScene(SceneManager::Scene::TITLE);
    auto window = WaitForPopup(game);
    REQUIRE(window);
    CHECK(window->_bodyLabel->text == TitleText("ACCOUNTMOVED_BODY"));
    game.fingers.Click(*window->_button1);
    ComeToTitle(game);
    // Closing the first message must not discard the old account. The player gives it up only by
    // agreeing to the second message, which follows the tap.
    CHECK(GameDataAccessor::instance()->system->user.player_id == moved);
    game.fingers.Click(*game.Title().tap_screen);
    game.fingers.Click(*WaitForPopup(game)->_button2);
    game.WaitForWindow<TitleAgreementPopup>();
    // The moved account stays on the server for the other device. The new one is added behind it,
    // at index 1, and the game must now hold that one's id.
    CHECK(accounts.All().size() == 2);
    CHECK(GameDataAccessor::instance()->system->user.player_id == accounts.All().at(1).playerId);
}

TEST_CASE("after the account's deletion, the player can link a new account to the phone's game services") {
    Beginner game;
    game.linksAccount = true;
    auto& accounts = game.server.accounts.All();
    // Plays on until the account at the given index exists and has a link. Index 0 is the first
    // account, index 1 the one made after the deletion.
    const auto links_account = [&](size_t account) {
        return game.PlayUntil([&] {
            // The server may change the list while the test reads it, so the lock is needed. It is
            // taken anew in each check, because a lock held during the whole PlayUntil() would
            // keep the server from answering.
            const auto held = game.server.api.LockCalls();
            // The size is compared first: while the list holds one account, at(1) would throw.
            return accounts.size() > account && !accounts.at(account).links.empty();
        });
    };
    REQUIRE(links_account(0));
    // Marks the first account as deleted on the server, so that the next sign-in has to create a
    // second one.
    accounts.at(0).accountDeleteDate = 1;
    // The game asks about the link only once per start.
    Title2PlatformState::authenticate_check() = false;
    // Ends the phone's sign-in from the first link, so that the second link has to sign in again.
    SignIn::SignOut("google");
    SceneManager::instance()->SetNextScene(SceneManager::Scene::TITLE);
    CHECK(links_account(1));
}

TEST_CASE("if the disk is full, the account and the settings stay in memory until saving works again") {
    // The three states of the save file before the disk is full. The word "damaged" is also
    // written as the file's content, and is compared with the file set aside at the end.
    for (const std::string save : {"none yet", "damaged", "old"}) {
        CAPTURE(save);
        KeptFolder folder;
        int64_t player = 0;
        {
            TitlePlayer game({.dataFolder = folder.path});
            // Written before the wait for the title, so that the game finds the damaged file when
            // it loads its data.
            if (save == "damaged") DataFolder::Write("sv_save", save);
            if (save == "old") {
                game.WaitForTitle();
                SaveDataManager::instance()->Save();
            }
            // The lock comes after the "old" save has been written and before the title is
            // awaited. In the other two cases, the account is thus created while nothing can be
            // stored, and its id exists only in memory.
            std::optional<LockedFolder> locked(folder.path);
            game.WaitForTitle();
            player = PlayerData().user.player_id;
            PlayerData().sound_data.volume[0].volume_value = 3;
            // This save can't reach the disk. It must not lose the id or the volume that the game
            // holds in memory.
            SaveDataManager::instance()->Save();
            SystemUtility::ToTitle();
            // The title isn't left at once. Without this wait, WaitForTitle() would return
            // immediately for the old title, and the return would go untested.
            REQUIRE(game.Until([] { return !TitlePlayer::IsAtTitle(); }));
            game.WaitForTitle();
            // A game that had reloaded its data from the locked folder would have found no account
            // and signed up again, which would make the count 2.
            CHECK(game.server.accounts.All().size() == 1);
            CHECK(PlayerData().sound_data.volume[0].volume_value == 3);
            // The lock must go before the next save, which is the one that puts the id and the
            // volume on the disk.
            locked.reset();
            SaveDataManager::instance()->Save();
        }
        // The first game has been destroyed at the end of its block, so these values can only come
        // from the file. The data are loaded directly, without a title or a sign-in that could
        // fill them in.
        Game game({.dataFolder = folder.path});
        SaveDataManager::instance()->Load();
        CHECK(PlayerData().user.player_id == player);
        CHECK(PlayerData().sound_data.volume[0].volume_value == 3);
        if (save == "damaged") CHECK(DataFolder::Read("sv_save.damaged") == save);
    }
}

TEST_CASE("an existing player can start the game on a full disk, even if the server has new data") {
    KeptFolder folder;
    Beginner game({.dataFolder = folder.path});
    // The first round stores a save and the downloaded files in the folder. Without them, the
    // player wouldn't be an existing one.
    REQUIRE(game.PlayUntil(&IsPlaying));
    game.server.PublishMasterAnew();
    // The new data are published before the lock, so the game learns of them but can't store them.
    // Being declared last, the lock is released before the game and the folder are destroyed.
    const LockedFolder locked(folder.path);
    SystemUtility::ToTitle();
    REQUIRE(game.Until(&TitlePlayer::IsAtTitle));
    CHECK(game.PlayUntil(&IsPlaying));
}

TEST_CASE("after a brief disk error at startup, the player still has the same account") {
    KeptFolder folder;
    const auto save = folder.path / "sv_save", away = folder.path / "away";
    int64_t player = 0;
    {
        TitlePlayer game({.dataFolder = folder.path});
        game.WaitForTitle();
        SaveDataManager::instance()->Save();
        player = PlayerData().user.player_id;
    }
    // Keeps the intact save under another name, where the game doesn't look for it, so that it can
    // be put back later.
    std::filesystem::rename(save, away);
    bool is_locked = false;
    // doctest runs the whole case once for each SUBCASE, so both errors start with a new folder
    // and a first game of their own.
    SUBCASE("the error makes the save file seem missing") {
        // A link to itself can't be followed, so the game can't tell whether the file exists.
        std::filesystem::create_symlink(save, save);
    }
    SUBCASE("the error prevents the game from reading or moving the save file") {
        is_locked = true;
        // A folder in the file's place can't be read as a save. The lock below keeps the game from
        // renaming it.
        std::filesystem::create_directory(save);
    }
    // The game can't read the catalogue of downloads.
    const SilentPath catalogue(folder.path / "catalogue.json");
    TitlePlayer game({.dataFolder = folder.path});
    std::optional<LockedFolder> locked;
    // Lock the folder, so that the game can't move the unreadable save file away and start without it.
    if (is_locked) locked.emplace(folder.path);
    // While the error lasts, the game has to keep waiting. Reaching the title here would mean that
    // it had given up the save and signed in without it.
    CHECK_FALSE(game.Until(&TitlePlayer::IsAtTitle, 10));
    // The order is fixed: the folder must be unlocked before anything in it can change, and the
    // link or the empty folder must be gone before the save can take back its name. For a link,
    // remove() deletes the link itself.
    locked.reset();
    std::filesystem::remove(save);
    std::filesystem::rename(away, save);
    // The same game goes on from here, so it has to notice by itself that the file can be read
    // again.
    game.WaitForTitle();
    CHECK(PlayerData().user.player_id == player);
}

TEST_CASE("after a return to the title, questions that the player has already answered aren't asked again") {
    Beginner game;
    PublishMore(game);
    game.WaitForTitle();
    std::string question;
    // Captures `question` by reference, so it looks for the text that the running subcase has set.
    const auto is_asked = [&] { return Beginner::Popup() && Beginner::Says(*Beginner::Popup(), question); };
    SUBCASE("the question is whether to skip the tutorials") {
        question = "TUTORIAL_SKIP_TITLE";
        // Set at the title, so that the question comes up when the game goes on.
        game.Title().title_context.tutorial_skip = true;
        REQUIRE(game.PlayUntil(is_asked));
        game.fingers.Click(*Beginner::Popup()->_button2);
        REQUIRE(game.PlayUntil([] { return Game::Find<InputUserNamePopup>(); }));
        // Cancelling the entry of the name leads back to the title after the question has been
        // answered.
        game.fingers.Click(*game.WaitForWindow<InputUserNamePopup>()._canselButton);
    }
    SUBCASE("the question is whether to download the remaining data in the background") {
        question = "DOWNLOAD_CHECK_TITLE";
        REQUIRE(game.PlayUntil(is_asked));
        // The long delay keeps the background download running until the end of the test. The
        // failing quest start then sends the player back to the title in the meantime.
        game.server.api.InjectFault({.path = "/assets/bundles/", .times = -1, .delay = 60});
        game.server.api.InjectFault({.path = "/quest/main/start", .code = "1002"});
        game.fingers.Click(*Beginner::Popup()->_button2);
        REQUIRE(game.Until([] { return DownloadManager::instance()->isDownloading(); }));
        // Even with new master data on the server, the player needn't wait for the background download.
        game.server.PublishMasterAnew();
    }
    REQUIRE(game.PlayUntil(&TitlePlayer::IsAtTitle));
    // Differs between the subcases, so it is remembered here and compared at the end: the second
    // start must neither stop a running download nor begin one.
    const bool is_downloading = DownloadManager::instance()->isDownloading();
    // Stops at whichever comes first. If the question appeared again, the game wouldn't be playing
    // yet, and the next check would fail.
    REQUIRE(game.PlayUntil([&] { return is_asked() || IsPlaying(); }));
    CHECK(IsPlaying());
    CHECK(DownloadManager::instance()->isDownloading() == is_downloading);
}

TEST_CASE("if new data requires a restart of the game, a message is shown before the game closes") {
    Beginner game;
    game.WaitForTitle();
    GameDataAccessor::instance()->temp->is_title_scene_finish = true;
    // Any difference from the server's version makes the data count as new, so one above it is
    // enough. The flag set before tells the game that the title has already been passed once.
    PlayerData().version.resource_version = game.server.api.resourceVersion + 1;
    REQUIRE(game.PlayUntil([] {
        return Beginner::Popup() && Beginner::Says(*Beginner::Popup(), "FOUCE_END_OF_GAME_POPUP_TITLE");
    }));
    // Gives the message time to open fully. Otherwise the tap beside its buttons might be ignored
    // just because the window wasn't ready, and the check would prove nothing.
    game.StepFrames(30);
    game.fingers.Click(glm::vec2(20, 20));
    game.StepFrames(60);
    CHECK_FALSE(LocalDevice::QuitWanted());
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button2);
    CHECK(game.Until(&LocalDevice::QuitWanted));
}

TEST_CASE("while the game waits for a background download, the download's progress is shown") {
    Beginner game;
    PublishMore(game);
    REQUIRE(game.PlayUntil(
        [] { return Beginner::Popup() && Beginner::Says(*Beginner::Popup(), "DOWNLOAD_CHECK_TITLE"); }));
    // Delays only the bundles whose path begins like this, long enough for the download to be
    // still running when the failed quest start leads back to the title.
    game.server.api.InjectFault({.path = "/assets/bundles/later", .delay = 6});
    game.server.api.InjectFault({.path = "/quest/main/start", .code = "1002"});
    game.fingers.Click(*Beginner::Popup()->_button2);
    REQUIRE(game.PlayUntil(&TitlePlayer::IsAtTitle));
    // With the tutorial finished, the game can't start without the remaining data.
    game.server.accounts.All().back().info.tutorialFlagList.push_back(int(TipsType::TutorialEnd));
    // The game's own list gets the same entry as the server's, so that both agree that the
    // tutorial is finished.
    PlayerData().tutorial.push_back(int(TipsType::TutorialEnd));
    REQUIRE(game.PlayUntil([] { return Game::Find<Downloading2>(); }));
    CHECK(DownloadManager::instance()->isDownloading());
    // The window has to close by itself when the download ends; the test doesn't tap it.
    REQUIRE(game.Until([] { return !Game::Find<Downloading2>(); }));
    CHECK(game.PlayUntil(&IsPlaying));
    // By now the awaited download must also be recorded, not merely finished.
    CHECK(PlayerData().version.resource_version == game.server.api.resourceVersion);
}

TEST_CASE("the title screen's player id button works as soon as the player has an account") {
    TitlePlayer game;
    game.server.api.InjectFault({.path = "/account", .times = -1, .code = "1004"});
    REQUIRE(WaitForPopup(game));
    game.Press("<Keyboard>/escape");
    ComeToTitle(game);
    auto& title = game.Title();
    // Without an account there is no id to show, so this tap must leave the button usable for
    // later.
    game.fingers.Click(*title.player_id_button);
    CHECK(title.player_id_button->interactable);
    game.server.api.ClearFaults();
    game.fingers.Click(*title.tap_screen);
    // The tap on the title has signed the player in before the terms appeared. This button closes
    // them and leads back to the title, now with an account.
    game.fingers.Click(*game.WaitForWindow<TitleAgreementPopup>()._button1);
    game.WaitForTitle();
    game.fingers.Click(*title.player_id_button);
    // Only the label at the start is compared, as the id differs for each account.
    CHECK(title.information->player_id_text->text.starts_with(TitleText("PLAYER_ID")));
    CHECK_FALSE(title.player_id_button->interactable);
}

TEST_CASE("a session token that no server can read is renewed, and the game starts") {
    // One token contains a line break, the other has 9000 characters.
    for (const std::string& token : {std::string("a\nb"), std::string(9000, 'x')}) {
        // Five characters are enough to tell the two apart, and keep the long one out of the
        // report.
        CAPTURE(token.substr(0, 5));
        Beginner game;
        game.WaitForTitle();
        // Replaces the token that the sign-in has just received, so the requests after the title
        // carry the unreadable one.
        GameDataAccessor::instance()->system->web.session_token = token;
        CHECK(game.PlayUntil([] { return TitlePlayer::CurrentScene() == SceneManager::Scene::MAIN; }));
    }
}

TEST_CASE("the game downloads the remaining files if the server says that the tutorial is over") {
    const KeptFolder folder;
    {
        Beginner game({.dataFolder = folder.path});
        REQUIRE(game.PlayUntil(&IsPlaying));
        // Changed on the server only. The game's saved data still say that the tutorial is going
        // on.
        game.server.accounts.All().back().info.tutorialFlagList.push_back(int(TipsType::TutorialEnd));
        // Stores the accounts in the folder, where the second game's server finds them. Otherwise
        // the added flag would be lost with the first game.
        game.server.accounts.Save();
    }
    Beginner game({.dataFolder = folder.path});
    REQUIRE(game.PlayUntil(&IsPlaying));
    // Has three states: empty while no reply has come, true after a success and false after an
    // error.
    std::optional<bool> answered;
    ClientAPI::ClientAPIManager::instance()->Request(
        std::make_shared<ClientAPI::GetUserInfoAPI>(), [&](auto&) { answered = true; },
        [&](auto&) { answered = false; });
    // A message would wait for a tap that nobody makes, so the wait also ends when one appears.
    // The optional is then still empty, and value_or(false) turns that into a failure.
    REQUIRE(game.Until([&] { return answered || Game::Find<CommonWindow>(); }));
    CHECK(answered.value_or(false));
}

// Stores an account that has finished the first chapter and has begun the given quests.
static void PlayedBefore(const KeptFolder& folder, std::vector<localserver::CurrentQuestData> quests) {
    Game game({.dataFolder = folder.path});
    localserver::PlayerAccount& player = NewPlayer(game);
    // Records the server's current version as downloaded, so that the next start on this folder
    // has nothing left to fetch.
    PlayerData().version.SetDownloadedVersion(game.server.api.resourceVersion);
    SaveDataManager::instance()->Save();
    CompleteTutorials(player);
    for (const int known : {1001, 1002, 1003})
        localserver::SetQuestStatus(player, known, QuestTypes::Main, QuestStatusType::Clear);
    localserver::SetQuestStatus(player, 30001, QuestTypes::Daily, QuestStatusType::Clear);
    player.info.currentQuestList = std::move(quests);
    // The tickets and the cleared quest 30001 are what the test of the late reply needs to skip a
    // daily quest.
    player.Give(int(ItemType::QuestSkipTicket), GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET, 5);
    // Must come last, since changes to the account after this point wouldn't be in the folder when
    // the next game opens it.
    game.server.accounts.Save();
}

TEST_CASE("returning to the title clears the temporary state of free mode") {
    KeptFolder folder;
    // The third value is the quest's step. It has to be 2 again at the end, because the return
    // clears temporary state but not the quest's progress.
    PlayedBefore(folder, {{2001, int(QuestTypes::Main), 2, 0}});
    ErrandPlayer player({.dataFolder = folder.path});
    REQUIRE(player.GoHome());
    const auto data = GameDataAccessor::instance();
    // The state is set directly instead of being played. Each value differs from what the checks
    // below expect, so one that isn't cleared is noticed: the stage id goes from 40002 to 0, while
    // save_valid goes the other way, from false to true.
    data->CurrentQuestClearWithFreeMode();
    data->game->quest_id = 0;
    data->game->continued_freemode = {.valid = true, .field_id = 1};
    data->game->birthday = {.birthdayFlag = true, .birthdayId = 90031};
    data->game->save_valid = false;
    data->temp->multicoop_change_equip = {.styleId = 1001, .styleEquipList = {{1, 5}}};
    data->temp->map_start_parameter = {.field_id = 2, .position = {9, 0, 5}, .map_warp_2d = true};
    data->temp->map_change_parameter = {true, {9, 0, 5}};
    data->temp->event_marathon_select_stage_id = 40002;
    // A purchase that the server doesn't know yet.
    REQUIRE(player.Run(Store::Purchase("solvane.gem_420")));
    SystemUtility::ToTitle();
    REQUIRE(player.GoHome());
    // The purchase was left pending on purpose. An empty list shows that it was settled on the way
    // through the title.
    CHECK(Store::Pending().empty());
    CHECK_FALSE(data->IsFreemodeContenued());
    CHECK_FALSE(data->game->birthday.birthdayFlag);
    CHECK(data->game->save_valid);
    CHECK(data->temp->multicoop_change_equip.styleEquipList.empty());
    CHECK_FALSE(data->temp->map_start_parameter.map_warp_2d);
    CHECK_FALSE(data->temp->map_change_parameter.map_change);
    CHECK(data->temp->event_marathon_select_stage_id == 0);
    REQUIRE(PlayerData().current_quest.size() == 1);
    CHECK(PlayerData().current_quest[0].step == 2);
}

TEST_CASE(
    "if the player returns to the title during a request, the late reply's rewards are added only once") {
    KeptFolder folder;
    PlayedBefore(folder, {});
    ErrandPlayer player({.dataFolder = folder.path});
    REQUIRE(player.GoHome());
    player.server.api.InjectFault({.path = "/quest/daily/skip", .delay = 20});
    ClientAPI::ClientAPIManager::instance()->Send(NewRequest<ClientAPI::SkipDailyQuestAPI>(30001, 0, 1), {});
    // The request must have reached the server before the player leaves. Its reply, delayed by the
    // fault, then arrives after the return to the title.
    REQUIRE(player.Until([&] { return player.server.api.CountRequests("/quest/daily/skip") == 1; }));
    SystemUtility::ToTitle();
    REQUIRE(player.GoHome());
    // Compares the possessions before and after a refresh. Rewards added once by the sign-in and
    // again by the late reply would give the game more than the server has, and the refresh would
    // change the result.
    const std::string had = Possessions();
    Refresh(player);
    CHECK(had == Possessions());
}
