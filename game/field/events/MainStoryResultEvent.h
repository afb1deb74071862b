#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// Ends a main story quest without battle challenges (extra goals in battles). Stores the rewards for the
// first completion of the quest, which the quest menu shows later.
class MainStoryResultEvent final : public EventBase {
public:
    static void StartResult(const ClientAPI::IoItemResult& in_first_reward, ExpGain in_exp);
    MainStateEvent Proc() override;
};

}
