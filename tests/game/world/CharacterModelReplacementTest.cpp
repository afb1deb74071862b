/*
 * Puts the mesh of one model onto another model with a different skeleton and checks where the
 * bones end up. `AddMesh` builds a box mesh that lists its bones by name and binds it to a
 * skeleton. The replacement then has to match those names against the skeleton given to
 * `Initialized` and create the ones it lacks.
 */
#include "game/world/CharacterModelReplacement.h"

#include "engine/Engine.h"
#include "engine/scene/Scene.h"

using namespace solvane;

namespace {

SkinnedMeshRenderer& AddMesh(SceneObject& parent, const char* name, std::vector<std::string> boneNames,
                             SceneObject& skeleton) {
    auto& mesh = parent.AddChild(name).Add<SkinnedMeshRenderer>();
    MeshData form = forms::Box({1, 1, 1}).BoundTo(0);
    for (auto& bone : boneNames)
        form.bones.push_back({bone});
    mesh.SetMesh(std::make_shared<Mesh>(form));
    mesh.BindTo(skeleton);
    return mesh;
}

}

TEST_CASE("replacing a mesh of a model also adds the bones that the new mesh needs") {
    Engine engine;
    Scene& scene = Scene::Open("Models");
    SceneObject& model = scene.Add("Model");
    SceneObject& root = model.AddChild("root");
    SceneObject& chest = root.AddChild("chest");
    SceneObject& top = model.AddChild("mdl_top");
    auto& shirt = AddMesh(top, "msh_shirt", {"chest"}, root);

    // A cloak. Its bones `cloak` and `hem` exist only in its own skeleton.
    SceneObject& other = scene.Add("Other").AddChild("root");
    other.AddChild("chest").AddChild("cloak").AddChild("hem");
    auto& cloak = AddMesh(*other.Parent(), "Cloak", {"chest", "cloak", "hem"}, other);

    CharacterModelReplacement replacement;
    replacement.Initialized(model, root);
    CHECK(replacement.RootBoneName() == "root");
    replacement.UpdateMeshRenderer(PawnObject::MeshType::Top, cloak);
    CHECK(shirt.GetMesh() == cloak.GetMesh());
    // `chest` exists in both skeletons, so the model's own bone is used. `cloak` and `hem` are
    // missing and are created below it in the same parent order, which leaves `chest` with one
    // child.
    CHECK(shirt.bones.at(0) == &chest);
    CHECK(shirt.bones.at(1)->Parent() == &chest);
    CHECK(shirt.bones.at(2)->Parent() == shirt.bones.at(1).Get());
    CHECK(chest.Children().size() == 1);

    // The model has no coat yet, so one is added. A second coat replaces the first one.
    replacement.UpdateMeshRenderer(PawnObject::MeshType::Coat, cloak);
    replacement.UpdateMeshRenderer(PawnObject::MeshType::Coat, cloak);
    // The shirt and one coat. The number of bones below `chest` must not grow either, because the
    // second coat finds the bones that the first one used.
    CHECK(top.Children().size() == 2);
    CHECK(chest.Children().size() == 1);
    // The model has no mesh for this type. Nothing is checked afterwards, so the call just has to
    // return.
    replacement.UpdateMeshRenderer(PawnObject::MeshType::Bottom, cloak);

    // An item becomes a new object below the root bone, named after the source mesh, and is bound
    // to the model's bones instead of its own.
    replacement.ItemChange(cloak);
    auto added = root.Find("Cloak")->Get<SkinnedMeshRenderer>();
    CHECK(added->rootBone == &root);
    CHECK(added->bones.at(0) == &chest);
}
