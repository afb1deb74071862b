#pragma once

#include "engine/ui/Build.h"
#include "game/modes/marathon/EventMarathonTicketInfo.h"

namespace solvane::parts {

// The player's stamina and gems, and with `has_skip_tickets` also skip tickets, in the upper right corner
// beside the tips button.
EventMarathonTicketInfo& TicketInfo(SceneObject& object, bool has_skip_tickets = false);
// The pictures of the ranks, from E to S.
std::vector<Sprite> EvaluationRanks();

}
