#pragma once

#include "engine/ui/Rect.h"

namespace engine {
class Camera;
class Template;
}

namespace solvane {

class SuggestIcon;
class SuggestObject;

// Pins pieces of the interface to points of the world: gauges over heads, icons, numbers. Whoever shows one
// piece at a time keeps it in a `LatestPiece`.
class WorldSpaceUI final : public Behaviour {
public:
    // One piece. Whoever asked for it may change all of it at any time.
    struct ObjectData {
        int id = 0;
        Ref<SceneObject> created_object;
        // Of the point, from its target.
        glm::vec3 offset = {0, 0, 0};
        // On the screen.
        glm::vec2 ui_offset = {0, 0};
        bool following = false;
        Ref<SceneObject> following_target;
        // Whether it goes with its target, or stays where it was last.
        bool no_following_target_desroy = true;
        bool auto_delete = false;
        float auto_delete_time = 0;
        // Whether walls hide it.
        bool is_behind_walls = false;
        // How far away it is still seen, above 0.
        float reach = 0;
        // For pieces that make way for those whose targets are nearer.
        glm::vec2 room = {0, 0};
        // How far it has gone out of the way.
        glm::vec2 evasion = {0, 0};
    };
    using ObjectDataRef = std::shared_ptr<ObjectData>;

    // Holds the icons of one spot.
    static constexpr const char* SUGGEST_OBJECT_ADDRESSABLE = "Assets/Prefabs/Main/SuggestObject.prefab";

    // What lies over these pieces. Gauges stay below it, and icons below or beside it.
    std::vector<Ref<Rect>> covers;
    // Hides the layer; whoever did it shows its object again.
    bool isForcedHide = false;

    // Stays at the point of the screen where the position was. A time above 0 ends it.
    Task<ObjectDataRef> CreateUI(std::string in_addressable_name, glm::vec3 in_pos,
                                 float in_auto_delete_time = 0);
    // None when it could not be made; `in_error_delete` then removes what there is of it.
    Task<ObjectDataRef> CreateFollwingUI(std::string in_addressable_name, Ref<SceneObject> in_target,
                                         glm::vec3 in_offset, float in_auto_delete_time = 0,
                                         bool in_error_delete = false);
    // A `SuggestIcon` over something that the player can use, with this text when there is one. Those of one
    // spot share their place.
    Task<ObjectDataRef> CreateFollwingSuggestUI(std::string in_addressable_name, Ref<SceneObject> in_target,
                                                glm::vec3 in_offset, float in_auto_delete_time = 0,
                                                bool in_error_delete = false,
                                                std::string in_text_table_name = "",
                                                std::string in_text_key = "");
    // Puts a piece that stays above those that stand where it would, as numbers of quick hits do.
    void Separate(const ObjectData& in_data) const;
    void deleteUI(const ObjectDataRef& in_data);
    void EnableForceHide(bool in_hide) { isForcedHide = in_hide; }

protected:
    // After the cameras, or the pieces would tremble against what they follow.
    void OnLateFrame() override;

private:
    void FindCamera();
    bool IsSeen(const ObjectData& data, glm::vec3 point) const;
    // Of a quest, with nothing that the player can do there.
    static bool IsMarker(const ObjectData& data);
    // In a balloon, out of which a marker would stick.
    bool IsSaidAt(glm::vec3 place) const;
    Task<ObjectDataRef> Make(std::string key, glm::vec3 offset);
    void Place(const ObjectData& data, glm::vec3 point) const;
    // False when the piece ended.
    bool Step(ObjectData& data, float seconds);
    void Add(const ObjectDataRef& data, float seconds);
    // The place under everything that is said.
    int FirstBalloon() const;
    static Ref<SuggestIcon> IconOf(const ObjectData& data);
    // The icons that a new one stands with: those of its target, and some that are near.
    std::vector<ObjectDataRef> SpotOf(const ObjectDataRef& made) const;
    void JoinSpot(const ObjectDataRef& made, const Template& group);
    SuggestObject& AddGroup(const ObjectData& first, const Template& group);
    void MakeWay(float seconds) const;
    // What lies over the layer now.
    struct Cover {
        float left = 0, right = 0, low = 0;
    };
    std::vector<Cover> Covers() const;
    // How high a gauge can stand there without being covered.
    float Ceiling(float x, float width) const;
    // The nearest place where an icon can be seen: at its height, or below.
    glm::vec2 FreePlace(const Rect& icon) const;

    int current_id = 0;
    std::vector<ObjectDataRef> objects;
    Ref<Camera> main_camera;
};

}
