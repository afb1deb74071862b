#pragma once

#include "engine/async/LatestRequest.h"
#include "engine/ui/SpriteAtlas.h"

namespace engine {
class Camera;
class Label;
}

namespace solvane {

// Points to an off-screen target, either from the edge of the screen or like the needle of a compass.
class TargetIndicator final : public Behaviour {
public:
    enum class IconType { Normal, Enemy, MidBoss, Boss };
    struct IconData {
        IconType type{};
        // If empty, a text in `color` is shown instead of an icon.
        std::string icon_addressable_name;
        Color color = Color(1);
        // Added to the rotation of the icon or text, in degrees.
        float offset_rot = 0;
    };

    // Set by the object's template in content/.
    Ref<Image> icon;
    Ref<Label> text;
    std::vector<IconData> icon_data_list;
    // How far the indicator stays from the edge of the screen, as a multiple of the indicator's size.
    float radius = 1;

    void Init(Ref<Camera> in_camera, IconType in_type, bool is_screen_edge);
    void SetTarget(Ref<SceneObject> in_target) { target = std::move(in_target); }
    void SetTextColor(Color in_color);
    // Hides the indicator if there are no data for the type.
    Task<> SetIconData(IconType in_type);
    bool IsOffScreen() const { return is_off_screen; }

protected:
    void OnLateFrame() override;

private:
    // Returns the target's position relative to the middle of the screen, in canvas units. If the target is
    // off the screen, returns a position at the edge of the screen.
    glm::vec2 UpdateTargetPosition();
    void TargetIndicatorUpdate();
    void IndicatorUpdate();
    void Turn(float degrees);
    void Show(bool in_show);

    Ref<Camera> target_camera;
    Ref<SceneObject> target;
    // `indicator_rect` is rotated by Turn(). `enable_obj` is shown or hidden by Show().
    Ref<SceneObject> indicator_rect, enable_obj;
    LatestRequest icon_request;
    float offset_rot = 0;
    bool is_edge_mode = true;
    bool is_off_screen = false;
};

}
