#pragma once

#include "engine/async/Latest.h"
#include "game/battle/control/ButtonActionMapping.h"

namespace solvane {

class BattleParameter;
class BattlePartyCharaButton;
class PlayerUI;

// The buttons of the party's members, by their place in it. That of the member whom the player steers is
// hidden.
class PartyButtons final : public Object {
public:
    using Party = std::vector<std::shared_ptr<BattleParameter>>;

    // Set by the template.
    std::vector<Ref<BattlePartyCharaButton>> party_chara_button_list;

    void Connect(PlayerUI& hud);
    Task<> ResetPartyButtonData(Party in_party);
    void Update(float in_delta_time);
    const Party& party() const { return party_battle_parameter; }

    // Above or below the member whom the player steers, of the party of three.
    static int GetCharaButtonIndex(bool is_up);
    // What the member's buttons push.
    static ButtonActionMapping GetCharaChangeButtonActionMapping(int in_index);
    static ButtonActionMapping GetTeamAttackButtonActionMapping(int in_index);

    // The same as input actions, which keys and buttons are bound to: to change, and to attack together.
    static std::pair<const char*, const char*> ActionsOf(int in_index);

    void SetInteractable(bool in_interactable);
    void SetActive(int in_index, bool in_active);
    // Only members who have such a skill get one.
    void ShowTeamAttackButtons(bool in_show);

    // None without a button.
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
    Latest resets;
    // While they are made anew, nothing is shown on them.
    bool is_party_button_reset = true;
    // Whom the player steered when their keys were told.
    int keys_beside = 0;
};

}
