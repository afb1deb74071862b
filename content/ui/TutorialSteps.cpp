/*
 * Fills in a tutorial step in which the gap in the mask, the arrow and the awaited press all
 * belong to the same button.
 */
#include "content/ui/TutorialSteps.h"

namespace solvane::parts {

TutorialMaskOrganizer::TutorialStepData PressStep(const Ref<CustomButton>& button, const char* text,
                                                  bool arrow_is_above) {
    TutorialMaskOrganizer::TutorialStepData step;
    step._textKey = text;
    step._isShowUnmask = true;
    step._unmask = Rect::Of(button->object());
    step._controllerButton = button;
    step._arrowEnabled = step._arrowIsButtonFocus = true;
    // An arrow above the button has to point down at it.
    step._arrowIsDown = arrow_is_above;
    return step;
}

}
