#pragma once

#include "engine/core/Object.h"

namespace solvane {

class BattleController;
class PawnObject;
class PlayerController;

// Whom of the party the player steers, and how he takes another. The others keep out of the field.
class ControlledCharacter final : public Object {
public:
    // None for the moment in which one leaves and the next arrives.
    Ref<PlayerController> controller;

    // To the member above or below; nothing while that can't be had.
    void Change(bool up);
    void EndWait() { ready_at = 0; }
    // The member of this place has fallen: the next who lives takes his.
    void Replace(int dead_index);
    // Together with the member above or below, who then leaves again.
    void TeamAttack(bool up);

private:
    static Ref<BattleController> Member(int index);
    bool CanChangeTo(int index) const;
    void Take(int index);
    static void Leave(PawnObject& pawn);
    void Arrive(PawnObject& pawn);
    void PartnerDone(Ref<BattleController> partner);

    // Game time at which the next change is possible.
    double ready_at = 0;
    // Of a team attack, until both have ended.
    int attackers = 0;
};

}
