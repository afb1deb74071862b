#pragma once

#include "game/menus/equipment/EquipList.h"

namespace solvane {

class CurrentEquipList;
class EditedTeam;
class EquipMenuSelectEquipInfo;
class TeamFormationInfo;

// The page on which the player equips the members of a team.
class EventTeamConflictMenuPartyEquipTop final : public MenuPage, public EquipWearer {
public:
    Ref<TeamFormationInfo> _formation;
    Ref<CurrentEquipList> _currentEquipList;
    // The slots for memory souls. Hidden for teams that have no such slots.
    Ref<SceneObject> _memorySlots;
    Ref<CustomButton> _resetButton, _recommendButton;
    Ref<EquipList> _equipListView, _equipMemorySoulListView;
    // Compares the piece that is in the slot with the piece that is selected in the list.
    Ref<SceneObject> _selectInfos;
    Ref<EquipMenuSelectEquipInfo> _currentEquipInfo, _nextEquipInfo;
    // Shown if the selected place in the team is empty.
    Ref<SceneObject> _nobody;

    // Shows the page until the player has left it.
    Task<> Open(Ref<EditedTeam> team);

    PartyStyleParameter Wearer() const override;
    std::vector<EquipListCellData> CreateEquipListData() const override;
    Task<bool> ChangeEquip(std::vector<ClientAPI::StyleEquipData> slots) override;
    void OnSelectEquip(const EquipListCellData* piece, int slot) override;

protected:
    void OnCreate() override;
    void OnShown() override;
    void SetupController(ControllerData& data) override;

private:
    int Place() const;
    // Shows the equipment of the selected member.
    void UpdateEquip();
    Task<> Select(int slot);
    Task<> Explain(int slot);
    Task<> Recommend();
    Task<> SetEquipment(std::vector<int64_t> pieces);

    Ref<EditedTeam> team_;
};

}
