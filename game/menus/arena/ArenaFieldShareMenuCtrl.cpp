/*
 * Runs the page for one shared ticket, from loading to the player's answer. StartState prepares
 * the page and refreshes the player's own tickets, then fills the views from the incoming ticket
 * and waits for the modal to end. The ticket's parameters stay in _data, whose address both info
 * views receive and which Receive reads when the player accepts.
 */
#include "game/menus/arena/ArenaFieldShareMenuCtrl.h"

#include "game/data/GameClock.h"
#include "game/menus/arena/ArenaTicketListCellView.h"
#include "game/menus/arena/ArenaTickets.h"
#include "game/net/api/ArenaAPI.h"
#include "game/net/api/UserInfoAPI.h"
#include "game/ui/FriendCommonResultPopup.h"
#include "game/ui/FriendUserInfoCell.h"
#include "game/ui/TimeLimitInfo.h"

namespace solvane {

void ArenaFieldShareMenuCtrl::OnCreate() {
    _arenaTicketInfoView->SetType(ArenaTicketInfoView::Type::FieldGet);
    _arenaTicketInfoViewButton->SetType(ArenaTicketInfoView::Type::FieldGet);
    // Button 0 accepts the ticket, and any other index leaves the page.
    _arenaTicketInfoViewButton->_onClickButtonAction = {this, [this](int button) {
                                                            if (button != 0) return GoBack();
                                                            RunExclusive([this] { return Receive(); });
                                                        }};
}

Task<> ArenaFieldShareMenuCtrl::StartState(ClientAPI::FriendTicketInfo in_ticket) {
    // Without a ticket ID there is nothing to offer, so the task ends before the page is prepared.
    if (in_ticket.ticketId.empty()) co_return;
    // Hide the page and lock all buttons until the page has loaded.
    object().SetActive(false);
    auto lock = CustomButton::LockInput(this);
    co_await Prepare(KeyGuideType::ArenaTicketFieldShare, {"Menu", LocalizeManager::FriendMenu},
                     "RECEIVE_FIELD_ARENA_TICKET_TITLE");
    // Update the list of the player's own tickets: the player can't accept a ticket that is already in the
    // list. If the request fails, the page uses the old list.
    auto news = std::make_shared<ClientAPI::GetUserInfoAPI>();
    news->SetRequestUserData(ClientAPI::GetUserInfoAPI::Arena);
    co_await ClientAPI::ClientAPIManager::instance()->SendRequest(news);
    // The player may have left the field during the request. This page is destroyed with the field.
    if (IsDestroyed()) throw Cancelled();

    const ArenaTicketCellData ticket = SharedArenaTicket(in_ticket);
    // The info views get a pointer to these parameters, so they are copied into a member, which
    // outlives the coroutine's locals.
    _data = ticket.parameter;
    _ticket->SetData(ticket);
    _arenaTicketInfoView->SetTicketInfo(&_data);
    _arenaTicketInfoViewButton->SetTicketInfo(&_data);
    // The callback below captures this number by value, so it doesn't depend on in_ticket, which
    // lives in this coroutine.
    const int64_t code = in_ticket.friendUserData.friendCode;
    _friendUserInfoCell->Initialize({.tab = FriendTab::Recommend,
                                     .infoData = in_ticket.friendUserData,
                                     .callback = {this, [this, code](FriendUserInfoCell&) {
                                                      RunExclusive([&] { return ApplyToFriend(code); });
                                                  }}});
    _friendUserInfoCell->SetStyleIconButtonEnabled(false);
    const int64_t now = GameNowMilliseconds();
    _timeLimitInfo->SetupTimer(NextSharedArenaTickets(now), now);
    // Release the lock before waiting for the modal, as the player needs the buttons while the
    // page is open.
    lock = nullptr;
    co_await ShowModal();
}

void ArenaFieldShareMenuCtrl::SetupController(ControllerData& data) {
    _arenaTicketInfoViewButton->SetupControllerData(data);
    data.SetUICommonButton(ControllerData::UICommonType::West, _friendUserInfoCell->_button);
}

Task<> ArenaFieldShareMenuCtrl::Receive() {
    if (co_await Change<ClientAPI::ArenaRecieveFieldNpcShareTicketAPI>(_data.friendData->friendCode,
                                                                       _data.ticketId))
        ShowArenaToast("ARENA_TICKET_GET_SHARE");
    // This also runs after a failed request, so the button is set from _data again in both cases.
    _arenaTicketInfoViewButton->SetTicketInfo(&_data);
}

}
