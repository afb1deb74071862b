/*
 * Shows stamina, its maximum and the gem total in labels, once on Initialize and again at each
 * change that GameDataAccessor reports. The stamina is read through a function from the owner, so
 * this class stores no amount of its own.
 */
#include "game/modes/team-conflict/EventTeamConflictStaminaAndGem.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/platform/ItemHoldings.h"

namespace solvane {

void EventTeamConflictStaminaAndGem::Initialize(int most, std::function<int()> readStamina) {
    most_ = most;
    readStamina_ = std::move(readStamina);
    // Register and update only after `readStamina_` is set, because Update calls it
    // unconditionally and an empty std::function throws.
    GameDataAccessor::instance()->changed.Add(this, &EventTeamConflictStaminaAndGem::Update);
    Update();
}

void EventTeamConflictStaminaAndGem::Update() {
    const auto texts = LocalizeManager::instance();
    _currentStamina->text = texts->ToStringInteger(readStamina_());
    _maxStamina->text = fmt::format("/ {}", texts->ToStringInteger(most_));
    _haveGem->text = texts->ToStringInteger(SystemUtility::GetGemNumPaidAndFree());
}

void EventTeamConflictStaminaAndGem::SetActiveButton(bool is_active) {
    _staminaButton->object().SetActive(is_active);
    _gemButton->object().SetActive(is_active);
}

}
