#pragma once

#include "game/battle/flow/TeamConflictBattleContext.h"
#include "game/core/SceneManager.h"
#include "game/core/SceneRootBase.h"
#include "game/modes/auto-battle/AttackWaits.h"
#include "game/modes/auto-battle/ConflictParty.h"
#include "game/modes/auto-battle/TeamConflictBattleController.h"
#include "game/modes/auto-battle/TeamConflictBattleResultUI.h"
#include "game/ui/SpriteAtlasName.h"

namespace solvane {

class CameraController;
class FieldScene;
class TeamConflictBattleMainUI;
struct FieldMasterData;
struct FormationMasterData;

// A battle of two teams that fight automatically while the player watches. Loads both teams, runs the battle,
// reports it to the server and shows the result. Both teams must be stored in the game data before this root
// scene opens. UnionConflictBattleScene overrides what is different in battles of unions.
class TeamConflictBattleScene : public SceneRootBase {
public:
    // The fade from the battle to its result.
    struct BattleEndFadeData {
        float fade_in_time = 0;
        Color fade_in_color;
        float fade_in_delay_time = 0;
        float fade_out_time = 0;
        Color fade_out_color;
    };

    Ref<CameraController> camera_controller;
    Ref<TeamConflictBattleMainUI> main_ui;
    Ref<FieldScene> field_scene;
    int field_id = 0;
    // The scene with the result's window. It is loaded in addition to the field.
    std::string result_scene;
    // The texts and sprites of the result, loaded before the battle.
    std::vector<std::string> string_tables;
    std::vector<SpriteAtlasNameEnum> sprite_atlases;
    // How many onomatopoeias (such as "BAM!") can be on the screen at once.
    int max_onomatopoe = 3;
    std::vector<TeamConflictBattleController::SkillLottery> skill_lottery_list;
    // The waits between attacks, in seconds.
    std::vector<float> attack_wait_list;
    // The probabilities that a fighter's first target is the nearest opponent, the second nearest and so on.
    std::vector<int> start_target_lottery_list;
    BattleEndFadeData fade_data;

    // None until the battle is decided.
    BattleResult battle_result{};

protected:
    using Adjustments = MasterRows<UnionStruggleOpponentAdjustmentMasterData>;

    void OnStart() override { Run().Forget(); }
    void OnFrame() override;
    void OnRemove() override;

    // Overridden by UnionConflictBattleScene.
    virtual ConflictParty LoadParty() const;
    virtual ConflictParty LoadEnemyParty() const;
    virtual Adjustments GetOpponentAdjustments() const { return {}; }
    virtual Task<Ref<TeamConflictBattleContext>> StartBattle(TeamConflictBattleContextComponent& place,
                                                             ConflictStart start);
    // Reports the result to the server, and returns the data for the result window.
    virtual Task<TeamConflictBattleResulWindowtData> Report();
    virtual SceneManager::Scene PrepareNextScene() const;
    virtual void ForgetParties() const;

    // Reports on the damage that the fighters of both sides have dealt and taken.
    std::vector<BattleReportData> report_data_list;

private:
    struct Side {
        ConflictParty party;
        // The controllers of the party's members, without members who can't fight.
        std::vector<Ref<BattleController>> controllers;

        float HpRatio() const;
    };

    Task<> Run();
    Task<> Load();
    Task<> CreateParties();
    Task<> CreateAsyncChara(ObjectGroup group, size_t index);
    void PlaceChara(PawnObject& pawn, const ConflictParty::Member& member, ObjectGroup group) const;
    void SetTartget(ObjectGroup group) const;
    void FrameAll() const;
    Task<> Fight();
    std::string Reason() const;
    Task<> ShowResult();
    void HideFighters();
    Task<> ShowFailure();
    Task<> Leave();

    Side& SideOf(ObjectGroup group) { return group == ObjectGroup::Player ? player : enemy; }
    const Side& SideOf(ObjectGroup group) const { return group == ObjectGroup::Player ? player : enemy; }

    Own<AdditiveSceneLoader> result_loader = Make<AdditiveSceneLoader>();
    Ref<TeamConflictBattleContextComponent> battle_context_component;
    Own<AttackWaits> attack_waits;
    Side player, enemy;
    TaskSource<> when_end_shown;
    bool has_atlases = false;
    // OnFrame advances the battle while `is_stepped` is set. `has_opening_ended` is set when the fight
    // begins. `is_decided` is set when the battle's result is known.
    bool is_stepped = false, has_opening_ended = false, is_decided = false;
};

}
