#pragma once

#include "game/battle/control/PlayerController.h"
#include "game/multiplayer/core/MultiplayFighter.h"

namespace solvane {

namespace Battle {
class RevivalWaitComponent;
}

// A player's character in a co-op battle. Its player's game decides what it does, and what its hits do; in
// the others it follows, begins what it began there, and shows on its button in the party only. Without its
// player it fights on by itself, in his game or, once he has left, in the host's. Whoever falls stands up
// again after a while.
class MultiplayPlayerController final : public MultiplayFighter<PlayerController> {
public:
    using MultiplayFighter::Initialize;
    Task<> Initialize(std::shared_ptr<BattleParameter> in_battle_parameter) override;
    void Action(float in_delta_time) override;
    bool SendEvent(ActionStateEventId in_state_id) override;
    void SetActionButton(uint32_t in_bit_actions) override;
    void SetAvoidAngle(int in_degrees) override { received_avoid_angle = in_degrees; }
    void Dead() override;
    void ReceiveRevivalTimerStart(float in_start_time) override;
    // Seconds until it stands up.
    float GetCurrentRevivalTime() const override;

    using MultiplayFighter::AddStatusEffect;
    using MultiplayFighter::DeleteStatusEffect;
    void AddStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                         int is_direct_type) override;
    void DeleteStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                            bool is_icon_visible) override;

    bool IsLed() const override;
    Permission IsSendDamage() const override;
    bool IsSendCurrentHPCalculation() const override;
    // How it takes a hit tells its own game.
    void SendReaction(const Reaction& in_reaction) override;
    void SendGuardBreak(const std::optional<skill::GuardBreakData>& in_guard_break_data) override;
    void SendHateActionFormHeal(int in_heal_value) override;

protected:
    Ref<PlayerUI> Display() const override;
    void OperationAction() override;
    void AutoBattleAction() override;

private:
    void AutoCheck(float in_delta_time);
    void SendAction(bool was_guarding, bool was_charging);
    void Follow();
    void StandUp();
    Task<> CreateUserNameUI(std::string in_name);
    Task<> CreateRevivalTimer();

    bool is_own = false;
    // Seconds since its player has touched anything.
    float set_auto_interval = 0;
    // In the frame before.
    bool was_auto = false;
    // What it began in this frame; elsewhere, what it still has to begin, and for how many seconds that makes
    // sense.
    Buttons send_action_mapping, received_actions;
    float received_time = 0;
    int received_avoid_angle = 180;
    Ref<Battle::RevivalWaitComponent> revival_wait_component;
    // On the battle's clock, which runs down.
    float revival_start_time = 0;
};

}
