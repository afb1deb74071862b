/*
 * Runs after any camera has rendered, ignores those on other objects, and builds its filter once,
 * on first use.
 */
#include "game/devtools/PostEffect.h"

#include "engine/render/GraphicsDevice.h"

namespace solvane {

void PostEffect::Change(Camera& camera) {
    if (!IsActive() || &camera.object() != &object() || !GraphicsDevice::Draws()) return;
    if (!mat) mat = std::make_unique<PictureFilter>(shader);
    mat->Apply(camera.target ? *camera.target : *GraphicsDevice::Screen());
}

}
