/*
 * Previews formations and sends the one the player confirms. Choosing a list entry draws a copy of
 * the team with that formation, while team_ keeps its own until Decide has the change accepted.
 * The list cells split a formation's text into a front and a back part and colour the numbers.
 */
#include "game/modes/team-editor/EventTeamConflictMenuPartyFormationTop.h"

#include "game/core/LocalizeManager.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/modes/team-editor/EditedTeam.h"
#include "game/modes/team-editor/FormationRow.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

// Colours the numbers in a text, including percent signs after them.
static std::string InColor(const std::string& text, const std::string& color) {
    std::string colored;
    // In "Up 12.5% now", digit is 3 and end is 8: "Up " is copied, "12.5%" is coloured, and the
    // next pass copies " now". Clamping npos to the size ends the loop.
    for (size_t at = 0; at < text.size();) {
        const size_t digit = std::min(text.find_first_of("0123456789", at), text.size());
        const size_t end = std::min(text.find_first_not_of("0123456789.%", digit), text.size());
        colored += text.substr(at, digit - at);
        if (digit < end)
            colored += fmt::format("<color={}>{}</color>", color, text.substr(digit, end - digit));
        at = end;
    }
    return colored;
}

void EventTeamConflictFormationScrollViewCell::Show(const int& formation) {
    const auto group = MasterDataAccessor::instance()->GetFormationGroupMasterData(formation);
    ShowPicture(iconRequest_, group ? group->formationIcon : "", _formationIcon).Forget();
    const std::string effects =
        group ? LocalizeManager::instance()->GetLocalizedString("FormationText", group->formationText) : "";
    // The first line is for the front row and the rest for the back row. "A\r\nB" gives end 1 and
    // next 3. Without a line break the back label stays empty.
    const size_t end = std::min(effects.find_first_of("\r\n"), effects.size());
    const size_t next = std::min(effects.find_first_not_of("\r\n", end), effects.size());
    _frontEffectLabel->text = InColor(effects.substr(0, end), _effectLabelColor);
    _backEffectLabel->text = InColor(effects.substr(next), _effectLabelColor);
}

void EventTeamConflictMenuPartyFormationTop::OnCreate() {
    _scroller->id = [](int formation) { return formation; };
    _scroller->chosen = {this, [this](int formation) { ShowFormation(formation); }};
    _okButton->AddClickEvent({this, [this] { RunExclusive([this] { return Decide(); }); }});
}

Task<> EventTeamConflictMenuPartyFormationTop::Open(Ref<EditedTeam> team) {
    team_ = std::move(team);
    co_await Prepare(team_->rules.formationGuide, {"TeamStruggleSystem", "FormationText"},
                     "FORMATION_SELECTION");
    object().SetActive(true);
    _scroller->Set(team_->Formations());
    ShowFormation(team_->Get().formationId);
    co_await ShowModal();
}

void EventTeamConflictMenuPartyFormationTop::ShowFormation(int formation) {
    // If the list lacks this formation, clear the cursor. Decide then falls back to the team's
    // present formation.
    if (!_scroller->MoveTo(formation)) _scroller->MoveCursor(-1);
    TeamData team = team_->Get();
    team.formationId = formation;
    _formation->SetFormation(team);
}

Task<> EventTeamConflictMenuPartyFormationTop::Decide() {
    const int now = team_->Get().formationId;
    const int chosen = _scroller->Current() ? *_scroller->Current() : now;
    // After a refusal the page stays open with the choice still shown.
    if (co_await team_->ChangeFormation(chosen)) GoBack();
}

}
