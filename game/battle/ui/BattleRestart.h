#pragma once

// Functions that restart a battle at the same place, and that reset the party after a victory.
namespace solvane::BattleRestart {

// The player's position and rotation at the start of the battle.
struct StartPlace {
    glm::vec3 pos = {0, 0, 0};
    glm::quat rot = {1, 0, 0, 0};

    static StartPlace OfPlayer();
    void PutPlayerBack() const;
};

// Covers the screen. Ends the camera's lock-on, because the enemies will be removed.
Task<> Cover();
// Revives all party members with full HP. If the player has changed the party after the defeat, applies the
// changes.
Task<> RefreshParty();
// Shows the field again and lets the player fight. Enemies keep a distance and don't attack at first.
void Uncover();

// Restores the party, the player's position and the enemies of the group `in_generate_id` to their state at
// the start of the battle. Covers the screen first, and leaves the screen covered. Returns false if no
// enemies or no player character exist afterwards.
Task<bool> BringBack(int in_generate_id, StartPlace in_start_place);

// Restores the HP of all party members and ends their actions. If the player is just switching characters,
// first waits until the switch has ended.
Task<> ResetPartyState();

}
