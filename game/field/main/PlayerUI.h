#pragma once

#include "game/core/SingletonBehaviour.h"
#include "game/field/scene/WorldSpaceUI.h"

namespace solvane {

// The display over the field and the battle.
class PlayerUI final : public SingletonBehaviour<PlayerUI> {
public:
    // Over the world, but under the rest of the display.
    Ref<WorldSpaceUI> world_space_ui;
    // Of the field that the main scene shows; 0 before there is one.
    int field_id = 0;
    // The player's character stands still while a pop-up asks something.
    bool IsPlayerMove = true;

    int GetFieldID() const { return field_id; }

protected:
    void OnCreate() override;
};

}
