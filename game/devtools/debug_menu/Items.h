#pragma once

#include "game/devtools/debug_menu/Item.h"

namespace solvane::debug_menu {

// Reads and writes the value that an item edits.
template <class T> class VariableAccessor {
public:
    VariableAccessor(std::function<T()> get, std::function<void(T)> set)
        : get_(std::move(get)), set_(std::move(set)) {}
    T value() const { return get_(); }
    void SetValue(T value) const { set_(std::move(value)); }

private:
    std::function<T()> get_;
    std::function<void(T)> set_;
};
using BoolAccessor = VariableAccessor<bool>;
using IntAccessor = VariableAccessor<int>;
using FloatAccessor = VariableAccessor<float>;
using InputAccessor = VariableAccessor<std::string>;

class Func final : public Item {
public:
    Func(std::string name, Callback<> action) : Item(std::move(name)), action_(std::move(action)) {}
    Func(std::string name, int index, Callback<int> action)
        : Item(std::move(name)), index_(index), action_int(std::move(action)) {}

    int index() const { return index_; }
    void OnDecide();
    void Update(Menu& menu) override;

private:
    Callback<> action_;
    int index_ = 0;
    Callback<int> action_int;
};

// Switches a value on and off.
class Bool final : public Item {
public:
    Bool(std::string name, BoolAccessor accessor);

    bool flag() const { return accessor_.value(); }
    // Calls the UpdateFlag listeners even if the value stays the same.
    void SetFlag(bool flag);
    void OnFlip();
    void Update(Menu& menu) override;

    // `listener` is called after every change of the value. Changes by other code are noticed only while this
    // item is selected.
    Bool& AddUpdateFlagEventListener(Callback<> listener);
    // `listener` is called only when the developer switches the value in the menu (OnFlip).
    Bool& AddFlipEventListener(Callback<> listener);

private:
    void UpdateFlag();

    const BoolAccessor accessor_;
    // The value when the UpdateFlag listeners were last called.
    bool last_;
    Event<> update_flag_, flip_flag_;
};

// Changes a number in steps, within bounds.
template <class T> class Number final : public Item {
public:
    Number(std::string name, VariableAccessor<T> accessor, T min, T max, T step);

    const T min, max, step;
    T number() const { return accessor_.value(); }
    // Calls the listeners only if the value changes.
    void SetNumber(T number);
    void OnAdd() { Change(step); }
    void OnSub() { Change(-step); }
    void OnDecide() { decide_number_.Raise(); }
    void Update(Menu& menu) override;

    Number& AddUpdateNumberEventListener(Callback<> listener);
    Number& AddDecideNumberEventListener(Callback<> listener);

private:
    void Change(T by);

    const VariableAccessor<T> accessor_;
    Event<> update_number_, decide_number_;
};

class InputText final : public Item {
public:
    InputText(std::string name, InputAccessor accessor)
        : Item(std::move(name)), accessor_(std::move(accessor)) {}

    std::string GetInputValue() const { return accessor_.value(); }
    void SetInputValue(std::string input) { accessor_.SetValue(std::move(input)); }

private:
    const InputAccessor accessor_;
};

// A line of text. At first it shows the item's name.
class MessageText final : public Item {
public:
    using Item::Item;

    void SetMessage(const std::string& message) { action_(message); }
    // The menu's view calls this. `action` displays the texts that are passed to SetMessage.
    void SetMessageAction(Callback<const std::string&> action) { action_ = std::move(action); }

private:
    Callback<const std::string&> action_;
};

}
