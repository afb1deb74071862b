/*
 * Lets the player choose one character for co-op and edit its abilities and equipment before they
 * are sent. SetAbilities and ChangeEquip put the edits into two pending records in the shared temp
 * parameters, each marked with a style id. AbilitiesOf and EquipsOf read them back, with
 * `multicoop_style_data` as the fallback. On confirmation, ChangeMember runs SendChanges, which
 * sends the character, abilities and equipment where they differ from that data. ForgetChanges
 * empties both records.
 */
#include "game/multiplayer/menus/MultiplayPartyMemberSelect.h"

#include "game/core/MenuScene.h"
#include "game/data/GameDataAccessor.h"
#include "game/multiplayer/menus/MultiCoopEquipMenuScene.h"
#include "game/net/api/CoopAPI.h"
#include "game/platform/BattlePower.h"
#include "game/ui/TipsButton.h"

namespace solvane {

static TempParameters& Temp() { return *GameDataAccessor::instance()->temp; }

// The abilities and the equipment that the menu shows for a character style: the changes that the player
// hasn't confirmed yet, or the current ones if there are no changes.

static std::vector<int> AbilitiesOf(int style) {
    const auto& changed = Temp().multicoop_change_ability;
    const auto& now = Temp().multicoop_style_data;
    // A pending change counts only if it belongs to this style. The result is a copy, so callers
    // can keep it while the shared records change.
    return changed.styleId == style ? changed.abilityList
           : now.styleId == style   ? now.abilityIdList
                                    : std::vector<int>();
}

static std::vector<int64_t> EquipsOf(int style) {
    const auto& changed = Temp().multicoop_change_equip;
    const auto& now = Temp().multicoop_style_data;
    // A style that is neither pending nor current gets a list of seven zeros, not an empty list.
    if (changed.styleId != style) return now.styleId == style ? EquipmentOf(now) : std::vector<int64_t>(7);
    std::vector<int64_t> pieces;
    for (const ClientAPI::StyleEquipData& slot : changed.styleEquipList)
        pieces.push_back(slot.equipInsId);
    return pieces;
}

int MultiplayPartyMemberSelect::GetPower(int style) {
    return SystemUtility::CalcMultiCoopBattlePower(style, EquipsOf(style), AbilitiesOf(style));
}

void MultiplayPartyMemberSelect::ForgetChanges() {
    Temp().multicoop_change_ability = {};
    Temp().multicoop_change_equip = {};
}

// Reads the pending record alone, so SetAbilities must fill that record before it opens this page.
std::vector<int> MultiCoopAbilitySetTop::AbilityIds() const {
    return Temp().multicoop_change_ability.abilityList;
}

Task<bool> MultiCoopAbilitySetTop::ChangeAbilities(std::vector<int> abilities) {
    // Replaces the list but not `styleId`, so AbilitiesOf still matches the record to the style
    // for which SetAbilities made it.
    Temp().multicoop_change_ability.abilityList = std::move(abilities);
    co_return true;
}

// Choosing the character

MultiplayPartyMemberSelect::MultiplayPartyMemberSelect() {
    _keyGuide = KeyGuideType::MultiPlayMemberSelect;
    _removeKey = ControllerData::UICommonType::ChangeTabRight;
}

void MultiplayPartyMemberSelect::OnCreate() {
    // The tips explain how to form a party, but in co-op each player brings a single character.
    _tipsButton->object().SetActive(false);
    _abilitySetButton->AddClickEvent({this, [this] { RunExclusive([this] { return SetAbilities(); }); }});
    _equipButton->AddClickEvent({this, [this] { RunExclusive([this] { return ChangeEquip(); }); }});
}

std::vector<PartyStyleParameter> MultiplayPartyMemberSelect::Members() const {
    const auto& now = Temp().multicoop_style_data;
    return {{.style_id = now.styleId, .costume_datas = now.costumeList}};
}

bool MultiplayPartyMemberSelect::CanRemove() const { return Temp().multicoop_style_data.styleId > 0; }

// Does nothing, as the player must always bring a character.
Task<bool> MultiplayPartyMemberSelect::RemoveMember() { co_return true; }

Task<> MultiplayPartyMemberSelect::SetAbilities() {
    // Editing starts from the pending list if this style has one. There is a single record, so
    // this drops pending abilities of another style.
    Temp().multicoop_change_ability = {_selectStyleId, AbilitiesOf(_selectStyleId)};
    co_await _skillSetTop->Initialize(_selectStyleId, 0, 0);
    co_await _skillSetTop->ShowModal();
    Refresh();
}

Task<> MultiplayPartyMemberSelect::ChangeEquip() {
    TempParameters::MultiCoopChangeEquip changes = {.styleId = _selectStyleId};
    // Slots count from 1: the size is read before the piece is added, so the first piece gets slot
    // 1 and the third gets slot 3.
    for (int64_t piece : EquipsOf(_selectStyleId))
        changes.styleEquipList.push_back({int(changes.styleEquipList.size()) + 1, piece});
    Temp().multicoop_change_equip = std::move(changes);
    const auto event = std::make_shared<MultiCoopEquipMenuSceneInitParameter>();
    event->costumes = _equipCostumeDatas;
    event->_eventQuestId = _quest_group_id;
    event->_questType = QuestTypes::Multi;
    co_await OpenMenu(MenuScene::MultiplayEquip, event);
}

// Sending the changes

Task<bool> MultiplayPartyMemberSelect::ChangeMember() {
    if (co_await SendChanges()) co_return true;
    // The server may have accepted some of the changes, so load the present state.
    co_await Fetch<ClientAPI::MultiCoopQuestListApi>();
    co_return false;
}

Task<bool> MultiplayPartyMemberSelect::SendChanges() {
    using namespace ClientAPI;
    const int number = Temp().multicoop_style_data.styleNum;
    // Take copies before the first request, as the shared data can change while a request is
    // awaited.
    const std::vector<int> abilities = AbilitiesOf(_selectStyleId);
    const std::vector<int64_t> pieces = EquipsOf(_selectStyleId);
    // The character goes first, because the ability and equipment requests name only the place
    // `number`, not the style.
    if (Temp().multicoop_style_data.styleId != _selectStyleId &&
        !co_await Change<MultiCoopChangeMemberApi>(number, _selectStyleId))
        co_return false;
    if (!co_await SendCostumes()) co_return false;
    if (Temp().multicoop_style_data.abilityIdList != abilities &&
        !co_await Change<MultiCoopChangeAbilityApi>(number, abilities))
        co_return false;
    // The order matters here: the same pieces in other slots count as a change. If nothing
    // differs, the method has succeeded without a request.
    if (EquipmentOf(Temp().multicoop_style_data) == pieces) co_return true;
    std::vector<StyleEquipData> slots;
    for (int64_t piece : pieces)
        slots.push_back({int(slots.size()) + 1, piece});
    co_return bool(co_await Change<MultiCoopChangeEquipApi>(number, slots));
}

Task<bool> MultiplayPartyMemberSelect::ChangeCostumes(ModelGenerator::CostumeDatas put_on,
                                                      std::vector<int> taken_off) {
    co_return bool(co_await Change<ClientAPI::MultiCoopChangeCostumeApi>(Temp().multicoop_style_data.styleNum,
                                                                         put_on, taken_off));
}

}
