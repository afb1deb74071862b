/*
 * Runs the game's cameras in a stepping engine: the cases build a scene or a battle, move the
 * player, enemies or obstacles frame by frame, and check where the camera stands, what it shows
 * and which objects turn transparent. Cases about the free camera share Stroll, which assembles
 * the camera rig around a plain object, while battle cases start from Arena, FieldGame or
 * FreeField and reach the same controller through the HUD. The last cases put a single camera
 * component on a virtual camera through Staged. The camera moves with damping, so most checks
 * follow a settling time, and measurements over many frames keep the worst frame, since an average
 * would hide a short jump.
 */
#include "engine/render/Camera.h"
#include "content/field/Places.h"
#include "content/world/World.h"
#include "engine/cameras/CameraTargetGroup.h"
#include "engine/files/DataFolder.h"
#include "engine/files/Json.h"
#include "engine/navigation/NavMesh.h"
#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleFinishCamera.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/SVCameraComposer.h"
#include "game/field/main/SVCameraFramingTransposer.h"
#include "game/platform/GameDefine.h"
#include "tests/support/Arena.h"
#include "tests/support/FieldGame.h"
#include "tests/support/FreeField.h"
#include "tests/support/GameState.h"

using namespace solvane;

namespace {

// Reads the file anew on each call and returns the first parameter set by value, because the
// parsed data is a temporary. Callers can therefore change their copy, as the battle cases do, and
// still compare with an unchanged field set. An empty list makes at(0) throw.
CameraParameters FieldParameters() {
    const auto text = ReadFile("content/battle/CameraParameterData.json");
    return FromJson<CameraParameterData>(text).camera_parameter_list.at(0);
}

// A target that walks over a plain, followed by the camera.
struct Stroll : GameState {
    // The order of these members matters: Rig() initialises the last one and uses scene, camera
    // and hero, so they must be declared before it.
    Scene& scene = Scene::Open("Stroll");
    Camera& camera = scene.Add("Camera").Add<Camera>();
    SceneObject& hero = scene.Add("Hero");
    CameraController& rig = Rig();

    CameraController& Rig() {
        // The rig is built by a function instead of an authored template, so that it can be tied
        // to this scene's camera through the captured `this`.
        const Template made("Rig", [this](SceneObject& root) { parts::CameraRig(root, camera); });
        auto& controller = made.Instantiate(scene).GetRequired<CameraController>();
        controller.SetCameraparameter(FieldParameters(), 0);
        // The offset of 1.05 m is the same as in Chest(), so the tests measure the very point that
        // the rig is told to follow. Change both together.
        controller.SetTarget(&hero, {0, 1.05f, 0}, true);
        return controller;
    }
    // Adds a solid box on the background layer. `place` is the middle of the box, not its foot: a
    // wall of height 4 at y = 2 reaches from 0 to 4.
    void AddWall(glm::vec3 place, glm::vec3 size) {
        SceneObject& wall = scene.Add("Wall");
        wall.layer = Layers::Number(GameDefine::BG_LAYER);
        wall.transform.SetPosition(place);
        wall.Add<BoxCollider>().size = size;
    }
    // Puts the hero at `to` at once, turned in the direction of the move, and then runs one frame
    // of the given length. Speed therefore results from the distance between two calls, and
    // repeated calls with the same place let time pass while the hero stands.
    void Walk(glm::vec3 to, double seconds) {
        const glm::vec3 way = to - hero.transform.Position();
        // A standing hero keeps the old rotation, because a vector of almost no length has no
        // direction to look in.
        if (glm::length(way) > 1e-4f) hero.transform.SetRotation(LookRotation(way));
        hero.transform.SetPosition(to);
        engine.Step(seconds);
    }
    glm::vec3 Chest() const { return hero.transform.Position() + glm::vec3(0, 1.05f, 0); }
    // The point's position in the picture, from -1 to 1.
    glm::vec2 OnScreen(glm::vec3 point) const {
        // The result is in pixels of a 1280 x 720 picture, with the depth in z. A point behind the
        // camera can also get plausible pixels, so the depth is checked first. Pixel 640 becomes
        // 640 / 1280 * 2 - 1 = 0, the middle, and pixel 1280 becomes 1.
        const glm::vec3 seen = camera.WorldToScreen(point);
        CHECK(seen.z > 0);
        return glm::vec2(seen) / glm::vec2(1280, 720) * 2.0f - 1.0f;
    }
};

}

// Compares the hero's screen speed in successive frames. Steady lagging of the camera changes this
// speed slowly, but trembling changes it from frame to frame, which `jolt` records.
TEST_CASE("the camera keeps the player in view without trembling, at any frame rate") {
    // The last pace mixes frame lengths within one run, since damping that depends on the frame
    // length shows itself when that length changes.
    const std::vector<std::vector<double>> paces = {
        {1.0 / 30}, {1.0 / 60}, {1.0 / 144}, {1.0 / 30, 1.0 / 144, 1.0 / 60, 1.0 / 60}};
    for (const auto& pace : paces) {
        // The longest frame of a pace must stand first in its list, because the limit for the jolt
        // is derived from it.
        const double longest = pace.front();
        CAPTURE(pace.size());
        CAPTURE(longest);
        Stroll stroll;
        glm::vec2 before = {0, 0}, speed = {0, 0};
        float jolt = 0, farthest = 0;
        double time = 0;
        for (int frame = 0; time < 8; ++frame) {
            const double seconds = pace[size_t(frame) % pace.size()];
            time += seconds;
            // Walk in a circle, slightly up and down.
            const float angle = float(time) * 1.3f;
            // The circle has a radius of 4 m and is walked at 1.3 radians per second, so the hero
            // moves at about 5.2 m/s and gets round more than one and a half times in 8 seconds.
            stroll.Walk({4 * std::sin(angle), 0.3f * std::sin(angle * 3), 4 * std::cos(angle)}, seconds);
            const glm::vec2 place = stroll.OnScreen(stroll.Chest());
            // Dividing by this frame's own length makes frames of different length comparable in
            // the mixed pace. Plain distances would jump there even with a perfectly smooth
            // camera.
            const glm::vec2 now = (place - before) / float(seconds);
            // The first second is left out: `before` and `speed` start at zero, not at measured
            // values, and the camera is still settling.
            if (time > 1) {
                // The change of speed times the frame length is the change of the distance per
                // frame. A change of 0.6 per second at 60 frames per second gives 0.01, which is
                // 6.4 pixels.
                jolt = std::max(jolt, glm::length(now - speed) * float(seconds));
                farthest = std::max(farthest, std::max(std::abs(place.x), std::abs(place.y)));
            }
            before = place;
            speed = now;
        }
        // The player must move smoothly on the screen. The distance per frame may change by less than 3
        // pixels at 30 frames per second, and by a quarter of that at 60. The factor 640 converts `jolt` to
        // pixels.
        CHECK(jolt * 640 < 3 * std::pow(longest * 30, 2));
        // From the middle, 0.2 is 128 pixels sideways or 72 pixels up and down.
        CHECK(farthest < 0.2f);
    }
}

// Walks the hero close to the walls and then around the pillar, and tests in each frame that the
// line from chest to camera is free and that the camera isn't inside a wall.
TEST_CASE("no wall comes between the camera and the player") {
    Stroll stroll;
    // A walled yard with a pillar in the middle.
    for (float side : {-6.0f, 6.0f}) {
        stroll.AddWall({side, 2, 0}, {0.3f, 4, 12});
        stroll.AddWall({0, 2, side}, {12, 4, 0.3f});
    }
    stroll.AddWall({0, 2, 0}, {1, 4, 1});
    // This is the floor. Its middle lies 0.1 m below ground and it is 0.2 m thick, so its upper
    // side is at y = 0, where the hero walks.
    stroll.AddWall({0, -0.1f, 0}, {12, 0.2f, 12});
    const uint32_t walls = Layers::Mask({GameDefine::BG_LAYER});
    stroll.engine.Step();
    float nearest = 10;
    for (int frame = 0; frame < 900; ++frame) {
        const float angle = float(frame) / 60 * 1.2f;
        // The first half runs with the vertical axis in the middle and the second half at its
        // lower end, where the floor comes into play as well.
        stroll.rig.free_look_camera->yAxis.value = frame < 450 ? 0.5f : 0;
        // On the circle of 5.4 m the hero comes within 0.45 m of the walls, whose inner sides are
        // at 5.85 m. On the circle of 2 m the pillar gets in the way. The change between the two
        // every 150 frames is a jump of about 3.4 m, which the camera must also survive without
        // ending up behind a wall.
        stroll.Walk(glm::vec3(std::sin(angle), 0, std::cos(angle)) * (frame % 300 < 150 ? 5.4f : 2.0f),
                    1.0 / 60);
        const glm::vec3 eye = stroll.camera.transform().Position(), way = eye - stroll.Chest();
        nearest = std::min(nearest, glm::length(way));
        // `way` isn't normalised, so the ray gets its length separately and ends at the camera.
        // The ray alone would miss a camera that touches a wall from the front, which is why a
        // small sphere is tested too. FAIL ends the case at the first bad frame.
        if (Physics::RayCast(stroll.Chest(), way, {.length = glm::length(way), .layers = walls}) ||
            !Physics::OverlapSphere(eye, 0.1f, walls).empty())
            FAIL("in frame ", frame);
    }
    // Proves that the walls really forced the camera towards the player. Without this check the
    // case could pass in a yard that never restricts the camera.
    CHECK(nearest < 1.5f);
    // In the open the camera keeps its usual distance again.
    stroll.rig.free_look_camera->yAxis.value = 0.5f;
    // Jumps out of the yard, far from its walls. The 180 frames after it give the camera three
    // seconds to move back out.
    stroll.Walk({30, 0, 30}, 1.0 / 60);
    for (int frame = 0; frame < 180; ++frame)
        stroll.Walk({30, 0, 30}, 1.0 / 60);
    CHECK(glm::distance(stroll.camera.transform().Position(), stroll.Chest()) > 3);
}

// Runs the hero beneath a rail first along it and then at a right angle to it, and reads from
// tracked_dolly whether the rail camera is in use.
TEST_CASE(
    "a camera follows the player along a rail, and leaves the rail when the player walks away sideways") {
    Stroll stroll;
    stroll.rig.SetTarget(&stroll.hero, {0, 1.05f, 0}, false);
    auto& rail = stroll.scene.Add("Rail").Add<CameraPath>();
    // Nine points from z = -15 to z = 25 form a straight rail 2.6 m above the ground. It extends
    // beyond both ends of the run, so leaving the rail can't be caused by reaching its end.
    for (float z = -15; z <= 25; z += 5)
        rail.points.push_back({0, 2.6f, z});
    stroll.rig.SetDollyCameraparameter(rail);
    // Moves the hero for four seconds, with `way` as the velocity in metres per second. A run from
    // z = 0 at 4 m/s thus ends just before z = 16, where the second run starts, so the hero
    // doesn't jump in between.
    const auto go = [&](glm::vec3 from, glm::vec3 way) {
        for (int frame = 0; frame < 240; ++frame) {
            stroll.Walk(from + way * float(frame) / 60.0f, 1.0 / 60);
            // The camera gets one second to settle after a start or a change of direction before
            // its distance and picture are checked.
            if (frame < 60) continue;
            const glm::vec3 from_hero = stroll.camera.transform().Position() - stroll.Chest();
            CHECK(glm::length(from_hero) < 9);
            CHECK(glm::all(glm::lessThan(glm::abs(stroll.OnScreen(stroll.Chest())), glm::vec2(0.9f))));
        }
    };
    go({0, 0, 0}, {0, 0, 4});
    CHECK(stroll.rig.tracked_dolly->Enabled());
    // The camera must trail the runner by more than 3 m. Being enabled alone wouldn't show that it
    // moves along the rail.
    CHECK(stroll.camera.transform().Position().z < stroll.hero.transform.Position().z - 3);
    go({0, 0, 16}, {4, 0, 0});
    CHECK(!stroll.rig.tracked_dolly->Enabled());
}

TEST_CASE("any character, post or house that hides the player from the camera becomes transparent") {
    Stroll stroll;
    // Makes a bare renderer without a collider, so this object can influence its own opacity but
    // can't push the camera away.
    const auto look = [&](glm::vec3 place) -> SkinnedMeshRenderer& {
        SceneObject& somebody = stroll.scene.Add("Somebody");
        somebody.transform.SetPosition(place);
        return somebody.Add<SkinnedMeshRenderer>();
    };
    // The camera stands north of the player, at negative z.
    const auto &between = look({0, 0, -2}), &beside = look({0.65f, 0, -2.5f}), &behind = look({0, 0, 2});
    // Lets one second pass with the hero standing at the origin, which is the time that the fades
    // have to finish.
    const auto wait = [&] {
        for (int frame = 0; frame < 60; ++frame)
            stroll.Walk({0, 0, 0}, 1.0 / 60);
    };
    wait();
    CHECK(between.opacity < 0.3f);
    // The comparison with 1 is exact: an object that doesn't hide the player mustn't be faded even
    // slightly.
    CHECK(beside.opacity == 1);
    CHECK(behind.opacity == 1);
    const glm::vec3 near = stroll.camera.transform().Position();
    // This character stands 0.8 m to the side of the camera, not between camera and player, and
    // must fade because of its nearness to the camera.
    const auto& passing = look({near.x + 0.8f, 0, near.z});
    // Places an object 1 m from the camera towards the player, with its nearer side 0.4 m beside
    // the camera whatever its width. For a width of 0.3 the middle is at 0.55, for a width of 6 at
    // 3.4. The two results below therefore differ because of the size and not because of the gap.
    const auto post = [&](float width) -> MeshRenderer& {
        SceneObject& thing = stroll.scene.Add("Post");
        thing.layer = Layers::Number(GameDefine::WAll_01_LAYER);
        thing.transform.SetPosition(near + glm::vec3(0.4f + width / 2, 0, 1));
        thing.Add<BoxCollider>().size = {width, 5, width};
        return thing.Add<MeshRenderer>();
    };
    const auto &lamp = post(0.3f), &long_wall = post(6);
    wait();
    CHECK(passing.opacity < 0.3f);
    CHECK(lamp.opacity < 0.3f);
    CHECK(long_wall.opacity == 1);
    // The renderers `lamp` and `long_wall` refer to go away with their objects, so the two
    // references mustn't be used after this.
    SceneObject::Remove(&lamp.object());
    SceneObject::Remove(&long_wall.object());

    SceneObject& house = stroll.scene.Add("House");
    house.layer = Layers::Number(GameDefine::WAll_01_LAYER);
    // The house reaches from z = -8.6 to z = -0.6, so its front is just 0.6 m from the player and
    // the camera's usual place lies inside it. The camera must stay more than 2 m away and see
    // through the house, instead of squeezing into the gap.
    house.transform.SetPosition({0, 2, -4.6f});
    house.Add<BoxCollider>().size = {8, 4, 8};
    // The sign has no collider of its own. It must fade along with the wall because it is a child
    // of the house.
    const auto &wall = house.Add<MeshRenderer>(), &sign = house.AddChild("Sign").Add<MeshRenderer>();
    wait();
    CHECK(glm::distance(stroll.camera.transform().Position(), stroll.Chest()) > 2);
    CHECK(wall.opacity < 0.3f);
    CHECK(sign.opacity < 0.3f);
    SceneObject::Remove(&house);
    // Four seconds let the camera return to its usual distance, so that `eye` is a resting
    // position. The check after the tree is added compares with it to within 0.1 m.
    for (int second = 0; second < 4; ++second)
        wait();
    const glm::vec3 eye = stroll.camera.transform().Position();
    CHECK(glm::distance(eye, stroll.Chest()) > 3);

    // A trigger isn't solid, so the tree fades, but doesn't push the camera away.
    SceneObject& tree = stroll.scene.Add("Tree");
    tree.layer = Layers::Number(GameDefine::WAll_01_LAYER);
    // The middle of the tree is exactly at the camera, the place where a solid collider would push
    // hardest.
    tree.transform.SetPosition(eye);
    tree.Add<SphereCollider>().trigger = true;
    const auto& crown = tree.Add<MeshRenderer>();
    wait();
    CHECK(crown.opacity < 0.3f);
    CHECK(glm::distance(eye, stroll.camera.transform().Position()) < 0.1f);

    CHECK(between.opacity < 0.3f);
    // Then let the camera follow the centre of a target group. No character stands there, so nothing needs to
    // fade.
    stroll.rig.brain->LiveCamera()->follow->Add<CameraTargetGroup>();
    wait();
    CHECK(between.opacity == 1);
}

// Uses a new scene for each size, gap and side, so no fade or camera position is carried over. The
// sizes are an object as wide as a vending booth might be, a large block and a long low wall.
TEST_CASE("an object that hides one half of the player fades, but a house at that place doesn't") {
    constexpr struct {
        glm::vec3 size;
        // The distance between the object and the line from the player's middle to the camera.
        float aside;
        bool fades;
    } cases[] = {{{1.1f, 1.9f, 0.75f}, 0.12f, true},
                 {{1.1f, 1.9f, 0.75f}, 0.4f, false},
                 {{6, 6, 5}, 0.12f, false},
                 {{30, 2, 0.4f}, 0.12f, false}};
    // Both sides are tried, as a rule that measured the gap with its sign would work on one side
    // and fail on the other.
    for (const auto& [size, aside, fades] : cases)
        for (float side : {-1.0f, 1.0f}) {
            CAPTURE(size.x);
            CAPTURE(aside * side);
            Stroll stroll;
            SceneObject& thing = stroll.scene.Add("Thing");
            thing.layer = Layers::Number(GameDefine::WAll_01_LAYER);
            // The side facing the middle line is at `aside`, the bottom is on the ground and the
            // front is 0.6 m from the player. For a width of 1.1 and a gap of 0.12 the middle is
            // at x = 0.67 and the object covers 0.12 to 1.22.
            thing.transform.SetPosition({side * (aside + size.x / 2), size.y / 2, -0.6f - size.z / 2});
            thing.Add<BoxCollider>().size = size;
            const auto& look = thing.Add<MeshRenderer>();
            for (int frame = 0; frame < 60; ++frame)
                stroll.Walk({0, 0, 0}, 1.0 / 60);
            // Both values are compared exactly, so a fade must be complete after 60 frames and
            // reach 0.
            CHECK(look.opacity == (fades ? 0 : 1));
        }
}

// Moves a post across the line of sight, near the player and then near the camera, and counts how
// often its opacity begins to fall. A second beginning would be visible as flickering.
TEST_CASE("a post that passes between the camera and the player fades only once") {
    for (float distance : {0.6f, 2.6f}) {
        CAPTURE(distance);
        Stroll stroll;
        SceneObject& post = stroll.scene.Add("Post");
        post.layer = Layers::Number(GameDefine::WAll_01_LAYER);
        auto& body = post.Add<BoxCollider>();
        body.size = {0.3f, 5, 0.3f};
        // A trigger doesn't push the camera away.
        body.trigger = true;
        // This is a reference to the live opacity, so each frame of the loop reads the current
        // value without asking the renderer again.
        const float& seen = post.Add<MeshRenderer>().opacity;
        int fades = 0;
        float before = 1, change = 0;
        // A step of 0.04 m per frame is 2.4 m/s, and the whole way takes about 100 frames.
        for (float aside = -2; aside < 2; aside += 0.04f) {
            post.transform.SetPosition({aside, 0, -distance});
            stroll.Walk({0, 0, 0}, 1.0 / 60);
            const float now = seen - std::exchange(before, seen);
            // A fade begins when the opacity falls after it has risen or before it has ever
            // changed. The opacities 1, 0.8, 0.9, 0.7 count as two fades.
            if (now < 0 && change >= 0) ++fades;
            // Frames without a change keep the last direction. In 1, 0.8, 0.8, 0.6 the pause
            // therefore doesn't start a second fade.
            if (now != 0) change = now;
        }
        CHECK(fades == 1);
    }
}

// Compares things held in a nested hand with the body frame by frame, including things that are
// added when the body has already faded.
TEST_CASE("what a faded character holds or wears has the character's opacity, from the first frame") {
    Stroll stroll;
    SceneObject& somebody = stroll.scene.Add("Somebody");
    somebody.transform.SetPosition({0, 0, -2});
    const auto& body = somebody.Add<SkinnedMeshRenderer>();
    // The hand is two levels below the character, so looking at direct children wouldn't be enough
    // to find what it holds.
    SceneObject& hand = somebody.AddChild("Arm").AddChild("Hand");
    const auto hold = [&](Material::Blend blend) -> MeshRenderer& {
        auto& thing = hand.AddChild("Thing").Add<MeshRenderer>();
        thing.Set(forms::Box({0.1f, 2, 0.1f}), std::make_shared<Material>(Color(1), blend));
        return thing;
    };
    const auto& staff = hold(Material::Blend::Solid);
    // Compares the staff in each frame and not just at the end, because a staff that lags one
    // frame behind the body would be visible during the fade.
    const auto walk = [&](int frames) {
        for (; frames > 0; --frames) {
            stroll.Walk({0, 0, 0}, 1.0 / 60);
            CHECK(staff.opacity == body.opacity);
        }
    };
    walk(60);
    CHECK(body.opacity < 0.3f);
    // Both things appear while the body is faded, and a single frame must be enough for the solid
    // one. The one with a transparent material keeps its opacity of 1.
    const auto &sword = hold(Material::Blend::Solid), &warning = hold(Material::Blend::Transparent);
    walk(1);
    CHECK(sword.opacity == body.opacity);
    CHECK(warning.opacity == 1);
    // A thing that the character has put down appears again, and so does everything when the character
    // leaves.
    sword.object().SetParent(nullptr);
    walk(30);
    CHECK(sword.opacity == 1);
    // The camera is on the side of negative z, so at z = 2 the character is behind the player and
    // hides nothing.
    somebody.transform.SetPosition({0, 0, 2});
    walk(30);
    CHECK(staff.opacity == 1);
}

TEST_CASE("an enemy between the camera and the player fades out, but a defeated enemy stays visible") {
    FieldGame game;
    const int id = game.Temp().field_move_parameter.enemyDatas.at(0).generateId;
    game.AddEnemies(id, {0, 0, 4});
    game.Fight(id);
    const auto enemy = game.Enemies(id).at(0);
    enemy->DelAuthority(BattleController::AttackAuthority);
    // Puts the enemy 1 m from the player towards the camera and returns its opacity 20 frames
    // later. The factor (1, 0, 1) removes the height before normalising, so the distance along the
    // ground is exactly 1 m however high the camera is.
    const auto seen = [&] {
        const glm::vec3 player = game.hud.GetPlayerTransform()->transform.Position();
        const glm::vec3 camera = game.hud.camera_controller->main_camera->transform().Position();
        enemy->GetOwner()->SetPos(player + glm::normalize((camera - player) * glm::vec3(1, 0, 1)));
        game.Play(20);
        return enemy->GetOwner()->object().GetInChildren<SkinnedMeshRenderer>()->opacity;
    };
    CHECK(seen() < 0.5f);
    enemy->GetBattleParameter()->SetCurrentHp(0);
    enemy->SendDeadStartState();
    // The second measurement makes sense only in the dead state, so the case stops here if that
    // state isn't reached.
    REQUIRE(game.PlayUntil([&] { return enemy->IsCurrentState("PawnDeadActionState"); }));
    CHECK(seen() == 1);
}

namespace {

// The player's run from one place of a field to the next, at an even speed.
struct Run {
    // Joins the paths between successive spots into one list of corners, beginning at the origin.
    // A spot's y is the z of the world. FindPath gets no scene as an argument, so a Run is built
    // after the field has been opened.
    explicit Run(std::span<const parts::Spot> places) {
        for (const parts::Spot& spot : places) {
            const glm::vec3 from = corners.empty() ? glm::vec3(0) : corners.back();
            for (glm::vec3 corner : NavMesh::FindPath(from, {spot.place.x, 0, spot.place.y}).corners)
                corners.push_back(corner);
        }
    }
    bool IsOver() const { return next == corners.size(); }
    // Advances by `way` metres and carries what is left over past a corner, which keeps the speed
    // even. With 0.1 m to go and a corner after 0.04 m, the remaining 0.06 m lead towards the next
    // corner. After the last corner the place stays there.
    glm::vec3 Go(float way) {
        while (!IsOver()) {
            const glm::vec3 rest = corners[next] - place;
            // The comparison is strict, so the division isn't reached with a length of zero.
            // Repeated corners are skipped by the lines below.
            if (glm::length(rest) > way) return place += rest * (way / glm::length(rest));
            way -= glm::length(rest);
            place = corners[next++];
        }
        return place;
    }

    std::vector<glm::vec3> corners;
    size_t next = 0;
    glm::vec3 place = {0, 0, 0};
};

// Measures how far a point jumps back and forth between frames.
struct Tremble {
    void Add(glm::vec3 point) {
        // Drops the oldest move by shifting it to the end, where the new one overwrites it.
        std::rotate(moves.begin(), moves.begin() + 1, moves.end());
        moves.back() = point - std::exchange(last, point);
        const bool is_back = glm::dot(moves[0], moves[1]) < 0 && glm::dot(moves[1], moves[2]) < 0;
        if (is_back)
            most = std::max(most, std::ranges::min(
                                      {glm::length(moves[0]), glm::length(moves[1]), glm::length(moves[2])}));
    }

    std::array<glm::vec3, 3> moves = {};
    glm::vec3 last = {0, 0, 0};
    float most = 0;
};

}

// Runs through three whole fields at three frame rates, with the view turning at times. It stops
// at the first frame with an obstacle before the camera and judges the other measurements after
// the run.
TEST_CASE(
    "the camera follows a run through each field without trembling, jumping or entering walls and trees") {
    // Unlike in the yard, the layer of the houses and posts counts as an obstacle here too.
    const uint32_t walls = Layers::Mask({GameDefine::BG_LAYER, GameDefine::WAll_01_LAYER});
    const std::pair<const char*, std::span<const parts::Spot>> fields[] = {
        {"Field/Sakuramachi", places::town::talk_spots},
        {"Field/Harbour", places::harbour::talk_spots},
        {"Field/School", places::school::talk_spots}};
    for (const auto& [field, talks] : fields)
        for (int rate : {30, 60, 144}) {
            CAPTURE(field);
            CAPTURE(rate);
            Stroll stroll;
            // The field is opened in addition to the Stroll scene, whose hero and camera stay in
            // use.
            Scene::Open(field, AuthoredScene::Find(field));
            stroll.engine.Step();
            FreeLookCamera& camera = *stroll.rig.free_look_camera;
            const double seconds = 1.0 / rate;
            Tremble tremble;
            float farthest = 0, approach = 0, before = 0;
            double time = 0;
            for (Run run(talks); !run.IsOver(); time += seconds) {
                // The player looks around now and then.
                camera.xAxis.input = std::fmod(time, 5) < 1 ? 0.6f : 0;
                camera.yAxis.value = 0.5f + 0.3f * float(std::sin(time));
                constexpr float speed = 5.5f;
                stroll.Walk(run.Go(speed * float(seconds)), seconds);

                const glm::vec3 chest = stroll.Chest(), eye = stroll.camera.transform().Position();
                const auto hidden = Physics::RayCast(chest, eye - chest,
                                                     {.length = glm::distance(eye, chest), .layers = walls});
                if (hidden || !Physics::OverlapSphere(eye, 0.1f, walls).empty())
                    FAIL("a wall is in the way at ", run.place.x, " ", run.place.z);
                const glm::vec2 seen = glm::abs(stroll.OnScreen(chest));
                farthest = std::max({farthest, seen.x, seen.y});
                const float distance = glm::distance(eye, chest);
                // Records the largest decrease of the distance within one frame. `before` starts
                // at 0, so the first frame gives a negative value and doesn't count.
                approach = std::max(approach, std::exchange(before, distance) - distance);
                // Taking the camera's place relative to the chest removes the run itself, which
                // leaves the camera's own movement.
                if (time > 1) tremble.Add(eye - chest);
            }
            // Guards the other checks: if no path were found, the loop would end at once and the
            // zeros would pass them all. At 5.5 m/s, 20 seconds are 110 m.
            CHECK(time > 20);
            CHECK(farthest < 0.5f);
            CHECK(tremble.most < 0.05f);
            // The camera doesn't jump in front of houses, as these fade: it moves at most 1.2 m in 1/60 s.
            CHECK(approach < 1.2 * 60 * seconds);
        }
}

// Changes the settings while an earlier change is still blending, and watches the radius of the
// middle rig for jumps in each phase.
TEST_CASE("a battle's camera settings blend in, and the field's settings return after the battle") {
    Stroll stroll;
    const CameraParameters field = FieldParameters();
    CameraParameters battle = field;
    battle.MiddleRig = {3, 8};
    battle.fov = 50;
    battle.blend_time = Curve::Linear(0, 1, 1.5f);
    const FreeLookCamera& camera = *stroll.rig.free_look_camera;
    // Runs the given number of frames and returns the largest change of the middle radius within
    // one of them. The result can be ignored to just let time pass, as near the end.
    const auto wait = [&](int frames) {
        float jump = 0;
        for (float before = camera.rigs[1].radius; frames > 0; --frames) {
            stroll.engine.Step();
            jump = std::max(jump,
                            std::abs(camera.rigs[1].radius - std::exchange(before, camera.rigs[1].radius)));
        }
        return jump;
    };
    stroll.rig.BattleStart();
    stroll.rig.CameraParamChange(battle);
    CHECK(wait(45) < 0.1f);
    // After 45 frames half of the 1.5 seconds have passed, so the radius is halfway between the
    // field's value and 8.
    CHECK(camera.rigs[1].radius == doctest::Approx((field.MiddleRig.radius + 8) / 2).epsilon(0.03));
    // A second round of the battle begins.
    stroll.rig.BattleStart();
    // More enemies come, which changes the camera's distance.
    stroll.rig.CameraRigRadiusChange({{4, 4}, {3, 7}, {1, 4}}, Curve::Linear(0, 1, 0.5f));
    // The radius blend of 0.5 seconds starts from wherever the first blend has got to. It must end
    // at exactly 7, while the field of view still arrives at the 50 of the battle's settings.
    CHECK(wait(60) < 0.1f);
    CHECK(camera.rigs[1].radius == 7);
    CHECK(camera.lens.fieldOfView == 50);
    stroll.rig.BattleEnd();
    stroll.rig.StartChangeFOV(field.fov, 0.5f);
    CHECK(wait(40) < 0.2f);
    CHECK(camera.lens.fieldOfView == field.fov);
    // Waits another second, because a battle setting that is still blending could overwrite the
    // restored field of view later.
    wait(60);
    CHECK(camera.lens.fieldOfView == field.fov);
    CHECK(camera.rigs[1].radius == field.MiddleRig.radius);
}

// Checks both sides of the return: the camera must rise by more than a metre within two seconds,
// but at no time move faster than 6 m/s. A jump in a single frame would satisfy the first
// condition alone.
TEST_CASE("after a battle the camera returns slowly to its usual height") {
    Stroll stroll;
    // A reference to the live transform, so later reads give the current position. `low` and
    // `before` are copies for comparison.
    const Transform& eye = stroll.camera.transform();
    stroll.rig.BattleStart();
    CameraParameters battle = FieldParameters();
    battle.MiddleRig = {2, 4.6f};
    stroll.rig.CameraParamChange(battle);
    // Lower the camera, as the shot of the finishing blow does at the end of a battle.
    stroll.rig.free_look_camera->yAxis.value = 0;
    for (int frame = 0; frame < 120; ++frame)
        stroll.engine.Step();
    const float low = eye.Position().y;
    stroll.rig.BattleEnd();
    float fastest = 0;
    for (int frame = 0; frame < 120; ++frame) {
        const glm::vec3 before = eye.Position();
        stroll.engine.Step(1.0 / 60);
        fastest = std::max(fastest, glm::distance(before, eye.Position()) * 60);
    }
    CHECK(eye.Position().y > low + 1);
    CHECK(fastest < 6);
}

TEST_CASE("the stick turns the camera at the speed set in the options, and ends a lock-on") {
    Arena arena;
    arena.AddMember(1001, {0, 0, 0});
    const auto enemies = arena.AddEnemies({501, 501}, {0, 0, 5});
    const auto hud = PlayerUI::instance();
    CameraController& rig = *hud->camera_controller;
    // Returns the direction of view around the vertical axis in degrees, with 0 towards positive z
    // and 90 towards positive x.
    const auto heading = [&] {
        const glm::vec3 way = arena.camera.transform().Forward();
        return glm::degrees(std::atan2(way.x, way.z));
    };
    arena.PlayFor(1);
    const float before = heading();
    hud->camera_horizontal = 1;
    arena.PlayFor(0.5);
    hud->camera_horizontal = 0;
    // The half second without input lets the turning run out before the angle is measured.
    arena.PlayFor(0.5);
    // The remainder brings the difference into -180 to 180 degrees: a turn from 170 to -160 gives
    // -330, which becomes 30. The stick was held for half a second, hence half of the speed per
    // second.
    CHECK(std::remainder(heading() - before, 360) ==
          doctest::Approx(FieldParameters().x_axis.GetSpeed(0) / 2).epsilon(0.05));

    PawnObject &player = *hud->GetPlayerController()->GetOwner(), &enemy = *enemies.front()->GetOwner();
    // A character counts as seen when a point 1 m above its position lies in the picture with a
    // margin of 5 percent on each side, which is 64 and 36 pixels.
    const auto isSeen = [&](const PawnObject& pawn) {
        const glm::vec3 seen = arena.camera.WorldToScreen(pawn.transform().Position() + glm::vec3(0, 1, 0));
        return seen.z > 0 && seen.x > 64 && seen.x < 1216 && seen.y > 36 && seen.y < 684;
    };
    rig.StartLockOn(enemy);
    arena.PlayFor(1);
    for (int frame = 0; frame < 240; ++frame) {
        const float angle = float(frame) / 60;
        // The enemy circles the player at 3 m and 1 radian per second, about 229 degrees in all,
        // so the camera has to turn with it.
        enemy.SetPos(player.transform().Position() + glm::vec3(std::sin(angle), 0, std::cos(angle)) * 3.0f);
        arena.Play();
        if (!isSeen(player) || !isSeen(enemy)) FAIL("out of sight in frame ", frame);
    }
    CHECK(rig.IsLockOnParent(enemy.object()));
    // A tenth of the full deflection is enough to end the lock-on.
    hud->camera_vertical = 0.1f;
    arena.Play();
    CHECK_FALSE(rig.IsLookOn());
    hud->camera_vertical = 0;
    // A lock-on ends when its target is removed.
    rig.StartLockOn(*enemies.back()->GetOwner());
    CHECK(rig.IsLookOn());
    SceneObject::Remove(&enemies.back()->GetOwner()->object());
    arena.PlayFor(0.1);
    CHECK_FALSE(rig.IsLookOn());
    // Losing a target by removal mustn't prevent the next lock-on.
    rig.StartLockOn(enemy);
    CHECK(rig.IsLookOn());
}

namespace {

// The player with one enemy in front.
struct Duel : Arena {
    Duel() {
        AddMember(1001, {0, 0, 0});
        enemy = AddEnemies({501}, {0, 0, 5}).front()->GetOwner();
        player = PlayerUI::instance()->GetPlayerController()->GetOwner();
        PlayFor(1);
    }

    Ref<PawnObject> player, enemy;
};

}

TEST_CASE("a locked-on enemy stays visible beside the player, and the camera comes to rest") {
    Duel arena;
    PawnObject &player = *arena.player, &enemy = *arena.enemy;
    const Transform& eye = arena.camera.transform();
    PlayerUI::instance()->camera_controller->StartLockOn(enemy);
    for (float away : {4.0f, 1.0f, 0.3f}) {
        CAPTURE(away);
        // Places the enemy again in each frame relative to the player, so the distance stays the
        // same even if one of them moves.
        const auto stand = [&](int frames) {
            for (; frames > 0; --frames) {
                enemy.SetPos(player.transform().Position() + glm::vec3(0, 0, away));
                arena.Play();
            }
        };
        stand(180);
        const glm::vec3 before = eye.Forward();
        const glm::vec3 way = enemy.transform().Position() - player.transform().Position();
        // The product is the sideways distance in metres between the two as the camera sees them.
        // More than 0.4 m means that the enemy isn't straight behind the player. At a distance of
        // 0.3 m this can't be reached, so that case is left out.
        if (away > 0.5f) CHECK(std::abs(glm::dot(way, eye.Right())) > 0.4f);
        stand(60);
        // A product above 0.999 means that the view has turned by less than about 2.6 degrees
        // during the last second.
        CHECK(glm::dot(before, eye.Forward()) > 0.999f);
    }
}

TEST_CASE("while the player is locked on to an enemy, the camera turns slowly") {
    Duel arena;
    PawnObject &player = *arena.player, &enemy = *arena.enemy;
    const Transform& eye = arena.camera.transform();
    // Leads the enemy around the player from one angle to the other in three seconds and returns
    // how far the camera has turned. Turns to and fro add up, so swinging is counted as well.
    const auto fight = [&](float from, float to, float away) {
        float quickest = 0, turned = 0;
        glm::vec3 before = eye.Forward();
        for (int frame = 0; frame < 180; ++frame) {
            const float angle = glm::radians(glm::mix(from, to, float(frame) / 180));
            enemy.SetPos(player.transform().Position() +
                         away * glm::vec3(std::sin(angle), 0, std::cos(angle)));
            // The lock-on starts after the enemy has been placed, so it begins with the intended
            // angle.
            if (frame == 0) PlayerUI::instance()->camera_controller->StartLockOn(enemy);
            arena.Play();
            // For the small turns within one frame, the distance between two unit vectors is
            // nearly the angle in radians.
            const float turn = glm::degrees(glm::distance(before, eye.Forward()));
            before = eye.Forward();
            quickest = std::max(quickest, turn * 60);
            turned += turn;
        }
        CHECK(quickest < 100);
        return turned;
    };
    CHECK(fight(170, 170, 3) > 90);
    const glm::vec3 seen = arena.camera.WorldToScreen(enemy.transform().Position());
    CHECK((seen.z > 0 && seen.x > 0 && seen.x < 1280));
    // The enemy passes behind the player at 1 m over 30 degrees, and the camera may turn by less
    // than 45 degrees in total.
    CHECK(fight(170, 200, 1) < 45);
}

TEST_CASE("the camera turns to an off-screen enemy, unless the player is running away") {
    FieldGame game;
    game.AddEnemies(2001, {0, 0, 4});
    game.Fight(2001);
    // The player controls the character by hand, without a lock-on.
    game.hud.GetPlayerController()->is_auto = false;
    game.hud.camera_controller->EndLockOn();
    const PawnObject& player = *game.hud.GetPlayerController()->GetOwner();
    const Transform& eye = game.hud.camera_controller->main_camera->transform();
    glm::vec3 before = eye.Forward();
    // Measures the angle between the views before and after four seconds, with the player running
    // or standing. The next call starts from the view that this one ends with.
    const auto turn = [&](bool runs) {
        game.hud.move_vertical = runs;
        // Keep the enemies behind the player, on the camera's side.
        for (int frame = 0; frame < 240; ++frame) {
            // `before` stays unchanged during the loop, so the enemies keep to the side opposite
            // to the original view even when the camera turns.
            for (const auto& enemy : game.Enemies(2001))
                enemy->GetOwner()->SetPos(player.transform().Position() - before * glm::vec3(3, 0, 3));
            game.Play();
        }
        const float turned = glm::dot(before, eye.Forward());
        before = eye.Forward();
        // Rounding can make the product slightly larger than 1, for which acos has no result.
        return glm::degrees(std::acos(std::min(turned, 1.0f)));
    };
    CHECK(turn(true) < 30);
    CHECK(turn(false) > 60);
}

// Tries 12 combinations of distance and sideways offset in one arena. Each begins with the enemy
// back at z = 5 and a new lock-on.
TEST_CASE("the camera doesn't tilt down steeply when an enemy comes between camera and player") {
    Arena arena;
    arena.AddMember(1001, {0, 0, 0});
    const auto enemies = arena.AddEnemies({501}, {0, 0, 5});
    const auto hud = PlayerUI::instance();
    CameraController& rig = *hud->camera_controller;
    PawnObject &player = *hud->GetPlayerController()->GetOwner(), &enemy = *enemies.front()->GetOwner();
    arena.PlayFor(1);
    for (float away : {0.8f, 2.0f, 3.5f, 5.0f})
        for (float aside : {0.0f, 0.3f, -1.0f}) {
            enemy.SetPos({0, 0, 5});
            rig.StartLockOn(enemy);
            arena.PlayFor(1.5);
            float steepest = 0;
            for (int frame = 0; frame < 180; ++frame) {
                // The enemy moves from beside the player towards the camera, and then stays behind the
                // player.
                const float part = std::min(1.0f, float(frame) / 40);
                // The player stands at the origin, so the camera's position without its height is
                // also the direction from the player to the camera.
                const glm::vec3 eye = arena.camera.transform().Position() * glm::vec3(1, 0, 1);
                const glm::vec3 way = frame < 40 ? glm::normalize(eye) : glm::vec3(0, 0, -1);
                // During the first 40 frames the enemy moves outwards evenly: with a distance of 2
                // m, it has gone 1 m after 20 frames.
                enemy.SetPos(way * away * part + glm::vec3(aside, 0, 0));
                arena.Play();
                // The y of the direction of view is the sine of the tilt, so the limit of -0.55 is
                // about 33 degrees below the horizontal.
                steepest = std::min(steepest, arena.camera.transform().Forward().y);
            }
            CHECK(steepest > -0.55f);
            rig.EndLockOn();
            arena.PlayFor(1);
            const glm::vec3 seen =
                arena.camera.WorldToScreen(player.transform().Position() + glm::vec3(0, 1, 0));
            CHECK(seen.z > 0);
        }
}

TEST_CASE("a lock-on near a wall doesn't move the camera too close to the player's character") {
    Arena arena;
    arena.AddMember(1001, {0, 0, 1});
    const auto enemies = arena.AddEnemies({501}, {0, 0, 6});
    SceneObject& wall = arena.camera.object().scene()->Add("Wall");
    wall.layer = Layers::Number(GameDefine::WAll_01_LAYER);
    wall.transform.SetPosition({0, 2, -2});
    wall.Add<BoxCollider>().size = {12, 6, 0.4f};
    const auto hud = PlayerUI::instance();
    CameraController& rig = *hud->camera_controller;
    const glm::vec3 chest =
        hud->GetPlayerController()->GetOwner()->transform().Position() + glm::vec3(0, 1.05f, 0);
    // Returns the smallest distance within one second, so a short approach at the start or end of
    // a lock-on counts too.
    const auto nearest = [&] {
        float least = 10;
        for (int frame = 0; frame < 60; ++frame) {
            arena.Play();
            least = std::min(least, glm::distance(chest, arena.camera.transform().Position()));
        }
        return least;
    };
    // The result isn't used. This call gives the camera a second to settle in front of the wall,
    // whose near side is 2.8 m behind the player.
    nearest();
    // The second round begins from the state that ending the first lock-on has left.
    for (int round = 0; round < 2; ++round) {
        rig.StartLockOn(*enemies.front()->GetOwner());
        CHECK(nearest() > 2);
        rig.EndLockOn();
        CHECK(nearest() > 2);
    }
}

TEST_CASE("the finish camera is placed where no wall hides the defeated character") {
    Stroll stroll;
    auto& finish = AuthoredTemplate::Find("Battle/FinishCamera")
                       ->Instantiate(stroll.scene)
                       .GetRequired<BattleFinishCamera>();
    // Two walls leave only one corner open for the camera.
    stroll.AddWall({0, 1, 1}, {10, 4, 0.2f});
    stroll.AddWall({1, 1, 0}, {0.2f, 4, 10});
    stroll.engine.Step();
    // Repeats the placement and goes through the first arguments 0, 1 and 2 in turn, so a good
    // place found once by luck isn't enough.
    for (int attempt = 0; attempt < 20; ++attempt) {
        finish.EnableFinishCamera(attempt % 3, stroll.hero);
        REQUIRE(finish.IsEnableCamera());
        // Without a blend time the view changes at once, so one frame is enough to measure the
        // finish camera's own position.
        stroll.rig.SetBlendTime(0);
        stroll.engine.Step();
        const glm::vec3 eye = stroll.camera.transform().Position();
        CHECK((eye.x < 1 && eye.z < 1));
        CHECK(glm::length(stroll.OnScreen({0, 0.7f, 0})) < 0.2f);
        finish.DisableFinishCamera();
        stroll.engine.Step();
        // One frame after it is disabled, the rig's camera must show the hero near the middle
        // again.
        CHECK(glm::length(stroll.OnScreen(stroll.Chest())) < 0.3f);
    }
    // These walls close the last open corner. With no suitable place left, the finish camera must
    // stay off.
    stroll.AddWall({0, 1, -1}, {10, 4, 0.2f});
    stroll.AddWall({-1, 1, 0}, {0.2f, 4, 10});
    stroll.engine.Step();
    finish.EnableFinishCamera(0, stroll.hero);
    CHECK_FALSE(finish.IsEnableCamera());
}

TEST_CASE("a running player keeps the direction when the camera changes to another view") {
    FreeField game(2);
    const auto hud = PlayerUI::instance();
    const Transform& eye = hud->camera_controller->main_camera->transform();
    using Steer = std::function<void(glm::vec2)>;
    // The three ways to steer share one signature, so the same run can be tested with each. The
    // vector's y is forwards and its x is to the right.
    const Steer keyboard = [](glm::vec2 way) {
        Input::Set("<Keyboard>/w", way.y);
        Input::Set("<Keyboard>/d", way.x);
    };
    // A thumb never holds a stick quite still.
    const Steer gamepad = [](glm::vec2 way) {
        way.x += 0.1f * way.y * float(std::sin(Time::Now() * 12));
        Input::Set("<Gamepad>/leftStick/up", way.y);
        Input::Set("<Gamepad>/leftStick/right", way.x);
    };
    const Steer thumb = [&](glm::vec2 way) {
        constexpr glm::vec2 rest = {200, 560};
        // The finger is pressed down anew when the HUD reports no forward movement, and otherwise
        // just moved. Steering forwards takes it from y = 560 to y = 500, since the y of the
        // screen points down.
        if (hud->move_vertical == 0) game.fingers.Press(rest);
        game.fingers.Move(rest + 60.0f * glm::vec2(way.x, -way.y), way != glm::vec2(0));
    };
    // The player runs along the breakwater. In front of the lighthouse, the view changes to a camera that
    // looks at the player from the sea.
    const auto hero = hud->GetPlayerController()->GetOwner();
    // Brings the player back to the start, facing positive x, and turns the camera behind the
    // character. The frames between let the new position take effect and the view settle.
    const auto begin = [&] {
        hero->SetPos({19, 0, 59});
        hero->transform().SetRotation(FromDegrees({0, 90, 0}));
        game.StepFrames(2);
        hud->camera_controller->ResetCameraRotation();
        game.StepFrames(30);
    };
    Input::ConnectGamepad(true);
    for (const auto& [name, steer] :
         {std::pair("keyboard", keyboard), {"gamepad", gamepad}, {"thumb", thumb}}) {
        CAPTURE(name);
        begin();
        REQUIRE(eye.Forward().x > 0.9f);
        // Steers in each frame instead of once, because the gamepad's small sideways sway depends
        // on the time.
        for (int frame = 0; frame < 150; ++frame) {
            steer({0, 1});
            game.StepFrames(1);
        }
        // The view now points back along the path, so forwards in the new picture would lead the
        // player back. Having got past x = 30 shows that the old direction was kept.
        CHECK(eye.Forward().x < 0);
        CHECK(PlayersPlace().x > 30);
        // When the player steers in another direction, or releases the stick and steers again, the direction
        // is relative to the new view.
        for (glm::vec2 way : {glm::vec2(1, 1), {0, 0}, {0, 1}}) {
            steer(way);
            game.StepFrames(10);
            const glm::vec3 before = PlayersPlace();
            game.StepFrames(8);
            const glm::vec3 moved = PlayersPlace() - before;
            // Measures how far the player has moved in the steered direction as the new view shows
            // it. With the stick released there is no direction to check.
            if (way != glm::vec2(0))
                CHECK(glm::dot(moved, eye.Right() * way.x + eye.Forward() * way.y) > 0.2f);
        }
        // Everything is released before the next device begins, so its run doesn't inherit a held
        // direction.
        steer({0, 0});
        game.StepFrames(10);
    }
    // Move the player away from the lighthouse while the forward key is held. The view changes back to the
    // player's own camera. When this camera turns, the running player must turn as well.
    begin();
    keyboard({0, 1});
    game.StepFrames(150);
    hero->SetPos({10, 0, 59});
    game.StepFrames(20);
    const glm::vec3 way = hero->transform().Forward(), seen = eye.Forward();
    // The running direction must differ from the view by more than about 26 degrees here.
    // Otherwise the held key wouldn't be keeping a direction from the earlier view, and the check
    // below would prove nothing about that.
    REQUIRE(glm::dot(way, seen) < 0.9f);
    Input::Set("<Gamepad>/rightStick/right", 1);
    game.StepFrames(20);
    Input::Set("<Gamepad>/rightStick/right", 0);
    game.StepFrames(20);
    const float turned = glm::cross(seen, eye.Forward()).y;
    CHECK(std::abs(turned) > 0.5f);
    // The y of each cross product is the sine of a turn, with its sign showing to which side. The
    // product is positive if player and camera have turned to the same side, and the limit also
    // demands a turn of noticeable size.
    CHECK(glm::cross(way, hero->transform().Forward()).y * turned > 0.25f);
}

// The camera components SVCameraComposer and SVCameraFramingTransposer

namespace {

// One virtual camera with a component of the type `Stage`, and the objects that the camera follows and looks
// at.
template <class Stage> struct Staged {
    Engine engine;
    Scene& scene = Scene::Open("Stage");
    Camera& camera = scene.Add("Camera").Add<Camera>();
    SceneObject &followed = scene.Add("Followed"), &seen = scene.Add("Seen");
    VirtualCamera& eye = scene.Add("Eye").Add<VirtualCamera>();
    Stage& stage = eye.object().Add<Stage>();

    Staged() {
        // The brain transfers the virtual camera's result to the real camera, through which
        // Place() then measures.
        camera.object().Add<CameraBrain>();
        eye.follow = &followed;
        eye.lookAt = &seen;
    }
    // The object's position in the picture, from 0 to 1.
    glm::vec2 Place(const SceneObject& object) const {
        return glm::vec2(camera.WorldToScreen(object.transform.Position())) / glm::vec2(1280, 720);
    }
};

// Allows a deviation of about 4 pixels sideways or 2 pixels up and down.
bool Near(glm::vec2 one, glm::vec2 other) { return glm::distance(one, other) < 0.003f; }

}

TEST_CASE("SVCameraComposer turns the camera so that the target appears at the configured screen position") {
    Staged<SVCameraComposer> staged;
    // Without damping a single frame must bring the target to its place, so each position below
    // needs just one step.
    staged.stage.m_HorizontalDamping = staged.stage.m_VerticalDamping = 0;
    const std::pair<glm::vec3, glm::vec2> cases[] = {{{5, 3, 2}, {0.5f, 0.5f}},
                                                     {{-3, -4, -6}, {0.5f, 0.5f}},
                                                     {{0.5f, 6, 0.5f}, {0.5f, 0.5f}},
                                                     {{3, 0, 8}, {0.3f, 0.5f}},
                                                     {{3, 0, 8}, {0.5f, 0.7f}}};
    for (auto [place, point] : cases) {
        staged.stage.m_ScreenX = point.x;
        staged.stage.m_ScreenY = point.y;
        staged.seen.transform.SetPosition(place);
        staged.engine.Step();
        CHECK(Near(staged.Place(staged.seen), point));
    }
    // A target straight above the camera doesn't turn the camera over.
    const glm::quat before = staged.camera.transform().Rotation();
    staged.seen.transform.SetPosition({0, 9, 0});
    staged.engine.Step();
    // Exact equality is required: the direction straight up gives no usable heading, so the camera
    // has to keep its rotation.
    CHECK(staged.camera.transform().Rotation() == before);

    // The camera slowly follows a target that leaves SoftGuideRect, and always keeps the target inside
    // HardGuideRect.
    staged.stage.SetSoftGuideRect({0.4f, 0.4f, 0.6f, 0.6f});
    staged.stage.SetHardGuideRect({0.2f, 0.2f, 0.8f, 0.8f});
    staged.stage.m_HorizontalDamping = 2;
    staged.stage.m_ScreenX = 0.5f;
    staged.eye.SetPreviousState(false);
    staged.seen.transform.SetPosition({0, 0, 8});
    staged.engine.Step();
    staged.seen.transform.SetPosition({5, 0, 8});
    staged.engine.Step();
    // After the jump, one frame moves the target just as far as the right edge of the hard
    // rectangle, in spite of the damping.
    CHECK(staged.Place(staged.seen).x == doctest::Approx(0.8f).epsilon(0.01));
    for (int frame = 0; frame < 240; ++frame)
        staged.engine.Step();
    // The camera stops following once the target has reached the right edge of the soft rectangle
    // at 0.6. It doesn't go on to the 0.5 of m_ScreenX.
    CHECK(staged.Place(staged.seen).x == doctest::Approx(0.6f).epsilon(0.01));
}

TEST_CASE("SVCameraFramingTransposer keeps the followed object at the configured screen position") {
    Staged<SVCameraFramingTransposer> staged;
    SVCameraFramingTransposer& body = staged.stage;
    body.m_ScreenY = 0.7f;
    body.m_CameraDistance = 5;
    // The curve rises from 0.5 at a distance of 0 to 2.5 at 10.
    body.m_z_damping_curve = Curve::Linear(0.5f, 2.5f, 10);
    staged.seen.transform.SetPosition({3, 9, 2});
    staged.engine.Step();
    CHECK(Near(staged.Place(staged.followed), {0.5f, 0.7f}));
    CHECK(staged.camera.WorldToScreen({0, 0, 0}).z == doctest::Approx(5));
    // The damping curve depends on the horizontal distance |x| + |z| between the two objects. The distance is
    // 3 + 2 = 5, for which the curve has the value 1.5.
    CHECK(body.m_ZDamping == doctest::Approx(1.5f));

    auto& group = staged.followed.Add<CameraTargetGroup>();
    std::vector<SceneObject*> members;
    // The members are at (-4, -1, -2), (0, 0, 0) and (7, 1.75, 3.5). They lie unevenly around the
    // followed object, so keeping that object in the picture wouldn't be enough to show them all.
    for (float x : {-4.0f, 0.0f, 7.0f}) {
        members.push_back(&staged.scene.Add("Member"));
        members.back()->transform.SetPosition({x, x / 4, x / 2});
        group.members.push_back({members.back()});
    }
    using Mode = SVCameraFramingTransposer::AdjustmentMode;
    for (Mode mode : {Mode::ZoomOnly, Mode::DollyOnly, Mode::DollyThenZoom}) {
        CAPTURE(int(mode));
        body.m_AdjustmentMode = mode;
        body.m_MaximumFOV = 100;
        body.m_ScreenY = 0.5f;
        staged.eye.SetPreviousState(false);
        // Ten seconds at 60 frames per second are enough for the damped distance and zoom to come
        // to rest.
        for (int frame = 0; frame < 600; ++frame)
            staged.engine.Step();
        for (const SceneObject* member : members) {
            const glm::vec2 place = staged.Place(*member);
            CHECK((place.x > 0.02f && place.x < 0.98f && place.y > 0.02f && place.y < 0.98f));
        }
        // Moving the camera alone must be enough in this mode, so the lens keeps the angle set on
        // the virtual camera.
        if (mode == Mode::DollyOnly) CHECK(staged.camera.fieldOfView == staged.eye.lens.fieldOfView);
    }
}
