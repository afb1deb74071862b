#pragma once

#include "game/world/ObjectController.h"

namespace solvane {

class BattleParameter;
class PawnObject;
class PlayerController;

namespace PartyPawns {

// Gives a pawn the model and the speed of this party member.
Task<> CreateModel(Ref<PawnObject> pawn, std::shared_ptr<BattleParameter> member);

// Creates the party's pawns in the field, and returns the controller of the member that the player controls,
// or null if there is no such member. HUD and camera follow this member; the other members wait beside it. In
// co-op the pawns are the characters of all players, and each pawn stands at the same place on every client.
// `in_controller` replaces the usual class of the controlled member's controller.
Task<Ref<PlayerController>> CreatePartyCharaPawn(int player_controller_index, glm::vec3 in_position,
                                                 glm::quat in_rotation,
                                                 ControllerType in_controller = nullptr);

}

}
