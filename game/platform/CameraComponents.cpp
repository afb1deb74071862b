/*
 * Connects cameras with the UI: it stacks overlay cameras, shows a camera's picture in an image
 * and adjusts the render scale for single cameras. The components work independently of each
 * other.
 */
#include "game/platform/CameraComponents.h"

#include "engine/core/RunLocal.h"
#include "engine/render/Light.h"
#include "engine/ui/Canvas.h"
#include "game/core/SceneRootBase.h"
#include "game/core/UIManager.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

void CameraOverlaySetting::OnStart() { Stack().Forget(); }

Task<> CameraOverlaySetting::Stack() {
    co_await SceneRootBase::SystemRootInitializeTask();
    // The object may have been destroyed while the coroutine was waiting.
    if (IsDestroyed()) co_return;
    Ref<Camera> ui = UIManager::instance()->uiCamera();
    Ref<Camera> base = base_ui_camera ? ui : base_camera;
    if (base_ui_camera) base->renderType = Camera::RenderType::Base;
    // Replaces the whole stack, so the UI camera has to be added afterwards.
    base->stack = overlay_camera_list;
    if (!base_ui_camera && add_ui_camera_camera_stack) base->stack.push_back(ui);
    for (auto& overlay : base->stack)
        overlay->renderType = Camera::RenderType::Overlay;
}

static RunLocal<Ref<Image>> cameraImage;

void CameraRenderTexture::SetRawImageEnable(bool enabled) {
    if (*cameraImage) (*cameraImage)->SetEnabled(enabled);
}

void CameraRenderTexture::OnStart() {
    *cameraImage = &object().GetRequired<Image>();
    object().GetRequired<Rect>().Fill();
}

void CameraPicture::OnFrame() {
    auto& image = object().GetRequired<Image>();
    const float canvas_scale = object().GetInParents<Canvas>()->Scale();
    const glm::vec2 size = glm::round(image.rect().ActualSize() * canvas_scale);
    // Waits until the image has a size of at least one pixel, and creates a new texture only when
    // that size changes.
    if (!main_camera || size == size_ || size.x < 1 || size.y < 1) return;
    size_ = size;
    // With a `scale` of 0.8, a canvas scale of 2 gives 0.4, raised to 0.8, and one of 0.5 gives
    // 1.6, lowered to 1.
    main_camera->target =
        SystemUtility::CreateRenderTexture(size, std::clamp(scale / canvas_scale, scale, 1.0f));
    main_camera->SetEnabled(true);
    image.sprite = {main_camera->target};
}

void FitRenderScaleControler::OnEnable() {
    m_originalScaleRatio = RenderSettings::Get().scale;
    m_targetCamera = object().Get<Camera>();
    Camera::BeforeRender().Add(this, &FitRenderScaleControler::BeginCamera);
    Camera::AfterRender().Add(this, &FitRenderScaleControler::EndCamera);
    Camera::BeforeFrame().Add(this, &FitRenderScaleControler::BeginFrame);
}

void FitRenderScaleControler::OnDisable() {
    Camera::BeforeFrame().Remove(this, &FitRenderScaleControler::BeginFrame);
    RenderSettings::Get().scale = m_originalScaleRatio;
    Camera::BeforeRender().Remove(this, &FitRenderScaleControler::BeginCamera);
    Camera::AfterRender().Remove(this, &FitRenderScaleControler::EndCamera);
}

// Read anew each frame, so that EndCamera restores the current setting and not an outdated one.
void FitRenderScaleControler::BeginFrame() { m_originalScaleRatio = RenderSettings::Get().scale; }
void FitRenderScaleControler::BeginCamera(Camera& camera) {
    // The setting is global, so it is changed only while the target camera renders.
    if (m_targetCamera == &camera) RenderSettings::Get().scale = 1;
}
void FitRenderScaleControler::EndCamera(Camera& camera) {
    if (m_targetCamera == &camera) RenderSettings::Get().scale = m_originalScaleRatio;
}

}
