/*
 * Finds, creates and deletes the pawns in the session's replicated list. The host reuses a free
 * pawn or spawns one, then assigns it to the user; other clients wait until that pawn shows up in
 * the list. Lookups skip entries whose pawn is gone and return the first match.
 */
#include "game/multiplayer/core/PawnSession.h"

#include "engine/async/Async.h"
#include "engine/sessions/SessionRunner.h"

namespace solvane {

Ref<NetworkPawn> PawnSession::FindPawn(FunctionRef<bool(const NetworkPawn&)> test) const {
    for (const NetworkedRef<NetworkPawn>& entry : *pawns)
        if (const Ref<NetworkPawn> pawn = entry.Get(); pawn && test(*pawn)) return pawn;
    return nullptr;
}

Ref<NetworkPawn> PawnSession::GetPawnObject(const std::string& user_id) const {
    return FindPawn([&](const NetworkPawn& pawn) { return *pawn.user_id == user_id; });
}

Ref<NetworkPawn> PawnSession::GetPawnObjectForNetworkId(int in_id) const {
    return FindPawn([&](const NetworkPawn& pawn) { return pawn.networkedObject().Id() == in_id; });
}

bool PawnSession::CheckCreatedNetworkPawn(const std::string& in_user_id) const {
    return bool(GetPawnObject(in_user_id));
}

NetworkPawn& PawnSession::SpawnPawn() {
    auto gone = std::ranges::find_if(*pawns, [](const auto& entry) { return !entry; });
    // Checked before spawning, so that a full room leaves no pawn outside the list.
    if (pawns->IsFull() && gone == pawns->end()) throw Error("the room has no place for another fighter");
    NetworkPawn& pawn = runner().Spawn<NetworkPawn>(pawn_prefub);
    if (pawns->IsFull())
        *gone = &pawn;
    else
        pawns->push_back(&pawn);
    return pawn;
}

Task<Ref<NetworkPawn>> PawnSession::CreateNetworkPawn(std::string in_user_id) {
    if (!HasStateAuthority()) {
        // The wait also ends when this object is despawned, and then the result may be null.
        co_await Until([this, in_user_id] { return !IsSpawned() || GetPawnObject(in_user_id); });
        co_return GetPawnObject(in_user_id);
    }
    // A pawn is free once it has been bound and has lost its controller, so a new pawn that still
    // waits for its fighter isn't given away.
    Ref<NetworkPawn> pawn = FindPawn([](const NetworkPawn& pawn) { return pawn.IsFree(); });
    if (!pawn) pawn = &SpawnPawn();
    pawn->Assign(in_user_id);
    co_return pawn;
}

void PawnSession::DeleteAllNetworkPawn() {
    if (!HasStateAuthority()) return;
    for (const auto& entry : *pawns)
        if (const Ref<NetworkPawn> pawn = entry.Get()) runner().Despawn(pawn->networkedObject());
    pawns->clear();
}

}
