#pragma once

#include "game/core/MenuPage.h"
#include "game/menus/arena/ArenaTicketInfoView.h"
#include "game/ui/ItemList.h"

namespace solvane {

class ArenaPointInfoView;

// A list of arena tickets. The player fights with a ticket, deletes it, chooses it to share, or accepts it
// from a friend.
class ArenaTicketSelectTop final : public MenuPage {
public:
    using Type = ArenaTicketInfoView::Type;

    Ref<ItemList<ArenaTicketCellData>> _scrollView;
    Ref<ArenaTicketInfoView> _arenaTicketInfoView;
    Ref<ArenaTicketInfoViewButton> _arenaTicketInfoViewButton;
    Ref<ArenaPointInfoView> _arenaPointInfoView;
    Ref<Label> _ticketCountLabel, _powerCountLabel;
    // Shows the power of the party with which the player would fight.
    Ref<SceneObject> _powerObj;

    // Opens the page with the tickets for `type`. The task ends when the player has left the page.
    Task<> VisitTickets(Type type);

protected:
    void OnCreate() override;
    void SetupController(ControllerData& data) override;

private:
    void ShowTickets();
    void ShowTicket();
    KeyGuideType Guide() const;
    void ShowKeyGuide() const;

    Task<> Use(int button);
    Task<> Challenge(ArenaTicketCellData ticket, bool use_dia);
    Task<> Delete(ArenaTicketCellData ticket);
    Task<> Receive(ArenaTicketParameter ticket);
    Task<> SetShare(std::string ticket_id, bool is_set);

    Type _type{};
    std::vector<ArenaTicketCellData> _friendTickets;
    std::weak_ptr<ControllerData> controls_;
};

}
