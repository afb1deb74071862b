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

// The rules of a battle that stand in a class: a mode derives its own and changes what differs. `Enter` runs
// the whole beginning, from the area to the last word of the opening message; `Exit` gives all of it back.
//
// A mode needs `Update`, `IsEnd` and the two developer operations; see GroupBattleContext.
class BattleContext : public IEventBattleEnd {
public:
    using CheckAchievement = Callback<int64_t, const std::vector<std::pair<int, std::vector<SkillType>>>&>;

    explicit BattleContext(BattleSetup in_setup);
    ~BattleContext() override;

    // Heard once: the damage that the player's side took, and the kinds of skill that each style used.
    CheckAchievement CheckAchievementEvent;
    // Whoever starts the battle may set these.
    std::vector<BattleSafetyData> battle_safety_data_list;
    Callback<> start_anim_end;
    Ref<OpeningMessageContext> opening_message_context;
    Ref<EnvironmentSoundContext> environmen_sound_context;
    bool is_battle_end_keep_bgm = false;
    bool battle_start_save_pos = false;
    Ref<BattleTimer> battle_timer;
    BattleEnemyCount enemy_count_ui;
    // Stands over the display while the battle lasts; may be missing.
    Ref<SceneObject> battle_ui;
    // Written by the director before the end; none when nothing was counted.
    std::shared_ptr<std::vector<BattleReportData>> battle_report_data_list;

    const BattleAreaData& battle_area_data() const { return setup.battle_area_data; }
    const BattleUIData& battle_ui_data() const { return setup.battle_ui_data; }
    const BattleMoveAnimData& battle_move_anim_data() const { return setup.battle_move_anim_data; }
    const Ref<EnemyGroupAI>& enemy_group_ai() const { return enemy_group_ai_; }
    // The crowd and the field's things make room for the fight.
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
    // The enemies go on.
    void PauseTimeLimit() override { is_timer_pause = true; }
    void UnPauseTimeLimit() override { is_timer_pause = false; }
    void PlayerDead() override;

    // Asked in every frame of the fight, in this order, with `IsEnd` between them.
    virtual bool IsPartyDead();
    virtual bool IsGameOver() { return false; }
    // Of those who live.
    virtual int CurrentEnemyCount();
    virtual Task<> CreateEnemyGroupAI();
    // The end comes at once when there is nothing to show.
    virtual void CreateBattleLoseAnim(Callback<> in_end_action);
    void CreateBattleClearAnim(Callback<> in_end_action);
    void CheckAchievementCall();
    // Gives back what was loaded.
    void OnDestroy();

protected:
    // Parts of the beginning that modes change.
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
    // Parts of the end.
    virtual void CreateBattleTimeUpAnim(Callback<> in_end_action);
    virtual void PawnBattleEnd();
    virtual void RestoreBGM();

    // The enemies of the slot who fight, dead or alive.
    virtual std::vector<Ref<BattleController>> Enemies() const;
    std::vector<Ref<BattleController>> LivingEnemies() const;
    void TargetPlayer() const;
    // For developers: kills with one blow that counts as the player's.
    static void Kill(BattleController& in_enemy);
    // Who has no HP left.
    static void Fell(BattleController& in_enemy);
    // Counts once the battle has begun.
    void BattleTimerUpdate();
    bool is_timer_pause = false;
    // Tells whoever waits for the end, once.
    void TellEnd(BattleResult in_result);
    void ClosePauseMenu();

    BattleSetup setup;
    const std::shared_ptr<GameParameters> game;
    bool is_background_npc_dissemble = true;
    bool is_hp_all_heal = true;
    // Shows no area.
    bool escape = false;
    // The beginning is over, and then all of it: what still loads is not wanted any more.
    bool start_end = false;
    // Auto battle has been switched on for him.
    bool is_new_to_auto = false;
    bool is_over = false;
    SolvaneActionsAssessor::ActionMapID battle_action_map_id{};
    Ref<EnemyGroupAI> enemy_group_ai_;

private:
    // After each wait of the beginning: when the field is left, the battle ends with it.
    void EndIfLeft() const;
    void ShowArea();
    void StartCamera();
    // What comes after the start animation.
    void StartAnimEnd();

    // BattleContextReport.cpp
    const BattleReportData* PlayerReport() const;
    void CheckBattleChallenge();
    void ResetMainStoryBattleReport();

    // BattleContextPresentation.cpp
    Task<> PlayEnvironmenSound();
    void StopEnvironmenSound();
    Task<> ShowLastHit(LastHit last_hit, Callback<bool> end_action);

    Ref<BattleSubMenu> battle_pause_menu;
    // Texts of the beginning: of the scene under 0, of buffs under the characters who get them.
    OpeningMessageEvent::Messages start_message_dic;
    Ref<Sound3DComponent> environment_3d_sound;
    SoundPlayer atom_ex_player;
};

}
