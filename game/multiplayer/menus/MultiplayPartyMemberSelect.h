#pragma once

#include "game/menus/party/AbilitySetTop.h"
#include "game/menus/party/PartyMemberSelect.h"

namespace solvane {

// Changes a character's abilities for co-op battles. They stay in `multicoop_change_ability` until the player
// confirms the character.
class MultiCoopAbilitySetTop final : public AbilitySetTop {
    std::vector<int> AbilityIds() const override;
    Task<bool> ChangeAbilities(std::vector<int> abilities) override;
};

// The page on which the player chooses a character for co-op battles, with abilities and equipment. Changes
// are sent together when the player confirms the character. Only new costumes for the character that the
// player already uses in co-op battles are sent immediately, as the costume menu has already asked for a
// confirmation.
class MultiplayPartyMemberSelect final : public PartyMemberSelect {
public:
    Ref<CustomButton> _abilitySetButton, _equipButton;
    Ref<MultiCoopAbilitySetTop> _skillSetTop;
    // The id of the co-op event's group of quests; 0 if there is no event.
    int _quest_group_id = 0;

    MultiplayPartyMemberSelect();

    // Drops all changes that the player hasn't confirmed.
    static void ForgetChanges();
    // The battle power of a style, including changes that the player hasn't confirmed.
    static int GetPower(int style);

protected:
    void OnCreate() override;
    std::vector<PartyStyleParameter> Members() const override;
    bool CanRemove() const override;
    Task<bool> ChangeMember() override;
    Task<bool> RemoveMember() override;
    Task<bool> ChangeCostumes(ModelGenerator::CostumeDatas put_on, std::vector<int> taken_off) override;

private:
    Task<bool> SendChanges();
    Task<> SetAbilities();
    Task<> ChangeEquip();
};

}
