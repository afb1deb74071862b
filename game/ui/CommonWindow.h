#pragma once

#include "engine/ui/Label.h"
#include "game/input/ControllerData.h"
#include "game/ui/WindowBase.h"

namespace solvane {

// The contents of the standard pop-up. By default its buttons are "CANCEL" and "OK".
struct CommonWindowInitData : WindowInitDataBase {
    CommonWindowInitData();
    // Takes the title and the body from the string table `table`.
    CommonWindowInitData(const std::string& table, std::string title_key, std::string body_key);

    std::string _titleTableName, _titleKey, _titleText;
    std::string _bodyTableName, _bodyKey, _bodyText;
    // False if the title or the text was written by a player. Markup is then shown as plain text.
    bool _parsesMarkup = true;
    WindowButtonParameter _button1Parameter, _button2Parameter, _button3Parameter, _backButtonParameter;
    // Values for `_bodyTextAlignment`. Both centre the text, because neither has a bit for left (1), right
    // (4), top (256) or bottom (1024).
    static constexpr int Center = 514, MiddleLine = 4098;
    int _bodyTextAlignment = Center;
    // Called when the pop-up has closed, with the index of the pressed button.
    Callback<int> _selectButtonEvent;
    bool _backgroundButtonEventEnabled = true;
    bool _isSetAndroidBackKeyEvent = true;
    // Ignores presses until the player has pressed nothing for a moment. For questions about money or about
    // leaving for the title, and for messages that may appear during a fight: a hasty press must not answer
    // them unread.
    bool _ignoresHastyPresses = false;
    // The inputs that press the three buttons.
    ControllerData::UICommonType _controller_button1 = ControllerData::UICommonType::Cancel;
    ControllerData::UICommonType _controller_button2 = ControllerData::UICommonType::Decide;
    ControllerData::UICommonType _controller_button3 = ControllerData::UICommonType::Decide;
    KeyGuideType _key_guide_type = KeyGuideType::None;
    int _controller_priority = 0;
    // Shows the pop-up above everything else.
    bool _override_sorting_order = false;
    // Set by SystemUI for its pop-ups, which all scenes share and which lie above the scenes.
    bool _is_shared = false;
};

// The standard pop-up: a title, a text and up to three buttons. A tap on the background and the back key
// count as the first button. `UIManager::Ask` shows a pop-up that all scenes share.
class CommonWindow : public WindowBase<CommonWindowInitData, PopupTransition> {
public:
    enum class WindowType : uint8_t { Small, Middle, Large };
    static constexpr const char* COMMON_CONTROLLER_KEY_NAME = "CommonWindow";

    Ref<CustomButton> _backgroundButton;
    Ref<Label> _titleLabel, _bodyLabel;
    Ref<CustomButton> _button1, _button2, _button3;

    void Initialize(const CommonWindowInitData& data) override;
    void Open() override;
    void Close() override;
    Ref<CustomButton> GetButton1() const { return _button1; }
    Ref<CustomButton> GetButton2() const { return _button2; }
    Ref<CustomButton> GetButton3() const { return _button3; }

protected:
    void OnCreate() override;
    void OnController() override;
    // Override this in windows that have other controls besides the three buttons, to bind inputs to them.
    virtual void SetupController(ControllerData& data) {}
    void FinishOpen() override;
    void FinishClose() override;
    void OnRemove() override;
    // Closes the pop-up with this button as the answer.
    virtual void Press(int button);

private:
    void HoldPlayer(bool held);
    void OnBackKey() override;
    bool LiesOnTop() const override { return _initData._is_shared; }

    CommonWindowInitData _initData;
    int _selectButton = 0;
    // Whether the first button has the colour of a main button. If false, the second button has that colour.
    bool _isFirstMain = false;
    bool _holdsPlayer = false;
};

}
