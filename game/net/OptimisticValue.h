#pragma once

#include "engine/async/Task.h"

namespace solvane {

// A value that the player edits and the server stores. A new value is shown at once. If the server refuses
// the value or can't be reached, the old value is shown again. The new value is sent even if the player
// leaves the menu meanwhile.
//
//     comment_ = {[] { return Profile().comment; }, &SendComment,
//                 Callback<const std::string&>(this, &ProfileMenuScene::ShowComment)};
//     …
//     comment_.Set(typed);
template <class T> class OptimisticValue final {
public:
    OptimisticValue() = default;
    // `read` returns the value in the player's data. `send` sends a new value to the server. When `send`
    // ends, the player's data must be up to date.
    OptimisticValue(std::function<T()> read, std::function<Task<>(T)> send, Callback<const T&> show)
        : state_(std::make_shared<State>(State{std::move(read), std::move(send), std::move(show)})) {
        state_->wanted = state_->read();
    }

    const T& Value() const { return state_->wanted; }
    void Set(T value) {
        state_->wanted = std::move(value);
        state_->show(state_->wanted);
        if (!std::exchange(state_->isSending, true)) Send(state_).Forget();
    }

private:
    struct State {
        std::function<T()> read;
        std::function<Task<>(T)> send;
        Callback<const T&> show;
        T wanted{};
        bool isSending = false;
    };

    static Task<> Send(std::shared_ptr<State> state) {
        while (state->wanted != state->read()) {
            const T sent = state->wanted;
            co_await state->send(sent);
            // If the player has changed the value again while it was being sent, send the new value, too.
            if (state->wanted != sent) continue;
            state->wanted = state->read();
            if (state->wanted != sent) state->show(state->wanted);
        }
        state->isSending = false;
    }

    std::shared_ptr<State> state_;
};

}
