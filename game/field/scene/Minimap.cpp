/*
 * Draws the part of a field's map around the player, with icons for marked objects. Show loads the
 * picture and makes the map visible, while AddMarker collects targets in `_marker_list` and loads
 * their icons separately. OnFrame drops markers whose target is gone, moves the visible part of
 * the picture and places the icons that have loaded. Positions are reckoned from the player, so
 * nothing moves without `_player_transform`.
 */
#include "game/field/scene/Minimap.h"

#include "engine/render/Camera.h"
#include "game/core/LocalizeManager.h"
#include "game/data/master/FieldRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/QuestEventObject.h"

namespace solvane {

void MinimapMarker::OnStart() { PlayerUI::instance()->minimap->AddMarker(GetMarkerID(), &object()); }

Task<> Minimap::Show(MasterRow<Map2DMasterData> map) {
    _map2d_master_data = map;
    // Drawing a map takes long, so don't do it in the frame that opens the field.
    if (!co_await pictureRequest_.Await(NextFrame()) || IsDestroyed()) co_return;
    // UnLoadMapImage clears `pictureRequest_`. A wait that is cut short gives nothing, so the map
    // isn't made visible again.
    const auto picture = co_await pictureRequest_.Await(LoadAsset<Picture>(map->mapImage).WhenLoaded());
    if (!picture || IsDestroyed()) co_return;
    _map_image->sprite = {*picture};
    // Must come before SetPlayerMarker, which adds no marker while the object is inactive.
    object().SetActive(true);
    SetPlayerMarker(_player_transform);
}

Task<> Minimap::ShowField(int in_field_id) {
    const auto master = MasterDataAccessor::instance();
    // A field without map data still gets its name shown; the field row itself must exist.
    if (const auto map = master->GetMap2DMasterDataByFieldId(in_field_id)) LoadMapImage(map);
    SetMapLocationText(co_await LocalizeManager::instance()->AsyncWaitGetLocalizedString(
        "FieldName", master->GetFieldMaster(in_field_id)->name));
}

// Keeps `_player_transform`, so the next Show can add the player's marker again. Other markers
// need a new call of AddMarker.
void Minimap::UnLoadMapImage() {
    pictureRequest_.Clear();
    if (_map_image) _map_image->sprite = {};
    for (const Marker& marker : std::exchange(_marker_list, {}))
        if (marker.icon) SceneObject::Remove(&marker.icon->object());
    _marker_sprite_handle_list.clear();
    object().SetActive(false);
}

// Markers

std::string Minimap::GetMarkerAddressableName(MarkerID marker_id) const {
    const auto icon = std::ranges::find(marker_icon_prehabs, marker_id, &MarkerIconPrefab::marker_id);
    return icon == marker_icon_prehabs.end() ? "" : icon->addressable_name;
}

void Minimap::SetPlayerMarker(Ref<SceneObject> in_target) {
    _player_transform = std::move(in_target);
    // Add no marker while the map is hidden: Show adds the marker later.
    if (!_player_transform || !object().ActiveSelf()) return;
    const auto player = std::ranges::find(_marker_list, MarkerID::Player, &Marker::marker_id);
    if (player == _marker_list.end()) return AddMarker(MarkerID::Player, _player_transform);
    player->target = _player_transform;
}

void Minimap::AddMarker(MarkerID in_marker_id, Ref<SceneObject> in_target) {
    // Markers with the same id share one handle, so three of a kind load their picture once.
    auto& picture = _marker_sprite_handle_list[in_marker_id];
    if (!picture.IsValid()) picture = LoadAsset<Picture>(GetMarkerAddressableName(in_marker_id));
    if (in_marker_id == MarkerID::Player) _player_transform = in_target;
    Image& icon = _marker_prefab.Instantiate(object());
    // Stays hidden until Place activates it, which happens only after the picture has loaded.
    icon.object().SetActive(false);
    _marker_list.push_back({in_marker_id, std::move(in_target), &icon});
    ShowIcon(&icon, picture).Forget();
}

std::optional<glm::vec3> Minimap::NearestPlace(int in_quest_id) const {
    std::optional<glm::vec3> nearest;
    if (!_player_transform) return nearest;
    const glm::vec3 player = _player_transform->transform.Position();
    for (const Marker& marker : _marker_list) {
        const auto quest = marker.target ? marker.target->Get<QuestEventObject>() : nullptr;
        if (!quest || quest->quest_id != in_quest_id || !marker.target->IsActive()) continue;
        const glm::vec3 place = marker.target->transform.Position();
        // Only a smaller distance replaces the choice: of places 8, 5 and 5 away, the second is
        // returned.
        if (!nearest || glm::distance(place, player) < glm::distance(*nearest, player)) nearest = place;
    }
    return nearest;
}

Task<> Minimap::ShowIcon(Ref<Image> icon, AssetHandle<Picture> picture) {
    const auto loaded = co_await picture.WhenLoaded();
    if (icon) icon->sprite = {loaded};
}

// Updates in every frame

void Minimap::OnFrame() {
    // Place uses `target` without a check, so markers whose target is gone must leave the list
    // first.
    std::erase_if(_marker_list, [](const Marker& marker) {
        if (marker.target) return false;
        SceneObject::Remove(&marker.icon->object());
        return true;
    });
    if (!_player_transform) return;
    ShowSurroundings();
    for (const Marker& marker : _marker_list)
        if (marker.icon->sprite) Place(marker);
}

static glm::vec2 OnMap(const Transform& thing) { return {thing.Position().x, thing.Position().z}; }
static void Turn(SceneObject& piece, float degrees) {
    piece.transform.SetLocalRotation(FromDegrees({0, 0, degrees}));
}

void Minimap::TurnLike(SceneObject& icon, const Transform& who) { Turn(icon, 180 - Heading(who.Forward())); }

// `scale` counts in hundredths: 150 gives 1.5. The cast before the division keeps the fraction.
float Minimap::Scale() const { return float(_map2d_master_data->scale) / 100; }

void Minimap::ShowSurroundings() const {
    const glm::vec2 player = OnMap(_player_transform->transform) * Scale();
    const auto seen = glm::vec2(2 * _map_size / MAP_UNITS);
    // `part` is a corner and a size, as fractions of the picture. If MAP_UNITS were 1000 and
    // `_map_size` 100, `seen` would be 0.2, and a player at (100, 50) after scaling would give the
    // centre (0.4, 0.55) and the corner (0.3, 0.45). x is mirrored here and in Place, so change
    // both together.
    _map_image->sprite.part = {0.5f + glm::vec2(-player.x, player.y) / MAP_UNITS - seen / 2.0f, seen};
    const auto camera = PlayerCamera();
    if (camera && camera->main_camera)
        Turn(*_player_direction_object, -Heading(camera->main_camera->transform().Forward()));
}

void Minimap::Place(const Marker& marker) const {
    // In map units: how far outside the map's edge a marker is drawn if its place is beyond the edge.
    constexpr float beyond = 5;
    SceneObject& icon = marker.icon->object();
    // Places that the player has visited are deactivated, so hide their icons.
    icon.SetActive(marker.target->IsActive());
    const glm::vec2 way = (OnMap(_player_transform->transform) - OnMap(marker.target->transform)) * Scale();
    const bool is_beyond = glm::length(way) > _map_size;
    SceneObject& parent = is_beyond ? *frame_parent : object();
    if (icon.Parent() != &parent) icon.SetParent(&parent);
    // With a `_map_size` of 100 and a scale of 0.5, a marker 300 units further along x than the
    // player has a `way` of (-150, 0). That is beyond the edge, so it is drawn at (-105, 0). The
    // player's own marker has a `way` of zero and is never normalized.
    marker.icon->rect().position = is_beyond ? glm::normalize(way) * (_map_size + beyond) : way;
    // Repeated in every frame, because icons that join the same parent later could come after it.
    if (marker.marker_id == MarkerID::MainQuest) icon.SetSiblingIndex(int(parent.Children().size()) - 1);
    if (marker.marker_id == MarkerID::Player) TurnLike(icon, marker.target->transform);
}

}
