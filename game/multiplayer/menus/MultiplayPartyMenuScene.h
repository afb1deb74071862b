#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/menus/party/PartyMemberSelect.h"

namespace solvane {

class MultiplayPartyMemberSelect;

// Where the player makes up his mind whom he brings into co-op battles. It is opened with a
// `PartyMenuSceneInitParameter` whose `value2` is the event's group of quests; afterwards
// `multicoop_style_data` tells what has become of it.
class MultiplayPartyMenuScene final : public MenuSceneBase {
public:
    Ref<MultiplayPartyMemberSelect> multiplay_party_member_select;
    // The place where he stands.
    Ref<Image> _background;

protected:
    Task<> Begin() override;
    void OnOpened() override;

private:
    Task<> ChooseMember();
    PartyMemberSelect::Styles SetupPrtyMemberSelectCellData() const;
    // Not while another menu covers it.
    void SetShown(bool is_shown);

    std::map<int, std::vector<EventSpecialEffectData>> _eventSpecialEffects;
};

}
