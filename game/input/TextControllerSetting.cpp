#include "game/input/TextControllerSetting.h"

#include "game/ui/KeyGuide.h"
#include "game/ui/LocalizationTextComponent.h"

namespace solvane {

TextControllerSetting::TextControllerSetting(std::string defaultText, std::string controllerText,
                                             Ref<Label> label)
    : defaultText(std::move(defaultText)), controllerText(std::move(controllerText)),
      label_(std::move(label)) {
    if (!label_) return;
    KeyGuideController::ShowButtonsIn(*label_);
    // Stop the LocalizationTextComponent from replacing the text when the label is first shown.
    if (const auto text = label_->object().Get<LocalizationTextComponent>()) text->play_on_start = false;
    OffController();
}

}
