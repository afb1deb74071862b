#include "game/ui/CountChangeButtons.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"

namespace solvane {

// Moves the focus from `buttons` to the page's main button, which the Decide key presses.
static void ReturnToMainButton(const SceneObject& buttons, bool has_changed = true) {
    if (const auto cursor = buttons.GetInParents<PageCursor>()) cursor->ReturnToMainButton(has_changed);
}

void CountChangeButtons::OnCreate() {
    _buttons = {_maxButton, _minButton, _addButton, _subButton};
    _maxButton->AddClickEvent({this, &CountChangeButtons::AddCalcStackCount});
    _minButton->AddClickEvent({this, &CountChangeButtons::SubCalcStackCount});
    _addButton->AddClickEvent({this, &CountChangeButtons::Add});
    _subButton->AddClickEvent({this, &CountChangeButtons::Sub});
    // When the quantity has reached its maximum, move the focus to the page's main button, so that the
    // Decide key confirms the quantity.
    _maxButton->AddClickEvent({this, [this] {
                                   if (_currentValue >= _maxValue) ReturnToMainButton(object());
                               }});
    _addButton->AddClickEvent({this, [this] {
                                   if (_currentValue >= _addMaxValue) ReturnToMainButton(object());
                               }});
}

void CountChangeButtons::Initialize(int value, int minimum, int maximum, std::optional<int> extraMaximum) {
    _currentValue = value;
    SetMinMax(minimum, maximum, extraMaximum);
}

void CountChangeButtons::SetMinMax(int minimum, int maximum, std::optional<int> extraMaximum) {
    _maxValue = maximum;
    _minValue = minimum;
    _addMaxValue = extraMaximum.value_or(maximum);
    ChangeValue(_currentValue);
}

void CountChangeButtons::ChangeValue(int value) {
    _currentValue = value < _minValue ? _minValue : std::min(value, _addMaxValue);
    SetCurrentValueMinMaxButtonInteractable();
    _press_time = 0;
    _onChangeValueAction(_currentValue);
}

void CountChangeButtons::AddCalcStackCount() {
    ChangeValue(_purchased_change ? _currentValue + _calc_stack_count : _maxValue);
}

void CountChangeButtons::SubCalcStackCount() {
    ChangeValue(_purchased_change ? _currentValue - _calc_stack_count : _minValue);
}

void CountChangeButtons::SetCurrentValueMinMaxButtonInteractable() {
    bool allowed = !_purchased_change || _purchased_change->afterRequiredNum >= 0;
    _maxButton->interactable = allowed && _currentValue < _maxValue;
    _addButton->interactable = allowed && _currentValue != _addMaxValue;
    _minButton->interactable = _subButton->interactable = _currentValue != _minValue;
}

void CountChangeButtons::OnFrame() {
    auto point = Input::PressedPoint();
    if (!point) _press_time = 0;
    auto hits = point ? HitsAt(*point) : std::vector<Graphic*>();
    if (hits.empty()) return;
    // Check only the topmost control under the pointer, as something may cover the buttons.
    auto held = std::ranges::find(_buttons, hits.front()->object().GetInParents<CustomButton>());
    if (held == _buttons.end() || !(*held)->interactable) return;
    Ref<CustomButton> button = *held;
    // Enable the long tap, so that releasing the button after a long press doesn't count as a click, which
    // would change the count once more.
    button->_longTapTime = _press_interval;
    button->SetLongTapEnabled(true);
    _press_time += Time::Delta();
    if (_press_time < _press_interval) return;
    button->ClickEventController();
}

std::vector<Ref<CustomButton>> CountChangeButtons::Group(bool all, bool add) const {
    if (all) return _buttons;
    return add ? std::vector{_maxButton, _addButton} : std::vector{_minButton, _subButton};
}

void CountChangeButtons::SetButtonsEnabled(bool enabled) {
    for (auto& button : _buttons)
        button->SetEnabled(enabled);
}

void CountChangeButtons::SetButtonsColor(Color color, bool all, bool add) {
    for (auto& button : Group(all, add))
        button->object().GetRequired<Image>().color = color;
}

void CountChangeButtons::SetButtonsInteractable(bool interactable, bool all, bool add) {
    for (auto& button : Group(all, add))
        button->interactable = interactable;
}

std::shared_ptr<ControllerData> CountChangeButtons::SetController(std::shared_ptr<ControllerData> data) {
    using Type = ControllerData::UICommonType;
    if (!data) data = ControllerData::New(KeyGuideType::Profile_CharacterChange);
    for (const auto& [type, button] : {std::pair(Type::MoveRight, _addButton),
                                       {Type::MoveLeft, _subButton},
                                       {Type::ChangeTabRight, _maxButton},
                                       {Type::ChangeTabLeft, _minButton}})
        data->SetUICommonAction(type,
                                {this,
                                 [this, button] {
                                     const int before = _currentValue;
                                     button->ClickEventController();
                                     // Move the focus to the page's main button, so that the Decide key
                                     // confirms the quantity instead of changing it again.
                                     ReturnToMainButton(object(), _currentValue != before);
                                 }},
                                &button->object());
    return data;
}

}
