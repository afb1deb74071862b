#pragma once

#include "game/devtools/debug_menu/Item.h"

namespace solvane {
class ControllerData;
}

namespace solvane::debug_menu {

// A menu whose pages form a tree, and which is controlled with a few keys. The game pauses while the menu is
// open.
class Menu : public Behaviour {
public:
    Menu();

    // Seconds until a held button repeats for the first time, and between further repeats.
    float input_repeat_delay_time = 0.3f, input_repeat_time = 0.1f;
    // Returns the buttons that are down in this frame.
    std::function<Input()> input_func = &DefaultInputFunc;

    Group& root() const { return *root_; }
    // The page that is shown. Null while the menu is closed.
    const std::shared_ptr<Group>& current() const { return current_; }
    // Opens the page `group`. Ignores groups that aren't below the root. To close the menu, call Close: null
    // would only hide the page, and the game would stay paused.
    void SetCurrent(std::shared_ptr<Group> group);

    void Open();
    void Close();
    bool IsOpen() const { return current_ != nullptr; }
    Menu& AddOpenEventListener(Callback<> listener);
    Menu& AddCloseEventListener(Callback<> listener);
    void Reset();

    // `input_down` has the buttons that were pressed in this frame, `input_press` all that are held, and
    // `input_repeat` those held ones that count as pressed again in this frame.
    Input input_down() const { return input_down_; }
    Input input_press() const { return input_press_; }
    Input input_repeat() const { return input_repeat_; }

    // Reads Enter, Backspace, and W, A, S, D or the arrow keys. Returns only one button, even if several keys
    // are held.
    static Input DefaultInputFunc();

protected:
    void OnFrame() override;
    void OnRemove() override;
    virtual void OnChangeCurrent() {}

private:
    void UpdateInput();
    bool HasItem(const Item& item) const;
    // TakeKeys blocks the game's own key bindings while the menu is open; ReturnKeys restores them.
    void TakeKeys();
    void ReturnKeys();

    const std::shared_ptr<Group> root_;
    std::shared_ptr<Group> current_;
    Input input_down_ = Input::None, input_press_ = Input::None, input_repeat_ = Input::None;
    // The held buttons that have already repeated once. Their next repeats follow faster.
    Input input_repeat_delay_ = Input::None;
    std::array<float, size_t(Input::BitSize)> input_repeat_time_counter_ = {};
    Event<> close_event_, open_event_;
    std::shared_ptr<ControllerData> keys_;
};

}
