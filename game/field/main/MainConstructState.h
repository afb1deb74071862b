#pragma once

#include "game/field/main/MainScene.h"

namespace solvane {

struct FieldMasterData;

// Builds the field: its scene, what its quests bring, and where the player begins.
class MainConstructState final : public MainState {
    void Enter() override { Run(Construct()).Forget(); }
    Task<> Construct();
    static int ChooseField();
    static void LoadQuest(int in_field_id);
    void PlacePlayer() const;
    void PlaceCrowd() const;
    // What stands there now.
    static Task<> AskForContents(int in_field_id);
};

}
