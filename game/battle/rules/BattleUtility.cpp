/*
 * Sorts fighters into sides by their tags, filters and searches lists of them, and holds some
 * helpers for battle rules. The tag functions all build on GetObjectGroupType, so a new tag has to
 * be added there first. Searches work in steps: a list comes from ObjectManager or the caller,
 * IsFound drops unfit fighters where living targets are wanted, further conditions narrow the
 * list, and Nearest picks one fighter. Lists are taken and returned by value, so the filters erase
 * from their own copy.
 */
#include "game/battle/rules/BattleUtility.h"

#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/StatusEffectData.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/field/main/MainUtility.h"
#include "game/multiplayer/core/BattleSession.h"
#include "game/platform/GameDefine.h"

namespace solvane::Battle::BattleUtility {

// Object groups: the sides in a battle

ObjectGroup GetObjectGroupType(std::string_view in_tag) {
    if (in_tag == GameDefine::PLAYER_TAG || in_tag == GameDefine::AllY_NPC_TAG) return ObjectGroup::Player;
    if (in_tag == GameDefine::ENEMY_TAG) return ObjectGroup::Enemy;
    // The neutral side is recognised by the name of the default layer, although the argument is a
    // tag. Unknown tags give None.
    return in_tag == GameDefine::DEFAULT_LAYER ? ObjectGroup::Neutral : ObjectGroup::None;
}

ObjectGroup GetEnemyObjectGroupType(ObjectGroup in_owner_group) {
    switch (in_owner_group) {
    case ObjectGroup::Player:
        return ObjectGroup::Enemy;
    case ObjectGroup::Enemy:
        return ObjectGroup::Player;
    default:
        return ObjectGroup::None;
    }
}

ObjectGroup GetEnemyObjectGroupType(std::string_view in_tag) {
    const ObjectGroup own = GetObjectGroupType(in_tag);
    // Neutral stays Neutral here, while the overload for groups turns it into None.
    return own == ObjectGroup::Neutral ? own : GetEnemyObjectGroupType(own);
}

std::string GetEnemyTag(std::string_view in_tag) {
    switch (GetObjectGroupType(in_tag)) {
    case ObjectGroup::Player:
        return GameDefine::ENEMY_TAG;
    case ObjectGroup::Enemy:
        // For an enemy this is the player's tag alone. Allied NPCs are opponents too but have
        // another tag, so compare groups rather than tags to find them all.
        return GameDefine::PLAYER_TAG;
    default:
        return "";
    }
}

std::string GetAttackColliderLayerName(std::string_view in_tag) {
    switch (GetObjectGroupType(in_tag)) {
    case ObjectGroup::Player:
        return GameDefine::ENEMY_HIT_LAYER;
    case ObjectGroup::Enemy:
        return GameDefine::PLAYER_HIT_LAYER;
    default:
        return GameDefine::DEFAULT_LAYER;
    }
}

std::string GetEnemyLayerName(std::string_view in_tag) {
    switch (GetObjectGroupType(in_tag)) {
    case ObjectGroup::Player:
        return GameDefine::ENEMY_LAYER;
    case ObjectGroup::Enemy:
        return GameDefine::PLAYER_LAYER;
    default:
        return GameDefine::DEFAULT_LAYER;
    }
}

void SetLayerRecursively(SceneObject& in_self, int in_layer) {
    in_self.layer = in_layer;
    for (auto& child : in_self.Children())
        SetLayerRecursively(*child, in_layer);
}

// Conditions for finding fighters

bool IsAlive(const BattleController& fighter) {
    const BattleParameter* parameter = fighter.GetBattleParameter();
    return parameter && !parameter->IsDead();
}

bool IsPartyDead() {
    // An empty party counts as dead, since none_of is true for an empty list.
    return std::ranges::none_of(GameDataAccessor::instance()->game->party,
                                [](const auto& member) { return member->current_hp() > 0; });
}

bool IsNotActiveEnemy(const Ref<BattleController>& in_controller) {
    // The order matters: the null check protects the calls after it, and the owner is checked
    // before its alpha is read. A fighter that is still fading, with an alpha of 0.1 for example,
    // counts as active.
    return !in_controller || !IsAlive(*in_controller) || !in_controller->GetOwner() ||
           in_controller->GetOwner()->GetMeshAlpha() == 0;
}

static bool IsFound(const Ref<BattleController>& fighter, bool is_down_check) {
    return !IsNotActiveEnemy(fighter) && !(is_down_check && fighter->IsDown());
}

static Pawns OwnersOf(const Enemies& enemies) {
    Pawns owners;
    // Entries and their owners must not be null. The lists passed in have gone through IsFound,
    // which drops such entries.
    for (const auto& enemy : enemies)
        owners.push_back(enemy->GetOwner());
    return owners;
}

static Enemies AllEnemies() {
    return ObjectManager::instance()->GetObjectControllerGroup<EnemyController>(ObjectGroup::Enemy);
}

// Lists of fighters

Pawns GetOwnGroup(ObjectGroup in_owner_group) {
    return ObjectManager::instance()->GetOwnGroup<PawnObject>(in_owner_group);
}

Pawns GetEnemyGroup(ObjectGroup in_owner_group) {
    return ObjectManager::instance()->GetEnemyGroup<PawnObject>(in_owner_group);
}

Pawns GetEnemyPawnList(ObjectGroup in_owner_group, bool is_down_check) {
    Pawns pawns = GetEnemyGroup(in_owner_group);
    std::erase_if(pawns, [=](const auto& pawn) {
        return !IsFound(pawn->template GetController<BattleController>(), is_down_check);
    });
    return pawns;
}

Enemies GetEnemyPawnList(Enemies in_enemy_list, bool is_down_check) {
    std::erase_if(in_enemy_list, [=](const auto& enemy) { return !IsFound(enemy, is_down_check); });
    return in_enemy_list;
}

Enemies GetSelectEnemyTypePawn(Enemies in_enemy_list, EnemyTypes in_select_enemy_type_list,
                               bool is_down_check) {
    // This filter has to run first, because it removes the null entries that the type check below
    // would dereference. An empty type list leaves no enemies.
    Enemies enemies = GetEnemyPawnList(std::move(in_enemy_list), is_down_check);
    std::erase_if(enemies, [=](const auto& enemy) {
        return std::ranges::count(in_select_enemy_type_list, enemy->GetEnemyType()) == 0;
    });
    return enemies;
}

Pawns GetSelectEnemyTypePawn(EnemyTypes in_select_enemy_type_list, bool is_down_check) {
    return OwnersOf(GetSelectEnemyTypePawn(AllEnemies(), in_select_enemy_type_list, is_down_check));
}

Enemies GetBossEnemyPawn(Enemies in_enemy_list, bool is_down_check) {
    // The type list is a view of this temporary array, which lives until the call returns. The
    // called function must therefore not keep the view.
    return GetSelectEnemyTypePawn(std::move(in_enemy_list), std::array{EnemyController::EnemyType::Boss},
                                  is_down_check);
}

Pawns GetBossEnemyPawn(bool is_down_check) { return OwnersOf(GetBossEnemyController(is_down_check)); }

Enemies GetBossEnemyController(bool is_down_check) { return GetBossEnemyPawn(AllEnemies(), is_down_check); }

// Finding fighters by distance and direction

float Angle(glm::vec3 from, glm::vec3 to) {
    const float lengths = std::sqrt(glm::dot(from, from) * glm::dot(to, to));
    // Avoids a division by zero for vectors without length.
    if (lengths < 1e-15f) return 0;
    // Rounding can push the quotient slightly past 1 for parallel vectors, and acos would then
    // return NaN, so it is clamped. For (1, 0, 0) and (0, 2, 0) the quotient is 0 / 2 = 0, which
    // gives 90 degrees.
    return glm::degrees(float(std::acos(double(std::clamp(glm::dot(from, to) / lengths, -1.0f, 1.0f)))));
}

static bool IsInSight(const PawnObject& owner, const PawnObject& target, float distance, float angle) {
    const glm::vec3 way = target.transform().Position() - owner.transform().Position();
    // Compares squares to save a square root: a target at the offset (3, 0, 4) has 25 and is still
    // within a distance of 5. The angle is measured in three dimensions, so a difference in height
    // counts too. A target at the owner's own position gets the angle 0 and is in sight.
    return glm::dot(way, way) <= distance * distance && Angle(way, owner.transform().Forward()) <= angle;
}

// If several are equally near, returns the first.
static Ref<PawnObject> Nearest(const Pawns& pawns, const PawnObject& owner) {
    const auto nearest = std::ranges::min_element(pawns, {}, [&](const auto& pawn) {
        const glm::vec3 way = pawn->transform().Position() - owner.transform().Position();
        // The squared distance gives the same order as the distance itself.
        return glm::dot(way, way);
    });
    return nearest != pawns.end() ? *nearest : nullptr;
}

Ref<PawnObject> GetNearEnemyPawn(ObjectGroup in_owner_group, const PawnObject& owner, bool is_down_check) {
    return Nearest(GetEnemyPawnList(in_owner_group, is_down_check), owner);
}

Ref<PawnObject> GetDownEnemyPawn(ObjectGroup in_owner_group, const PawnObject& owner) {
    // Passes false so that fighters on the ground stay in the list, as they are the ones wanted
    // here. The filter has also dropped pawns without a controller, so the next step can use the
    // controller unchecked.
    Pawns pawns = GetEnemyPawnList(in_owner_group, false);
    std::erase_if(
        pawns, [](const auto& pawn) { return !pawn->template GetController<BattleController>()->IsDown(); });
    return Nearest(pawns, owner);
}

Ref<PawnObject> GetNearOwnPawn(ObjectGroup in_owner_group, const PawnObject& owner) {
    // The group isn't filtered, so the owner, at distance 0, can be the result.
    return Nearest(GetOwnGroup(in_owner_group), owner);
}

Ref<PawnObject> GetLookAtEnemyPawn(ObjectGroup in_owner_group, const PawnObject& owner, float distance,
                                   float search_angle, bool in_down_check) {
    Pawns pawns = GetEnemyPawnList(in_owner_group, in_down_check);
    // Inactive scene objects are dropped in this overload but not in the one that takes a list.
    std::erase_if(pawns, [](const auto& pawn) { return !pawn->object().IsActive(); });
    return GetLookAtEnemyPawn(std::move(pawns), owner, distance, search_angle);
}

Ref<PawnObject> GetLookAtEnemyPawn(Pawns in_target_list, const PawnObject& owner, float distance,
                                   float search_angle) {
    return Nearest(GetLookAtEnemyPawnList(std::move(in_target_list), owner, distance, search_angle), owner);
}

Pawns GetLookAtEnemyPawnList(Pawns in_target_list, const PawnObject& owner, float distance,
                             float search_angle) {
    std::erase_if(in_target_list,
                  [&](const auto& pawn) { return !IsInSight(owner, *pawn, distance, search_angle); });
    return in_target_list;
}

Enemies GetLookAtEnemyPawnList(Enemies in_target_list, const PawnObject& owner, float distance,
                               float search_angle) {
    std::erase_if(in_target_list, [&](const auto& enemy) {
        // Unlike the overload for pawns, this one accepts null entries and enemies without an
        // owner, and drops them.
        return !enemy || !enemy->GetOwner() || !IsInSight(owner, *enemy->GetOwner(), distance, search_angle);
    });
    return in_target_list;
}

// Other functions

bool IsRotation(const PawnObject& in_owner, const PawnObject& in_enemy, float in_rotation) {
    // The guard doesn't cover the enemy's back. An attacker (`in_owner`) close behind the enemy stands
    // between the enemy and the point `behind`, and looks away from this point, so the guard fails.
    constexpr float back = 1.2f, near = 0.00001f;
    // Example with an enemy at the origin that looks along +z, and `in_rotation` = 90: `behind` is
    // (0, 0, -1.2). An attacker at z = 2 who faces the enemy looks straight at this point, so the
    // product is 1 and the guard holds. At z = -1, facing the enemy's back, the product is -1 and
    // the attack gets through. At z = -3 the point lies in front of the attacker again, and the
    // guard holds.
    const glm::vec3 behind = in_enemy.transform().Position() - back * in_enemy.transform().Forward();
    const glm::vec3 way = behind - in_owner.transform().Position();
    // Normalizing a vector of length 0 would give NaN. The zero vector makes the product 0
    // instead, so the guard fails for any `in_rotation` from 0 up to but not including 180.
    const glm::vec3 direction = glm::length(way) > near ? glm::normalize(way) : glm::vec3(0);
    // `in_rotation` is the full width of the cone, so 90 allows 45 degrees to each side.
    return glm::dot(in_owner.transform().Forward(), direction) > std::cos(glm::radians(in_rotation / 2));
}

Task<WorldSpaceUI::ObjectDataPtr> CreateStatusEffectTextUI(Ref<SceneObject> in_trans,
                                                           glm::vec3 in_base_offset,
                                                           const StatusEffectData& in_data) {
    const auto labels = WorldLabels();
    if (!labels || !in_trans) co_return nullptr;
    // Only the height of the base offset is used. A base of (1, 2, 3) and a text offset of (0.5,
    // 0.25) give (0.5, 2.25, 0).
    co_return co_await labels->CreateFollwingUI(
        "Battle/StatusEffectText", std::move(in_trans),
        {in_data.text_offset.x, in_base_offset.y + in_data.text_offset.y, 0});
}

void AddChainCount() {
    if (!MainUtility::IsMulti()) return BattleManager::instance()->AddChainCount();
    // The session may have ended just now.
    if (const auto session = BattleSession::Current()) session->AddChainCount();
}

}
