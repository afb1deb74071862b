/*
 * Checks how the spawner fills a spawn slot with enemies or an item, and how it clears the slot
 * again. The tests write the content of a slot into the shared `field_move_parameter`, run one of
 * the spawner's creation tasks to its end, and then look up the results by generate id. They cover
 * single groups, items with cooldowns, waves, free-mode battles that are reserved first, and
 * enemies created from explicit ids, including those that join a co-op room. Some calls depend on
 * earlier ones: a repeat needs a wave or group before it, and a free-mode battle needs a
 * reservation.
 */
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/spawn/GenerateParameters.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/TempParameters.h"
#include "game/multiplayer/core/MultiplayEnemyController.h"
#include "tests/support/Coop.h"
#include "tests/support/Playground.h"

using namespace solvane;

namespace {

// The generate id of a spawn slot, a place in the field where a group of enemies or an item appears.
constexpr int slot_id = 1200;

// A playground with one empty slot object in the field. `contents` refers to global game data, so
// what a test writes there is what the spawner finds. `onLoaded` captures `this`, so an instance
// must not be copied or moved.
struct Spawns : Playground {
    FieldMoveParameter& contents = GameDataAccessor::instance()->temp->field_move_parameter;
    SceneObject& owner = Scene::FindOpen("Field")->Add("Slot");
    int loaded = 0;
    Callback<> onLoaded = [this] { ++loaded; };

    ObjectGenerator::Slot Slot(int positions = 1) { return {slot_id, positions, &owner}; }
    void Wait(const Task<>& task) { Run(task); }
    // Keeps the order in which the spawner returns the controllers, and the tests compare that
    // order too.
    std::vector<int> EnemyIds() {
        std::vector<int> ids;
        for (auto& controller : spawner.GetCreateObjectController<EnemyController>(slot_id))
            ids.push_back(controller->battle_component->GetDynamicId());
        return ids;
    }
    // `index` counts the slot's enemies in the same order as `EnemyIds`. An index past the end
    // throws instead of reading a wrong enemy.
    float Hp(size_t index) {
        return float(spawner.GetCreateObjectController<EnemyController>(slot_id)
                         .at(index)
                         ->GetBattleParameter()
                         ->GetHp());
    }
};

using Ids = std::vector<int>;

}

TEST_CASE("a spawn slot creates enemies at the slot's spawn points") {
    Spawns field;
    field.owner.transform.SetPosition({2, 0, 1});
    // The slot faces along x, and its spawn points turn with it. The first enemy stands at the
    // slot itself, (2, 0, 1). The second is expected at (4.5, 0, 2), which is 2.5 further along x
    // and 1 along z.
    field.owner.transform.SetRotation(LookRotation({1, 0, 0}));
    // There is no enemy 999, so enemy 501 takes the first spawn point.
    field.contents.enemyDatas = {{slot_id, {999, 501, 503}}};
    field.contents.fieldObjects = {{slot_id}};
    std::string dead;
    field.Wait(field.spawner.CreateObject(field.Slot(), field.onLoaded, true,
                                          [&](MasterRow<EnemyDataMasterData> data, Ref<EnemyController>) {
                                              // Stores the id from the master row that the
                                              // callback receives, which shows below that the
                                              // callback was given the enemy that died and not the
                                              // first one of the group.
                                              dead = std::to_string(data->enemy_id);
                                          }));
    CHECK(field.loaded == 1);
    CHECK(field.EnemyIds() == Ids{501, 503});

    const auto pawns = field.spawner.GetCreatedObject<PawnObject>(slot_id);
    CHECK(glm::distance(pawns.at(0)->transform().Position(), {2, 0, 1}) < 0.1f);
    CHECK(glm::distance(pawns.at(1)->transform().Position(), {4.5f, 0, 2}) < 0.1f);
    CHECK(pawns[0]->object().tag == "Enemy");
    CHECK(pawns[0]->GetBaseBone());

    const auto controller = pawns[1]->GetController<EnemyController>();
    const BattleParameter& parameter = *controller->GetBattleParameter();
    // The user id consists of the generate id and the enemy's index among those created. Enemy 503
    // is third in the list, but its index is 1 because 999 was skipped.
    CHECK(parameter.user_id == "enemy_user_1200_1");
    CHECK(parameter.current_hp() == parameter.GetHp());
    CHECK(parameter.hate_factor_value == 20);
    CHECK(!parameter.skills->empty());
    CHECK(controller->max_hp_gauge >= 1);
    controller->Dead();
    controller->Dead();
    CHECK(dead == "503");

    // After the removal, the enemies must be gone from three places: the spawner's own list, the
    // enemy object group, and the children of the object that holds the spawned objects.
    field.spawner.DestroyObject(slot_id);
    field.Play();
    CHECK(field.spawner.GetCreatedObject(slot_id).empty());
    CHECK(field.objects.GetObjectGroup(ObjectGroup::Enemy).empty());
    CHECK(field.objects.object().Children().empty());
}

TEST_CASE("after the player takes a drop item, a cooldown mark replaces the item in the spawn slot") {
    Spawns field;
    field.contents.fieldObjects = {{slot_id}};
    field.Wait(field.spawner.CreateObject(field.Slot(), field.onLoaded, true, nullptr));
    const auto item = field.spawner.GetCreatedFirstObject(slot_id).at(0);
    CHECK(item->object().tag == "FieldObject");
    CHECK(item->object().name == "Item");
    // The slot holds an item and no enemies, and in that case the callback isn't called.
    CHECK(field.loaded == 0);

    // The server's list of cooldowns contains the taken item's spawn slot twice, and a spawn slot that
    // doesn't exist (77). Only one cooldown mark may appear.
    const int64_t now = field.System().GetNowTime();
    // All times lie after `now`, so none of the cooldowns has run out yet.
    field.contents.coolDownObjects = {{77, now + 60000}, {slot_id, now + 60000}, {slot_id, now + 60000}};
    field.Wait(field.spawner.CreateCoolDownObjectForAPI());
    field.Play();
    CHECK(field.spawner.GetCreatedObject(slot_id).empty());
    // The slot object itself is gone as well, so `field.owner` must not be used from here on.
    CHECK(!Scene::FindOpen("Field")->Find("Slot"));
    // Cooldown marks are registered in the enemy group, although they are no enemies.
    const auto& marks = field.objects.GetObjectGroup(ObjectGroup::Enemy);
    REQUIRE(marks.size() == 1);
    CHECK(marks[0]->object().name == "CoolDown");
}

TEST_CASE("each wave creates an enemy that is stronger than the previous wave's enemy") {
    Spawns field;
    field.contents.enemyDatas = {{slot_id, {501, 502, 501}}, {7, {503}}};
    // Three waves with a growth of 0.5. This call creates only the first wave, and each
    // RepeatCreateObject below creates the next one.
    field.Wait(field.spawner.CreateWaveObject(field.Slot(), 3, 0.5f, field.onLoaded, true));
    // The waves have the generate id `slot_id`. Creating enemies with the generate id 7 between two waves
    // must not affect the waves.
    SceneObject& other = Scene::FindOpen("Field")->Add("Other");
    field.Wait(field.spawner.CreateObject({7, 1, &other}, nullptr, true, nullptr));
    field.Wait(field.spawner.RepeatCreateObject(field.onLoaded));
    field.Wait(field.spawner.RepeatCreateObject(field.onLoaded));
    CHECK(field.loaded == 3);
    CHECK(field.EnemyIds() == Ids{501, 502, 501});
    // The growth is added to the first wave's factor and not compounded: 1, then 1 + 0.5 = 1.5,
    // then 1 + 2 * 0.5 = 2. The second wave is enemy 502, so this check also needs 501 and 502 to
    // have the same base HP.
    CHECK(field.Hp(1) == doctest::Approx(field.Hp(0) * 1.5));
    CHECK(field.Hp(2) == doctest::Approx(field.Hp(0) * 2));
    // Each wave takes its enemy out of the slot's list, so the list is empty after three waves and
    // has to be filled again below.
    CHECK(field.contents.enemyDatas[0].enemyIds.empty());

    // This battle has only one wave. After that wave, RepeatCreateObject creates an enemy with the generate
    // id that was last passed to CreateObject: 7.
    field.contents.enemyDatas = {{slot_id, {501}}, {7, {503}}};
    field.Wait(field.spawner.CreateWaveObject(field.Slot(), 1, 0.5f, nullptr, true));
    field.Wait(field.spawner.CreateObject({7, 1, &other}, nullptr, true, nullptr));
    field.Wait(field.spawner.RepeatCreateObject(nullptr));
    // One enemy comes from the CreateObject call in the first half of the test, one from the call
    // above, and one from RepeatCreateObject.
    CHECK(field.spawner.GetCreatedObject(7).size() == 3);
}

TEST_CASE("before a free-mode battle begins, only one of the battle's enemies is created") {
    Spawns field;
    field.contents.enemyDatas = {{slot_id, {501, 502, 503}}};
    auto& spot = field.owner.Add<FreeBattleEvent>();
    // The reservation names only enemy 501, yet the battle gets all three enemies from the slot's
    // entry in `enemyDatas`.
    auto reserve = [&] {
        field.spawner.FreeBattleEnemyCreateReserv(
            {.free_battle_event = &spot, .generate_id = slot_id, .enemy_ids = {501}, .owner = &field.owner});
    };
    reserve();
    // A repeated reservation must not double the enemies. The exact id lists below would show it.
    reserve();
    field.Wait(field.spawner.CreateFreeBattleFirstEnemy(slot_id, 1));
    CHECK(field.EnemyIds() == Ids{501});
    // Adds the remaining enemies and leaves the first one as it is, so 501 appears once in the
    // list.
    field.Wait(field.spawner.CreateFreeBattleAfterSecondEnemy(slot_id, 1));
    CHECK(field.EnemyIds() == Ids{501, 502, 503});
    REQUIRE(spot.enemy_list.size() == 3);
    CHECK(spot.enemy_list[0]->GetMeshAlpha() == 1);
    // The third enemy exists already but is fully transparent, while the first is visible.
    CHECK(spot.enemy_list[2]->GetMeshAlpha() == 0);
    const glm::vec3 third = spot.enemy_list[2]->transform().Position();

    // Without another call of `reserve`, CreateFreeBattle creates no enemies.
    field.spawner.DestroyObject(slot_id);
    field.Wait(field.spawner.CreateFreeBattle(slot_id));
    CHECK(field.EnemyIds().empty());
    // After another call of `reserve`, the enemies stand at the same places as before.
    reserve();
    field.Wait(field.spawner.CreateFreeBattle(slot_id));
    CHECK(field.EnemyIds() == Ids{501, 502, 503});
    CHECK(glm::distance(field.spawner.GetCreatedObject(slot_id).at(2)->transform().Position(), third) < 0.1f);

    reserve();
    // Removes the owner while a reservation for it is still open. `field.owner` and `spot`, which
    // is a component of it, are invalid after this line. Creation must then finish without making
    // an enemy.
    SceneObject::RemoveNow(&field.owner);
    field.spawner.DestroyObject(slot_id);
    field.Wait(field.spawner.CreateFreeBattleFirstEnemy(slot_id, 1));
    CHECK(field.EnemyIds().empty());
}

TEST_CASE("enemies can be created from a list of enemy ids, for the player alone or for a co-op session") {
    Spawns field;
    field.Wait(field.spawner.ClientCreateObject(field.Slot(), {999, 502}, field.onLoaded, false, nullptr));
    const auto opponent = field.spawner.GetCreateObjectController<EnemyController>(slot_id).at(0);
    // On this path the index follows the generate id without an underscore: 1200 and 0 give 12000.
    // The co-op path below separates them, as in 1200_0.
    CHECK(opponent->GetBattleParameter()->user_id == "enemy_user_12000");
    CHECK(!opponent->battle_component->system_invincible_flag);
    CHECK(opponent->GetOwner()->GetMeshAlpha() == 1);

    const auto points = MasterDataAccessor::instance()->GetOccurrencesEnemyPointMasterData(1);
    const auto partners = field.Run(field.spawner.MultiplayEnemyCreateObject(slot_id, points, &field.owner,
                                                                             {501}, nullptr, true, nullptr));
    REQUIRE(partners.size() == 1);
    CHECK(partners[0]->GetBattleParameter()->user_id == "enemy_user_1200_0");
    // Enemies of a later wave get other user ids, but stand at the same spawn points.
    const auto later = field.Run(field.spawner.MultiplayEnemyCreateObject(slot_id, points, &field.owner,
                                                                          {501}, nullptr, true, nullptr, 1));
    CHECK(later.at(0)->GetBattleParameter()->user_id == "enemy_user_1200_1");
    CHECK(glm::distance(later[0]->GetPawnTransform()->Position(),
                        partners[0]->GetPawnTransform()->Position()) < 0.1f);
    // Leaves `partners[0]` as the only co-op enemy before the session starts.
    field.spawner.DestroyObject(later[0]->GetOwner());

    MultiManager& sessions = AddSessions(*Scene::FindOpen("Field"), "player");
    field.Play();
    sessions.CreateSession("lobby", {}, 3, {});
    while (!sessions.GetRoom())
        field.Play();
    field.Wait(sessions.GetRoom()->UpdateNetworkPawn());
    // The second update must not add the same pawns again.
    field.Wait(sessions.GetRoom()->UpdateNetworkPawn());
    const auto& pawns = *sessions.GetRoom()->Pawns;
    // The enemy from ClientCreateObject still exists, but it isn't counted among the room's pawns.
    // The co-op enemy comes second.
    REQUIRE(pawns.size() == 2);
    CHECK(pawns[1]->battle_contoroller == partners[0]);
}
