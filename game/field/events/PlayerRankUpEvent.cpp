#include "game/field/events/PlayerRankUpEvent.h"

#include "game/battle/ui/PlayerRankUp.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

void PlayerRankUpEvent::Create(int in_exp) {
    EventManager::instance()->CreateEvent<PlayerRankUpEvent>(EventData("PlayerRankUpEvent"))->shown =
        PlayerRankUp::SetPlayerExp(in_exp, PlayerUI::instance()->resultParent);
}

MainStateEvent PlayerRankUpEvent::Proc() {
    if (shown.IsDone()) EventManager::instance()->DestroyEvent(this);
    return MainStateEvent::None;
}

}
