#pragma once

namespace solvane {

NAMED_ENUM(FieldObjectType, Pawn, Item, Talk, Message, Shop, QuestNPC, FieldNPC, SeamlessMessage,
           SeamlessMissionMessage, ContentNPC, FreeNPC, FreeTalk, CoolDown)

// What a world object is made from; its creator, the registry and the object share it.
struct FieldObjectParameter {
    FieldObjectType type{};
    // Of the object's own model or visual; empty when it has none.
    std::string addressable_name;
    // An enemy, a spawn slot, a drop or an NPC, as its creator means it.
    int id = 0;
};

// Something that stands in a field or a battle. ObjectManager steps it, so that groups of them can be frozen;
// it does so from the moment of creation, also while InitializeObject still runs.
class FieldObject : public Behaviour {
public:
    // Set by what InitializeObject does first in every kind.
    std::shared_ptr<const FieldObjectParameter> field_object_parameter;

    virtual Task<> InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter);
    virtual void PlayableUpdate(float in_delta_time) {}
    virtual void FinalizeObject() { SceneObject::Remove(&object()); }
    // The place on the floor near a position: from so far above it, down as far as the search goes.
    virtual glm::vec3 AdjustFloor(glm::vec3 in_position, float in_search_floor_length, float in_step_adjust);

protected:
    // The one that its record names, if any. It goes where the object goes.
    Task<> CreateModel();
};

}
