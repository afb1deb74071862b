/*
 * Runs the steps of the quest menu that lie between its pages: loading, confirming a battle,
 * handing over to the party menu, showing rewards, checking tutorials and leaving. A state reports
 * its outcome to the menu as an event instead of entering the next state itself. The states share
 * their data through the scene, above all the chosen quest, the start flag and the page to return
 * to. The result of a played story must survive the reward popup, because the tutorial check
 * afterwards still reads it and then clears it.
 */
#include "game/menus/quest/QuestMenuStates.h"

#include "engine/core/Ranges.h"
#include "game/adventure/engine/AdventureDownloadVoice.h"
#include "game/core/MenuScene.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/home/MenuTutorials.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/menus/quest/QuestMenuBattleInfoPopup.h"
#include "game/menus/quest/QuestMenuChapterInfo.h"
#include "game/menus/quest/QuestMenuClearRewardPopup.h"
#include "game/quest/PlayStory.h"
#include "game/ui/CreatePopup.h"

namespace solvane {

// The start quest is selected after loading has finished. SelectStartQuest returns a page as a
// StateEvent, so its result can be sent on directly.
Task<> QuestMenuInitializeState::Load() {
    co_await menu().LoadContents();
    menu().SendEvent(menu().SelectStartQuest());
}

Task<> QuestMenuBattleInfoState::Show() {
    // The popup is created on the first visit and kept in this state. Later visits reuse it, so
    // Setup must run each time to replace the previous quest's details.
    auto& popup = _questMenuBattleInfoPopup;
    if (!popup) {
        popup = co_await SystemUtility::InstantiateAssetObject<QuestMenuBattleInfoPopup>(
            "QuestMenu/QuestMenuBattleInfoPopup", menu()._popupParent);
        popup->Initialize();
    }
    popup->Setup(menu()._select_free_scene_data);
    const bool is_wanted = co_await popup->Ask() == Choice::Ok;
    popup->Close();
    menu().SendEvent(is_wanted ? QuestMenuScene::StateEvent::Next : QuestMenuScene::StateEvent::Back);
}

void QuestMenuBattleStartState::Enter() {
    auto quest = std::make_shared<PartyMenuSceneInitParameter>();
    quest->sceneType = PartyMenuScene::SceneType::MainStory;
    quest->value1 = menu()._select_free_scene_data->questId;
    // Both arguments are ignored: however the party menu ends, the quest menu goes back.
    const auto come_back = [this](MenuScene, const MenuSceneResultParameterPtr&) {
        menu().SendEvent(QuestMenuScene::StateEvent::Back);
    };
    MenuManager::instance()->Open(MenuScene::Party, {._onEndEvent = {this, come_back}}, std::move(quest));
}

Task<> QuestMenuStoryResultState::Show() {
    // This is a copy, because the coroutine waits below. The original stays in place for
    // SetTutorialItem.
    const MainStoryResultParameter result = GameDataAccessor::instance()->temp->main_story_result_parameter;
    const auto popup = co_await CreatePopup<QuestMenuClearRewardPopup>(
        "QuestMenu/QuestMenuClearRewardPopup", menu()._popupParent,
        QuestMenuClearRewardPopup::InitData{{}, *result.reward, result.playerExp, menu()._popupParent});
    co_await popup->Ask();
    menu().SendEvent(QuestMenuScene::StateEvent::Back);
}

void QuestMenuCheckTutorialState::Enter() {
    // Stores newly won tutorial flags before the tutorials are asked whether they are due.
    SetTutorialItem();
    // The tutorials for these menus begin on the home screen. Close the quest menu if a tutorial is due.
    // QuestMenuScene::CheckTutorial handles the tutorial for MenuScene::CharacterUpgrade.
    constexpr MenuScene opened[] = {MenuScene::DailyQuest, MenuScene::Arena, MenuScene::EventTeamConflict,
                                    MenuScene::Quest};
    const bool is_due =
        std::ranges::any_of(opened, [](MenuScene menu) { return MenuTutorial::About(menu)->IsDue(); });
    menu().SendEvent(is_due ? QuestMenuScene::StateEvent::Close : menu()._from_state);
}

void QuestMenuCheckTutorialState::SetTutorialItem() {
    const auto data = GameDataAccessor::instance();
    auto& known = data->system->tutorial;
    // Takes the result and leaves an empty one, so the same rewards aren't processed again. If
    // flag 3 is known and the rewards hold flags 3 and 5, just 5 is added.
    const auto result = std::exchange(data->temp->main_story_result_parameter, {});
    for (const ClientAPI::InsItemData& item : result.reward->addItemList)
        if (item.itemType == int(ItemType::TutorialFlag) && !Contains(known, item.itemId))
            known.push_back(item.itemId);
}

Task<> QuestMenuCloseState::Leave() {
    // Resets the flag while reading it. Otherwise, after a failed start, a later attempt to close
    // the menu would start the quest again.
    if (!std::exchange(menu()._is_start_quest, false)) co_return menu().Close();
    AdventureVoiceDLInfoSetting::SettingDL();
    // If the scene can't be started, let the player choose another one.
    if (!co_await PlayStory(menu()._select_free_scene_data->questId))
        menu().SendEvent(QuestMenuScene::StateEvent::Back);
}

}
