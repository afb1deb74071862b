/*
 * Finishes a co-op battle: reports the outcome to the server, shows the result and leaves for the
 * next scene. The room calls BattleEnd, which writes the outcome to the battle's shared data and
 * starts Report; Exit waits until Report has set is_end. The reply lands in quest_end, which the
 * popup shows, and its canRematch affects where the player goes. The rules meet only through this
 * data, so the reply must be stored before the other rules read it.
 */
#include "game/battle/rules/coop/CoopQuestEnd.h"

#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/PlayerUI.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/core/NetworkUtility.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/platform/SceneHelpers.h"

namespace solvane::Battle::BattleContext {

// Report to the server

Task<> RequestMultiCoopQuestEndComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    quest_end = in_context_data.As<IAPIMultiCoopQuestEnd>();
    battle_end = in_context_data.As<IBattleEndEvent>();
    time_limit = in_context_data.As<IBCGameOverTimeData>();
    rematch = in_context_data.As<ICanRematch>();
    // Init runs again before a retry, and a flag left from the last battle would block the new
    // report or end the wait in Exit early.
    is_announced = is_end = false;
    if (const auto room = MultiManager::instance()->GetRoom())
        room->AddBattlEendAtion({this, &RequestMultiCoopQuestEndComponent::BattleEnd});
    co_return;
}

void RequestMultiCoopQuestEndComponent::BattleEnd(BattleResult in_result, float in_time,
                                                  int in_dead_enemy_count) {
    // Only the first announcement counts; another one would send a second report.
    if (std::exchange(is_announced, true)) return;
    battle_end->result = in_result;
    quest_end->is_clear = in_result == BattleResult::Clear;
    // With a limit of 180 and an in_time of 50, a win stores 130; any other result stores the full
    // 180. Fractions are cut off.
    quest_end->clear_time = int(time_limit->time_limit - (quest_end->is_clear ? in_time : 0));
    Report(in_dead_enemy_count).Forget();
}

Task<> RequestMultiCoopQuestEndComponent::Report(int dead_enemy_count) {
    // Don't wait forever, because the report of an enemy's death may have been lost.
    constexpr double patience = 10;
    const double latest = Time::UnscaledNow() + patience;
    co_await Until([=, this] { return HasCounted(dead_enemy_count) || Time::UnscaledNow() > latest; });
    // If RequestAPI fails, the game goes to the title, and this function doesn't continue. MainScene then
    // finds `is_multi_api_error` still set, and ends the session.
    const auto temp = GameDataAccessor::instance()->temp;
    temp->is_multi_api_error = true;
    co_await RequestAPI();
    temp->is_multi_api_error = false;
    rematch->can_rematch = quest_end->responce.canRematch;
    // Set last, because it lets Exit continue, and can_rematch must be stored by then.
    is_end = true;
}

Task<> RequestMultiCoopQuestEndComponent::RequestAPI() {
    auto api = std::make_shared<ClientAPI::MultiCoopQuestEndApi>();
    api->SetRequestParam(quest_end->is_clear, quest_end->clear_time);
    co_await ClientAPI::ClientAPIManager::instance()->SendRequired(this, api);
    // Assigns only the ResponceCoopQuestEnd part of the reply; anything else that `responce` holds
    // stays as it was.
    static_cast<ClientAPI::ResponceCoopQuestEnd&>(quest_end->responce) = *api->response();
}

Task<> RequestMultiCoopQuestEndComponent::Exit() {
    if (const auto session = BattleSession::Current())
        session->GameState = BattleSession::NetworkGameState::Lobby;
    // The second condition ends the wait if this object is removed before the report is done.
    co_await Until([this] { return is_end || IsDestroyed(); });
}

Task<> RequestEMultiCoopQuestEndComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    // Set before the base class registers BattleEnd, since Report reads it through HasCounted.
    dead_count_data = in_context_data.As<IEnemyDeadCountData>();
    return RequestMultiCoopQuestEndComponent::Init(in_context_data);
}

bool RequestEMultiCoopQuestEndComponent::HasCounted(int in_dead_enemy_count) const {
    // If 5 deaths are announced and 4 are listed, Report keeps waiting until the fifth arrives or
    // its time is up.
    return int(dead_count_data->dead_enemy_id_list.size()) >= in_dead_enemy_count;
}

Task<> RequestEMultiCoopQuestEndComponent::RequestAPI() {
    std::vector<int> enemy_ids;
    // One entry for each death, so an enemy_id can occur several times.
    for (const auto& enemy : dead_count_data->dead_enemy_id_list)
        enemy_ids.push_back(enemy.enemy_id);
    auto api = std::make_shared<ClientAPI::EventMultiCoopQuestEndApi>();
    api->SetRequestParam(quest_end->is_clear, quest_end->clear_time, enemy_ids);
    co_await ClientAPI::ClientAPIManager::instance()->SendRequired(this, api);
    quest_end->responce = *api->response();
}

// The result

Task<> MultiCoopResultPopupComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    quest_end = in_context_data.As<IAPIMultiCoopQuestEnd>();
    const auto address = in_context_data.As<IResultUIAddressableName>();
    if (!ParticipateIf(quest_end && address)) co_return;
    // Removes the popup of the previous try, because Init is called before a retry too.
    OnRemove();
    result_popup_object = co_await SystemUtility::CreateAssetObject(address->result_ui_addressable_name,
                                                                    PlayerUI::instance()->resultParent);
    // Loaded before the battle and kept hidden, so that Exit only has to show it.
    if (result_popup_object) result_popup_object->SetActive(false);
}

void MultiCoopResultPopupComponent::OnRemove() {
    if (result_popup_object) SceneObject::Remove(result_popup_object.Get());
}

Task<> MultiCoopResultPopupComponent::Exit() {
    if (const auto session = BattleSession::Current()) session->DeleteAllNetworkPawn();
    // If the player is in the options menu, show the result when that menu is closed.
    const auto menus = MenuManager::instance();
    co_await Until([=, this] { return IsDestroyed() || !menus->IsEnableMenuScene(MenuScene::Option); });
    // The wait also ends when this object is removed; the exception keeps the popup code from
    // running then.
    if (IsDestroyed()) throw Cancelled();
    PlayerUI::instance()->Out();
    const auto popup = result_popup_object ? result_popup_object->Get<CoopResultPopup>() : nullptr;
    if (popup) co_await popup->Show(quest_end);
}

// SendMultiCoopSceneComponent: returns to the lobby

Task<> SendMultiCoopSceneComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    rematch = in_context_data.As<ICanRematch>();
    co_return;
}

// Leaves the battle first, then waits for the fade to finish, and only then changes the scene.
Task<> SendMultiCoopSceneComponent::Exit() {
    if (const auto session = BattleSession::Current()) session->LeaveBattle();
    // Turns the callback of FadeOut into something that can be awaited.
    const TaskSource<> faded;
    UIManager::instance()->FadeOut(0.1f, [faded] { faded.SetResult(); });
    co_await faded.task();
    // The old multiplayer mode returns to its own scene whatever can_rematch says. Otherwise a
    // refused rematch opens an error popup instead of setting a scene here. Data without
    // ICanRematch count as permission, so the player gets to MULTI_COOP.
    if (MainUtility::IsOldMulti())
        SceneManager::instance()->SetNextScene(SceneManager::Scene::DEBUG_MULTIPLAY);
    else if (rematch && !rematch->can_rematch)
        NetworkUtility::OpenErrorPopup(true, "System", "ROOMBREAK_UP_TITLE", "Multiplay",
                                       "ROOM_BREAK_UP_TRY_POINT_LOST");
    else
        SceneManager::instance()->SetNextScene(SceneManager::Scene::MULTI_COOP);
}

}
