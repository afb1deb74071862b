#pragma once

#include "engine/core/Color.h"
#include "engine/core/Event.h"
#include "engine/render/Picture.h"
#include "engine/scene/Behaviour.h"

namespace engine {

struct Ray {
    glm::vec3 origin;
    glm::vec3 direction;
};

// Shows the solids of the layers in its mask, from its object forwards. The interface is drawn over all
// cameras and needs none.
class Camera final : public Behaviour {
public:
    // An overlay draws over the base camera whose stack names it; its part is one of that camera's part.
    enum class RenderType : uint8_t { Base, Overlay };
    // What a camera finds in its part of the picture.
    enum class Clear : uint8_t { Color, Nothing };

    RenderType renderType = RenderType::Base;
    std::vector<Ref<Camera>> stack;
    // Base cameras draw in this order.
    int depth = 0;
    // From the lower to the upper edge, in degrees.
    float fieldOfView = 60;
    bool orthographic = false;
    // Half the height that an orthographic camera sees.
    float orthographicSize = 5;
    float nearest = 0.1f;
    float farthest = 1000;
    // What is nearer than this dissolves, so that it doesn't hide everything else.
    float clearance = 0;
    uint32_t layers = 0xffffffff;
    Clear clear = Clear::Color;
    Color background = {0, 0, 0, 1};
    // Its part of the picture: left and lower edge, width and height, each from 0 to 1.
    glm::vec4 viewport = {0, 0, 1, 1};
    // Drawn into instead of the screen.
    std::shared_ptr<Picture> target;
    bool postProcessing = false;
    // Leaves out what the interface covers.
    bool occlusionCulling = true;

    // The same layers before the same sky, as for a moment's camera beside the usual one.
    void SeeLike(const Camera& other);

    float Aspect() const;
    glm::mat4 View() const;
    glm::mat4 Projection() const;

    // Pixels of the whole picture from its upper left, as pointers tell them; z is the distance from the
    // camera's plane, below 0 for what is behind it.
    glm::vec3 WorldToScreen(glm::vec3 point) const;
    glm::vec3 ScreenToWorld(glm::vec3 point) const;
    Ray ScreenRay(glm::vec2 point) const;

    static const std::vector<Camera*>& All();
    // Raised in every frame, before the first camera and around each; also without a device.
    static Event<>& FrameBegins();
    static Event<Camera&>& Begins();
    static Event<Camera&>& Ends();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Painter;
    // The base camera that drew it last, unless it has a picture of its own.
    const Camera* Frame() const {
        return renderType == RenderType::Overlay && !target ? base_.Get() : nullptr;
    }
    // None for the screen.
    const Picture* Canvas() const { return Frame() ? Frame()->target.get() : target.get(); }
    // Its part of that.
    glm::vec4 Part() const;
    // Left and upper edge, width and height in pixels.
    glm::vec4 Area() const;
    Ref<const Camera> base_;
    // What it sees, and what it saw in the frame before.
    glm::mat4 now_ = glm::mat4(0), before_ = glm::mat4(0);
    int64_t lastFrame_ = -1;
    // The painter's, who draws only what changes.
    std::shared_ptr<struct DrawnSight> drawn_;
};

}
