#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/menus/equipment/EquipList.h"

namespace solvane {

class BattleParameter;
class CommonTabBar;
class CurrentEquipList;
class EquipMenuSelectEquipInfo;
class EquipStatusList;
class ModelStage;

struct EquipMenuSceneInitParameter : MenuSceneInitParameter {
    int _partyIndex = 0, _memberIndex = 0;
    // The event whose equipment bonuses are shown; 0 for none.
    int _eventQuestId = 0;
    QuestTypes _questType{};
};

// The menu in which the player equips the members of a party. Menus for other characters derive from it.
class EquipMenuScene : public MenuSceneBase, public EquipWearer {
public:
    Ref<CurrentEquipList> _currentEquipList;
    Ref<CustomButton> _styleChangeLeftButton, _styleChangeRightButton, _resetButton, _recommendButton;
    // Opens the menu that upgrades equipment.
    Ref<CustomButton> _upgradeButton;
    Ref<CommonTabBar> _tab;
    Ref<EquipStatusList> _equipStatusList;
    // Shown while the player chooses a piece from a list.
    Ref<EquipMenuSelectEquipInfo> _selectEquipInfo;
    Ref<EquipList> _equipListView, _equipMemorySoulListView;
    Ref<ModelStage> _model;

    PartyStyleParameter Wearer() const override;
    std::vector<EquipListCellData> CreateEquipListData() const override;
    Task<bool> ChangeEquip(std::vector<ClientAPI::StyleEquipData> slots) override;
    void OnSelectEquip(const EquipListCellData* piece, int slot) override;

protected:
    Task<> Begin() override;
    void OnOpened() override;
    void SetupController(ControllerData& data) override;

    // Returns the party to which the character belongs. Empty places have the style 0.
    virtual std::vector<PartyStyleParameter> Members() const;
    virtual void InitializeStyle() { SetStyle(_memberIndex); }
    virtual void SetStyle(int member_index);
    virtual void CreateModel();
    // Shows the character's present equipment, and calls UpdateResetButton and UpdateStatus.
    virtual void UpdateEquip();
    virtual EquipCellData CreateCurrentEquioData(int64_t instance_id, int slot) const;
    virtual void UpdateStatus();
    virtual void UpdateResetButton();
    // If the party has only one member, hides the buttons that switch between members.
    virtual void InitializeCharacterChangeButton();
    virtual void SetEnabledChangeButton(bool enabled);
    std::vector<EventSpecialEffectData> GetEventSpecialEffectDatas(int equip_id) const;

    // Maps each equipment id to the equipment's bonuses in the event for which this menu was opened.
    std::map<int, std::vector<EventSpecialEffectData>> _eventSpecialEffects;

private:
    void ChangeStyle(int step);
    Task<> Select(int slot);
    Task<> Recommend();
    Task<> Upgrade();
    Task<> RunIntroduction();
    Task<> SetEquipment(std::vector<int64_t> instance_ids);

    int _partyIndex = 0, _memberIndex = 0;
};

}
