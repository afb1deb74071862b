#pragma once

#include "game/menus/party/MemberSelectInfo.h"

namespace solvane {

class CustomButton;

// A place in a party, with whoever stands there.
struct PartyMenuMemberInfoData {
    int index = 0;
    std::optional<PartyMemberSelectCellData> styleData;
    // With his equipment and abilities there.
    int power = 0;
};

// Tells who stands there, and leads to all that makes him stronger.
class PartyMenuMemberInfo final : public MemberSelectInfo {
public:
    enum class ButtonType { Change, CharaInfo, StyleInfo, SkillSet, Equip };

    Ref<SceneObject> _memberObject;
    Ref<CustomButton> _emptyButton, _changeButton;
    Ref<CustomButton> _charaInfoButton, _styleInfoButton, _abilitySetButton, _equipButton;

    void Initialize(Callback<ButtonType> clicked);
    using MemberSelectInfo::SetData;
    void SetData(const PartyMenuMemberInfoData& data);
    // What chooses somebody for the place.
    const Ref<CustomButton>& GetButton() const { return IsEmpty() ? _emptyButton : _changeButton; }
    bool IsEmpty() const { return !_memberObject->ActiveSelf(); }
};

}
