#pragma once

#include "game/core/MenuPage.h"
#include "game/menus/party/PartyMenuSetAbilityScrollView.h"
#include "game/ui/ItemList.h"

namespace solvane {

// An ability that can stand in a slot, unless it stands in one already.
struct PartyMenuSellectAbilityCellData {
    MasterRow<AbilityMasterData> abilityMasterData;
    SkillParameter parameter;
    bool isEquip = false;
};

class PartyMenuSelectAbilityCell final : public ItemCell<PartyMenuSellectAbilityCellData> {
public:
    Ref<AbilityView> _ability;
    Ref<SceneObject> _set;

    void Show(const PartyMenuSellectAbilityCellData& ability) override;
};

// Tells what an ability does.
class PartyMenuSelectAbilityInfo final : public Behaviour {
public:
    Ref<SceneObject> _main, _empty;
    Ref<AbilityView> _ability;
    Ref<Label> _descriptionLabel;

    // None shows that there is nothing.
    void SetData(const PartyMenuSellectAbilityCellData* ability);
};

// Where the player chooses the ability for one slot of somebody.
class PartyMenuSelectAbilityTop final : public MenuPage {
public:
    using Abilities = std::vector<PartyMenuSellectAbilityCellData>;
    // Gets those of all slots; false when that was refused.
    using Connect = std::function<Task<bool>(std::vector<int>)>;

    Ref<ItemList<PartyMenuSellectAbilityCellData>> _scrollView;
    // What stands in the slot, and what would.
    Ref<PartyMenuSelectAbilityInfo> _currentAbilityInfo, _nextAbilityInfo;
    Ref<CustomButton> _decideButton, _removeButton, _cancelButton;

    // Done when he has left. `set` are those that stand in the slots; this one counts from 0, and may lie
    // beyond those that were ever used.
    Task<> Open(int slot, std::vector<int> set, Abilities abilities, Connect connect);

protected:
    void OnCreate() override;
    void OnVisited() override;
    void SetupController(ControllerData& data) override;

private:
    void OnSelect();
    // 0 empties the slot.
    Task<> Set(int ability);

    size_t _setIndex = 0;
    std::vector<int> set_;
    Connect connect_;
};

}
