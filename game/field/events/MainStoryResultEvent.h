#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {

// A quest of the story without battles is over. What it brought for the first time is shown after the field;
// here it is only kept.
class MainStoryResultEvent final : public EventBase {
public:
    static void StartResult(const ClientAPI::IoItemResult& in_first_reward, ExpGain in_exp);
    MainStateEvent Proc() override;
};

}
