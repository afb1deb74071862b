#include "game/modes/team-conflict/EventTeamConflictStaminaAndGem.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"

namespace solvane {

void EventTeamConflictStaminaAndGem::OnCreate() {
    GameDataAccessor::instance()->changed.Add(this, &EventTeamConflictStaminaAndGem::Update);
    Update();
}

void EventTeamConflictStaminaAndGem::Update() {
    const auto texts = LocalizeManager::instance();
    const TeamConflictParameter& season = GameDataAccessor::instance()->system->team_conflict_data;
    _currentStamina->text = texts->ToStringInteger(season.staminat + season.addStaminat);
    _maxStamina->text = fmt::format("/ {}", GameDefine::TEAM_CONFLICT_STAMINA_MAX);
    _haveGem->text = texts->ToStringInteger(SystemUtility::GetGemNumPaidAndFree());
}

void EventTeamConflictStaminaAndGem::SetActiveButton(bool is_active) {
    _staminaButton->object().SetActive(is_active);
    _gemButton->object().SetActive(is_active);
}

}
