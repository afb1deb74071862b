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

// Fills its parent with what a camera sees.
class CameraRenderTexture final : public Behaviour {
public:
    Ref<Camera> main_camera;

    // Of the one that started last, if there is any.
    static void SetRawImageEnable(bool enabled);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void Resize();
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
