#pragma once

#include "game/devtools/debug_menu/Item.h"

namespace solvane {
class ControllerData;
}

namespace solvane::debug_menu {

// A tree of pages that a developer walks with a few keys. The game stands still while it is open.
class Menu : public Behaviour {
public:
    Menu();

    // In seconds: until a held button repeats itself, and from then on.
    float input_repeat_delay_time = 0.3f, input_repeat_time = 0.1f;
    // What is pressed in a frame.
    std::function<Input()> input_func = &DefaultInputFunc;

    Group& root() const { return *root_; }
    // The page that is shown; none while the menu is closed.
    const std::shared_ptr<Group>& current() const { return current_; }
    // Refuses groups that don't stand below the root.
    void SetCurrent(std::shared_ptr<Group> group);

    void Open();
    void Close();
    bool IsOpen() const { return current_ != nullptr; }
    Menu& AddOpenEventListener(Callback<> listener);
    Menu& AddCloseEventListener(Callback<> listener);
    void Reset();

    // New in this frame, held, and what repeats itself while it is held.
    Input input_down() const { return input_down_; }
    Input input_press() const { return input_press_; }
    Input input_repeat() const { return input_repeat_; }

    // One button at a time: Enter, Backspace, and W, A, S, D or the arrows.
    static Input DefaultInputFunc();

protected:
    void OnFrame() override;
    void OnRemove() override;
    virtual void OnChangeCurrent() {}

private:
    void UpdateInput();
    bool HasItem(const Item& item) const;
    // Lets nobody else hear the keys.
    void TakeKeys();
    void ReturnKeys();

    const std::shared_ptr<Group> root_;
    std::shared_ptr<Group> current_;
    Input input_down_ = Input::None, input_press_ = Input::None, input_repeat_ = Input::None;
    // Those that have begun to repeat themselves.
    Input input_repeat_delay_ = Input::None;
    std::array<float, size_t(Input::BitSize)> input_repeat_time_counter_ = {};
    Event<> close_event_, open_event_;
    std::shared_ptr<ControllerData> keys_;
};

}
