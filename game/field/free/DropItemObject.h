#pragma once

#include "game/field/scene/FieldObjectIcon.h"

namespace solvane {

// Something that lies in the field for the player to pick up.
class DropItemObject final : public FieldObjectIcon {
protected:
    void OnPlayerEnter() override;

private:
    void Reaction();
};

// Marks a spawn slot that is used up, and shows the time until it is filled again.
class CoolDownObject final : public FieldObjectIcon {
protected:
    void OnPlayerEnter() override { ShowTime().Forget(); }

private:
    Task<> ShowTime();
};

}
