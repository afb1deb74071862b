/*
 * Plays the battle's banners and leaves each through Exit when its animation ends. The victory
 * banner first stays hidden until no enemy is falling, then plays like the others, at a speed that
 * cancels out the time scale.
 */
#include "game/battle/ui/BattleBanners.h"

#include "engine/core/Time.h"
#include "game/battle/control/BattleController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"

namespace solvane {

void BattleBanner::Play(std::string_view in_state_name, Callback<> in_end_action) {
    BattleAnimation::Enter(std::move(in_end_action));
    // With `true`, the end action runs even if the HUD is hidden meanwhile. The battle waits for that action.
    simple_anim->Play(in_state_name, {this, &BattleBanner::Exit}, true);
}

void BattleBanner::Enter(Callback<> in_end_action) {
    PlaySE();
    Play("In", std::move(in_end_action));
}

// An enemy without parameters, or whose object is inactive, doesn't hold up the banner.
static bool IsFalling(const BattleController& enemy) {
    const BattleParameter* parameter = enemy.GetBattleParameter();
    return parameter && parameter->IsDead() && enemy.GetOwner()->object().IsActive() &&
           !enemy.IsCurrentState("PawnDeadActionState");
}

void BattleResultClear::Enter(Callback<> in_end_action) {
    object().SetActive(false);
    AwaitFall(std::move(in_end_action)).Forget();
}

Task<> BattleResultClear::AwaitFall(Callback<> end_action) {
    constexpr double longest = 5;
    // The limit uses unscaled time, so slow motion can't stretch the five seconds.
    co_await Until([end = Time::UnscaledNow() + longest] {
        const auto battle = BattleManager::instance();
        return !battle || Time::UnscaledNow() > end ||
               std::ranges::none_of(battle->GetGroupControllerList(ObjectGroup::Enemy),
                                    [](const auto& enemy) { return IsFalling(*enemy); });
    });
    if (IsDestroyed()) co_return;
    object().SetActive(true);
    BattleBanner::Enter(std::move(end_action));
}

void BattleResultClear::OnFrame() {
    const float scale = Time::Scale();
    // At a time scale of 0.25 the speed is 4, which gives the normal pace. A scale of 0 is handled
    // apart to avoid a division by zero.
    simple_anim->SetSpeedCurrentState(scale != 0 ? 1 / scale : 0);
}

}
