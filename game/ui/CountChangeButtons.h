#pragma once

#include "game/ui/CustomButton.h"

namespace solvane {

class ControllerData;

// How many the player would have left of the item that an exchange costs. Below 0, the player can't pay.
struct PurchasedChange {
    int afterRequiredNum = 0;
};

// The buttons that change a quantity: by one, or to its minimum or maximum. They repeat while held down.
class CountChangeButtons final : public Behaviour {
public:
    Ref<CustomButton> _maxButton, _minButton, _addButton, _subButton;
    // In a shop, the minimum and maximum buttons change the quantity by this number.
    int _calc_stack_count = 10;
    float _press_interval = 0.3f;

    // `maximum` is the value that the maximum button sets. `extraMaximum` is the highest value allowed; by
    // default both are the same.
    void Initialize(int value, int minimum, int maximum, std::optional<int> extraMaximum = {});
    void SetMinMax(int minimum, int maximum, std::optional<int> extraMaximum = {});
    void SetValue(int value) { ChangeValue(value); }
    int GetValue() const { return _currentValue; }
    void SetOnChangeValue(Callback<int> changed) { _onChangeValueAction = std::move(changed); }
    // Connects the buttons with an exchange in a shop. The shop updates `change` when the value changes.
    void SetPurchasedChange(std::shared_ptr<const PurchasedChange> change) {
        _purchased_change = std::move(change);
    }
    void Add() { ChangeValue(_currentValue + 1); }
    void Sub() { ChangeValue(_currentValue - 1); }
    void AddCalcStackCount();
    void SubCalcStackCount();
    void SetCurrentValueMinMaxButtonInteractable();
    void SetButtonsEnabled(bool enabled);
    // Applies to all four buttons. If `all` is false, applies only to those that raise the value, or with
    // `add` false to those that lower it.
    void SetButtonsColor(Color color, bool all = true, bool add = true);
    void SetButtonsInteractable(bool interactable, bool all = true, bool add = true);
    // Binds inputs of the gamepad to the buttons, in `data` or in a new ControllerData. The caller registers
    // the result.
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
