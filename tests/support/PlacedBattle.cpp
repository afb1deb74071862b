/*
 * Places one battle in the field and drives it from start to end. The constructor stores the
 * enemies under `id` and gives the same `id` to the component, which is how the two are matched.
 * `Start` passes a callback that collects each reported result in `results`, and `WaitForEnd`
 * compares that list.
 */
#include "tests/support/PlacedBattle.h"

#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"

using namespace engine;
using namespace solvane;

AnyPlacedBattle::AnyPlacedBattle(BattleContextComponent& (*add)(SceneObject&), std::vector<int> enemy_ids)
    : place_(add(Scene::FindOpen("Field")->Add("Starter"))) {
    place_.transform().SetPosition({0, 0, 4});
    place_.generate_id = id;
    place_.pos_group_id = 1;
    place_.battle_safety_data_list = {{BattleSafetyConditions(), ObjectGroup::Player, 1}};
    // Clears the enemies of an earlier battle, so that an empty `enemy_ids` really means none.
    Temp().field_move_parameter.enemyDatas.clear();
    if (!enemy_ids.empty()) Temp().field_move_parameter.enemyDatas = {{id, std::move(enemy_ids)}};
}

void AnyPlacedBattle::Start() {
    const Task<> start = place_.StartBattle([this](BattleResult result) { results.push_back(result); });
    // A battle may be over before its fighting state is seen here, so a reported result also
    // counts as begun.
    if (!PlayUntil([&] { return start.IsDone() && (battle.IsBattleState() || !results.empty()); }))
        throw Error("the battle did not begin");
}

std::vector<int> AnyPlacedBattle::Living() const {
    std::vector<int> ids;
    for (const auto& enemy : Enemies(id))
        if (!enemy->GetBattleParameter()->IsDead())
            ids.push_back(enemy->GetOwner()->field_object_parameter->id);
    return ids;
}

void AnyPlacedBattle::Kill(int enemy_id) {
    for (const auto& enemy : Enemies(id)) {
        BattleParameter& parameter = *enemy->GetBattleParameter();
        if (enemy->GetOwner()->field_object_parameter->id != enemy_id || parameter.IsDead()) continue;
        // On the last gauge, a blow as large as the current HP is enough to kill.
        parameter.current_hp_gauge = 1;
        AttackColliderParameter blow;
        blow.damage = parameter.current_hp();
        enemy->battle_component->Damage(blow);
        enemy->LastHit(0, SkillType::Normal, true);
        return;
    }
    throw Error("there is no living enemy {}", enemy_id);
}

bool AnyPlacedBattle::WaitForEnd(BattleResult result) {
    // The second check isn't waited for: the battle state must already be over when the result
    // arrives.
    return PlayUntil([&] { return results == std::vector{result}; }) && !battle.IsBattleState();
}
