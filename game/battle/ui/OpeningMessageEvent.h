#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// Says at a battle's start what speaks for the player's side, one character after the other.
class OpeningMessageEvent final : public EventBase {
public:
    // Texts by the characters whom they concern, in this order.
    using Messages = std::vector<std::pair<int, std::vector<std::string>>>;

    Task<> Start(Messages in_messages, Callback<> in_end_action);
    MainStateEvent Proc() override;
    void Exit() override;

private:
    bool is_end = false;
    Callback<> end_action;
};

}
