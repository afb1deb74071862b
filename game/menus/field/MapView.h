#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/Pointer.h"
#include "game/data/master/FieldRows.h"
#include "game/field/scene/Minimap.h"

namespace solvane {

class UISimpleAnimationPlayer;

// A place to which the player can travel, and the map that shows it.
struct MapPlace {
    MapJumpPointMasterData point;
    Map2DMasterData map;
    // The texts for the list of places. `region` and `field` are headings: `region` is set only for the first
    // place of a region, and `field` only for the first place of a map.
    std::string region, field, name;
    // Whether the field that `map` shows contains the player, the current quest, a side quest in progress
    // (`has_request`), or a quest on offer.
    bool is_player = false, has_quest = false, has_request = false, has_offer = false;
};

// An icon on the map, for touch and mouse. Gamepad and keyboard use the list beside the map.
class MapIcon final : public Behaviour, public PointerDownHandler, public PointerUpHandler {
public:
    Ref<Image> _image;
    Callback<> touched, released;

    void OnPointerDown(const PointerEvent&) override { touched(); }
    void OnPointerUp(const PointerEvent&) override { released(); }
};

// Shows the map of a field with its icons. North is up, as on all maps.
class Map2DController final : public Behaviour {
public:
    struct Marker {
        Minimap::MarkerID kind{};
        int field_id = 0;
        // In world space.
        glm::vec3 position = {0, 0, 0};
    };

    Ref<Image> _map;
    Ref<UISimpleAnimationPlayer> _map_animation_player;
    TemplateOf<MapIcon> _icon_template;
    Ref<SceneObject> _icon_root;
    // Contains all icons and marks. The centre of `_sheet` lies on the centre of the whole map, of which only
    // a part may be visible.
    Ref<Rect> _sheet;
    // The border around the chosen place.
    Ref<Rect> _map_icon_select;
    // The name of the shop whose icon the player touches.
    Ref<Label> _shop_name;
    // The name of the chosen place.
    Ref<Label> _start_point_label;
    // The size of the map on the screen.
    glm::vec2 _size = {0, 0};
    // Called with the id of a place when the player touches its icon.
    Callback<int> chosen;

    // Returns the number of screen units for each map unit.
    float Scale() const;
    void SetMarkers(std::vector<Marker> markers) { markers_ = std::move(markers); }
    // Sets the places of all maps, and returns when the maps' pictures have loaded. `Show` displays the map
    // that contains `chosen_place`.
    Task<> SetPlaces(std::vector<MapPlace> places);
    void Show(const MapPlace& chosen_place);

private:
    Task<> Change();
    void Draw();
    MapIcon& AddIcon(Minimap::MarkerID kind, glm::vec2 place);
    void ShowShopName(const Ref<Rect>& icon, std::string name);
    void ShowView();
    glm::vec2 OnMap(glm::vec3 position) const;
    void MoveMark();

    std::vector<Marker> markers_;
    std::vector<MapPlace> places_;
    std::map<int, std::shared_ptr<const Picture>> pictures_;
    // The visible map. `chosenPlace_` may already be on another map, which appears next.
    Map2DMasterData map_;
    MapPlace chosenPlace_;
    bool is_changing_ = false;
};

}
