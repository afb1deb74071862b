/*
 * Checks how a character model is put together from a skeleton and costume parts, and which parts
 * are chosen when costumes are missing, don't fit or exclude each other. A generator loads a model
 * over several frames and reports it through a callback; the tests run frames and then compare the
 * names of the visible parts. Further tests interrupt the loading at awkward moments and check the
 * error log. The last test attaches a handmade part directly and looks at its bones.
 */
#include "game/world/ModelGenerator.h"

#include "tests/support/GameState.h"

using namespace solvane;

namespace {

using Names = std::set<std::string>;

// The player owns four costumes. The head costumes 9301 and 9101 each fit only one character. The trousers
// 9003 and the top 9002 fit all characters.
struct Wardrobe {
    GameState state;
    SceneObject& place = Scene::Open("Wardrobe").Add("Place");
    // Declared after the engine state and the parent object's scene, so the generator is destroyed
    // before them.
    Own<ModelGenerator> generator;
    // The last finished model, and the number of finished models.
    SceneObject* model = nullptr;
    int finished = 0;

    Wardrobe() {
        // The tables must be in place before the generator is asked for a model, because they
        // decide which parts belong to a costume.
        UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterGalleryMaster",
                          "CharacterCostumeMaster", "CostumeModelMaster", "ConCharacterGroupMaster"});
        state.System().costume = {9301, 9101, 9003, 9002};
        generator = engine::Make<ModelGenerator>(place, [this](ModelGenerator&, SceneObject& made) {
            model = &made;
            ++finished;
        });
    }

    void Steps(int count = 10) {
        for (int i = 0; i < count; ++i)
            state.engine.Step();
    }

    // The names of the visible parts that are attached to the model.
    Names Worn() {
        // Loading takes several frames, so these steps come first. A model must have been finished
        // by then, as `model` is null before the first callback.
        Steps();
        Names worn;
        for (SceneObject* root : {model->Find("jnt_root"), model->Find("jnt_accattach")})
            for (auto& part : root->Children())
                if (part->ActiveSelf() && !part->name.starts_with("jnt")) worn.insert(part->name);
        return worn;
    }

    // Requests a whole new model, while PutsOn changes a costume on the present one.
    Names Wears(int style, ModelGenerator::CostumeParameters costumes, bool forced = false) {
        generator->CreateModel(style, costumes, "", false, forced);
        return Worn();
    }
    Names PutsOn(CostumeType type, int id) {
        generator->SetCostume({type, id});
        return Worn();
    }
};

}

TEST_CASE("a model uses default parts wherever its costumes have no part") {
    Wardrobe wardrobe;
    const Names own = {"head_1001", "face_1001", "top_1001", "bottom_1001"};
    CHECK(wardrobe.Wears(1001, {}) == own);
    CHECK(wardrobe.Wears(1001, {{CostumeType::Glasses, 9004}}) ==
          Names{"head_1001", "face_1001", "top_1001", "bottom_1001", "glasses_9004"});
    // Top 9002 brings no trousers, so the owned trousers 9003 are used and not the bottom of style
    // 1001.
    CHECK(wardrobe.Wears(1001, {{CostumeType::Tops, 9002}}) ==
          Names{"head_1001", "face_1001", "top_9002", "bottom_9003"});
    CHECK(wardrobe.Wears(1001, {{CostumeType::TandB, 9001}}) ==
          Names{"head_1001", "face_1001", "top_9001", "bottom_9001"});
    // Head 9101 doesn't fit this character and is ignored, so the own head stays. The request
    // still switches the body to the owned top and trousers.
    CHECK(wardrobe.Wears(1001, {{CostumeType::Head, 9101}}) ==
          Names{"head_1001", "face_1001", "top_9002", "bottom_9003"});
    // Default parts can be requested for a style that has all parts of its own, but then they aren't shown.
    CHECK(wardrobe.Wears(1001, {}, true) == own);
    // If the player owns no costumes, the character still wears the requested top 9002. Default parts
    // complete the model.
    wardrobe.state.System().costume.clear();
    CHECK(wardrobe.Wears(1001, {{CostumeType::Tops, 9002}}) ==
          Names{"head_101", "face_101", "top_9002", "bottom_1001"});
    // Seven requests so far must have given seven callbacks: a model is reported once, however
    // many parts it loads.
    CHECK(wardrobe.finished == 7);

    wardrobe.generator->CreateModelFromAnotherCharacterId(503, 503);
    CHECK(wardrobe.Worn() == Names{"head_503", "face_503", "top_503", "bottom_503"});
    CHECK(wardrobe.model->name == "X_bone");
    // Without a second argument, the style follows from the id: 201 gives the parts of style 2001.
    wardrobe.generator->CreateModelFromAnotherCharacterId(201);
    CHECK(wardrobe.Worn() == Names{"head_2001", "face_2001", "top_2001", "bottom_2001"});
}

TEST_CASE("putting on a costume removes costumes that can't be combined with the new costume") {
    Wardrobe wardrobe;
    const Names own = wardrobe.Wears(1001, {}, true);
    CHECK(wardrobe.PutsOn(CostumeType::TandB, 9001) ==
          Names{"head_1001", "face_1001", "top_9001", "bottom_9001"});
    CHECK(wardrobe.PutsOn(CostumeType::Tops, 9002) ==
          Names{"head_1001", "face_1001", "top_9002", "bottom_9003"});
    // A top excludes a one-piece costume. The entry for the one-piece costume remains in the list,
    // with id 0 for "nothing worn", so `at` doesn't throw.
    CHECK(wardrobe.generator->GetEquipCostumeList().at(CostumeType::TandB).id == 0);
    const int finished = wardrobe.finished;
    wardrobe.PutsOn(CostumeType::Tops, 9002);
    // Putting on what is already worn must not rebuild the model. PutsOn has run ten frames by
    // now, so a needless rebuild would have been counted.
    CHECK(wardrobe.finished == finished);
    CHECK(wardrobe.PutsOn(CostumeType::Glasses, 9004).contains("glasses_9004"));
    // Id 0 takes a costume off. The glasses stay on until they are taken off as well, and then the
    // model equals the first one.
    CHECK(wardrobe.PutsOn(CostumeType::Tops, 0).contains("top_1001"));
    CHECK(wardrobe.PutsOn(CostumeType::Glasses, 0) == own);
    // The unknown id 12345 must not keep the valid costume 9002 from being worn.
    wardrobe.generator->SetAllCostume(ModelGenerator::CostumeDatas{{9002, true}, {12345, true}});
    CHECK(wardrobe.Worn().contains("top_9002"));
}

TEST_CASE("after taking off a top, a character wears the default one-piece costume again") {
    Wardrobe wardrobe;
    // The rows are set after the Wardrobe is built, because its constructor selects the regular
    // table. Style 1001 gets a top and nothing else here, so the complete outfit after taking off
    // 9002 is just top_1001.
    SetMasterRows("CharacterCostumeMaster", "costumeId,conCharacterGroupId,costumeType,costumeTopType,top\n"
                                            "1001,0,Style,Style,10013\n"
                                            "9002,0,Tops,None,90023\n");
    CHECK(wardrobe.Wears(1001, {{CostumeType::Tops, 9002}}).contains("top_9002"));
    CHECK(wardrobe.PutsOn(CostumeType::Tops, 0) == Names{"top_1001"});
}

TEST_CASE("after a switch to another character, a model has the new character's default head") {
    Wardrobe wardrobe;
    wardrobe.Wears(1001, {}, true);
    wardrobe.Wears(3001, {});
    // A default head remembered from the first character would show up here as head_1001.
    CHECK(wardrobe.PutsOn(CostumeType::Tops, 9002).contains("head_3001"));
}

TEST_CASE("removing a model's generator or parent during loading cancels the loading without errors") {
    Wardrobe wardrobe;
    const ModelGenerator::CostumeParameters none;
    wardrobe.generator->CreateModel(1001, none);
    // The second request comes before any frame has run, so it replaces the first. One callback
    // and one child of `place` must be left.
    wardrobe.generator->CreateModel(2001, none);
    // The model's skeleton is still loading, so the model gets the costume later. `Worn` waits for that.
    wardrobe.generator->SetCostume({CostumeType::Tops, 9002});
    CHECK(wardrobe.Worn().contains("top_9002"));
    CHECK(wardrobe.finished == 1);
    CHECK(wardrobe.place.Children().size() == 1);

    LoggedErrors errors;
    wardrobe.generator->CreateModel(1001, none);
    wardrobe.generator->Release();
    wardrobe.Steps();
    SceneObject& brief = wardrobe.place.AddChild("Brief");
    // This generator outlives its parent object. It counts in the same `finished`, so the last
    // check covers each of the three interrupted loads: a released generator, a removed parent and
    // a destroyed generator.
    auto other = engine::Make<ModelGenerator>(brief, [&](auto&...) { ++wardrobe.finished; });
    other->CreateModel(1001, none);
    // The parent is gone at once, not at the end of the frame, so `brief` must not be used after
    // this line.
    SceneObject::RemoveNow(&brief);
    wardrobe.Steps();
    wardrobe.generator->CreateModel(1001, none);
    wardrobe.generator = nullptr;
    wardrobe.Steps();
    CHECK(wardrobe.finished == 1);
    CHECK(errors.texts.empty());
}

TEST_CASE("a missing skeleton is reported and replaced by the default skeleton") {
    Wardrobe wardrobe;
    SetMasterRows("AnotherCharacterMaster", "anotherCharacterId,exclusiveBone\n101,1\n");
    LoggedErrors errors;
    wardrobe.generator->CreateModelFromAnotherCharacterId(101, 1001, "bone_of_nobody", "nothing");
    CHECK(wardrobe.Worn().size() == 4);
    CHECK(wardrobe.model->name == "bone_1001");
    // The comparison is exact: one message for the missing skeleton, although the model is
    // finished with four parts.
    CHECK(errors.texts == std::vector<std::string>{"the model bone_of_nobody can't be loaded"});
}

TEST_CASE("all parts of a model share the model's bones") {
    Engine engine;
    SceneObject& model = Scene::Open("Model").Add("Model");
    SceneObject& arm = model.AddChild("jnt_root").AddChild("arm");
    const Template part("Sleeve", [](SceneObject& root) {
        auto& mesh = root.AddChild("Mesh").Add<SkinnedMeshRenderer>();
        MeshData form;
        form.Add(forms::Box({1, 1, 1}).BoundTo(1));
        // The part brings its own copies of jnt_root and arm, which the model has too, and a
        // ribbon that the model lacks. The box hangs on bone 1, the arm.
        form.bones = {{"jnt_root"}, {"arm"}, {"ribbon"}};
        mesh.SetMesh(std::make_shared<Mesh>(form));
        SceneObject& bones = root.AddChild("jnt_root");
        bones.AddChild("arm");
        root.AddChild("ribbon");
        mesh.BindTo(root);
        mesh.rootBone = &bones;
    });
    auto& setter = model.Add<AvaterSetter>();
    // The model's skeleton has to be known before Set, which matches the part's bones with it by
    // name.
    setter.SetupRootBone("jnt_root");
    setter.Set(ModelType::Tops, part);
    engine.Step();
    auto mesh = model.GetInChildren<SkinnedMeshRenderer>();
    CHECK(mesh->rootBone == model.Find("jnt_root"));
    // A bone that both have is taken from the model, so the sleeve follows the model's arm. The
    // ribbon has no counterpart and remains the part's own object.
    CHECK(mesh->bones.at(1) == &arm);
    CHECK(mesh->bones.at(2)->name == "ribbon");
    CHECK(mesh->transform().Matrix() == model.transform.Matrix());
    CHECK(mesh->object().Parent()->Find("jnt_root") == nullptr);
    // A second Set of the same type replaces the part. The search includes inactive objects, so a
    // part that was merely hidden would be found.
    setter.Set(ModelType::Tops, part);
    engine.Step();
    CHECK(model.GetAllInChildren<SkinnedMeshRenderer>(true).size() == 1);
}
