#pragma once

#include "engine/core/Object.h"

namespace solvane {

class PlayerUI;
struct ContinuedGameData;

// Where the game goes on after it was closed.
class SuspendSave final : public Object {
public:
    explicit SuspendSave(const PlayerUI& in_hud) : hud(&in_hud) {}

    // Here, in a quest or in the free field, or where the next field begins. False when the game wasn't
    // saved, as the mode forbids it or nobody stands there.
    bool TemporarySave() const;
    void TemporarySaveFreemode() const;
    bool TemporarySaveNextField(int in_next_field_id) const;
    // Whether one may begin there.
    static bool CheckSafeField(int in_field_id);

private:
    void NoteHere(ContinuedGameData& place) const;

    Ref<const PlayerUI> hud;
};

}
