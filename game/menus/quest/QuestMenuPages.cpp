/*
 * Runs the three list pages of the quest menu, from chapters through episodes to scenes. On entry,
 * Show fills the page if needed, lets the menu appear, and only then enables input; Choose and
 * Back disable input before they send the event that changes the state. The selection is kept in
 * the shared menu object. The pages of chapters and episodes store the chosen entry there and
 * clear the selection one level below, and Fill uses it to place the focus.
 */
#include "game/menus/quest/QuestMenuPages.h"

#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/input/ControllerData.h"
#include "game/menus/quest/MainQuestSelectWindow.h"
#include "game/menus/quest/QuestMenuCells.h"
#include "game/menus/quest/QuestMenuChapterInfo.h"
#include "game/ui/BackButton.h"
#include "game/ui/ChoiceScrollView.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TutorialMaskOrganizer.h"

namespace solvane {

using QuestSound = SoundManager::CommonSEType;

static void PlayQuestSound(QuestSound sound) { SoundManager::instance()->CommonPlayCRI(sound); }

template <class Items> static CustomScrollView::Items ItemsOf(const Items& items) {
    return {items.begin(), items.end()};
}

// Compares pointers, so it finds an item only if the list holds the very same object. Nothing
// selected, or an item from elsewhere, gives the first place.
template <class Items, class Item> static int PlaceOf(const Items& items, const Item& item) {
    const auto found = std::ranges::find(items, item);
    return found == items.end() ? 0 : int(found - items.begin());
}

// Functions that all pages share

Task<> QuestMenuBaseState::Show() {
    const Event from = std::exchange(menu()._from_state, place_.page);
    if (from != place_.page) Fill();
    // The animation belongs to the way forward, for example EpisodeIn from chapters to episodes
    // but not from scenes back to episodes. Appear returns false if it has sent the menu to
    // another state, and the page must then stay disabled.
    if (!co_await menu().Appear(from == place_.before ? place_.animation : "")) co_return;
    menu().EnablePage({this, [this] { Back().Forget(); }}, SetControllerData());
    // Begin comes after EnablePage, because EnablePage shows the back button and a tutorial may
    // hide it again.
    co_await Begin();
}

std::shared_ptr<ControllerData> QuestMenuBaseState::SetControllerData() {
    using Type = ControllerData::UICommonType;
    auto data = ControllerData::New(KeyGuideType::PopupOKCancelCursol,
                                    QuestMenuScene::GetControllerName(place_.controller));
    data->SetUICommonAction(Type::Decide, {this, &QuestMenuBaseState::Decide});
    data->SetUICommonButton(Type::Cancel, menu()._back_button->GetButton(), &menu()._back_button->object());
    data->SetUICommonButton(Type::Option, menu()._tips_button->_button, &menu()._tips_button->object());
    data->SetUICommonButton(Type::West, menu()._home_button);
    SetMoves(*data);
    return data;
}

void QuestMenuBaseState::SetMoves(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    data.SetUICommonAction(Type::MoveUp, {this, [this] { MoveFocus(-1); }});
    data.SetUICommonAction(Type::MoveDown, {this, [this] { MoveFocus(1); }});
}

// Moves the focus by this number of cells, and wraps around at both ends.
void QuestMenuBaseState::MoveFocus(int by) {
    CustomScrollView& list = List();
    const int count = list.GetItemLastIndex() + 1;
    if (count == 0) return;
    // Adding count keeps the sum from going negative: with 5 cells, focus 0 and by = -1 give 4,
    // and focus 4 and by = 1 give 0. An empty list has already returned, so there is no division
    // by zero.
    const int index = (list.GetFocusIndex() + by + count) % count;
    list.JumpScrollView(index);
    list.UpdateFocusIndex(index);
}

// Presses the focused cell, as a tap would. If the player has scrolled away from the cell, scrolls back
// first.
void QuestMenuBaseState::Decide() {
    CustomScrollView& list = List();
    const int index = list.GetFocusIndex();
    if (!list.GetCellView(index)) list.DetailJumpScrollView(index, {});
    if (const auto* cell = list.GetCellView(index)) cell->_cell_button->ClickEventController();
}

Task<> QuestMenuBaseState::TellLevelCap() {
    CommonWindowInitData data("MainStoryMenu", "LEVELCAP_POPUP_TITLE", "LEVELCAP_POPUP_BODY");
    data._button1Parameter._enable = false;
    co_await UIManager::instance()->Ask(std::move(data), CommonWindow::WindowType::Small);
}

// The page with the chapters

CustomScrollView& QuestMenuSelectChapterState::List() const { return *menu()._chapter_scroll_view; }

void QuestMenuSelectChapterState::Fill() {
    menu().SetPage(Event::SelectChapter, LocalizeManager::instance()->GetLocalizedString(
                                             "MainStoryMenu", "QUEST_MENU_BACK_BUTTON"));
    List().UpdateScrollView(ItemsOf(menu()._item_list), ChosenCallback(),
                            PlaceOf(menu()._item_list, menu()._select_chapter_data));
}

Task<> QuestMenuSelectChapterState::Choose(int index) {
    const auto chapter = menu()._item_list.at(size_t(index));
    menu().DisablePage();
    PlayQuestSound(QuestSound::Choose);
    // A tap on a chapter beside the focused one first scrolls to it, and the coroutine waits for
    // the scroll view's callback before it goes on.
    if (index != List().GetFocusIndex()) {
        const TaskSource<> there;
        List().JumpScrollView(index, [there] { there.SetResult(); });
        co_await there.task();
    }
    menu()._select_chapter_data = chapter;
    // The chapter may have changed, so the episode page starts at its first entry.
    menu()._select_episode_data = nullptr;
    menu().SendEvent(Event::SelectQuest);
}

Task<> QuestMenuSelectChapterState::Back() {
    menu().DisablePage();
    PlayQuestSound(QuestSound::Back);
    menu().SendEvent(Event::Close);
    co_return;
}

// Replaces the up and down moves of the base class with left and right, which press the slide
// buttons.
void QuestMenuSelectChapterState::SetMoves(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    data.SetUICommonButton(Type::MoveLeft, menu()._left_slide_button);
    data.SetUICommonButton(Type::MoveRight, menu()._right_slide_button);
}

// The page with the episodes of a chapter

CustomScrollView& QuestMenuSelectQuestState::List() const { return *menu()._episode_scroll_view; }

void QuestMenuSelectQuestState::Fill() {
    const auto& chapter = menu()._select_chapter_data;
    menu().SetPage(Event::SelectQuest, chapter->_title_text);
    menu()._chapter_cell->UpdateData(chapter);
    menu()._chapter_cell->UpdateChapterNumUi(true);
    List().UpdateScrollView(ItemsOf(chapter->quest_cell_data_list), ChosenCallback(),
                            PlaceOf(chapter->quest_cell_data_list, menu()._select_episode_data));
}

Task<> QuestMenuSelectQuestState::Choose(int index) {
    const auto episode = menu()._select_chapter_data->quest_cell_data_list.at(size_t(index));
    // Checked before DisablePage, so that the page still accepts input once the message is closed.
    if (!LevelCapMask::IsReached(episode->_need_level)) co_return co_await TellLevelCap();
    menu().DisablePage();
    PlayQuestSound(QuestSound::Choose);
    menu()._select_episode_data = episode;
    menu()._select_free_scene_data = nullptr;
    co_await menu()._chapter_cell->_animation_player->PlayToEnd("SwitchOut");
    menu().SendEvent(Event::SelectScene);
}

Task<> QuestMenuSelectQuestState::Back() {
    menu().DisablePage();
    PlayQuestSound(QuestSound::Back);
    // Plays before the event, because the SetPage call of the next page hides the episode list at
    // once.
    co_await menu()._questSelectAnimationPlayer->PlayToEnd("EpisodeOut");
    menu().SendEvent(Event::SelectChapter);
}

// The page with the scenes of an episode

CustomScrollView& QuestMenuSelectSceneState::List() const { return *menu().freeSceneScrollView; }

void QuestMenuSelectSceneState::Fill() {
    const auto& episode = *menu()._select_episode_data;
    menu().SetPage(Event::SelectScene, menu()._select_chapter_data->_title_text);
    menu()._chapter_cell->UpdateData(menu()._select_chapter_data);
    menu()._chapter_cell->UpdateChapterNumUi(true);
    // Set after UpdateData, which receives the chapter for the same cell, so that the episode's
    // title and number are the ones that remain.
    menu()._chapter_cell->SetTitle(episode._title_text);
    menu()._chapter_cell->_chapter_number_text->text = episode._episode_number_text;
    menu()._chapter_cell->_animation_player->Play("SwitchIn");
    const auto scenes = QuestMenuData::Scenes(episode);
    // Scenes makes new objects each time, so the last selection is found by its questId and not by
    // pointer. If it isn't listed, the focus goes to the newest scene.
    const int wanted = menu()._select_free_scene_data ? menu()._select_free_scene_data->questId : 0;
    const auto found = std::ranges::find(scenes, wanted, [](const auto& scene) { return scene->questId; });
    List().UpdateScrollView(ItemsOf(scenes), ChosenCallback(),
                            found == scenes.end() ? 0 : int(found - scenes.begin()));
}

Task<> QuestMenuSelectSceneState::Choose(int index) {
    const auto scene = std::dynamic_pointer_cast<FreeSceneData>(List().GetCellItemData(index));
    if (!scene) co_return;
    // Comes first, so that the tutorial's mask isn't still up when one of the windows below opens.
    menu()._tutorialMaskOrganizer->Release();
    PlayQuestSound(QuestSound::Choose);
    if (!LevelCapMask::IsReached(scene->needLevel)) co_return co_await TellLevelCap();
    menu()._select_free_scene_data = scene;
    if (scene->battle) {
        menu().DisablePage();
        co_return menu().SendEvent(Event::Battle);
    }
    const auto window = menu()._main_quest_select_window;
    window->Initialize({{}, scene});
    menu()._is_start_quest = co_await window->Ask() == Choice::Ok;
    // Disabled before the window closes, so that the list can't take another press before Close is
    // handled.
    if (menu()._is_start_quest) menu().DisablePage();
    window->Close();
    if (menu()._is_start_quest) co_return menu().SendEvent(Event::Close);
    // The mask was released above, so if the player declines, the tutorial has to be brought back.
    co_await menu().CheckTutorial();
}

Task<> QuestMenuSelectSceneState::Back() {
    menu().DisablePage();
    PlayQuestSound(QuestSound::Back);
    co_await menu()._questSelectAnimationPlayer->PlayToEnd("ChapterOut");
    menu().SendEvent(Event::SelectQuest);
}

}
