#pragma once

#include "game/field/main/MainScene.h"

namespace solvane {

struct FieldMasterData;

// Builds the field: loads its scene and its quests' events, and places the player.
class MainConstructState final : public MainState {
public:
    // The field in which the player continues. 0 if neither a quest nor a menu has set one.
    static int ChooseField();

private:
    void Enter() override { Run(Construct()).Forget(); }
    Task<> Construct();
    static void LoadQuest(int in_field_id);
    void PlacePlayer() const;
    void PlaceCrowd() const;
    // Asks the server which enemies and objects are in the field now.
    static Task<> AskForContents(int in_field_id);
};

}
