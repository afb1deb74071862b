/*
 * Drives the game's request handling against a local server that is told to fail, and watches what
 * the player sees and what the calling code receives. AtPlace brings the game to a quiet scene,
 * InjectFault prepares failures for one path, and ReportTutorial sends the request that meets
 * them. A request whose failure shows a message stays unanswered until a button is clicked or the
 * scene changes, so the tests send first, deal with the message, and then wait for the answer.
 */
#include "engine/device/LocalDevice.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/ui/TipsType.h"
#include "game/ui/TipsWindow.h"
#include "tests/support/Player.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;
using localserver::Fault;
using Place = SceneManager::Scene;

namespace {

Place CurrentPlace() { return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_; }

// A game whose player is in a scene that sends no requests by itself.
struct AtPlace : Game {
    AtPlace() {
        UseMasterContent({"TipsMaster"});
        NewPlayer(*this);
        // The game takes over the server's resource version before it enters the scene. With
        // different versions, requests would end in the "-4" message of the table below instead of
        // the failure under test.
        PlayerData().version.resource_version = server.api.resourceVersion;
        GoThere();
    }
    void GoThere() {
        // Does nothing if the player is already there, so a loop can call it before each row,
        // whether or not the last row ended at the title.
        if (CurrentPlace() != Place::MULTI_COOP) SceneManager::instance()->SetNextScene(Place::MULTI_COOP);
        REQUIRE(Until([] { return CurrentPlace() == Place::MULTI_COOP; }));
    }
    // Tells the server that the player has finished the tutorial 1.
    Task<ClientAPIManager::Answer> ReportTutorial() {
        return ClientAPIManager::instance()->SendRequest(NewRequest<TutorialAPI>(std::vector{1}));
    }
    static std::string LabelOf(const Ref<CustomButton>& button) {
        return button->object().GetInChildren<Label>()->text;
    }
};

const std::string path = "/user/tutorial/finish";

}

TEST_CASE("a failed request shows one message at most, and its caller gets the error") {
    struct Row {
        Fault fault;
        // The beginning of the expected message, and the label of the button to press. Both are empty if no
        // message is expected.
        std::string text, button;
        std::string code;
        // The scene after the answer. Rows with the title button leave the co-op scene, and the
        // others stay in it.
        Place place;
    };
    const Row rows[] = {
        {{.status = 503, .code = "100", .message = "6時まで休みます"},
         "6時まで休みます",
         "タイトルへ",
         "100",
         Place::TITLE2},
        {{.status = 404}, "通信中にエラーが発生しました。（-404）", "タイトルへ", "-404", Place::TITLE2},
        {{.body = "?"}, "通信中にエラーが発生しました。（-2）", "タイトルへ", "-2", Place::TITLE2},
        {{.body = "{}"}, "通信中にエラーが発生しました。（-2）", "タイトルへ", "-2", Place::TITLE2},
        {{.cut = 10}, "サーバーに接続できませんでした。", "タイトルへ", "-1", Place::TITLE2},
        {{.status = 503}, "サーバーに接続できませんでした。", "タイトルへ", "-1", Place::TITLE2},
        {{.code = "908"}, "ログインの有効期限が切れました。", "タイトルへ", "908", Place::TITLE2},
        {{.masterVersion = 99}, "新しいデータがあります。", "タイトルへ", "-3", Place::TITLE2},
        {{.code = "903"}, "新しいバージョンのアプリがあります。", "ストアへ", "903", Place::MULTI_COOP},
        {{.code = "1002"}, "エラーが発生しました。（1002）", "閉じる", "1002", Place::MULTI_COOP},
        {{.code = "77777"}, "エラーが発生しました。（77777）", "閉じる", "77777", Place::MULTI_COOP},
        {{.code = "10005"}, "", "", "10005", Place::MULTI_COOP},
        {{.resourceVersion = 99}, "新しいデータが公開されました。", "OK", "-4", Place::MULTI_COOP},
    };
    AtPlace game;
    for (const Row& row : rows) {
        CAPTURE(row.code);
        game.GoThere();
        // The rows leave out the path because it is the same for all of them. It is filled in on a
        // copy, since the table is const.
        Fault fault = row.fault;
        fault.path = path;
        game.server.api.InjectFault(fault);
        auto answer = game.ReportTutorial();
        if (!row.button.empty()) {
            auto window = WaitForPopup(game);
            REQUIRE(window);
            CHECK(window->_bodyLabel->text.starts_with(row.text));
            // A message with one choice may use either button, so the test takes the first if it
            // is active and the second otherwise.
            bool first = window->_button1->IsActive();
            auto button = first ? window->_button1 : window->_button2;
            CHECK(AtPlace::LabelOf(button) == row.button);
            // The caller must not get its answer while the message is still open. Without this
            // check, an answer given too early would go unnoticed.
            CHECK_FALSE(answer.IsDone());
            game.fingers.Click(*button);
        }
        auto given = game.Run(answer);
        REQUIRE(given.error);
        CHECK(given.error->code == row.code);
        CHECK(given.playerInformed == !row.button.empty());
        // Gives a wrong scene change time to happen. Rows that expect to stay in the co-op scene
        // would otherwise pass at once, before a change to the title had begun.
        game.StepFrames(60);
        CHECK(game.Until([&] { return CurrentPlace() == row.place; }));
        CHECK(CustomButton::InputEnabled());
    }
    CHECK(LocalDevice::QuitWanted());
    // A request without a fault succeeds at the end, so none of the failures above has a lasting
    // effect.
    CHECK(game.Run(game.ReportTutorial()));
}

TEST_CASE("a request to an overloaded server is retried with the same retry key") {
    AtPlace game;
    for (const int status : {429, 500, 502})
        game.server.api.InjectFault({.path = path, .status = status});
    auto answer = game.ReportTutorial();
    // Each of the three faults opens a message of its own, and its second button sends the request
    // again.
    for (int tries = 0; tries < 3; ++tries)
        game.fingers.Click(*WaitForPopup(game)->GetButton2());
    CHECK(game.Run(answer));
    std::set<std::string> keys;
    for (const auto& [asked, key] : game.server.api.Calls())
        if (asked == path) keys.insert(key);
    // Three failed tries and the one that succeeds make 4 requests. The set below keeps equal keys
    // once, so a size of 1 means that all four carried the same key.
    CHECK(game.server.api.CountRequests(path) == 4);
    CHECK(keys.size() == 1);
}

TEST_CASE("requests that fail for the same reason share one message") {
    AtPlace game;
    game.server.api.InjectFault({.path = path, .times = 2, .code = "1002"});
    auto first = game.ReportTutorial(), second = game.ReportTutorial();
    // Both failures must have arrived before the click. If the second came later, it could open a
    // message of its own and the test would no longer show that one is shared.
    REQUIRE(game.Until([] { return !ClientAPIManager::instance()->isRequestExist(); }));
    game.fingers.Click(*WaitForPopup(game)->GetButton1());
    CHECK(game.Run(first).playerInformed);
    CHECK(game.Run(second).playerInformed);
}

TEST_CASE("the tips window closes even if the server refuses to mark the tips as read") {
    AtPlace game;
    // Closing the window sends the request to this path, so the fault strikes while the window is
    // on its way out.
    game.server.api.InjectFault({.path = path, .code = "903"});
    UIManager::instance()->OpenTipsWindow(TipsType::AbilityMenu, true);
    game.fingers.Click(*game.WaitForWindow<TipsWindow>()._close_button);
    game.fingers.Click(*WaitForPopup(game)->GetButton1());
    CHECK(game.Until([] { return !Game::Find<TipsWindow>(); }));
}

TEST_CASE("tips, pop-ups and questions close with the scene that they belong to") {
    AtPlace game;
    game.server.api.InjectFault({.path = path, .cut = 10});
    auto answer = game.ReportTutorial();
    REQUIRE(WaitForPopup(game));
    UIManager::instance()->OpenTipsWindow(TipsType::AbilityMenu, true);
    UIManager::instance()->OpenWebBrowser("https://localhost");
    game.WaitForWindow<TipsWindow>();
    // Calls the scene manager directly, because GoThere does nothing when the player is already in
    // this scene.
    SceneManager::instance()->SetNextScene(Place::MULTI_COOP);
    REQUIRE(game.Until([] { return CurrentPlace() == Place::MULTI_COOP; }));
    // Nobody has clicked a button here. The change of scene alone must finish the waiting request,
    // or its caller would hang.
    CHECK(game.Run(answer).playerInformed);
    game.StepFrames(60);
    CHECK_FALSE(Game::Find<TipsWindow>());
    CHECK_FALSE(Game::Find<CommonWindow>());
    CHECK(CustomButton::InputEnabled());
    int backs = 0;
    AndroidBackKeyManager::instance()->AddEvent([&] { ++backs; });
    Input::Set("<Keyboard>/escape", 1);
    game.StepFrames(1);
    // The new handler gets the key press exactly once, which also shows that no closed window
    // still holds on to the back key.
    CHECK(backs == 1);
}
