#include "game/input/TextControllerSetting.h"

#include "game/ui/KeyGuide.h"

namespace solvane {

TextControllerSetting::TextControllerSetting(std::string defaultText, std::string controllerText,
                                             Ref<Label> label)
    : defaultText(std::move(defaultText)), controllerText(std::move(controllerText)),
      label_(std::move(label)) {
    if (label_) KeyGuideController::ShowButtonsIn(*label_);
}

}
