#include "game/devtools/PostEffect.h"

#include "engine/render/Device.h"

namespace solvane {

void PostEffect::Change(Camera& camera) {
    if (!IsActive() || &camera.object() != &object() || !Device::Draws()) return;
    if (!mat) mat = std::make_unique<PictureFilter>(shader);
    mat->Apply(camera.target ? *camera.target : *Device::Screen());
}

}
