#pragma once

#include "game/core/MenuPage.h"
#include "game/menus/party/PartyMemberSelectCellData.h"
#include "game/ui/ItemList.h"

namespace solvane {

class EditedTeam;
class SortFilterButtons;
class TeamFormationInfo;
struct TeamData;

// The page on which the player chooses the members of a team.
class EventTeamConflictMenuPartyMemberSelect final : public MenuPage {
public:
    using Styles = std::vector<PartyMemberSelectCellData>;

    Ref<TeamFormationInfo> _formation;
    Ref<ItemList<PartyMemberSelectCellData>> _scrollView;
    Ref<SortFilterButtons> _sortFilterButtons;
    // Puts the style selected in the list into the selected place of the team.
    Ref<CustomButton> _okButton;
    Ref<CustomButton> _removeButton, _dissolveButton, _autoButton;

    // Shows the page until the player has left it.
    Task<> Open(Ref<EditedTeam> team);

    // Returns the strongest styles, only one for each character. If there are too few, the last places are 0.
    static std::vector<int> Strongest(Styles styles, size_t places);

protected:
    void OnCreate() override;
    void OnShown() override;
    void SetupController(ControllerData& data) override;
    void GoBack() override;

private:
    std::vector<int> Members() const;
    int Place() const;
    const PartyMemberSelectCellData* Find(int style) const;

    void ShowTeam();
    void ShowStyles();
    // Dims the buttons that have no effect now. They can still be pressed. `_okButton` and `_removeButton`
    // then say why nothing happens.
    void DimUselessButtons();
    void FramePlace();

    void ChooseStyle(const PartyMemberSelectCellData& style);
    Task<> ChangeMember();
    Task<> RemoveMember();
    Task<> RemoveAllButOne();
    Task<> PickMembers();
    // Changes the team's members. If the server accepts the change, `style` is selected in the list
    // afterwards.
    Task<> Change(std::vector<int> members, int style = 0);
    Task<> Say(const char* key) const;

    Ref<EditedTeam> team_;
    Styles _cellData;
    Own<StyleListOrder> order_;
    // The style that is selected in the list; 0 for none.
    int _selectStyleId = 0;
    // Whether the server has refused the last change. In that case the player can leave the page although the
    // team has no member.
    bool is_refused_ = false;
};

}
