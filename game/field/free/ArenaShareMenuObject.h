#pragma once

#include "game/field/scene/FieldObjectIcon.h"
#include "game/net/api/FieldRecords.h"

namespace solvane {

// Somebody in a field who shares an arena ticket of a friend. He isn't there without one.
class ArenaShareMenuObject final : public FieldObjectIcon {
public:
    // Set by the field: which of its tickets he has.
    int field_id = 0, object_index = 0;

    // Those that the server has for a field. Only the first ones count.
    void SetParameter(const ClientAPI::FieldNpcInfo& in_info);

protected:
    void PlayerComes() override;

private:
    void Reaction();
    ClientAPI::FriendTicketInfo ticket;
    bool is_set_parameter = false;
};

}
