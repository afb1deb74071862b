/*
 * Takes the party to another place, named by the event's data or picked by the player on the map.
 * Mapjump2DEvent opens the map, looks up the chosen point in the master data and creates a
 * MapjumpEvent with its field, position and direction. It then ends with None, whether or not a
 * jump was created. MapjumpEvent does the move, shows both field names and ends with Next.
 */
#include "game/field/events/MapjumpEvent.h"

#include "game/core/LocalizeManager.h"
#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/FieldRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/FieldMove.h"
#include "game/field/events/MapMenuParameter.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/MapMove.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/SystemUI.h"
#include "game/world/ObjectManager.h"

namespace solvane {

// The jump to another field

MainStateEvent MapjumpEvent::Proc() {
    const auto party = ObjectManager::instance()->GetObjectGroup(ObjectGroup::Player);
    for (const auto& member : party)
        if (member) member->PlayableUpdate(float(Time::Delta()));
    return TaskEvent::Proc();
}

Task<MainStateEvent> MapjumpEvent::Run() {
    UIManager::instance()->FadeOut();
    co_await FieldMove(this);
    // Play the animation with the names of both fields. IsDone ignores errors of the animation, so that the
    // player gets to the other field even if the animation fails.
    const Task<> shown = JumpAnimation();
    co_await Until([shown] { return shown.IsDone(); });
    co_return MainStateEvent::Next;
}

static Task<std::string> FieldName(int field_id) {
    const auto field = MasterDataAccessor::instance()->GetFieldMaster(field_id);
    // An unknown field gets an empty name, so the animation still plays.
    if (!field) co_return "";
    co_return co_await LocalizeManager::instance()->AsyncWaitGetLocalizedString("FieldName", field->name);
}

Task<> MapjumpEvent::JumpAnimation() const {
    const std::string from = co_await FieldName(PlayerUI::instance()->GetFieldID());
    const std::string to = co_await FieldName(event_data->field_id);
    const auto banner = co_await SystemUtility::InstantiateAssetObject<MapMove>(
        "MapMove", &UIManager::instance()->SystemUI()->object());
    banner->SetMapName(from, to);
    co_await banner->animation->PlayToEnd("Move");
    // The banner may have been destroyed during the animation, so it is tested again before its
    // object is removed.
    if (banner) SceneObject::Remove(&banner->object());
}

// Choosing a place on the map

Task<MainStateEvent> Mapjump2DEvent::Run() {
    BlockMenus();
    const int map_jump_point_id = co_await ChoosePoint();
    if (map_jump_point_id > 0) JumpTo(map_jump_point_id);
    co_return MainStateEvent::None;
}

Task<int> Mapjump2DEvent::ChoosePoint() {
    const auto hud = PlayerUI::instance();
    const SceneObject* player = hud->GetPlayerTransform();
    auto map = std::make_shared<MapMenuInitParameter>();
    map->field_id = hud->GetFieldID();
    // The player's marker comes first, at the origin if the HUD has no player transform. The exits
    // follow, so two exits make three markers.
    map->marker_data_list = {
        {player ? player->transform.Position() : glm::vec3(0), Minimap::MarkerID::Player}};
    for (const glm::vec3 exit : EventManager::instance()->mapjump_marker_position_list)
        map->marker_data_list.push_back({exit, Minimap::MarkerID::MapChangePoint});
    const auto result = co_await MenuManager::instance()->ShowMenuModal(MenuScene::Map, std::move(map));
    // The cast gives null for a missing result as well as for one of another type. Both then count
    // as 0, which means no jump.
    const auto choice = std::dynamic_pointer_cast<const MapMenuResultParameter>(result);
    co_return choice ? choice->map_jump_point_id : 0;
}

void Mapjump2DEvent::JumpTo(int map_jump_point_id) {
    const auto master = MasterDataAccessor::instance();
    const auto point = master->GetMapJumpPointMasterData(map_jump_point_id);
    // If the point is missing, `map` becomes null too, so the one test below covers both lookups
    // and `point` can be used after it.
    const auto map = point ? master->GetMap2DMasterData(point->map2dId) : nullptr;
    if (!map)
        return log::Error("the map jump point {} or its map is not in the master data", map_jump_point_id);
    EventData jump("map jump");
    // The field comes from the map's row, while the position and direction come from the point's
    // row.
    jump.field_id = map->fieldId;
    jump.position_x = point->charaPosX;
    jump.position_y = point->charaPosY;
    jump.position_z = point->charaPosZ;
    jump.rotation = point->charaDirection;
    jump.map_warp_2d = true;
    EventManager::instance()->CreateEvent<MapjumpEvent>(std::move(jump));
}

}
