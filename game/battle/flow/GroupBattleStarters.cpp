/*
 * Each starter spawns the enemy group first and builds the setup and the battle rules only after
 * that wait, so that the rules can be tied to enemies that already exist.
 */
#include "game/battle/flow/GroupBattleStarters.h"

#include "game/battle/flow/SingleTargetBattleContext.h"
#include "game/battle/spawn/ObjectGenerator.h"

namespace solvane {

Task<Own<BattleContext>> GroupBattleContextComponent::CreateBattleContext(int in_generate_id) {
    co_await Spawn(in_generate_id, true);
    BattleSetup setup = MakeSetup(in_generate_id);
    setup.battle_ui_data.end_menu_wg = false;
    co_return Make<GroupBattleContext>(std::move(setup));
}

Task<Own<BattleContext>> EnemyCountBattleContextComponent::CreateBattleContext(int in_generate_id) {
    co_await Spawn(in_generate_id, true);
    co_return Make<GroupBattleContext>(MakeSetup(in_generate_id));
}

Task<Own<BattleContext>> SingleTargetBattleContextComponent::CreateBattleContext(int in_generate_id) {
    co_await Spawn(in_generate_id, true);
    // The target has to be picked from the spawned objects, because the context needs its
    // controller. A group without any created enemies gives no battle at all, while a group that
    // lacks `enemy_id` is treated as wrong data and throws.
    const auto enemies =
        ObjectManager::instance()->object_generator->GetCreatedObject<PawnObject>(in_generate_id);
    if (enemies.empty()) co_return nullptr;
    const auto target = std::ranges::find(
        enemies, enemy_id, [](const auto& enemy) { return enemy->field_object_parameter->id; });
    if (target == enemies.end())
        throw Error("{}: there is no enemy {} in the slot {}", DebugName(), enemy_id, in_generate_id);
    co_return Make<SingleTargetBattleContext>(MakeSetup(in_generate_id),
                                              (*target)->GetController<BattleController>(), end_hp_ratio);
}

}
