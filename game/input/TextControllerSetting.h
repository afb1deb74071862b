#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Label.h"

namespace solvane {

// A text that reads otherwise while a gamepad drives its screen: with the buttons' pictures, as <sprite=0>.
class TextControllerSetting {
public:
    TextControllerSetting(std::string defaultText, std::string controllerText, Ref<Label> label = {},
                          bool setSprite = false);
    // Only gives the label the pictures.
    explicit TextControllerSetting(const Ref<Label>& label) { SetSpriteAsset(label).Forget(); }

    void OnController() { Show(controllerText); }
    void OffController() { Show(defaultText); }
    static Task<> SetSpriteAsset(Ref<Label> label);

private:
    void Show(const std::string& text) {
        if (label_) label_->text = text;
    }

    std::string defaultText, controllerText;
    Ref<Label> label_;
};

}
