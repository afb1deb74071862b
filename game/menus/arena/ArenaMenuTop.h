#pragma once

#include "game/ui/Badge.h"

namespace solvane {

class ArenaTicketListCellView;

// The arena's first page: its menu buttons, the price of a new ticket, and the ticket that the player shares.
class ArenaMenuTop final : public Behaviour {
public:
    // Whether the player can pay points to create a ticket, or why not. With `Created` and `ShortagePoint`,
    // the player can still pay gems.
    enum class CrateTicketState {
        Possible,
        Created,
        ShortagePoint,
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
