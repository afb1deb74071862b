#pragma once

#include "game/field/events/TaskEvent.h"

namespace solvane {

// Takes the player to the field and the place that the event's data names.
class MapjumpEvent final : public TaskEvent {
public:
    // This event pauses the field, so Proc updates the party's characters itself. They continue walking.
    MainStateEvent Proc() override;

private:
    Task<MainStateEvent> Run() override;
    Task<> JumpAnimation() const;
};

// Lets the player choose on the map where to go.
class Mapjump2DEvent final : public TaskEvent {
    Task<MainStateEvent> Run() override;
    static Task<int> ChoosePoint();
    static void JumpTo(int map_jump_point_id);
};

}
