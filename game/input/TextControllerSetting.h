#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Label.h"

namespace solvane {

// Gives a label another text while a gamepad or the keyboard drives its screen. That text can contain
// pictures of buttons, such as <sprite=0>.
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
