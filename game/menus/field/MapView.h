#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/Pointer.h"
#include "game/data/master/FieldRows.h"
#include "game/field/scene/Minimap.h"

namespace solvane {

class UISimpleAnimationPlayer;

// A place that one can jump to, on its map.
struct MapPlace {
    MapJumpPointMasterData point;
    Map2DMasterData map;
    // Only the first of a region has its name, and only the first of a map that of its field.
    std::string region, field, name;
    // The player is in that field; the quest that he plays goes on there, or a request; and somebody has a
    // new one for him.
    bool is_player = false, has_quest = false, has_request = false, has_offer = false;
};

// Something on the map. Gamepad and keyboard have the list beside it.
class MapIcon final : public Behaviour, public PointerDownHandler, public PointerUpHandler {
public:
    Ref<Image> _image;
    Callback<> touched, left;

    void OnPointerDown(const PointerEvent&) override { touched(); }
    void OnPointerUp(const PointerEvent&) override { left(); }
};

// A field from above, with what is there. As on all maps, north is above.
class Map2DController final : public Behaviour {
public:
    struct Marker {
        Minimap::MarkerID kind{};
        int field_id = 0;
        // In the world.
        glm::vec3 position = {0, 0, 0};
    };

    Ref<Image> _map;
    Ref<UISimpleAnimationPlayer> _map_animation_player;
    TemplateOf<MapIcon> _icon_template;
    Ref<SceneObject> _icon_root;
    // Holds all icons and marks. Its middle lies over the middle of the map's picture, which may be out of
    // view.
    Ref<Rect> _sheet;
    // Lies around the chosen place.
    Ref<Rect> _map_icon_select;
    // What the shop is called whose icon was touched.
    Ref<Label> _shop_name;
    // What the chosen place is called.
    Ref<Label> _start_point_label;
    // On the screen.
    glm::vec2 _size = {0, 0};
    // A place was touched.
    Callback<int> chosen;

    // Screen units for each map unit.
    float Scale() const;
    void SetMarkers(std::vector<Marker> markers) { markers_ = std::move(markers); }
    // All that there are; those of a map are shown with it. Done when their maps have loaded.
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
    // The map that is shown, or is about to be.
    Map2DMasterData map_;
    MapPlace chosen_;
    bool is_changing_ = false;
};

}
