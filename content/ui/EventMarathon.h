#pragma once

#include "engine/ui/Build.h"
#include "game/modes/marathon/EventMarathonTicketInfo.h"

namespace solvane::parts {

// Stamina, maybe skip tickets, and gems, in the upper right corner beside the tips.
EventMarathonTicketInfo& TicketInfo(SceneObject& object, bool has_skip_tickets = false);
// The pictures of the ranks, from E to S.
std::vector<Sprite> EvaluationRanks();

}
