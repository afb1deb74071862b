/*
 * Takes the player from the home screen into its menus and back. States that use ShowMenuModal
 * pass their Show and Prepare to the menu manager, wait until the menu has closed and then run
 * Return, which sends Next. The gacha state and an accepted birthday invitation change the scene
 * instead. Requests such as a quest or gacha id wait in the home scene or the temporary data and
 * are cleared once used, so that a later visit doesn't repeat them.
 */
#include "game/menus/home/HomeMenuStates.h"

#include "game/core/MenuScene.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/ServerBadges.h"
#include "game/input/PageCursor.h"
#include "game/menus/home/BirthdayPageWindow.h"
#include "game/menus/home/EventMenus.h"
#include "game/menus/home/HomeCharacterAction.h"
#include "game/menus/home/HomeContentMenu.h"
#include "game/menus/home/HomeSubMenu.h"
#include "game/menus/home/PlayerStatus.h"
#include "game/menus/quest/QuestMenuScene.h"
#include "game/modes/team-conflict/EventTeamConflictMenuInitParamter.h"
#include "game/platform/BrightnessManager.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/InfoCheckWindow.h"
#include "game/ui/SystemUI.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

void HomeMenuState::Show(bool shown) {
    home().SetCanvasEnabled(shown);
    home()._homeCharacterAction->SetVisible(shown);
    // Showing the screen doesn't set the characters going again. HomeMainState::Enter does that
    // with Continue.
    if (!shown) home()._homeCharacterAction->Stop(true);
}

Task<> HomeMenuState::Return() {
    home()._uiSimpleAnimationPlayer->Play("In");
    if (restartsMusic_) home().PlayBgm();
    Go(Event::Next);
    co_return;
}

Task<> HomeMenuState::ShowMenuModal(MenuScene menu, MenuSceneInitParameterPtr parameter, bool fades) {
    // Show is virtual, so the pointer to the base method still reaches the override of the current
    // state, such as the one in HomePartyState.
    co_await MenuManager::instance()->ShowMenuModal(menu, std::move(parameter), {this, &HomeMenuState::Show},
                                                    fades, false,
                                                    [self = Ref(this)] { return self->Prepare(); });
    co_await Return();
}

void HomeMenuState::ShowFullScreenMenu(MenuScene menu, MenuSceneInitParameterPtr parameter) {
    home()._uiSimpleAnimationPlayer->Play("Out");
    ShowMenuModal(menu, std::move(parameter), true).Forget();
}

void HomeQuestState::Enter() {
    // Reading the id also resets it. An id of 12 opens the menu at quest 12, and the next visit
    // finds 0 and opens the menu without a parameter, unless a new id has been set.
    const int quest = std::exchange(GameDataAccessor::instance()->temp->quest_id, 0);
    if (quest == 0) return ShowFullScreenMenu(MenuScene::Quest);
    auto parameter = std::make_shared<QuestMenuSceneInitParameter>();
    parameter->questId = quest;
    home()._uiSimpleAnimationPlayer->SetLastFrame("Out");
    ShowMenuModal(MenuScene::Quest, std::move(parameter)).Forget();
}

Task<> HomePartyState::Prepare() {
    co_await home().SetHomeCharacterModel();
    // HomePartyState::Show ignores requests to show the screen, so this call to the base version
    // is what brings it back, once the new characters have loaded. An unqualified Show(true) would
    // leave the screen hidden.
    HomeMenuState::Show(true);
}

Task<> HomeEventState::Open() {
    if (co_await VisitEvent(home()._transitionValue, {this, &HomeEventState::Show},
                            [self = Ref(this)] { return self->Prepare(); })) {
        home()._homeContentMenu->_isBackFromEvent = true;
        co_return co_await Return();
    }
    // No menu has opened that would remove the load screen, so remove it here.
    UIManager::instance()->SystemUI()->DisplayLoadScreen(false);
    // Return is left out here, since it would play the "In" animation and start the music again
    // although no menu has covered the home screen.
    Go(Event::Next);
}

void HomeTeamConflictState::Enter() {
    auto parameter = std::make_shared<EventTeamConflictMenuInitParamter>();
    parameter->_isBackFromReslut = std::exchange(GameDataAccessor::instance()->temp->is_team_conflict, false);
    ShowFullScreenMenu(MenuScene::EventTeamConflict, std::move(parameter));
}

void HomePresentState::Enter() {
    home()._homeCharacterAction->Stop(false);
    ShowMenuModal(MenuScene::Present).Forget();
}

Task<> HomePresentState::Return() {
    // Enter hasn't played "Out", so the base version's "In" animation is left out as well.
    Go(Event::Next);
    co_return;
}

void HomeGemShopState::Enter() {
    if (MenuManager::instance()->IsEnableMenuScene(MenuScene::GemShop)) return Go(Event::Next);
    home()._homeCharacterAction->Stop(false);
    ShowMenuModal(MenuScene::GemShop, std::make_shared<MenuSceneInitParameter>()).Forget();
}

Task<> HomeGemShopState::Return() {
    Go(Event::Next);
    co_return;
}

void HomeDiaShopState::Exit() { BrightnessManager::instance()->SetBrightnessEnabled(false); }

void HomeGachaState::Enter() {
    home()._uiSimpleAnimationPlayer->Play("Out");
    // The gacha menu is a scene of its own, so its parameters travel in the temporary data and
    // this state sends no event. The gacha id is 0 if none was requested.
    GameDataAccessor::instance()->temp->gacha_menu_paramater = {
        .next_scene = SceneManager::Scene::Home, .gacha_id = std::exchange(home()._transitionValue, 0)};
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Gacha);
}

// If the cursor has no place yet, moves the cursor to `way`, the home screen's button for the menu that is
// opening. The cursor has no place if the menu opens as soon as the player arrives on the home screen.
static void BeginAt(HomeScene& home, const Ref<CustomButton>& way) {
    auto& cursor = home._uiSimpleAnimationPlayer->object().GetOrAdd<PageCursor>();
    if (!cursor.HasLastFocus()) cursor.MoveTo(way);
}

void HomeContentState::Enter() {
    BeginAt(home(), home()._contentButton);
    home()._homeContentMenu->Open();
}

void HomeSubMenuState::Enter() {
    BeginAt(home(), home()._subMenuButton);
    home()._homeCharacterAction->Stop(false);
    home()._homeSubMenu->Open();
}

void HomeSubMenuState::Exit() { BrightnessManager::instance()->SetBrightnessEnabled(false); }

Task<> HomeInfoState::Show() {
    co_await InfoCheckWindow::Show(home()._popupRoot, false, std::exchange(home()._transitionUrl, {}));
    InfoBadgeInfo::SetCompulsion();
    Go(Event::Next);
}

Task<> HomeBirthdayEventState::Show() {
    const int birthday = std::exchange(home()._transitionValue, 0);
    const bool is_coming = co_await BirthdayPageWindow::Ask(home()._popupRoot, birthday) == Choice::Ok;
    // Watch ends by changing the scene, so Next is sent only when the player declines.
    is_coming ? Watch(birthday).Forget() : Go(Event::Next);
}

Task<> HomeBirthdayEventState::Watch(int birthday) {
    co_await UIManager::instance()->Cover();
    const auto data = GameDataAccessor::instance();
    // These fields carry the choice into the main scene, so they must be set before SetNextScene.
    // The whole birthday struct is replaced, which returns members that aren't named here to their
    // defaults.
    data->game->birthday = {.birthdayFlag = true, .birthdayId = birthday};
    data->game->continued.valid = data->game->save_valid = false;
    data->temp->is_before_connect_field_move = true;
    SoundManager::instance()->Stop(0);
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
}

}
