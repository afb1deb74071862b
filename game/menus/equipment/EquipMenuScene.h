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
    // The event whose bonuses count; 0 for none.
    int _eventQuestId = 0;
    QuestTypes _questType{};
};

// Where the player equips the members of a party. Menus that dress somebody else derive theirs from it.
class EquipMenuScene : public MenuSceneBase, public EquipWearer {
public:
    Ref<CurrentEquipList> _currentEquipList;
    Ref<CustomButton> _styleChangeLeftButton, _styleChangeRightButton, _resetButton, _recommendButton;
    // To where souls are strengthened.
    Ref<CustomButton> _upgradeButton;
    Ref<CommonTabBar> _tab;
    Ref<EquipStatusList> _equipStatusList;
    // Shown while the player chooses from a list.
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

    // Among whom he stands; a member's place may be empty.
    virtual std::vector<PartyStyleParameter> Members() const;
    virtual void InitializeStyle() { SetStyle(_memberIndex); }
    virtual void SetStyle(int member_index);
    virtual void CreateModel();
    // Whoever is on screen, as he is now.
    virtual void UpdateEquip();
    virtual EquipCellData CreateCurrentEquioData(int64_t instance_id, int slot) const;
    virtual void UpdateStatus();
    virtual void UpdateResetButton();
    // There is nobody else to go to in a party of one.
    virtual void InitializeCharacterChangeButton();
    virtual void SetEnabledChangeButton(bool enabled);
    std::vector<EventSpecialEffectData> GetEventSpecialEffectDatas(int equip_id) const;

    // By the equipment that they favour.
    std::map<int, std::vector<EventSpecialEffectData>> _eventSpecialEffects;

private:
    void ChangeStyle(int step);
    Task<> Select(int slot);
    Task<> Recommend();
    Task<> Upgrade();
    Task<> Welcome();
    Task<> Dress(std::vector<int64_t> instance_ids);

    int _partyIndex = 0, _memberIndex = 0;
};

}
