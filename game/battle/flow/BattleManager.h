#pragma once

#include "game/battle/control/EnemyController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/pawn/BattleReportData.h"
#include "game/world/ObjectManager.h"

namespace solvane {

// Directs the battles of a scene, and holds what all fighters share.
class BattleManager final : public SingletonBehaviour<BattleManager> {
public:
    // Set by the scene.
    Ref<BattleDataAssessor> battle_data_assessor;
    // The slow motion of the last hit runs.
    bool is_last_hit_stop = false;
    int current_team_attack_gauge_value = 0;
    // One for each side; whoever starts a battle that is counted creates them.
    std::vector<BattleReportData> battle_report_data;
    // Who saw the player first.
    Ref<PawnObject> first_finder;
    // Begins a battle, when the field has one for this enemy.
    Event<Ref<PawnObject>> target_found;
    // The last hits of enemies: who, what he was, and who dealt it with what.
    Event<EnemyController&, EnemyController::EnemyType, int, SkillType> chara_dead;

    bool IsBattle() const { return is_battle; }
    void SetBattle(bool in_battle) { is_battle = in_battle; }
    // Fights go on; in a pause they don't.
    bool IsBattleState() const { return is_battle && !is_pause; }
    bool IsEnableBattlePauseMenu() const { return is_pause; }
    void SetPause(bool in_pause) { is_pause = in_pause; }
    void PauseTimeLimit() { ++time_limit_pauses; }
    void UnPauseTimeLimit() { --time_limit_pauses; }
    bool IsTimeLimitPaused() const { return time_limit_pauses > 0; }
    float GetBattleAreaRange() const { return 20; }
    void SetFinishCameraId(int in_id) { finish_camera_id = in_id; }
    int GetFinishCameraId() const { return finish_camera_id; }

    // Of the player's or the enemies' side; no other side fights.
    std::vector<Ref<BattleController>> GetGroupControllerList(ObjectGroup in_object_group) const;
    void SetObjectGroupAlpha(ObjectGroup in_group, float in_alpha);
    // False when no battle comes of it.
    bool TargetNotice(const Ref<PawnObject>& in_finder);
    void ChangeTargetChara(PawnObject& in_target);
    // Tells the others of his side what somebody did, when that concerns them.
    void SkillEffectConditionNotice(BattleController& in_controller,
                                    skill::SkillEffectCondition in_condition);
    // Whether this death is shown in slow motion: the last enemy's, or a boss's.
    bool IsLastHitStop(EnemyController::EnemyType in_enemy_type) const;
    void CharaDead(EnemyController& in_controller, int in_character_id, SkillType in_skill_type);
    // A word of sound beside somebody who was hit.
    void CreateOnomatopoeia(int in_group_id, PawnObject& in_pawn, Color in_color);

    // The report. These do nothing when the battle has none.
    void AddDamageReport(ObjectGroup in_group, int in_style_id, int in_damage);
    void AddSkillDamageReport(ObjectGroup in_group, int in_style_id, SkillType in_skill_type, int in_damage);
    void AddSkillNum(ObjectGroup in_group, int in_style_id, SkillType in_skill_type);
    void AddGuardReport(ObjectGroup in_group);

private:
    BattleReportData* Report(ObjectGroup group);
    BattleReportData::SkillReportData* SkillReport(ObjectGroup group, int style_id, SkillType type);

    bool is_battle = false;
    bool is_pause = false;
    int time_limit_pauses = 0;
    int finish_camera_id = 0;
};

}
