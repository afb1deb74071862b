#pragma once

#include "game/battle/control/ObjectController.h"

namespace solvane {

class PlayerController;

namespace PartyPawns {

// Puts the party of the play into a field. The member whom the player steers stands there, in the display's
// and the camera's care; the others wait beside him. In co-op they are the characters of all players, and
// stand alike in all games. None when there is no such member. The one whom the player steers may get a
// controller of his own.
Task<Ref<PlayerController>> CreatePartyCharaPawn(int player_controller_index, glm::vec3 in_position,
                                                 glm::quat in_rotation,
                                                 ControllerType in_controller = nullptr);

}

}
