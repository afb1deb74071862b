#pragma once

#include "game/battle/flow/BattleAnimation.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// Words across the screen at a turn of the battle: they come in with a sound, and the end action runs when
// "In" has played.
class BattleBanner : public BattleAnimation {
public:
    Ref<UISimpleAnimationPlayer> simple_anim;

    void Enter(Callback<> in_end_action) override;

protected:
    void Play(std::string_view in_state_name, Callback<> in_end_action);
};

class BattleNormalStartAnimation final : public BattleBanner {
public:
    // For those that stay after "In": lets it leave, and runs only this action.
    void OutAnim(Callback<> in_end_action) { Play("Out", std::move(in_end_action)); }
};

class BattleNormalLoseAnimation final : public BattleBanner {};
class BattleNormalTimeUpAnimation final : public BattleBanner {};

// The battle is won. It comes when the last enemy lies on the ground, and keeps its pace while the last hit
// slows everything else down.
class BattleResultClear final : public BattleBanner {
public:
    void Enter(Callback<> in_end_action) override;

protected:
    void OnFrame() override;

private:
    Task<> AwaitFall(Callback<> end_action);
};

}
