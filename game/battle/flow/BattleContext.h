#pragma once

#include "engine/audio/SoundPlayer.h"
#include "game/battle/flow/BattleSetup.h"
#include "game/battle/pawn/BattleReportData.h"
#include "game/battle/ui/OpeningMessageEvent.h"
#include "game/input/SolvaneActionsAssessor.h"

namespace solvane {

class BattleArea;
class BattleSubMenu;
class DailyQuestBattleUI;
class EnemyGroupAI;
class EnvironmentSoundContext;
class GameParameters;
class OpeningMessageContext;
class Sound3DComponent;

// Base class for a battle's rules. Each mode of the game derives a class from it, and overrides the steps
// that differ. `Enter` runs the whole opening, from showing the area to the end of the opening message;
// `Exit` ends what `Enter` has begun.
//
// A mode must implement `Update` and `DebugBattleEnd`, and usually `IsEnd`; see GroupBattleContext.
class BattleContext : public IEventBattleEnd {
public:
    using CheckAchievement = Callback<int64_t, const std::vector<std::pair<int, std::vector<SkillType>>>&>;

    explicit BattleContext(BattleSetup in_setup);
    ~BattleContext() override;

    // Called once, at the end of the battle, with the damage that the player's side took and the skill types
    // that each style used.
    CheckAchievement CheckAchievementEvent;
    // Optional settings, to be made before the battle starts.
    std::vector<BattleSafetyData> battle_safety_data_list;
    Callback<> start_anim_end;
    Ref<OpeningMessageContext> opening_message_context;
    Ref<EnvironmentSoundContext> environmen_sound_context;
    bool is_battle_end_keep_bgm = false;
    bool battle_start_save_pos = false;
    Ref<BattleTimer> battle_timer;
    BattleEnemyCount enemy_count_ui;
    // The part of the HUD that only this kind of battle has, such as a timer. Visible during the battle. Null
    // if there is no such part.
    Ref<SceneObject> battle_ui;
    // The battle's report. Null until the battle ends.
    std::shared_ptr<std::vector<BattleReportData>> battle_report_data_list;

    const BattleAreaData& battle_area_data() const { return setup.battle_area_data; }
    const BattleUIData& battle_ui_data() const { return setup.battle_ui_data; }
    const BattleMoveAnimData& battle_move_anim_data() const { return setup.battle_move_anim_data; }
    const Ref<EnemyGroupAI>& enemy_group_ai() const { return enemy_group_ai_; }
    // Whether pedestrians and field objects are hidden during the fight.
    bool background_npc_dissemble() const { return is_background_npc_dissemble; }
    bool hp_all_heal() const { return is_hp_all_heal; }
    SolvaneActionsAssessor::ActionMapID GetActionMapID() const { return battle_action_map_id; }
    void SetEndEvent(Callback<BattleResult> in_event) { setup.BattleEndEvent = std::move(in_event); }
    void SetEnemyCountUI(DailyQuestBattleUI& in_quest_ui);

    Task<> Enter() override;
    void Exit() override;
    void BattleEnd(BattleResult in_result) override;
    bool IsLastEnemy() override { return CurrentEnemyCount() == 0; }
    bool IsLastEnemy(const BattleController& in_dead_enemy) override;
    bool IsLastHitStop(EnemyType in_enemy_type) override;
    void PlayLastHit(LastHit in_last_hit, Callback<bool> in_end_action) override;
    int GetBattleEnemyGroupId() const override { return setup.battle_enemy_group_id; }
    Task<bool> Pause(Callback<> in_close_action) override;
    bool IsPause() const override;
    // Pause and resume only the time limit; the fight continues.
    void PauseTimeLimit() override { is_timer_pause = true; }
    void UnPauseTimeLimit() override { is_timer_pause = false; }
    void PlayerDead() override;

    // Called in every frame of the fight: first IsPartyDead, then IsEnd (declared in IEventBattleEnd), then
    // IsGameOver.
    virtual bool IsPartyDead();
    virtual bool IsGameOver() { return false; }
    // How many enemies are alive.
    virtual int CurrentEnemyCount();
    virtual Task<> CreateEnemyGroupAI();
    // Play the animation for a defeat or a victory, then call `in_end_action`. Without an animation, call
    // `in_end_action` at once.
    virtual void CreateBattleLoseAnim(Callback<> in_end_action);
    void CreateBattleClearAnim(Callback<> in_end_action);
    void CheckAchievementCall();
    // Called after the battle. Unloads its animations.
    void OnDestroy();

protected:
    // Parts of the opening that modes override.
    virtual void SetAutoBattle();
    virtual void SetPlayerUIButtonActive();
    virtual Task<> SetTarget();
    virtual void StartNotice();
    virtual void ChangeCameraParam();
    virtual void BattleStartVoice();
    virtual void CreateBattleStartAnim();
    virtual void PlayOpeningMessage();
    virtual void AddPartySpecialBuff();
    virtual void SetActionMap() { battle_action_map_id = SolvaneActionsAssessor::ActionMapID::Main; }
    // Parts of the ending that subclasses override.
    virtual void CreateBattleTimeUpAnim(Callback<> in_end_action);
    virtual void PawnBattleEnd();
    virtual void RestoreBGM();

    // All enemies of this battle, dead or alive.
    virtual std::vector<Ref<BattleController>> Enemies() const;
    std::vector<Ref<BattleController>> LivingEnemies() const;
    void TargetPlayer() const;
    // For developers: kills an enemy with a single hit.
    static void Kill(BattleController& in_enemy);
    // Starts the death of an enemy that has no HP left.
    static void StartDeath(BattleController& in_enemy);
    // Counts down the time limit, except during the opening and while `is_timer_pause` is set.
    void BattleTimerUpdate();
    bool is_timer_pause = false;
    // Calls BattleEndEvent, but only once.
    void NotifyEnd(BattleResult in_result);
    void ClosePauseMenu();

    BattleSetup setup;
    const std::shared_ptr<GameParameters> game;
    bool is_background_npc_dissemble = true;
    bool is_hp_all_heal = true;
    // If true, the battle has no battle area, whose walls would keep the player inside. No code sets this
    // flag.
    bool escape = false;
    // Whether the opening has finished.
    bool start_end = false;
    // Explains auto battle before the player's first battle. Empty in other battles.
    std::string auto_battle_message;
    bool is_over = false;
    SolvaneActionsAssessor::ActionMapID battle_action_map_id = SolvaneActionsAssessor::ActionMapID::Main;
    Ref<EnemyGroupAI> enemy_group_ai_;

private:
    // Call this after each `co_await` while the battle opens: it cancels the opening if the player has left
    // the field.
    void EndIfLeft() const;
    void ShowArea();
    void StartCamera();
    // Shows the opening messages.
    void OnStartAnimEnd();

    // Implemented in BattleContextReport.cpp
    const BattleReportData* PlayerReport() const;
    void CheckBattleChallenge();
    void ResetMainStoryBattleReport();

    // Implemented in BattleContextPresentation.cpp
    Task<> PlayEnvironmenSound();
    void StopEnvironmenSound();
    Task<> ShowLastHit(LastHit last_hit, Callback<bool> end_action);

    Ref<BattleSubMenu> battle_pause_menu;
    // Opening messages by character id. Messages about a buff are stored under the character that gets the
    // buff, all others under 0.
    OpeningMessageEvent::Messages start_message_dic;
    Ref<Sound3DComponent> environment_3d_sound;
    SoundPlayer atom_ex_player;
};

}
