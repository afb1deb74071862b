/*
 * Runs a SearchCollider near an enemy 3 units away, well within the search distance of 5, and
 * changes only the tags between the checks. The enemy is in range from the start, so a search that
 * compared tags just once, on entry, would fail the last check.
 */
#include "game/battle/pawn/SearchCollider.h"
#include "game/platform/GameDefine.h"
#include "tests/support/Arena.h"

using namespace engine;
using namespace solvane;

TEST_CASE("a search by tag finds an opponent who gets the tag while already in range") {
    Arena arena;
    EnemyController& enemy = *arena.AddEnemies({501}, {0, 0, 3}).front();
    enemy.GetOwner()->object().tag = GameDefine::DEFAULT_LAYER;
    SceneObject& eyes = Scene::FindOpen("Field")->Add("Eyes");
    auto& sphere = eyes.Add<SphereCollider>();
    sphere.trigger = true;
    sphere.center = {0, 1, 0};
    SearchCollider& search = eyes.Add<SearchCollider>();
    search.sphere_collider = &sphere;
    search.SetSearchDistance(5);
    Ref<PawnObject> found;
    search.discover_action = {&search, [&found](Ref<PawnObject> pawn) { found = std::move(pawn); }};
    const auto finds = [&] {
        // Cleared so that a pawn from an earlier round can't count as a new find.
        found = nullptr;
        arena.PlayFor(0.1);
        search.PlayableUpdate(0);
        return found && found == enemy.GetOwner();
    };
    CHECK_FALSE(finds());
    search.SetSearchTag(GameDefine::ENEMY_TAG);
    CHECK_FALSE(finds());
    enemy.GetOwner()->object().tag = GameDefine::ENEMY_TAG;
    CHECK(finds());
}
