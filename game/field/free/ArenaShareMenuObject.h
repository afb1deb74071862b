#pragma once

#include "game/field/scene/FieldObjectIcon.h"
#include "game/net/api/FieldRecords.h"

namespace solvane {

// An NPC in the field who offers an arena ticket that a friend has shared. Hidden if there is no ticket.
class ArenaShareMenuObject final : public FieldObjectIcon {
public:
    // Set by the field. Friends can share several arena tickets in the field `field_id`. This NPC offers the
    // ticket with the index `object_index`.
    int field_id = 0, object_index = 0;

    // Reads from `in_info` which arena ticket this NPC offers. Only the first call has an effect.
    void SetParameter(const ClientAPI::FieldNpcInfo& in_info);

protected:
    void OnPlayerEnter() override;

private:
    void Reaction();
    ClientAPI::FriendTicketInfo ticket;
    bool is_set_parameter = false;
};

}
