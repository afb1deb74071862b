#pragma once

#include "game/modes/training/TrainingBattleEvent.h"
#include "game/ui/CustomButton.h"

namespace solvane {
class SkillTestEnemyController;
}

namespace solvane::Battle::Training {

class TrainingScene;

// The developer's panel of a training scene: creates the party, chooses enemies, starts and resets battles,
// and leaves the scene.
class TrainingPanel final : public Behaviour {
public:
    // Adds an enemy of one kind to the battle.
    struct EnemyButton {
        int enemy_id = 0;
        // Chooses the controller of a test enemy; null for ordinary enemies.
        ControllerType (*controller)(const PawnObject& pawn) = nullptr;
        Ref<CustomButton> button;
        Ref<Label> name, count;
    };

    Ref<TrainingScene> scene;
    Ref<CustomButton> party_button, fight_button, clear_button, reset_button, leave_button;
    // Lets all SkillTestEnemyControllers raise or lower their guard.
    Ref<CustomButton> guard_button;
    std::vector<EnemyButton> enemy_buttons;
    // The part of the panel for choosing enemies, hidden during a battle.
    Ref<SceneObject> choice;
    // The object at the centre of the battlefield.
    Ref<SceneObject> battle_obj;
    // The ids of the enemies' group and of the enemies' spawn points.
    int battle_enemy_group_id = 0, create_pos_id = 0;
    float battle_area_range = 0;

protected:
    void OnStart() override;

private:
    Task<> ShowNames();
    Task<> CreateParty();
    Task<> Fight();
    Task<> Reset();
    void Choose(size_t button);
    Task<> CreateTestEnemies();
    std::vector<Ref<SkillTestEnemyController>> Dummies() const;
    void ShowChoice();
    void PlaceParty();

    // The chosen enemies, as indices in `enemy_buttons`. An enemy that was chosen twice is listed twice.
    std::vector<size_t> chosen_enemies;
    Ref<TrainingBattleEvent> battle;
};

}
