#pragma once

#include "game/field/scene/FieldObjectIcon.h"
#include "game/net/api/FieldRecords.h"

namespace solvane {

// A character in the field who offers an arena ticket that a friend has shared. Hidden if there is no ticket.
class ArenaShareMenuObject final : public FieldObjectIcon {
public:
    // Set by the field. `object_index` selects one of the arena tickets that friends share in this field.
    int field_id = 0, object_index = 0;

    // Selects the ticket with the index `object_index` from `in_info`. Later calls have no effect.
    void SetParameter(const ClientAPI::FieldNpcInfo& in_info);

protected:
    void OnPlayerEnter() override;

private:
    void Reaction();
    ClientAPI::FriendTicketInfo ticket;
    bool is_set_parameter = false;
};

}
