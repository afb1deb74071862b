#pragma once

#include "game/field/events/ArenaShareMenuEvent.h"
#include "game/menus/arena/ArenaTicketInfoView.h"

namespace solvane {

class ArenaTicketListCellView;
class TimeLimitInfo;

// The page with an arena ticket that another player's character shares in the field. The player can accept
// the ticket here, and send that other player a friend request.
class ArenaFieldShareMenuCtrl final : public ArenaFieldShareMenu {
public:
    Ref<ArenaTicketListCellView> _ticket;
    Ref<ArenaTicketInfoView> _arenaTicketInfoView;
    Ref<ArenaTicketInfoViewButton> _arenaTicketInfoViewButton;
    Ref<FriendUserInfoCell> _friendUserInfoCell;
    // Shows the time until the player can get new arena tickets from characters in the field.
    Ref<TimeLimitInfo> _timeLimitInfo;

    Task<> StartState(ClientAPI::FriendTicketInfo in_ticket) override;

protected:
    void OnCreate() override;
    void SetupController(ControllerData& data) override;

private:
    Task<> Receive();

    ArenaTicketParameter _data;
};

}
