#pragma once

#include "game/ui/CustomButton.h"

namespace engine {
class TextInput;
}

namespace solvane {

// A switch with two buttons, `on_Button` and `off_Button`. Only one of the buttons is visible at a time.
class ControllerEnableButtonBase final : public Behaviour, public ControllerBase {
public:
    Ref<CustomButton> on_Button, off_Button;
    Ref<SceneObject> cursorParent;

    SceneObject* cursor() const override { return cursorParent.Get(); }
    void SelectController() override;
};

// Lets the player select the text field `InputField` with gamepad or keyboard. SelectController begins the
// typing.
class Controller final : public Behaviour, public ControllerBase {
public:
    Ref<TextInput> InputField;
    Ref<SceneObject> ParentCursor;

    SceneObject* cursor() const override { return ParentCursor.Get(); }
    void SelectController() override;
};

// A cell that holds several buttons.
struct ControllerListCellBase {
    virtual std::vector<Ref<CustomButton>> buttons() const = 0;
    virtual void Select(int index) {}
    virtual void ClearCursor() {}
    virtual bool CanMove(int index) const;
};

}
