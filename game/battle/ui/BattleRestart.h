#pragma once

// What battles do around another try in the same place, and with the party after a victory.
namespace solvane::BattleRestart {

// Where the player stood when the battle began.
struct StartPlace {
    glm::vec3 pos = {0, 0, 0};
    glm::quat rot = {1, 0, 0, 0};

    static StartPlace OfPlayer();
    void PutPlayerBack() const;
};

// The screen covers what follows. No lock-on outlasts the enemies.
Task<> Cover();
// The party as new, with what the player changed about it on the lose screen.
Task<> RefreshParty();
// The player goes on.
void Uncover();

// The enemies of a slot and the party, as they were when the battle began there; the screen is covered then.
// False when there is nobody to fight, or nobody who fights.
Task<bool> BringBack(int in_generate_id, StartPlace in_start_place);

// The party as new, once a change between its members is over. Those who wait in the rear guard stay out of
// sight.
Task<> ResetPartyState();

}
