/*
 * Shows the room's shared hit chain on the player's screen during a co-op battle. Init creates a
 * ChainEvent and its UI, PlayableUpdate copies the room's count into it, and Exit and OnRemove
 * destroy it.
 */
#include "game/battle/rules/coop/MultiCoopChainComponent.h"

#include "game/battle/ui/ChainEvent.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiRoom.h"

namespace solvane::Battle::BattleContext {

Task<> MultiCoopChainComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    const auto chain = in_context_data.As<IBattleChain>();
    if (!ParticipateIf(bool(chain))) co_return;
    // Destroys the event of an earlier Init, because the assignment below replaces the reference
    // to it and could leave a second counter.
    OnRemove();
    chain_event = EventManager::instance()->CreateEvent<ChainEvent>(EventData("ChainEvent"));
    co_await chain_event->CreateChainUI(chain->chain_ui_addressable_name,
                                        PlayerUI::instance()->SafeAreaObject);
}

void MultiCoopChainComponent::PlayableUpdate(float) {
    const auto room = MultiManager::instance()->GetRoom();
    if (room && chain_event) chain_event->SetChainCount(room->chain_count);
}

Task<> MultiCoopChainComponent::Exit() {
    OnRemove();
    co_return;
}

void MultiCoopChainComponent::OnRemove() {
    if (auto events = EventManager::instance(); events && chain_event) events->DestroyEvent(chain_event);
}

}
