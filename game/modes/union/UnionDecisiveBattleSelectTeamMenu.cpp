/*
 * Lets the player pick a union and confirm the choice before joining. Choose fills the page
 * through SetData and then waits until it closes. A click on a cell stores its place in
 * `chosenIndex_`, which switches the page to its confirmation state. From there the player can
 * cancel, pick another cell or join. The back action and the controller setup read the same field,
 * so it has to change before SetController is called. `_menu` must be set before Choose, since it
 * supplies the server's info and performs the join.
 */
#include "game/modes/union/UnionDecisiveBattleSelectTeamMenu.h"

#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/modes/union/UnionDecisiveBattleMenu.h"
#include "game/modes/union/UnionThemes.h"
#include "game/platform/DisplayNames.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"

namespace solvane {

void EventFullStruggleTeamSelectCell::SetCursor(bool inSelected, bool inGrey) {
    _selectCursor->SetActive(inSelected);
    _group->alpha = inGrey ? 0.4f : 1;
}

void UnionDecisiveBattleSelectTeamMenu::OnCreate() {
    // The place of a cell is also its index in `themes_`, so both lists have to keep the same
    // order.
    for (size_t i = 0; i < _teamDatas.size(); ++i)
        _teamDatas[i]->_themeButton->AddClickEvent({this, [this, i] { ClickTeamCell(i); }});
    _cancelButton->AddClickEvent({this, &UnionDecisiveBattleSelectTeamMenu::ClickCancelButton});
    _OkButton->AddClickEvent({this, [this] { RunExclusive([this] { return Join(); }); }});
}

Task<> UnionDecisiveBattleSelectTeamMenu::Choose() {
    co_await Prepare(KeyGuideType::UnionDecisiveBattleThemeSelect, {"UnionStruggleThemeSystem"},
                     "UNION_DECISIVE_BATTLE");
    SetData();
    co_await ShowModal();
}

void UnionDecisiveBattleSelectTeamMenu::SetData() {
    const auto master = MasterDataAccessor::instance();
    const auto& info = _menu->Info();
    const int event = GameDataAccessor::instance()->system->union_struggle_data.eventId;
    themes_.clear();
    // Unions beyond the number of cells are dropped, so each entry of `themes_` has a cell to show
    // it.
    for (const auto& theme : master->GetUnionStruggleMasterGroupData(event, info.themaGroupId))
        if (themes_.size() < _teamDatas.size()) themes_.push_back(theme->themaId);
    const auto period = master->GetUnionStruggleThemaPeriodMasterData(info.themaGroupId);
    // Both limits are exclusive. With an interval date of 100 and a closing date of 200, the
    // player can choose from 101 to 199. The choice depends on the interval date, not on the
    // opening date.
    const bool is_open = period && ReadEpoch(period->intervalDate) < info.timestamp &&
                         info.timestamp < ReadEpoch(period->closeDate);
    for (size_t i = 0; i < _teamDatas.size(); ++i) {
        _teamDatas[i]->object().SetActive(i < themes_.size());
        _teamDatas[i]->_themeButton->interactable = is_open;
        if (i < themes_.size()) _teamDatas[i]->_look.Show(themes_[i]);
        _teamDatas[i]->SetCursor(false, !is_open);
    }
    const auto first = master->GetUnionStruggleThemeResourceMasterData(themes_.empty() ? 0 : themes_.front());
    _themeText->text = first ? SystemUtility::GetUnionThemeText(first->themeText) : "";
    // While the choice is closed, the text names the next opening if there is one, and otherwise
    // says that the choice is closed.
    const std::string next = is_open ? "" : NextUnionChoice(event, info.timestamp);
    _joinTeamText->text =
        !next.empty() ? LocalizeManager::instance()->GetLocalizedString("UnionStruggleThemeSystem",
                                                                        "CHOICE_OPENS", {next})
                      : SystemUtility::GetUnionSystemText(is_open ? "CHOOSE_TEAM_TEXT" : "CHOICE_CLOSED");
    // Drops the choice of an earlier visit, so that the page starts without the confirmation part.
    chosenIndex_ = {};
    _SelectedObjects->SetActive(false);
    _joinTeamText->object().SetActive(true);
}

void UnionDecisiveBattleSelectTeamMenu::OnShown() {
    _tipsButton->Initialize(TipsType::UnionConflictMenu);
    // The tips open by themselves as long as the server's info doesn't have the tutorial marked as
    // viewed.
    if (!_menu->Info().tutorialView)
        UIManager::instance()->OpenTipsWindow(TipsType::UnionConflictMenu, false);
}

// Also handles a change of mind: a click on another cell moves the border there and turns the
// previous one grey.
void UnionDecisiveBattleSelectTeamMenu::ClickTeamCell(size_t place) {
    if (IsBusy()) return;
    chosenIndex_ = place;
    for (size_t i = 0; i < _teamDatas.size(); ++i)
        _teamDatas[i]->SetCursor(i == place, i != place);
    _SelectedObjects->SetActive(true);
    _joinTeamText->object().SetActive(false);
    SetController();
}

void UnionDecisiveBattleSelectTeamMenu::ClickCancelButton() {
    if (IsBusy() || !chosenIndex_) return;
    // Empties the choice before SetController, so that the controller setup sees the unconfirmed
    // state, but keeps the place for moving the cursor back to that cell.
    const size_t place = *std::exchange(chosenIndex_, std::nullopt);
    for (const auto& cell : _teamDatas)
        cell->SetCursor(false, false);
    _SelectedObjects->SetActive(false);
    _joinTeamText->object().SetActive(true);
    SetController();
    object().GetRequired<PageCursor>().MoveTo(_teamDatas[place]->_themeButton);
}

// The first step back undoes the choice, and the next one leaves the page.
void UnionDecisiveBattleSelectTeamMenu::GoBack() {
    if (chosenIndex_) return ClickCancelButton();
    MenuPage::GoBack();
}

void UnionDecisiveBattleSelectTeamMenu::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    data.ChangeKeyGuide(chosenIndex_ ? KeyGuideType::UnionDecisiveBattleThemeSelectConfirmation
                                     : KeyGuideType::UnionDecisiveBattleThemeSelect);
    if (chosenIndex_) data.SetUICommonButton(Type::Decide, _OkButton);
}

Task<> UnionDecisiveBattleSelectTeamMenu::Join() {
    // If joining fails, the page stays open with the choice intact. The base method is called
    // directly because the page's own GoBack would merely undo the choice, which is still set
    // here.
    if (chosenIndex_ && co_await _menu->Join(themes_.at(*chosenIndex_))) MenuPage::GoBack();
}

}
