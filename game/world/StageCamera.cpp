/*
 * Keeps the camera's render target at the size at which its picture is shown.
 */
#include "game/world/StageCamera.h"

#include "engine/ui/Canvas.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

void StageCamera::OnFrame() {
    const glm::vec2 area = _picture->rect().Area();
    // No finer than the screen shows it.
    const float scale = std::min(0.9f, _picture->object().GetInParents<Canvas>()->Scale());
    // Runs each frame, but makes a texture only if there is none or the size differs. An area of
    // 801.5 x 600 at scale 0.5 needs 401 x 300.
    if (_camera->target && glm::vec2(_camera->target->Size()) == glm::ceil(glm::trunc(area) * scale)) return;
    _camera->target = SystemUtility::CreateRenderTexture(area, scale);
    _picture->sprite = {_camera->target};
}

}
