/*
 * Plays a battle's opening and result animations and makes later rules wait for them. Init loads
 * the animations, Enter waits for the opening, and Exit chooses by the stored result; a result
 * other than Clear or GameOver plays nothing.
 */
#include "game/battle/rules/BattleMoveUIComponent.h"

#include "game/field/main/PlayerUI.h"

namespace solvane::Battle::BattleContext {

Task<> BattleMoveUIComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    data = in_context_data.As<IBattleMoveAnimData>();
    battle_end = in_context_data.As<IBattleEndEvent>();
    time_up_flag = in_context_data.As<ITimeUpFlag>();
    if (ParticipateIf(bool(data))) co_await data->battle_move_anim_data.LoadBattleMoveAnim();
}

Task<> BattleMoveUIComponent::Enter() {
    co_await Show(data->battle_move_anim_data.start, PlayerUI::instance()->player_ui_canvas);
    // This rule's Exit shows the battle's result. With a high priority, Exit is called before that of most
    // other rules.
    priority = Priority::High;
}

Task<> BattleMoveUIComponent::Exit() {
    const BattleMoveAnimData& animations = data->battle_move_anim_data;
    const auto hud = PlayerUI::instance();
    const BattleResult result = battle_end ? battle_end->result : BattleResult::None;
    if (result == BattleResult::Clear)
        co_await Show(BattleMoveAnimData::STORY_BATTLE_CLEAR, hud->resultParent);
    // In a battle without an ITimeUpFlag part, each defeat shows the `lose` animation.
    if (result == BattleResult::GameOver)
        co_await Show(time_up_flag && time_up_flag->is_time_up ? animations.time_up : animations.lose,
                      hud->player_ui_canvas);
}

Task<> BattleMoveUIComponent::Show(const std::string& animation, const Ref<SceneObject>& parent) const {
    // The callback holds its own copy of `end`, because the local one is gone as soon as Show
    // returns, which may be before the animation is over.
    const TaskSource<> end;
    data->battle_move_anim_data.Play(animation, *parent, [end] { end.SetResult(); });
    return end.task();
}

}
