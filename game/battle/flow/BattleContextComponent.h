#pragma once

#include "game/battle/flow/BattleContext.h"

namespace solvane {

// Starts battles at the field object that it is attached to. Each mode of the game derives a class from it,
// which spawns the enemies and creates a BattleContext:
//
//     Task<Own<BattleContext>> EnemyCountBattleContextComponent::CreateBattleContext(int in_generate_id) {
//         co_await Spawn(in_generate_id, true);
//         co_return Make<GroupBattleContext>(MakeSetup(in_generate_id));
//     }
class BattleContextComponent : public Behaviour {
public:
    // Set by the object's template in content/. The battle is against the enemies that the server lists under
    // `generate_id`. `pos_group_id` selects the spawn points of these enemies.
    int generate_id = 0, pos_group_id = 0;
    BattleAreaData area_data;
    BattleBGMData bgm_data;
    BattleMoveAnimData battle_move_anim_data;
    std::vector<BattleSafetyData> battle_safety_data_list;
    bool battle_start_save_pos = false;
    StartPosData start_pos_data;
    // Set by the code that starts the battle.
    BattleContext::CheckAchievement check_achievement_event;
    bool is_battle_end_keep_bgm = false;

    void AddBattleTimer(Own<BattleTimer> in_timer) { battle_timer = std::move(in_timer); }
    // The task ends when the battle has been handed over to BattleManager. Without enemies no battle starts,
    // and `in_end_action` runs at once.
    virtual Task<> StartBattle(Callback<BattleResult> in_end_action);

protected:
    // May return null if there are no enemies.
    virtual Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) = 0;
    // StartBattle starts no battle if this returns false. Subclasses that spawn the enemies later must
    // override this function and return true.
    virtual bool HasEnemies(const BattleContext& context) const;
    void OnRemove() override;

    // For subclasses: `Spawn` creates the enemies that the server lists under `in_generate_id`, and
    // `MakeSetup` returns the settings for a battle that this object starts.
    Task<> Spawn(int in_generate_id, bool is_search);
    BattleSetup MakeSetup(int in_generate_id) const;
    // Returns the part of the HUD that only this kind of battle has, such as a timer. The first call creates
    // this part from the template `in_address`.
    template <class T> Task<Ref<T>> LoadBattleUI(std::string in_address) {
        if (!battle_ui) battle_ui = co_await MakeBattleUI(std::move(in_address));
        co_return &battle_ui->GetRequired<T>();
    }

private:
    static Task<Ref<SceneObject>> MakeBattleUI(std::string address);
    Task<> AttachTimer(Ref<BattleContext> context);

    Own<BattleTimer> battle_timer;
    Ref<SceneObject> battle_ui;
};

}
