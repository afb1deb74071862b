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

// A battle of two teams that fight by themselves, while the player looks on: from the loading of all who take
// part, over the fight and its report to the server, to the result. Whoever opens this root scene has stored
// both teams in the game data. Unions fight in the same way, and change only what they have otherwise.
class TeamConflictBattleScene : public SceneRootBase {
public:
    // How the picture changes from the battle to its result.
    struct BattleEndFadeData {
        float fade_in_time = 0;
        Color fade_in_color;
        float fade_in_delay_time = 0;
        float fade_out_time = 0;
        Color fade_out_color;
    };

    // Set by the scene.
    Ref<CameraController> camera_controller;
    Ref<TeamConflictBattleMainUI> main_ui;
    Ref<FieldScene> field_scene;
    int field_id = 0;
    // Lies beside the field, with the window that shows the result.
    std::string result_scene;
    // What it shows by then.
    std::vector<std::string> string_tables;
    std::vector<SpriteAtlasNameEnum> sprite_atlases;
    // At once.
    int max_onomatopoe = 3;
    std::vector<TeamConflictBattleController::SkillLottery> skill_lottery_list;
    // In seconds.
    std::vector<float> attack_wait_list;
    // How likely somebody begins with the nearest opponent, the next one and so on.
    std::vector<int> start_target_lottery_list;
    BattleEndFadeData fade_data;

    // None until the battle is decided.
    BattleResult battle_result{};

protected:
    using Adjustments = MasterRows<UnionStruggleOpponentAdjustmentMasterData>;

    void OnStart() override { Run().Forget(); }
    void OnFrame() override;
    void OnRemove() override;

    // What unions have otherwise.
    virtual ConflictParty LoadParty() const;
    virtual ConflictParty LoadEnemyParty() const;
    virtual Adjustments GetOpponentAdjustments() const { return {}; }
    virtual Task<Ref<TeamConflictBattleContext>> StartBattle(TeamConflictBattleContextComponent& place,
                                                             ConflictStart start);
    // Tells the server how it ended, and what that has brought.
    virtual Task<TeamConflictBattleResulWindowtData> Report();
    virtual SceneManager::Scene Return() const;
    virtual void ForgetParties() const;

    // What both sides did.
    std::vector<BattleReportData> report_data_list;

private:
    struct Side {
        ConflictParty party;
        // Those who can fight.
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
    Task<> TellFailure();
    Task<> Leave();

    Side& SideOf(ObjectGroup group) { return group == ObjectGroup::Player ? player : enemy; }
    const Side& SideOf(ObjectGroup group) const { return group == ObjectGroup::Player ? player : enemy; }

    Own<AdditiveSceneLoader> result_loader = Make<AdditiveSceneLoader>();
    Ref<TeamConflictBattleContextComponent> battle_context_component;
    Own<AttackWaits> attack_waits;
    Side player, enemy;
    TaskSource<> end_shown;
    bool has_atlases = false;
    // From the beginning until the end has been shown; meanwhile the fight itself goes at the player's speed.
    bool is_stepped = false, is_fought = false, is_decided = false;
};

}
