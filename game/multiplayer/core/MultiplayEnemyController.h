#pragma once

#include "game/battle/control/EnemyController.h"
#include "game/battle/rules/HateController.h"
#include "game/multiplayer/core/MultiplayFighter.h"

namespace solvane {

// An enemy of a co-op battle. The host decides its actions, and lets it attack the player that it hates most
// (see HateController). On the other clients the enemy follows the host's position and repeats its actions.
class MultiplayEnemyController : public MultiplayFighter<EnemyController> {
public:
    Battle::HateController hate_controller{*this};

    void SetNetworkPawn(Ref<NetworkPawn> in_network_pawn) override;
    void Initialize() override;
    void Action(float in_delta_time) override;
    void Discover(const Ref<FieldObject>&) override {}
    // In battle the enemy always targets the player that it hates most, whatever `in_target_obj` is.
    void SetTargetObj(Ref<FieldObject> in_target_obj) override;
    void SetActionButton(uint32_t in_bit_actions) override { received_actions |= in_bit_actions; }
    void Dead() override;

    // The HP bar is hidden until the battle begins.
    Task<> CreateHpBar() override;
    void BattleStart() override;

    bool HasAuthority() const override { return cash_has_state_authority; }
    Permission IsSendDamage() const override;
    Permission IsSendReaction() const override { return IsSendDamage(); }
    bool SendDamage(const HitPresentation& in_hit) override;
    void SendCurrentHPCalculation(int in_damage) override;
    void ReceiveDamage(const HitPresentation& in_hit) override;
    void ReceiveCurrentHPCalculation(int in_damage, int in_min_hp) override;
    void AddChainCount() override;
    void DecreaseHate(float in_param, const std::string& in_id) override;

protected:
    void PushActionButton(EnemyAttackActionType in_action) override;
    void AttacklLottery() override;

private:
    void Lead();
    void Follow();
    // Repeats an action that the enemy has begun on the host. Returns false if it can't begin yet.
    bool Replay(EnemyAttackActionType in_action);
    void AddHate(const HitPresentation& in_hit);

    // Whether this client controls the enemy. Stored, as it is still needed when the enemy dies and its pawn
    // is gone.
    bool cash_has_state_authority = false;
    bool is_bound = false;
    // One bit for each EnemyAttackActionType: the actions that began in this frame, to be sent, and those
    // received from the host that still have to begin.
    uint32_t send_action_mapping = 0, received_actions = 0;
    bool is_dead_told = false;
};

class MultiplayMidBossEnemyController final : public MultiplayEnemyController {
public:
    EnemyType GetEnemyType() const override { return EnemyType::MidBoss; }
};

}
