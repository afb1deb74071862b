#pragma once

#include "game/field/scene/FieldObjectIcon.h"

namespace solvane {

// Something that lies in the field for the player to pick up.
class DropItemObject final : public FieldObjectIcon {
protected:
    void PlayerComes() override;

private:
    void Reaction();
};

// Where something was that can be had only now and then: shows how long it takes.
class CoolDownObject final : public FieldObjectIcon {
protected:
    void PlayerComes() override { ShowTime().Forget(); }

private:
    Task<> ShowTime();
};

}
