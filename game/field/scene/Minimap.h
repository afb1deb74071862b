#pragma once

#include "engine/assets/Assets.h"
#include "engine/async/Latest.h"
#include "engine/ui/Label.h"
#include "game/data/MasterTable.h"

namespace solvane {

struct Map2DMasterData;

// The map in the display of the free field. It moves below the player, who stays in its middle; what lies
// beyond its edge is marked there. As on all maps, north is above.
class Minimap final : public Behaviour {
public:
    enum class MarkerID { Player, MainQuest, SabQuest, WarpPoint, MapChangePoint, Shop, Offer };
    struct MarkerIconPrefab {
        MarkerID marker_id{};
        std::string addressable_name;
    };

    // Of every map's picture, from side to side.
    static constexpr float MAP_UNITS = 1024;

    // Set by the template.
    TemplateOf<Image> _marker_prefab;
    // Shows of the picture what is around the player.
    Ref<Image> _map_image;
    // Turns with the camera.
    Ref<SceneObject> _player_direction_object;
    // From the middle to the edge.
    float _map_size = 150;
    // Holds what stands on the edge.
    Ref<SceneObject> frame_parent;
    std::vector<MarkerIconPrefab> marker_icon_prehabs;
    Ref<Label> MapLocationText;
    // Tells that a quest goes on in another field.
    Ref<SceneObject> mission_icon;

    // With the field's name, even when there is no map of it.
    Task<> ShowField(int in_field_id);
    // It appears with its picture.
    void LoadMapImage(MasterRow<Map2DMasterData> in_map) { Show(std::move(in_map)).Forget(); }
    // Forgets its markers too.
    void UnLoadMapImage();
    void SetMapLocationText(std::string in_text) { MapLocationText->text = std::move(in_text); }
    // Whom the map follows from now on.
    void SetPlayerMarker(Ref<SceneObject> in_target);
    // An arrow then shows where he looks.
    static void TurnLike(SceneObject& icon, const Transform& who);
    // Until the target has gone.
    void AddMarker(MarkerID in_marker_id, Ref<SceneObject> in_target);
    // Of what is marked here and left to do for this quest, what is nearest to the player.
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
        // Without a picture until that has loaded.
        Ref<Image> icon;
    };
    Task<> Show(MasterRow<Map2DMasterData> map);
    static Task<> ShowIcon(Ref<Image> icon, AssetHandle<Picture> picture);
    std::string GetMarkerAddressableName(MarkerID marker_id) const;
    float Scale() const;
    void ShowSurroundings() const;
    void Place(const Marker& marker) const;

    MasterRow<Map2DMasterData> _map2d_master_data;
    Latest picture_;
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
