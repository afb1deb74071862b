#include "game/battle/ui/DebugBattleEvent.h"

#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/GroupBattleContext.h"
#include "game/battle/ui/FieldBattleEvent.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/world/ObjectGenerator.h"

namespace solvane {

Task<> DebugBattleEvent::StartEvent(std::vector<int> in_enemy_ids, int in_pos_id,
                                    Ref<SceneObject> in_owner_obj) {
    auto& groups = GameDataAccessor::instance()->temp->field_move_parameter.enemyDatas;
    std::erase_if(groups, [](const auto& group) { return group.generateId == generate_id; });
    groups.push_back({generate_id, std::move(in_enemy_ids)});
    co_await ObjectManager::instance()->object_generator->CreateObject({generate_id, in_pos_id, in_owner_obj},
                                                                       {}, true, {});
    BattleSetup setup = FieldBattleEvent::SetupOf(*in_owner_obj, generate_id);
    setup.BattleEndEvent = {this, [this](BattleResult in_result) { result = in_result; }};
    BattleManager::instance()->StartBattle(Make<GroupBattleContext>(std::move(setup)));
}

MainStateEvent DebugBattleEvent::Proc() {
    if (result != BattleResult::None) EventManager::instance()->DestroyEvent(this);
    return MainStateEvent::None;
}

}
