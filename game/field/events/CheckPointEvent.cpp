/*
 * Init adds a mapping that turns `Take` into `Check`, Reaction answers `Check` with `Use`, and
 * Exit takes the same mapping away again.
 */
#include "game/field/events/CheckPointEvent.h"

#include "game/battle/flow/BattleManager.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

static constexpr PlayerUI::OverrideActionMapping takeIsCheck = {ButtonActionMapping::Take,
                                                                ButtonActionMapping::Check};

void CheckPointEvent::Init(std::shared_ptr<const EventData> in_event_data) {
    EventBase::Init(std::move(in_event_data));
    PlayerUI::instance()->AddFieldActionMapping(takeIsCheck);
}

bool CheckPointEvent::Reaction(ButtonActionMapping in_button_action_id) {
    // A press refused during a battle isn't used up, so ForEachPlayable offers it to the next
    // event.
    if (in_button_action_id != ButtonActionMapping::Check || BattleManager::IsAnyBattle()) return false;
    Use();
    return true;
}

void CheckPointEvent::Exit() {
    EventBase::Exit();
    // Unlike in Init, the HUD may be gone already.
    if (const auto hud = PlayerUI::instance()) hud->RemoveOverrideActionMapping(takeIsCheck);
}

}
