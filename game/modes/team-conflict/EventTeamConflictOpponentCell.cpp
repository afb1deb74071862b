/*
 * Copies one opponent's record into a cell's widgets and passes that record on through `chosen`
 * when the cell is pressed. SetData may be called again with another opponent or with none, and
 * the click handler always uses the latest record.
 */
#include "game/modes/team-conflict/EventTeamConflictOpponentCell.h"

#include "game/core/LocalizeManager.h"
#include "game/modes/team-conflict/SeasonGrade.h"
#include "game/platform/BattlePower.h"
#include "game/ui/TitleIcon.h"

namespace solvane {

void EventTeamConflictOpponentCell::OnCreate() {
    _button->AddClickEvent({this, [this] {
                                if (_data) chosen(ClientAPI::IoOpponentInfo(*_data));
                            }});
}

void EventTeamConflictOpponentCell::SetData(std::optional<ClientAPI::IoOpponentInfo> opponent) {
    _data = std::move(opponent);
    _content->SetActive(bool(_data));
    // Exactly one of the two objects is active. The button and this switch are set before the
    // return, so a reused cell keeps no active button from its previous opponent.
    _empty->SetActive(!_data);
    // An opponent without a formation can't fight.
    _button->interactable = _data && _data->formationId != 0;
    if (!_data) return;
    const auto texts = LocalizeManager::instance();
    constexpr int plainTitle = 17000101;
    _gradeIcon->sprite = SeasonGrade::Of(_data->point).icon;
    // A ranking below 1 means no rank: 0 gives "-", while 12 gives "12" followed by the localized
    // suffix.
    _rank->text = _data->ranking < 1 ? "-"
                                     : fmt::format("{}{}", _data->ranking,
                                                   texts->GetLocalizedString("TeamStruggleSystem", "RANK"));
    _userName->text = _data->userName;
    _title->SetData(_data->titleId == -1 ? plainTitle : _data->titleId);
    _powerNum->text = texts->ToStringInteger(SystemUtility::CalcOpponentBattlePower(*_data));
    _teamScore->text = texts->ToStringInteger(_data->point);
}

}
