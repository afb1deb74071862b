#pragma once

#include "game/ui/CustomButton.h"

namespace solvane {

class ControllerData;

// The number of items that the player would have left after paying for an exchange. Negative if the player
// can't pay.
struct PurchasedChange {
    int afterRequiredNum = 0;
};

// The buttons that change a quantity: by one, or to its minimum or maximum. They repeat while held down.
class CountChangeButtons final : public Behaviour {
public:
    Ref<CustomButton> _maxButton, _minButton, _addButton, _subButton;
    // In a shop, the minimum and maximum buttons don't jump to the limits, but change the quantity by this
    // number.
    int _calc_stack_count = 10;
    float _press_interval = 0.3f;

    // `maximum` is the value that the maximum button sets. `extraMaximum` is the highest value allowed; by
    // default both are the same.
    void Initialize(int value, int minimum, int maximum, std::optional<int> extraMaximum = {});
    void SetMinMax(int minimum, int maximum, std::optional<int> extraMaximum = {});
    void SetValue(int value) { ChangeValue(value); }
    int GetValue() const { return _currentValue; }
    void SetOnChangeValue(Callback<int> changed) { _onChangeValueAction = std::move(changed); }
    // For shops. The shop updates `change` whenever the quantity changes. If the player can't pay for the
    // quantity, `afterRequiredNum` is negative, and the buttons that raise the quantity are disabled.
    void SetPurchasedChange(std::shared_ptr<const PurchasedChange> change) {
        _purchased_change = std::move(change);
    }
    void Add() { ChangeValue(_currentValue + 1); }
    void Sub() { ChangeValue(_currentValue - 1); }
    void AddCalcStackCount();
    void SubCalcStackCount();
    void SetCurrentValueMinMaxButtonInteractable();
    void SetButtonsEnabled(bool enabled);
    // With `all`, both functions apply to all four buttons. Otherwise they apply only to the two that raise
    // the value (if `add` is true) or to the two that lower it.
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
