#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/menus/party/PartyMemberSelect.h"

namespace solvane {

class MultiplayPartyMemberSelect;

// The menu in which the player chooses a character for co-op battles. Open it with a
// `PartyMenuSceneInitParameter` whose `value2` is the id of the co-op event's group of quests. The chosen
// character is stored in `multicoop_style_data`.
class MultiplayPartyMenuScene final : public MenuSceneBase {
public:
    Ref<MultiplayPartyMemberSelect> multiplay_party_member_select;
    Ref<Image> _background;

protected:
    Task<> Begin() override;
    void OnOpened() override;

private:
    Task<> ChooseMember();
    PartyMemberSelect::Styles SetupPrtyMemberSelectCellData() const;
    // Called with false when another menu covers this menu, and with true when the other menu closes.
    void SetShown(bool is_shown);

    std::map<int, std::vector<EventSpecialEffectData>> _eventSpecialEffects;
};

}
