#pragma once

#include "engine/ui/Label.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// Shows the player's stamina for battles of the season, and the gems. Both can be bought.
class EventTeamConflictStaminaAndGem final : public Behaviour {
public:
    Ref<Label> _currentStamina, _maxStamina, _haveGem;
    Ref<CustomButton> _staminaButton, _gemButton;

    // `most` is the maximum of the stamina. `readStamina` returns the present amount.
    void Initialize(int most, std::function<int()> readStamina);
    void SetActiveButton(bool is_active);

private:
    void Update();

    int most_ = 0;
    std::function<int()> readStamina_;
};

}
