#pragma once

#include "game/battle/control/PartyController.h"

namespace solvane {

class AttackWaits;
class TeamConflictCircleUI;
class TeamConflictPartyCharaButton;
struct FormationBuffMasterData;
struct UnionStruggleOpponentAdjustmentMasterData;

// Controls a fighter in an auto battle, on either side. The fighter chooses a skill at random, waits at a
// distance from the target, then goes near and attacks.
class TeamConflictBattleController final : public PartyController {
public:
    struct SkillLottery {
        SkillType skill_type{};
        // The weight of this type in the random choice, relative to the other entries.
        int weigh = 0;
    };
    // The objects and data that the battle scene passes to this controller.
    struct Setup {
        ObjectGroup object_group{};
        Ref<TeamConflictPartyCharaButton> party_ui;
        // Status effects for the whole battle: those of the member's place in the formation, and those that
        // make an opponent stronger or weaker.
        MasterRows<FormationBuffMasterData> buff_list;
        MasterRows<UnionStruggleOpponentAdjustmentMasterData> adjustment_list;
        std::vector<SkillLottery> skill_lottery_list;
        Ref<AttackWaits> attack_waits;
    };

    ~TeamConflictBattleController() override;

    using PartyController::Initialize;
    void Initialize() override {}
    // The fighter begins with full HP.
    Task<> Initialize(std::shared_ptr<BattleParameter> in_battle_parameter, Setup in_setup);

    bool SearchEnable() override { return !IsDead(); }
    void Action(float in_delta_time) override;
    // Does nothing if there is a target already.
    void SetTargetObj(Ref<FieldObject> in_target) override;
    bool TargetSearch(bool in_down_check) override;

    void BattleStart() override;
    void BattleEnd(bool is_hp_heal) override;
    void AttackEnd() override { AttacklLottery(); }

    void Guard(const GameSkillParameter& in_guard_skill_param) override;
    void SendDeadStartState() override;
    void HpCheck() override;

    using PartyController::AddStatusEffect;
    using PartyController::DeleteStatusEffect;
    void AddStatusEffect(StatusEffectType in_type, int in_effect_value, int in_direct_type) override;
    void AddStatusEffectIcon(StatusEffectType in_type, int in_effect_value) override;
    void DeleteStatusEffect(StatusEffectType in_type, int in_effect_value, bool is_icon_visible) override;
    void CreateStatusEffectText(const StatusEffectDirectData& in_direct_data) override;

protected:
    void AutoBattleAction() override;
    void AttacklLottery() override;
    void VigilanceAction() override;
    void AttackAction() override;
    void SelectVigilanceDirection() override { direction_type = DirectionType::None; }
    void SetHpBarMax(int in_max_hp) override;

private:
    void AddLastingEffects(BattleParameter& parameter) const;
    Task<> ShowOnButton();
    Task<> CreateTeamCircle();
    void SetTarget(Ref<PawnObject> in_pawn);
    bool IsDead() const;
    bool HasLivingTarget() const;
    SkillType ChooseSkill() const;
    SkillType DrawSkill() const;
    bool IsSkillAvailable(SkillType in_skill_type) const;
    void LieDown(float in_delta_time);
    void DeadCallback();
    void Idle();

    Setup setup;
    Ref<TeamConflictCircleUI> circle_ui;
    // True until the first attack is chosen. That attack keeps the target that the battle scene has set.
    bool start_target_select = true;
    bool is_over = false;
    // Seconds until a dead fighter who is still standing falls.
    float dead_idle_time = 0.5f;
};

}
