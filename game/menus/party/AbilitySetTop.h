#pragma once

#include "game/menus/party/PartyMenuSelectAbilityTop.h"

namespace solvane {

struct StyleMasterData;

// The abilities of a party's member. Those of his style always work, once they are learned; into his slots
// the player sets others that his character has learned.
class AbilitySetTop : public MenuPage {
public:
    Ref<PartyMenuSetAbilityScrollView> _scrollView;
    Ref<PartyMenuSelectAbilityTop> _selectAbilityTop;
    // Abilities are only looked at here; elsewhere the player also makes them stronger.
    bool _onlyInforms = false;

    // Before each visit.
    Task<> Initialize(int style, int party, int member);

protected:
    void OnCreate() override;
    void OnVisited() override;
    void SetupController(ControllerData& data) override;
    void OnFrame() override;

    // These differ for those who aren't in one of the player's parties: what stands in his slots, and how
    // that changes. False when it was refused.
    virtual std::vector<int> AbilityIds() const;
    virtual Task<bool> ChangeAbilities(std::vector<int> abilities);
    // Awaited before a slot opens or an ability is explained; where the day matters, it is asked for.
    virtual Task<> CheckDay() { co_return; }
    // Shows what is set now.
    void SetupAbility();

    int _styleId = 0;

private:
    void SetHaveAbility(const StyleMasterData& style, const std::vector<SkillParameter>& learned);
    void SetEquipAbility(const CharacterParameter& character, const std::vector<int>& set);
    // Without those of the style, which are in effect anyway.
    void SetCharacterHaveAbility(const CharacterParameter& character, const std::vector<int>& set);
    const CharacterParameter& Character() const;
    Task<> SelectAbility(int slot);
    Task<> UpgradeAbility(int ability);

    int _partyIndex = 0, _memberIndex = 0;
    // The frame is on the page, but on no slot.
    bool is_beside_slots_ = false;
    std::vector<PartyMenuStyleAbilityCellData> _haveAbilityDatas;
    std::vector<PartyMenuSetAbilityCellData> _setAbilityDatas;
    std::vector<PartyMenuSellectAbilityCellData> _characterHaveAbilityDatas;
};

}
