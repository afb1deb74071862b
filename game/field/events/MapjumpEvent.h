#pragma once

#include "game/field/events/TaskEvent.h"

namespace solvane {

// Takes the player into another field, where its data says.
class MapjumpEvent final : public TaskEvent {
public:
    // He still walks on.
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
