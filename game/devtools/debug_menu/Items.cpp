/*
 * Implements how menu items react to keys and tell their listeners about changes. The current page
 * calls Update on its selected item, which reads or writes the edited value through an accessor,
 * so the value itself lives elsewhere.
 */
#include "game/devtools/debug_menu/Items.h"

#include "game/devtools/debug_menu/Menu.h"

namespace solvane::debug_menu {

void Func::OnDecide() {
    // Each constructor sets only one of these callbacks, so an empty Callback must tolerate being
    // called.
    action_();
    action_int(index_);
}

void Func::Update(Menu& menu) {
    if (Has(menu.input_down(), Input::Decide)) OnDecide();
}

Bool::Bool(std::string name, BoolAccessor accessor)
    : Item(std::move(name)), accessor_(std::move(accessor)), last_(flag()) {}

void Bool::SetFlag(bool flag) {
    accessor_.SetValue(flag);
    UpdateFlag();
}

void Bool::UpdateFlag() {
    // Read back through the accessor, since the setter may not have stored exactly what it was
    // given.
    last_ = flag();
    update_flag_.Raise();
}

void Bool::OnFlip() {
    SetFlag(!flag());
    flip_flag_.Raise();
}

void Bool::Update(Menu& menu) {
    if (Has(menu.input_down() | menu.input_repeat(), Input::Decide))
        OnFlip();
    else if (last_ != flag())
        UpdateFlag();
}

Bool& Bool::AddUpdateFlagEventListener(Callback<> listener) {
    update_flag_.Add(std::move(listener));
    return *this;
}

Bool& Bool::AddFlipEventListener(Callback<> listener) {
    flip_flag_.Add(std::move(listener));
    return *this;
}

template <class T> Number<T>::Number(std::string name, VariableAccessor<T> accessor, T min, T max, T step)
    : Item(std::move(name)), min(min), max(max), step(step), accessor_(std::move(accessor)) {}

// Adds in a wider type, as the sum may overflow T.
template <class T> void Number<T>::Change(T by) {
    using Wide = std::conditional_t<std::integral<T>, int64_t, T>;
    SetNumber(T(std::clamp(Wide(number()) + Wide(by), Wide(min), Wide(max))));
}

template <class T> void Number<T>::SetNumber(T number) {
    number = std::clamp(number, min, max);
    // Compared after clamping, so stepping up at the maximum raises nothing.
    if (number == this->number()) return;
    accessor_.SetValue(number);
    update_number_.Raise();
}

template <class T> void Number<T>::Update(Menu& menu) {
    const Input active = menu.input_down() | menu.input_repeat();
    if (Has(active, Input::Left))
        OnSub();
    else if (Has(active, Input::Right))
        OnAdd();
    // Only a new press counts here, while holding Left or Right keeps stepping.
    if (Has(menu.input_down(), Input::Decide)) OnDecide();
}

template <class T> Number<T>& Number<T>::AddUpdateNumberEventListener(Callback<> listener) {
    update_number_.Add(std::move(listener));
    return *this;
}

template <class T> Number<T>& Number<T>::AddDecideNumberEventListener(Callback<> listener) {
    decide_number_.Add(std::move(listener));
    return *this;
}

// The templates are defined in this file, so a Number of another type needs its own line here to
// link.
template class Number<int>;
template class Number<float>;

}
