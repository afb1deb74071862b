#pragma once

#include "engine/core/StateMachine.h"
#include "game/core/SceneRootBase.h"

namespace solvane {

class BackgroundNpcManager;
class CameraController;
class FieldScene;
class StoryProgressUI;
class TutorialMaskOrganizer;

// The scene of field and battles. Its states choose and build the field, let the player play there, and leave
// it. Events of the field decide which state comes next.
class MainScene final : public SceneRootBase {
public:
    // Set in content/scenes/Main.cpp.
    Ref<FieldScene> field_scene;
    Ref<CameraController> camera_controller;
    // Part of the HUD.
    Ref<StoryProgressUI> story_progress_ui;
    // Null in places without a crowd.
    Ref<BackgroundNpcManager> background_npc_manager;
    // Explains the HUD when the player is in free mode for the first time.
    Ref<TutorialMaskOrganizer> tutorial_mask_organizer;
    // Where the player was before a quest that blocks saving (`save_valid` is false), such as a daily quest.
    // If the game is closed during such a quest, the player continues at this place after the restart.
    int save_field_id = 0;
    glm::vec3 save_position = {0, 0, 0};
    glm::quat save_rotation = {1, 0, 0, 0};
    // Blocks all buttons and keys while one field is replaced by another.
    std::shared_ptr<const void> input_lock;

    // During a quest that blocks saving, makes the saved game continue at `save_field_id`, `save_position`
    // and `save_rotation`. Does nothing during other quests.
    void KeepSavePlace() const;
    // For menus that replace the field: CloseField unloads the field, and ReopenField loads it again with the
    // player at the same place.
    Task<> CloseField();
    Task<> ReopenField();

protected:
    void OnStart() override { Begin().Forget(); }
    void OnFrame() override;
    void OnRemove() override;

private:
    Task<> Begin();
    static void UpdadeQuestTitme();

    Own<StateMachine<MainScene>> state_machine;
};

// Base class of the scene's states.
class MainState : public StateMachine<MainScene>::State {
protected:
    // Awaits steps that take several frames. If they fail, the player is told and returns to the title,
    // unless the scene has been removed meanwhile.
    Task<> Run(Task<> steps);
};

}
