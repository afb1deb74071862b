#include "game/battle/ui/GameOverEvent.h"

#include "game/battle/pawn/BattleParameter.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"

namespace solvane {

void GameOverEvent::Init(std::shared_ptr<const EventData> in_event_data) {
    EventBase::Init(std::move(in_event_data));
    UIManager::instance()->FadeOut(0.1f, {this, [this] { fade_out = true; }});
}

MainStateEvent GameOverEvent::Proc() {
    if (!fade_out) return MainStateEvent::None;
    EventManager::instance()->DestroyEvent(this);
    return MainStateEvent::Next;
}

void GameOverEvent::Exit() {
    EventBase::Exit();
    for (const auto& member : GameDataAccessor::instance()->game->party)
        member->Reset();
}

}
