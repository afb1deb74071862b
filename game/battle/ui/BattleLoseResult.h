#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Behaviour.h"

namespace solvane {

// What a lost battle offers: another party, another try, or the way out.
class BattleLoseResult : public Behaviour {
public:
    static constexpr const char* address = "Main/Result/BattleLoseResult";

    // Heard when it has closed: whether the player tries again, and whether he changed his party.
    virtual void Initialize(Callback<bool, bool> in_callback) = 0;
    virtual void Open() = 0;
};

}
