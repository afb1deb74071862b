/*
 * Adds up event points as enemies of a multiplayer battle die. A death notice from the room leads
 * to a lookup of that enemy's points, which raises the total in the shared context data, refreshes
 * the counter widget and shows the gained number at the place of death. The co-op class replaces
 * only the lookup.
 */
#include "game/battle/rules/coop/EnemyPointComponent.h"

#include "game/battle/rules/BattleWidgets.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/ui/Digits.h"

namespace solvane::Battle::BattleContext {

Task<> EnemyPointComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    points = in_context_data.As<IEnemyPointData>();
    // Without IEnemyPointData the component stays idle, as no action for dead enemies gets
    // registered.
    if (!points) co_return;
    MultiRoom::OfBattle().AddEemyDeadAction(
        {this, [this](std::string, int enemy, glm::vec3 place) { AddEnemyPointFromEnemyId(enemy, place); }});
    const auto quest = MasterDataAccessor::instance()->GetBattleEventQuestMasterData(
        GameDataAccessor::instance()->temp->battle_event_data[1]);
    // Only the lookup in EventEnemyPointMaster uses this id. It is 0 if the event quest has no
    // row.
    enemy_point_group_id = quest ? quest->eventEnemyPointGroupId : 0;
    if (!points->event_point_ui)
        points->event_point_ui =
            co_await FindBattleWidget<EventPointUI>(in_context_data, points->event_point_ui_addressable_name);
    if (points->event_point_ui) points->event_point_ui->SetEventPoint(0);
}

void EnemyPointComponent::OnRemove() {
    if (points && points->event_point_ui) SceneObject::Remove(&points->event_point_ui->object());
}

void EnemyPointComponent::SetEnemyPoint(int in_point) {
    points->enemy_point = in_point;
    if (points->event_point_ui) points->event_point_ui->SetEventPoint(in_point);
}

void EnemyPointComponent::AddEnemydPoint(int in_add_point, glm::vec3 in_field_ui_pos) {
    // Zero or negative points change nothing and show no number.
    if (in_add_point <= 0) return;
    SetEnemyPoint(points->enemy_point + in_add_point);
    // The total is already updated and doesn't wait for this UI. With a total of 30 and a gain of
    // 10, the counter shows 40 and the field shows 10.
    CreateFieldPointUI(in_add_point, in_field_ui_pos + glm::vec3(0, 1.5f, 0)).Forget();
}

Task<> EnemyPointComponent::CreateFieldPointUI(int in_point, glm::vec3 in_position) {
    const auto made =
        co_await PlayerUI::instance()->world_space_ui->CreateUI("UI/EnemyEventPoint", in_position, 1);
    if (made && made->created_object)
        made->created_object->GetRequired<EnemyEventPointUI>().SetEventPoint(in_point);
}

int EnemyPointComponent::GetEnemyPoint(int in_enemy_id) const {
    const auto row =
        MasterDataAccessor::instance()->GetEventEnemyPointMasterData(enemy_point_group_id, in_enemy_id);
    // An enemy without a row still counts 10 points.
    return row ? row->point : 10;
}

int MultiCoopEnemyPointComponent::GetEnemyPoint(int in_enemy_id) const {
    return MasterDataAccessor::instance()->GetMultiCoopEnemyPoint(
        GameDataAccessor::instance()->game->quest_id, in_enemy_id);
}

}
