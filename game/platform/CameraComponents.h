#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Graphic.h"

// Components that set up the cameras of scenes.
namespace solvane {

// Lets the cameras in `overlay_camera_list` draw over the picture of the user interface's camera, or over
// that of `base_camera` if `base_ui_camera` is false.
class CameraOverlaySetting : public Behaviour {
public:
    Ref<Camera> base_camera;
    std::vector<Ref<Camera>> overlay_camera_list;
    bool base_ui_camera = true;
    // Lets the user interface's camera draw over the other cameras. Has no effect if `base_ui_camera` is
    // true, as the other cameras then draw over the user interface's camera.
    bool add_ui_camera_camera_stack = false;

protected:
    void OnStart() override;

private:
    Task<> Stack();
};

// Draws a camera's view into the image on the same object. After the window was resized, the view is rendered
// again at the image's new size.
class CameraPicture : public Behaviour {
public:
    Ref<Camera> main_camera;
    // The picture's resolution relative to the screen's. In windows smaller than the design size, a higher
    // resolution is used, up to the screen's.
    float scale = 0.9f;

protected:
    // OnFrame creates the camera's render texture. Call OnFrame at once, because without the texture the
    // camera would draw on the screen.
    void OnEnable() override { OnFrame(); }
    void OnFrame() override;

private:
    glm::vec2 size_ = {0, 0};
};

// A CameraPicture that fills its parent.
class CameraRenderTexture final : public CameraPicture {
public:
    CameraRenderTexture() { scale = 1; }

    // Shows or hides the image of the CameraRenderTexture that started last, if there is one.
    static void SetRawImageEnable(bool enabled);

protected:
    void OnStart() override;
};

// Lets the camera on this object draw at full resolution, while other cameras draw at a lower one.
class FitRenderScaleControler final : public Behaviour {
public:
    float m_originalScaleRatio = 1;
    Ref<Camera> m_targetCamera;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void BeginFrame();
    void BeginCamera(Camera& camera);
    void EndCamera(Camera& camera);
};

}
