#pragma once

#include "game/field/scene/WorldSpaceUI.h"
#include "game/world/ObjectManager.h"

namespace solvane {
class BattleController;
class PawnObject;
struct StatusEffectData;
}
namespace solvane::Battle::BattleUtility {

// Sides, by the tag of who stands on them: "Ally" fights beside "Player".
ObjectGroup GetObjectGroupType(std::string_view tag);
ObjectGroup GetEnemyObjectGroupType(std::string_view tag);
ObjectGroup GetEnemyObjectGroupType(ObjectGroup group);
// The layer on which a side's hits meet the others, and that of the others themselves.
std::string GetAttackColliderLayerName(std::string_view tag);
std::string GetEnemyLayerName(std::string_view tag);

// With all below it.
void SetLayerRecursively(SceneObject& object, int layer);

// The nearest opponent that is in sight and lives; with `down_check` only one that stands.
Ref<PawnObject> GetNearEnemyPawn(ObjectGroup owner_group, const PawnObject& owner, bool down_check);
// The same within a distance and an angle from where the owner looks.
Ref<PawnObject> GetLookAtEnemyPawn(ObjectGroup owner_group, const PawnObject& owner, float distance,
                                   float search_angle, bool down_check);

// Also false for somebody without a battle state.
bool IsAlive(const BattleController& fighter);
// Nobody of the player's party has HP left.
bool IsPartyDead();

// Bosses that are in sight and live.
std::vector<Ref<PawnObject>> GetBossEnemyPawn(bool skip_down);
// Whether somebody who guards stands towards his attacker, within half of `angle` to both sides.
bool IsRotation(const PawnObject& owner, const PawnObject& enemy, float angle);

// A text that goes with a fighter; none without a display.
Task<WorldSpaceUI::ObjectDataRef> CreateStatusEffectTextUI(Ref<SceneObject> in_trans,
                                                           glm::vec3 in_base_offset,
                                                           const StatusEffectData& in_data);

// In degrees; 0 when either has no length.
float Angle(glm::vec3 from, glm::vec3 to);

}
