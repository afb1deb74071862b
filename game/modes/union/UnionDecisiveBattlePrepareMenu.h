#pragma once

#include "game/core/MenuPage.h"
#include "game/modes/team-editor/EditedTeam.h"
#include "game/net/api/UnionStruggleAPI.h"
#include "game/ui/CustomButton.h"
#include "game/ui/ItemList.h"

namespace solvane {

class CommonTabBar;
class EventTeamConflictStaminaAndGem;
class FormationRow;
class StyleIcon;
class UnionDecisiveBattleFinalMenu;
class UnionDecisiveBattleMenu;
class UnionDecisiveBattleTeamStruggleEXSelectMenu;

// An opponent, and the chosen difficulty of the battle.
struct UnionDecisiveBattlePrepareOpponentCellData {
    ClientAPI::OpponentInfo _info;
    int64_t power = 0;
    int _difficulty = 2;
};

class UnionDecisiveBattlePrepareOpponentCell final
    : public ItemCell<UnionDecisiveBattlePrepareOpponentCellData> {
public:
    Ref<StyleIcon> _styleIcon;
    Ref<Label> _userName, _totalPowerNum;
    Ref<SceneObject> _destroyImage, _weakAnimation;
    // One image for each level of difficulty. The images above the chosen level are dimmed. The cell's
    // `_sideButton` changes the level.
    std::vector<Ref<Image>> _difficultyImageList;

    void Show(const UnionDecisiveBattlePrepareOpponentCellData& data) override;

protected:
    void OnCreate() override;

private:
    int64_t playerId_ = 0;
};

// The page on which the player edits the teams, and chooses a team and an opponent for the next battle.
class UnionDecisiveBattlePrepareMenu final : public MenuPage {
public:
    static constexpr int difficulties = 3;

    Ref<UnionDecisiveBattleMenu> _menu;
    Ref<UnionDecisiveBattleFinalMenu> _finalMenu;
    Ref<UnionDecisiveBattleTeamStruggleEXSelectMenu> _selectMenu;
    Ref<CommonTabBar> _teamTabBer;
    Ref<FormationRow> _partyInfo;
    Ref<Label> _partyTotalPower;
    Ref<EventTeamConflictStaminaAndGem> _staminaAndGem;
    Ref<CustomButton> _selectMemberButton, _selectFormationButton, _selectAbilityButton, _selectEquipButton;
    // Hidden, because the event doesn't let players copy teams at present.
    Ref<CustomButton> _copyButton;
    Ref<ItemList<UnionDecisiveBattlePrepareOpponentCellData>> _scroller;

    // Copies the player's teams and opponents from the server's reply.
    void SetData(const ClientAPI::ResponseUnionStruggleGetInfo& info);
    // Shows the page. Completes when the player has left the page. Never completes if a battle begins,
    // because the scene then changes.
    Task<> PrepareBattle();
    ClientAPI::PartyFormationData& GetCurrentTeamData() { return _myTeamList.at(team_); }
    // Changes the opponent's difficulty to the next level: 1, 2, 3, and then 1 again.
    void DifficultyButtonEvent(int64_t playerId);

protected:
    void OnCreate() override;
    void OnShown() override;
    void SetupController(ControllerData& data) override;

private:
    Task<> Edit(Task<> (UnionDecisiveBattleTeamStruggleEXSelectMenu::*page)(UnionTeam::Record));
    void ChangeTeam(int number);
    // Sets all opponents to the default difficulty, as at the beginning of each visit.
    void ResetDifficulties();
    Task<> Fight(ClientAPI::OpponentInfo opponent, int difficulty);
    Task<> CopyTeam();
    Task<> Copy(TeamData from);

    std::vector<ClientAPI::PartyFormationData> _myTeamList;
    size_t team_ = 0;
};

}
