#include "engine/physics/Physics.h"
#include "game/battle/flow/BattleManager.h"
#include "game/data/TempParameters.h"
#include "game/world/DynamicObjectGenerator.h"
#include "game/world/StaticObjectGenerator.h"
#include "tests/support/Playground.h"

using namespace solvane;

namespace {

struct Places : Playground {
    SceneObject& player = Scene::FindOpen("Field")->Add("Player");

    Places() {
        player.tag = "Player";
        player.Add<SphereCollider>().radius = 0.1f;
        PlayerAt(50);
    }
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
    void PlayerAt(float distance) {
        player.transform.SetPosition({distance, 0, 0});
        for (int i = 0; i < 40; ++i)
            Play();
    }
};

}

TEST_CASE("a place makes its enemies for who comes near, and ends with the last of them") {
    Places field;
    GameDataAccessor::instance()->temp->field_move_parameter.enemyDatas = {{1200, {501}}};
    Ref<DynamicObjectGenerator> place =
        &field.Place<DynamicObjectGenerator>([](DynamicObjectGenerator& made) {
            made.generated_id = 1200;
            made.pos_group_id = 1;
        });
    auto count = [&] { return field.spawner.GetCreatedObject(1200).size(); };
    struct Case {
        float distance;
        size_t enemies;
    };
    for (const Case& test : {Case{13, 0}, Case{9, 1}, Case{11, 1}, Case{12.5f, 0}, Case{11, 0}, Case{9, 1}}) {
        field.PlayerAt(test.distance);
        CHECK_MESSAGE(count() == test.enemies, "at ", test.distance);
    }

    // Nobody wins by running away; when the fight is over, they go.
    BattleManager::instance()->SetBattle(true);
    field.PlayerAt(20);
    CHECK(count() == 1);
    BattleManager::instance()->SetBattle(false);
    field.PlayerAt(20);
    CHECK(count() == 0);

    field.PlayerAt(9);
    REQUIRE(count() == 1);
    field.spawner.DestroyObject(field.spawner.GetCreatedObject(1200).at(0));
    field.PlayerAt(9);
    CHECK(!place);
}

TEST_CASE("a place shows a character of the field and takes it away again") {
    Places field;
    field.objects.base_templates.push_back(
        {FieldObjectType::Talk,
         std::make_shared<Template>("Talker", [](SceneObject& root) { root.Add<FieldObject>(); })});
    LoggedErrors errors;
    auto& place = field.Place<StaticObjectGenerator>([](StaticObjectGenerator& made) {
        made.parameter.type = FieldObjectType::Talk;
        made.character_id = 201;
        made.costume_id = 2001;
    });
    field.PlayerAt(5);
    const Ref<FieldObject> talker = place.Generated_Object();
    REQUIRE(talker);
    CHECK(talker->object().tag == "FieldObject");
    CHECK(talker->object().Find("jnt_head"));
    field.PlayerAt(20);
    CHECK(!talker);
    CHECK(errors.texts.empty());

    field.Place<StaticObjectGenerator>([](StaticObjectGenerator&) {});
    field.PlayerAt(5);
    CHECK(errors.texts == std::vector<std::string>{"静的に生成できないタイプが設定されています:Pawn"});
}
