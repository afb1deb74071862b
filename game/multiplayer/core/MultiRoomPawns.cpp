/*
 * Finds, assigns and releases the pawns that stand for the room's fighters. The shared state is
 * the list `Pawns`, and each lookup is a linear search through it. CreateNetworkPawn prefers a
 * free pawn to a new one, and EnemyDead sends the death through the enemy's pawn before it
 * disconnects that pawn. Clients without state authority change no pawn here: they wait until the
 * assignment reaches them.
 */
#include "engine/async/Async.h"
#include "engine/sessions/SessionRunner.h"
#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/core/NetworkPawn.h"

// The room's fighters.
namespace solvane {

// Returns the first match in list order, or null. Entries that no longer lead to a pawn are
// skipped, so `test` may use its argument without a check.
template <class Test> static Ref<NetworkPawn> FindPawn(const MultiRoom& room, Test test) {
    for (const NetworkedRef<NetworkPawn>& entry : *room.Pawns)
        if (const Ref<NetworkPawn> pawn = entry.Get(); pawn && test(*pawn)) return pawn;
    return nullptr;
}

Ref<NetworkPawn> MultiRoom::GetPawnObject(const std::string& user_id) const {
    return FindPawn(*this, [&](const NetworkPawn& pawn) { return *pawn.user_id == user_id; });
}

Ref<NetworkPawn> MultiRoom::GetPawnObjectForNetworkId(int in_id) const {
    return FindPawn(*this, [&](const NetworkPawn& pawn) { return pawn.networkedObject().Id() == in_id; });
}

bool MultiRoom::CheckCreatedNetworkPawn(const std::string& in_user_id) const {
    return bool(GetPawnObject(in_user_id));
}

Ref<NetworkPawn> MultiRoom::GetDisConnectNetworkPawn() const {
    return FindPawn(*this, [](const NetworkPawn& pawn) { return pawn.IsFree(); });
}

NetworkPawn& MultiRoom::SpawnPawn() {
    auto gone = std::ranges::find_if(*Pawns, [](const auto& entry) { return !entry; });
    // Check for a place before spawning. Otherwise a failure would leave a networked pawn that no
    // entry refers to.
    if (Pawns->IsFull() && gone == Pawns->end()) throw Error("the room has no place for another fighter");
    NetworkPawn& pawn = runner().Spawn<NetworkPawn>(pawn_prefub);
    // Dead entries are overwritten only when the list is full. Until then, new pawns go to the
    // end.
    if (Pawns->IsFull())
        *gone = &pawn;
    else
        Pawns->push_back(&pawn);
    return pawn;
}

Task<Ref<NetworkPawn>> MultiRoom::CreateNetworkPawn(std::string in_user_id) {
    // Whoever comes back may die again.
    dead_enemies.erase(in_user_id);
    if (!HasStateAuthority()) {
        // The wait also ends when the room itself is gone, so the result can be null.
        co_await Until([this, in_user_id] { return !IsSpawned() || GetPawnObject(in_user_id); });
        co_return GetPawnObject(in_user_id);
    }
    Ref<NetworkPawn> pawn = GetDisConnectNetworkPawn();
    if (!pawn) pawn = &SpawnPawn();
    pawn->Assign(in_user_id);
    co_return pawn;
}

void MultiRoom::EnemyDead(const std::string& in_enemy_user_id) {
    if (!HasStateAuthority()) return;
    // The enemy is found through its controller's battle parameter. If the pawn has no controller
    // or parameter, nothing is sent.
    const Ref<NetworkPawn> pawn = FindPawn(*this, [&](const NetworkPawn& pawn) {
        const auto* parameter =
            pawn.battle_contoroller ? pawn.battle_contoroller->GetBattleParameter() : nullptr;
        return parameter && parameter->user_id == in_enemy_user_id;
    });
    if (!pawn) return;
    pawn->RpcSendDeadAction();
    pawn->Disconnected();
}

void MultiRoom::DeleteAllNetworkPawn() {
    if (HasStateAuthority()) NetworkPawn::DespawnAll(*Pawns);
}

}
