#pragma once

#include "engine/render/Light.h"
#include "engine/ui/TextInput.h"
#include "game/core/SceneRootBase.h"
#include "game/input/SolvaneActions.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class CameraController;
class FieldScene;
class PlayerInputAssessor;
enum class MainStateEvent;

// A scene for filming motions in a field, with any party and without the HUD. The space key spawns enemies.
class MotionImagingTestMenuScene final : public SceneRootBase {
public:
    // The settings of a take, which the developer changes on the panel.
    struct Take {
        // If empty, the player's own party is used.
        std::vector<int> _style_id_list;
        int _field_id = 1;
        std::vector<int> _enemy_id_list = {501};
        // Where the party starts; by default at the field's origin.
        std::optional<glm::vec3> _spawn_position;
        // Where the enemies appear. By default they appear in front of the player's character,
        // `_spawn_enemy_distance` metres away and turned to the side by `_spawn_enemy_direction` degrees.
        std::optional<glm::vec3> _spawn_enemy_position;
        float _spawn_enemy_distance = 4, _spawn_enemy_direction = 0;
        bool _is_hide_ui = true;
        // A state of the player's animator. The beginning and the end of this state are logged.
        std::string motion = "Battle";
    };
    Take take;

    // Objects of this menu's scene, set when the scene is built.
    Ref<FieldScene> field_scene;
    Ref<CameraController> camera_controller;
    // The light for fields without a sun.
    Ref<Light> _directional_light;
    Ref<PlayerInputAssessor> input;
    Ref<SceneObject> panel;
    Ref<Label> field_text;
    Ref<CustomButton> field_before, field_next, start_button;
    Ref<TextInput> styles, start, enemies, enemy_place, distance, direction, motion;
    Ref<Toggle> shows_ui;

    bool IsPlaying() const { return is_playing; }

protected:
    void OnStart() override { Begin().Forget(); }
    void OnFrame() override;
    void OnLateFrame() override;
    void OnRemove() override;

private:
    static constexpr size_t enemy_max = 6, party_max = 3;

    Task<> Begin();
    void OpenPanel();
    void ChangeField(int by);
    void ReadPanel();
    // Begins a new take with the settings on the panel.
    void Start();
    Task<> Film();
    void CreatePartyParameter() const;
    Task<> BuildField();
    Task<> CreateParty();
    void WatchMotion() const;
    void SpawnEnemy() const;
    // Ends the current battle and removes all characters, before a new take begins.
    Task<> Clear();
    void Leave(MainStateEvent way);

    Own<InputActions> actions;
    Task<> film_task;
    bool is_playing = false;
};

}
