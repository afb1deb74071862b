#pragma once

#include "game/battle/control/EnemyController.h"
#include "game/field/scene/WorldSpaceUI.h"
#include "game/world/ObjectManager.h"

namespace solvane {
class PawnObject;
struct StatusEffectData;
}
namespace solvane::Battle::BattleUtility {

// Sides, by the tag of who stands on them: "Ally" fights beside "Player".
ObjectGroup GetObjectGroupType(std::string_view in_tag);
ObjectGroup GetEnemyObjectGroupType(std::string_view in_tag);
// None for those who fight nobody.
ObjectGroup GetEnemyObjectGroupType(ObjectGroup in_owner_group);
// Empty for those who have no opponents.
std::string GetEnemyTag(std::string_view in_tag);
// The layer on which a side's hits meet the others, and that of the others themselves.
std::string GetAttackColliderLayerName(std::string_view in_tag);
std::string GetEnemyLayerName(std::string_view in_tag);

// With all below it.
void SetLayerRecursively(SceneObject& in_self, int in_layer);

// Also false for somebody without a battle state.
bool IsAlive(const BattleController& fighter);
// Nobody of the player's party has HP left.
bool IsPartyDead();
// He is gone, dead or out of sight.
bool IsNotActiveEnemy(const Ref<BattleController>& in_controller);

// Searches find those who are in sight and live; with `is_down_check` only those who stand. Lists keep the
// order of where they search.

using Pawns = std::vector<Ref<PawnObject>>;
using Enemies = std::vector<Ref<EnemyController>>;
using EnemyTypes = std::span<const EnemyController::EnemyType>;

Pawns GetOwnGroup(ObjectGroup in_owner_group);
Pawns GetEnemyGroup(ObjectGroup in_owner_group);
Pawns GetEnemyPawnList(ObjectGroup in_owner_group, bool is_down_check);
Enemies GetEnemyPawnList(Enemies in_enemy_list, bool is_down_check);
// Of some ranks; without a list among all enemies.
Enemies GetSelectEnemyTypePawn(Enemies in_enemy_list, EnemyTypes in_select_enemy_type_list,
                               bool is_down_check);
Pawns GetSelectEnemyTypePawn(EnemyTypes in_select_enemy_type_list, bool is_down_check);
Enemies GetBossEnemyPawn(Enemies in_enemy_list, bool is_down_check);
Pawns GetBossEnemyPawn(bool is_down_check);
Enemies GetBossEnemyController(bool is_down_check);

// The nearest opponent; none without any.
Ref<PawnObject> GetNearEnemyPawn(ObjectGroup in_owner_group, const PawnObject& owner, bool is_down_check);
// Only one who lies on the ground.
Ref<PawnObject> GetDownEnemyPawn(ObjectGroup in_owner_group, const PawnObject& owner);
// Whoever it is, with the owner himself.
Ref<PawnObject> GetNearOwnPawn(ObjectGroup in_owner_group, const PawnObject& owner);
// The nearest within a distance, and an angle to both sides of where the owner looks.
Ref<PawnObject> GetLookAtEnemyPawn(ObjectGroup in_owner_group, const PawnObject& owner, float distance,
                                   float search_angle, bool in_down_check);
// These take everybody of the list, whatever his state.
Ref<PawnObject> GetLookAtEnemyPawn(Pawns in_target_list, const PawnObject& owner, float distance,
                                   float search_angle);
Pawns GetLookAtEnemyPawnList(Pawns in_target_list, const PawnObject& owner, float distance,
                             float search_angle);
Enemies GetLookAtEnemyPawnList(Enemies in_target_list, const PawnObject& owner, float distance,
                               float search_angle);

// Whether somebody looks towards the place behind another's back, within half of the angle to both sides.
bool IsRotation(const PawnObject& in_owner, const PawnObject& in_enemy, float in_rotation);
// In degrees; 0 when either has no length.
float Angle(glm::vec3 from, glm::vec3 to);

// A text that goes with a fighter; none without a display.
Task<WorldSpaceUI::ObjectDataRef> CreateStatusEffectTextUI(Ref<SceneObject> in_trans,
                                                           glm::vec3 in_base_offset,
                                                           const StatusEffectData& in_data);
// Goes on with the chain of hits, which all players of a room share.
void AddChainCount();

}
