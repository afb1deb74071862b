#pragma once

namespace solvane {
class BattleController;
struct CameraParameters;
}

// Steps that battles of both kinds have at their beginning and end.
namespace solvane::BattleSteps {

void ShowArea(glm::vec3 in_center, float in_range);
void HideArea();
// The crowd and the field's things leave the place to the fight, and come back after it.
void MakeRoom(bool in_fights);

// The camera goes over to the battle.
void StartCamera();
// Looks at the player's character, as high as these say for his size.
void FollowPlayer(const CameraParameters& in_parameters);

// They go for the player's character. While he takes another member's place there is none: who comes then
// becomes their target by himself.
void TargetPlayer(const std::vector<Ref<BattleController>>& in_enemies);
// For the enemies and the player's side; between the two they can hurt each other. Nobody is healed.
void StartNotice(const std::vector<Ref<BattleController>>& in_enemies);
void EndNotice(const std::vector<Ref<BattleController>>& in_enemies);

// For who gives up: he goes on in the field, in the free one where he stands, and the server is told with the
// next move.
void LeaveFieldBattle();

}
