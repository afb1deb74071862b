/*
 * Remembers the player's place when the battle starts and brings the battle back to it for a
 * retry.
 */
#include "game/battle/rules/FieldBattleRetryComponent.h"

#include "game/battle/flow/BattleManager.h"
#include "game/field/main/CurrentPlayer.h"

namespace solvane::Battle::BattleContext {

Task<> FieldBattleRetryComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    data = in_context_data;
    co_return;
}

Task<> FieldBattleRetryComponent::Enter() {
    // Wait for the player's character: there is none while the player changes characters.
    co_await Until([] { return bool(PlayerCharacter()); });
    // Saved again at each Enter, so BringBack uses the latest start.
    start_place = BattleRestart::StartPlace::OfPlayer();
    co_return;
}

Task<> FieldBattleRetryComponent::BringBack() {
    const bool is_back = co_await BattleRestart::BringBack(data->battle_enemy_group_id, start_place);
    const auto battle = BattleManager::instance();
    // If the return failed, the retry is ended and not started; Uncover follows in both cases.
    is_back ? battle->BattleRetry() : battle->EndRetry();
    BattleRestart::Uncover();
}

}
