#pragma once

#include "engine/core/StateMachine.h"
#include "game/core/SceneRootBase.h"

namespace solvane {

class BackgroundNpcManager;
class CameraController;
class FieldScene;
class StoryProgressUI;
class TutorialMaskOrganizer;

// The scene of field and battles: it chooses and builds the field, lets the player play there, and leads on.
// Each of these is a state, and events of the field say where it goes next.
class MainScene final : public SceneRootBase {
public:
    // Set by the scene.
    Ref<FieldScene> field_scene;
    Ref<CameraController> camera_controller;
    // Part of the player's display.
    Ref<StoryProgressUI> story_progress_ui;
    // None in places without a crowd.
    Ref<BackgroundNpcManager> background_npc_manager;
    // Explains the display of the free field.
    Ref<TutorialMaskOrganizer> tutorial_mask_organizer;
    // Where the game goes on while the player's own place must not be noted.
    int save_field_id = 0;
    glm::vec3 save_position = {0, 0, 0};
    glm::quat save_rotation = {1, 0, 0, 0};
    // Keeps the buttons from the player between two fields.
    std::shared_ptr<const void> held;

    // Takes the place above, while that is so.
    void KeepSavePlace() const;
    // For menus that need its room, the field closes; it comes anew with the player where he stood.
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

// What the scene's states share.
class MainState : public StateMachine<MainScene>::State {
protected:
    // For what takes several frames. When it fails, the player is told and led to the title; nobody asks any
    // more once the scene has gone.
    Task<> Run(Task<> steps);
};

}
