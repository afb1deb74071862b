#include "game/battle/flow/BattleArea.h"
#include "tests/support/Arena.h"

using namespace solvane;

namespace {

constexpr float area_radius = 4;

struct AreaFight : Arena {
    AreaFight() {
        area = battle.battle_data_assessor->GetBattleArea();
        area->SetAreaRange(2 * area_radius);
    }
    // Moves the character for two seconds, and returns its distance from the origin.
    float WalkAway(PawnObject& pawn, glm::vec3 direction) {
        for (int frame = 0; frame < 120; ++frame) {
            pawn.AddPosition(direction);
            Play();
        }
        const glm::vec3 place = pawn.transform().Position();
        return glm::length(glm::vec2(place.x, place.z));
    }

    Ref<BattleArea> area;
};

}

TEST_CASE("fighters can't leave a battle's area, but can enter from outside") {
    AreaFight fight;
    PawnObject& pawn = *fight.AddMember(1001, {0, 0, 0}).GetOwner();
    for (int degrees = 0; degrees < 360; degrees += 30) {
        INFO(degrees);
        const glm::vec3 direction =
            glm::angleAxis(glm::radians(float(degrees)), glm::vec3(0, 1, 0)) * glm::vec3(0, 0, 1);
        pawn.SetPos({0, 0, 0});
        const float reached = fight.WalkAway(pawn, direction);
        CHECK(reached < area_radius);
        CHECK(reached > area_radius - 0.8f);
        pawn.SetPos(direction * (area_radius + 1.5f));
        CHECK(fight.WalkAway(pawn, -direction) < area_radius);
    }
}

TEST_CASE("in automatic battle, a character finds the way around an obstacle at the area's border") {
    AreaFight fight;
    // The shorter way around this box leads outside the area.
    SceneObject& box = Scene::FindOpen("Field")->Add("Box");
    box.layer = Layers::Number("BG");
    box.transform.SetPosition({3, 1, 0});
    box.Add<BoxCollider>().size = {2, 2, 1};
    constexpr glm::vec3 behind = {3.3f, 0, 1.6f};
    PawnObject& leader = *fight.AddMember(1001, {3.3f, 0, -1.6f}, true).GetOwner();
    PawnObject& enemy = *fight.AddEnemies({501}, behind).front()->GetOwner();
    fight.Start();
    float nearest = 10;
    for (int frame = 0; frame < 600; ++frame) {
        enemy.SetPos(behind);
        fight.Fight(1.0 / 60);
        nearest = std::min(nearest, glm::distance(leader.transform().Position(), behind));
    }
    CHECK(nearest < 1.5f);
}

TEST_CASE("the border of a battle's area is visible only while the player is close to it") {
    AreaFight fight;
    PawnObject& pawn = *fight.AddMember(1001, {0, 0, 0}).GetOwner();
    fight.Play();
    const auto is_shown = [&] { return fight.area->area_effect_obj->IsActive(); };
    CHECK_FALSE(is_shown());
    fight.WalkAway(pawn, {1, 0, 0});
    CHECK(is_shown());
    CHECK(fight.area->area_effect->IsPlaying());
    // Only the player's own distance from the border counts, not that of other party members.
    PawnObject& other = *fight.AddMember(1002, {0, 0, -1}).GetOwner();
    fight.Play();
    CHECK(is_shown());
    fight.WalkAway(pawn, {-0.4f, 0, 0});
    CHECK_FALSE(is_shown());
    fight.WalkAway(other, {0, 0, -1});
    CHECK_FALSE(is_shown());
    fight.area->SetAreaRange(2 * area_radius);
    CHECK_FALSE(is_shown());

    // The border stands on the floor, but not on top of a wall. If there is only a wall below, the border
    // stands at the level of the area's centre.
    const auto height = [&] {
        fight.area->SetAreaRange(2 * area_radius);
        return fight.area->area_effect_obj->transform.Position().y;
    };
    fight.area->transform().SetPosition({0, 1, 0});
    CHECK(height() == doctest::Approx(0.02f));
    Scene::FindOpen("Field")->Find("Ground/Wood")->name = "Wall";
    CHECK(height() == doctest::Approx(1.02f));
}
