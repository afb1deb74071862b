#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

class OpeningMessageUI;

// Says at a battle's start what speaks for the player's side, one character after the other. The world waits.
class OpeningMessageEvent final : public EventBase {
public:
    // Texts by the characters whom they concern, in this order.
    using Messages = std::vector<std::pair<int, std::vector<std::string>>>;

    // The action runs when all is said, or can't be.
    void Start(Messages in_messages, Callback<> in_end_action);
    MainStateEvent Proc() override;
    void Exit() override;

private:
    Task<> PlayOpeningMessage(Messages messages);

    Task<> shown;
    Ref<OpeningMessageUI> opening_message_ui;
    Callback<> end_action;
};

}
