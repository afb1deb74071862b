/*
 * Lets the player change what one member of a team wears. The formation row selects the member,
 * and choosing another one there redraws the slots through UpdateEquip. Pressing a slot opens a
 * list, to which the page passes itself as the EquipWearer, so the list reads and changes the
 * member through those overrides. Reset, recommendation and list choices each build a whole vector
 * of instance ids and end in EditedTeam::ChangeEquips, after which the page is drawn again from
 * team_. Open must have set team_ before the methods that read it can run.
 */
#include "game/modes/team-editor/EventTeamConflictMenuPartyEquipTop.h"

#include "game/data/master/ItemRows.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/menus/equipment/CurrentEquipList.h"
#include "game/menus/equipment/EquipMenuSelectEquipInfo.h"
#include "game/modes/team-editor/EditedTeam.h"
#include "game/modes/team-editor/FormationRow.h"
#include "game/platform/GameDefine.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/EquipPopup.h"
#include "game/ui/Toast.h"

namespace solvane {

void EventTeamConflictMenuPartyEquipTop::OnCreate() {
    _formation->_formations->chosen = {this, [this](int) { UpdateEquip(); }};
    _currentEquipList->Initialize({this, [this](int slot) { RunExclusive([&] { return Select(slot); }); }},
                                  {this, [this](int slot) { RunExclusive([&] { return Explain(slot); }); }});
    _resetButton->AddClickEvent(
        {this, [this] {
             // An id of 0 stands for an empty slot, so a vector of EQUIP_MAX zeros takes
             // everything off in one change.
             RunExclusive([this] { return SetEquipment(std::vector<int64_t>(GameDefine::EQUIP_MAX)); });
         }});
    _recommendButton->AddClickEvent({this, [this] { RunExclusive([this] { return Recommend(); }); }});
}

void EventTeamConflictMenuPartyEquipTop::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    // Slots for memory souls are above the first slot, so moving up must lead to them. Wrap the focus around
    // only if the team doesn't have these slots.
    if (team_->rules.slots == GameDefine::EQUIP_NORMAL_MAX)
        object().GetOrAdd<PageCursor>().WrapAround(&_currentEquipList->object(),
                                                   PageCursor::WrapAxis::Columns);
    // When another member is selected, the focus returns to the same slot.
    _formation->_formations->BindInputs(data, *this, *_currentEquipList, [this](const Ref<Control>& last) {
        // `last` may be null or a control outside the slots. In both cases the focus goes to the
        // first slot.
        const auto slot = last ? last->object().GetInParents<CurrentEquipCell>() : nullptr;
        return (slot ? slot : _currentEquipList->_cells.at(0))->_button;
    });
    data.SetUICommonButton(Type::LeftStickPress, _resetButton);
    data.SetUICommonButton(Type::RightStickPress, _recommendButton);
    data.SetUICommonAction(Type::West, {this, [this] {
                                            // The button acts on the slot under the focus. Without
                                            // a focus, or with the focus outside the slots, it
                                            // does nothing.
                                            const SceneObject* focused =
                                                object().GetRequired<PageCursor>().Focused();
                                            if (!focused) return;
                                            if (const auto slot = focused->GetInParents<CurrentEquipCell>())
                                                slot->_infoButton->ClickEventController();
                                        }});
}

Task<> EventTeamConflictMenuPartyEquipTop::Open(Ref<EditedTeam> team) {
    team_ = std::move(team);
    co_await Prepare(team_->rules.equipsGuide,
                     {"TeamStruggleSystem", "Menu", "Equip_Name", "EquipNameSort", "Status_Effect"},
                     "EQUIPMENT_SELECTION");
    object().SetActive(true);
    _selectInfos->SetActive(false);
    // Place() is negative while nobody is selected, and Wearer() would then throw in at(). So a
    // place must be selected before UpdateEquip runs. If the rules keep the wearer, a place
    // selected on an earlier visit stays. SelectIcon doesn't call `chosen`, which is why
    // UpdateEquip is called explicitly below.
    if (Place() < 0 || !team_->rules.keepsWearer) _formation->_formations->SelectIcon(0);
    UpdateEquip();
    co_await ShowModal();
}

void EventTeamConflictMenuPartyEquipTop::OnShown() {
    object().GetRequired<PageCursor>().MoveTo(_formation->_formations->SelectedButton());
}

// The selected member

int EventTeamConflictMenuPartyEquipTop::Place() const { return _formation->_formations->SelectMemberIndex(); }

PartyStyleParameter EventTeamConflictMenuPartyEquipTop::Wearer() const {
    // This is a copy. Changing it has no effect on the team, and it goes stale once the team
    // changes.
    return team_->Get().members.at(size_t(Place()));
}

void EventTeamConflictMenuPartyEquipTop::UpdateEquip() {
    _formation->SetFormation(team_->Get());
    const PartyStyleParameter wearer = Wearer();
    const bool is_there = TeamData::IsMember(wearer.style_id);
    _currentEquipList->object().SetActive(is_there);
    _memorySlots->SetActive(team_->rules.slots > GameDefine::EQUIP_NORMAL_MAX);
    _nobody->SetActive(!is_there);
    // All EQUIP_MAX slots are filled, even for teams with fewer slots and for empty places. So
    // each member's id vector needs at least EQUIP_MAX entries, or at() throws.
    for (int slot = 0; slot < GameDefine::EQUIP_MAX; ++slot)
        _currentEquipList->SetData(PieceInSlot(wearer.equip_instance_ids.at(size_t(slot)), slot));
    _resetButton->interactable =
        is_there && std::ranges::any_of(wearer.equip_instance_ids, [](int64_t id) { return id != 0; });
    _recommendButton->interactable = is_there;
}

std::vector<EquipListCellData> EventTeamConflictMenuPartyEquipTop::CreateEquipListData() const {
    return OwnedEquips(team_->Get().members, Wearer().style_id);
}

void EventTeamConflictMenuPartyEquipTop::OnSelectEquip(const EquipListCellData* piece, int slot) {
    const std::vector<EquipListCellData> owned = CreateEquipListData();
    // An empty slot has the id 0, which finds no owned piece, so the current side gets null. `now`
    // points into the local `owned`, so the pointer is valid only until this method returns.
    const auto now = std::ranges::find(owned, Wearer().equip_instance_ids.at(size_t(slot)),
                                       &EquipListCellData::instance_id);
    _currentEquipInfo->SetData(now == owned.end() ? nullptr : &*now);
    _nextEquipInfo->SetData(piece);
}

// Actions of the player

Task<> EventTeamConflictMenuPartyEquipTop::Select(int slot) {
    co_await team_->CheckDay();
    const bool is_memory = SystemUtility::GetSlotSoulType(slot) == SoulType::Memory;
    _selectInfos->SetActive(true);
    // The await lasts until the list's Open has finished, so the comparison panel stays visible
    // for exactly that time.
    co_await (is_memory ? _equipMemorySoulListView : _equipListView)
        ->Open(Ref<EquipWearer>(this, this), slot);
    _selectInfos->SetActive(false);
}

Task<> EventTeamConflictMenuPartyEquipTop::Explain(int slot) {
    // The id is read before the first await, so the popup shows the piece that was in the slot
    // when the player asked.
    const int64_t piece = Wearer().equip_instance_ids.at(size_t(slot));
    const bool is_memory = SystemUtility::GetSlotSoulType(slot) == SoulType::Memory;
    const Ref<EquipPopup> popup = co_await CreatePopup<EquipPopup>(
        is_memory ? "UI/MemoryPopup" : "UI/EquipPopup", _popups, WindowInitDataBase());
    popup->SetData(piece);
    co_await popup->Ask();
}

Task<bool> EventTeamConflictMenuPartyEquipTop::ChangeEquip(std::vector<ClientAPI::StyleEquipData> slots) {
    // Start from what the member wears now, so that slots not named in `slots` keep their pieces.
    std::vector<int64_t> pieces = Wearer().equip_instance_ids;
    // slotNum counts from 1 and the vector from 0: slotNum 1 writes index 0. A slotNum of 0 would
    // wrap to a huge index and throw. If a slot is named twice, the last entry wins.
    for (const ClientAPI::StyleEquipData& slot : slots)
        pieces.at(size_t(slot.slotNum - 1)) = slot.equipInsId;
    const bool is_accepted = co_await team_->ChangeEquips(Place(), std::move(pieces));
    // Draw again even after a refusal, so that the page shows what the team really holds.
    UpdateEquip();
    co_return is_accepted;
}

Task<> EventTeamConflictMenuPartyEquipTop::SetEquipment(std::vector<int64_t> pieces) {
    co_await team_->ChangeEquips(Place(), std::move(pieces));
    UpdateEquip();
}

Task<> EventTeamConflictMenuPartyEquipTop::Recommend() {
    const std::vector<int64_t> best = Recommended(team_->rules.slots);
    // The vectors must match slot by slot. The same pieces in a different order count as a
    // difference and are sent.
    if (best == Wearer().equip_instance_ids)
        co_return ToastManager::instance()->Show(
            ToastType::Normal, std::make_shared<ToastData>(Text("RECOMMEND_IS_ON"), "RECOMMEND_IS_ON"));
    co_await SetEquipment(best);
}

}
