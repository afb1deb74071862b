#pragma once

#include "game/field/scene/LatestPiece.h"
#include "game/world/FieldObject.h"

namespace engine {
class Collider;
}

namespace solvane {

class FieldOffer;

// A world object that shows or offers something while the player stands in its trigger volume.
class FieldObjectIcon : public FieldObject {
public:
    // Set by the template. The volume is switched on once the object is ready.
    Ref<Collider> reach;
    // What the player can do there; may be missing.
    Ref<FieldOffer> offer;

    Task<> InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) override;

protected:
    virtual void PlayerComes() {}
    // Takes back whatever he was shown, also what still loads.
    virtual void PlayerLeaves();
    // Both are true for colliders that are not the player's, with which a handler has nothing to do.
    bool IsPlayerTriggerEnter(const Collider& in_collider);
    bool IsPlayerTriggerExit(const Collider& in_collider);
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerLeave(Collider& other) override;
    void OnDisable() override;

    LatestPiece icon_data;
    bool is_trigger = false;
};

}
