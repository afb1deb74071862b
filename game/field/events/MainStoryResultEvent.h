#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// Ends a quest of the main story that has no battle challenges. It stores the first-time rewards, which the
// quest menu shows later.
class MainStoryResultEvent final : public EventBase {
public:
    static void StartResult(const ClientAPI::IoItemResult& in_first_reward, ExpGain in_exp);
    MainStateEvent Proc() override;
};

}
