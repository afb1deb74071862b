#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Label.h"

namespace solvane {

// A text that reads otherwise while a gamepad or the keyboard drives its screen: with the pictures of their
// buttons, as <sprite=0>.
class TextControllerSetting {
public:
    TextControllerSetting(std::string defaultText, std::string controllerText, Ref<Label> label);

    void OnController() { Show(controllerText); }
    void OffController() { Show(defaultText); }

private:
    void Show(const std::string& text) {
        if (label_) label_->text = text;
    }

    std::string defaultText, controllerText;
    Ref<Label> label_;
};

}
