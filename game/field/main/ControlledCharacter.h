#pragma once

#include "engine/core/Object.h"

namespace solvane {

class BattleController;
class CharaChangeCoolTimeEvent;
class PawnObject;
class PlayerController;
class TeamAttackEvent;

// Whom of the party the player steers, and how he takes another. The others keep out of the field.
class ControlledCharacter final : public Object {
public:
    // None for the moment in which one leaves and the next arrives.
    Ref<PlayerController> controller;

    // To the member above or below; nothing while that can't be had.
    void Change(bool up);
    void ChangeTo(int index);
    // The member of this place has fallen: the next who lives takes his, as soon as he can.
    void Replace(int dead_index);
    // Together with the member above or below, who then goes on.
    void TeamAttack(bool up);
    // Such an attack ends with the field.
    void EndTeamAttack();
    // The next change is possible at once.
    void EndWait();
    void Update();

    // While a change or an attack of two is under way.
    static bool IsChanging();

    // For whoever changes them. None for a place without a member.
    static Ref<BattleController> Member(int index);
    static void TakeLead(PawnObject& pawn, int index);
    // A little from where the camera looks, which it answers.
    static glm::quat TurnAway(PawnObject& pawn);
    // Walks off, and is gone.
    static Task<> Leave(Ref<PawnObject> pawn);
    // The party's first member takes the place of who leads now, at once: while nobody sees it.
    static void TakeFirst();

private:
    bool CanChangeTo(int index) const;
    void StartWait();

    // A place whose member waits for somebody else.
    std::optional<int> fallen;
    Ref<CharaChangeCoolTimeEvent> chara_change_cool_time_event;
    Ref<TeamAttackEvent> team_attack;
};

}
