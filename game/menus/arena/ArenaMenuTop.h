#pragma once

#include "game/ui/Badge.h"

namespace solvane {

class ArenaTicketListCellView;

// The arena's first page: its ways on, what a new ticket costs now, and the ticket that the player shares.
class ArenaMenuTop final : public Behaviour {
public:
    // Whether he can make one, and if not for his points, for gems.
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
    // The price in points, and in gems where these don't do.
    Ref<Label> _arenaReputationPointLabel, _arenaReputationDiaLabel;
    Ref<SceneObject> _arenaReputationPointObj, _arenaReputationDiaObj, _createdTicketObj;
    Ref<ArenaTicketListCellView> _shareArenaTicket;
    Ref<SceneObject> _notShareLabel;
    Ref<Label> _shareCountNumLabel;

    static CrateTicketState GetCrateTicketState(int reputation_points);
    // Once its texts are there.
    void Initialize();

private:
    void UpdateInfo();
    void UpdateArenaReputationPoint();
    void UpdateShareInfo();
};

}
