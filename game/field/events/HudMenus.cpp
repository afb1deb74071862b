/*
 * Turns a press of a HUD button into a field event, a menu or a toast, and runs the events that
 * need more than a plain menu. OpenHudMenu doesn't wait for what it starts: the work goes on in
 * coroutines that end with a MainStateEvent. None lets the field go on, and Menu leaves it, after
 * the screen has been covered. Giving up a daily quest also needs the server's consent before the
 * player goes home.
 */
#include "game/field/events/HudMenus.h"

#include "game/core/LocalizeManager.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/FieldTutorials.h"
#include "game/field/events/MapjumpEvent.h"
#include "game/field/events/MenuEvent.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/DailyQuestAPI.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/Toast.h"

namespace solvane {

// Tells the player that the map can't be opened during a battle.
static Task<> SetToast() {
    const std::string text =
        co_await LocalizeManager::instance()->AsyncWaitGetLocalizedString("FieldSystem", "NO_MINIMAP");
    ToastManager::instance()->Show(ToastType::Normal, std::make_shared<ToastData>(text, "NO_MINIMAP"));
}

void OpenHudMenu(PlayerUI::MenuButtonID in_id) {
    const auto events = EventManager::instance();
    using enum PlayerUI::MenuButtonID;
    switch (in_id) {
    case Home:
        // During the home tutorial the question of LeaveQuestEvent is left out. The menu event
        // created here waits until the tutorial is no longer running, and then takes the player
        // home.
        if (HomeTutorialEvent::IsRunning()) return MenuEvent::CreateToHome();
        return void(events->CreateEvent<LeaveQuestEvent>(EventData("leave quest")));
    case Menu:
        return void(events->CreateEvent<SubMenuEvent>(EventData("open sub menu")));
    case MiniMap:
        return void(events->CreateEvent<Mapjump2DEvent>(EventData("2d map jump")));
    case Information:
        return void(events->CreateEvent<InformationEvent>(EventData("information")));
    case Toast:
        // The text is looked up asynchronously and this function is no coroutine, so the task is
        // left to finish by itself.
        return SetToast().Forget();
    case Arena:
        return MenuEvent::Create("to arena menu", MenuScene::Arena);
    case Member:
        return MenuEvent::Create("to member menu", MenuScene::CharacterUpgrade);
    case Style:
        return MenuEvent::Create("to style menu", MenuScene::Style);
    case Soul:
        return MenuEvent::Create("to soul menu", MenuScene::EquipUpgrade);
    case Team:
        return MenuEvent::Create("to team menu", MenuScene::Party);
    case EnemyCooldown:
        return MenuEvent::Create("to team menu", MenuScene::EnemyCooldown);
    case Pause:
        break;
    }
}

Task<MainStateEvent> SubMenuEvent::Run() {
    BlockMenus();
    using SubMenu = WindowBase<WindowInitDataBase, PopupTransition>;
    const auto made =
        co_await SystemUtility::CreateAssetObject("Home/SubMenu", PlayerUI::instance()->SafeAreaObject);
    // Null both if the object wasn't created and if it has no SubMenu component, so one test
    // covers both failures.
    const auto window = made ? made->Get<SubMenu>() : nullptr;
    if (!window) {
        UIManager::instance()->ShowInoperableMessage();
        co_return MainStateEvent::None;
    }
    BringToFront(*made);
    // Must be made before the window opens: the constructor records the party, and End compares
    // that record with the party after closing. If it were made later, a change of the party could
    // go unnoticed and the field would keep the old models.
    const MenusOverField menus;
    TaskSource<> closed;
    window->AddFinishCloseEvent([closed] { closed.SetResult(); });
    window->Initialize({});
    window->Open();
    // Closing isn't the only way out of this wait. If the window were destroyed without its
    // callback, a wait for `closed` alone would never end.
    co_await Until([closed, window] { return closed.IsDone() || !window; });
    // If the field was removed meanwhile, the window is gone too.
    if (!window) throw Cancelled();
    SceneObject::Remove(made.Get());
    menus.End();
    co_return MainStateEvent::None;
}

Task<MainStateEvent> LeaveQuestEvent::Run() {
    CommonWindowInitData data("Menu", "BACK_TO_HOME_POPUP_TITLE", "BACK_TO_HOME_POPUP_BODY");
    // Only Ok leaves the field. Any other answer keeps the player in the quest.
    if (co_await UIManager::instance()->Ask(std::move(data)) != Choice::Ok) {
        PlayerUI::instance()->In();
        co_return MainStateEvent::None;
    }
    co_await UIManager::instance()->Cover();
    co_return MainStateEvent::Menu;
}

Task<MainStateEvent> InformationEvent::Run() {
    const int quest_id = GameDataAccessor::instance()->game->quest_id;
    const auto quest = MasterDataAccessor::instance()->GetDailyQuestMaster(quest_id);
    // A quest without a row in the daily quest table has no goal to show, so the event ends
    // without a window.
    if (!quest) co_return MainStateEvent::None;
    co_await LocalizeManager::instance()->LoadStringTableAsync("DailyQuestMenu");
    CommonWindowInitData data;
    data._titleTableName = "DailyQuestMenu";
    data._titleKey = "DAILY_QUEST_CLEAR_CONDITION";
    // The body is passed as finished text, while the title and the buttons are passed as a table
    // and a key.
    data._bodyText = co_await LocalizeManager::instance()->AsyncWaitGetLocalizedString(
        "DailyQuestExplanation", quest->nameId);
    data._button1Parameter._tableName = data._button2Parameter._tableName = "DailyQuestMenu";
    data._button1Parameter._key = "DAILY_QUEST_CONTINUE";
    data._button2Parameter._key = "DAILY_QUEST_RETIRE";
    // The second button gives up the quest. Assign it to another gamepad button than usual, so that a player
    // who presses the usual one without reading doesn't lose the quest.
    data._controller_button2 = ControllerData::UICommonType::West;
    // Ok stands for the second button, so here it means giving up, not continuing.
    const bool gives_up = co_await UIManager::instance()->Ask(std::move(data)) == Choice::Ok;
    // Retire runs only after the player has agreed. If it returns false, the quest goes on as if
    // the player had declined.
    if (!gives_up || !co_await Retire(quest_id)) co_return MainStateEvent::None;
    co_await UIManager::instance()->Cover();
    co_return MainStateEvent::Menu;
}

// Changes the local quest data only after the server has accepted. True tells Run to take the
// player home.
Task<bool> InformationEvent::Retire(int quest_id) {
    auto api = std::make_shared<ClientAPI::QuestRetireAPI>();
    api->SetRequestParam(quest_id, int(QuestTypes::Daily));
    // If the server refuses, the quest continues.
    const bool is_over = bool(co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api));
    // The event can be destroyed while the request is under way, so this is tested after the wait.
    if (!is_over || IsDestroyed()) co_return false;
    QuestUtility::SetCurrentQuests(api->response()->currentQuestDatas);
    // Drops each quest of type Daily from the local list, not just the one with this id.
    std::erase_if(GameDataAccessor::instance()->system->current_quest,
                  [](const auto& quest) { return quest.questType == int(QuestTypes::Daily); });
    co_return true;
}

}
