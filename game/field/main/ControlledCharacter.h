#pragma once

#include "engine/core/Object.h"

namespace solvane {

class BattleController;
class CharaChangeCoolTimeEvent;
class PawnObject;
class PlayerController;
class TeamAttackEvent;

// The party member that the player controls, and the change to another one. The other members are hidden in
// the field.
class ControlledCharacter final : public Object {
public:
    // Null for a moment while one character leaves and the next arrives.
    Ref<PlayerController> controller;

    // Changes to the first (`up`) or second of the other two members, if a change is possible now.
    void Change(bool up);
    // Whether that change is possible as soon as the controlled character has finished its action. False once
    // the battle is decided.
    bool IsChangeReady(bool up) const;
    void ChangeTo(int index);
    // Call this when a member has died. If the player controls this member, the next living member takes over
    // as soon as possible.
    void Replace(int dead_index);
    // Attacks together with the first (`up`) or second of the other two members. Afterwards the player
    // controls that member.
    void TeamAttack(bool up);
    // Ends a running team attack. Called when the player leaves the field.
    void EndTeamAttack();
    void ResetChangeCooldown();
    void Update();

    // Whether a change of characters or a team attack is running.
    static bool IsChanging();

    // Steps of a character change. ChangePlayerCharaEvent and TeamAttackEvent carry out the change.

    // Returns null for an index outside the party.
    static Ref<BattleController> Member(int index);
    // Lets the player control this pawn, which is the party member `index`.
    static void GiveControl(PawnObject& pawn, int index);
    // Turns the pawn to the direction in which the camera looks, but `chara_change_angle` degrees to the
    // side. Returns the camera's direction.
    static glm::quat TurnAway(PawnObject& pawn);
    // Plays the pawn's exit animation, then hides the pawn.
    static Task<> Leave(Ref<PawnObject> pawn);
    // Replaces the controlled character by the party's first member, at once and without animations.
    static void ResetToFirst();

private:
    bool CanTakeOver(int index) const;
    void StartWait();

    // Index of a dead member that hasn't been replaced yet.
    std::optional<int> fallen_index;
    Ref<CharaChangeCoolTimeEvent> chara_change_cool_time_event;
    Ref<TeamAttackEvent> team_attack;
};

}
