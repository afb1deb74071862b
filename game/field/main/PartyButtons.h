#pragma once

#include "engine/async/LatestRequest.h"
#include "game/battle/control/ButtonActionMapping.h"

namespace solvane {

class BattleParameter;
class BattlePartyCharaButton;
class PlayerUI;

// The buttons of the party's members, in the order of the party. The controlled member's button is hidden.
class PartyButtons final : public Object {
public:
    using Party = std::vector<std::shared_ptr<BattleParameter>>;

    // Set by the object's template in content/.
    std::vector<Ref<BattlePartyCharaButton>> party_chara_button_list;

    void Connect(PlayerUI& hud);
    Task<> ResetPartyButtonData(Party in_party);
    void Update(float in_delta_time);
    const Party& party() const { return party_battle_parameter; }

    // Returns the party index of the first (`is_up`) or second of the two members that the player doesn't
    // control. Assumes a party of three.
    static int GetCharaButtonIndex(bool is_up);
    // The actions that the buttons of the party member `in_index` trigger; `None` for the controlled member.
    static ButtonActionMapping GetCharaChangeButtonActionMapping(int in_index);
    static ButtonActionMapping GetTeamAttackButtonActionMapping(int in_index);

    // The names of two input actions: switching to the party member `in_index`, and that member's team
    // attack. Key hints show the keys of these actions. The names are empty in co-op, where both actions do
    // nothing.
    static std::pair<const char*, const char*> ActionsOf(int in_index);

    void SetInteractable(bool in_interactable);
    void SetActive(int in_index, bool in_active);
    // Members without a team attack skill get no button for it.
    void ShowTeamAttackButtons(bool in_show);

    // Return null if the member has no button.
    Ref<BattlePartyCharaButton> At(int in_index) const;
    Ref<BattlePartyCharaButton> Of(const BattleParameter& in_member) const;
    template <class Use> void ForEach(Use in_use) const {
        for (const auto& button : party_chara_button_list)
            in_use(*button);
    }

private:
    void ClearStatusIcons() const;
    void ShowKeys() const;

    Party party_battle_parameter;
    LatestRequest reset_request;
    // Set while the buttons are being set up. Update then shows no values on them.
    bool is_party_button_reset = true;
    // The controlled member's index in the last Update. When the index changes, Update renews the key hints.
    int key_hints_index = 0;
};

}
