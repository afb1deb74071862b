#pragma once

#include "game/menus/party/MemberSelectInfo.h"

namespace solvane {

class CustomButton;

// A place in a party and its member, if there is one.
struct PartyMenuMemberInfoData {
    int index = 0;
    std::optional<PartyMemberSelectCellData> styleData;
    // Power including the member's equipment and abilities in this party.
    int power = 0;
};

// Shows the member at one place of a party, with buttons that replace the member or make it stronger.
class PartyMenuMemberInfo final : public MemberSelectInfo {
public:
    enum class ButtonType { Change, CharaInfo, StyleInfo, SkillSet, Equip };

    Ref<SceneObject> _memberObject;
    Ref<CustomButton> _emptyButton, _changeButton;
    Ref<CustomButton> _charaInfoButton, _styleInfoButton, _abilitySetButton, _equipButton;

    void Initialize(Callback<ButtonType> clicked);
    using MemberSelectInfo::SetData;
    void SetData(const PartyMenuMemberInfoData& data);
    // The button with which the player chooses the member for this place.
    const Ref<CustomButton>& GetButton() const { return IsEmpty() ? _emptyButton : _changeButton; }
    bool IsEmpty() const { return !_memberObject->ActiveSelf(); }
};

}
