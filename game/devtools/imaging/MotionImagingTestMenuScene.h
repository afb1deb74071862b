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

// A field in which motions are filmed: with any party, against any enemies, which the space key brings, and
// without the display.
class MotionImagingTestMenuScene final : public SceneRootBase {
public:
    // What is filmed; the developer changes it on the panel.
    struct Take {
        // The player's own party when empty.
        std::vector<int> _style_id_list;
        int _field_id = 1;
        std::vector<int> _enemy_id_list = {501};
        // Where he starts; otherwise in the field's middle.
        std::optional<glm::vec3> _spawn_position;
        // Where the enemies come; otherwise away from the character, and as far aside of where he looks, in
        // degrees.
        std::optional<glm::vec3> _spawn_enemy_position;
        float _spawn_enemy_distance = 4, _spawn_enemy_direction = 0;
        bool _is_hide_ui = true;
        // Of his animator, whose beginning and end the log tells.
        std::string motion = "Battle";
    };
    Take take;

    // Set by the scene.
    Ref<FieldScene> field_scene;
    Ref<CameraController> camera_controller;
    // For fields without one.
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
    // Anew, with what the panel says.
    void Start();
    Task<> Film();
    void CreatePartyParameter() const;
    Task<> BuildField();
    Task<> CreateParty();
    void WatchMotion() const;
    void SpawnEnemy() const;
    // Nothing of the last take is left.
    Task<> Clear();
    void Leave(MainStateEvent way);

    Own<InputActions> actions;
    Task<> filming;
    bool is_playing = false;
};

}
