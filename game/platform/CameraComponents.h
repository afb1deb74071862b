#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Graphic.h"

// Settings of scenes for their cameras.
namespace solvane {

// Stacks cameras over the interface's own, or over a base camera of the scene.
class CameraOverlaySetting : public Behaviour {
public:
    Ref<Camera> base_camera;
    std::vector<Ref<Camera>> overlay_camera_list;
    bool base_ui_camera = true;
    // On top of the base camera's stack.
    bool add_ui_camera_camera_stack = false;

protected:
    void OnStart() override;

private:
    Task<> Stack();
};

// Shows a camera's picture in its image. Makes the picture anew whenever the image changes its size on the
// screen, for example when the player resizes the window.
class CameraPicture : public Behaviour {
public:
    Ref<Camera> main_camera;
    // Pixels of the picture for each of the screen. Windows smaller than the design size get one for one.
    float scale = 0.9f;

protected:
    // At once, as a camera without a picture draws on the screen.
    void OnEnable() override { OnFrame(); }
    void OnFrame() override;

private:
    glm::vec2 size_ = {0, 0};
};

// Fills its parent with it.
class CameraRenderTexture final : public CameraPicture {
public:
    CameraRenderTexture() { scale = 1; }

    // Of the one that started last, if there is any.
    static void SetRawImageEnable(bool enabled);

protected:
    void OnStart() override;
};

// Lets the camera beside it draw every pixel while others draw fewer.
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
