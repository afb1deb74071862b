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

// Stands in for an object that can be used only now and then, and shows how long that still takes.
class CoolDownObject final : public FieldObjectIcon {
protected:
    void OnPlayerEnter() override { ShowTime().Forget(); }

private:
    Task<> ShowTime();
};

}
