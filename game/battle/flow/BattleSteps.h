#pragma once

namespace solvane {
class BattleController;
struct CameraParameters;
}

// Steps at the beginning and end of a battle, used by BattleContext and BattleContext2.
namespace solvane::BattleSteps {

// Switches auto battle on or off, as the player last chose. For the first battle after the tutorial, switches
// it on and returns a message that explains it. Returns an empty text for other battles.
std::string SetAutoBattle();

void ShowArea(glm::vec3 in_center, float in_range);
void HideArea();
// Hides pedestrians, field objects and field messages during a fight. With false they may appear again.
void SetBystandersHidden(bool in_hidden);

// Switches the player camera to its battle settings.
void StartCamera();
// Makes the camera follow the player's character. `in_parameters` say at which height the camera looks,
// depending on the character's size.
void FollowPlayer(const CameraParameters& in_parameters);

// Makes the enemies target the player's character. Does nothing while the player is changing characters: that
// change sets the new target itself.
void TargetPlayer(const std::vector<Ref<BattleController>>& in_enemies);
// Tell the enemies and the party that the battle begins or ends. StartNotice lets them take damage, and
// EndNotice prevents damage. EndNotice doesn't restore HP.
void StartNotice(const std::vector<Ref<BattleController>>& in_enemies);
void EndNotice(const std::vector<Ref<BattleController>>& in_enemies);

// Prepares the return to the field after the player has given up. The field keeps its contents instead of
// requesting them from the server again. In free mode, the player's position is stored for the return.
void LeaveFieldBattle();

}
