#pragma once

#include "engine/core/Color.h"
#include "engine/physics/Physics.h"

namespace solvane {

// Debug display of the colliders of a character's body and attacks. Belongs on the character's object; the
// pawn calls PlayableUpdate.
class ColliderVisualizer final : public Behaviour {
public:
    static constexpr Color default_color = {0.3f, 0.8f, 0.3f, 0.2f};

    // A collider that is already shown keeps its colour.
    void SetCollider(const Ref<Collider>& in_collider, Color in_color = default_color);
    void RemoveCollider(const Ref<Collider>& in_collider);
    void PlayableUpdate();

private:
    struct Shape {
        Ref<Collider> collider;
        Ref<SceneObject> object;
        void Fit() const;
    };
    std::vector<Shape> shapes;
};

}
