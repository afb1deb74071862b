/*
 * Passes a selection on to the first active button or to the text field, and checks moves between
 * a cell's buttons.
 */
#include "game/input/ControllerElements.h"

#include "engine/ui/TextInput.h"

namespace solvane {

void ControllerEnableButtonBase::SelectController() {
    // If neither button is active, nothing gets selected.
    for (auto& button : {on_Button, off_Button})
        if (button && button->object().IsActive()) return button->SelectController();
}

void Controller::SelectController() {
    if (!InputField) return;
    InputField->interactable = true;
    InputField->OnSubmit();
}

bool ControllerListCellBase::CanMove(int index) const {
    auto all = buttons();
    return index >= 0 && index < int(all.size()) && all[size_t(index)]->object().IsActive();
}

}
