/*
 * Sits between a battle controller and its NetworkPawn, and turns hits, reactions, guard breaks
 * and status effects into remote calls. The methods that send check IsConnected first, so without
 * a live pawn they send nothing and the fighter goes on locally.
 */
#pragma once

#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/skill/DamageActionData.h"
#include "game/multiplayer/core/NetworkPawn.h"
#include "game/multiplayer/core/NetworkUtility.h"

namespace solvane {

// The controller of a fighter in a co-op battle. Tells the other clients, through the fighter's NetworkPawn,
// what happens to the fighter on this client. `Base` is the controller for other battles.
template <std::derived_from<BattleController> Base> class MultiplayFighter : public Base,
                                                                             public IMultiplayBattleContller {
public:
    // NetworkPawn::Bind passes itself to the fighter it takes on, and null to the former one when
    // it switches.
    void SetNetworkPawn(Ref<NetworkPawn> in_network_pawn) override {
        network_pawn = std::move(in_network_pawn);
    }
    int GetNetworkID() const override { return IsConnected() ? network_pawn->networkedObject().Id() : 0; }
    // The damage travels apart from the packed data, and the receiver writes it into the unpacked
    // hit. The result is true even if nothing was sent.
    bool SendDamage(const BattleController::HitPresentation& in_hit) override {
        if (IsConnected())
            network_pawn->RpcSendDamage(in_hit.damage, NetworkUtility::SerializeDamageData(in_hit));
        return true;
    }
    void SendReaction(const BattleController::Reaction& in_reaction) override {
        if (IsConnected())
            network_pawn->RpcReaction(in_reaction.attack_network_id, in_reaction.damage_anim_group_id,
                                      in_reaction.reaction, in_reaction.damage_facial_id);
    }
    // With data, the break comes from a hit, and the knockback power loses its fraction: 2.7
    // arrives as 2. Without data, only the client with authority reports it.
    void SendGuardBreak(const std::optional<skill::GuardBreakData>& in_guard_break_data) override {
        if (!IsConnected()) return;
        if (in_guard_break_data)
            network_pawn->RpcDamageGuardBreak(int(in_guard_break_data->guard_break_knockback_power),
                                              in_guard_break_data->camera_shake_setting_id,
                                              in_guard_break_data->hit_se_id);
        else if (this->HasAuthority())
            network_pawn->RpcGuardBreak();
    }
    // Only the id of the master data is sent, and the receiver creates the effect again from it.
    // An effect without master data therefore can't be sent.
    void SendStatusEffect(const StatusEffect& in_status_effect) override {
        if (!IsConnected() || !in_status_effect.master_data) return;
        network_pawn->RpcSendStatusEffect(
            in_status_effect.master_data->id, in_status_effect.skill_guid,
            NetworkUtility::SerializeStatusEffectData({in_status_effect.level, in_status_effect.base_type,
                                                       in_status_effect.GetObjectGroup(),
                                                       in_status_effect.GetEnemyType()}));
    }
    void SendDeleteStatusEffect(const std::string& in_skill_guid, int in_base_type) override {
        if (IsConnected()) network_pawn->RpcSendDeleteStatusEffect(in_skill_guid, in_base_type);
    }

protected:
    bool IsConnected() const { return !NetworkUtility::IsNotAlive(network_pawn); }

    Ref<NetworkPawn> network_pawn;
};

}
