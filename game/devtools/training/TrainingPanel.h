#pragma once

#include "game/modes/training/TrainingBattleEvent.h"
#include "game/ui/CustomButton.h"

namespace solvane {
class SkillTestEnemyController;
}

namespace solvane::Battle::Training {

class TrainingScene;

// What a developer does in a training scene: he brings his party, chooses enemies, fights them, and begins
// anew or leaves when he likes.
class TrainingPanel final : public Behaviour {
public:
    // Adds one of its kind.
    struct EnemyButton {
        int enemy_id = 0;
        // For trying something out, with a name that says what; the enemy's own otherwise.
        ControllerType (*controller)(const PawnObject& pawn) = nullptr;
        Ref<CustomButton> button;
        Ref<Label> name, count;
    };

    Ref<TrainingScene> scene;
    Ref<CustomButton> party_button, fight_button, clear_button, reset_button, leave_button;
    // Lets those who stand for trying skills raise their guard, or lower it.
    Ref<CustomButton> guard_button;
    std::vector<EnemyButton> enemy_buttons;
    // Away during a battle.
    Ref<SceneObject> choice;
    // The middle of the battles: the slot of their enemies, and the places where these stand.
    Ref<SceneObject> battle_obj;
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

    // By the places of their buttons.
    std::vector<size_t> chosen;
    Ref<TrainingBattleEvent> battle;
};

}
