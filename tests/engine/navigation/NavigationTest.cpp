/*
 * Builds small scenes from colliders and checks the paths, agents and rebuilds of the navigation
 * meshes made from them. OpenYard supplies the common ground, and the named points and expected
 * distances depend on the measurements of its blocks, so they must be changed together. Physics
 * queries on the same colliders serve as a second opinion: they show that paths keep clear of
 * walls and that agents stay on the ground.
 */
#include "engine/Engine.h"
#include "engine/navigation/NavAgent.h"
#include "engine/scene/Scene.h"
#include "tests/support/LoggedErrors.h"

using namespace engine;
using Status = NavPath::Status;

namespace {

// The position is the block's centre, so ground of height 1 at y = -0.5 has its surface at y = 0.
// The layer must be the one in AddNavMesh's mask, or the mesh would leave the block out.
SceneObject& AddBlock(Scene& scene, glm::vec3 position, glm::vec3 size) {
    SceneObject& block = scene.Add("Block");
    block.layer = Layers::Number("Ground");
    block.transform.SetPosition(position);
    block.Add<BoxCollider>().size = size;
    return block;
}

void AddNavMesh(Scene& scene) { scene.Add("NavMesh").Add<NavMesh>().layers = Layers::Mask({"Ground"}); }

// Ground 20 metres wide. A wall across its middle can be passed at both ends. Behind the wall, a ramp leads
// to the top of a block. In front of the wall, there is more ground beyond a gap.
Scene& OpenYard() {
    return Scene::Open("Yard", [](Scene& scene) {
        AddNavMesh(scene);
        AddBlock(scene, {0, -0.5f, 0}, {20, 1, 20});
        // The wall reaches from x = -6 to 6 on ground from -10 to 10, which leaves 4 metres free
        // at each end.
        AddBlock(scene, {0, 1, 0}, {12, 2, 1});
        AddBlock(scene, {0, 1.5f, 8}, {6, 3, 4});
        SceneObject& ramp = AddBlock(scene, {5.5f, 1.4f, 8}, {6, 0.2f, 4});
        // Tilts the ramp by about 31 degrees, so it falls 3 metres over 5 metres of x: from the
        // block's upper edge at x = 3 to the ground near x = 8.
        ramp.transform.SetRotation(glm::angleAxis(std::atan2(-3.0f, 5.0f), glm::vec3(0, 0, 1)));
        // This ground begins at z = -12 and the main ground ends at z = -10, so the gap is 2
        // metres wide.
        AddBlock(scene, {0, -0.5f, -16}, {20, 1, 8});
    });
}

constexpr glm::vec3 before = {0, 0, -3}, behind = {0, 0, 3}, top = {0, 3, 8}, beyond = {0, 0, -16};

NavAgent& AddAgent(Scene& scene, glm::vec3 position) {
    SceneObject& object = scene.Add("Agent");
    object.transform.SetPosition(position);
    return object.Add<NavAgent>();
}

// The ray starts one metre higher, so it also hits ground that lies exactly at the point. The
// result is used unchecked: there must be a collider below.
float GroundBelow(glm::vec3 point) {
    return Physics::RayCast(point + glm::vec3(0, 1, 0), {0, -1, 0})->point.y;
}

}

TEST_CASE("paths go around walls and up ramps, but not across gaps") {
    Engine engine;
    OpenYard();
    struct Case {
        glm::vec3 from, to;
        Status status;
        float shortest, longest;
        glm::vec3 end;
    };
    // The bounds come from the geometry. A path from `before` to `behind` that touched the wall's
    // corners would measure 2 * 6.5 + 1 = 14 metres, and the clearance adds a little. The path
    // towards `beyond` ends at z = -9.25, just before the edge, after 6.25 metres. The last two
    // cases have an end or a start far from any ground.
    for (const Case& c : {Case{before, {5, 0, -3}, Status::Complete, 5, 5, {5, 0, -3}},
                          Case{before, behind, Status::Complete, 14, 16, behind},
                          Case{behind, top, Status::Complete, 16, 20, top},
                          Case{before, beyond, Status::Partial, 6, 6.5f, {0, 0, -9.25f}},
                          Case{before, {30, 0, 0}, Status::Invalid, 0, 0, {}},
                          Case{{0, 9, 0}, before, Status::Invalid, 0, 0, {}}}) {
        const NavPath path = NavMesh::FindPath(c.from, c.to);
        CAPTURE(c.to.x);
        CAPTURE(c.to.z);
        CHECK(path.status == c.status);
        CHECK(path.Length() >= c.shortest - 0.01f);
        CHECK(path.Length() <= c.longest + 0.01f);
        CHECK(path.corners.empty() == (c.status == Status::Invalid));
        if (!path.corners.empty()) CHECK(glm::distance(path.corners.back(), c.end) < 0.1f);
        for (size_t i = 1; i < path.corners.size(); ++i)
            for (float part = 0; part < 1; part += 0.1f) {
                // Samples each section in steps of a tenth. A straight line between two corners
                // can leave the surface where the slope changes, so each sample is first put back
                // on the mesh.
                const glm::vec3 feet =
                    *NavMesh::Nearest(glm::mix(path.corners[i - 1], path.corners[i], part));
                // A sphere at body height touches nothing if there is room for a character. It's
                // high enough not to touch the ground itself.
                CHECK(Physics::OverlapSphere(feet + glm::vec3(0, 1, 0), 0.3f).empty());
            }
    }
    // A point inside the wall is moved to the nearest place where a character can stand.
    CHECK(NavMesh::Nearest({0, 0, 0})->z != doctest::Approx(0));
}

TEST_CASE("a navigation agent walks along the ground and stops at the destination") {
    Engine engine;
    NavAgent& agent = AddAgent(OpenYard(), behind);
    agent.speed = 4;
    agent.stoppingDistance = 0.5f;
    agent.SetDestination(top);
    float fastest = 0, highest = 0;
    // The limit of 600 frames ends the loop if the agent gets stuck, and the checks below then
    // fail.
    for (int i = 0; i < 600 && agent.RemainingDistance() > agent.stoppingDistance; ++i) {
        engine.Step();
        fastest = std::max(fastest, glm::length(agent.Velocity()));
        const glm::vec3 feet = agent.transform().Position();
        // Keeps the largest distance between feet and ground over the whole walk, including the
        // ramp.
        highest = std::max(highest, std::abs(feet.y - GroundBelow(feet)));
    }
    CHECK(fastest == doctest::Approx(4));
    CHECK(highest < 0.01f);
    // The last section leads from the ramp onto the block, towards -x, and the agent faces the way
    // it walks.
    CHECK(agent.transform().Forward().x == doctest::Approx(-1).epsilon(0.05));
    for (int i = 0; i < 60; ++i)
        engine.Step();
    CHECK(agent.Velocity() == glm::vec3(0));
    // The agent stops within the stopping distance, but short of the destination itself.
    CHECK(agent.RemainingDistance() > 0);
    CHECK(agent.RemainingDistance() <= 0.5f);

    agent.stoppingDistance = 0;
    agent.SetDestination(behind);
    for (int i = 0; i < 60; ++i)
        engine.Step();
    agent.stopped = true;
    engine.Step();
    // Stopping takes time: one frame after the order, the agent still has more than 3 of its 4
    // metres per second.
    CHECK(glm::length(agent.Velocity()) > 3);
    for (int i = 0; i < 60; ++i)
        engine.Step();
    CHECK(agent.Velocity() == glm::vec3(0));
    const float left = agent.RemainingDistance();
    engine.Step();
    // A stopped agent keeps its path, so it can go on to the same destination without a new order.
    CHECK(agent.RemainingDistance() == left);
    agent.stopped = false;
    for (int i = 0; i < 600; ++i)
        engine.Step();
    CHECK(glm::distance(agent.transform().Position(), behind) < 0.01f);
}

TEST_CASE("if other code moves a navigation agent, the agent continues from the new position") {
    Engine engine;
    Scene& scene = OpenYard();
    NavAgent& agent = AddAgent(scene, before);
    CHECK(agent.IsOnMesh());
    CHECK(agent.RemainingDistance() == 0);
    // Runs the given number of frames and tells whether the agent stood perfectly still. The
    // comparison is exact, so even the smallest drift counts as movement.
    auto staysFor = [&](int frames) {
        const glm::vec3 place = agent.transform().Position();
        for (int i = 0; i < frames; ++i)
            engine.Step();
        return agent.transform().Position() == place && agent.Velocity() == glm::vec3(0);
    };
    // The agent now plans its path but leaves the object where it is, so other code can move it.
    agent.updatePosition = false;
    agent.SetDestination({5, 0, -3});
    CHECK(staysFor(5));
    agent.transform().SetPosition({3, 0, -3});
    // Measured from the new position: from x = 3 to x = 5.
    CHECK(agent.RemainingDistance() == doctest::Approx(2));

    agent.updatePosition = true;
    CHECK_FALSE(staysFor(1));
    // An enabled character controller on the same object keeps the agent from moving it. Once the
    // controller is disabled, the agent walks again.
    auto& controller = agent.object().Add<CharacterController>();
    CHECK(staysFor(5));
    controller.SetEnabled(false);
    CHECK_FALSE(staysFor(1));

    // There is no ground at this destination, so the agent keeps its earlier path.
    agent.SetDestination({30, 0, 0});
    CHECK(glm::distance(agent.Path().corners.back(), {5, 0, -3}) < 0.01f);
    agent.Warp(top);
    CHECK(agent.transform().Position() == top);
    // Warp also drops the old path, or the agent would walk off again.
    CHECK(staysFor(5));
    agent.Warp({30, 0, 0});
    CHECK_FALSE(agent.IsOnMesh());
    CHECK(agent.Path().status == Status::Invalid);
}

TEST_CASE("each open scene has its own navigation mesh, which can be rebuilt after changes in the scene") {
    Engine engine;
    LoggedErrors errors;
    Scene& yard = OpenYard();
    const glm::vec3 far = {100, 0, 0};
    Scene& hall = Scene::Open("Hall", [&](Scene& scene) {
        AddNavMesh(scene);
        SceneObject& floor = scene.Add("Floor");
        floor.layer = Layers::Number("Ground");
        floor.transform.SetPosition(far);
        auto& mesh = floor.Add<MeshCollider>();
        // A flat floor has no thickness, so the order of the corners decides which side is up.
        // Both triangles are wound so that their normals point to +y.
        mesh.vertices = {{-5, 0, -5}, {-5, 0, 5}, {5, 0, 5}, {5, 0, -5}};
        mesh.triangles = {0, 1, 2, 0, 2, 3};
    });
    // A scene without any ground gets an empty mesh, which must not log an error.
    Scene::Open("Void", AddNavMesh);
    engine.Step();
    const NavPath path = NavMesh::FindPath(before, behind);
    CHECK(path.status == Status::Complete);
    CHECK(NavMesh::FindPath(far, far + glm::vec3(3, 0, 0)).status == Status::Complete);
    // Each mesh ends with its scene, so no path leads from one to the other.
    CHECK(NavMesh::FindPath(before, far).status == Status::Invalid);
    Scene::Close(hall);
    engine.Step();
    CHECK_FALSE(NavMesh::Nearest(far));

    auto& mesh = yard.Find("NavMesh")->GetRequired<NavMesh>();
    // Enabling the component again builds the mesh from the colliders that exist at that moment.
    auto remake = [&] {
        mesh.SetEnabled(false);
        mesh.SetEnabled(true);
    };
    remake();
    CHECK(NavMesh::FindPath(before, behind).corners == path.corners);
    // The new wall is as wide as the ground and closes both passages. Until the rebuild, the old
    // mesh still leads past its ends.
    AddBlock(yard, {0, 1, 0}, {20, 2, 1});
    CHECK(NavMesh::FindPath(before, behind).status == Status::Complete);
    remake();
    CHECK(NavMesh::FindPath(before, behind).status == Status::Partial);
    CHECK(errors.texts.empty());
}
