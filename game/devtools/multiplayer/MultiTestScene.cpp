/*
 * Drives MultiManager from debug buttons and polls its state into labels in each frame. Starting
 * the lobby delivers session lists, and the join button uses an entry kept from them, so a join
 * needs an earlier lobby visit that found a session. The lobby, creation and join calls share one
 * lobby id, built when the scene starts. Once the room's state turns to Game, the scene begins the
 * co-op battle a single time.
 */
#include "game/devtools/multiplayer/MultiTestScene.h"

#include "engine/core/Log.h"
#include "engine/network/SessionService.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/lobby/CoopStart.h"
#include "game/multiplayer/lobby/MultiCoopScene.h"
#include "game/net/api/CoopAPI.h"
#include "game/net/api/Fetch.h"

namespace solvane {

// Creating and joining share this constant, so both sides of a test present the same password.
constexpr const char* test_passward = "test";

// The entries are unbound member pointers, so a caller must supply the scene on which to invoke
// them.
const std::vector<std::pair<const char*, void (MultiTestScene::*)()>>& MultiTestScene::Buttons() {
    static const std::vector<std::pair<const char*, void (MultiTestScene::*)()>> buttons = {
        {"StartLobby", &MultiTestScene::PushStartLobby},
        {"EndLobby", &MultiTestScene::PushEndLobby},
        {"CreateSession", &MultiTestScene::PushCreateSession},
        {"JoinSession", &MultiTestScene::PushJoinSession},
        {"EndSession", &MultiTestScene::PushEndSession},
        {"SessionVisibleOn", &MultiTestScene::PushSessionVisibleOn},
        {"SessionVisibleOff", &MultiTestScene::PushSessionVisibleOff},
        {"GameStart", &MultiTestScene::PushGameStart},
        {"Home", &MultiTestScene::PushHome}};
    return buttons;
}

void MultiTestScene::OnStart() {
    // With the default fields this gives "V00Q0000".
    lobby_id = MultiVersion + QuestID;
    // The server's reply sets the character that the player uses in co-op.
    Fetch<ClientAPI::MultiCoopQuestListApi>().Forget();
}

// The buttons

void MultiTestScene::PushStartLobby() {
    MultiManager::instance()->StartLobby(lobby_id,
                                         {this,
                                          [this](const std::vector<SessionInfo>& sessions) {
                                              if (sessions.empty()) return;
                                              debug_session = sessions.front();
                                              log::Info("debug session name:{}", debug_session->name);
                                          }},
                                         {this, [](MultiManager::ResultType result) {
                                              // After ErrorConnect, MultiManager is still in its lobby state.
                                              // Leave that state, so that StartLobby works again.
                                              if (result == MultiManager::ResultType::ErrorConnect)
                                                  MultiManager::instance()->EndLobby();
                                          }});
}

void MultiTestScene::PushEndLobby() { MultiManager::instance()->EndLobby(); }

void MultiTestScene::PushCreateSession() {
    SessionProperties properties = MultiCoopScene::CreateSessionProperty();
    // ShowRoom reads this property back to tell whether the session has a password.
    properties["pw"] = test_passward;
    MultiManager::instance()->CreateSession(lobby_id, std::move(properties), MultiManager::PLAYER_MAX, {});
}

void MultiTestScene::PushJoinSession() {
    // Without a stored session there is no name to join, and reading the empty optional below
    // would be undefined behaviour.
    if (!debug_session) return log::Error("セッション情報がありません、一度ロビーに入ってください。");
    MultiManager::instance()->JoinSession(lobby_id, debug_session->name, {}, test_passward);
}

void MultiTestScene::PushEndSession() { MultiManager::instance()->EndSession(); }
void MultiTestScene::PushSessionVisibleOn() { MultiManager::instance()->SetSessionVisible(true); }
void MultiTestScene::PushSessionVisibleOff() { MultiManager::instance()->SetSessionVisible(false); }
void MultiTestScene::PushGameStart() { MultiManager::instance()->GameStart(); }

void MultiTestScene::PushHome() {
    // The session belongs to MultiManager, not to this scene, so it is ended explicitly before the
    // change to Home.
    PushEndSession();
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Home);
}

// The session's state

void MultiTestScene::OnFrame() {
    const auto sessions = MultiManager::instance();
    const SessionInfo* session = sessions->GetSessionInfo();
    // Prints true or false for whether an application id is set, not the id itself.
    status_text_AppID->text = fmt::format("AppID⇒{}", !SessionService::Application().empty());
    status_text_LobbyID->text = "LobbyID⇒" + lobby_id;
    status_text_Session->text = "Session⇒" + (session ? session->name : "NoSession.");
    const auto room = sessions->GetRoom();
    // ShowRoom needs both: it takes the session by reference and uses the room without a check of
    // its own.
    if (!room || !session) {
        room_text->text = "Room⇒NoRoom.";
        return;
    }
    ShowRoom(*session);
    // The exchange is evaluated only when the state is Game, so `end` stays false until then. In
    // the first such frame it yields the old false and Begin runs; in later frames it yields true,
    // and nothing in this scene resets it.
    if (room->GameState == BattleSession::NetworkGameState::Game && !std::exchange(end, true))
        Begin().Forget();
}

void MultiTestScene::ShowRoom(const SessionInfo& session) {
    const auto members = MultiManager::instance()->GetRoom()->Members();
    // Refers to the label's own string, so the appends below write straight into the label.
    std::string& text = room_text->text;
    text = fmt::format("SessionName⇒{}\nホスト名⇒{}", session.name, session.Text("un"));
    for (int i = 0; i < MultiManager::PLAYER_MAX; ++i)
        text += fmt::format("\nPlayer{} スタイルID⇒{}", i, session.Number(fmt::format("s{}", i)));
    text +=
        fmt::format("\n総戦闘力⇒{}\nコンディション⇒{}\nパスワード⇒{}\nメンバー数⇒{}", session.Number("po"),
                    session.Number("cd"), !session.Text("pw").empty(), members.size());
    // Goes through all places, not just the members. With two members, places 0 and 1 show names
    // and the others stay blank.
    for (size_t i = 0; i < size_t(MultiManager::PLAYER_MAX); ++i)
        text += fmt::format("\nメンバー{}⇒{}", i, i < members.size() ? members[i].user_name.Text() : "");
}

Task<> MultiTestScene::Begin() {
    log::Info("スタートゲーム：{}", quest_id);
    // The cover hides the screen while the battle starts. It is lifted here only if the battle
    // didn't begin; after a successful start this function leaves it up.
    co_await UIManager::instance()->Cover();
    if (co_await StartCoopBattle(quest_id, MultiManager::PLAYER_MAX) != CoopStart::Begun)
        UIManager::instance()->FadeIn();
}

}
