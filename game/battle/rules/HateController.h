#pragma once

#include "engine/core/Curve.h"
#include "game/battle/control/BattleController.h"

namespace solvane::Battle {

// How the enemies of a group hate; stands beside its brain.
class HateSettingComponent final : public Behaviour {
public:
    struct Data {
        // In seconds: what somebody did is forgotten now and then, and distances are looked at anew.
        float reset_hate_interval = 100, distance_hate_interval = 1;
        // For the nearest, the next one and so on. Without these, only forced updates look at distances.
        std::vector<float> distance_hate_list;
        // Comes on top, over the distance.
        Curve distance_hate_anim_cuve;
    };
    Data data;
};

// Whom of several players an enemy hates most, and therefore attacks: who hurts it or heals others, and who
// is near.
class HateController {
public:
    struct Data {
        Ref<BattleController> controller;
        // His player's.
        std::string id;
        float action_hate = 0;
        float distance_hate = 0;

        // Who is dead or gone counts for nothing.
        float Hate() const;
    };

    explicit HateController(BattleController& in_controller) : owner(&in_controller) {}

    HateSettingComponent::Data setting;

    // Nothing changes for somebody whom it knows.
    void AddData(std::string in_id, Ref<BattleController> in_battle_controller, float hate);
    // False for somebody whom it doesn't know.
    bool AddActionHate(const std::string& in_id, float in_action_hate);
    void DecreaseActionHate(const std::string& in_id, float in_action_hate);
    void ResetActionHate();
    void PlayableUpdate(float in_delta_time);
    void ForceDistanceHateUpdate();
    // Of two whom it hates equally, the one who was nearer at the last update. None while it knows nobody.
    Ref<BattleController> GetHighHatePawn() const;

private:
    Data* Find(const std::string& id);

    Ref<BattleController> owner;
    std::vector<Data> hate_list;
    // Since the last time.
    float reset_hate_time = 0, distance_hate_time = 0;
};

}
