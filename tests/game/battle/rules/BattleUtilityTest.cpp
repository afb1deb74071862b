#include "game/battle/rules/BattleUtility.h"
#include "game/battle/rules/AngerCheck.h"
#include "game/battle/rules/HateController.h"
#include "tests/support/Arena.h"

using namespace solvane;
namespace Utility = Battle::BattleUtility;
using EnemyType = EnemyController::EnemyType;

namespace {

// A party member that looks along z, and four enemies: two in front of the member, one close behind the
// member, and a boss farther away in front.
struct Scattered : Arena {
    Scattered() : member(*AddMember(1001, {0, 0, 0}).GetOwner()) {
        member.transform().SetRotation({1, 0, 0, 0});
        enemies = AddEnemies({501, 502, 501, 503}, {0, 0, 3});
        const glm::vec3 places[] = {{0, 0, 3}, {3, 0, 3}, {0, 0, -1}, {0, 0, 6}};
        for (size_t i = 0; i < enemies.size(); ++i)
            enemies[i]->GetOwner()->transform().SetPosition(places[i]);
    }

    // Returns the found enemies as text: their indices in `enemies`.
    template <class T> std::string Names(const std::vector<Ref<T>>& found) {
        std::string names;
        for (const auto& one : found)
            names += Name(one);
        return names;
    }
    std::string Name(const Ref<PawnObject>& found) {
        return found ? Name(found->GetController<EnemyController>()) : "none";
    }
    std::string Name(const Ref<EnemyController>& found) {
        return std::to_string(std::ranges::find(enemies, found) - enemies.begin());
    }

    PawnObject& member;
    Utility::Enemies enemies;
};

}

TEST_CASE("a fighter's tag determines which opponents the fighter can hit") {
    struct Case {
        std::string tag;
        ObjectGroup own, enemy;
        std::string enemy_tag, attack_layer, enemy_layer;
    };
    using enum ObjectGroup;
    const Case cases[] = {{"Player", Player, Enemy, "Enemy", "EnemyHit", "Enemy"},
                          {"Ally", Player, Enemy, "Enemy", "EnemyHit", "Enemy"},
                          {"Enemy", Enemy, Player, "Player", "PlayerHit", "Player"},
                          {"Default", Neutral, Neutral, "", "Default", "Default"},
                          {"player", None, None, "", "Default", "Default"}};
    for (const Case& test : cases) {
        INFO(test.tag);
        CHECK(Utility::GetObjectGroupType(test.tag) == test.own);
        CHECK(Utility::GetEnemyObjectGroupType(test.tag) == test.enemy);
        CHECK(Utility::GetEnemyTag(test.tag) == test.enemy_tag);
        CHECK(Utility::GetAttackColliderLayerName(test.tag) == test.attack_layer);
        CHECK(Utility::GetEnemyLayerName(test.tag) == test.enemy_layer);
    }
    CHECK(Utility::GetEnemyObjectGroupType(Neutral) == None);
}

TEST_CASE("the search for a target finds the nearest opponent that is alive and visible") {
    Scattered field;
    const auto nearest = [&](bool stands) {
        return field.Name(Utility::GetNearEnemyPawn(ObjectGroup::Player, field.member, stands));
    };
    const auto ahead = [&](float distance, float angle) {
        return field.Name(
            Utility::GetLookAtEnemyPawn(ObjectGroup::Player, field.member, distance, angle, true));
    };
    CHECK(nearest(true) == "2");
    // Enemies in front are found even if one behind the character is nearer. The limits of distance and angle
    // are inclusive.
    CHECK(ahead(20, 60) == "0");
    CHECK(ahead(3, 0) == "0");
    CHECK(ahead(2.9f, 60) == "none");
    CHECK(ahead(20, 180) == "2");
    CHECK(ahead(20, -1) == "none");

    field.enemies[2]->SetDown(true);
    CHECK(nearest(false) == "2");
    CHECK(nearest(true) == "0");
    CHECK(field.Name(Utility::GetDownEnemyPawn(ObjectGroup::Player, field.member)) == "2");
    field.enemies[0]->GetOwner()->SetAlpha(0, false);
    CHECK(nearest(true) == "1");
    field.enemies[1]->GetBattleParameter()->SetCurrentHp(0);
    CHECK(ahead(20, 60) == "3");
    field.enemies[3]->GetOwner()->object().SetActive(false);
    CHECK(ahead(20, 60) == "none");
    // GetLookAtEnemyPawnList checks only distance and angle, so the list contains dead and invisible enemies.
    CHECK(field.Names(Utility::GetLookAtEnemyPawnList(field.enemies, field.member, 20, 60)) == "013");

    CHECK(Utility::GetNearOwnPawn(ObjectGroup::Player, field.member) == Ref(&field.member));
    CHECK(Utility::GetOwnGroup(ObjectGroup::Neutral).empty());
    CHECK_FALSE(Utility::GetNearEnemyPawn(ObjectGroup::None, field.member, false));
}

TEST_CASE("enemies can be found by their rank") {
    Scattered field;
    constexpr EnemyType others[] = {EnemyType::Normal, EnemyType::MidBoss};
    CHECK(field.Names(Utility::GetSelectEnemyTypePawn(others, false)) == "012");
    CHECK(field.Names(Utility::GetBossEnemyPawn(false)) == "3");
    CHECK(field.Names(Utility::GetBossEnemyPawn({field.enemies[0], nullptr}, false)) == "");
    field.enemies[3]->SetDown(true);
    CHECK(field.Names(Utility::GetBossEnemyController(false)) == "3");
    CHECK(field.Names(Utility::GetBossEnemyController(true)) == "");
    CHECK(field.Names(Utility::GetEnemyPawnList(ObjectGroup::Player, true)) == "012");
}

TEST_CASE("a guarding character blocks attacks only from certain directions") {
    Scattered field;
    PawnObject& defender = *field.enemies[0]->GetOwner();
    struct Case {
        glm::vec3 attacker;
        float angle;
        bool is_blocked;
    };
    // The defender stands at z = 3 and looks towards the origin.
    defender.transform().SetRotation(LookRotation({0, 0, -1}));
    // The attacker looks along +z. The defender blocks if the direction from the attacker to a point behind
    // the defender (z = 4.2) deviates from +z by less than `angle` / 2 degrees.
    const Case cases[] = {{{0, 0, 0}, 90, true},
                          {{0, 0, 4}, 90, true},
                          {{0, 0, 5}, 90, false},
                          {{0, 0, 5}, 359, false},
                          {{3, 0, 1.2f}, 89, false},
                          {{3, 0, 1.2f}, 91, true},
                          // The attacker stands exactly at z = 4.2. The deviation then counts as 90 degrees.
                          {{0, 0, 4.2f}, 179, false},
                          {{0, 0, 4.2f}, 181, true}};
    for (const Case& test : cases) {
        INFO(test.attacker.x, ", ", test.attacker.z, ", ", test.angle);
        field.member.transform().SetPosition(test.attacker);
        CHECK(Utility::IsRotation(field.member, defender, test.angle) == test.is_blocked);
    }
}

TEST_CASE(
    "an enemy targets the character with the highest hate value, which depends on actions and distance") {
    Arena arena;
    BattleController& near = arena.AddMember(1001, {0, 0, 1});
    BattleController& far = arena.AddMember(2001, {0, 0, -9}, true);
    BattleController& enemy = *arena.AddEnemies({501}, {0, 0, 2}).front();
    Battle::HateController hate(enemy);
    const auto hated = [&] { return hate.GetHighHatePawn().Get(); };
    CHECK_FALSE(hate.GetHighHatePawn());
    hate.AddData("far", &far, 0);
    hate.AddData("near", &near, 0);
    hate.AddData("near", &near, 1000);
    CHECK(hated() == &far);

    hate.setting = {.reset_hate_interval = 10, .distance_hate_interval = 1, .distance_hate_list = {30, 10}};
    // The hate that depends on the distance is updated in the frame after more than a second has passed. The
    // first two frames take 1.1 seconds, so the target changes in the third.
    hate.PlayableUpdate(1);
    hate.PlayableUpdate(0.1f);
    CHECK(hated() == &far);
    hate.PlayableUpdate(0.1f);
    CHECK(hated() == &near);

    CHECK(hate.AddActionHate("far", 25));
    CHECK_FALSE(hate.AddActionHate("nobody", 25));
    CHECK(hated() == &far);
    hate.DecreaseActionHate("far", 100);
    CHECK(hated() == &near);

    hate.setting.distance_hate_anim_cuve = Curve::Linear(0, 100, 10);
    hate.ForceDistanceHateUpdate();
    CHECK(hated() == &far);
    far.GetBattleParameter()->SetCurrentHp(0);
    CHECK(hated() == &near);

    // The hate from actions is reset after its interval.
    hate.setting = {.reset_hate_interval = 5};
    hate.ForceDistanceHateUpdate();
    far.GetBattleParameter()->SetCurrentHp(1);
    hate.AddActionHate("far", 1);
    for (int second = 0; second < 4; ++second)
        hate.PlayableUpdate(1);
    CHECK(hated() == &far);
    hate.PlayableUpdate(1);
    CHECK(hated() == &near);
}

TEST_CASE("an enemy's chance of becoming enraged depends on the number of remaining HP gauges") {
    using Check = Battle::AngerCheck;
    using enum Check::CheckType;
    const auto row = [](Check::CheckType type, float probability) {
        return Check::Data{type, Curve::Linear(probability, probability)};
    };
    const Check check{.data = {row(HPGaugeLost, 0.5f), row(HPGaugeLost, 0.75f), row(HPRatio, 0.25f)}};
    const std::tuple<Check::CheckType, int, float> cases[] = {
        {HPGaugeLost, 0, 0.75f}, {HPGaugeLost, 1, 0.5f}, {HPGaugeLost, 2, 0}, {HPRatio, 0, 0.25f},
        {HPRatio, 1, 0},         {HPRatio, -1, 0},       {BattleStart, 0, 0}};
    for (const auto& [type, index, probability] : cases) {
        INFO(EnumName(type), " ", index);
        CHECK(check.GetProbability(type, index, 1) == probability);
    }
}
