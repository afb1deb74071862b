#pragma once

#include "engine/ui/Label.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// What the player has for his battles, and his gems. Both can be bought.
class EventTeamConflictStaminaAndGem final : public Behaviour {
public:
    Ref<Label> _currentStamina, _maxStamina, _haveGem;
    Ref<CustomButton> _staminaButton, _gemButton;

    void SetActiveButton(bool is_active);

protected:
    void OnCreate() override;

private:
    void Update();
};

}
