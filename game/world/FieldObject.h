#pragma once

namespace solvane {

NAMED_ENUM(FieldObjectType, Pawn, Item, Talk, Message, Shop, QuestNPC, FieldNPC, SeamlessMessage,
           SeamlessMissionMessage, ContentNPC, FreeNPC, FreeTalk, CoolDown)

// The data from which ObjectManager creates a world object. The object keeps it as `field_object_parameter`.
struct FieldObjectParameter {
    FieldObjectType type{};
    // Asset key of the object's model or effect; empty if it has none.
    std::string addressable_name;
    // The meaning depends on `type`: for example, the enemy's id for Pawn, and the message's id for Message.
    int id = 0;
};

// An object in a field or battle. ObjectManager calls PlayableUpdate in every frame, unless the object is
// frozen. The calls begin when the object is created, even while InitializeObject is still running.
class FieldObject : public Behaviour {
public:
    // Set at the beginning of InitializeObject, by each subclass.
    std::shared_ptr<const FieldObjectParameter> field_object_parameter;

    virtual Task<> InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter);
    virtual void PlayableUpdate(float in_delta_time) {}
    virtual void FinalizeObject() { SceneObject::Remove(&object()); }
    // Returns the position, moved to the floor. The search begins `in_step_adjust` above the position and
    // goes down by `in_search_floor_length`. Without a floor there, the position stays as it is.
    virtual glm::vec3 AdjustFloor(glm::vec3 in_position, float in_search_floor_length, float in_step_adjust);

protected:
    // Loads the model that `field_object_parameter` names, if any, as a child of this object.
    Task<> CreateModel();
};

}
