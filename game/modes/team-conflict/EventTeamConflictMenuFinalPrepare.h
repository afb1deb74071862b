#pragma once

#include "game/core/MenuPage.h"

namespace solvane {

class CustomButton;
class EventTeamConflictMenu;
class FormationRow;
class SeasonPlace;
class VersusFigure;

// Shows both teams of a battle, each with the model of one member, and starts the battle.
class EventTeamConflictMenuFinalPrepare final : public MenuPage {
public:
    struct Side {
        Ref<FormationRow> formation;
        Ref<Label> teamName, userName, battlePower, teamScore;
        Ref<SeasonPlace> ranking;
        Ref<Image> gradeIcon;
        Ref<VersusFigure> figure;
    };

    Ref<EventTeamConflictMenu> _manager;
    Side player, opponent;
    Ref<CustomButton> _battleStartButton;
    // Plays the animation "VS", which brings the characters of the player and the opponent face to face.
    Ref<UISimpleAnimationPlayer> _sequencePlayer;

    // Call this each time before the page opens. Shows the two teams that are stored for the next battle.
    Task<> Initialize(int64_t player_ranking);
    // Call this each time after the page has closed. Removes the characters of the player and the opponent.
    void Release();

protected:
    void OnCreate() override;
    void OnShown() override;
    void SetupController(ControllerData& data) override;

private:
    void ShowPlayer(int64_t ranking);
    void ShowOpponent();
    Task<> StartBattle();
};

}
