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

// Whom the player can fight, and how strong he wants him.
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
    // As many as the difficulty are lit. The side button changes it.
    std::vector<Ref<Image>> _difficultyImageList;

    void Show(const UnionDecisiveBattlePrepareOpponentCellData& data) override;

protected:
    void OnCreate() override;

private:
    int64_t playerId_ = 0;
};

// Where the player puts his teams together, and chooses one of them and an opponent.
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
    // Hidden: the event doesn't offer it for now.
    Ref<CustomButton> _copyButton;
    Ref<ItemList<UnionDecisiveBattlePrepareOpponentCellData>> _scroller;

    // As the server has his teams and opponents.
    void SetData(const ClientAPI::ResponseUnionStruggleGetInfo& info);
    // Done when the player has left; battles lead elsewhere.
    Task<> PrepareBattle();
    ClientAPI::PartyFormationData& GetCurrentTeamData() { return _myTeamList.at(team_); }
    // 1, 2, 3 and 1 again.
    void DifficultyButtonEvent(int64_t playerId);

protected:
    void OnCreate() override;
    void OnVisited() override;
    void SetupController(ControllerData& data) override;

private:
    Task<> Edit(Task<> (UnionDecisiveBattleTeamStruggleEXSelectMenu::*page)(UnionTeam::Record));
    void ChangeTeam(int number);
    // Whoever comes to the page finds everybody as strong as at first.
    void ResetDifficulties();
    Task<> Fight(ClientAPI::OpponentInfo opponent, int difficulty);
    Task<> CopyTeam();
    Task<> Copy(TeamData from);

    std::vector<ClientAPI::PartyFormationData> _myTeamList;
    size_t team_ = 0;
};

}
