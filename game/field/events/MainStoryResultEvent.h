#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// Ends a main story quest that has no battle challenges (extra goals in battles). Stores the rewards for the
// first completion of the quest; the quest menu shows these rewards later.
class MainStoryResultEvent final : public EventBase {
public:
    static void StartResult(const ClientAPI::IoItemResult& in_first_reward, ExpGain in_exp);
    MainStateEvent Proc() override;
};

}
