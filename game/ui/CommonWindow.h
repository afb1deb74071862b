#pragma once

#include "engine/ui/Label.h"
#include "game/input/ControllerData.h"
#include "game/ui/WindowBase.h"

namespace solvane {

// The contents of the standard pop-up: "CANCEL" and "OK", unless told otherwise.
struct CommonWindowInitData : WindowInitDataBase {
    CommonWindowInitData();
    // With two texts of that table.
    CommonWindowInitData(const std::string& table, std::string title_key, std::string body_key);

    std::string _titleTableName, _titleKey, _titleText;
    std::string _bodyTableName, _bodyKey, _bodyText;
    // False where a player has written the title or the text: text marks are then shown as they stand.
    bool _readsMarks = true;
    WindowButtonParameter _button1Parameter, _button2Parameter, _button3Parameter, _backButtonParameter;
    // The middle of the body's area, or the middle of its lines.
    static constexpr int Center = 514, MiddleLine = 4098;
    int _bodyTextAlignment = Center;
    // Called with the number of the pressed button, from 0, when the pop-up has closed.
    Callback<int> _selectButtonEvent;
    bool _backgroundButtonEventEnabled = true;
    bool _isSetAndroidBackKeyEvent = true;
    // Whoever goes on pressing when it opens agrees to nothing.
    bool _costsMoney = false;
    // Which input presses which button.
    ControllerData::UICommonType _controller_button1 = ControllerData::UICommonType::Cancel;
    ControllerData::UICommonType _controller_button2 = ControllerData::UICommonType::Decide;
    ControllerData::UICommonType _controller_button3 = ControllerData::UICommonType::Decide;
    KeyGuideType _key_guide_type = KeyGuideType::None;
    int _controller_priority = 0;
    // Above everything else.
    bool _override_sorting_order = false;
    // One of those that all scenes share, which lie over them.
    bool _is_shared = false;
};

// The standard pop-up: a title, a text and up to three buttons. The background and the back key count as the
// first. `UIManager::Ask` shows one that all share.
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
    // Where a window with more than buttons binds what else drives it.
    virtual void SetupController(ControllerData& data) {}
    void FinishOpen() override;
    void FinishClose() override;
    void OnRemove() override;
    // Closes with that button's answer.
    virtual void Press(int button);

private:
    void HoldPlayer(bool held);
    void OnBackKey() override;
    bool LiesOnTop() const override { return _initData._is_shared; }

    CommonWindowInitData _initData;
    int _selectButton = 0;
    // The main colour is on the second button, or on the first where Decide doesn't press the second.
    bool _isFirstMain = false;
    bool _holdsPlayer = false;
};

}
