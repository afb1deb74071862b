/*
 * Draws a field's map with icons for shops, travel places and markers, and a border around the
 * chosen place. Show stores the choice, then either moves the border or starts Change, which swaps
 * the map and rebuilds the icons. ShowView and Draw both read map_, so Change sets it first.
 * SetPlaces and SetMarkers draw nothing themselves: their data reaches the screen at the next map
 * change.
 */
#include "game/menus/field/MapView.h"

#include "engine/ui/Label.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/ui/ShowPicture.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

using Kind = Minimap::MarkerID;

// Collects one task for each map2dId before awaiting the first, so that places on the same map
// share one picture.
Task<> Map2DController::SetPlaces(std::vector<MapPlace> places) {
    places_ = std::move(places);
    std::map<int, Task<std::shared_ptr<const Picture>>> loading;
    for (const MapPlace& place : places_)
        if (!loading.contains(place.map.map2dId))
            loading.emplace(place.map.map2dId, TryPicture(place.map.mapImage));
    for (const auto& [map2dId, picture] : loading)
        pictures_[map2dId] = co_await picture;
}

void Map2DController::Show(const MapPlace& chosen_place) {
    chosenPlace_ = chosen_place;
    _start_point_label->text = chosen_place.name;
    // map_ stays the old map until the fade-out ends. Further choices may enter Change meanwhile,
    // and is_changing_ turns them away.
    if (map_.map2dId != chosen_place.map.map2dId)
        Change().Forget();
    else
        MoveMark();
}

// Replaces the visible map. Reads `chosenPlace_` after the old map has faded out, as the player may choose
// another place meanwhile.
Task<> Map2DController::Change() {
    if (is_changing_) co_return;
    is_changing_ = true;
    if (map_.map2dId != 0) co_await _map_animation_player->PlayToEnd("Out");
    is_changing_ = false;
    map_ = chosenPlace_.map;
    ShowView();
    Draw();
    _map_animation_player->Play("In");
}

float Map2DController::Scale() const {
    constexpr float usual_height = Minimap::MAP_UNITS / 1.5f;
    // With _size.y = 600 and viewHeight = 300, a map unit takes 2 screen units. Without a
    // viewHeight, two thirds of the map's height are visible.
    return _size.y / (map_.viewHeight > 0 ? float(map_.viewHeight) : usual_height);
}

void Map2DController::ShowView() {
    const glm::vec2 middle(map_.viewX, map_.viewY), seen = _size / Scale() / Minimap::MAP_UNITS;
    // The second part is the visible section as fractions of the picture: its corner, then its
    // size. If the view is centred on 0, 0 and half of the map is visible, the corner is 0.5 -
    // 0.25 = 0.25. The y axis is flipped between map and picture.
    _map->sprite = {pictures_[map_.map2dId],
                    {0.5f + glm::vec2(middle.x, -middle.y) / Minimap::MAP_UNITS - seen / 2.0f, seen}};
    _map->SetEnabled(bool(_map->sprite.picture));
    _sheet->position = -middle * Scale();
}

void Map2DController::Draw() {
    // The loop ends only because RemoveNow takes the child out of the list at once.
    while (!_icon_root->Children().empty())
        SceneObject::RemoveNow(_icon_root->Children().front().Get());
    // A shop's name is shown while the player touches the shop's icon. That icon has just been removed, so
    // hide the name here.
    _shop_name->object().SetActive(false);
    // Shop positions are already in map units, while places and markers need OnMap.
    for (const auto& shop : MasterDataAccessor::instance()->GetMapShopMasterDatasByFieldId(map_.fieldId)) {
        MapIcon& icon = AddIcon(Kind::Shop, {shop->position_x, shop->position_y});
        icon._image->hittable = true;
        icon.touched = {this, [this, place = Rect::Of(icon.object()), name = shop->shop_name] {
                            ShowShopName(place, name);
                        }};
        icon.released = {this, [this] { _shop_name->object().SetActive(false); }};
    }
    for (const MapPlace& place : places_) {
        if (place.map.map2dId != map_.map2dId) continue;
        MapIcon& icon = AddIcon(Kind::WarpPoint, OnMap({place.point.charaPosX, 0, place.point.charaPosZ}));
        icon._image->hittable = true;
        icon.touched = {this, [this, id = place.point.id] { chosen(id); }};
    }
    for (const Marker& marker : markers_) {
        if (marker.field_id != map_.fieldId) continue;
        MapIcon& icon = AddIcon(marker.kind, OnMap(marker.position));
        if (const auto player = PlayerCharacter(); player && marker.kind == Kind::Player)
            Minimap::TurnLike(icon.object(), player->transform);
    }
    MoveMark();
}

MapIcon& Map2DController::AddIcon(Kind kind, glm::vec2 place) {
    // Indexed by the marker's kind, so the order must match Minimap::MarkerID.
    static constexpr const char* pictures[] = {"MapIcon_Player", "MapIcon_MainQuest", "MapIcon_SubQuest",
                                               "MapIcon_Warp",   "MapIcon_Exit",      "MapIcon_Shop",
                                               "MapIcon_Offer"};
    MapIcon& icon = _icon_template.Instantiate(*_icon_root);
    Rect::Of(icon.object())->position = place * Scale();
    ShowPicture({}, pictures[int(kind)], icon._image).Forget();
    return icon;
}

glm::vec2 Map2DController::OnMap(glm::vec3 position) const {
    // Drops the height and flips both axes; map_.scale is a percentage. With scale 50, the world
    // position x = -10, z = 20 becomes (5, -10).
    return glm::vec2(-position.x, -position.z) * (float(map_.scale) / 100);
}

void Map2DController::MoveMark() {
    _map_icon_select->object().SetActive(true);
    _map_icon_select->position =
        OnMap({chosenPlace_.point.charaPosX, 0, chosenPlace_.point.charaPosZ}) * Scale();
}

void Map2DController::ShowShopName(const Ref<Rect>& icon, std::string name) {
    _shop_name->text = std::move(name);
    Rect::Of(_shop_name->object())->position = icon->position + glm::vec2(0, 56);
    _shop_name->object().SetActive(true);
}

}
