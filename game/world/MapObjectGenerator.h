#pragma once

#include "engine/core/Event.h"
#include "engine/core/StateMachine.h"

namespace engine {
class Collider;
class SphereCollider;
}

namespace solvane {

// A place in a field that creates its objects when the player comes near, and deletes them when the player
// has walked away. When the player has used up the objects, such as by defeating all enemies, the generator
// itself is removed. During main quests, only generators with `belongs_to_quest` work.
class MapObjectGenerator : public Behaviour {
public:
    enum StateEvent { Create, Active, Reset, Delete };

    class MapObjectStateMachine final : public StateMachine<MapObjectGenerator> {
    public:
        using StateMachine::StateMachine;
        Callback<Collider&> TriggerEnterHandler, TriggerExitHandler;
    };

    // The objects are created when the player enters this sphere, and deleted when the player leaves it.
    // While the objects exist, the sphere's radius is multiplied by `delete_radius_scale`, so that the
    // objects don't come and go at the border.
    Ref<SphereCollider> generated_collider;
    float delete_radius_scale = 1.2f;
    bool belongs_to_quest = false;

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    // Makes the objects and calls back once they are ready.
    virtual Task<> CreateObject(Callback<> in_end_action) = 0;
    virtual void DeleteObject() = 0;
    // Called in every frame while the objects exist. If the result is true, the generator is removed, for
    // example because all enemies are defeated.
    virtual bool UpdateObject() = 0;
    // Whether the generator may be reset after the player has walked away. A reset deletes the objects, and
    // the generator waits for the player to come again.
    virtual bool IsResetAllowed() const { return true; }

    // Moves a created object to the generator's position and rotation.
    void PutHere(SceneObject& made) const;

private:
    class WaitState;
    class CreateState;
    class ActiveState;
    class DeleteState;

    Own<MapObjectStateMachine> state_machine;
    float default_radius = 0;
};

}
