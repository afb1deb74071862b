#pragma once

#include "game/core/MenuPage.h"
#include "game/menus/party/PartyMenuSetAbilityScrollView.h"
#include "game/ui/ItemList.h"

namespace solvane {

// An ability that can be set into a slot. `isEquip` tells whether it is in one of the slots already.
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

class PartyMenuSelectAbilityInfo final : public Behaviour {
public:
    Ref<SceneObject> _main, _empty;
    Ref<AbilityView> _ability;
    Ref<Label> _descriptionLabel;

    // If `ability` is null, the panel is empty.
    void SetData(const PartyMenuSellectAbilityCellData* ability);
};

// The page where the player chooses the ability for one slot of a party member.
class PartyMenuSelectAbilityTop final : public MenuPage {
public:
    using Abilities = std::vector<PartyMenuSellectAbilityCellData>;
    // Saves the abilities of all slots. Returns false if the server refused them.
    using Connect = std::function<Task<bool>(std::vector<int>)>;

    Ref<ItemList<PartyMenuSellectAbilityCellData>> _scrollView;
    // The ability that is in the slot now, and the one that is selected in the list.
    Ref<PartyMenuSelectAbilityInfo> _currentAbilityInfo, _nextAbilityInfo;
    Ref<CustomButton> _decideButton, _removeButton, _cancelButton;

    // Shows the page until the player leaves it. `slot` is 0 for the first slot. `set` contains the abilities
    // of the slots. Slots beyond the end of `set` are empty.
    Task<> Open(int slot, std::vector<int> set, Abilities abilities, Connect connect);

protected:
    void OnCreate() override;
    void OnShown() override;
    void SetupController(ControllerData& data) override;

private:
    void OnSelect();
    // Saves `ability` in the slot `_setIndex`, or empties that slot if `ability` is 0.
    Task<> Set(int ability);

    size_t _setIndex = 0;
    std::vector<int> set_;
    Connect connect_;
};

}
