#pragma once

#include "engine/core/StateMachine.h"
#include "game/battle/flow/BattleContext.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleMusic.h"
#include "game/battle/flow/LastHitDirection.h"
#include "game/battle/rules/DPSEvent.h"
#include "game/core/SingletonBehaviour.h"
#include "game/field/events/EventManager.h"
#include "game/world/ObjectManager.h"

namespace solvane {

class FieldObject;
namespace Battle::BattleContext {
class BattleContext2;
class BattleContextComponent2;
}

// Directs the battles of a scene, and holds what all fighters share. The scene steps it once a frame, before
// the world's objects. It has the rules of one battle at a time, and takes them from their beginning through
// the fight to one of the ends.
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
    // Deaths are shown like any other hit: always, or in battles whose rules say so.
    bool is_last_hit_stop = false;
    bool not_last_hit_stop = false;
    // One for each side; none while nothing is counted. Rules that count begin a new list.
    std::shared_ptr<std::vector<BattleReportData>> battle_report_data;
    // Who saw the player first.
    Ref<FieldObject> first_finder;
    float current_team_attack_gauge_value = 0;
    int chain_count = 0;
    // At once; 0 for any number.
    int max_onomatope_count = 0;
    // The player changed his party on the lose screen.
    bool is_retry_update_status = false;
    // Brings back the enemies of a free battle for another try.
    Callback<> free_battle_retry_action;
    Own<LastHitDirection> last_hit = Make<LastHitDirection>();
    BattleMusic music;

    // Of the scene, once a frame.
    void PlayableUpdate(float in_delta_time);
    float delta_time() const { return delta_time_; }

    // Begins with the next step; false while another battle begins or winds up. Rules of both kinds:
    bool StartBattle(Own<BattleContext> in_battle_context);
    bool StartBattle(Own<BattleContext2> in_battle_context);
    // While somebody keeps this, none begins by itself in the field: he prepares one, whose enemies are there
    // already and see the player, or asks or tells the player something.
    std::shared_ptr<void> HoldFieldBattles();
    // For this long nobody attacks by himself: the beaten player can get away, or see whom he fights anew.
    void Spare(float in_seconds) { spared = in_seconds; }
    bool IsSparing() const { return spared > 0; }
    // In the field. They are false while there is a battle, a quest's step or a question, and where the field
    // has no such enemies.
    bool TargetNotice(const Ref<FieldObject>& in_finder);
    bool StartFreeBattle(SceneObject& in_owner_obj, int in_generate_id);
    bool StartFreeBattle(BattleContextComponent2& in_context_comp);
    // The next group of enemies has come, and the fight goes on with it.
    Task<> RepeatBattle();
    // Marks who saw the player.
    Task<> ShowFirstFinder();
    void Escape() { SendEvent(BattleStateId::Escape); }
    void Retire() { SendEvent(BattleStateId::Retire); }
    void Retry() { SendEvent(BattleStateId::Retry); }
    // There is nobody left for another try.
    void EndRetry() { SendEvent(BattleStateId::Wait); }
    // Restarts a battle of components once its enemies are back.
    void BattleRetry();
    // The field is being left: whoever still fights there has given up.
    void BreakOff();

    // The rules of the present battle, or of the last one. One of them at most.
    const Ref<BattleContext>& battle_context() const { return battle_context_; }
    const Ref<BattleContext2>& battle_context2() const { return battle_context2_; }

    bool IsBattle() const;
    // The same for who may be where there are no battles at all, and from the moment on in which one is sure
    // to begin.
    static bool IsAnyBattle() {
        const auto battle = instance();
        return battle && (battle->IsBattle() || battle->next_rules);
    }
    // Whether these rules have had their battle, or won't get one.
    bool IsOver(const Ref<IEventBattleEnd>& in_rules) const;
    // The fight itself.
    bool IsBattleState() const;
    // It is won, or a boss's death is shown. What begins then would cover that, and who gives up would lose
    // what he has won.
    bool IsDecided() const;
    bool IsBattleStartState() const;
    bool IsRetireState() const;

    Task<bool> Pause(Callback<> in_close_action);
    bool IsEnableBattlePauseMenu() const { return rules && rules->IsPause(); }
    void PauseTimeLimit();
    void UnPauseTimeLimit();
    SolvaneActionsAssessor::ActionMapID GetBattleContextActionMapID() const;
    float GetBattleAreaRange() const;

    // Of the player's or the enemies' side; no other side fights.
    std::vector<Ref<BattleController>> GetGroupControllerList(ObjectGroup in_object_group) const;
    void SetObjectGroupAlpha(ObjectGroup in_group, float in_alpha);
    void ChangeTargetChara(PawnObject& in_target);
    // Tells who of a side has the fewest HP; some abilities ask for that.
    void HPLowestControllerDicUpdate(ObjectGroup in_group);
    void SetPlayerPartySafetyHp(int in_hp);
    // Tells the others of his side what somebody did, when that concerns them.
    void SkillEffectConditionNotice(BattleController& in_controller,
                                    skill::SkillEffectCondition in_condition);
    // Room beside somebody for the partner of his team attack.
    glm::vec3 GetTeamAttackPartnerPosition(const BattleController& in_main, float in_distance,
                                           bool in_retry = true) const;

    // Whether this death is shown in slow motion: the last enemy's, or a boss's.
    bool IsLastHitStop(EnemyController::EnemyType in_enemy_type);
    void CharaDead(EnemyController& in_controller, int in_character_id, SkillType in_skill_type,
                   bool is_player_root_trans);
    void SetFinishCameraId(int in_id) { last_hit->finish_camera_id = in_id; }
    // The camera steps back from many enemies.
    void CameraRigParameterChange(int in_enemy_count);
    // A word of sound beside somebody who was hit.
    void CreateOnomatopoeia(int in_group_id, PawnObject& in_pawn, Color in_color);

    void AddTeamAttackGauge(int in_value) { current_team_attack_gauge_value += float(in_value); }
    void SetTeamAttackGaugeMax();
    void ResetTeamAttackGauge() { current_team_attack_gauge_value = 0; }
    // From 0 to 1.
    float GetTeamAttackRatio() const;
    void AddChainCount() { ++chain_count; }
    void ResetChainCount() { chain_count = 0; }

    // The report. These do nothing when the battle has none.
    void AddDamageReport(const std::shared_ptr<BattleParameter>& in_damaged, ObjectGroup in_group,
                         int in_style_id, int in_damage);
    void AddSkillDamageReport(ObjectGroup in_group, int in_style_id, SkillType in_skill_type, int in_damage);
    void AddSkillNum(ObjectGroup in_group, int in_style_id, SkillType in_skill_type);
    void AddTeamAttackReport();
    void AddGuardReport(ObjectGroup in_group);
    void AddLastHitReport(int in_character_id, SkillType in_skill_type);

    // Measures the damage of a fight by the second, for developers. There is one at most.
    template <std::derived_from<Battle::DPSEventBase> T> void CreateDPSCheckEvent(float in_limit_time) {
        if (dps_check_event) return;
        dps_check_event = EventManager::instance()->CreateEvent<T>(EventData());
        dps_check_event->limit_time = in_limit_time;
    }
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
    BattleReportData* Report(ObjectGroup group);
    BattleReportData::SkillReportData* SkillReport(ObjectGroup group, int style_id, SkillType type);

    Own<StateMachine<BattleManager>> state_machine;
    Ref<Battle::DPSEventBase> dps_check_event;
    // Enemies of these look for a fight in every frame, and the server knows of none.
    std::set<int> unlisted_generate_ids;
    float delta_time_ = 0;
    float spared = 0;
    // Take the place of the present ones with the next step, which may still have to end their battle.
    Own<IEventBattleEnd> next_rules;
    Own<IEventBattleEnd> rules;
    Ref<BattleContext> battle_context_;
    Ref<BattleContext2> battle_context2_;
    std::map<ObjectGroup, Ref<BattleController>> hp_lowest_controller_dic;
    int current_onomatope_count = 0;
    bool is_back_key_held = false;
    std::weak_ptr<void> preparation;
};

}
