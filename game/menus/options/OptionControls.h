#pragma once

#include "engine/scene/Template.h"
#include "game/ui/CustomButton.h"
#include "game/ui/WindowBase.h"

namespace solvane {

class SwitchButton final : public Behaviour {
public:
    Ref<Image> _on_image, _off_image;
    Ref<CustomButton> _button;
    // Raised when the player presses the button, not by SetButtonActive.
    Event<bool> changed;

    bool IsOn() const { return _is_button_on; }
    void SetButtonActive(bool on);

protected:
    void OnCreate() override;

private:
    void ButtonClickEvent();
    bool _is_button_on = true;
};

// Shows the chosen option. A press opens the list of all options.
class CustomOptionDropDown final : public CustomButton {
public:
    Ref<Label> caption;
    // The list of options. Active while it is open; a tap on `outside` closes it.
    Ref<SceneObject> list;
    Ref<Button> outside;
    Ref<LayoutGroup> items;
    TemplateOf<Toggle> item;
    Event<int> changed;

    CustomOptionDropDown();
    void SetOptions(std::vector<std::string> options);
    int Value() const { return value_; }
    void SetValue(int value, bool notify = true);
    bool IsExpanded() const { return list->ActiveSelf(); }
    void Show();
    void Hide();

protected:
    void OnCreate() override;
    void OnDisable() override;

private:
    void Choose(int index);
    void ShowValue();
    void SetController();
    // Moves the selection by gamepad or keyboard. The new option applies at once.
    void Step(int by);
    // Closes the list and restores the option that was selected when it opened.
    void Cancel();

    std::vector<std::string> options_;
    std::vector<Ref<Toggle>> _dropdownList;
    int value_ = 0;
    int before_ = 0;
};

// Keys of the texts in a confirmation pop-up.
struct OptionConfirmedPopupInitData : WindowInitDataBase {
    std::string _title_label;
    std::string _description_label;
    std::string _cancel_label;
    std::string _cancel_table = "OptionMenu";
    std::string _ok_label = "OK";
};
struct BrightnessConfirmedPopupInitData : OptionConfirmedPopupInitData {
    BrightnessConfirmedPopupInitData() {
        _title_label = "SAVE_CHANGE";
        _description_label = "SAVE_CHANGE_TEXT";
        _cancel_label = "NO_SAVE_CHANGE";
    }
};
struct AllDownloadConfirmedPopupInitData : OptionConfirmedPopupInitData {
    AllDownloadConfirmedPopupInitData() {
        _title_label = "ALL_DOWNLOAD";
        _description_label = "ALL_DOWNLOAD_POPUP_TEXT";
        _cancel_label = "CANCEL";
        _cancel_table = "Menu";
    }
};

// Asks whether to save the brightness, or whether to download all data.
class OptionConfirmedPopup final : public WindowBase<OptionConfirmedPopupInitData, PopupTransition> {
public:
    Ref<CustomButton> _background_button, _cancel_button, _ok_button;
    Ref<Label> _title_label, _description_label;

    void Initialize(const OptionConfirmedPopupInitData& data) override;

protected:
    void OnCreate() override;
    void OnController() override;
};

}
