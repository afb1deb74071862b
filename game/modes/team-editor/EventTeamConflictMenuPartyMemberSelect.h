#pragma once

#include "game/core/MenuPage.h"
#include "game/menus/party/PartyMemberSelectCellData.h"
#include "game/ui/ItemList.h"

namespace solvane {

class EditedTeam;
class SortFilterButtons;
class TeamFormationInfo;
struct TeamData;

// Where the player chooses who stands in a team.
class EventTeamConflictMenuPartyMemberSelect final : public MenuPage {
public:
    using Styles = std::vector<PartyMemberSelectCellData>;

    Ref<TeamFormationInfo> _formation;
    Ref<ItemList<PartyMemberSelectCellData>> _scrollView;
    Ref<SortFilterButtons> _sortFilterButtons;
    // Puts the chosen one at the selected place.
    Ref<CustomButton> _okButton;
    Ref<CustomButton> _removeButton, _dissolveButton, _autoButton;

    // Until he has left.
    Task<> Open(Ref<EditedTeam> team);

    // The strongest of these, one for each character.
    static std::vector<int> Strongest(Styles styles, size_t places);

protected:
    void OnCreate() override;
    void OnVisited() override;
    void SetupController(ControllerData& data) override;
    void GoBack() override;

private:
    std::vector<int> Members() const;
    int Place() const;
    const PartyMemberSelectCellData* Find(int style) const;

    void ShowTeam();
    void ShowStyles();
    // Which of the buttons there is a use for. They can be pressed all the same, and then tell why not.
    void ShowUses();
    void FramePlace();

    void ChooseStyle(const PartyMemberSelectCellData& style);
    Task<> ChangeMember();
    Task<> RemoveMember();
    Task<> RemoveAllButOne();
    Task<> PickMembers();
    // Afterwards that style is chosen in the list.
    Task<> Change(std::vector<int> members, int style = 0);
    Task<> Say(const char* key) const;

    Ref<EditedTeam> team_;
    Styles _cellData;
    Own<StyleListOrder> order_;
    // Chosen in the list; 0 for nobody.
    int _selectStyleId = 0;
    // Nobody is kept here by a server that refuses everything.
    bool is_refused_ = false;
};

}
