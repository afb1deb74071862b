#pragma once

#include "engine/core/StateMachine.h"
#include "game/core/MenuSceneBase.h"
#include "game/menus/quest/QuestMenuData.h"

namespace engine {
class CanvasGroup;
class Image;
}

namespace solvane {

class BackButton;
class ChoiceScrollView;
class ControllerData;
class CustomButton;
class CustomScrollView;
class MainQuestScrollViewCell;
class MainQuestSelectWindow;
class TipsButton;
class TutorialMaskOrganizer;

// The quest from which the player comes back. The menu opens at the quest that follows it in the story.
struct QuestMenuSceneInitParameter final : MenuSceneInitParameter {
    int questId = 0;
};

// The menu of the main story. The player chooses a chapter, an episode and a scene, which then starts.
class QuestMenuScene final : public MenuSceneBase {
public:
    enum class StateEvent {
        Initialize,
        SelectChapter,
        SelectQuest,
        SelectScene,
        Close,
        Battle,
        StoryResult,
        Next,
        Back
    };
    enum class ControllerName { SelectChapter, SelectQuest, FreeScene };

    // The picture of the focused chapter, behind everything.
    Ref<Image> _background;
    // Contains the lists and their buttons, but not the pop-ups in front of them.
    Ref<CanvasGroup> _pages;
    Ref<BackButton> _back_button;
    Ref<TipsButton> _tips_button;
    // Closes the menu. Visible on the pages with episodes and scenes.
    Ref<CustomButton> _home_button;
    Ref<CustomButton> _left_slide_button, _right_slide_button;
    Ref<CustomScrollView> _chapter_scroll_view;
    Ref<ChoiceScrollView> _episode_scroll_view, freeSceneScrollView;
    // Objects that are shown on one page only.
    Ref<SceneObject> _chapter_select_content, _episode_select_content, freeSceneSelectContent;
    // The chosen chapter, shown beside its episodes or scenes.
    Ref<SceneObject> chapterCellContent;
    Ref<MainQuestScrollViewCell> _chapter_cell;
    Ref<UISimpleAnimationPlayer> _questSelectAnimationPlayer;
    Ref<MainQuestSelectWindow> _main_quest_select_window;
    Ref<SceneObject> _popupParent;
    Ref<TutorialMaskOrganizer> _tutorialMaskOrganizer;

    // The chapters, and what the player has chosen on each page.
    std::vector<QuestMenuData::Chapter> _item_list;
    QuestMenuData::Chapter _select_chapter_data;
    QuestMenuData::Episode _select_episode_data;
    std::shared_ptr<FreeSceneData> _select_free_scene_data;
    // Whether the player has decided to start the quest in `_select_free_scene_data`.
    bool _is_start_quest = false;
    // The state of the page that was shown last. States without a page, such as StoryResult, don't change
    // this value, so that the menu can return to that page.
    StateEvent _from_state = StateEvent::Initialize;

    // Returns the key under which a page registers its ControllerData.
    static std::string GetControllerName(ControllerName name);
    void SendEvent(StateEvent event) { _state_machine->SendEvent(int(event)); }

    // Functions for the states of the menu

    Task<> LoadContents();
    // Selects the quest with which the story continues, and returns the page that shows that quest. If there
    // is no such quest, or the player can't start it yet, returns the page with the chapters or episodes.
    StateEvent SelectStartQuest();
    void SetPage(StateEvent page, std::string title);
    // Shows the page; for the first page, also opens the menu. Returns false if a quest's result must be
    // shown first.
    Task<bool> Appear(std::string_view animation);
    // Enable and disable the current page, the back button and the back key. All three are disabled while the
    // menu changes to another page.
    void EnablePage(Callback<> back, std::shared_ptr<ControllerData> data);
    void DisablePage();
    // Whether the current page is the first page since the menu opened.
    bool IsFirstPage() const { return is_first_page; }
    // Starts a tutorial if one is due. The tutorial may close this menu.
    Task<> CheckTutorial();

protected:
    Task<> Begin() override;
    void OnFrame() override {
        if (_state_machine) _state_machine->Update();
    }
    void OnOpened() override;
    void OnRemove() override;

private:
    void RemoveControllerData();
    void ChangeFocusChapter();
    void Slide(int by);
    void LeadToScene();

    Own<StateMachine<QuestMenuScene>> _state_machine;
    TaskSource<> whenOpened_;
    bool is_first_page = false;
    std::shared_ptr<ControllerData> _controllerData;
};

class QuestMenuState : public StateMachine<QuestMenuScene>::State {
protected:
    // Returns the menu. Call this again after each wait: if the menu has closed, the call ends the state's
    // coroutine.
    QuestMenuScene& menu() const { return context(); }
};

}
