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

// Covers the screen. Ends the camera's lock-on, as the enemies will be removed.
Task<> Cover();
// Resets the party, and applies the changes that the player has made to it after the defeat.
Task<> RefreshParty();
// Shows the field again and lets the player fight. Enemies keep a distance and don't attack at first.
void Uncover();

// Restores the enemies with this generate id, the party and the player's position as at the start of the
// battle. Covers the screen first, and leaves the screen covered. Returns false if there are no enemies or no
// player character afterwards.
Task<bool> BringBack(int in_generate_id, StartPlace in_start_place);

// Waits for the end of a running change of characters, then resets all party members and restores their HP.
Task<> ResetPartyState();

}
