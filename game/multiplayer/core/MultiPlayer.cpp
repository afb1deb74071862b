#include "game/multiplayer/core/MultiPlayer.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/SystemParameters.h"
#include "game/data/TempParameters.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/core/NetworkPawn.h"

namespace solvane {

void MultiPlayer::OnSpawned() {
    const Ref<MultiRoom> room = MultiManager::instance()->GetRoom();
    if (!room) return log::Error("ルームが取得出来なかった.");
    object().SetParent(&room->object());
    if (!HasInputAuthority()) return;
    RpcAddPlayer(this, GameDataAccessor::instance()->system->user.user_id);
    SendParameter();
}

void MultiPlayer::SendParameter() {
    const auto& choice = GameDataAccessor::instance()->temp->multicoop_style_data;
    if (const auto parameter = NetworkPlayerObject::NetworkCharacterParameter::Create(choice))
        RpcSetMultiPlayerParameter(*parameter);
}

// Whether the client of the user `in_user_id` has sent the current remote call. If another client has sent
// the call, the host disconnects that client.
bool MultiPlayer::IsCaller(const std::string& in_user_id) const {
    if (!in_user_id.empty() && runner().Token(runner().Caller()) == in_user_id) return true;
    runner().ReportCheating(fmt::format("it acts for the user {}", in_user_id));
    return false;
}

void MultiPlayer::SetMultiPlayerParameter(NetworkPlayerObject::NetworkCharacterParameter in_parameter) {
    const Ref<MultiRoom> room = MultiManager::instance()->GetRoom();
    if (room && IsCaller(in_parameter.user_id)) room->AddParty(in_parameter);
}

void MultiPlayer::PushReady(FixedText<64> in_user_id) {
    const Ref<MultiRoom> room = MultiManager::instance()->GetRoom();
    if (room && IsCaller(in_user_id)) room->SetReady(in_user_id, true);
}

void MultiPlayer::PushReadyCancel(FixedText<64> in_user_id) {
    const Ref<MultiRoom> room = MultiManager::instance()->GetRoom();
    if (room && IsCaller(in_user_id)) room->SetReady(in_user_id, false);
}

void MultiPlayer::AddPlayer(NetworkedRef<MultiPlayer> in_network_object, FixedText<64> in_user_id) {
    const PlayerRef player = networkedObject().InputAuthority();
    if (in_network_object.Get() != this || runner().Token(player) != in_user_id.Text())
        return runner().ReportCheating(fmt::format("it joins as the user {}", in_user_id.Text()));
    if (const Ref<MultiRoom> room = MultiManager::instance()->GetRoom()) room->AddPlayer(*this);
}

// On the host, copies the input of another player into that player's pawn. Does nothing on other clients,
// because they don't receive the input of other players.
void MultiPlayer::OnTick() {
    if (!HasInputAuthority() && *network_pawn)
        network_pawn->Get()->TakeInput(networkedObject().InputAuthority());
}

}
