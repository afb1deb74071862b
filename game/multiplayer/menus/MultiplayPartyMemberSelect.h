#pragma once

#include "game/menus/party/AbilitySetTop.h"
#include "game/menus/party/PartyMemberSelect.h"

namespace solvane {

// The abilities of somebody in co-op battles, kept in `multicoop_change_ability` until the player decides for
// him.
class MultiCoopAbilitySetTop final : public AbilitySetTop {
    std::vector<int> AbilityIds() const override;
    Task<bool> ChangeAbilities(std::vector<int> abilities) override;
};

// Where the player chooses whom he brings into co-op battles, and with what. The server hears of it all at
// once, when he decides; only a costume, to which he has agreed already, his member puts on at once.
class MultiplayPartyMemberSelect final : public PartyMemberSelect {
public:
    Ref<CustomButton> _abilitySetButton, _equipButton;
    Ref<MultiCoopAbilitySetTop> _skillSetTop;
    // Whose event it is; 0 for none.
    int _quest_group_id = 0;

    MultiplayPartyMemberSelect();

    // What he changed before and left undecided is gone.
    static void ForgetChanges();
    // With what the player would give them.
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
