#include "game/ui/ScreenShot.h"

#include "engine/async/Async.h"
#include "engine/render/GraphicsDevice.h"
#include "game/core/UIManager.h"

namespace solvane {

void ScreenShot::TakeScreenShot(std::vector<Ref<SceneObject>> hideObjects, Callback<const Pixels&> callback) {
    if (capturing_) return log::Warning("a screenshot is being taken already");
    capturing_ = true;
    for (auto& hide : hideObjects) {
        if (!hide || !hide->ActiveSelf()) continue;
        hide->SetActive(false);
        hiddenObjects_.push_back(hide);
    }
    UIManager::instance()->HideUI(false);
    Capture(std::move(callback)).Forget();
}

Task<> ScreenShot::Capture(Callback<const Pixels&> callback) {
    auto playing = std::make_shared<int>(0);
    for (auto& player : _animationPlayer) {
        ++*playing;
        player->Play("Play", [playing] { --*playing; });
    }
    co_await Until([playing] { return *playing == 0; });
    // Wait for two frames: only the second is certain to be drawn without the interface.
    co_await NextFrame();
    co_await NextFrame();
    // If this object was removed meanwhile, OnRemove has already shown the hidden objects again.
    if (!capturing_) co_return;
    // Without a window the picture is blank.
    const glm::ivec2 size = GraphicsDevice::Size();
    Pixels picture = GraphicsDevice::IsOpen()
                         ? GraphicsDevice::ReadScreen()
                         : Pixels{size, std::vector<uint8_t>(size_t(size.x) * size_t(size.y) * 4)};
    Restore();
    callback(picture);
}

void ScreenShot::Restore() {
    if (!std::exchange(capturing_, false)) return;
    for (auto& object : std::exchange(hiddenObjects_, {}))
        if (object) object->SetActive(true);
    if (auto ui = UIManager::instance()) ui->HideUI(true);
}

}
