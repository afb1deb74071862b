#pragma once

#include "game/field/events/QuestBaseEvent.h"

// A quest step that never ends by itself.
struct LastingStep final : solvane::QuestBaseEvent {
    engine::Task<> StartEvent() override { co_return; }
    bool UpdateEvent() override { return false; }
    engine::Task<> EndEvent() override { co_return; }
};
