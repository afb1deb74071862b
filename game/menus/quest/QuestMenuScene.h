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

// The quest that the player comes from. The menu opens where the story goes on after it.
struct QuestMenuSceneInitParameter final : MenuSceneInitParameter {
    int questId = 0;
};

// The story: its chapters, the episodes of one, and the scenes of an episode, which the player begins here or
// plays once more.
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

    // Behind everything: the chapter in focus.
    Ref<Image> _background;
    // The lists with their buttons, without what stands over them.
    Ref<CanvasGroup> _pages;
    Ref<BackButton> _back_button;
    Ref<TipsButton> _tips_button;
    // Leads out of the menu from any page.
    Ref<CustomButton> _home_button;
    Ref<CustomButton> _left_slide_button, _right_slide_button;
    Ref<CustomScrollView> _chapter_scroll_view;
    Ref<ChoiceScrollView> _episode_scroll_view, freeSceneScrollView;
    // What shows only on one page.
    Ref<SceneObject> _chapter_select_content, _episode_select_content, freeSceneSelectContent;
    // The chosen chapter, beside its episodes and their scenes.
    Ref<SceneObject> chapterCellContent;
    Ref<MainQuestScrollViewCell> _chapter_cell;
    Ref<UISimpleAnimationPlayer> _questSelectAnimationPlayer;
    Ref<MainQuestSelectWindow> _main_quest_select_window;
    Ref<SceneObject> _popupParent;
    Ref<TutorialMaskOrganizer> _tutorialMaskOrganizer;

    // The player's choices, on the way to a scene.
    std::vector<QuestMenuData::Chapter> _item_list;
    QuestMenuData::Chapter _select_chapter_data;
    QuestMenuData::Episode _select_episode_data;
    std::shared_ptr<FreeSceneData> _select_free_scene_data;
    // That is a scene to play at once.
    bool _is_start_quest = false;
    // The page that showed last.
    StateEvent _from_state = StateEvent::Initialize;

    // Under which name the gamepad drives a page.
    static std::string GetControllerName(ControllerName name);
    void SendEvent(StateEvent event) { _state_machine->SendEvent(int(event)); }

    // The states' part.

    Task<> LoadContents();
    // Chooses the quest with which the story goes on, and gives the page on which it is found. That is an
    // earlier one where the player can't go on yet.
    StateEvent SelectStartQuest();
    void SetPage(StateEvent page, std::string title);
    // The page comes into view, the first one with the whole menu. False when something else follows at once.
    Task<bool> Appear(std::string_view animation);
    // Now the player can use the page, and leave it. Until the next one is there he can do neither, also with
    // the back key.
    void Settle(Callback<> back, std::shared_ptr<ControllerData> data);
    void Unsettle();
    // Whether the menu has just opened there.
    bool IsFirstPage() const { return is_first_page; }
    // Leads a newcomer on, from the scenes.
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
    TaskSource<> opened_;
    bool is_first_page = false;
    std::shared_ptr<ControllerData> _controllerData;
};

class QuestMenuState : public StateMachine<QuestMenuScene>::State {
protected:
    // Asked for after each wait, so that a state ends with the menu.
    QuestMenuScene& menu() const { return context(); }
};

}
