#pragma once

namespace solvane {

class PawnObject;

struct ISearchEnable {
    // Whether searches for a target may find this character.
    virtual bool SearchEnable() = 0;
};

// Decides what one character does. The character's pawn creates, owns and updates the controller.
class ObjectController : public Object, public ISearchEnable {
public:
    virtual void Initialize(PawnObject& in_owner);
    bool SearchEnable() override { return true; }
    virtual void Initialize() = 0;
    virtual void Action(float in_delta_time) = 0;
    virtual void StateMachineInitialize() = 0;
    // Whether another character holds this one in a grapple.
    virtual bool IsHeld() const { return false; }

    PawnObject* GetOwner() const { return owner.Get(); }
    const glm::vec3& GetVelocity() const { return velocity; }
    void AddPosition(glm::vec3 in_velocity);
    std::string GetTag() const;
    // These functions do nothing once the owner is gone.
    void SetTag(const std::string& in_tag);
    void SetLayer(const std::string& in_layer);

protected:
    Ref<PawnObject> owner;
    // The velocity that the controller wants in this frame. The action states move the pawn with it.
    glm::vec3 velocity = {0, 0, 0};
};

// The controller of pawns that never act by themselves.
class PawnController final : public ObjectController {
public:
    PawnObject* GetOwnerPawn() const { return GetOwner(); }
    void Initialize() override {}
    void Action(float in_delta_time) override {}
    void StateMachineInitialize() override {}
};

// Creates a controller of a certain class. The objects' templates in content/ use it to name the class of
// their controller.
using ControllerType = Own<ObjectController> (*)();
template <class T> Own<ObjectController> MakeController() { return Make<T>(); }

struct ICreateController {
    virtual ControllerType GetControllerType() const = 0;
};

// Selects T as the class of a character's controller. Add this component to the character's template.
template <class T> class ControllerComponent : public Behaviour, public ICreateController {
public:
    ControllerType GetControllerType() const override { return &MakeController<T>; }
    Own<T> CreateController() const { return Make<T>(); }
};

}
