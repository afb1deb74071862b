#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

// Knocks over those whom a flying character touches.
class CollateralBlownAwayCollider final : public Behaviour {};

}
