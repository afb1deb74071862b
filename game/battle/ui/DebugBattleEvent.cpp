/*
 * Runs a battle against a freely chosen enemy group. Begin stores the group in the field data,
 * creates its objects and then starts the battle with a setup taken from the owner. Proc ends the
 * event once a result has arrived or the battle is over.
 */
#include "game/battle/ui/DebugBattleEvent.h"

#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/GroupBattleContext.h"
#include "game/battle/ui/FieldBattleEvent.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/world/ObjectGenerator.h"

namespace solvane {

Task<> DebugBattleEvent::Begin(std::vector<int> enemy_ids, int pos_id, Ref<SceneObject> owner) {
    auto& groups = GameDataAccessor::instance()->temp->field_move_parameter.enemyDatas;
    // Drops the group of an earlier debug battle, so that the id stays unique in the list.
    std::erase_if(groups, [](const auto& group) { return group.generateId == generate_id; });
    groups.push_back({generate_id, std::move(enemy_ids)});
    co_await ObjectManager::instance()->object_generator->CreateObject({generate_id, pos_id, owner}, {}, true,
                                                                       {});
    BattleSetup setup = FieldBattleEvent::SetupOf(*owner, generate_id);
    setup.BattleEndEvent = {this, [this](BattleResult in_result) { result = in_result; }};
    auto context = Make<GroupBattleContext>(std::move(setup));
    rules = context;
    BattleManager::instance()->StartBattle(std::move(context));
}

MainStateEvent DebugBattleEvent::Proc() {
    // `rules` is set late in Begin, so IsOver may count only after Begin has finished.
    const bool is_lost = begun.IsDone() && BattleManager::instance()->IsOver(rules);
    if (result != BattleResult::None || is_lost) EventManager::instance()->DestroyEvent(this);
    return MainStateEvent::None;
}

}
