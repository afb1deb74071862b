/*
 * Lets the player pick a piece for one slot of the character behind an EquipWearer. `Open` stores
 * the wearer and the slot, `UpdateDatas` reads the pieces and keeps those of the page's soul type,
 * and `ShowEquips` sorts and filters them and reports the selection to the wearer. `Decide` and
 * the remove button both end in `Put`, which asks the wearer for the change, and then leaves the
 * page or reads the equipment again. EquipMemorySoulList reuses all this with another soul type
 * and a button for the gallery.
 */
#include "game/menus/equipment/EquipList.h"

#include "engine/core/Ranges.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/input/ControllerData.h"
#include "game/menus/equipment/EquipMenuSelectEquipBaseInfo.h"
#include "game/menus/social/GalleryMenuScene.h"
#include "game/platform/BattlePower.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/BackButton.h"
#include "game/ui/SmallIcons.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"

namespace solvane {

std::vector<EquipListCellData> OwnedEquips(const std::vector<PartyStyleParameter>& members, int wearer) {
    // Maps each worn piece to the style that wears it. Members with style 0 are left out, and if
    // two members list the same piece, try_emplace keeps the first.
    std::map<int64_t, int> wearers;
    for (const PartyStyleParameter& member : members)
        for (int64_t id : member.equip_instance_ids)
            if (member.style_id != 0) wearers.try_emplace(id, member.style_id);
    std::vector<EquipListCellData> pieces;
    for (EquipCellData& owned : EquipCellData::Owned()) {
        EquipListCellData& piece = pieces.emplace_back(std::move(owned));
        const auto found = wearers.find(piece.instance_id);
        piece.equipStyleId = found == wearers.end() ? 0 : found->second;
        // `wearer` must be a real style: with 0, the pieces that nobody wears would be marked as
        // the character's own.
        piece.selfEquip = piece.equipStyleId == wearer;
    }
    return pieces;
}

std::vector<int64_t> EquipWearer::Recommended(int slots) const {
    const PartyStyleParameter wearer = Wearer();
    const std::vector<int64_t>& worn = wearer.equip_instance_ids;
    std::vector<int64_t> best = SystemUtility::GetEquipRecommend(CreateEquipListData(), wearer.style_id);
    // Empties the slots after the first `slots`: with 5 of 7, the last two become 0. `slots` may
    // not exceed the length of `best`, or the fill would start beyond its end.
    std::fill(best.begin() + slots, best.end(), 0);
    // If the character already wears all the best pieces, perhaps in other slots, keep the present equipment.
    if (std::ranges::all_of(best, [&](int64_t piece) { return Contains(worn, piece); })) return worn;
    // Rates a whole set together with the character's abilities, unlike the choice above, which
    // rates single pieces.
    const auto strength = [&](const std::vector<int64_t>& pieces) {
        return SystemUtility::CalcMultiCoopBattlePower(wearer.style_id, pieces, wearer.ability_ids);
    };
    // If both sets are equally strong, the new one wins.
    return strength(best) >= strength(worn) ? best : worn;
}

void EquipListCellView::Show(const EquipListCellData& piece) {
    _info->SetData(piece);
    _equippedStyleIcon->SetIcon(piece.equipStyleId > 0, piece.selfEquip);
    if (_set) _set->SetActive(piece.selfEquip);
}

SoulType EquipList::getSoulType() const { return SoulType::Normal; }
SoulType EquipMemorySoulList::getSoulType() const { return SoulType::Memory; }

void EquipList::OnCreate() {
    _tipsButton->Initialize(TipsType::EquipMenu);
    // A new order or filter calls only `ShowEquips`, which works on `_datas` and doesn't read the
    // equipment again.
    _order = Make<EquipListOrder>(*this, _sortFilterButtons, Callback<>(this, &EquipList::ShowEquips));
    // The list identifies pieces by instance id, so that `ShowEquips` can find the selected piece
    // again after sorting.
    _list->id = &EquipListCellData::instance_id;
    _list->chosen = {this, [this](const EquipListCellData& piece) { OnSelectEquip(&piece); }};
    _okButton->AddClickEvent({this, [this] { RunExclusive([this] { return Decide(); }); }});
    // The id 0 empties the slot. This skips `Decide`, as there is nobody to take a piece from.
    _removeButton->AddClickEvent({this, [this] { RunExclusive([this] { return Put(0); }); }});
    _cancelButton->AddClickEvent({this, [this] { GoBack(); }});
}

void EquipList::SetupController(ControllerData& data) {
    data.SetUICommonButton(ControllerData::UICommonType::West, _removeButton);
    _order->BindInputs(data);
}

Task<> EquipList::Open(Ref<EquipWearer> wearer, int slot) {
    _wearer = std::move(wearer);
    _slotIndex = slot;
    co_await Prepare(equipChangeSelectKeyGuideType(), {"Menu"}, "EQUIP_MENU_TITLE");
    object().SetActive(true);
    _order->ShowChoice();
    // Drops the rows of the last visit, so that `ShowEquips` doesn't carry over an old selection.
    _list->Set({});
    UpdateDatas();
    co_await ShowModal();
}

void EquipList::UpdateDatas() {
    _datas = _wearer->CreateEquipListData();
    // The virtual `getSoulType` decides which pieces stay, so each kind of page lists only pieces
    // that fit its slots.
    std::erase_if(_datas, [type = int(getSoulType())](const EquipListCellData& piece) {
        return piece.equipMasterData->equipType != type;
    });
    // An empty slot holds 0, and then there is nothing to remove.
    _removeButton->interactable = _wearer->Wearer().equip_instance_ids.at(size_t(_slotIndex)) != 0;
    ShowEquips();
}

void EquipList::ShowEquips() {
    // Remember the id before `Set` replaces the rows, as the piece may then stand in another row
    // or be missing.
    const int64_t before = _list->Current() ? _list->Current()->instance_id : 0;
    _list->Set(EquipSort::InOrder(_datas));
    // If a filter hides the piece that was selected, select the first one.
    if (!_list->MoveTo(before)) _list->MoveCursor(0);
    // This also runs for an empty list: the null disables the OK button and tells the wearer that
    // nothing is selected.
    OnSelectEquip(_list->Current());
}

void EquipList::OnSelectEquip(const EquipListCellData* piece) {
    // The player can look at a piece that the character already wears, but can't choose it again.
    _okButton->interactable = piece && !piece->selfEquip;
    _wearer->OnSelectEquip(piece, _slotIndex);
}

Task<> EquipList::Decide() {
    // Hold the piece by value, so that it stays the same while the question is open.
    const EquipListCellData piece = _list->RequireCurrent();
    const bool asks = _asksFirst && piece.equipStyleId != 0 && !piece.selfEquip;
    if (asks) {
        CommonWindowInitData question("Menu", "EQUIP_MENU_TITLE", "EQUIP_CHANGE_ROB_CHECK");
        const auto type = CommonWindow::WindowType::Small;
        if (co_await UIManager::instance()->Ask(std::move(question), type) != Choice::Ok) co_return;
    }
    co_await Put(piece.instance_id);
}

Task<> EquipList::Put(int64_t instance_id) {
    // This page counts slots from 0 and ChangeEquip from 1, so index 4 is sent as slot 5. After a
    // failure the page stays open and reads the equipment again.
    if (co_await _wearer->ChangeEquip({{_slotIndex + 1, instance_id}})) co_return GoBack();
    UpdateDatas();
}

void EquipMemorySoulList::OnCreate() {
    EquipList::OnCreate();
    if (_galleryButton)
        _galleryButton->AddClickEvent(
            {this, [this] { RunExclusive([this] { return GalleryMenuScene::VisitSouls(this); }); }});
}

void EquipMemorySoulList::SetupController(ControllerData& data) {
    EquipList::SetupController(data);
    data.SetUICommonButton(ControllerData::UICommonType::LeftStickPress, _galleryButton);
}

}
