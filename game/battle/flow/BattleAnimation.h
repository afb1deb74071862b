#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Behaviour.h"

namespace engine {
class CueSheet;
}

namespace solvane {

// A short show around a battle: its start, its result. It has a sound, and tells when it is over.
class BattleAnimation : public Behaviour {
public:
    // Set by the template. It may be silent.
    std::string cue_sheet, cue_name;

    // To be awaited before the show begins.
    Task<> LoadSE();
    virtual void Enter(Callback<> in_end_action) { exit_action = std::move(in_end_action); }
    virtual void Exit() { exit_action(); }

protected:
    // Once, if it has a sound.
    void PlaySE() const;

    // None before it has loaded.
    std::shared_ptr<const CueSheet> loaded_sheet;

private:
    Callback<> exit_action;
};

}
