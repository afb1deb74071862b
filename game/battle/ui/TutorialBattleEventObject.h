#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Behaviour.h"
#include "game/field/main/ActionMappingStack.h"

namespace solvane {

class BattleController;
class FieldObject;

// A control that is explained during a battle. `table_key` is a key in the table "TutorialBattle". With a
// keyboard or gamepad, the text whose key begins with "CONTROLLER_" is shown instead.
struct TutorialBattleActionContext {
    ButtonActionMapping button_highlight{};
    std::string table_key;
    // The explanation is shown when an opponent is within this distance in metres.
    float distance = 4;
};

// Teaches the player controls, one after the other, during a battle. In each lesson all characters stand
// still until the player has used the control. If the battle ends early, the remaining lessons follow in the
// next try.
class TutorialBattleEventObject final : public Behaviour {
public:
    // The battle's enemy group. The server lists enemies in groups, each with a generate id.
    int generate_id = 0;
    std::vector<TutorialBattleActionContext> lessons;
    // Controls that are taught in later battles. The HUD hides these controls.
    std::vector<ButtonActionMapping> hidden_controls;

protected:
    void OnFrame() override;
    void OnRemove() override;

private:
    void ShowUnknown(bool is_shown) const;
    bool IsFighting() const;
    std::vector<Ref<BattleController>> Opponents() const;
    std::vector<Ref<BattleController>> OpponentsNear(float distance) const;
    void KeepOpponent() const;
    Task<> ExplainControl(TutorialBattleActionContext lesson, Ref<BattleController> opponent);
    void Hold(ButtonActionMapping taught);
    void Release();
    void HoldStrikes(bool are_held);

    // The number of lessons that are finished, or skipped as impossible.
    size_t finished_lessons = 0;
    float pause_seconds = 0;
    Task<> lesson_task;
    std::vector<Ref<FieldObject>> frozen_objects;
    ActionMappingStack::Mappings blocked;
    bool are_strikes_held = false;
};

}
