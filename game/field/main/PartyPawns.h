#pragma once

#include "game/world/ObjectController.h"

namespace solvane {

class BattleParameter;
class PawnObject;
class PlayerController;

namespace PartyPawns {

// Gives a pawn the look of somebody who can fight, and his speed.
Task<> CreateModel(Ref<PawnObject> pawn, std::shared_ptr<BattleParameter> member);

// Puts the party of the play into a field. The member whom the player steers stands there, in the display's
// and the camera's care; the others wait beside him. In co-op they are the characters of all players, and
// stand alike in all games. None when there is no such member. The one whom the player steers may get a
// controller of his own.
Task<Ref<PlayerController>> CreatePartyCharaPawn(int player_controller_index, glm::vec3 in_position,
                                                 glm::quat in_rotation,
                                                 ControllerType in_controller = nullptr);

}

}
