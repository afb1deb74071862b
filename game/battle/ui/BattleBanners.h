#pragma once

#include "game/battle/flow/BattleAnimation.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// A banner for an event of the battle, such as its start or end. It appears with a sound. `Enter` calls
// `in_end_action` when the animation "In" has ended.
class BattleBanner : public BattleAnimation {
public:
    Ref<UISimpleAnimationPlayer> simple_anim;

    void Enter(Callback<> in_end_action) override;

protected:
    void Play(std::string_view in_state_name, Callback<> in_end_action);
};

class BattleNormalStartAnimation final : public BattleBanner {
public:
    // For banners that stay on the screen after "In": plays "Out", then runs the action.
    void OutAnim(Callback<> in_end_action) { Play("Out", std::move(in_end_action)); }
};

class BattleNormalLoseAnimation final : public BattleBanner {};
class BattleNormalTimeUpAnimation final : public BattleBanner {};

// The banner for a victory. It waits until the last enemy lies on the ground, and isn't slowed down by the
// slow motion after the last hit.
class BattleResultClear final : public BattleBanner {
public:
    void Enter(Callback<> in_end_action) override;

protected:
    void OnFrame() override;

private:
    Task<> AwaitFall(Callback<> end_action);
};

}
