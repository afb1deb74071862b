#pragma once

#include "engine/scene/Behaviour.h"
#include "game/data/MasterTable.h"

namespace solvane {

class EventMarathonTicketInfo;
struct EventStaminaMasterData;

// The tickets that the stages of an event cost, and the gems that refill them. Events without tickets have
// none of it.
class MultiCoopStamina final : public Behaviour {
public:
    Ref<EventMarathonTicketInfo> ticket_info;
    // All about gems.
    Ref<SceneObject> dia_root;
    // Where its pop-ups stand.
    Ref<SceneObject> popup_parent;

    void Initialize(MasterRow<EventStaminaMasterData> in_master);
    // Where the player can't buy anything, he only sees the tickets.
    void SetUIAcive(bool in_buttons);
    bool HasFor(int in_tickets) const;
    // Asks first; also when they are too few for what the player wants. He has been told what came of it.
    Task<> Recover(bool is_point_missing = false);

protected:
    void OnCreate() override;

private:
    MasterRow<EventStaminaMasterData> master;
};

}
