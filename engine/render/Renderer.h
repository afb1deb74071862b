#pragma once

#include "engine/animation/BlendShapes.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Painter;

// The base class of everything that cameras draw. A camera draws a renderer if the camera's layers include
// the layer of the renderer's object.
class Renderer : public Behaviour {
public:
    // The whole mesh is drawn once for each material, one over the other.
    std::vector<std::shared_ptr<Material>> materials;
    // Overrides the materials' values. Several renderers may share it.
    std::shared_ptr<Properties> properties;
    bool castsShadow = true;
    // 0 hides the renderer from all cameras, whatever its object's layer.
    uint32_t renderingLayers = 1;
    // Below 1 the object is transparent. Its shadow doesn't change.
    float opacity = 1;
    // The root bone of the faded character that holds or wears the object, or null. The painter then draws
    // both as one body, so that they don't show through each other.
    Ref<const SceneObject> bearer;

    // Returns a copy of the material that only this renderer uses. The first call replaces the shared
    // material by the copy.
    Material& OwnMaterial(size_t index = 0);

    static const std::vector<Renderer*>& All();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Painter;
    virtual void Draw(Painter& painter) = 0;
    std::vector<std::shared_ptr<Material>> own_;
};

class MeshRenderer final : public Renderer {
public:
    std::shared_ptr<const Mesh> mesh;

    void Set(MeshData data, std::shared_ptr<Material> material);

private:
    void Draw(Painter& painter) override;
};

using BonesByName = std::unordered_map<std::string, Ref<SceneObject>>;
// Returns `root` and all bones below it, keyed by name.
BonesByName BonesFrom(SceneObject& root);

// Draws a mesh that is moved by bones and changed by blend shapes.
class SkinnedMeshRenderer final : public Renderer, public BlendShapes {
public:
    // The objects that move the mesh, in the order of its bones. Vertices of a bone without an object follow
    // `rootBone`.
    std::vector<Ref<SceneObject>> bones;
    Ref<SceneObject> rootBone;

    const std::shared_ptr<const Mesh>& GetMesh() const { return mesh_; }
    // Replaces the mesh, and sets the weights of all blend shapes to 0.
    void SetMesh(std::shared_ptr<const Mesh> mesh);
    // Finds the mesh's bones by name in a skeleton, which becomes the root bone.
    void BindTo(SceneObject& skeleton);
    // Replaces each of the mesh's bones by the one in `others` with the same name. Bones without a
    // counterpart stay.
    void UseBones(const BonesByName& others);

    int BlendShapeCount() const override { return int(weights_.size()); }
    int BlendShapeIndex(std::string_view name) const override;
    float BlendShapeWeight(int index) const override { return weights_.at(size_t(index)); }
    void SetBlendShapeWeight(int index, float weight) override;

    // Where a vertex is now, in the world.
    glm::vec3 VertexPosition(size_t index) const;

private:
    void Draw(Painter& painter) override;
    glm::mat4 RootMatrix() const;
    glm::mat4 BoneMatrix(size_t bone) const;
    const Mesh& ShapedMesh();

    std::shared_ptr<const Mesh> mesh_;
    std::vector<float> weights_;
    // The mesh with its blend shapes applied. Null while all weights are 0.
    std::unique_ptr<Mesh> shaped_;
    bool reshape_ = false;
    // The last frame in which the bones were passed to the painter, and the painter's index of the first of
    // these bones.
    int64_t bonesFrame_ = -1;
    int bonesAt_ = 0;
};

}
