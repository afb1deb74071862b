#pragma once

#include "game/battle/control/PlayerController.h"
#include "game/multiplayer/core/MultiplayFighter.h"

namespace solvane {

namespace Battle {
class RevivalWaitComponent;
}

// A player's character in a co-op battle. The player's own client controls the character and decides what its
// hits do. Other clients copy the character's state. The AI takes over on the player's client while the
// player is idle, and on the host after the player has left. A fallen character stands up again later.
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
    // Seconds until the character stands up.
    float GetCurrentRevivalTime() const override;

    using MultiplayFighter::AddStatusEffect;
    using MultiplayFighter::DeleteStatusEffect;
    void AddStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                         int is_direct_type) override;
    void DeleteStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                            bool is_icon_visible) override;

    bool HasAuthority() const override;
    Permission IsSendDamage() const override;
    bool IsSendCurrentHPCalculation() const override;
    // These three functions send their message only if this client controls the character.
    void SendReaction(const Reaction& in_reaction) override;
    void SendGuardBreak(const std::optional<skill::GuardBreakData>& in_guard_break_data) override;
    void SendHateActionFormHeal(int in_heal_value) override;

protected:
    Ref<PlayerUI> GetHud() const override;
    void OperationAction() override;
    void AutoBattleAction() override;

private:
    void AutoCheck(float in_delta_time);
    void SendAction();
    void Follow();
    void StandUp();
    Task<> CreateUserNameUI(std::string in_name);
    Task<> CreateRevivalTimer();

    bool is_own = false;
    // Seconds in battle since the player's last input. The AI takes over after GetAutoPlayTime() seconds.
    float set_auto_interval = 0;
    // `is_auto`, `is_guard_pressed` and `current_hold` at the end of the previous frame. Buttons may also be
    // released between two frames, for example by the pause menu.
    bool was_auto = false, was_guarding = false, was_charging = false;
    // `send_action_mapping` has the actions that began in this frame, to be sent to the other clients.
    // `received_actions` has actions that the character has begun on another client, but not yet on this
    // client.
    Buttons send_action_mapping, received_actions;
    // Seconds until `received_actions` are dropped.
    float received_time = 0;
    int received_avoid_angle = 180;
    Ref<Battle::RevivalWaitComponent> revival_wait_component;
    // When the character began to wait for the revival, as the number of seconds left in the battle.
    float revival_start_time = 0;
};

}
