#pragma once

#include "game/battle/control/EnemyController.h"
#include "game/field/scene/WorldSpaceUI.h"
#include "game/world/ObjectManager.h"

namespace solvane {
class PawnObject;
struct StatusEffectData;
}
namespace solvane::Battle::BattleUtility {

// The side of a fighter with this tag, and the opposing side. Allies belong to the player's side.
ObjectGroup GetObjectGroupType(std::string_view in_tag);
ObjectGroup GetEnemyObjectGroupType(std::string_view in_tag);
// ObjectGroup::None for groups without opponents.
ObjectGroup GetEnemyObjectGroupType(ObjectGroup in_owner_group);
// Empty for tags without opponents.
std::string GetEnemyTag(std::string_view in_tag);
// The layer for the attack colliders of fighters with the tag `in_tag`.
std::string GetAttackColliderLayerName(std::string_view in_tag);
// The layer of the opponents of fighters with the tag `in_tag`.
std::string GetEnemyLayerName(std::string_view in_tag);

void SetLayerRecursively(SceneObject& in_self, int in_layer);

// Returns false for a fighter without a BattleParameter.
bool IsAlive(const BattleController& fighter);
// Whether no member of the player's party has HP left.
bool IsPartyDead();
// Whether the fighter is gone, dead or invisible.
bool IsNotActiveEnemy(const Ref<BattleController>& in_controller);

// Searches for fighters. Functions with the parameter `is_down_check` always leave out dead and invisible
// fighters. With `is_down_check` = true, they also leave out fighters who lie on the ground. Results keep the
// order of the searched list.

using Pawns = std::vector<Ref<PawnObject>>;
using Enemies = std::vector<Ref<EnemyController>>;
using EnemyTypes = std::span<const EnemyController::EnemyType>;

Pawns GetOwnGroup(ObjectGroup in_owner_group);
Pawns GetEnemyGroup(ObjectGroup in_owner_group);
Pawns GetEnemyPawnList(ObjectGroup in_owner_group, bool is_down_check);
Enemies GetEnemyPawnList(Enemies in_enemy_list, bool is_down_check);
// Enemies of certain types, from the list or from all enemies.
Enemies GetSelectEnemyTypePawn(Enemies in_enemy_list, EnemyTypes in_select_enemy_type_list,
                               bool is_down_check);
Pawns GetSelectEnemyTypePawn(EnemyTypes in_select_enemy_type_list, bool is_down_check);
Enemies GetBossEnemyPawn(Enemies in_enemy_list, bool is_down_check);
Pawns GetBossEnemyPawn(bool is_down_check);
Enemies GetBossEnemyController(bool is_down_check);

// The nearest opponent; null if there is none. `is_down_check` leaves out opponents who lie on the ground.
Ref<PawnObject> GetNearEnemyPawn(ObjectGroup in_owner_group, const PawnObject& owner, bool is_down_check);
// The nearest living, visible opponent that lies on the ground.
Ref<PawnObject> GetDownEnemyPawn(ObjectGroup in_owner_group, const PawnObject& owner);
// The fighter of the side `in_owner_group` that is nearest to `owner`, dead or alive. If `owner` is on this
// side too, returns `owner` itself.
Ref<PawnObject> GetNearOwnPawn(ObjectGroup in_owner_group, const PawnObject& owner);
// The nearest opponent within `distance`, and within `search_angle` degrees to each side of the owner's view.
Ref<PawnObject> GetLookAtEnemyPawn(ObjectGroup in_owner_group, const PawnObject& owner, float distance,
                                   float search_angle, bool in_down_check);
// Return the nearest fighter or all fighters of `in_target_list` that are within `distance`, and within
// `search_angle` degrees to each side of the owner's view. Dead and invisible fighters count as well.
Ref<PawnObject> GetLookAtEnemyPawn(Pawns in_target_list, const PawnObject& owner, float distance,
                                   float search_angle);
Pawns GetLookAtEnemyPawnList(Pawns in_target_list, const PawnObject& owner, float distance,
                             float search_angle);
Enemies GetLookAtEnemyPawnList(Enemies in_target_list, const PawnObject& owner, float distance,
                               float search_angle);

// Whether the guard of `in_enemy` blocks an attack by `in_owner`. Attacks from close behind get past the
// guard. A small `in_rotation` (in degrees) lets attacks from the side through, too.
bool IsRotation(const PawnObject& in_owner, const PawnObject& in_enemy, float in_rotation);
// In degrees; 0 if one of the vectors has no length.
float Angle(glm::vec3 from, glm::vec3 to);

// Creates a label for the names of status effects. The label follows the fighter `in_trans`. Returns null if
// the scene has no WorldSpaceUI.
Task<WorldSpaceUI::ObjectDataPtr> CreateStatusEffectTextUI(Ref<SceneObject> in_trans,
                                                           glm::vec3 in_base_offset,
                                                           const StatusEffectData& in_data);
// Adds a hit to the chain. All players of a room share one chain.
void AddChainCount();

}
