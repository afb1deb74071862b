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

// Restores a spawn slot's enemies, the party and the player's position as at the start of the battle. Covers
// the screen first and leaves it covered. Returns false if there are no enemies or there is no player
// character.
Task<bool> BringBack(int in_generate_id, StartPlace in_start_place);

// Resets the party once a running change of characters has ended. Members in the rear guard stay hidden.
Task<> ResetPartyState();

}
