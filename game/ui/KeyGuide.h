#pragma once

#include "engine/ui/Graphic.h"
#include "game/ui/KeyGuideType.h"

namespace solvane {

// On a button: the gamepad button that presses it, while a gamepad drives the game.
class KeyGuideImage final : public Behaviour {
public:
    // The object's own picture when it is not set.
    Ref<Image> _image;

    void SetSprite(Sprite sprite);
    void SetControllerSprite(Sprite sprite) { controllerSprite = std::move(sprite); }
    void OnController();
    void OffController();
    void CheckAndEnableControllerMode();

protected:
    void OnCreate() override;
    void OnEnable() override { Show(touchPanelSprite); }

private:
    void Show(const Sprite& sprite);

    Sprite controllerSprite;
    // What it looks like to those who touch the screen.
    Sprite touchPanelSprite;
};

}
