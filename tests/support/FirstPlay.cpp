#include "tests/support/FirstPlay.h"

#include "engine/ui/Canvas.h"
#include "game/adventure/engine/DownloadVoicePopup.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/ui/BattleResultPopup.h"
#include "game/battle/ui/PlayerRankUp.h"
#include "game/battle/ui/QuestResultPopup.h"
#include "game/field/free/BackgroundNpcManager.h"
#include "game/menus/home/HomeGachaInfoWindow.h"
#include "game/menus/home/HomeScene.h"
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
#include "game/ui/InfoCheckWindow.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TipsWindow.h"
#include "game/ui/TutorialMask.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace engine;
using namespace solvane;

std::string FirstPlay::Point() {
    const int quest = QuestUtility::GetCurrentMainQuest();
    return fmt::format("{} {}-{} {}", int(Place()), quest, quest ? QuestUtility::GetStep(quest) : 0,
                       PlayerData().tutorial.size());
}

void FirstPlay::Act() {
    frameSeconds = 0.1;
    // Nobody is there who would take time.
    if (auto* crowd = Find<BackgroundNpcManager>()) crowd->SetCreateEnables(false);
    if (Answer() || !CustomButton::InputEnabled()) return;
    if (const auto* lesson = Find<TutorialMask>(); lesson && Follow(*lesson)) return;
    if (const CustomButton* way = WayOn()) return fingers.Click(*way);
    if (auto* party = Find<PartyMenuScene>()) return FormParty(*party);
    GoOn();
}

void FirstPlay::GoOn() {
    if (const auto battle = BattleManager::instance())
        GameDataAccessor::instance()->temp->debug_parameter.battle_end = battle->IsBattleState();
    if (Place() == SceneManager::Scene::MAIN) return PlayQuest(*this, QuestUtility::GetCurrentMainQuest());
    if (const auto* story = Find<QuestMenuScene>()) {
        const auto& scenes = *story->freeSceneScrollView;
        const auto* scene = scenes.IsActive() ? scenes.GetCellView(scenes.GetFocusIndex()) : nullptr;
        if (scene) fingers.Click(*scene->_cell_button);
    } else if (const auto* home = Find<HomeScene>(); home && home->IsIdle())
        fingers.Click(*home->_mainStoryButton);
}

// Of a window that can be used.
template <class Window> static void Look(const CustomButton*& way, Ref<CustomButton> Window::* button) {
    const auto* window = way ? nullptr : Game::Find<Window>();
    if (const auto* moving = dynamic_cast<const WindowTransition*>(window);
        moving && (moving->IsOpening() || moving->IsClosing()))
        return;
    if (window && (window->*button)->IsActiveAndInteractable()) way = (window->*button).Get();
}

const CustomButton* FirstPlay::WayOn() {
    const CustomButton* way = nullptr;
    Look(way, &DownloadVoicePopup::_okButton);
    Look(way, &TipsWindow::_close_button);
    Look(way, &TipsWindow::_next_button);
    Look(way, &PlayerRankUp::_screenButton);
    Look(way, &LoginBonusRewardPopup::_any_input_button);
    Look(way, &LoginBonusMenuScene::_any_input_button);
    Look(way, &HomeGachaInfoWindow::_skip_button);
    Look(way, &InfoCheckWindow::_button);
    Look(way, &QuestResultPopup::_button);
    Look(way, &BattleResultPopup::_closeButton);
    Look(way, &QuestMenuClearRewardPopup::_button);
    Look(way, &MainQuestSelectWindow::_ok_button);
    Look(way, &QuestMenuBattleInfoPopup::_okButton);
    return way;
}

// Reads what it says, or uses what it points at.
bool FirstPlay::Follow(const TutorialMask& lesson) {
    if (lesson._button->IsActive()) {
        fingers.Click(*lesson._button);
        return true;
    }
    const Box hole = lesson._unmask->hole;
    if (!lesson._mask->IsActive() || hole.size.x == 0) return false;
    const auto hits =
        HitsAt(Rect::Of(lesson.object())->ToScreen() * glm::vec3(hole.min + hole.size / 2.0f, 1));
    const auto button = hits.empty() ? nullptr : hits.front()->object().GetInParents<CustomButton>();
    if (button) fingers.Click(*button);
    return true;
}

void FirstPlay::FormParty(PartyMenuScene& menu) {
    const auto& party = PlayerData().party.at(0).party_style_parameters;
    for (const auto& style : menu._styles) {
        int id = 0;
        style->TryGetStyleId(id);
        if (party.at(1).style_id == 0 && id != party.at(0).style_id) return fingers.Click(*style->Button());
    }
    const auto& start = menu._dailyQuestStartButton;
    fingers.Click(start->IsActive() ? *start : *menu._backButton->_button);
}
