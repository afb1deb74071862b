/*
 * Lets the player pick a style for one place in a party, previews it as a model with its costumes,
 * and sends the result to the server. Refresh reloads `_datas` from the opener's callback and
 * ShowStyles puts them on the list; Choose moves the selection, the info panel and the model
 * together. The selection and its costumes live in this page until they are sent, while the party
 * itself is read anew through Members. Leave closes the page after a successful change and
 * otherwise shows the current data again.
 */
#include "game/menus/party/PartyMemberSelect.h"

#include "game/core/MenuScene.h"
#include "game/data/GameDataAccessor.h"
#include "game/input/DetailsShortcut.h"
#include "game/input/PageCursor.h"
#include "game/menus/party/MemberSelectInfo.h"
#include "game/menus/party/PartyMenuCharacterController.h"
#include "game/menus/styles/GrowthMenuParameters.h"
#include "game/net/api/PartyAPI.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/SkillTexts.h"
#include "game/ui/BackButton.h"
#include "game/ui/EventBonusBadge.h"
#include "game/ui/SortFilterButtons.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"
#include "game/ui/TutorialMask.h"

namespace solvane {

using ClientAPI::UserInfo::CostumeData;

void PartyMemberSelectCell::OnCreate() { _button->SetLongTapEnabled(true); }

void PartyMemberSelectCell::Show(const PartyMemberSelectCellData& style) {
    _icon->SetData(&style._styleParameter, style._styleMasterData);
    _partyMemberMark->SetActive(style._memberIndex >= 0);
    if (_memberNumLabel) _memberNumLabel->text = std::to_string(style._memberIndex + 1);
    SystemUtility::SetupEventBonusBadgesData(_eventBonusBadges, style.eventSpecialEffectDatas,
                                             style._styleParameter.awakening, false);
}

void PartyMemberSelect::SetupButtons() {
    _tipsButton->Initialize(TipsType::PartyMenu);
    _scrollView->id = &PartyMemberSelectCellData::sortStyleId;
    _scrollView->chosen = {this, [this](const PartyMemberSelectCellData& style) {
                               // Choosing the selected style again is ignored: Choose would
                               // replace costumes that haven't been sent yet and rebuild the
                               // model.
                               if (style.sortStyleId != _selectStyleId) Choose(style);
                           }};
    _scrollView->held = {this, [this](const PartyMemberSelectCellData& style) {
                             // During the tutorial a long press must not lead away to the upgrade
                             // menu.
                             if (!_tutorialCtrl)
                                 RunExclusive([&] { return UpgradeStyle(style.sortStyleId); });
                         }};
    // ShowStyles doesn't scroll while the style is still selected, so after a change of order the
    // list is moved to it here.
    order_ = Make<StyleListOrder>(*this, _sortFilterButtons, Callback<>(this, [this] {
        ShowStyles();
        _scrollView->MoveTo(_selectStyleId);
    }));
    _styleInfoButton->AddClickEvent(
        {this, [this] { RunExclusive([this] { return UpgradeStyle(_selectStyleId); }); }});
    _dressUpButton->AddClickEvent({this, [this] { RunExclusive([this] { return ChangeCostume(); }); }});
    _changeButton->AddClickEvent({this, [this] { RunExclusive([this] { return Leave(ChangeMember()); }); }});
    _removeButton->AddClickEvent({this, [this] { RunExclusive([this] { return Leave(RemoveMember()); }); }});
}

Task<> PartyMemberSelect::Initialize(int party, int member, std::function<Styles()> styles,
                                     Callback<bool> show, Ref<TutorialMask> tutorial) {
    // `order_` is made in SetupButtons, so it shows whether the handlers are attached. A second
    // visit must not attach them again.
    if (!order_) SetupButtons();
    _partyIndex = party;
    _memberIndex = member;
    _isChange = false;
    _styles = std::move(styles);
    _onSceneChangeEvent = std::move(show);
    _tutorialCtrl = std::move(tutorial);
    co_await Prepare(_keyGuide, {"Menu", "CharacterName", "StyleName"}, "PARTY_MEMBER_SELECT_MENU_TITLE");
    const PartyStyleParameter now = Members().at(size_t(member));
    _selectStyleId = now.style_id;
    _equipCostumeDatas = now.costume_datas;
    // Clears the list from an earlier visit. Otherwise ShowStyles could find the style still
    // selected and leave the old scroll position.
    _scrollView->Set({});
    Refresh();
    // If this place in the party is still empty, suggest a style for the place.
    if (!Find(_selectStyleId) && !_datas.empty()) Choose(Candidate());
}

// Returns the style to suggest for an empty place. Prefers characters who aren't in the party yet, as moving
// a member to this place would leave another place empty.
PartyMemberSelectCellData PartyMemberSelect::Candidate() const {
    const auto members = Members();
    // Compares characters, not styles, since ChangeMember would remove another style of the same
    // character. An empty place has no entry in `_datas` and blocks nobody.
    const auto is_free = [&](const PartyMemberSelectCellData& style) {
        return std::ranges::none_of(members, [&](const PartyStyleParameter& member) {
            const auto* other = Find(member.style_id);
            return other && other->characterId == style.characterId;
        });
    };
    // Suggests from the styles on display, or from `_datas` if none are displayed. Initialize
    // calls this only with a filled `_datas`, so `front` has something to return when no character
    // is free.
    const Styles& shown = _scrollView->Items().empty() ? _datas : _scrollView->Items();
    const auto found = std::ranges::find_if(shown, is_free);
    return found == shown.end() ? shown.front() : *found;
}

// Start on the list: after an earlier visit the focus may still be on the remove button.
void PartyMemberSelect::OnShown() {
    object().GetRequired<PageCursor>().MoveTo(_scrollView);
    if (_tutorialCtrl) RunTutorial().Forget();
}

void PartyMemberSelect::SetupController(ControllerData& data) {
    data.SetUICommonButton(_removeKey, _removeButton);
    order_->BindInputs(data);
    BindDetails(data, object().GetOrAdd<PageCursor>(), _backButton->GetButton(),
                [this] { return DetailsPlace{_scrollView, _styleInfoButton}; });
}

// Reading the party

static const PartyParameter& PartyAt(int index) {
    return GameDataAccessor::instance()->system->party.at(size_t(index));
}

std::vector<PartyStyleParameter> PartyMemberSelect::Members() const {
    return PartyAt(_partyIndex).party_style_parameters;
}

int PartyMemberSelect::PlaceOf(int style) const {
    const auto members = Members();
    const auto found = std::ranges::find(members, style, &PartyStyleParameter::style_id);
    return found == members.end() ? -1 : int(found - members.begin());
}

// The pointer leads into `_datas` and is invalid after the next Refresh.
const PartyMemberSelectCellData* PartyMemberSelect::Find(int style) const {
    const auto found = std::ranges::find(_datas, style, &PartyMemberSelectCellData::sortStyleId);
    return found == _datas.end() ? nullptr : &*found;
}

// Updating the list of styles and the selected style

void PartyMemberSelect::Refresh() {
    _datas = _styles();
    order_->ShowChoice();
    ShowStyles();
    if (const auto* style = Find(_selectStyleId)) _memberSelectInfo->SetData(*style);
    _removeButton->interactable = CanRemove();
}

// A place is filled if its style id is above 0, and the last member can't be removed. With style
// ids 12, 0, 7 place 0 can be cleared; with 12, 0, 0 it can't.
bool PartyMemberSelect::CanRemove() const {
    const auto members = Members();
    const auto is_there = [](const PartyStyleParameter& member) { return member.style_id > 0; };
    return is_there(members.at(size_t(_memberIndex))) && std::ranges::count_if(members, is_there) > 1;
}

void PartyMemberSelect::ShowStyles() {
    Styles shown = _tutorialCtrl ? _datas : StyleSort::InOrder(_datas);
    // The tutorial ignores the player's chosen order and uses ascending ids, so the list is the
    // same whatever was chosen before.
    if (_tutorialCtrl) std::ranges::sort(shown, {}, &PartyMemberSelectCellData::sortStyleId);
    _scrollView->Set(std::move(shown));
    // Don't scroll if the style is still selected: the player may have scrolled to other styles.
    const auto* current = _scrollView->Current();
    if (current && current->sortStyleId == _selectStyleId) return;
    if (!_scrollView->MoveTo(_selectStyleId)) _scrollView->MoveCursor(-1);
}

// Selects and shows a style. A style that is already in the party keeps the costumes that it wears there.
void PartyMemberSelect::Choose(const PartyMemberSelectCellData& style) {
    _selectStyleId = style.sortStyleId;
    const int place = PlaceOf(_selectStyleId);
    _equipCostumeDatas = place < 0 ? ModelGenerator::CostumeDatas() : Members()[size_t(place)].costume_datas;
    if (!_scrollView->MoveTo(_selectStyleId)) _scrollView->MoveCursor(-1);
    _memberSelectInfo->SetData(style);
    _partyMenuCharacterController->CreateModel(_memberIndex, _selectStyleId, _equipCostumeDatas, true);
}

Task<> PartyMemberSelect::OpenMenu(MenuScene menu, MenuSceneInitParameterPtr parameter) {
    // The opener's callback hears of both changes. The data is reloaded only when `shown` is true,
    // as the other menu may have changed the style.
    co_await MenuManager::instance()->ShowMenuModal(menu, std::move(parameter),
                                                    {this, [this](bool shown) {
                                                         _onSceneChangeEvent(shown);
                                                         if (shown) Refresh();
                                                     }});
}

Task<> PartyMemberSelect::UpgradeStyle(int style) {
    const auto parameter = std::make_shared<StyleUpgradeMenuSceneInitParameter>();
    parameter->_styleId = style;
    return OpenMenu(MenuScene::StyleUpgrade, parameter);
}

Task<> PartyMemberSelect::ChangeCostume() {
    const auto parameter = std::make_shared<CostumeMenuSceneInitParameter>();
    parameter->_styleId = _selectStyleId;
    parameter->_equipCostumeList = _equipCostumeDatas;
    parameter->_callback = {this, &PartyMemberSelect::UpdateCostume};
    // UpdateCostume changes `_equipCostumeDatas` while this waits, so the comparison with the
    // party has to come afterwards.
    co_await OpenMenu(MenuScene::Costume, parameter);
    // If the selected style is already the party's member at this place, send the new costumes now. Otherwise
    // ChangeMember sends them when the player confirms the new member.
    if (PlaceOf(_selectStyleId) == _memberIndex) co_await SendCostumes();
}

// Sending the changes to the server

namespace {

// The difference between two sets of costumes, in the form that ChangeCostumes takes. If costume
// 10 gets another `dress`, 11 is gone and 12 is new, `put_on` holds 10 and 12 and `taken_off`
// holds 11.
struct CostumeChange {
    ModelGenerator::CostumeDatas put_on;
    std::vector<int> taken_off;

    CostumeChange(const ModelGenerator::CostumeDatas& before, const ModelGenerator::CostumeDatas& after) {
        const auto worn = [](const ModelGenerator::CostumeDatas& costumes, int id) {
            const auto found = std::ranges::find(costumes, id, &CostumeData::costumeId);
            return found == costumes.end() ? nullptr : &*found;
        };
        for (const CostumeData& costume : after) {
            const CostumeData* same = worn(before, costume.costumeId);
            // An id of 0 or less stands for no costume and is left out, here and below.
            if (costume.costumeId > 0 && (!same || same->dress != costume.dress)) put_on.push_back(costume);
        }
        for (const CostumeData& costume : before)
            if (costume.costumeId > 0 && !worn(after, costume.costumeId))
                taken_off.push_back(costume.costumeId);
    }
    bool IsEmpty() const { return put_on.empty() && taken_off.empty(); }
};

}

void PartyMemberSelect::UpdateCostume(ModelGenerator::CostumeDatas costumes) {
    // The same costumes in another order count as no change, so the model isn't rebuilt.
    if (CostumeChange(_equipCostumeDatas, costumes).IsEmpty()) return;
    _equipCostumeDatas = std::move(costumes);
    _partyMenuCharacterController->CreateModel(_memberIndex, _selectStyleId, _equipCostumeDatas, true, true);
}

Task<> PartyMemberSelect::Leave(Task<bool> change) {
    _isChange = co_await change;
    if (_isChange) co_return GoBack();
    // The server may have carried out a part of the change, so show the current data.
    Refresh();
}

// Puts the selected style at the chosen place. If the style already has another place in the party, the two
// members swap places. If the same character is in the party with another style, that style is removed.
Task<bool> PartyMemberSelect::ChangeMember() {
    // -1 means that the style is new to the party. If it is already at the chosen place, only its
    // costumes are sent.
    const int place = PlaceOf(_selectStyleId);
    if (place >= 0 && place != _memberIndex) co_return co_await SwapMembers(place);
    if (place < 0) {
        // Style id 0 empties a place. If style 40 goes to place 1 and the same character is at
        // place 2 with style 38, the list becomes {1, 40}, {2, 0}.
        std::vector<ClientAPI::PartyIndexData> changes = {{_memberIndex, _selectStyleId}};
        const auto* chosen = Find(_selectStyleId);
        const auto members = Members();
        for (int i = 0; i < int(members.size()); ++i) {
            const auto* other = Find(members[size_t(i)].style_id);
            if (i != _memberIndex && chosen && other && chosen->characterId == other->characterId)
                changes.push_back({i, 0});
        }
        if (!co_await Change<ClientAPI::PartyChangeMemberAPI>(_partyIndex, changes)) co_return false;
    }
    // Comes after the change of member, because SendCostumes compares with the costumes that the
    // party data holds for this place at that time.
    co_return co_await SendCostumes();
}

Task<bool> PartyMemberSelect::SendCostumes() {
    const CostumeChange change(Members().at(size_t(_memberIndex)).costume_datas, _equipCostumeDatas);
    // With nothing to change this succeeds without a request.
    co_return change.IsEmpty() || co_await ChangeCostumes(change.put_on, change.taken_off);
}

Task<bool> PartyMemberSelect::ChangeCostumes(ModelGenerator::CostumeDatas put_on,
                                             std::vector<int> taken_off) {
    co_return bool(
        co_await Change<ClientAPI::PartyChangeCostumeAPI>(_partyIndex, _selectStyleId, put_on, taken_off));
}

Task<bool> PartyMemberSelect::RemoveMember() {
    const std::vector<ClientAPI::PartyIndexData> changes = {{_memberIndex, 0}};
    co_return bool(co_await Change<ClientAPI::PartyChangeMemberAPI>(_partyIndex, changes));
}

Task<bool> PartyMemberSelect::SwapMembers(int place) {
    const PartyParameter& party = PartyAt(_partyIndex);
    // This call takes the whole party, so the name and the untouched members are sent along. An
    // unnamed party gets the default name.
    ClientAPI::UserInfo::PartyData changed = {
        .partyNum = _partyIndex,
        .name = party.name.empty() ? SystemUtility::GetDefaultPartyName(_partyIndex) : party.name};
    // The entries keep their order and only swap place numbers. With `_memberIndex` 0 and `place`
    // 2, three entries are numbered 2, 1, 0.
    for (int i = 0; i < int(party.party_style_parameters.size()); ++i)
        changed.detailList.push_back(party.party_style_parameters[size_t(i)].ToData(i == place ? _memberIndex
                                                                                    : i == _memberIndex
                                                                                        ? place
                                                                                        : i));
    // The selected style is still the entry at `place`, as only the numbers were swapped, so its
    // costumes from this page go there.
    changed.detailList.at(size_t(place)).costumeList = _equipCostumeDatas;
    co_return bool(co_await Change<ClientAPI::PartyEditAPI>(std::vector{changed}));
}

// Tutorial

// Guides the player to the newest style whose character isn't in the party.
Task<> PartyMemberSelect::RunTutorial() {
    const auto& styles = _scrollView->Items();
    const auto& owned = GameDataAccessor::instance()->system->style;
    // Rates a style by its position among the owned styles, or -1 if its character is in the
    // party. With positions 4, 7 and 5, where 7 belongs to a member, the ratings are 4, -1 and 5,
    // so the third style wins. If every rating is -1, the first style is taken.
    const auto arrival = [&](const PartyMemberSelectCellData& style) {
        const bool is_member = std::ranges::any_of(styles, [&](const auto& member) {
            return member._memberIndex >= 0 && member.characterId == style.characterId;
        });
        return is_member
                   ? -1
                   : std::ranges::find(owned, style._styleParameter.style_id, &StyleParameter::style_id) -
                         owned.begin();
    };
    const int index = int(std::ranges::max_element(styles, {}, arrival) - styles.begin());
    _scrollView->KeepInView(index);
    co_await _tutorialCtrl->WaitForPress(_scrollView->CellAt(index)->_button);
    // Repeat this step if the server has refused the change.
    while (PlaceOf(_selectStyleId) != _memberIndex) {
        co_await _tutorialCtrl->WaitForPress(_changeButton);
        _tutorialCtrl->Hide();
        // Waits until the request from the change button is finished, so that the loop tests its
        // result.
        co_await UntilIdle();
    }
}

}
