/*
 * Checks how a quest's character behaves in the field while he follows the player, guides the
 * player to a goal or is tailed. NpcField puts a controller into the open scene and waits for the
 * character; the tests then move the player, play frames and compare the character's place,
 * direction and opacity with what they expect. The events that a tailed character raises collect
 * in `told`. Begin must come before Place or Walks, which read the controller that it stores.
 */
#include "engine/animation/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Renderer.h"
#include "game/field/events/CheckPointEvent.h"
#include "game/field/main/CameraController.h"
#include "game/field/scene/QuestNPCController.h"
#include "tests/support/FieldGame.h"

using namespace solvane;

namespace {

// Proc returns None on each call, so the event doesn't finish by itself and lasts until a test
// passes it to DestroyEvent.
struct Stop final : EventBase {
    MainStateEvent Proc() override { return MainStateEvent::None; }
};

// A field with a quest's character in the middle. The character looks south (+z).
struct NpcField : FieldGame {
    using FieldGame::FieldGame;
    // Event ids in the order in which they were raised. With the `watchful` settings, 1 means that
    // the player has lost the character and 2 that the character has noticed the player.
    std::vector<int> told;
    QuestNPCController* controller = nullptr;

    // Sets up the controller before its object joins the scene, so that no frame runs with half of
    // the settings. The character can appear some frames later, hence the wait. Without a
    // character there is nothing to return a reference to, so the helper throws.
    QuestNPCObject& Begin(QuestNPCController::NPCType type, std::vector<AdvancePositionParameter> way = {},
                          CautionParameter caution = {}, std::string model = "") {
        auto made = Make<SceneObject>("Npc");
        controller = &made->Add<QuestNPCController>();
        controller->object_parameter.addressable_name = std::move(model);
        controller->npc_type = type;
        controller->move_parameter = {2, 360, 8, 0.5f, 4};
        controller->advance_position_list = std::move(way);
        controller->caution_parameter = caution;
        // The callback keeps a pointer to this NpcField, which must therefore stay in place as
        // long as the controller can call it.
        controller->caution_retry_action = [this](int event) { told.push_back(event); };
        controller->SetQuestStart();
        Scene::FindOpen("Field")->Add(std::move(made));
        if (!PlayUntil([&] { return bool(controller->Npc()); })) throw Error("nobody came");
        return *controller->Npc();
    }
    void PlayerAt(glm::vec3 place) {
        hud.GetPlayerTransform()->transform.SetPosition(place);
        Play(5);
    }
    // One second counts as 60 frames, and the cast drops any fraction of a frame: 0.5 seconds are
    // 30 frames.
    void PlayFor(float seconds) { Play(int(seconds * 60)); }
    glm::vec3 Place() const { return controller->Npc()->transform().Position(); }
    // Whether the character moves within half a second.
    bool Walks() {
        const glm::vec3 before = Place();
        PlayFor(0.5f);
        // Turning on the spot or a tiny shift stays below 0.3 m and doesn't count as walking. The
        // check itself plays 30 frames, so the character may stand elsewhere after each call.
        return glm::distance(before, Place()) > 0.3f;
    }
};

constexpr CautionParameter watchful = {.visibility = 90,
                                       .eyesight = 6,
                                       .foundLimitDistance = 1,
                                       .findDistance = 7,
                                       .colliderSize = 2,
                                       .cautionTimeMax = 1,
                                       .tracking_limit_event_id = 1,
                                       .found_event_id = 2,
                                       .roop_flag = true,
                                       .found_area_flag = true};

}

TEST_CASE("after a story scene, a quest's NPC follows the player again") {
    NpcField game;
    game.PlayerAt({0, 0, 6});
    game.Begin(QuestNPCController::NPCType::Follow);
    game.PlayerAt({0, 0, 7});
    CHECK(game.Walks());
    const auto story = game.events.CreateEvent<Stop>(EventData("story"));
    game.Play();
    CHECK_FALSE(game.Walks());
    game.events.DestroyEvent(story);
    CHECK(game.Walks());
    // While a pop-up asks the player a question, `IsPlayerMove` is false, and the NPC stands still.
    game.hud.IsPlayerMove = false;
    game.Play();
    CHECK_FALSE(game.Walks());
    game.hud.IsPlayerMove = true;
    game.PlayFor(4);
    CHECK(glm::distance(game.Place(), {0, 0, 7}) < 1);
    CHECK_FALSE(game.Walks());
    // The NPC also follows when the player is teleported, and never blocks the player's way.
    game.PlayerAt({0, 0, -9});
    // The player has jumped 16 m, and PlayerAt plays just 5 frames. That is too short for walking,
    // so the NPC must have been moved too.
    CHECK(glm::distance(game.Place(), {0, 0, -9}) < 2);
    CHECK(Physics::OverlapSphere(game.Place() + glm::vec3(0, 1, 0), 0.2f).empty());
}

TEST_CASE("a quest's NPC stands still and ignores the player while the player fights") {
    using enum QuestNPCController::NPCType;
    for (const auto type : {Follow, Advance, Caution}) {
        CAPTURE(int(type));
        NpcField game;
        const int gang = game.Temp().field_move_parameter.enemyDatas.at(0).generateId;
        game.AddEnemies(gang, {8, 0, -6});
        game.PlayerAt({0, 0, -3});
        CautionParameter caution = watchful;
        // The wider distance keeps the player's jumps in this test from counting as losing the
        // character.
        caution.findDistance = 30;
        game.Begin(type, {{{0, 0, 9}}}, caution);
        // A follower starts only 3 m from the player and may have no reason to walk, so he is
        // exempt. The inner parentheses are needed because doctest can't take apart an expression
        // with `||`.
        CHECK((type == Follow || game.Walks()));
        game.Fight(gang);
        // The player now stands 3.5 m south of the character, in the direction of the route. A
        // watchful character would raise event 2 here if there were no battle.
        game.PlayerAt(game.Place() + glm::vec3(0, 0, 3.5f));
        CHECK_FALSE(game.Walks());
        CHECK(game.told.empty());
        // Moves the player behind the character before the battle ends; otherwise the tailed
        // character could notice the player at once and the last check would fail.
        game.PlayerAt(game.Place() - glm::vec3(0, 0, 3.5f));
        game.Temp().debug_parameter.battle_end = true;
        REQUIRE(game.PlayUntil([&] { return !game.battle.IsBattle(); }));
        CHECK(game.PlayUntil([&] { return game.Walks(); }, 3));
        CHECK(game.told.empty());
    }
}

TEST_CASE("an NPC who guides the player to a quest's goal waits if the player falls behind") {
    NpcField game;
    game.PlayerAt({0, 0, -2});
    auto& npc = game.Begin(QuestNPCController::NPCType::Advance, {{{0, 0, 6}}, {{6, 0, 6}}});
    CHECK(game.Walks());
    game.PlayFor(3);
    const glm::vec3 waits = game.Place();
    // Four metres from z = -2 is z = 2, well before the first stop at z = 6. doctest scales the
    // tolerance with the value, so distances from about 3.25 to 4.9 pass.
    CHECK(glm::distance(waits, {0, 0, -2}) == doctest::Approx(4).epsilon(0.15));
    CHECK(npc.transform().Forward().z < -0.9f);
    game.PlayerAt({0, 0, 4});
    game.PlayFor(3);
    // From z = 4 the goal is 6.3 m away, too far for the guide to finish while the player stays
    // there. From here it is 2 m.
    game.PlayerAt({4, 0, 6});
    game.PlayFor(3);
    CHECK(glm::distance(game.Place(), {6, 0, 6}) < 1);
}

TEST_CASE("in a tailing quest, the followed character notices a player who is in sight or too close") {
    struct Case {
        const char* name;
        glm::vec3 from, to;
        std::vector<int> told;
    };
    // The character stands at the origin and looks south. The first player is 4.3 m away and 21°
    // off his line of sight, so he is seen; the second is 4.1 m away but 76° off, outside a view
    // 90° wide. At 7.5 m the player is beyond the eyesight of 6, and at 0.9 m within the limit of
    // 1, which counts even behind his back.
    for (const Case& test : {Case{"in sight", {0, 0, -4}, {1.5f, 0, 4}, {2}},
                             {"beside him", {0, 0, -4}, {4, 0, 1}, {}},
                             {"too far to be seen", {0, 0, -4}, {0, 0, 7.5f}, {}},
                             {"too near", {0, 0, -4}, {0, 0, -0.9f}, {2}},
                             {"lost him", {0, 0, -6}, {0, 0, -11}, {1}}}) {
        CAPTURE(test.name);
        NpcField game;
        game.PlayerAt(test.from);
        game.Begin(QuestNPCController::NPCType::Caution, {{{0, 0, 0}}}, watchful);
        game.PlayFor(0.5f);
        CHECK(game.told.empty());
        game.PlayerAt(test.to);
        game.PlayFor(0.5f);
        CHECK(game.told == test.told);
        // Here the player is in plain sight. Cases without an event get their first one now, and
        // the others show that a second event isn't raised.
        game.PlayerAt({0, 0, 3});
        game.PlayFor(0.5f);
        CHECK(game.told.size() == 1);
    }
}

TEST_CASE("in a tailing quest, a wall hides the player from the followed character") {
    NpcField game;
    SceneObject& wall = Scene::FindOpen("Field")->Add("Wall");
    wall.transform.SetPosition({0, 1, 2});
    // The wall reaches from the ground to a height of 2 m, halfway between the character and the
    // player. At 4 m straight ahead the player would otherwise be seen, as the check after the
    // wall's removal proves.
    wall.Add<BoxCollider>().size = {4, 2, 0.2f};
    game.PlayerAt({0, 0, 4});
    game.Begin(QuestNPCController::NPCType::Caution, {{{0, 0, 0}}}, watchful);
    game.PlayFor(1);
    CHECK(game.told.empty());
    SceneObject::Remove(&wall);
    game.PlayFor(0.5f);
    CHECK(game.told == std::vector{2});
}

TEST_CASE("in a tailing quest, the followed character turns round at set points of the route") {
    NpcField game;
    game.PlayerAt({0, 0, -5});
    CautionParameter caution = watchful;
    // When the character looks back at z = 2, the player is 7 m away and must not be seen. At the
    // end of the route the distance is 11 m, which must not count as lost.
    caution.eyesight = 3;
    caution.findDistance = 20;
    caution.roop_flag = false;
    auto& npc = game.Begin(QuestNPCController::NPCType::Caution, {{{0, 0, 2}, true}, {{0, 0, 6}}}, caution);
    const auto looks_back = [&] { return npc.transform().Forward().z < -0.9f; };
    REQUIRE(game.PlayUntil(looks_back));
    CHECK(game.Place().z == doctest::Approx(2).epsilon(0.4));
    // While a story is shown, the character must not turn away from the player.
    const auto story = game.events.CreateEvent<Stop>(EventData("story"));
    game.PlayFor(3);
    CHECK(looks_back());
    game.events.DestroyEvent(story);
    REQUIRE(game.PlayUntil([&] { return npc.GetEventEnd(); }));
    CHECK(game.Place().z > 5);
    CHECK(game.told.empty());
}

TEST_CASE("a quest's NPC disappears when the quest step ends, even if the NPC is still loading") {
    for (int frames : {0, 1, 30}) {
        NpcField game;
        const auto count = [&] { return game.objects.GetObjectGroup(ObjectGroup::Neutral).size(); };
        auto made = Make<SceneObject>("Npc");
        made->Add<QuestNPCController>();
        SceneObject& step = Scene::FindOpen("Field")->Add(std::move(made));
        game.Play(frames);
        SceneObject::RemoveNow(&step);
        // Gives a load that was still running time to finish, so that a character added too late
        // would be counted.
        game.Play(5);
        CHECK(count() == 0);
    }
}

TEST_CASE("the followed character in a tailing quest has an animated model") {
    for (const char* model : {"Quest/BookThief", "Quest/DockWorker", "Quest/LostFather"}) {
        NpcField game({.pictures = true, .size = {1280, 720}});
        FindObject("Title2Scene")->SetActive(false);
        Camera& camera = *game.hud.camera_controller->main_camera;
        camera.SetEnabled(false);
        game.PlayerAt({-1, 0, -3.5f});
        CautionParameter caution = watchful;
        caution.eyesight = 4;
        game.Begin(QuestNPCController::NPCType::Caution, {{{0, 0, 9}}}, caution, model);
        game.PlayFor(1);
        camera.SetEnabled(true);
        game.Play(3);
        std::filesystem::create_directories("build/gallery");
        // Adding 6 to the pointer skips "Quest/", which leaves a name such as BookThief. The
        // picture isn't compared with anything; the test checks just the Animator.
        GraphicsDevice::SavePng(fmt::format("build/gallery/quest-walker-{}.png", model + 6));
        CHECK(game.controller->Npc()->object().GetInChildren<Animator>());
    }
}

TEST_CASE("a character who follows the player fades while standing between the camera and the player") {
    NpcField game;
    game.PlayerAt({0, 0, 0});
    const auto& npc = game.Begin(QuestNPCController::NPCType::Follow, {}, {}, "Quest/LostFather");
    // A reference, so that each check reads the renderer's current opacity and not the value at
    // the start.
    const float& seen = npc.object().GetInChildren<SkinnedMeshRenderer>()->opacity;
    Transform& player = game.hud.GetPlayerTransform()->transform;
    // Moves the player south, away from the camera, or north if `south` is negative.
    const auto go = [&](float south, int frames) {
        for (; frames > 0; --frames) {
            player.SetPosition(player.Position() + glm::vec3(0, 0, south * 0.1f));
            game.Play();
        }
    };
    go(1, 60);
    CHECK(seen == doctest::Approx(0.2f));
    // After 6 m south the follower is between the camera and the player. Going back 0.9 m brings
    // the player closer to him, and he fades further; another 6 m takes the player past him, and
    // he is opaque again.
    go(-1, 9);
    CHECK(seen < 0.1f);
    go(-1, 60);
    CHECK(seen == 1);
}
