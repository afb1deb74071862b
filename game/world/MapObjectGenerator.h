#pragma once

#include "engine/core/Event.h"
#include "engine/core/StateMachine.h"

namespace engine {
class Collider;
class SphereCollider;
}

namespace solvane {

// A place of a field that makes its objects when the player comes near and removes them when the player has
// gone. One whose objects are used up ends for good. During main quests only those do anything that belong to
// the quest.
class MapObjectGenerator : public Behaviour {
public:
    enum StateEvent { Create, Active, Reset, Delete };

    class MapObjectStateMachine final : public StateMachine<MapObjectGenerator> {
    public:
        using StateMachine::StateMachine;
        Callback<Collider&> TriggerEnterHandler, TriggerExitHandler;
    };

    // The sphere in which the player counts as near. It grows while the objects are there.
    Ref<SphereCollider> generated_collider;
    float delete_radius_scale = 1.2f;
    bool belongs_to_quest = false;

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerLeave(Collider& other) override;

    // Makes the objects and calls back once they are ready.
    virtual Task<> CreateObject(Callback<> in_end_action) = 0;
    virtual void DeleteObject() = 0;
    // Whether it has finished for good.
    virtual bool UpdateObject() = 0;
    // Whether the objects may go when the player has.
    virtual bool IsResetAllowed() const { return true; }

    // What was made stands where the generator does.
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
