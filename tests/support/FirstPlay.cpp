/*
 * Plays the story one decision at a time: `Act` looks at the screen afresh on each call and takes
 * the first step that applies. `Answer` comes first, then the tutorial's pointer, windows that can
 * be closed, the player's own wish, and the party menu. `PlayOn` is reached only when none of
 * these has ended the turn; it ends the fight, plays the quest, or leads from a menu or the home
 * screen back to the story.
 */
#include "tests/support/FirstPlay.h"

#include "engine/ui/Canvas.h"
#include "game/adventure/engine/DownloadVoicePopup.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/ui/BattleResultPopup.h"
#include "game/battle/ui/PlayerRankUp.h"
#include "game/battle/ui/QuestResultPopup.h"
#include "game/field/free/BackgroundNpcManager.h"
#include "game/menus/gacha/GachaPerformanceMenuScene.h"
#include "game/menus/home/HomeGachaInfoWindow.h"
#include "game/menus/home/HomeScene.h"
#include "game/menus/party/PartyMemberSelect.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/menus/quest/MainQuestSelectWindow.h"
#include "game/menus/quest/QuestMenuBattleInfoPopup.h"
#include "game/menus/quest/QuestMenuClearRewardPopup.h"
#include "game/menus/quest/QuestMenuScene.h"
#include "game/menus/rewards/LoginBonusMenuScene.h"
#include "game/menus/rewards/LoginBonusRewardPopup.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/BackButton.h"
#include "game/ui/Badge.h"
#include "game/ui/ChoiceScrollView.h"
#include "game/ui/DemoControls.h"
#include "game/ui/InfoCheckWindow.h"
#include "game/ui/SoundOptionPopup.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TipsWindow.h"
#include "game/ui/TutorialMask.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace engine;
using namespace solvane;

std::string FirstPlay::DescribeProgress() {
    // Quest 0 means that there is no current main quest, so no step is looked up for it. Scene 3,
    // quest 12 at step 4 and 7 tutorials give "3 12-4 7".
    const int quest = QuestUtility::GetCurrentMainQuest();
    return fmt::format("{} {}-{} {}", int(CurrentScene()), quest, quest ? QuestUtility::GetStep(quest) : 0,
                       PlayerData().tutorial.size());
}

// `Act` repeats this on each call, because a crowd manager that appears later has to be switched
// off too.
void FirstPlay::Hurry() {
    frameSeconds = 0.1;
    // Without passers-by the frames are computed faster.
    if (auto* crowd = Find<BackgroundNpcManager>()) crowd->SetCreateEnables(false);
}

// The topmost menu, or null.
static MenuSceneBase* Menu() {
    const auto menus = FindAll<MenuSceneBase>();
    // Menus are compared by the sorting order of their first canvas, so each open menu must have
    // at least one.
    const auto top = std::ranges::max_element(
        menus, {}, [](const auto& menu) { return menu->_canvasList.at(0)->sortingOrder; });
    return top == menus.end() ? nullptr : top->Get();
}

void FirstPlay::Act() {
    Hurry();
    if (Answer() || !CustomButton::InputEnabled()) return;
    const auto battle = BattleManager::instance();
    const bool is_fighting = battle && battle->IsBattleState();
    // During a fight the mask is ignored, so that `PlayOn` can end the fight. If `Follow` finds
    // nothing to press or wait for, the turn goes on with the steps below.
    if (const auto* tutorial = Find<TutorialMask>(); tutorial && !is_fighting && Follow(*tutorial)) return;
    if (const CustomButton* way = WayOn()) return fingers.Click(*way);
    if (const CustomButton* wish = is_fighting ? nullptr : Wish()) return fingers.Click(*wish);
    MenuSceneBase* menu = Menu();
    if (auto* party = dynamic_cast<PartyMenuScene*>(menu)) return FormParty(*party);
    // A tutorial has opened another menu on top of the party menu: go back to the party menu.
    if (menu && menu->_backButton && Find<PartyMenuScene>())
        return Press(*menu->_backButton->_button, "buttonEast");
    PlayOn();
}

void FirstPlay::PlayOn() {
    // Copies the battle state instead of setting true, so the flag falls back to false on the next
    // call after the fighting has ended.
    if (const auto battle = BattleManager::instance())
        GameDataAccessor::instance()->temp->debug_parameter.battle_end = battle->IsBattleState();
    MenuSceneBase* menu = Menu();
    if (!menu && CurrentScene() == SceneManager::Scene::MAIN)
        return PlayQuest(*this, QuestUtility::GetCurrentMainQuest());
    if (const auto* story = dynamic_cast<QuestMenuScene*>(menu)) {
        const auto& scenes = *story->freeSceneScrollView;
        // While the list is inactive there is no focused cell, and the turn passes without a
        // press.
        const auto* scene = scenes.IsActive() ? scenes.GetCellView(scenes.GetFocusIndex()) : nullptr;
        if (scene) fingers.Click(*scene->_cell_button);
    } else if (menu && menu->_backButton) {
        // A tutorial has opened this menu: go back.
        Press(*menu->_backButton->_button, "buttonEast");
    } else if (const auto* home = Find<HomeScene>(); home && home->IsIdle())
        fingers.Click(*home->_mainStoryButton);
}

// Sets `way` to the button of an open window of this type, unless an earlier call has set it.
template <class Window> static void Look(const CustomButton*& way, Ref<CustomButton> Window::* button) {
    // Once `way` is set, `window` stays null and the rest does nothing, so the first match wins.
    const auto* window = way ? nullptr : Game::Find<Window>();
    // A window that is still opening or closing is left alone until a later call. The cast gives
    // null for window types without transitions, which skips this check.
    if (const auto* moving = dynamic_cast<const WindowTransition*>(window);
        moving && (moving->IsOpening() || moving->IsClosing()))
        return;
    if (window && (window->*button)->IsActiveAndInteractable()) way = (window->*button).Get();
}

// The order of the calls is the priority. For `TipsWindow`, the next button is chosen only while
// the close button can't be pressed, so the pages are turned until the window can be closed.
const CustomButton* FirstPlay::WayOn() {
    const CustomButton* way = nullptr;
    Look(way, &DownloadVoicePopup::_okButton);
    Look(way, &TipsWindow::_close_button);
    Look(way, &TipsWindow::_next_button);
    Look(way, &PlayerRankUp::_screenButton);
    Look(way, &LoginBonusRewardPopup::_any_input_button);
    Look(way, &LoginBonusMenuScene::_any_input_button);
    Look(way, &HomeGachaInfoWindow::_skip_button);
    Look(way, &GachaPerformanceMenuScene::_any_input_button);
    Look(way, &InfoCheckWindow::_button);
    Look(way, &QuestResultPopup::_button);
    Look(way, &BattleResultPopup::_closeButton);
    Look(way, &QuestMenuClearRewardPopup::_button);
    Look(way, &MainQuestSelectWindow::_ok_button);
    Look(way, &QuestMenuBattleInfoPopup::_okButton);
    Look(way, &SoundOptionPopup::_button1);
    Look(way, &DemoPaused::_resume);
    return way;
}

// Confirms the text of a tutorial, or presses the control that the tutorial points at.
bool FirstPlay::Follow(const TutorialMask& tutorial) {
    if (tutorial._button->IsActive()) {
        fingers.Click(*tutorial._button);
        return true;
    }
    const Box hole = tutorial._unmask->hole;
    // A hole without width points at nothing, so the caller may do something else.
    if (!tutorial._mask->IsActive() || hole.size.x == 0) return false;
    // Aims at the middle of the hole, converted from the mask's own coordinates to the screen:
    // `min` (100, 40) and `size` (60, 20) give (130, 50) before the conversion.
    const auto hits = HitsAt(tutorial._unmask->rect().ToScreen() * glm::vec3(hole.min + hole.size / 2.0f, 1));
    // The front hit may be a part of a button, such as its label, so the button is searched for
    // among the parents.
    const auto button = hits.empty() ? nullptr : hits.front()->object().GetInParents<CustomButton>();
    if (button) fingers.Click(*button);
    // Also true if no button was hit: the tutorial still points at something, so this turn must
    // not press anything else.
    return true;
}

// The member list is handled first, because it is open in addition to the party menu. Without an
// active start button there is no quest to start here, so the player goes back.
void FirstPlay::FormParty(PartyMenuScene& menu) {
    const auto& start = menu._dailyQuestStartButton;
    if (const auto* members = Find<PartyMemberSelect>()) {
        // Without a tutorial there is nothing to do in this list.
        if (!Find<TutorialMask>()) fingers.Click(*members->_backButton->_button);
        return;
    }
    fingers.Click(start->IsActive() ? *start : *menu._backButton->_button);
}
