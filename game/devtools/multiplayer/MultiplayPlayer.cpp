#include "game/devtools/multiplayer/MultiplayPlayer.h"

#include "engine/network/SessionRunner.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/TempParameters.h"
#include "game/devtools/multiplayer/MultiplayGame.h"

namespace solvane {

void MultiplayPlayer::OnSpawned() {
    if (const auto game = MultiplayGame::Current()) object().SetParent(&game->object());
    if (HasInputAuthority()) SendParameter();
}

void MultiplayPlayer::SendParameter() {
    const auto& choice = GameDataAccessor::instance()->temp->multicoop_style_data;
    if (const auto member = NetworkPlayerObject::NetworkCharacterParameter::Create(choice))
        RpcSetNetworkPlayerParameter(Parameter{*member});
}

// Ignores data that a client sends for another user, and character styles that aren't in the master data.
void MultiplayPlayer::SetNetworkPlayerParameter(Parameter in_parameter) {
    const auto& member = in_parameter.characterParameter;
    if (member.user_id != runner().Token(runner().Caller()) ||
        !MasterDataAccessor::instance()->GetStyleMaster(member.style_id))
        return log::Warning("player {} sent an unknown style or another user's id: style {}, user {}",
                            runner().Caller().id, member.style_id, member.user_id.Text());
    network_player_parameter = in_parameter;
    if (const auto game = MultiplayGame::Current()) game->UpdateCustomProperties();
}

// Passes another player's input to the pawn. This has an effect only on the host, as other clients don't
// receive that input.
void MultiplayPlayer::OnTick() {
    if (!HasInputAuthority() && *network_pawn)
        network_pawn->Get()->TakeInput(networkedObject().InputAuthority());
}

void MultiplayPlayer::Resume() {
    const auto game = MultiplayGame::Current();
    const auto pawn = game ? game->GetPawnObject(Member().user_id) : nullptr;
    if (!pawn || HasInputAuthority()) return;
    network_pawn = pawn;
    pawn->SetAutoPlay(false);
    pawn->SetNetworkParameter(false, pawn->battle_contoroller);
}

}
