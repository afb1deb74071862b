#pragma once

#include "game/field/events/ArenaShareMenuEvent.h"
#include "game/menus/arena/ArenaTicketInfoView.h"

namespace solvane {

class ArenaTicketListCellView;
class TimeLimitInfo;

// The ticket that somebody in the field shares: the player can take it over, and befriend its sharer.
class ArenaFieldShareMenuCtrl final : public ArenaFieldShareMenu {
public:
    Ref<ArenaTicketListCellView> _ticket;
    Ref<ArenaTicketInfoView> _arenaTicketInfoView;
    Ref<ArenaTicketInfoViewButton> _arenaTicketInfoViewButton;
    Ref<FriendUserInfoCell> _friendUserInfoCell;
    // Until others are shared.
    Ref<TimeLimitInfo> _timeLimitInfo;

    Task<> StartState(ClientAPI::FriendTicketInfo in_ticket) override;

protected:
    void OnCreate() override;
    void OnVisited() override;
    void SetupController(ControllerData& data) override;

private:
    Task<> Receive();

    ArenaTicketParameter _data;
};

}
