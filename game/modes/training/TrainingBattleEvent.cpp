/*
 * Prepares a training battle from components of the scene and hands it to the BattleManager.
 * StartEvent must come first: it fills the shared data and creates the context. AddTarget then
 * adds enemies to that data, and BattleStart moves the context away, so the next battle needs
 * another StartEvent.
 */
#include "game/modes/training/TrainingBattleEvent.h"

#include "engine/scene/Scene.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/rules/TrainingEnemyGroupAI.h"

namespace solvane::Battle::Training {

using namespace BattleContext;

// Takes the first match if the scene has several, and throws if it has none, so callers never get
// a null reference.
template <class Part> static Part& OfScene() {
    const auto found = FindAll<Part>();
    if (found.empty()) throw Error("the scene has no {} to train with", ClassName(typeid(Part)));
    return *found.front();
}

void TrainingBattleEvent::StartEvent(int battle_enemy_group_id, SceneObject& in_battle_obj,
                                     float in_battle_area_range) {
    const auto battle = BattleManager::instance()->battle_data_assessor;
    StartEvent(battle_enemy_group_id, *battle->GetEnemyGroupAISetting(battle_enemy_group_id, true),
               battle->GetGoadData(), in_battle_obj, in_battle_area_range);
}

void TrainingBattleEvent::StartEvent(int battle_enemy_group_id, EnemyGroupAISettingData in_enemy_group_data,
                                     GoadData in_goad_data, SceneObject& in_battle_obj,
                                     float in_battle_area_range) {
    data = OfScene<TrainingBattleContextDataComponent>().data;
    data->battle_enemy_group_id = battle_enemy_group_id;
    data->training_enemy_group_ai = &OfScene<TrainingEnemyGroupAI>();
    data->enemy_group_setting_data = std::move(in_enemy_group_data);
    data->goal_data = std::move(in_goad_data);
    data->battle_area_data = {.battle_area_range = in_battle_area_range,
                              .battle_area_pos = in_battle_obj.transform.Position()};
    data->safety_data_list = {{BattleSafetyConditions(), ObjectGroup::Player, 1}};
    // The data belongs to a component of the scene, so targets from an earlier StartEvent would
    // otherwise remain in it.
    data->target_list.clear();
    context = OfScene<BattleContextComponent2>().CreateBattleContext(data);
}

void TrainingBattleEvent::AddTarget(const PawnObject& in_target) {
    data->AddTarget(in_target.GetController<EnemyController>());
}

void TrainingBattleEvent::BattleStart() {
    const auto battle = BattleManager::instance();
    // The context is moved only if no battle is running. Otherwise it stays here, and a later call
    // can still start it.
    if (context && !battle->IsBattle()) battle->StartBattle(std::move(context));
}

}
