/*
 * Exchanges skinned meshes by copying objects and matching bones by name. Initialized has to run
 * first: it stores the model and root bone that the other methods use, and indexes the meshes
 * under each named group in `parent_dic`. UpdateMeshRenderer changes an indexed mesh in place, or
 * creates it, while GetBones translates the new mesh's bones to the model's and AddBone copies
 * those it lacks.
 */
#include "game/world/CharacterModelReplacement.h"

namespace solvane {

using MeshType = PawnObject::MeshType;

static const std::map<std::string, MeshType> parent_obj_name = {{"mdl_bottom", MeshType::Bottom},
                                                                {"mdl_face", MeshType::Face},
                                                                {"mdl_hair", MeshType::head},
                                                                {"mdl_top", MeshType::Top}};

// Copies an object with all its children. The only components that are copied are skinned meshes.
static Own<SceneObject> Copy(const SceneObject& original) {
    auto copy = engine::Make<SceneObject>(original.name);
    copy->layer = original.layer;
    copy->tag = original.tag;
    copy->SetActive(original.ActiveSelf());
    copy->transform.SetLocalPosition(original.transform.LocalPosition());
    copy->transform.SetLocalRotation(original.transform.LocalRotation());
    copy->transform.SetLocalScale(original.transform.LocalScale());
    if (auto mesh = original.Get<SkinnedMeshRenderer>()) {
        auto& made = copy->Add<SkinnedMeshRenderer>();
        made.SetMesh(mesh->GetMesh());
        made.materials = mesh->materials;
        made.properties = mesh->properties;
        // These references still lead to the original's skeleton. ItemChange and
        // UpdateMeshRenderer bind the copied mesh to the model's bones afterwards.
        made.bones = mesh->bones;
        made.rootBone = mesh->rootBone;
        made.castsShadow = mesh->castsShadow;
        made.renderingLayers = mesh->renderingLayers;
    }
    for (auto& child : original.Children())
        copy->AddChild(Copy(*child));
    return copy;
}

void CharacterModelReplacement::Initialized(SceneObject& in_top_model, SceneObject& in_root_bone) {
    top_model = &in_top_model;
    root_bone = &in_root_bone;
    body_bones = BonesFrom(in_root_bone);
    in_top_model.Visit([this](const SceneObject& object) {
        if (!object.ActiveSelf()) return false;
        auto type = parent_obj_name.find(object.name);
        // The first active object found for a type becomes its group; later ones with the same
        // name are ignored.
        if (type == parent_obj_name.end() || parent_dic.contains(type->second)) return true;
        Parts& parts = parent_dic[type->second];
        parts.parent_obj = const_cast<SceneObject*>(&object);
        for (auto& mesh : object.GetAllInChildren<SkinnedMeshRenderer>())
            parts.skins_dic.emplace(mesh->object().name, mesh);
        return true;
    });
}

void CharacterModelReplacement::ItemChange(const SkinnedMeshRenderer& in_mesh) {
    auto& mesh = root_bone->AddChild(Copy(in_mesh.object())).GetRequired<SkinnedMeshRenderer>();
    // `body_bones` was collected in Initialized, so it doesn't contain bones that
    // UpdateMeshRenderer has added since.
    mesh.UseBones(body_bones);
    mesh.rootBone = root_bone;
}

std::string CharacterModelReplacement::GetShinMeshName(MeshType in_part) {
    switch (in_part) {
    case MeshType::Top:
        return "msh_shirt";
    case MeshType::Coat:
        return "msh_coat";
    case MeshType::Bottom:
        return "msh_pants";
    default:
        return "";
    }
}

void CharacterModelReplacement::UpdateMeshRenderer(MeshType in_part,
                                                   const SkinnedMeshRenderer& new_mesh_renderer) {
    // No group object is listed for the coat. Its mesh is kept in the group of the top, next to
    // the shirt, under its own name.
    auto group = parent_dic.find(in_part == MeshType::Coat ? MeshType::Top : in_part);
    if (group == parent_dic.end()) return;
    // The lookup inserts a null entry if the group has no such mesh; the block below then fills it
    // with a copy.
    Ref<SkinnedMeshRenderer>& mesh = group->second.skins_dic[GetShinMeshName(in_part)];
    if (!mesh) {
        SceneObject& made = group->second.parent_obj->AddChild(Copy(new_mesh_renderer.object()));
        mesh = made.Get<SkinnedMeshRenderer>();
        mesh->rootBone = root_bone;
    }
    auto bones = GetBones(new_mesh_renderer);
    mesh->materials = new_mesh_renderer.materials;
    mesh->SetMesh(new_mesh_renderer.GetMesh());
    mesh->bones = std::move(bones);
}

std::vector<Ref<SceneObject>> CharacterModelReplacement::GetBones(const SkinnedMeshRenderer& mesh) {
    // Collected afresh on each call, so bones that an earlier call added below the model are found
    // instead of being copied again.
    BonesByName known = BonesFrom(*top_model);
    log::Info("root_bone_rength -> {} skin_bone_rength -> {}", known.size(), mesh.bones.size());
    std::vector<Ref<SceneObject>> bones;
    // Suppose the model has "spine", and the mesh needs "ribbon_1" and its child "ribbon_2". The
    // first is copied under "spine" together with its child, so the second is already known when
    // its turn comes.
    for (const Ref<SceneObject>& bone : mesh.bones) {
        if (bone && !known.contains(bone->name))
            // AddBone copies the bone with all its children, so add the children to the known bones as well.
            known.merge(BonesFrom(AddBone(*bone, known)));
        // A skinned mesh refers to its bones by index, so the result keeps the order and length of
        // the source list, including null entries.
        bones.push_back(bone ? known.at(bone->name) : nullptr);
    }
    return bones;
}

SceneObject& CharacterModelReplacement::AddBone(const SceneObject& bone, const BonesByName& known) {
    auto parent = bone.Parent() ? known.find(bone.Parent()->name) : known.end();
    // Copy keeps the local transform, so below the parent of the same name the bone has the same
    // offset as in its source skeleton.
    SceneObject& made =
        parent == known.end() ? top_model->scene()->Add(Copy(bone)) : parent->second->AddChild(Copy(bone));
    log::Info("new_bone -> {}", made.DebugName());
    return made;
}

}
