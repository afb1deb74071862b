#pragma once

#include "game/field/events/EventBase.h"

namespace solvane {
class BattleParameter;
}

namespace solvane::Battle {

// Measures how much damage enemies take in a while; what it shows is up to its kind.
class DPSEventBase : public EventBase {
public:
    EventType GetEventType() const override { return EventType::Playable; }
    // With each hit.
    virtual void Start(const BattleParameter& in_damaged) = 0;
    virtual void AddDamage(const BattleParameter& in_damaged, int in_damage) = 0;
    virtual void Reset() = 0;

    float limit_time = 0;
};

}
