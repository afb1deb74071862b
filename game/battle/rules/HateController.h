#pragma once

#include "engine/core/Curve.h"
#include "game/battle/control/BattleController.h"

namespace solvane::Battle {

// Settings for the HateControllers of a group of enemies. Attached to the same object as the group's
// EnemyGroupAI.
class HateSettingComponent final : public Behaviour {
public:
    struct Data {
        // Seconds between two resets of the hate for damage and healing, and between two updates of the hate
        // for being near.
        float reset_hate_interval = 100, distance_hate_interval = 1;
        // Hate for the nearest fighter, the second nearest and so on. If the list is empty,
        // `distance_hate_interval` has no effect.
        std::vector<float> distance_hate_list;
        // Additional hate, as a function of the distance in metres.
        Curve distance_hate_anim_cuve;
    };
    Data data;
};

// Determines which of several players an enemy hates most, and therefore attacks. Players are hated for
// damage, for healing, and for being near the enemy.
class HateController {
public:
    struct Data {
        Ref<BattleController> controller;
        // The id of the player to whom the fighter belongs.
        std::string id;
        float action_hate = 0;
        float distance_hate = 0;

        // 0 if the fighter is dead or gone.
        float Hate() const;
    };

    explicit HateController(BattleController& in_controller) : owner(&in_controller) {}

    HateSettingComponent::Data setting;

    // Adds a fighter to `hate_list`. Does nothing if `hate_list` already contains a fighter with this id.
    void AddData(std::string in_id, Ref<BattleController> in_battle_controller, float hate);
    // Increases the hate that the fighter `in_id` has earned by dealing damage and healing. Returns false if
    // `hate_list` doesn't contain this fighter.
    bool AddActionHate(const std::string& in_id, float in_action_hate);
    void DecreaseActionHate(const std::string& in_id, float in_action_hate);
    void ResetActionHate();
    void PlayableUpdate(float in_delta_time);
    void ForceDistanceHateUpdate();
    // Returns the fighter that the enemy hates most, or null if `hate_list` is empty. Of two equally hated
    // fighters, returns the fighter that was nearer to the enemy at the last update of distance hate.
    Ref<BattleController> GetHighHatePawn() const;

private:
    Data* Find(const std::string& id);

    Ref<BattleController> owner;
    std::vector<Data> hate_list;
    // Seconds since the last reset of action hate, and since the last update of distance hate.
    float reset_hate_time = 0, distance_hate_time = 0;
};

}
