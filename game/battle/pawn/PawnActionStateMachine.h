#pragma once

#include "game/world/PawnObject.h"

namespace solvane {

class Sound3DComponent;

// Runs a character's actions, one state at a time. It also holds the sounds that they make in the world.
class PawnActionStateMachine : public StateMachine<PawnObject> {
public:
    explicit PawnActionStateMachine(PawnObject& pawn) : StateMachine(pawn) {}

    std::vector<Ref<Sound3DComponent>> sound_3d_component_list;
    Ref<Sound3DComponent> voice_component;

    virtual void Pause();
    virtual void UnPause();
    // The pawn goes, and with it the sounds.
    virtual void OnDestroy();
};

}
