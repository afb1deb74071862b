/*
 * Sends the move request first and writes the arrival data only once it has succeeded, so a failed
 * request leaves the earlier start parameters untouched.
 */
#include "game/field/events/FieldMove.h"

#include "game/data/GameDataAccessor.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/FieldAPI.h"

namespace solvane {

Task<std::vector<ClientAPI::CurrentQuestDataAPI>> FieldMove(Ref<IEvent> in_event) {
    const auto data = GameDataAccessor::instance();
    auto api = std::make_shared<ClientAPI::FieldMoveAPI>();
    api->SetRequestParam(in_event->GetEventData().field_id, data->temp->use_generate_id_list);
    co_await ClientAPI::ClientAPIManager::instance()->SendRequired(in_event, api);
    const EventData& goal = in_event->GetEventData();
    data->temp->is_before_connect_field_move = true;
    // Both descriptions of the goal are passed on, the start point and the position, and
    // `map_warp_2d` tells which one counts. Only the second angle is set: a rotation of 90 becomes
    // {0, 90, 0}.
    data->temp->map_start_parameter = {.field_id = goal.field_id,
                                       .start_index = goal.start_index,
                                       .position = {goal.position_x, goal.position_y, goal.position_z},
                                       .rotation = FromDegrees({0, float(goal.rotation), 0}),
                                       .map_warp_2d = goal.map_warp_2d};
    data->temp->map_change_parameter = goal.map_in_parameter;
    data->game->continued.valid = false;
    co_return api->response()->currentQuestDatas;
}

}
