#pragma once

#include "engine/scene/Behaviour.h"

namespace solvane {

class BackgroundNpcManager;

// The scene of field and battles.
class MainScene : public Behaviour {
public:
    // None in places without a crowd.
    Ref<BackgroundNpcManager> background_npc_manager;
};

}
