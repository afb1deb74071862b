#pragma once

#include "game/battle/flow/BattleContext.h"

namespace solvane {

// Starts battles whose rules stand in a class, from the place in a field on which it is put. Each mode
// derives a starter of its own, which fills the place with enemies and makes the rules:
//
//     Task<Own<BattleContext>> EnemyCountBattleContextComponent::CreateBattleContext(int in_generate_id) {
//         co_await Spawn(in_generate_id, true);
//         co_return Make<GroupBattleContext>(Setup(in_generate_id));
//     }
class BattleContextComponent : public Behaviour {
public:
    // Of the place: the spawn slot of its enemies, where in it they stand, and how the battle is.
    int generate_id = 0, pos_group_id = 0;
    BattleAreaData area_data;
    BattleBGMData bgm_data;
    BattleMoveAnimData battle_move_anim_data;
    std::vector<BattleSafetyData> battle_safety_data_list;
    bool battle_start_save_pos = false;
    StartPosData start_pos_data;
    // Of who starts it.
    BattleContext::CheckAchievement check_achievement_event;
    bool is_battle_end_keep_bgm = false;

    void AddBattleTimer(Own<BattleTimer> in_timer) { battle_timer = std::move(in_timer); }
    // Done when the director has the battle. Without any enemies there is none, and its end comes at once.
    virtual Task<> StartBattle(Callback<BattleResult> in_end_action);

protected:
    // It may be none where there is nobody to fight.
    virtual Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) = 0;
    // Whether there is anybody to fight; elsewhere they may come during the battle.
    virtual bool HasEnemies(const BattleContext& context) const;
    void OnRemove() override;

    // What modes share: the enemies whom the server lists for the slot, and a battle of this place with the
    // usual buttons.
    Task<> Spawn(int in_generate_id, bool is_search);
    BattleSetup Setup(int in_generate_id) const;
    // What stands over all battles of this place; the first of them makes it.
    template <class T> Task<Ref<T>> LoadBattleUI(std::string in_address) {
        if (!battle_ui) battle_ui = co_await MakeBattleUI(std::move(in_address));
        co_return &battle_ui->Need<T>();
    }

private:
    static Task<Ref<SceneObject>> MakeBattleUI(std::string address);
    Task<> AttachTimer(Ref<BattleContext> context);

    Own<BattleTimer> battle_timer;
    Ref<SceneObject> battle_ui;
};

}
