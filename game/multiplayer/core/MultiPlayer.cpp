#include "game/multiplayer/core/MultiPlayer.h"

#include "engine/sessions/SessionRunner.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SystemParameters.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/core/MultiSystem.h"
#include "game/multiplayer/core/NetworkPawn.h"

namespace solvane {

void MultiPlayer::OnSpawned() {
    const Ref<MultiRoom> room = MultiManager::instance()->GetRoom();
    if (!room) return log::Error("ルームが取得出来なかった.");
    object().SetParent(&room->object());
    if (HasInputAuthority()) RpcAddPlayer(this, GameDataAccessor::instance()->system->user.user_id);
}

void MultiPlayer::AddPlayer(NetworkedRef<MultiPlayer> in_network_object, FixedText<64> in_user_id) {
    const PlayerRef player = networkedObject().InputAuthority();
    if (in_network_object.Get() != this || runner().Token(player) != in_user_id.Text())
        return log::Warning("player {} wanted to join as {}", player.id, in_user_id.Text());
    if (const Ref<MultiRoom> room = MultiManager::instance()->GetRoom()) room->AddPlayer(*this);
}

// Only the host has the inputs of others.
void MultiPlayer::OnTick() {
    if (HasInputAuthority() || !*network_pawn) return;
    const auto input = runner().Input<NetworkInputData>(networkedObject().InputAuthority());
    if (!input) return;
    network_pawn->Get()->battle_parameter_ref = {.position = input->position,
                                                 .rotation = input->rotation,
                                                 .current_hp = input->current_hp,
                                                 .velocity_z = input->velocity_z,
                                                 .locomotion_state_id = input->locomotion_state_id};
}

}
