#pragma once

#include "game/core/MenuPage.h"
#include "game/field/events/TaskEvent.h"

namespace solvane {

// The menu in which the player can take an arena ticket that a character in the field offers.
class ArenaFieldShareMenu : public MenuPage {
public:
    static constexpr const char* address = "ArenaFieldShareMenuCtrl";
    // Shows the menu, and ends when the player has left it.
    virtual Task<> StartState(ClientAPI::FriendTicketInfo in_ticket) = 0;
};

struct ArenaShareMenuEventData : EventData {
    using EventData::EventData;
    ClientAPI::FriendTicketInfo friend_ticket_info;
    // The parent of the menu's object.
    Ref<SceneObject> ui_parent;
};

// Opens the ArenaFieldShareMenu when the player addresses a character who offers an arena ticket. The event's
// data is an `ArenaShareMenuEventData`.
class ArenaShareMenuEvent final : public TaskEvent {
    Task<MainStateEvent> Run() override;
};

}
