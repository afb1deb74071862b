#pragma once

#include "game/field/scene/WorldIconSlot.h"
#include "game/world/FieldObject.h"

namespace engine {
class Collider;
}

namespace solvane {

class InteractionPrompt;

// A world object that shows or offers something while the player stands in its trigger volume.
class FieldObjectIcon : public FieldObject {
public:
    // Set by the template. Enabled once the object is ready.
    Ref<Collider> trigger_volume;
    // Offers an action to the player who stands in the trigger volume; may be null.
    Ref<InteractionPrompt> prompt;

    Task<> InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) override;

protected:
    virtual void OnPlayerEnter() {}
    // Removes the icon and the action that was offered to the player, even if the icon is still loading.
    virtual void OnPlayerExit();
    // Despite their names, these functions return false if the collider belongs to the player, and true for
    // all others. For the player, they also update `is_trigger`.
    bool IsPlayerTriggerEnter(const Collider& in_collider);
    bool IsPlayerTriggerExit(const Collider& in_collider);
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    void OnDisable() override;

    WorldIconSlot icon_data;
    bool is_trigger = false;
};

}
