#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

class OpeningMessageUI;

// Shows messages in a banner one after the other, such as those about the party's buffs at the start of a
// battle. The field stands still meanwhile.
class OpeningMessageEvent final : public EventBase {
public:
    // Groups of messages, in the order in which they are shown. Each group has the id of the character that
    // its messages are about, or 0.
    using Messages = std::vector<std::pair<int, std::vector<std::string>>>;

    // The action runs when all messages have been shown, or can't be shown.
    void Start(Messages in_messages, Callback<> in_end_action);
    MainStateEvent Proc() override;
    void Exit() override;

private:
    Task<> PlayOpeningMessage(Messages messages);

    Task<> show_task;
    Ref<OpeningMessageUI> opening_message_ui;
    Callback<> end_action;
};

}
