#pragma once

#include "game/core/MenuPage.h"

namespace solvane {

class CustomButton;
class EventTeamConflictMenu;
class FormationRow;
class SeasonPlace;
class VersusFigure;

// Both teams of a battle face to face, with one of its members each. From here it begins.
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
    // How the two meet: its animation "VS".
    Ref<UISimpleAnimationPlayer> _sequencePlayer;

    // Before each visit, with the two teams of the season's next battle.
    Task<> Initialize(int64_t player_ranking);
    // After it: nobody stands there any more.
    void Release();

protected:
    void OnCreate() override;
    void OnVisited() override;
    void SetupController(ControllerData& data) override;

private:
    void ShowPlayer(int64_t ranking);
    void ShowOpponent();
    Task<> StartBattle();
};

}
