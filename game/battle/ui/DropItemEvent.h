#pragma once

#include "game/field/events/CheckPointEvent.h"
#include "game/world/FieldObject.h"

namespace solvane {

// Lets the player pick up an item that lies in the field. The server decides what the player gets for it.
class DropItemEvent final : public CheckPointEvent {
public:
    void SetFieldObjectParameter(std::shared_ptr<const FieldObjectParameter> in_parameter) {
        field_parameter = std::move(in_parameter);
    }

protected:
    void Use() override;

private:
    static Task<> PickUp(int generate_id);
    std::shared_ptr<const FieldObjectParameter> field_parameter;
};

}
