#pragma once

#include "engine/ui/Rect.h"

namespace engine {
class Camera;
class Template;
}

namespace solvane {

class SuggestIcon;
class SuggestObject;

// Pins UI elements to points in the world: gauges over heads, icons, damage numbers. A `WorldIconSlot` holds
// an element that is often replaced or removed.
class WorldSpaceUI final : public Behaviour {
public:
    // One UI element. The code that has created it may change all fields at any time.
    struct ObjectData {
        int id = 0;
        Ref<SceneObject> created_object;
        // The offset from the target to the point in the world at which the UI element is shown.
        glm::vec3 offset = {0, 0, 0};
        // An additional offset on the screen.
        glm::vec2 ui_offset = {0, 0};
        bool following = false;
        Ref<SceneObject> following_target;
        // Whether to remove the UI element once `following_target` no longer exists. If false, the element
        // stays at its last place on the screen.
        bool no_following_target_desroy = true;
        bool auto_delete = false;
        float auto_delete_time = 0;
        // Whether walls hide the UI element.
        bool is_behind_walls = false;
        // The greatest distance from the camera at which the UI element is shown; 0 for any distance.
        float reach = 0;
        // The size that the UI element needs on the screen. If this is set, the element moves aside so that
        // it doesn't overlap other elements.
        glm::vec2 needed_size = {0, 0};
        // How far the UI element has moved aside to avoid others.
        glm::vec2 evasion = {0, 0};
    };
    using ObjectDataPtr = std::shared_ptr<ObjectData>;

    // The template of a SuggestObject, the group of all icons at one place in the world.
    static constexpr const char* SUGGEST_OBJECT_ADDRESSABLE = "Assets/Prefabs/Main/SuggestObject.prefab";

    // Parts of the HUD that must not cover the UI elements. Gauges are moved below these parts, and icons
    // below or beside them.
    std::vector<Ref<Rect>> covers;
    // If true, this object deactivates itself, which hides all UI elements. To show them again, set this to
    // false and activate the object.
    bool isForcedHide = false;

    // Creates a UI element on the screen over `in_pos`, a point in the world. The element doesn't follow this
    // point when the camera moves. If `in_auto_delete_time` is above 0, the element is removed after that
    // many seconds.
    Task<ObjectDataPtr> CreateUI(std::string in_addressable_name, glm::vec3 in_pos,
                                 float in_auto_delete_time = 0);
    // Creates a UI element that follows `in_target`. If that fails, returns null and, with `in_error_delete`,
    // removes the unfinished element.
    Task<ObjectDataPtr> CreateFollwingUI(std::string in_addressable_name, Ref<SceneObject> in_target,
                                         glm::vec3 in_offset, float in_auto_delete_time = 0,
                                         bool in_error_delete = false);
    // Shows a `SuggestIcon` over something that the player can use, with a text if one is given. Several
    // icons at the same place are shown one below the other.
    Task<ObjectDataPtr> CreateFollwingSuggestUI(std::string in_addressable_name, Ref<SceneObject> in_target,
                                                glm::vec3 in_offset, float in_auto_delete_time = 0,
                                                bool in_error_delete = false,
                                                std::string in_text_table_name = "",
                                                std::string in_text_key = "");
    // Keeps damage numbers and other elements made by CreateUI from covering each other: moves the element
    // `in_data` higher if needed.
    void Separate(const ObjectData& in_data) const;
    void deleteUI(const ObjectDataPtr& in_data);
    void EnableForceHide(bool in_hide) { isForcedHide = in_hide; }

protected:
    // Runs after the cameras have moved. Otherwise the UI elements would jitter relative to their targets.
    void OnLateFrame() override;

private:
    void FindCamera();
    bool IsSeen(const ObjectData& data, glm::vec3 point) const;
    // Whether the UI element is only a quest marker, without an icon for something that the player can do.
    static bool IsMarker(const ObjectData& data);
    // Whether a speech balloon is open at this place. Quest markers there are hidden meanwhile, because they
    // would stick out of the balloon.
    bool HasBalloonAt(glm::vec3 place) const;
    Task<ObjectDataPtr> Make(std::string key, glm::vec3 offset);
    void Place(const ObjectData& data, glm::vec3 point) const;
    // Updates the position and the remaining time of a UI element. Returns false if it has to be removed.
    bool Step(ObjectData& data, float seconds);
    void Add(const ObjectDataPtr& data, float seconds);
    // The index of the first speech balloon among the children. A quest marker that is inserted there is
    // drawn behind all balloons.
    int FirstBalloon() const;
    static Ref<SuggestIcon> IconOf(const ObjectData& data);
    // Returns the icons and speech balloons at the same place as the new icon `made`: those with the same
    // target and, if `made` is an icon for a talk, some of those at nearby targets.
    std::vector<ObjectDataPtr> SpotOf(const ObjectDataPtr& made) const;
    void JoinSpot(const ObjectDataPtr& made, const Template& group);
    SuggestObject& AddGroup(const ObjectData& first, const Template& group);
    void MakeWay(float seconds) const;
    // The left, right and lower edges of a visible part of the HUD that may cover UI elements. 0 is the
    // middle of the WorldSpaceUI. Everything above the part counts as covered too.
    struct Cover {
        float left = 0, right = 0, low = 0;
    };
    std::vector<Cover> Covers() const;
    // The greatest height at which the HUD doesn't cover a gauge of this width at `x`.
    float Ceiling(float x, float width) const;
    // The place nearest to `icon` that the HUD doesn't cover: beside the parts of the HUD that are in the
    // way, or below them.
    glm::vec2 FreePlace(const Rect& icon) const;

    int current_id = 0;
    std::vector<ObjectDataPtr> objects;
    Ref<Camera> main_camera;
};

}
