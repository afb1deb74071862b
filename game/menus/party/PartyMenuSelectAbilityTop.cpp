/*
 * Lets the player fill or empty one ability slot of a party member. Open keeps the slot's index,
 * its own copy of the set abilities and the save callback, and fills the panels before it shows
 * the page. After that, a choice in the list runs OnSelect, which updates the preview and the
 * decide button. Deciding and removing both end in Set, which passes the abilities of all slots to
 * the callback and leaves the page only on success.
 */
#include "game/menus/party/PartyMenuSelectAbilityTop.h"

#include "game/data/master/SkillRows.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/menus/growth/AbilityPopups.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"

namespace solvane {

void PartyMenuSelectAbilityCell::Show(const PartyMenuSellectAbilityCellData& ability) {
    _ability->SetData(ability.abilityMasterData, ability.parameter.level);
    _set->SetActive(ability.isEquip);
}

void PartyMenuSelectAbilityInfo::SetData(const PartyMenuSellectAbilityCellData* ability) {
    _main->SetActive(ability);
    _empty->SetActive(!ability);
    if (!ability) return;
    _ability->SetData(ability->abilityMasterData, ability->parameter.level);
    _descriptionLabel->text = AbilityText(ability->abilityMasterData, ability->parameter.level);
}

void PartyMenuSelectAbilityTop::OnCreate() {
    _scrollView->chosen = {this, [this](const PartyMenuSellectAbilityCellData&) { OnSelect(); }};
    _decideButton->AddClickEvent(
        {this,
         [this] { RunExclusive([this] { return Set(_scrollView->RequireCurrent().parameter.skill_id); }); }});
    _removeButton->AddClickEvent({this, [this] { RunExclusive([this] { return Set(0); }); }});
    _cancelButton->AddClickEvent({this, &PartyMenuSelectAbilityTop::GoBack});
}

void PartyMenuSelectAbilityTop::SetupController(ControllerData& data) {
    data.SetUICommonButton(ControllerData::UICommonType::West, _removeButton);
}

Task<> PartyMenuSelectAbilityTop::Open(int slot, std::vector<int> set, Abilities abilities, Connect connect) {
    _setIndex = size_t(slot);
    set_ = std::move(set);
    // Makes sure that the slot has an entry, without ever shortening the list. With one ability
    // and slot 2, the size becomes max(1, 3) = 3, and the added entries are 0, which means empty.
    set_.resize(std::max(set_.size(), _setIndex + 1));
    connect_ = std::move(connect);
    co_await Prepare(KeyGuideType::AbilitySelect, {"Menu"}, "ABILITY_SELECT_MENU_TITLE");
    if (_tipsButton) _tipsButton->Initialize(TipsType::AbilityMenu);
    const auto current = std::ranges::find(abilities, set_[_setIndex],
                                           [](const auto& ability) { return ability.parameter.skill_id; });
    // Must run before the list is moved into the scroll view, because `current` points into it. If
    // no entry has the slot's id, the panel is shown empty.
    _currentAbilityInfo->SetData(current == abilities.end() ? nullptr : &*current);
    _removeButton->interactable = set_[_setIndex] != 0;
    _scrollView->Set(std::move(abilities));
    _scrollView->MoveCursor(0);
    OnSelect();
    co_await ShowModal();
}

void PartyMenuSelectAbilityTop::OnShown() { object().GetRequired<PageCursor>().MoveTo(_scrollView); }

void PartyMenuSelectAbilityTop::OnSelect() {
    const PartyMenuSellectAbilityCellData* ability = _scrollView->Current();
    _nextAbilityInfo->SetData(ability);
    // Without a selection the button is off, so its handler isn't left to call RequireCurrent with
    // nothing selected.
    _decideButton->interactable = ability && !ability->isEquip;
}

Task<> PartyMenuSelectAbilityTop::Set(int ability) {
    // Changes a copy, so after a refused save `set_` still holds the old abilities and the player
    // can choose again.
    std::vector<int> abilities = set_;
    abilities[_setIndex] = ability;
    if (co_await connect_(std::move(abilities))) GoBack();
}

}
