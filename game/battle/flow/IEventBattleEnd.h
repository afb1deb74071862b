#pragma once

#include "game/battle/control/EnemyController.h"

namespace solvane {

NAMED_ENUM(BattleResult, None, Clear, GameOver, Escape, Retire, Retry, Done)

// The rules of one battle, as the director runs them: a BattleContext has them in its class, a BattleContext2
// in the components of the object that started it. The director keeps them until the next battle begins.
class IEventBattleEnd : public Object {
public:
    using EnemyType = EnemyController::EnemyType;
    // Somebody who was killed just now.
    struct LastHit {
        Ref<BattleAIController> dead_battle_controller;
        EnemyType enemy_type{};
        // The finish camera turns around the player instead of around him.
        bool is_player_root_trans = false;
    };

    // The fight begins when this is done.
    virtual Task<> Enter() = 0;
    // One frame of the fight.
    virtual void Update(float in_delta_time) = 0;
    virtual void Exit() = 0;
    virtual void BattleEnd(BattleResult in_result) = 0;
    // Whether it is won.
    virtual bool IsEnd() { return false; }

    // Whether no enemy lives, or none besides one who is dying.
    virtual bool IsLastEnemy() = 0;
    virtual bool IsLastEnemy(const BattleController& in_dead_enemy) = 0;
    virtual bool IsLastHitStop(EnemyType in_enemy_type) = 0;
    // Shows a death as it deserves, and tells then whether it was the last one's.
    virtual void PlayLastHit(LastHit in_last_hit, Callback<bool> in_end_action) = 0;
    virtual int GetBattleEnemyGroupId() const = 0;

    // Opens the menu; false when there is none to open. The callback runs when the player closes it.
    virtual Task<bool> Pause(Callback<> in_close_action) = 0;
    virtual bool IsPause() const = 0;
    virtual void PauseTimeLimit() {}
    virtual void UnPauseTimeLimit() {}

    // For developers.
    virtual void DebugBattleEnd() = 0;
    virtual void PlayerDead() {}
};

}
