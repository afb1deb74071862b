#include "game/battle/ui/FieldBattleEvent.h"

#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/GroupBattleContext.h"
#include "game/battle/rules/BattleContext2.h"
#include "game/field/events/EventManager.h"

namespace solvane {

void FieldBattleEvent::StartEvent(SceneObject& in_owner_obj, int in_generate_id) {
    generated_id = in_generate_id;
    setup.battle_enemy_group_id = in_generate_id;
    setup.battle_area_data = BattleAreaData().At(in_owner_obj.transform.Position());
    setup.battle_ui_data.arena_menu_wg = false;
    setup.BattleEndEvent = {this, [this](BattleResult in_result) { result = in_result; }};
    BattleManager::instance()->StartBattle(Make<GroupBattleContext>(setup));
}

void FieldBattleEvent::StartEvent(Battle::BattleContext::BattleContextComponent2& in_context_comp) {
    if (auto rules = in_context_comp.CreateBattleContext()) in_context_comp.StartBattle(std::move(rules));
}

MainStateEvent FieldBattleEvent::Proc() {
    const bool isOver =
        result != BattleResult::None && result != BattleResult::Retire && result != BattleResult::Retry;
    if (isOver) EventManager::instance()->DestroyEvent(this);
    return MainStateEvent::None;
}

}
