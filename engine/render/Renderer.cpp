/*
 * Keeps the list of enabled renderers, and passes their meshes to a Painter if it sees them. A
 * MeshRenderer adds its mesh with one matrix. A SkinnedMeshRenderer also passes a matrix for each
 * bone, and uses a copy of the mesh with the blend shapes worked in while a weight isn't 0.
 * Changing a weight only marks this copy as outdated, and ShapedMesh renews it at the next
 * drawing.
 */
#include "engine/render/Renderer.h"

#include "engine/core/Error.h"
#include "engine/core/RunLocal.h"
#include "engine/render/Painter.h"

namespace engine {

static RunLocal<std::vector<Renderer*>> renderers;

const std::vector<Renderer*>& Renderer::All() { return *renderers; }
void Renderer::OnEnable() { renderers->push_back(this); }
void Renderer::OnDisable() { std::erase(*renderers, this); }

// Copies are recognized by their address in `own_`. If another material is put into the slot
// later, the next call copies that one too.
Material& Renderer::OwnMaterial(size_t index) {
    std::shared_ptr<Material>& material = materials.at(index);
    if (!material) throw Error("{} has no material {}", DebugName(), index);
    if (std::ranges::find(own_, material) == own_.end()) {
        material = std::make_shared<Material>(*material);
        own_.push_back(material);
    }
    return *material;
}

void MeshRenderer::Set(MeshData data, std::shared_ptr<Material> material) {
    mesh = std::make_shared<Mesh>(std::move(data));
    materials = {std::move(material)};
}

void MeshRenderer::Draw(Painter& painter) {
    if (mesh && painter.Sees(transform().Matrix(), mesh->Center(), mesh->Radius()))
        painter.Add(*mesh, transform().Matrix());
}

void SkinnedMeshRenderer::SetMesh(std::shared_ptr<const Mesh> mesh) {
    mesh_ = std::move(mesh);
    weights_.assign(mesh_ ? mesh_->Data().shapes.size() : 0, 0.0f);
    reshape_ = true;
}

BonesByName BonesFrom(SceneObject& root) {
    BonesByName bones;
    root.Visit([&](const SceneObject& bone) {
        // If several bones have the same name, emplace keeps the one visited first.
        bones.emplace(bone.name, const_cast<SceneObject*>(&bone));
        return true;
    });
    return bones;
}

// Needs the mesh to be set already: without one, UseBones returns early and `bones` stays empty.
void SkinnedMeshRenderer::BindTo(SceneObject& skeleton) {
    rootBone = &skeleton;
    bones.clear();
    UseBones(BonesFrom(skeleton));
}

void SkinnedMeshRenderer::UseBones(const BonesByName& others) {
    if (!mesh_) return;
    const std::vector<MeshBone>& own = mesh_->Data().bones;
    bones.resize(own.size());
    for (size_t i = 0; i < own.size(); ++i)
        if (auto other = others.find(own[i].name); other != others.end()) bones[i] = other->second;
}

int SkinnedMeshRenderer::BlendShapeIndex(std::string_view name) const {
    for (size_t i = 0; i < weights_.size(); ++i)
        if (mesh_->Data().shapes[i].name == name) return int(i);
    return -1;
}

void SkinnedMeshRenderer::SetBlendShapeWeight(int index, float weight) {
    float& stored = weights_.at(size_t(index));
    reshape_ = reshape_ || stored != weight;
    stored = weight;
}

// If the root bone is also one of the mesh's bones, its bind matrix has to be applied first, as in
// BoneMatrix. Otherwise the object's own matrix is enough.
glm::mat4 SkinnedMeshRenderer::RootMatrix() const {
    if (!rootBone) return transform().Matrix();
    for (size_t i = 0; i < bones.size() && i < mesh_->Data().bones.size(); ++i)
        if (bones[i] == rootBone) return rootBone->transform.Matrix() * mesh_->Data().bones[i].bind;
    return rootBone->transform.Matrix();
}

glm::mat4 SkinnedMeshRenderer::BoneMatrix(size_t bone) const {
    return bone < bones.size() && bones[bone]
               ? bones[bone]->transform.Matrix() * mesh_->Data().bones.at(bone).bind
               : RootMatrix();
}

// Repeats on the processor what happens to a drawn vertex: first the blend shapes move it, then up
// to four bones, each by its share. A weight of 100 applies a shape fully, and 50 applies half of
// its movement.
glm::vec3 SkinnedMeshRenderer::VertexPosition(size_t index) const {
    const MeshData& data = mesh_->Data();
    glm::vec3 position = data.vertices.at(index);
    for (size_t shape = 0; shape < weights_.size(); ++shape)
        if (!data.shapes[shape].moves.empty())
            position += data.shapes[shape].moves[index] * (weights_[shape] / 100);
    if (data.weights.empty()) return glm::vec3(RootMatrix() * glm::vec4(position, 1));
    glm::vec3 moved(0);
    for (size_t i = 0; i < 4; ++i)
        if (float share = data.weights[index].shares[i]; share > 0)
            moved += share * glm::vec3(BoneMatrix(data.weights[index].bones[i]) * glm::vec4(position, 1));
    return moved;
}

const Mesh& SkinnedMeshRenderer::ShapedMesh() {
    // Clears the mark at once, so the mesh is copied only once after a change, however often it is
    // drawn.
    if (std::exchange(reshape_, false)) {
        shaped_ = nullptr;
        if (std::ranges::any_of(weights_, [](float weight) { return weight != 0; })) {
            MeshData data = mesh_->Data();
            for (size_t shape = 0; shape < weights_.size(); ++shape)
                for (size_t i = 0; weights_[shape] != 0 && i < data.shapes[shape].moves.size(); ++i)
                    data.vertices[i] += data.shapes[shape].moves[i] * (weights_[shape] / 100);
            // The shapes are already part of the vertices now.
            data.shapes.clear();
            shaped_ = std::make_unique<Mesh>(std::move(data));
        }
    }
    return shaped_ ? *shaped_ : *mesh_;
}

void SkinnedMeshRenderer::Draw(Painter& painter) {
    if (!mesh_) return;
    glm::mat4 root = RootMatrix();
    // Test a larger sphere, because animated limbs may reach further than in the mesh's bind pose.
    if (!painter.Sees(root, mesh_->Center(), mesh_->Radius() * 1.5f)) return;
    const MeshData& data = mesh_->Data();
    if (data.weights.empty()) return painter.Add(ShapedMesh(), root);
    // `exchange` returns the frame of the previous drawing. If the renderer is drawn several times
    // in one frame, only the first time adds the bones, and the others use `bonesAt_` again.
    if (std::exchange(bonesFrame_, painter.Frame()) != painter.Frame()) {
        // Has to be read before the loop, since it marks where this renderer's bones begin.
        bonesAt_ = painter.NextBone();
        for (size_t bone = 0; bone < data.bones.size(); ++bone)
            painter.AddBone(BoneMatrix(bone));
    }
    painter.Add(ShapedMesh(), root, bonesAt_);
}

}
