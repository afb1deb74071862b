#pragma once

#include "game/core/MenuPage.h"
#include "game/field/events/TaskEvent.h"

namespace solvane {

// Shows an arena ticket that somebody in the field shares, for the player to take.
class ArenaFieldShareMenu : public MenuPage {
public:
    static constexpr const char* address = "ArenaFieldShareMenuCtrl";
    // Done when he has left it.
    virtual Task<> StartState(ClientAPI::FriendTicketInfo in_ticket) = 0;
};

struct ArenaShareMenuEventData : EventData {
    using EventData::EventData;
    ClientAPI::FriendTicketInfo friend_ticket_info;
    // Where the menu stands.
    Ref<SceneObject> ui_parent;
};

// The player has turned to somebody who shares a ticket. Its data is of the kind above.
class ArenaShareMenuEvent final : public TaskEvent {
    Task<MainStateEvent> Run() override;
};

}
