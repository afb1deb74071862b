#pragma once

#include "engine/scene/Behaviour.h"
#include "game/data/MasterTable.h"

namespace solvane {

class EventMarathonTicketInfo;
struct EventStaminaMasterData;

// Shows the player's tickets and gems. The event's stages cost tickets, and gems buy more tickets. Hidden for
// events without tickets.
class MultiCoopStamina final : public Behaviour {
public:
    Ref<EventMarathonTicketInfo> ticket_info;
    // The display of the player's gems.
    Ref<SceneObject> dia_root;
    // The parent of the pop-ups.
    Ref<SceneObject> popup_parent;

    void Initialize(MasterRow<EventStaminaMasterData> in_master);
    // Shows or hides the gems and the button that buys tickets.
    void SetUIAcive(bool in_buttons);
    bool HasEnough(int in_tickets) const;
    // Offers to refill the player's tickets (the stamina for co-op events), and tells the player the result.
    // Set `is_point_missing` if the player has too few tickets for the chosen stage.
    Task<> Recover(bool is_point_missing = false);

protected:
    void OnCreate() override;

private:
    MasterRow<EventStaminaMasterData> master;
};

}
