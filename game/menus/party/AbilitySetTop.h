#pragma once

#include "game/menus/party/PartyMenuSelectAbilityTop.h"

namespace solvane {

struct StyleMasterData;

// The page on which the player puts abilities into a party member's slots. Learned abilities of the member's
// style work without a slot.
class AbilitySetTop : public MenuPage {
public:
    Ref<PartyMenuSetAbilityScrollView> _scrollView;
    Ref<PartyMenuSelectAbilityTop> _selectAbilityTop;
    // Whether the buttons beside the abilities only show details, instead of learning or upgrading the
    // abilities.
    bool _onlyInforms = false;

    // Call this each time before the page opens.
    Task<> Initialize(int style, int party, int member);

protected:
    void OnCreate() override;
    void OnShown() override;
    void SetupController(ControllerData& data) override;
    void OnFrame() override;

    // Return and change the abilities in the slots. Overridden for members who aren't in one of the player's
    // parties. ChangeAbilities returns false if the server refused the change.
    virtual std::vector<int> AbilityIds() const;
    virtual Task<bool> ChangeAbilities(std::vector<int> abilities);
    // Awaited before the page opens the list of abilities for a slot, or the details of an ability. Modes
    // that depend on the date override this function to check whether a new day has begun.
    virtual Task<> CheckDay() { co_return; }
    // Updates the lists from the current data.
    void SetupAbility();

    int _styleId = 0;

private:
    void SetHaveAbility(const StyleMasterData& style, const std::vector<SkillParameter>& learned);
    void SetEquipAbility(const CharacterParameter& character, const std::vector<int>& set);
    // Fills `_characterHaveAbilityDatas` with the abilities that the player can put into slots. Leaves out
    // the abilities of the member's style, which work without a slot.
    void SetCharacterHaveAbility(const CharacterParameter& character, const std::vector<int>& set);
    const CharacterParameter& Character() const;
    Task<> SelectAbility(int slot);
    Task<> UpgradeAbility(int ability);

    int _partyIndex = 0, _memberIndex = 0;
    // Whether the focus is on the page, but not on a slot.
    bool is_beside_slots_ = false;
    std::vector<PartyMenuStyleAbilityCellData> _haveAbilityDatas;
    std::vector<PartyMenuSetAbilityCellData> _setAbilityDatas;
    std::vector<PartyMenuSellectAbilityCellData> _characterHaveAbilityDatas;
};

}
