/*
 * Switches a party place between its empty button and its member's details, and reports button
 * presses by type.
 */
#include "game/menus/party/PartyMenuMemberInfo.h"

#include "game/core/LocalizeManager.h"

namespace solvane {

void PartyMenuMemberInfo::Initialize(Callback<ButtonType> clicked) {
    const std::pair<Ref<CustomButton>, ButtonType> buttons[] = {
        {_emptyButton, ButtonType::Change},        {_changeButton, ButtonType::Change},
        {_charaInfoButton, ButtonType::CharaInfo}, {_styleInfoButton, ButtonType::StyleInfo},
        {_abilitySetButton, ButtonType::SkillSet}, {_equipButton, ButtonType::Equip}};
    for (const auto& [button, type] : buttons)
        button->AddClickEvent([clicked, type] { clicked(type); });
}

void PartyMenuMemberInfo::SetData(const PartyMenuMemberInfoData& data) {
    // IsEmpty reads this active state, so set it for an empty place too, before the early return.
    _memberObject->SetActive(bool(data.styleData));
    _emptyButton->object().SetActive(!data.styleData);
    if (!data.styleData) return;
    // A cell goes to the base class's overload, not back to this method.
    SetData(*data.styleData);
    _powerNumLabel->text = LocalizeManager::instance()->ToStringInteger(data.power);
}

}
