#pragma once

#include "engine/ui/Label.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// What the player has for the battles of a season, and his gems. Both can be bought.
class EventTeamConflictStaminaAndGem final : public Behaviour {
public:
    Ref<Label> _currentStamina, _maxStamina, _haveGem;
    Ref<CustomButton> _staminaButton, _gemButton;

    // How much there may be, and how much there is whenever it is asked.
    void Initialize(int most, std::function<int()> stamina);
    void SetActiveButton(bool is_active);

private:
    void Update();

    int most_ = 0;
    std::function<int()> stamina_;
};

}
