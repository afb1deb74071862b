/*
 * Lets the player edit abilities in a local copy, `abilities_`, and sends the differences only on
 * OK. AbilitySetTop reads and changes the abilities of the selected member through the overrides
 * AbilityIds and ChangeAbilities. ShowTeam redraws the team with the copy laid over the accepted
 * state, and ShowMember switches the ability list to the selected place.
 */
#include "game/modes/team-editor/EventTeamConflictMenuPartyAbilityTop.h"

#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/modes/team-editor/EditedTeam.h"
#include "game/modes/team-editor/FormationRow.h"

namespace solvane {

void EventTeamConflictMenuPartyAbilityTop::OnCreate() {
    AbilitySetTop::OnCreate();
    _formation->_formations->chosen = {this, [this](int) { ShowMember(); }};
    _okButton->AddClickEvent({this, [this] { RunExclusive([this] { return Decide(); }); }});
    _cancelButton->AddClickEvent({this, &EventTeamConflictMenuPartyAbilityTop::GoBack});
}

Task<> EventTeamConflictMenuPartyAbilityTop::Open(Ref<EditedTeam> team) {
    team_ = std::move(team);
    co_await Prepare(team_->rules.abilitiesGuide,
                     {"TeamStruggleSystem", "Menu", "AbilitySkillName", "AbilitySkillText"},
                     "ABILITY_SELECTION");
    object().SetActive(true);
    // Start from the accepted state each time, which drops whatever was left unsent from an
    // earlier visit.
    abilities_.clear();
    for (const PartyStyleParameter& member : team_->Get().members)
        abilities_.push_back(member.ability_ids);
    // Select a place before ShowMember, which reads the selection. The copy must be filled before
    // ShowTeam, which compares it with the team.
    _formation->_formations->SelectIcon(0);
    ShowTeam();
    ShowMember();
    co_await ShowModal();
}

void EventTeamConflictMenuPartyAbilityTop::OnShown() {
    object().GetRequired<PageCursor>().MoveTo(_formation->_formations->SelectedButton());
}

void EventTeamConflictMenuPartyAbilityTop::SetupController(ControllerData& data) {
    AbilitySetTop::SetupController(data);
    _formation->_formations->BindInputs(data, *this, *_scrollView, [this](const Ref<Control>&) {
        return _scrollView->object().GetInChildren<CustomButton>();
    });
    data.SetUICommonButton(ControllerData::UICommonType::North, _okButton);
}

std::vector<int> EventTeamConflictMenuPartyAbilityTop::AbilityIds() const {
    return abilities_.at(size_t(_formation->_formations->SelectMemberIndex()));
}

Task<bool> EventTeamConflictMenuPartyAbilityTop::ChangeAbilities(std::vector<int> abilities) {
    // Nothing is sent yet, so this can't be refused and the result is always true.
    abilities_.at(size_t(_formation->_formations->SelectMemberIndex())) = std::move(abilities);
    ShowTeam();
    co_return true;
}

Task<> EventTeamConflictMenuPartyAbilityTop::CheckDay() { return team_->CheckDay(); }

std::vector<int> EventTeamConflictMenuPartyAbilityTop::ChangedMembers() const {
    // Remove empty slots at the end before comparing, as some lists omit them.
    const auto without_end = [](std::vector<int> abilities) {
        // {3, 0, 5, 0, 0} becomes {3, 0, 5}: a gap in the middle stays, because the position of an
        // ability counts as a difference.
        while (!abilities.empty() && abilities.back() == 0)
            abilities.pop_back();
        return abilities;
    };
    std::vector<int> places;
    const TeamData team = team_->Get();
    for (size_t i = 0; i < abilities_.size(); ++i)
        if (without_end(abilities_[i]) != without_end(team.members.at(i).ability_ids))
            places.push_back(int(i));
    return places;
}

void EventTeamConflictMenuPartyAbilityTop::ShowTeam() {
    TeamData team = team_->Get();
    // `team` is a copy, so the preview doesn't alter the accepted team.
    for (size_t i = 0; i < abilities_.size(); ++i)
        team.members.at(i).ability_ids = abilities_[i];
    _formation->SetFormation(team);
    // Both buttons work only while something differs. Setting an ability back to its accepted
    // value disables them again.
    _okButton->interactable = _cancelButton->interactable = !ChangedMembers().empty();
}

void EventTeamConflictMenuPartyAbilityTop::ShowMember() {
    // `_styleId` must be set before SetupAbility, so that the list is built for the selected
    // member. An empty place shows the `_nobody` object instead.
    _styleId = team_->Get().members.at(size_t(_formation->_formations->SelectMemberIndex())).style_id;
    const bool is_there = TeamData::IsMember(_styleId);
    _scrollView->object().SetActive(is_there);
    _nobody->SetActive(!is_there);
    _scrollView->Initialize();
    if (is_there) SetupAbility();
}

// Sends the changed members one after the other, and stops when the server refuses one.
Task<> EventTeamConflictMenuPartyAbilityTop::Decide() {
    // The list of places is made once, before the first request, so accepted changes don't disturb
    // the loop. If the second of three is refused, the first stays accepted and the third isn't
    // sent.
    for (int place : ChangedMembers())
        if (!co_await team_->ChangeAbilities(place, abilities_.at(size_t(place)))) break;
    // The page closes even after a refusal.
    GoBack();
}

}
