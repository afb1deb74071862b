#pragma once

#include "engine/assets/Assets.h"
#include "engine/async/LatestRequest.h"
#include "engine/ui/Label.h"
#include "game/data/MasterTable.h"

namespace solvane {

struct Map2DMasterData;

// The map in the HUD. The player is always in its middle. Markers of places beyond its edge are shown on the
// edge. North is up, as on all maps.
class Minimap final : public Behaviour {
public:
    enum class MarkerID { Player, MainQuest, SabQuest, WarpPoint, MapChangePoint, Shop, Offer };
    struct MarkerIconPrefab {
        MarkerID marker_id{};
        std::string addressable_name;
    };

    // The width and height of every map's image, in map units. `Scale` returns the map units per metre.
    static constexpr float MAP_UNITS = 1024;

    // Set by the object's template in content/.
    TemplateOf<Image> _marker_prefab;
    // Shows the part of the map around the player.
    Ref<Image> _map_image;
    // Shows the direction in which the camera looks.
    Ref<SceneObject> _player_direction_object;
    // The radius of the part of the map that the HUD shows, in map units (see MAP_UNITS).
    float _map_size = 150;
    // The parent of markers on the edge.
    Ref<SceneObject> frame_parent;
    std::vector<MarkerIconPrefab> marker_icon_prehabs;
    Ref<Label> MapLocationText;
    // Shown while the main quest continues in another field, except in free mode.
    Ref<SceneObject> mission_icon;

    // Shows the map and the name of a field; only the name if there is no map.
    Task<> ShowField(int in_field_id);
    // The map appears once its image has loaded.
    void LoadMapImage(MasterRow<Map2DMasterData> in_map) { Show(std::move(in_map)).Forget(); }
    // Hides the map and removes its markers.
    void UnLoadMapImage();
    void SetMapLocationText(std::string in_text) { MapLocationText->text = std::move(in_text); }
    // Puts the player's marker on this character, and keeps the map centred on the character.
    void SetPlayerMarker(Ref<SceneObject> in_target);
    // Rotates an icon to the direction in which `who` looks.
    static void TurnLike(SceneObject& icon, const Transform& who);
    // The marker is removed when its target is destroyed.
    void AddMarker(MarkerID in_marker_id, Ref<SceneObject> in_target);
    // The quest's marked place that is nearest to the player. Places that the player has visited don't count.
    std::optional<glm::vec3> NearestPlace(int in_quest_id) const;
    void OutMapQuestIcon(bool in_active) {
        if (mission_icon) mission_icon->SetActive(in_active);
    }

protected:
    void OnFrame() override;
    void OnRemove() override { UnLoadMapImage(); }

private:
    struct Marker {
        MarkerID marker_id;
        Ref<SceneObject> target;
        // Hidden until ShowIcon has loaded the icon's image.
        Ref<Image> icon;
    };
    Task<> Show(MasterRow<Map2DMasterData> map);
    static Task<> ShowIcon(Ref<Image> icon, AssetHandle<Picture> picture);
    std::string GetMarkerAddressableName(MarkerID marker_id) const;
    float Scale() const;
    void ShowSurroundings() const;
    void Place(const Marker& marker) const;

    MasterRow<Map2DMasterData> _map2d_master_data;
    LatestRequest pictureRequest_;
    Ref<SceneObject> _player_transform;
    std::vector<Marker> _marker_list;
    std::map<MarkerID, AssetHandle<Picture>> _marker_sprite_handle_list;
};

// Shows its object on the map.
class MinimapMarker : public Behaviour {
public:
    virtual Minimap::MarkerID GetMarkerID() const = 0;

protected:
    void OnStart() override;
};

}
