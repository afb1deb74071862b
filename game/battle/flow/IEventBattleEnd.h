#pragma once

#include "game/battle/control/EnemyController.h"

namespace solvane {

NAMED_ENUM(BattleResult, None, Clear, GameOver, Escape, Retire, Retry, Done)

// The rules of a battle, implemented by BattleContext and BattleContext2. BattleManager calls these
// functions, and keeps the rules until the next battle begins.
class IEventBattleEnd : public Object {
public:
    using EnemyType = EnemyController::EnemyType;
    // What PlayLastHit needs to show the death of an enemy.
    struct LastHit {
        Ref<BattleAIController> dead_battle_controller;
        EnemyType enemy_type{};
        // Whether the finish camera looks at the player's character instead of the enemy.
        bool is_player_root_trans = false;
    };

    // Runs the opening. The fight begins when the opening has finished.
    virtual Task<> Enter() = 0;
    // Called every frame during the fight.
    virtual void Update(float in_delta_time) = 0;
    virtual void Exit() = 0;
    virtual void BattleEnd(BattleResult in_result) = 0;
    // Whether the battle should end now, usually because the player has won. Most defeats are reported by
    // IsPartyDead and IsGameOver of BattleContext instead. Not called for a BattleContext2, which stores its
    // result.
    virtual bool IsEnd() { return false; }

    // Whether all enemies are dead; in the second function, all except `in_dead_enemy`. Some battles count
    // only a single target, or return false while more enemies are still to come.
    virtual bool IsLastEnemy() = 0;
    virtual bool IsLastEnemy(const BattleController& in_dead_enemy) = 0;
    virtual bool IsLastHitStop(EnemyType in_enemy_type) = 0;
    // Shows an enemy's death, possibly in slow motion. Then calls `in_end_action`, with true if this was the
    // last enemy.
    virtual void PlayLastHit(LastHit in_last_hit, Callback<bool> in_end_action) = 0;
    virtual int GetBattleEnemyGroupId() const = 0;

    // Opens the pause menu; false if there is none. `in_close_action` runs when the player closes it.
    virtual Task<bool> Pause(Callback<> in_close_action) = 0;
    virtual bool IsPause() const = 0;
    virtual void PauseTimeLimit() {}
    virtual void UnPauseTimeLimit() {}

    // Debug commands: DebugBattleEnd wins the battle, and PlayerDead kills the player's character.
    virtual void DebugBattleEnd() = 0;
    virtual void PlayerDead() {}
};

}
