#pragma once

#include "engine/async/Latest.h"
#include "engine/ui/SpriteAtlas.h"

namespace engine {
class Camera;
class Label;
}

namespace solvane {

// Points to a target that the player doesn't see: from the edge of the screen, or like a compass from where
// it stands.
class TargetIndicator final : public Behaviour {
public:
    enum class IconType { Normal, Enemy, MidBoss, Boss };
    struct IconData {
        IconType type{};
        // A text of this colour without one.
        std::string icon_addressable_name;
        Color color = Color(1);
        // Degrees by which the look is turned.
        float offset_rot = 0;
    };

    // Set by the template.
    Ref<Image> icon;
    Ref<Label> text;
    std::vector<IconData> icon_data_list;
    // How far from the edge of the screen, in its own sizes.
    float radius = 1;

    void Init(Ref<Camera> in_camera, IconType in_type, bool is_screen_edge);
    void SetTarget(Ref<SceneObject> in_target) { target = std::move(in_target); }
    void SetTextColor(Color in_color);
    // Hides itself for a type without a look.
    Task<> SetIconData(IconType in_type);
    bool IsOffScreen() const { return is_off_screen; }

protected:
    void OnLateFrame() override;

private:
    // Relative to the middle of the screen, in units of the canvas; on its border when it is beyond that.
    glm::vec2 UpdateTargetPosition();
    void TargetIndicatorUpdate();
    void IndicatorUpdate();
    void Turn(float degrees);
    void Show(bool in_show);

    Ref<Camera> target_camera;
    Ref<SceneObject> target;
    // What is turned, and what is shown.
    Ref<SceneObject> indicator_rect, enable_obj;
    Latest looks;
    float offset_rot = 0;
    bool is_edge_mode = true;
    bool is_off_screen = false;
};

}
