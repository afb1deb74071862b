#include "game/ui/KeyGuide.h"

#include "game/input/SolvaneActionsAssessor.h"

namespace solvane {

void KeyGuideImage::OnCreate() {
    if (!_image) _image = object().Get<Image>();
    if (_image) touchPanelSprite = _image->sprite;
}

void KeyGuideImage::Show(const Sprite& sprite) {
    if (!_image) return;
    if (sprite) _image->sprite = sprite;
    _image->SetEnabled(bool(sprite));
}

void KeyGuideImage::SetSprite(Sprite sprite) {
    if (!_image) return;
    _image->sprite = std::move(sprite);
    _image->SetEnabled(true);
}

void KeyGuideImage::OnController() { Show(controllerSprite); }

void KeyGuideImage::OffController() {
    Show(SolvaneActionsAssessor::GetIsControllerMode() ? controllerSprite : touchPanelSprite);
}

void KeyGuideImage::CheckAndEnableControllerMode() {
    bool controller = SolvaneActionsAssessor::GetIsControllerMode();
    controller ? OnController() : OffController();
    object().SetActive(controller);
}

}
