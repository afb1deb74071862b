#pragma once

#include "game/battle/control/PartyController.h"

namespace solvane {

// Controls a party member in the rear guard: it waits, usually hidden, until the player switches to it. Its
// HP and status effects are shown on its button in the HUD.
class AllyNPCContoroller : public PartyController {
public:
    void Initialize() override;
    Task<> Initialize(std::shared_ptr<BattleParameter> in_battle_parameter) override;
    // Takes over the character that the player leaves by switching to another party member.
    void ChangePlayerController();

    void BattleStart() override;
    void BattleEnd(bool is_hp_heal) override;

    using PartyController::AddStatusEffect;
    using PartyController::DeleteStatusEffect;
    void AddStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                         int is_direct_type) override;
    void AddStatusEffectIcon(StatusEffectType in_status_effect_type, int in_effect_value) override;
    void DeleteStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                            bool is_icon_visible) override;
    void RearGuardStatusEffectDamage(StatusEffectType in_status_effect_type, int in_param) override;

    bool TargetSearch(bool in_down_check) override;

protected:
    void VigilanceAction() override;
    void AttackAction() override {}
    void SetHpBarMax(int in_max_hp) override;

private:
    void TakeRearGuard();
};

}
