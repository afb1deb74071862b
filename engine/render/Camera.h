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

// Shows the 3D objects whose layers are in `layers`, from the position of the camera's object and in its
// forward direction. The user interface is drawn on top of all cameras' pictures, and needs no camera.
class Camera final : public Behaviour {
public:
    // A base camera draws on its own. An overlay camera draws over the base camera whose `stack` contains the
    // overlay camera, and its viewport is relative to the base camera's viewport.
    enum class RenderType : uint8_t { Base, Overlay };
    // How the camera's part of the picture is prepared: filled with `background`, or left as it is.
    enum class Clear : uint8_t { Color, Nothing };

    RenderType renderType = RenderType::Base;
    std::vector<Ref<Camera>> stack;
    // Base cameras (see RenderType) draw in ascending order of `depth`. Overlay cameras ignore `depth`.
    int depth = 0;
    // The vertical angle of view in degrees.
    float fieldOfView = 60;
    bool orthographic = false;
    // Half the height that an orthographic camera sees.
    float orthographicSize = 5;
    float nearPlane = 0.1f;
    float farPlane = 1000;
    // Surfaces that are nearer to the camera than this distance dissolve, so that they don't block the view.
    float clearance = 0;
    uint32_t layers = 0xffffffff;
    Clear clear = Clear::Color;
    Color background = {0, 0, 0, 1};
    // The part of the picture to draw in: left and lower edge, width and height, each from 0 to 1.
    glm::vec4 viewport = {0, 0, 1, 1};
    // The picture that the camera draws into. If null, a base camera draws to the screen, and an overlay
    // camera draws over the picture of its base camera.
    std::shared_ptr<Picture> target;
    bool postProcessing = false;
    // Whether the camera draws nothing while the user interface covers its whole picture.
    bool occlusionCulling = true;

    // Copies the layers, the background and the post-processing of another camera. Use this for temporary
    // cameras.
    void CopyLayersAndBackground(const Camera& other);

    float Aspect() const;
    glm::mat4 View() const;
    glm::mat4 Projection() const;

    // Screen positions are in pixels from the upper left corner of the whole picture, like those of pointers.
    // Their z is the distance from the camera's plane, which is negative behind the camera.
    glm::vec3 WorldToScreen(glm::vec3 point) const;
    glm::vec3 ScreenToWorld(glm::vec3 point) const;
    Ray ScreenRay(glm::vec2 point) const;

    static const std::vector<Camera*>& All();
    // BeforeFrame is raised before the first camera of a frame, and the other events for each camera. All
    // events are raised even if the frame isn't drawn. If GraphicsDevice::Screen() draws that frame later,
    // all events are raised again.
    static Event<>& BeforeFrame();
    static Event<Camera&>& BeforeRender();
    static Event<Camera&>& AfterRender();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Painter;
    // The base camera in whose picture this camera draws. Null for base cameras, and for overlay cameras with
    // a `target` of their own.
    const Camera* BaseCamera() const {
        return renderType == RenderType::Overlay && !target ? base_.Get() : nullptr;
    }
    // The picture that the camera draws into, or null for the screen.
    const Picture* TargetPicture() const { return BaseCamera() ? BaseCamera()->target.get() : target.get(); }
    // Returns the camera's viewport as fractions of TargetPicture(): left and lower edge, width and height.
    // An overlay camera's viewport lies within the viewport of its base camera.
    glm::vec4 Part() const;
    // The same area as Part() in pixels: left and upper edge, width and height.
    glm::vec4 Area() const;
    Ref<const Camera> base_;
    // The view-projection matrices of this frame and the previous one, for motion blur.
    glm::mat4 viewProjection_ = glm::mat4(0), previousViewProjection_ = glm::mat4(0);
    int64_t lastFrame_ = -1;
    // A record of the previous frame that this camera drew. Only the parts that have changed are drawn again.
    std::shared_ptr<struct DrawnSight> drawnSight_;
};

}
