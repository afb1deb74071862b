#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Behaviour.h"

namespace engine {
class CueSheet;
}

namespace solvane {

// An animation at a battle's start or end. Plays a sound, and calls a callback when the animation has
// finished.
class BattleAnimation : public Behaviour {
public:
    // Set by the object's template in content/; empty for an animation without a sound.
    std::string cue_sheet, cue_name;

    // Loads the sound. Await this before calling `Enter`.
    Task<> LoadSE();
    virtual void Enter(Callback<> in_end_action) { exit_action = std::move(in_end_action); }
    virtual void Exit() { exit_action(); }

protected:
    // Plays the sound once, if there is one.
    void PlaySE() const;

    // Null until LoadSE has loaded it.
    std::shared_ptr<const CueSheet> loaded_sheet;

private:
    Callback<> exit_action;
};

}
