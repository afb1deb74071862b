/*
 * Displays colliders as transparent meshes. SetCollider hangs a mesh object under the collider's
 * own object, so it follows that object's movement, and PlayableUpdate fits centre and size again
 * to catch changes in the collider. `shapes` pairs each collider with its display object.
 */
#include "game/world/ColliderVisualizer.h"

#include "engine/render/Renderer.h"

namespace solvane {

// Returns a mesh with the collider's shape. It is 1 wide and 1 high; only the capsule is 2 high.
static MeshData FormOf(const Collider& collider) {
    if (dynamic_cast<const SphereCollider*>(&collider)) return forms::Sphere(0.5f);
    if (dynamic_cast<const BoxCollider*>(&collider)) return forms::Box({1, 1, 1});
    // Any collider that is neither sphere nor box is drawn as a capsule.
    return forms::Capsule(0.5f, 2);
}

// Returns the rotation that turns an upright capsule to the collider's axis.
static glm::quat TowardsAxis(int axis) {
    constexpr float quarter = glm::half_pi<float>();
    // A turn of -90 degrees about z takes the upright y axis to +x; below, +90 degrees about x
    // takes it to +z. Axis 1 needs no turn.
    if (axis == 0) return glm::angleAxis(-quarter, glm::vec3(0, 0, 1));
    return axis == 2 ? glm::angleAxis(quarter, glm::vec3(1, 0, 0)) : glm::quat(1, 0, 0, 0);
}

void ColliderVisualizer::Shape::Fit() const {
    Transform& transform = object->transform;
    transform.SetLocalPosition(collider->center);
    if (const auto sphere = collider.As<SphereCollider>()) {
        // The mesh has a radius of 0.5, so the scale is the diameter: a radius of 0.3 gives 0.6.
        transform.SetLocalScale(glm::vec3(sphere->radius * 2));
    } else if (const auto box = collider.As<BoxCollider>()) {
        transform.SetLocalScale(box->size);
    } else if (const auto capsule = collider.As<Capsule>()) {
        transform.SetLocalRotation(TowardsAxis(capsule->axis));
        // The capsule mesh is 2 high, so a height of 1.8 gives a scale of 0.9. Scale applies
        // before rotation, so y is the length for every axis.
        transform.SetLocalScale({capsule->radius * 2, capsule->height / 2, capsule->radius * 2});
    }
}

void ColliderVisualizer::SetCollider(const Ref<Collider>& in_collider, Color in_color) {
    if (!in_collider || std::ranges::find(shapes, in_collider, &Shape::collider) != shapes.end()) return;
    SceneObject& object = in_collider->object().AddChild("Volume");
    auto material = std::make_shared<Material>(in_color, Material::Blend::Transparent);
    material->queue = 3000;
    material->lit = false;
    auto& renderer = object.Add<MeshRenderer>();
    renderer.Set(FormOf(*in_collider), std::move(material));
    renderer.castsShadow = false;
    shapes.push_back({in_collider, &object});
    shapes.back().Fit();
}

void ColliderVisualizer::RemoveCollider(const Ref<Collider>& in_collider) {
    const auto shape = std::ranges::find(shapes, in_collider, &Shape::collider);
    if (!in_collider || shape == shapes.end()) return;
    // The display object may already be gone, for example if it was removed elsewhere; the entry
    // still has to be erased.
    if (shape->object) SceneObject::Remove(shape->object.Get());
    shapes.erase(shape);
}

void ColliderVisualizer::PlayableUpdate() {
    // Fit dereferences both references, so entries that have lost either one must be dropped
    // before the loop.
    std::erase_if(shapes, [](const Shape& shape) { return !shape.collider || !shape.object; });
    for (const Shape& shape : shapes)
        shape.Fit();
}

}
