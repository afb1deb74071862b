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

// Marks the place of an object that is used up for now, and shows the time until the object returns.
class CoolDownObject final : public FieldObjectIcon {
protected:
    void OnPlayerEnter() override { ShowTime().Forget(); }

private:
    Task<> ShowTime();
};

}
