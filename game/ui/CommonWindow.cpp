#include "game/ui/CommonWindow.h"

#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/ui/WebViewPopup.h"

namespace solvane {

CommonWindowInitData::CommonWindowInitData() {
    _button1Parameter._tableName = _button2Parameter._tableName = "Menu";
    _button1Parameter._key = "CANCEL";
    _button1Parameter._cueName = _backButtonParameter._cueName = "se_sys_menu_close";
    _button2Parameter._key = "OK";
    _button3Parameter._enable = false;
    // (0, 0) leaves the size of `_backgroundButton` unchanged: the button covers the whole background.
    _backButtonParameter._size = {0, 0};
}

CommonWindowInitData::CommonWindowInitData(const std::string& table, std::string title_key,
                                           std::string body_key)
    : CommonWindowInitData() {
    _titleTableName = _bodyTableName = table;
    _titleKey = std::move(title_key);
    _bodyKey = std::move(body_key);
}

void CommonWindow::OnCreate() {
    const Ref<CustomButton> buttons[] = {_button1, _button2, _button3};
    for (int i = 0; i < 3; ++i)
        if (buttons[i]) buttons[i]->AddClickEvent({this, [this, i] { Press(i); }});
    if (_backgroundButton)
        _backgroundButton->AddClickEvent({this, [this] {
                                              if (_initData._backgroundButtonEventEnabled) ClickToClose();
                                          }});
}

void CommonWindow::Initialize(const CommonWindowInitData& data) {
    _initData = data;
    _titleLabel->text = TextOrEntry(data._titleText, data._titleTableName, data._titleKey);
    _titleLabel->markup = data._parsesMarkup;
    if (_bodyLabel) {
        _bodyLabel->markup = data._parsesMarkup;
        _bodyLabel->text = TextOrEntry(data._bodyText, data._bodyTableName, data._bodyKey);
        // The lower bits hold the horizontal alignment, the higher ones the vertical alignment.
        int place = data._bodyTextAlignment;
        _bodyLabel->horizontal = place & 1 ? Align::Start : place & 4 ? Align::End : Align::Middle;
        _bodyLabel->vertical = place & 256 ? Align::Start : place & 1024 ? Align::End : Align::Middle;
    }
    InitializeButton(_button1, data._button1Parameter);
    InitializeButton(_button2, data._button2Parameter);
    InitializeButton(_button3, data._button3Parameter);
    InitializeButton(_backgroundButton, data._backButtonParameter);
    // The background makes no sound if a tap on it does nothing.
    if (_backgroundButton && !data._backgroundButtonEventEnabled) _backgroundButton->cueName.clear();
    const bool is_only = !data._button2Parameter._enable && !data._button3Parameter._enable;
    const bool is_first = data._button1Parameter._enable &&
                          (is_only || data._controller_button2 != ControllerData::UICommonType::Decide);
    if (std::exchange(_isFirstMain, is_first) != is_first)
        std::swap(_button1->object().GetRequired<Image>().color,
                  _button2->object().GetRequired<Image>().color);
}

void CommonWindow::Open() {
    _selectButton = 0;
    HoldPlayer(true);
    _initData._isSetAndroidBackKeyEvent ? PopupTransition::Open() : WindowTransition::Open();
}

void CommonWindow::FinishOpen() {
    PopupTransition::FinishOpen();
    if (_initData._ignoresHastyPresses) IgnoreHastyPresses(InputDebounce::Patience::Unlimited);
}

void CommonWindow::Close() {
    PopupTransition::Close();
    if (IsClosing()) HoldPlayer(false);
}

void CommonWindow::OnRemove() {
    HoldPlayer(false);
    PopupTransition::OnRemove();
}

void CommonWindow::HoldPlayer(bool held) {
    if (std::exchange(_holdsPlayer, held) == held) return;
    if (auto ui = UIManager::instance()) ui->player_hold_changed.Raise(held);
}

void CommonWindow::OnController() {
    // SystemUI's pop-ups are shown above tutorials and tips, so these pop-ups need a higher input priority.
    constexpr int on_top = 10;
    // A small and a large pop-up may be open at the same time. The object's name in the key keeps the
    // controller data of one from replacing that of the other.
    _controllerData = ControllerData::New(_initData._key_guide_type,
                                          fmt::format("{} {}", COMMON_CONTROLLER_KEY_NAME, object().name),
                                          LiesOnTop() ? on_top : _initData._controller_priority);
    auto bind = [&](const Ref<CustomButton>& button, const WindowButtonParameter& parameter, auto type) {
        if (button && parameter._enable) _controllerData->SetUICommonButton(type, button, &button->object());
    };
    bind(_button1, _initData._button1Parameter, _initData._controller_button1);
    bind(_button2, _initData._button2Parameter, _initData._controller_button2);
    // If no button is bound to Decide, let Decide press the first button, in addition to that button's own
    // input.
    const auto decides = [](const WindowButtonParameter& parameter, auto type) {
        return parameter._enable && type == ControllerData::UICommonType::Decide;
    };
    if (_initData._button1Parameter._enable &&
        !decides(_initData._button1Parameter, _initData._controller_button1) &&
        !decides(_initData._button2Parameter, _initData._controller_button2) &&
        !decides(_initData._button3Parameter, _initData._controller_button3))
        _controllerData->SetUICommonButton(ControllerData::UICommonType::Decide, _button1);
    // By default the second and the third button have the same input. If both are shown, the third gets
    // another one.
    bool taken =
        _initData._button2Parameter._enable && _initData._controller_button2 == _initData._controller_button3;
    bind(_button3, _initData._button3Parameter,
         taken ? ControllerData::UICommonType::West : _initData._controller_button3);
    if (auto page = object().GetInChildren<WebView>(true)) _controllerData->SetScrollArea(page->ScrollArea());
    SetupController(*_controllerData);
    _controllerData->SetFinished();
}

void CommonWindow::Press(int button) {
    // Ignore all presses after the first answer. Also ignore presses while the window opens, as the player
    // may have meant them for the screen below.
    if (IsOpening() || IsClosing()) return;
    _selectButton = button;
    Close();
}

void CommonWindow::OnBackKey() {
    SoundManager::instance()->PlayStreamCRI(_initData._backButtonParameter._cueName,
                                            _initData._backButtonParameter._cueSheetAddress, false);
    Close();
}

void CommonWindow::FinishClose() {
    if (_initData._override_sorting_order) UIManager::instance()->ResetPopupCanvasSortingOrder();
    Answer(Choice(_selectButton));
    PopupTransition::FinishClose();
    // Run the callback last, and clear the member first: the callback may open this pop-up again.
    Callback<int> answer = std::exchange(_initData._selectButtonEvent, {});
    answer(_selectButton);
}

}
