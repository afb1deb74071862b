/*
 * Plays facial expressions on a simple box that has blend shapes, and reads the weights back after
 * each update. An expression is a list of tracks, each with the index of a shape and a curve for
 * its weight. The controller fades to it, plays it and clears it again when it is removed.
 */
#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "game/world/FacialDataList.h"

using namespace solvane;

namespace {

SkinnedMeshRenderer& AddFace(std::initializer_list<float> weights) {
    MeshData form = forms::Box({1, 1, 1});
    for (size_t i = 0; i < weights.size(); ++i)
        form.shapes.push_back({std::to_string(i), std::vector(form.vertices.size(), glm::vec3(0, 0.01f, 0))});
    auto& face = Scene::Open("test").Add("msh_face").Add<SkinnedMeshRenderer>();
    face.SetMesh(std::make_shared<Mesh>(form));
    for (int i = 0; float weight : weights)
        face.SetBlendShapeWeight(i++, weight);
    return face;
}

Battle::FacialDataList Expression(std::vector<FaceEmotionController::Data> tracks) {
    return {.list = std::make_shared<const std::vector<FaceEmotionController::Data>>(std::move(tracks))};
}

}

TEST_CASE("a face changes gradually to a new expression, even if some blend shapes are missing") {
    Engine engine;
    auto& face = AddFace({50, 20});
    FaceEmotionController controller;
    controller.Initialized(&face);
    // The face has two shapes, so the tracks for 7 and -1 have no target and must be skipped
    // without harm.
    auto smile = Expression({{.index = 0, .blend = Curve::Linear(100, 0)}, {.index = 7}, {.index = -1}});
    controller.SetBlendData(&smile, true, true, 0.5f);
    // The first three values are the fade from 50 to 100 in half a second. The last three are the
    // curve itself at 0, 0.25 and 0.5 seconds. The first update still shows the starting weight.
    for (float weight : {50.0f, 75.0f, 100.0f, 100.0f, 75.0f, 50.0f}) {
        controller.PlayableUpdate(0.25f);
        CHECK(face.BlendShapeWeight(0) == doctest::Approx(weight));
    }
    CHECK(face.BlendShapeWeight(1) == 20);
    // The controller outlives the face here, and both calls must cope with that.
    SceneObject::RemoveNow(&face.object());
    CHECK_NOTHROW(controller.PlayableUpdate(0.25f));
    CHECK_NOTHROW(controller.SetBlendData(&smile, true, true, 0));
}

TEST_CASE("a facial expression stays on the face until the expression is removed") {
    Engine engine;
    auto& face = AddFace({50, 20});
    FaceEmotionController controller;
    controller.Initialized(&face);
    auto anger = Expression({{.index = 0, .blend = Curve::Linear(0, 100)}}), other = Expression({});
    CHECK(anger.GetFacialAnimEnd() == 1);
    for (bool loops : {true, false}) {
        controller.SetBlendData(&anger, loops, false, 0);
        CHECK(face.BlendShapeWeight(1) == 0);
        for (int i = 0; i < 5; ++i)
            controller.PlayableUpdate(0.375f);
        // The looping curve shows 0, 37.5, 75, 0 and 37.5: past its end it restarts at 0 and drops
        // the time left over. Without a loop it stays at its last value, 100.
        CHECK(face.BlendShapeWeight(0) == doctest::Approx(loops ? 37.5 : 100));
    }
    // Removing an expression that isn't playing must leave the current one alone.
    controller.RemoveBlendData(&other);
    CHECK(controller.IsBlendData(&anger));
    controller.RemoveBlendData(&anger);
    CHECK_FALSE(controller.IsBlendData(&anger));
    // The weight goes to 0, not back to the 50 that the face had at first.
    CHECK(face.BlendShapeWeight(0) == 0);
}
