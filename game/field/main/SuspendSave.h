#pragma once

#include "engine/core/Object.h"

namespace solvane {

class PlayerUI;
struct ContinuedGameData;

// Saves where the game continues after a restart.
class SuspendSave final : public Object {
public:
    explicit SuspendSave(const PlayerUI& in_hud) : hud(&in_hud) {}

    // Saves the player's present place. Returns false if saving is blocked (`save_valid` is false) or there
    // is no player character.
    bool TemporarySave() const;
    // Stores the player's present place as the place where free mode continues.
    void TemporarySaveFreemode() const;
    // Saves the game so that it continues at the start of the next field. Returns false if saving is blocked.
    bool TemporarySaveNextField(int in_next_field_id) const;
    // Whether a saved game may be resumed in this field. Fields with `eventFlag` don't allow it.
    static bool CheckSafeField(int in_field_id);

private:
    void NoteHere(ContinuedGameData& place) const;

    Ref<const PlayerUI> hud;
};

}
