#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Behaviour.h"
#include "game/field/main/ActionMappingStack.h"

namespace solvane {

class BattleController;
class FieldObject;

// A control that is explained in a fight, with a text of the table "TutorialBattle"; who plays with keys or a
// gamepad reads the one that begins with "CONTROLLER_".
struct TutorialBattleActionContext {
    ButtonActionMapping button_highlight{};
    std::string table_key;
    // Once an opponent is so near.
    float distance = 4;
};

// Teaches the player his controls in the fight against those of a slot, one after the other: everybody stands
// still until he has used that one. However the fight ends, nothing stays held; what he hasn't learned comes
// with the next try. One opponent stands until everything is taught. Who knows the whole tutorial isn't
// taught.
class TutorialBattleEventObject final : public Behaviour {
public:
    int generate_id = 0;
    std::vector<TutorialBattleActionContext> lessons;
    // Those of other fights. The display shows neither them nor what hasn't been taught here yet.
    std::vector<ButtonActionMapping> later;

protected:
    void OnFrame() override;
    void OnRemove() override;

private:
    void ShowUnknown(bool is_shown) const;
    bool IsFighting() const;
    std::vector<Ref<BattleController>> Opponents() const;
    std::vector<Ref<BattleController>> OpponentsNear(float distance) const;
    void KeepOpponent() const;
    Task<> Teach(TutorialBattleActionContext lesson, Ref<BattleController> opponent);
    void Hold(ButtonActionMapping taught);
    void Release();
    void HoldStrikes(bool are_held);

    // How many he has learned.
    size_t learned = 0;
    float pause = 0;
    Task<> lesson;
    std::vector<Ref<FieldObject>> held;
    ActionMappingStack::Mappings blocked;
    bool are_strikes_held = false;
};

}
