#pragma once

#include "engine/render/Renderer.h"
#include "game/world/PawnObject.h"

namespace solvane {

// Exchanges single meshes of a model whose parts are grouped under named objects.
class CharacterModelReplacement {
public:
    void Initialized(SceneObject& in_top_model, SceneObject& in_root_bone);
    const std::string& RootBoneName() const { return root_bone->name; }
    // Adds a copy of the mesh to the model. Replaces nothing.
    void ItemChange(const SkinnedMeshRenderer& in_mesh);
    // Replaces the mesh of a part. Adds bones that the new mesh needs and the model lacks.
    void UpdateMeshRenderer(PawnObject::MeshType in_part, const SkinnedMeshRenderer& new_mesh_renderer);
    // Returns the name of a part's mesh, such as "msh_coat", or an empty string for head and face.
    static std::string GetShinMeshName(PawnObject::MeshType in_part);

private:
    struct Parts {
        Ref<SceneObject> parent_obj;
        std::map<std::string, Ref<SkinnedMeshRenderer>> skins_dic;
    };
    std::vector<Ref<SceneObject>> GetBones(const SkinnedMeshRenderer& mesh);
    SceneObject& AddBone(const SceneObject& bone, const BonesByName& known);

    std::map<PawnObject::MeshType, Parts> parent_dic;
    BonesByName body_bones;
    Ref<SceneObject> top_model;
    Ref<SceneObject> root_bone;
};

}
