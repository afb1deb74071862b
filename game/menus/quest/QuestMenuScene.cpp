/*
 * Holds what the pages of the quest menu share: the state machine, the story data, the current
 * selection, and the switches that turn input on and off. Begin sets up the machine and the
 * buttons, LoadContents loads texts and then the story data, and SelectStartQuest picks the first
 * selection and the page to open. From then on the pages drive the menu through SetPage, Appear,
 * EnablePage and DisablePage, and send events that follow the table in AddTransitions.
 * CheckTutorial can take over from a page.
 */
#include "game/menus/quest/QuestMenuScene.h"

#include "engine/ui/Canvas.h"
#include "game/core/LocalizeManager.h"
#include "game/core/MenuScene.h"
#include "game/core/SceneManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/input/ControllerData.h"
#include "game/menus/home/MenuTutorials.h"
#include "game/menus/quest/QuestMenuCells.h"
#include "game/menus/quest/QuestMenuChapterInfo.h"
#include "game/menus/quest/QuestMenuPages.h"
#include "game/menus/quest/QuestMenuStates.h"
#include "game/platform/SceneHelpers.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/BackButton.h"
#include "game/ui/ChoiceScrollView.h"
#include "game/ui/Notices.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TutorialMaskOrganizer.h"

namespace solvane {
namespace {

using QuestMachine = StateMachine<QuestMenuScene>;
using Tutorials = TutorialMaskOrganizer::Utility;

void AddTransitions(QuestMachine& machine) {
    using Event = QuestMenuScene::StateEvent;
    using Initialize = QuestMenuInitializeState;
    using Chapters = QuestMenuSelectChapterState;
    using Episodes = QuestMenuSelectQuestState;
    using Scenes = QuestMenuSelectSceneState;
    using BattleInfo = QuestMenuBattleInfoState;
    using BattleStart = QuestMenuBattleStartState;
    using Result = QuestMenuStoryResultState;
    using CheckTutorial = QuestMenuCheckTutorialState;
    using Close = QuestMenuCloseState;
    const auto lead = [&]<class From, class To>(Event event) { machine.AddTransition<From, To>(int(event)); };
    machine.SetStartState<Initialize>();
    // These three match the three events that SelectStartQuest can return.
    lead.operator()<Initialize, Chapters>(Event::SelectChapter);
    lead.operator()<Initialize, Episodes>(Event::SelectQuest);
    lead.operator()<Initialize, Scenes>(Event::SelectScene);
    lead.operator()<Chapters, Episodes>(Event::SelectQuest);
    lead.operator()<Episodes, Scenes>(Event::SelectScene);
    lead.operator()<Scenes, Close>(Event::Close);
    lead.operator()<Close, Scenes>(Event::Back);
    lead.operator()<Scenes, Episodes>(Event::SelectQuest);
    lead.operator()<Episodes, Chapters>(Event::SelectChapter);
    lead.operator()<Chapters, Close>(Event::Close);
    // The home button sends Close, and SetPage can show it on the pages of episodes and scenes.
    lead.operator()<Episodes, Close>(Event::Close);
    lead.operator()<Scenes, BattleInfo>(Event::Battle);
    lead.operator()<BattleInfo, BattleStart>(Event::Next);
    lead.operator()<BattleInfo, Scenes>(Event::Back);
    lead.operator()<BattleStart, BattleInfo>(Event::Back);
    // Appear can send StoryResult from whichever page opens first, so all three pages need this
    // transition.
    lead.operator()<Chapters, Result>(Event::StoryResult);
    lead.operator()<Episodes, Result>(Event::StoryResult);
    lead.operator()<Scenes, Result>(Event::StoryResult);
    lead.operator()<Result, CheckTutorial>(Event::Back);
    lead.operator()<CheckTutorial, Chapters>(Event::SelectChapter);
    lead.operator()<CheckTutorial, Episodes>(Event::SelectQuest);
    lead.operator()<CheckTutorial, Scenes>(Event::SelectScene);
    lead.operator()<CheckTutorial, Close>(Event::Close);
}

// Returns the next story quest: after the quest that the player has just played, or else after the latest
// cleared quest. Returns nullptr if no quest is cleared yet, or at the end of the story.
MasterRow<MainStoryQuestMasterData> NextStoryQuest() {
    const auto come_from = MenuManager::instance()->GetSceneInitParameter<QuestMenuSceneInitParameter>();
    const int last = come_from ? come_from->questId : QuestUtility::GetLatestClearedMainQuest();
    const auto next =
        last == 0 ? nullptr : MasterDataAccessor::instance()->GetReleaseMainQuestMasterData(last);
    // ChapterOf leaves out quests with isLastStory too, so the menu never tries to open on one of
    // them.
    return next && next->isLastStory == 0 ? next : nullptr;
}

// Returns the first chapter in progress. If all open chapters are cleared, returns the last of them.
QuestMenuData::Chapter ChapterInProgress(const std::vector<QuestMenuData::Chapter>& chapters) {
    // The list must not be empty, which holds because Chapters adds an entry for the coming
    // chapter. With Clear, Clear, Unopened the second chapter is returned, and with Clear,
    // InProgress, InProgress also the second.
    QuestMenuData::Chapter last = chapters.front();
    for (const auto& chapter : chapters) {
        if (chapter->_status_type == QuestStatusType::InProgress) return chapter;
        if (chapter->_status_type != QuestStatusType::Unopened) last = chapter;
    }
    return last;
}

bool Knows(TipsType tips) { return GameDataAccessor::instance()->IsEndTutorial(tips); }

}

std::string QuestMenuScene::GetControllerName(ControllerName name) {
    static constexpr const char* names[] = {"SelectChapter", "SelectQuest", "FreeScene"};
    // The enum's value is the index, so the names must keep the order of ControllerName. A
    // negative value becomes a huge size_t and gives "None" as well.
    return size_t(name) < std::size(names) ? names[size_t(name)] : "None";
}

Task<> QuestMenuScene::Begin() {
    _state_machine = Make<QuestMachine>(*this);
    AddTransitions(*_state_machine);
    DisablePage();
    _chapter_scroll_view->InitScrollView({this, &QuestMenuScene::ChangeFocusChapter});
    _episode_scroll_view->InitScrollView();
    freeSceneScrollView->InitScrollView();
    _left_slide_button->AddClickEvent({this, [this] { Slide(-1); }});
    _right_slide_button->AddClickEvent({this, [this] { Slide(1); }});
    _home_button->AddClickEvent({this, [this] {
                                     DisablePage();
                                     SoundManager::instance()->CommonPlayCRI(
                                         SoundManager::CommonSEType::Back);
                                     SendEvent(StateEvent::Close);
                                 }});
    _tips_button->Initialize(TipsType::MainStoryMenu, [] {
        SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Close);
    });
    co_return;
}

Task<> QuestMenuScene::LoadContents() {
    SoundManager::instance()->PlayStreamCRI("sv_bgm_story", "Sound/bgm_story", true, true, 1);
    std::vector<Task<>> texts;
    for (const char* table :
         {"MainStoryMenu", "MainStoryGroup", "MainStoryEpisodeName", "MainStoryQuestNumber",
          "MainStoryQuestName", "MainQuestShortExplanation", "BattleChallenge", "Tutorial"})
        texts.push_back(LocalizeManager::instance()->LoadStringTableAsync(table));
    // Chapters stores localized texts in its items, so all tables must be there before it runs.
    co_await WhenAll(texts);
    _item_list = QuestMenuData::Chapters();
    co_await QuestMenuData::LoadBanners(_item_list);
}

QuestMenuScene::StateEvent QuestMenuScene::SelectStartQuest() {
    // Selected in every case, because SetPage reads _select_chapter_data for the background even
    // when the menu opens on the chapter page.
    _select_chapter_data = ChapterInProgress(_item_list);
    const auto quest = NextStoryQuest();
    if (!quest) return StateEvent::SelectChapter;
    for (const auto& chapter : _item_list)
        for (const auto& episode : chapter->quest_cell_data_list) {
            if (episode->_group_id != quest->mainStoryGroupId || episode->_id != quest->mainEpisodeId)
                continue;
            _select_chapter_data = chapter;
            _select_episode_data = episode;
            // If the level is too low, the menu opens one page earlier, with this episode in
            // focus.
            if (!LevelCapMask::IsReached(episode->_need_level)) return StateEvent::SelectQuest;
            // Only the questId is filled in, which is all that the scene page's Fill needs to find
            // the full entry in its list.
            _select_free_scene_data = std::make_shared<FreeSceneData>();
            _select_free_scene_data->questId = quest->mainStoryQuestId;
            return StateEvent::SelectScene;
        }
    // Reached when the next quest's episode isn't in the lists, for example because the player has
    // no status for it yet.
    return StateEvent::SelectChapter;
}

void QuestMenuScene::SetPage(StateEvent page, std::string title) {
    _background->sprite = {_select_chapter_data->_texture};
    _back_button->SetText(std::move(title));
    _chapter_select_content->SetActive(page == StateEvent::SelectChapter);
    _episode_select_content->SetActive(page == StateEvent::SelectQuest);
    freeSceneSelectContent->SetActive(page == StateEvent::SelectScene);
    chapterCellContent->SetActive(page != StateEvent::SelectChapter);
    _home_button->object().SetActive(page != StateEvent::SelectChapter && Knows(TipsType::TutorialEnd));
}

Task<bool> QuestMenuScene::Appear(std::string_view animation) {
    // whenOpened_ is completed by OnOpened, so this is true only for a call made before the menu
    // has opened.
    is_first_page = !whenOpened_.task().IsDone();
    if (!is_first_page) {
        if (!animation.empty()) co_await _questSelectAnimationPlayer->PlayToEnd(animation);
        co_return true;
    }
    Open();
    co_await whenOpened_.task();
    const TaskSource<> read;
    UIManager::instance()->OpenTipsWindow(TipsType::MainStoryMenu, true, [read] { read.SetResult(); });
    co_await read.task();
    if (!GameDataAccessor::instance()->temp->main_story_result_parameter.reward) co_return true;
    // The page stays disabled while the result is shown. When the machine comes back to a page,
    // its Show calls Appear again, which then takes the short way above.
    SendEvent(StateEvent::StoryResult);
    co_return false;
}

void QuestMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    whenOpened_.SetResult();
}

void QuestMenuScene::EnablePage(Callback<> back, std::shared_ptr<ControllerData> data) {
    // The old data goes first, so that the menu never has two sets of controls registered at once.
    RemoveControllerData();
    // While `_pages` isn't interactable, the controls do nothing.
    data->SetCheckControll([pages = _pages](const ControllerData&) { return pages && pages->interactable; });
    data->SetFinished();
    _controllerData = std::move(data);
    _back_button->object().SetActive(true);
    _back_button->SetCallback(back);
    // The callback is used twice, so it may be moved only here, at its last use.
    SystemUtility::SetAndroidBackKeyEvent(std::move(back));
    _pages->interactable = true;
}

// Blocks the back button, the Android back key and, through the check set in EnablePage, the
// gamepad. Calling it again changes nothing, so callers needn't know whether the page is enabled.
void QuestMenuScene::DisablePage() {
    // Don't remove `_controllerData`, because the gamepad would then control the menu behind this menu.
    _back_button->SetCallback({});
    SystemUtility::SetAndroidBackKeyEvent({});
    _pages->interactable = false;
}

void QuestMenuScene::RemoveControllerData() {
    // The member is cleared first, so a second removal does nothing. The input object may already
    // be gone when the menu is removed.
    const auto data = std::exchange(_controllerData, nullptr);
    if (const auto input = SolvaneActionsAssessor::instance(); input && data)
        input->RemoveControllerData(data);
}

void QuestMenuScene::OnRemove() {
    RemoveControllerData();
    if (const auto sound = SoundManager::instance()) sound->StopBGM(true, 1);
}

// ChangeFocusChapter hides the buttons at the ends, so a tap can't ask for a chapter before the
// first or after the last.
void QuestMenuScene::Slide(int by) {
    _chapter_scroll_view->JumpScrollView(_chapter_scroll_view->GetFocusIndex() + by);
}

// With 4 entries, the left button is hidden at index 0 and the right one at index 3. The
// background follows the focus, while _select_chapter_data stays as it is until a chapter is
// chosen.
void QuestMenuScene::ChangeFocusChapter() {
    const int focus = _chapter_scroll_view->GetFocusIndex();
    _left_slide_button->object().SetActive(focus > 0);
    _right_slide_button->object().SetActive(focus < _chapter_scroll_view->GetItemLastIndex());
    if (const auto chapter = _chapter_scroll_view->GetCellItemData(focus))
        _background->sprite = {chapter->_texture};
}

// Tutorials

Task<> QuestMenuScene::CheckTutorial() {
    const auto data = GameDataAccessor::instance();
    if (Tutorials::IsOpenTutorial(TipsType::TutorialBattleGuard, TipsType::TutorialGachaEnd)) {
        const auto gacha = MasterDataAccessor::instance()->GetTutorialGachaMasterData();
        // Returns before DisablePage, so the player can still use the page.
        if (!gacha) co_return log::Error("チュートリアルのマスターデータが見つかりませんでした。");
        DisablePage();
        co_await Tutorials::ShowMessage("TITLE", "GACHA_START");
        data->temp->gacha_menu_paramater = {.next_scene = SceneManager::Scene::Home,
                                            .gacha_id = gacha->gacha_id};
        SceneManager::instance()->SetNextScene(SceneManager::Scene::Gacha);
    } else if (!Knows(TipsType::TutorialEnd)) {
        LeadToScene();
    } else if (MenuTutorial::About(MenuScene::CharacterUpgrade)->IsDue()) {
        DisablePage();
        co_await Tutorials::ShowMessage("TUTORIAL_END_POPUP_TITLE", "TUTORIAL_END_POPUP_BODY");
        data->system->tutorial_skip = true;
        SaveDataManager::instance()->Save();
        const auto notices = NoticeManager::instance();
        notices->challenge_notice->Dismiss();
        notices->Desplay(false);
        SceneManager::instance()->SetNextScene(SceneManager::Scene::DOWNLOAD);
    }
}

// Lets the player press only the focused entry in the list of the story's scenes. Does nothing if the
// player's rank is too low for that entry.
void QuestMenuScene::LeadToScene() {
    const int focus = freeSceneScrollView->GetFocusIndex();
    const auto scene = std::dynamic_pointer_cast<FreeSceneData>(freeSceneScrollView->GetCellItemData(focus));
    const auto* cell = freeSceneScrollView->GetCellView(focus);
    // Returns before the back button is hidden, since without an entry to press the player would
    // have no way on. The next EnablePage shows the button again.
    if (!cell || !scene || !LevelCapMask::IsReached(scene->needLevel)) return;
    _back_button->object().SetActive(false);
    const auto point = [this, button = cell->_cell_button] {
        _tutorialMaskOrganizer->SetUnmask(button, ControllerData::UICommonType::Decide);
        _tutorialMaskOrganizer->SetMessageArrow(false);
    };
    _tutorialMaskOrganizer->Open(Knows(TipsType::TutorialQuestMask) ? "MainStoryTutorialNoMessage"
                                                                    : "MainStoryTutorial",
                                 {}, {this, point});
}

}
