#pragma once

#include "game/field/events/QuestBaseEvent.h"

// A step of a quest that is played until somebody destroys it.
struct LastingStep final : solvane::QuestBaseEvent {
    engine::Task<> StartEvent() override { co_return; }
    bool UpdateEvent() override { return false; }
    engine::Task<> EndEvent() override { co_return; }
};
