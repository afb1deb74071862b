/*
 * Runs the menu's state: which page is current, whether the game is paused, and which buttons
 * count as pressed, held or repeated. Open and Close both go through SetCurrent, and a null page
 * is what marks the menu as closed. In each frame OnFrame first refreshes the input state and then
 * lets the current group react to it, so a group sees this frame's buttons.
 */
#include "game/devtools/debug_menu/Menu.h"

#include "engine/input/Input.h"
#include "engine/ui/TextInput.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/input/ControllerData.h"

namespace solvane::debug_menu {

// The priority of the menu's key bindings, higher than that of all the game's own bindings.
static constexpr int priority = 1000;

Menu::Menu() : root_(std::make_shared<Group>("Root")) {}

void Menu::OnRemove() {
    // Without this check, a menu that is already closed would still set the time scale to 1 and
    // raise the close event.
    if (IsOpen()) Close();
}

void Menu::OnFrame() {
    UpdateInput();
    // Keep the group alive, as its Update may replace it.
    if (const auto group = current_) group->Update(*this);
}

// Climbs to the topmost ancestor and compares it with the root. The root itself therefore counts
// as part of the menu.
bool Menu::HasItem(const Item& item) const {
    const Item* above = &item;
    while (above->parent())
        above = above->parent();
    return above == root_.get();
}

void Menu::SetCurrent(std::shared_ptr<Group> group) {
    if (group == current_ || (group && !HasItem(*group))) return;
    // Replaces the page before either group is told, so that both callbacks already see the new
    // value of `current_`.
    const auto before = std::exchange(current_, std::move(group));
    if (before) before->OnSetCurrent(false);
    if (const auto now = current_) now->OnSetCurrent(true);
    OnChangeCurrent();
}

void Menu::Open() {
    if (IsOpen()) return;
    SetCurrent(root_);
    Time::SetScale(0);
    TakeKeys();
    open_event_.Raise();
}

void Menu::Close() {
    SetCurrent(nullptr);
    Time::SetScale(1);
    ReturnKeys();
    // Raised last, when time runs again and the keys are returned.
    close_event_.Raise();
}

Menu& Menu::AddOpenEventListener(Callback<> listener) {
    open_event_.Add(std::move(listener));
    return *this;
}

Menu& Menu::AddCloseEventListener(Callback<> listener) {
    close_event_.Add(std::move(listener));
    return *this;
}

// Drops the listeners only. The page, the pause and the keys stay as they are.
void Menu::Reset() {
    close_event_.Clear();
    open_event_.Clear();
}

void Menu::TakeKeys() {
    keys_ = ControllerData::New(KeyGuideType::None, "DebugMenu", priority);
    keys_->SetFinished();
    if (const auto back = AndroidBackKeyManager::instance()) back->AddEvent({this, &Menu::Close});
}

void Menu::ReturnKeys() {
    // `keys_` is null unless TakeKeys has run, so a repeated call does nothing.
    if (!keys_) return;
    if (const auto input = SolvaneActionsAssessor::instance()) input->RemoveControllerData(keys_);
    if (const auto back = AndroidBackKeyManager::instance()) back->RemoveEvent(this);
    keys_ = nullptr;
}

void Menu::UpdateInput() {
    if (!IsOpen()) return;
    // While the player types into a text field, keys must not control the menu.
    const Input active = TextInput::Focused() || !input_func ? Input::None : input_func();
    // Needs the buttons of the previous frame, so it must come before `input_press_` is
    // overwritten.
    input_down_ = active & ~input_press_;
    input_press_ = active;
    input_repeat_ = Input::None;
    for (size_t i = 0; i < input_repeat_time_counter_.size(); ++i) {
        const Input button = Input(1 << i);
        float& held = input_repeat_time_counter_[i];
        if (!Has(active, button)) {
            held = 0;
            // Makes the next hold of this button wait for the longer first delay again.
            input_repeat_delay_ = input_repeat_delay_ & ~button;
            continue;
        }
        // Unscaled, because Open sets the time scale to 0 and scaled time would stand still.
        held += Time::UnscaledDelta();
        // With the default times, a held button repeats after about 0.3 seconds, then about every
        // 0.1 seconds.
        if (held < (Has(input_repeat_delay_, button) ? input_repeat_time : input_repeat_delay_time)) continue;
        held = 0;
        input_repeat_ = input_repeat_ | button;
        input_repeat_delay_ = input_repeat_delay_ | button;
    }
}

Input Menu::DefaultInputFunc() {
    static constexpr std::tuple<const char*, const char*, Input> keys[] = {
        {"<Keyboard>/enter", "<Keyboard>/enter", Input::Decide},
        {"<Keyboard>/backspace", "<Keyboard>/backspace", Input::Cancel},
        {"<Keyboard>/a", "<Keyboard>/leftArrow", Input::Left},
        {"<Keyboard>/d", "<Keyboard>/rightArrow", Input::Right},
        {"<Keyboard>/w", "<Keyboard>/upArrow", Input::Up},
        {"<Keyboard>/s", "<Keyboard>/downArrow", Input::Down}};
    const auto is_active = [](const char* key) {
        return engine::Input::IsPressed(key) || engine::Input::WasPressed(key);
    };
    // The order of the table decides between held keys: with A and W down, the result is Left.
    for (const auto& [key, other, button] : keys)
        if (is_active(key) || is_active(other)) return button;
    return Input::None;
}

}
