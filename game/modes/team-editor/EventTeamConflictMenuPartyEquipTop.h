#pragma once

#include "game/menus/equipment/EquipList.h"

namespace solvane {

class CurrentEquipList;
class EditedTeam;
class EquipMenuSelectEquipInfo;
class TeamFormationInfo;

// Where the player equips the members of a team.
class EventTeamConflictMenuPartyEquipTop final : public MenuPage, public EquipWearer {
public:
    Ref<TeamFormationInfo> _formation;
    Ref<CurrentEquipList> _currentEquipList;
    // The slots that not every team has.
    Ref<SceneObject> _memorySlots;
    Ref<CustomButton> _resetButton, _recommendButton;
    Ref<EquipList> _equipListView, _equipMemorySoulListView;
    // Shown beside these: what is in the slot, and what would be.
    Ref<SceneObject> _selectInfos;
    Ref<EquipMenuSelectEquipInfo> _currentEquipInfo, _nextEquipInfo;
    // Shown for a place where nobody stands.
    Ref<SceneObject> _nobody;

    // Until he has left.
    Task<> Open(Ref<EditedTeam> team);

    PartyStyleParameter Wearer() const override;
    std::vector<EquipListCellData> CreateEquipListData() const override;
    Task<bool> ChangeEquip(std::vector<ClientAPI::StyleEquipData> slots) override;
    void OnSelectEquip(const EquipListCellData* piece, int slot) override;

protected:
    void OnCreate() override;
    void OnVisited() override;
    void SetupController(ControllerData& data) override;

private:
    int Place() const;
    // Whoever is selected, as he is now.
    void UpdateEquip();
    Task<> Select(int slot);
    Task<> Explain(int slot);
    Task<> Recommend();
    Task<> Dress(std::vector<int64_t> pieces);

    Ref<EditedTeam> team_;
};

}
