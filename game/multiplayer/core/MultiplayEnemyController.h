#pragma once

#include "game/battle/control/EnemyController.h"
#include "game/battle/rules/HateController.h"
#include "game/multiplayer/core/MultiplayFighter.h"

namespace solvane {

// An enemy of a co-op battle. The host's game decides what it does and for whom it goes, by hate; its copies
// in the other games stand where it stands, and begin what it begins.
class MultiplayEnemyController : public MultiplayFighter<EnemyController> {
public:
    Battle::HateController hate_controller{*this};

    void SetNetworkPawn(Ref<NetworkPawn> in_network_pawn) override;
    void Initialize() override;
    void Action(float in_delta_time) override;
    void Discover(const Ref<FieldObject>&) override {}
    // In battle it goes for the one whom it hates most, whoever is asked for.
    void SetTargetObj(Ref<FieldObject> in_target_obj) override;
    void SetActionButton(uint32_t in_bit_actions) override { received_actions |= in_bit_actions; }
    void Dead() override;

    // Its bar shows in battle only.
    Task<> CreateHpBar() override;
    void BattleStart() override;

    bool IsLed() const override { return cash_has_state_authority; }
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
    // False when it can't begin yet.
    bool Replay(EnemyAttackActionType in_action);
    void AddHate(const HitPresentation& in_hit);

    // Outlasts the pawn: an enemy that has died falls as it was.
    bool cash_has_state_authority = false;
    bool is_bound = false;
    // By EnemyAttackActionType, a bit for each: what it began in this frame, and what its copies are to
    // begin.
    uint32_t send_action_mapping = 0, received_actions = 0;
    bool is_dead_told = false;
};

class MultiplayMidBossEnemyController final : public MultiplayEnemyController {
public:
    EnemyType GetEnemyType() const override { return EnemyType::MidBoss; }
};

}
