#pragma once

#include "game/battle/control/PartyController.h"

namespace solvane {

class AttackWaits;
class TeamConflictCircleUI;
class TeamConflictPartyCharaButton;
struct FormationBuffMasterData;
struct UnionStruggleOpponentAdjustmentMasterData;

// Fights by itself, on either side of a battle that the player watches. It draws a skill, waits for its turn
// before its target, goes near and strikes.
class TeamConflictBattleController final : public PartyController {
public:
    struct SkillLottery {
        SkillType skill_type{};
        // Against those of the others.
        int weigh = 0;
    };
    // What it gets from its battle.
    struct Setup {
        ObjectGroup object_group{};
        Ref<TeamConflictPartyCharaButton> party_ui;
        // What its place in the formation brings, and how hard the opponent is to be.
        MasterRows<FormationBuffMasterData> buff_list;
        MasterRows<UnionStruggleOpponentAdjustmentMasterData> adjustment_list;
        std::vector<SkillLottery> skill_lottery_list;
        Ref<AttackWaits> attack_waits;
    };

    ~TeamConflictBattleController() override;

    using PartyController::Initialize;
    void Initialize() override {}
    // With full HP.
    Task<> Initialize(std::shared_ptr<BattleParameter> in_battle_parameter, Setup in_setup);

    bool SearchEnable() override { return !IsDead(); }
    void Action(float in_delta_time) override;
    // Until it has another target.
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
    void HpBarMax(int in_max_hp) override;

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
    // The battle has begun, and whom the scene gave it as its first target counts for the first attack.
    bool start_target_select = true;
    bool is_over = false;
    // How long it may stand there dead, should no blow have thrown it down.
    float dead_idle_time = 0.5f;
};

}
