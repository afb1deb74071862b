/*
 * Lets the player fill, swap and clear the places of a team. Open builds one cell for each owned
 * style that has master data, ShowTeam marks the cells with their places in the team, and
 * ShowStyles passes them sorted to the list. The buttons work on a vector of style ids, one for
 * each place with 0 for an empty one, and hand it to Change. Change sends it, remembers in
 * is_refused_ whether it was refused, and draws everything again from team_. GoBack reads that
 * flag to decide whether an empty team may be left.
 */
#include "game/modes/team-editor/EventTeamConflictMenuPartyMemberSelect.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/modes/team-editor/EditedTeam.h"
#include "game/modes/team-editor/FormationRow.h"
#include "game/ui/Toast.h"

namespace solvane {

void EventTeamConflictMenuPartyMemberSelect::OnCreate() {
    order_ = Make<StyleListOrder>(*this, _sortFilterButtons,
                                  Callback<>(this, &EventTeamConflictMenuPartyMemberSelect::ShowStyles));
    _formation->_formations->chosen = {this, [this](int) { DimUselessButtons(); }};
    _scrollView->id = &PartyMemberSelectCellData::sortStyleId;
    _scrollView->chosen = _scrollView->held = {this, &EventTeamConflictMenuPartyMemberSelect::ChooseStyle};
    using Work = Task<> (EventTeamConflictMenuPartyMemberSelect::*)();
    // `work` is captured by value because the handlers outlive this loop.
    for (const auto& [button, work] :
         {std::pair<Ref<CustomButton>, Work>(_okButton,
                                             &EventTeamConflictMenuPartyMemberSelect::ChangeMember),
          {_removeButton, &EventTeamConflictMenuPartyMemberSelect::RemoveMember},
          {_dissolveButton, &EventTeamConflictMenuPartyMemberSelect::RemoveAllButOne},
          {_autoButton, &EventTeamConflictMenuPartyMemberSelect::PickMembers}})
        button->AddClickEvent({this, [this, work] { RunExclusive([&] { return (this->*work)(); }); }});
}

void EventTeamConflictMenuPartyMemberSelect::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    const auto focus_list = [this](const Ref<Control>&) -> Ref<Control> {
        // Returning null leaves the focus in the formation, as FormationRow moves it only to an
        // active control.
        if (_scrollView->Items().empty()) return nullptr;
        // If no style is selected yet, select the first one, on which the focus begins.
        if (!_scrollView->Current()) ChooseStyle(_scrollView->Items().front());
        return _scrollView;
    };
    _formation->_formations->BindInputs(data, *this, *_scrollView, focus_list);
    data.SetUICommonButton(Type::West, _removeButton);
    data.SetUICommonButton(Type::North, _dissolveButton);
    data.SetUICommonButton(Type::LeftStickPress, _autoButton);
    order_->BindInputs(data);
}

Task<> EventTeamConflictMenuPartyMemberSelect::Open(Ref<EditedTeam> team) {
    team_ = std::move(team);
    // The page may be opened again, so clear what the last visit left. An old refusal would
    // otherwise let the player leave an empty team.
    is_refused_ = false;
    _selectStyleId = 0;
    co_await Prepare(team_->rules.membersGuide, {"TeamStruggleSystem", "Menu", "StyleName_Sort"},
                     "MEMBER_SELECTION");
    object().SetActive(true);
    _cellData.clear();
    for (const StyleParameter& style : GameDataAccessor::instance()->system->style)
        if (const auto master = MasterDataAccessor::instance()->GetStyleMaster(style.style_id))
            _cellData.emplace_back(style, master).eventSpecialEffectDatas =
                EventBonusOf(team_->Get().eventId, style.style_id);
    order_->ShowChoice();
    // Select a place before ShowTeam, because DimUselessButtons reads the member at Place().
    _formation->_formations->SelectIcon(0);
    _scrollView->Set({});
    ShowTeam();
    co_await ShowModal();
}

void EventTeamConflictMenuPartyMemberSelect::OnShown() { FramePlace(); }

void EventTeamConflictMenuPartyMemberSelect::FramePlace() {
    object().GetRequired<PageCursor>().MoveTo(_formation->_formations->SelectedButton());
}

// The team's members, and how the page shows them

std::vector<int> EventTeamConflictMenuPartyMemberSelect::Members() const {
    // Whatever IsMember rejects becomes 0, so the other methods can test for an empty place by
    // comparing with 0. The places keep their order and number.
    std::vector<int> styles;
    for (const PartyStyleParameter& member : team_->Get().members)
        styles.push_back(TeamData::IsMember(member.style_id) ? member.style_id : 0);
    return styles;
}

int EventTeamConflictMenuPartyMemberSelect::Place() const {
    return _formation->_formations->SelectMemberIndex();
}

const PartyMemberSelectCellData* EventTeamConflictMenuPartyMemberSelect::Find(int style) const {
    // The result points into _cellData, so it is valid only until Open fills that vector again. It
    // is null if no cell has the style.
    const auto found = std::ranges::find(_cellData, style, &PartyMemberSelectCellData::sortStyleId);
    return found == _cellData.end() ? nullptr : &*found;
}

void EventTeamConflictMenuPartyMemberSelect::ShowTeam() {
    const TeamData team = team_->Get();
    // Mark the cells first, since ShowStyles builds the list from them.
    for (PartyMemberSelectCellData& style : _cellData)
        style._memberIndex = team.PlaceOf(style.sortStyleId);
    _formation->SetFormation(team);
    ShowStyles();
}

void EventTeamConflictMenuPartyMemberSelect::ShowStyles() {
    _scrollView->Set(StyleSort::InOrder(_cellData));
    // If the selected style isn't in the list now, only the cursor is cleared. _selectStyleId
    // keeps its value.
    if (!_scrollView->MoveTo(_selectStyleId)) _scrollView->MoveCursor(-1);
    DimUselessButtons();
}

void EventTeamConflictMenuPartyMemberSelect::DimUselessButtons() {
    const std::vector<int> members = Members();
    const int here = members.at(size_t(Place()));
    const auto show = [](const Ref<CustomButton>& button, bool is_useful) {
        button->object().GetOrAdd<CanvasGroup>().alpha = is_useful ? 1 : 0.5f;
    };
    show(_okButton, _selectStyleId != 0 && _selectStyleId != here);
    show(_removeButton, here != 0);
    // Dissolving keeps one member, so it needs at least two. With 5 places of which 3 are 0, 5 - 3
    // = 2 lights the button.
    show(_dissolveButton, members.size() - size_t(std::ranges::count(members, 0)) > 1);
}

// Actions of the player

void EventTeamConflictMenuPartyMemberSelect::ChooseStyle(const PartyMemberSelectCellData& style) {
    _selectStyleId = style.sortStyleId;
    _scrollView->MoveTo(_selectStyleId);
    DimUselessButtons();
}

Task<> EventTeamConflictMenuPartyMemberSelect::Say(const char* key) const {
    ToastManager::instance()->Show(ToastType::Normal, std::make_shared<ToastData>(Text(key), key));
    co_return;
}

Task<> EventTeamConflictMenuPartyMemberSelect::Change(std::vector<int> members, int style) {
    // Nothing is sent for an unchanged team, and is_refused_ keeps its value.
    if (members == Members()) co_return;
    is_refused_ = !co_await team_->ChangeMembers(std::move(members));
    // After a refusal the selection stays, so that the player can try again. With the default
    // `style` of 0, an accepted change clears it.
    if (!is_refused_) _selectStyleId = style;
    ShowTeam();
}

// Puts the selected style at the selected place. A team can't have a character twice, not even with different
// styles. So if the character is already in the team, the former member at the selected place moves to the
// character's old place.
Task<> EventTeamConflictMenuPartyMemberSelect::ChangeMember() {
    const PartyMemberSelectCellData* chosen = Find(_selectStyleId);
    if (!chosen) co_return co_await Say("NOT_ORGANIZED");
    std::vector<int> members = Members();
    int& here = members.at(size_t(Place()));
    if (here == _selectStyleId) co_return co_await Say("ALREADY_ORGANIZED");
    // The old place must receive `here` before `here` is overwritten. With places A1, B, 0 and A2
    // chosen for the second, A1's place gets B, and the result is B, A2, 0. If the character
    // stands at the selected place itself, the assignment changes nothing. Styles with a
    // characterId of 0 match nobody.
    for (int& member : members) {
        const PartyMemberSelectCellData* other = Find(member);
        if (!other || other->characterId != chosen->characterId || chosen->characterId == 0) continue;
        member = here;
        break;
    }
    here = _selectStyleId;
    co_await Change(std::move(members));
    // If the change was accepted, return the focus to the team, so that the player can select the next place.
    if (!is_refused_) FramePlace();
}

Task<> EventTeamConflictMenuPartyMemberSelect::RemoveMember() {
    std::vector<int> members = Members();
    int& here = members.at(size_t(Place()));
    if (here == 0) return Say("NOT_ORGANIZED");
    here = 0;
    // Removing the last member isn't sent. The player gets a message instead, and the team keeps
    // that member.
    if (std::ranges::count(members, 0) == int(members.size())) return Say("WARNING_ORGANIZED");
    // Pass the selected style on, or an accepted removal would clear the selection in the list.
    return Change(std::move(members), _selectStyleId);
}

Task<> EventTeamConflictMenuPartyMemberSelect::RemoveAllButOne() {
    std::vector<int> members = Members();
    const auto first = std::ranges::find_if(members, [](int style) { return style != 0; });
    // The first member keeps its place: 0, 7, 8, 9 becomes 0, 7, 0, 0. An empty team stays as it
    // is, and Change then sends nothing.
    if (first != members.end()) std::fill(first + 1, members.end(), 0);
    return Change(std::move(members));
}

std::vector<int> EventTeamConflictMenuPartyMemberSelect::Strongest(Styles styles, size_t places) {
    // Level and then style id settle ties in power, so the order doesn't depend on how the cells
    // were sorted before. `styles` is a copy, so _cellData keeps its order.
    std::ranges::sort(styles, std::greater(), [](const PartyMemberSelectCellData& style) {
        return std::tuple(style.sortPower, style.sortLevel, style.sortStyleId);
    });
    std::vector<int> members;
    std::set<int> characters;
    // insert() fails for a character already taken, so its weaker styles are passed over. For 3
    // places and the powers A 90, A 80, B 70, the result is the first A, B, 0.
    for (const PartyMemberSelectCellData& style : styles)
        if (members.size() < places && characters.insert(style.characterId).second)
            members.push_back(style.sortStyleId);
    members.resize(places);
    return members;
}

// Fills the team with the strongest styles. If these are its members already, they keep their places.
Task<> EventTeamConflictMenuPartyMemberSelect::PickMembers() {
    const std::vector<int> now = Members(), best = Strongest(_cellData, now.size());
    // The order is ignored here: 3, 1, 2 counts as the same team as 1, 2, 3. If the members
    // differ, the new ones are placed by strength from the first place on.
    if (std::ranges::is_permutation(now, best)) co_return co_await Say("RECOMMEND_IS_ON");
    co_await Change(best);
}

void EventTeamConflictMenuPartyMemberSelect::GoBack() {
    // A refusal lifts this block. The next accepted change, or opening the page again, restores
    // it.
    if (team_->rules.needsMember && team_->Get().CountMembers() == 0 && !is_refused_)
        Say("WARNING_ORGANIZED").Forget();
    else
        MenuPage::GoBack();
}

}
