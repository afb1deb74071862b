#pragma once

#include "game/ui/CustomButton.h"

namespace solvane {

class ControllerData;

// What an exchange leaves of the item that it costs; below 0 it can't be paid.
struct PurchasedChange {
    int afterRequiredNum = 0;
};

// The buttons around a quantity: one less or more, the least and the most. Held down, they repeat.
class CountChangeButtons final : public Behaviour {
public:
    Ref<CustomButton> _maxButton, _minButton, _addButton, _subButton;
    // In a shop, the outer buttons go in steps of this.
    int _calc_stack_count = 10;
    float _press_interval = 0.3f;

    // With an extra maximum the value goes no higher, whatever the maximum button promises.
    void Initialize(int value, int minimum, int maximum, std::optional<int> extraMaximum = {});
    void SetMinMax(int minimum, int maximum, std::optional<int> extraMaximum = {});
    void SetValue(int value) { ChangeValue(value); }
    int GetValue() const { return _currentValue; }
    void SetOnChangeValue(Callback<int> changed) { _onChangeValueAction = std::move(changed); }
    // Ties the buttons to a shop's exchange; the shop keeps it up to date when the value changes.
    void SetPurchasedChange(std::shared_ptr<const PurchasedChange> change) {
        _purchased_change = std::move(change);
    }
    void Add() { ChangeValue(_currentValue + 1); }
    void Sub() { ChangeValue(_currentValue - 1); }
    void AddCalcStackCount();
    void SubCalcStackCount();
    void SetCurrentValueMinMaxButtonInteractable();
    void SetButtonsEnabled(bool enabled);
    // Of all four, or of those that go up or down.
    void SetButtonsColor(Color color, bool all = true, bool add = true);
    void SetButtonsInteractable(bool interactable, bool all = true, bool add = true);
    // Lets the gamepad drive the buttons, through the screen's record or a new one; the caller registers it.
    std::shared_ptr<ControllerData> SetController(std::shared_ptr<ControllerData> data = nullptr);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void ChangeValue(int value);
    std::vector<Ref<CustomButton>> Group(bool all, bool add) const;

    int _maxValue = 0, _minValue = 0, _currentValue = 0, _addMaxValue = 0;
    Callback<int> _onChangeValueAction;
    float _press_time = 0;
    std::vector<Ref<CustomButton>> _buttons;
    std::shared_ptr<const PurchasedChange> _purchased_change;
};

}
