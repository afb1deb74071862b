#pragma once

#include "game/world/FieldObject.h"
#include "game/world/StandingObjectGenerator.h"

namespace solvane {

// Creates one object in the field, which may have a character's model.
class StaticObjectGenerator final : public StandingObjectGenerator {
public:
    FieldObjectParameter parameter;
    // If either is 0, the object has no character model.
    int character_id = 0, costume_id = 0;
    std::string animator_controller_addressable_name;

    const Ref<FieldObject>& Generated_Object() const { return generated_object; }

protected:
    Task<> CreateObject(Callback<> in_end_action) override;
    void DeleteObject() override;

private:
    Ref<FieldObject> generated_object;
};

}
