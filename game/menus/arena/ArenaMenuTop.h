#pragma once

#include "game/ui/Badge.h"

namespace solvane {

class ArenaTicketListCellView;

// The arena's first page: its menu buttons, the price of a new ticket, and the ticket that the player shares.
class ArenaMenuTop final : public Behaviour {
public:
    // Whether the player can create a ticket now.
    enum class CrateTicketState {
        // The player can pay with points.
        Possible,
        // The player has already paid points for a ticket today. Another ticket costs gems.
        Created,
        // The player has too few points, but can pay with gems.
        ShortagePoint,
        // In the last three states, the player already has the maximum number of tickets. With fewer tickets,
        // the state would be `Possible`, `Created` or `ShortagePoint`, in this order.
        OverTicket,
        OverTicketDia,
        OverTicketDiaShortagePoint
    };

    Ref<CustomButton> _selectButton, _friendButton, _shareButton, _shopButton;
    Ref<BadgeButton> _createButton;
    Ref<Label> _shareButtonLabel;
    // The price of a ticket in points, and in gems if the player can't pay in points.
    Ref<Label> _arenaReputationPointLabel, _arenaReputationDiaLabel;
    Ref<SceneObject> _arenaReputationPointObj, _arenaReputationDiaObj, _createdTicketObj;
    Ref<ArenaTicketListCellView> _shareArenaTicket;
    Ref<SceneObject> _notShareLabel;
    Ref<Label> _shareCountNumLabel;

    static CrateTicketState GetCrateTicketState(int reputation_points);
    // Call this after the menu's texts have been loaded.
    void Initialize();

private:
    void UpdateInfo();
    void UpdateArenaReputationPoint();
    void UpdateShareInfo();
};

}
