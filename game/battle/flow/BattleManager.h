#pragma once

#include "engine/core/StateMachine.h"
#include "game/battle/flow/BattleContext.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleMusic.h"
#include "game/battle/flow/LastHitDirection.h"
#include "game/core/SingletonBehaviour.h"
#include "game/world/ObjectManager.h"

namespace solvane {

class FieldObject;
namespace Battle {
class DPSEventBase;
}
namespace Battle::BattleContext {
class BattleContext2;
class BattleContextComponent2;
}

// Runs the battles of a scene, one at a time. StartBattle takes the rules of a battle; after that
// BattleManager runs the opening, the fight and the ending. It also holds the data that all fighters share.
class BattleManager final : public SingletonBehaviour<BattleManager> {
public:
    using BattleContext2 = Battle::BattleContext::BattleContext2;
    using BattleContextComponent2 = Battle::BattleContext::BattleContextComponent2;
    enum class BattleStateId {
        Wait,
        BattleStart,
        Battle,
        BattleEnd,
        GameOver,
        Escape,
        Retire,
        Retry,
        BattleContextInit
    };

    // Set by the scene.
    Ref<BattleDataAssessor> battle_data_assessor;
    // Despite the name, true makes IsLastHitStop return false. No code sets this flag to true.
    bool is_last_hit_stop = false;
    // Turns off the slow motion that shows an enemy's death. Set by marathon battles.
    bool not_last_hit_stop = false;
    // The battle's report, with an entry for each side. Each BattleContext begins a new list; null before the
    // first battle.
    std::shared_ptr<std::vector<BattleReportData>> battle_report_data;
    // The enemy that saw the player first.
    Ref<FieldObject> first_finder;
    float current_team_attack_gauge_value = 0;
    int chain_count = 0;
    // How many onomatopoeias, such as "BAM!", may be visible at the same time; 0 for any number.
    int max_onomatope_count = 0;
    // Whether the player may have changed the party on the lose screen. A retry then applies the changes to
    // the fighters.
    bool is_retry_update_status = false;
    // Prepares the enemies again when the player retries a battle in free mode. Set by FreeBattleEvent.
    Callback<> free_battle_retry_action;
    Own<LastHitDirection> last_hit_direction = Make<LastHitDirection>();
    BattleMusic music;

    // Called by the scene in every frame, before the world's objects are updated.
    void PlayableUpdate(float in_delta_time);
    float delta_time() const { return delta_time_; }

    // Start a battle at the next PlayableUpdate. The new battle replaces a battle that is under way. Return
    // false and start nothing while another battle begins, or while a battle with a BattleContext2 ends.
    bool StartBattle(Own<BattleContext> in_battle_context);
    bool StartBattle(Own<BattleContext2> in_battle_context);
    // As long as the returned object exists, TargetNotice and StartFreeBattle start no battle. Needed while
    // another battle is being prepared, and while a window shows a message or a question.
    std::shared_ptr<void> BlockFieldBattles();
    // Keeps enemies from attacking and from starting a battle for this many seconds, so that the player can
    // get away after a defeat, or look round after a restart.
    void Spare(float in_seconds) { sparing_seconds = in_seconds; }
    bool IsSparing() const { return sparing_seconds > 0; }
    // Start a battle in the field. TargetNotice is called when the enemy `in_finder` notices the player. All
    // three return false during another battle or a quest event, while BlockFieldBattles is in effect, and if
    // the server's list of the field's enemies (`enemyDatas`) doesn't contain the enemies.
    bool TargetNotice(const Ref<FieldObject>& in_finder);
    bool StartFreeBattle(SceneObject& in_owner_obj, int in_generate_id);
    bool StartFreeBattle(BattleContextComponent2& in_context_comp);
    // Continues the fight with a new group of enemies, which has been spawned already.
    Task<> RepeatBattle();
    // Shows an exclamation mark over the enemy that saw the player first (`first_finder`).
    Task<> ShowFirstFinder();
    void Escape() { SendEvent(BattleStateId::Escape); }
    void Retire() { SendEvent(BattleStateId::Retire); }
    void Retry() { SendEvent(BattleStateId::Retry); }
    // Ends a retry. Called if the battle can't be restored.
    void EndRetry() { SendEvent(BattleStateId::Wait); }
    // Restarts the battle of `battle_context2`. The caller must have spawned the enemies again.
    void BattleRetry();
    // Called when the player leaves the field: a running battle ends as if the player had given up.
    void BreakOff();

    // The rules of the newest battle, even after that battle has ended. A battle has either a BattleContext
    // or a BattleContext2, and the other function returns null.
    const Ref<BattleContext>& battle_context() const { return battle_context_; }
    const Ref<BattleContext2>& battle_context2() const { return battle_context2_; }

    bool IsBattle() const;
    // Like IsBattle, but also true when a battle is about to begin, and safe in scenes without a
    // BattleManager.
    static bool IsAnyBattle() {
        const auto battle = instance();
        return battle && (battle->IsBattle() || battle->next_rules);
    }
    // Whether the battle with these rules has ended, or StartBattle has refused it.
    bool IsOver(const Ref<IEventBattleEnd>& in_rules) const;
    // Whether the fight is under way: the opening has finished, and the ending hasn't begun.
    bool IsBattleState() const;
    // Whether the battle is won, or the death of a boss or of the last enemy is being shown. Menus and
    // special skills must not start then: they would cover the death, and in a menu the player could give up
    // a battle that is already won.
    bool IsDecided() const;
    bool IsBattleStartState() const;
    bool IsRetireState() const;
    // Whether the player must begin the story quest again at its first step after giving up this battle.
    bool RestartsQuestOnRetire() const;

    Task<bool> Pause(Callback<> in_close_action);
    bool IsEnableBattlePauseMenu() const { return rules && rules->IsPause(); }
    void PauseTimeLimit();
    void UnPauseTimeLimit();
    SolvaneActionsAssessor::ActionMapID GetBattleContextActionMapID() const;
    float GetBattleAreaRange() const;

    // Fighters of the player's or the enemies' side; empty for other groups.
    std::vector<Ref<BattleController>> GetGroupControllerList(ObjectGroup in_object_group) const;
    void SetObjectGroupAlpha(ObjectGroup in_group, float in_alpha);
    void ChangeTargetChara(PawnObject& in_target);
    // Finds the fighter with the fewest HP in the group, and sets the condition HPLowest for that fighter.
    // Some abilities depend on this condition.
    void HPLowestControllerDicUpdate(ObjectGroup in_group);
    void SetPlayerPartySafetyHp(int in_hp);
    // Tells the allies of `in_controller` that this fighter has killed an enemy or attacked with a type
    // advantage. Some of the allies' abilities react to that.
    void SkillEffectConditionNotice(BattleController& in_controller,
                                    skill::SkillEffectCondition in_condition);
    // Finds a free place near `in_main` for the partner of a team attack. With `in_retry`, places at twice
    // the distance are tried too.
    glm::vec3 GetTeamAttackPartnerPosition(const BattleController& in_main, float in_distance,
                                           bool in_retry = true) const;

    // Whether an enemy's death is shown in slow motion: usually only for bosses and for the last enemy.
    bool IsLastHitStop(EnemyController::EnemyType in_enemy_type);
    void CharaDead(EnemyController& in_controller, int in_character_id, SkillType in_skill_type,
                   bool is_player_root_trans);
    void SetFinishCameraId(int in_id) { last_hit_direction->finish_camera_id = in_id; }
    // Sets how far the camera is from the player's character, depending on the number of enemies.
    void CameraRigParameterChange(int in_enemy_count);
    // Shows a sound effect word beside a fighter that was hit.
    void CreateOnomatopoeia(int in_group_id, PawnObject& in_pawn, Color in_color);

    void AddTeamAttackGauge(int in_value) { current_team_attack_gauge_value += float(in_value); }
    void SetTeamAttackGaugeMax();
    void ResetTeamAttackGauge() { current_team_attack_gauge_value = 0; }
    // How full the gauge for team attacks is, from 0 to 1.
    float GetTeamAttackRatio() const;
    void AddChainCount() { ++chain_count; }
    void ResetChainCount() { chain_count = 0; }

    // Add to the battle's report, if there is one.
    void AddDamageReport(const std::shared_ptr<BattleParameter>& in_damaged, ObjectGroup in_group,
                         int in_style_id, int in_damage);
    void AddSkillDamageReport(ObjectGroup in_group, int in_style_id, SkillType in_skill_type, int in_damage);
    void AddSkillNum(ObjectGroup in_group, int in_style_id, SkillType in_skill_type);
    void AddTeamAttackReport();
    void AddGuardReport(ObjectGroup in_group);
    void AddLastHitReport(int in_character_id, SkillType in_skill_type);

    // For developers: measures the damage per second. Only one measurement runs at a time.
    // CreateDPSCheckEvent is defined in DPSMeasurement.h.
    template <class T> void CreateDPSCheckEvent(float in_limit_time);
    const Ref<Battle::DPSEventBase>& GetDPSEvet() const { return dps_check_event; }
    void ResetDPSReset() const;

protected:
    void OnCreate() override;
    void OnRemove() override;

private:
    friend struct BattleStates;
    bool SendEvent(BattleStateId in_event) { return state_machine->SendEvent(int(in_event)); }
    bool IsFieldBattlePossible(int in_generate_id);
    bool Begin(Own<IEventBattleEnd> in_rules, BattleStateId in_event);
    void TakeNextRules();
    void ForgetLowestHp();
    void SetBackKey(bool in_battle);
    Task<> ShowOnomatope(Onomatope in_word, glm::vec3 in_position, Color in_color);
    BattleReportData* GetOrAddReport(ObjectGroup group);
    BattleReportData::SkillReportData* GetOrAddSkillReport(ObjectGroup group, int style_id, SkillType type);

    Own<StateMachine<BattleManager>> state_machine;
    Ref<Battle::DPSEventBase> dps_check_event;
    // Ids of enemy groups that tried to start a battle, but that the server hasn't listed. The groups try
    // again in every frame. This set ensures that the error is logged only once for each group.
    std::set<int> unlisted_generate_ids;
    float delta_time_ = 0;
    float sparing_seconds = 0;
    // Rules of the battle that is about to begin. `rules` keeps the old rules until the new battle's first
    // state begins, as the old rules may still have to end their battle.
    Own<IEventBattleEnd> next_rules;
    Own<IEventBattleEnd> rules;
    Ref<BattleContext> battle_context_;
    Ref<BattleContext2> battle_context2_;
    std::map<ObjectGroup, Ref<BattleController>> hp_lowest_controller_dic;
    int current_onomatope_count = 0;
    bool is_back_key_held = false;
    std::weak_ptr<void> field_battle_block;
};

}
