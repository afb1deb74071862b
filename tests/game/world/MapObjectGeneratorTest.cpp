/*
 * Checks that generators in a field create enemies and characters when the player enters their
 * trigger sphere, and remove them when the player leaves. Each test places generators in the scene
 * "Field", moves a small player collider along the x axis and runs frames, so that physics and the
 * creation of objects can catch up. The tests then look at the spawner, at the generated objects
 * and at the logged errors. The last test leaves the field at many different moments of the
 * creation.
 */
#include "engine/physics/Physics.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/spawn/DynamicObjectGenerator.h"
#include "game/data/TempParameters.h"
#include "game/world/StaticObjectGenerator.h"
#include "tests/support/PlainBattle.h"
#include "tests/support/Playground.h"

using namespace solvane;

namespace {

struct Places : Playground {
    SceneObject& player = Scene::FindOpen("Field")->Add("Player");

    Places() {
        player.tag = "Player";
        player.Add<SphereCollider>().radius = 0.1f;
        // The player starts far outside a sphere of radius 10 around the origin, so nothing is
        // created before a test moves the player.
        PlayerAt(50);
    }
    // Builds the generator on an object that isn't in the scene yet and calls `set` before adding
    // it. The generator thus has its ids and position before its first frame in the scene.
    template <class T> T& Place(const std::function<void(T&)>& set) {
        auto made = Make<SceneObject>("Place");
        auto& sphere = made->Add<SphereCollider>();
        sphere.radius = 10;
        sphere.trigger = true;
        T& generator = made->Add<T>();
        set(generator);
        Scene::FindOpen("Field")->Add(std::move(made));
        return generator;
    }
    DynamicObjectGenerator& PlaceEnemies(int slot, float distance = 0) {
        // The slot must be a key of `enemyDatas`, which the tests fill before the player comes
        // near.
        return Place<DynamicObjectGenerator>([=](DynamicObjectGenerator& made) {
            made.generated_id = slot;
            made.pos_group_id = 1;
            made.transform().SetPosition({distance, 0, 0});
        });
    }
    StaticObjectGenerator& PlaceTalker() {
        objects.base_templates.push_back(
            {FieldObjectType::Message,
             std::make_shared<Template>("Talker", [](SceneObject& root) { root.Add<FieldObject>(); })});
        return Place<StaticObjectGenerator>([](StaticObjectGenerator& made) {
            made.parameter.type = FieldObjectType::Message;
            made.character_id = 201;
            made.costume_id = 2001;
        });
    }
    void PlayerAt(float distance) {
        player.transform.SetPosition({distance, 0, 0});
        // Moving the player isn't enough: the trigger and the creation or removal of objects need
        // frames to take effect.
        for (int i = 0; i < 40; ++i)
            Play();
    }
};

}

TEST_CASE("a group of enemies appears when the player comes near, and disappears when the player goes away") {
    Places field;
    GameDataAccessor::instance()->temp->field_move_parameter.enemyDatas = {{1200, {501}}, {1300, {502}}};
    // The Ref becomes empty when the generator is destroyed, which the end of this test relies on.
    const Ref<DynamicObjectGenerator> place = &field.PlaceEnemies(1200);
    auto count = [&] { return field.spawner.GetCreatedObject(1200).size(); };
    struct Case {
        float distance;
        size_t enemies;
    };
    // The order matters, because the limits for appearing and disappearing differ. At 11 the enemy
    // stays if it is already there, but at 11 no enemy appears after the player has been at 12.5.
    // This keeps enemies from flickering at the edge.
    for (const Case& test : {Case{13, 0}, Case{9, 1}, Case{11, 1}, Case{12.5f, 0}, Case{11, 0}, Case{9, 1}}) {
        field.PlayerAt(test.distance);
        CHECK_MESSAGE(count() == test.enemies, "at ", test.distance);
    }

    // Enemies stay until their battle ends, even if the player runs to another group of enemies.
    field.PlaceEnemies(1300, 40);
    PlainBattle battle(*BattleManager::instance());
    field.PlayerAt(35);
    CHECK(field.spawner.GetCreatedObject(1300).size() == 1);
    CHECK(count() == 1);
    battle.End();
    field.PlayerAt(20);
    CHECK(count() == 0);

    field.PlayerAt(9);
    REQUIRE(count() == 1);
    // When its enemy is destroyed while the player is near, the generator must go too, so the
    // enemy doesn't come back.
    field.spawner.DestroyObject(field.spawner.GetCreatedObject(1200).at(0));
    field.PlayerAt(9);
    CHECK(!place);
}

TEST_CASE("a field character appears when the player comes near, and disappears when the player goes away") {
    Places field;
    LoggedErrors errors;
    auto& place = field.PlaceTalker();
    field.PlayerAt(5);
    const Ref<FieldObject> talker = place.Generated_Object();
    REQUIRE(talker);
    CHECK(talker->object().tag == "FieldObject");
    CHECK(talker->object().Find("jnt_head"));
    field.PlayerAt(20);
    CHECK(!talker);
    CHECK(errors.texts.empty());

    // This generator keeps its default type, which can't be generated. The player stays in range
    // for 40 frames, but the error must be logged just once.
    field.Place<StaticObjectGenerator>([](StaticObjectGenerator&) {});
    field.PlayerAt(5);
    CHECK(errors.texts == std::vector<std::string>{"静的に生成できないタイプが設定されています:Pawn"});
}

TEST_CASE("the player can leave a field while the field's objects are still being created") {
    bool areReady = false;
    // Leaves the field after 2, 4, 6 and more frames, until both enemies of the slot exist. The
    // early rounds interrupt the creation at different stages, and each round starts with a new
    // field.
    for (int frames = 2; !areReady; frames += 2)
        for (bool endsPlay : {true, false}) {
            Places field;
            GameDataAccessor::instance()->temp->field_move_parameter.enemyDatas = {{1200, {501, 503}}};
            field.PlaceEnemies(1200);
            field.PlaceTalker();
            LoggedErrors errors;
            field.player.transform.SetPosition({0, 0, 0});
            for (int i = 0; i < frames; ++i)
                field.Play();
            areReady = field.spawner.GetCreatedObject(1200).size() == 2;
            // One variant removes the objects first and then closes the scene. The other closes
            // the scene while the objects are still there.
            if (endsPlay) {
                field.spawner.DestroyObject();
                field.objects.DeleteObject(ObjectGroup::None);
                for (int i = 0; i < 5; ++i)
                    field.Play();
                CHECK(PlayerUI::instance()->world_space_ui->object().Children().empty());
            }
            Scene::Close(*Scene::FindOpen("Field"));
            // Work that was still under way gets five more frames, so that an error from a late
            // result is logged before the check.
            for (int i = 0; i < 5; ++i)
                field.engine.Step();
            CHECK_MESSAGE(errors.texts.empty(), "after ", frames,
                          " frames: ", errors.texts.empty() ? "" : errors.texts.front());
        }
}
