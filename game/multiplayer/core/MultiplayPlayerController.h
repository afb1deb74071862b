#pragma once

#include "game/battle/control/PlayerController.h"
#include "game/multiplayer/core/MultiplayFighter.h"

namespace solvane {

namespace Battle {
class RevivalWaitComponent;
}

// A player's character in a co-op battle. Its player's game decides what it does, and what its hits do; in
// the others it follows, without a part in the display. Once its player has left, it fights on in the host's
// game. Whoever falls stands up again after a while.
class MultiplayPlayerController final : public MultiplayFighter<PlayerController> {
public:
    using MultiplayFighter::Initialize;
    Task<> Initialize(std::shared_ptr<BattleParameter> in_battle_parameter) override;
    void Action(float in_delta_time) override;
    void Dead() override;
    void ReceiveRevivalTimerStart(float in_start_time) override;
    // Seconds until it stands up.
    float GetCurrentRevivalTime() const override;

    Permission IsSendDamage() const override;
    bool IsSendCurrentHPCalculation() const override;
    void SendHateActionFormHeal(int in_heal_value) override;

protected:
    Ref<PlayerUI> Display() const override;

private:
    // Whether this game decides for it.
    bool IsLed() const;
    void StandUp();

    bool is_own = false;
    Ref<Battle::RevivalWaitComponent> revival_wait_component;
    // On the battle's clock, which runs down.
    float revival_start_time = 0;
};

}
