/*
 * Runs the page that upgrades one piece of equipment in three states: raising its level, breaking
 * its level limit and raising its extra ability. Open and ChangeUpgradeState request a state;
 * UpdateStatus settles it, chooses the list that fits and lays out the page. ShowMaterials then
 * fills that list, and ShowPlan previews the result and the cost. Clicking a material changes the
 * picks and leads back to ShowPlan. Upgrade asks the player, sends the request and refreshes
 * through UpdateStatus, which must have set `_list` before ShowMaterials or ShowPlan can run.
 */
#include "game/menus/equipment/upgrade/EquipUpgrade.h"

#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/menus/equipment/upgrade/EquipUpgradeLimitBreakMaterial.h"
#include "game/menus/equipment/upgrade/EquipUpgradePlan.h"
#include "game/menus/equipment/upgrade/EquipUpgradeStatus.h"
#include "game/net/api/EquipmentAPI.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/SortFilterButtons.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"

namespace solvane {
namespace {

// The properties of the page that depend on the UpgradeState. The texts are keys of the table "Menu".
struct UpgradeLook {
    const char *title, *memory_title, *question_title, *question, *button;
    KeyGuideType guide;
    EquipUpgradeStatus::Type status;
    // The value that the upgrade raises, and the caption of the message that shows the new value.
    uint8_t EquipParameter::* height;
    const char* rise;
};
// Indexed by the numeric value of UpgradeState, so the entries must keep the order of that enum.
constexpr UpgradeLook looks[] = {
    {"EQUIP_UPGRADE_MENU_TITLE", "EQUIP_UPGRADE_MEMORY_SOUL_MENU_TITLE", "EQUIP_UPGRADE",
     "EQUIP_UPGRADE_CHECK", "EQUIP_UPGRADE", KeyGuideType::Equip_Enhancement, EquipUpgradeStatus::Type::Level,
     &EquipParameter::level, "LEVEL_UP"},
    {"EQUIP_UPGRADE_MENU_TITLE", "EQUIP_UPGRADE_MEMORY_SOUL_MENU_TITLE", "EQUIP_RELEASE_NUM_UPGRADE",
     "EQUIP_RELEASE_NUM_UPGRADE_CHECK", "EQUIP_RELEASE_NUM_UPGRADE", KeyGuideType::EquipAwaking,
     EquipUpgradeStatus::Type::LimitBreak, &EquipParameter::level_release_num, "EQUIP_RELEASE_NUM_RISE"},
    {"EQUIP_UPGRADE_EXTRA_ABILITY_MENU_TITLE", "EQUIP_UPGRADE_EXTRA_ABILITY_MENU_TITLE",
     "EQUIP_EXTRA_ABILITY_UPGRADE_FULL", "EQUIP_EXTRA_ABILITY_UPGRADE_CHECK", "EQUIP_EXTRA_ABILITY_UPGRADE",
     KeyGuideType::Equip_Performance_enhancement, EquipUpgradeStatus::Type::ExtraAbility,
     &EquipParameter::extra_ability_release_num, "EXTRA_ABILITY_RISE"}};

SoulType SoulTypeOf(const EquipParameter& piece) { return SystemUtility::GetSoulType(piece.equip_id); }

// The result depends on the number of limit breaks, so it has to be computed again after each
// upgrade.
int MaxLevelOf(const EquipParameter& piece) {
    const auto kind = MasterDataAccessor::instance()->GetEquipMaster(piece.equip_id);
    return SystemUtility::GetEquipMaxLevel(piece.level_release_num, kind->rarity, SoulTypeOf(piece));
}

bool HasAllAbilities(const EquipParameter& piece) {
    return piece.extra_ability_release_num >= GameDefine::EQUIP_EXTRA_ABILITY_MAX_LEVEL;
}

}

void EquipUpgrade::OnCreate() {
    _tipsButton->Initialize(TipsType::EquipmentUpgradeMenu);
    // A new sort or filter choice rebuilds the list through ShowMaterials; the picks are kept.
    _order = Make<EquipListOrder>(*this, _sortFilterButtons, Callback<>(this, &EquipUpgrade::ShowMaterials));
    for (const auto& list : Lists()) {
        list->id = &EquipUpgradeCellData::instance_id;
        list->chosen = {this, &EquipUpgrade::OnClickMaterialIcon};
    }
    _upgradeButton->AddClickEvent({this, [this] { RunExclusive([this] { return Upgrade(); }); }});
    _stateChangeButton->AddClickEvent(
        {this, [this] {
             // From ExtraAbility this requests the level side, and from Level or LimitBreak it
             // requests ExtraAbility.
             RunExclusive([this] { return ChangeUpgradeState(_upgradeState != UpgradeState::ExtraAbility); });
         }});
}

void EquipUpgrade::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    // Both keys press the same button, which has no room for the keys' icons. So bind the keys without icons.
    for (const Type type : {Type::ChangeTabLeft, Type::ChangeTabRight})
        data.SetUICommonAction(type, {this, [this] { _stateChangeButton->ClickEventController(); }});
    data.SetUICommonButton(Type::West, _upgradeButton);
    // The sort and filter buttons are visible in this state only, so their inputs are bound only
    // here.
    if (_upgradeState == UpgradeState::Level) _order->BindInputs(data);
    // The cursor needs a target that can be used: the list is hidden for a limit break and for a
    // finished ability, and the upgrade button may be disabled.
    object().GetOrAdd<PageCursor>().MoveTo(_list->IsActive()              ? Ref<Control>(_list)
                                           : _upgradeButton->interactable ? Ref<Control>(_upgradeButton)
                                                                          : Ref<Control>(_stateChangeButton));
}

std::array<Ref<EquipUpgradeList>, 4> EquipUpgrade::Lists() const {
    return {_materialSelectList, _exAblitymaterialSelectList, _memorySoulMaterialSelectList,
            _memorySoulCopySelectList};
}

// Looks the piece up by its id on each call, so callers see the data as it is after an upgrade.
// The result can be null, which UpdateStatus checks before the other steps use it.
const EquipParameter* EquipUpgrade::Piece() const {
    return GameDataAccessor::instance()->GetEquipParameter(_selectEquipInstanceId);
}

Task<> EquipUpgrade::Open(int64_t instance_id, bool is_ability) {
    _selectEquipInstanceId = instance_id;
    // Level is provisional here: UpdateStatus turns it into LimitBreak if the piece is at its
    // maximum level.
    _upgradeState = is_ability ? UpgradeState::ExtraAbility : UpgradeState::Level;
    _selectDatas.Clear();
    // Empties all four lists, since the previous piece may have used a different one from the one
    // that is filled now.
    for (const auto& list : Lists())
        list->Set({});
    object().SetActive(true);
    _order->ShowChoice();
    co_await UpdateStatus();
    co_await ShowModal();
}

Task<> EquipUpgrade::ChangeUpgradeState(bool is_ability) {
    _upgradeState = is_ability ? UpgradeState::ExtraAbility : UpgradeState::Level;
    // Materials for a level and copies for an ability follow different rules, so picks can't be
    // carried over.
    _selectDatas.Clear();
    co_await UpdateStatus();
    // SetupController reads `_upgradeState` and `_list`, so this has to come after UpdateStatus.
    SetController();
}

Task<> EquipUpgrade::UpdateStatus() {
    const EquipParameter* piece = Piece();
    if (!piece) co_return GoBack();
    const bool is_memory = SoulTypeOf(*piece) == SoulType::Memory;
    // The player doesn't choose between these two states. With a maximum of 20, a piece at level
    // 19 gets Level and one at level 20 gets LimitBreak.
    if (_upgradeState != UpgradeState::ExtraAbility)
        _upgradeState = piece->level < MaxLevelOf(*piece) ? UpgradeState::Level : UpgradeState::LimitBreak;
    const UpgradeLook& look = looks[size_t(_upgradeState)];
    const bool is_level = _upgradeState == UpgradeState::Level,
               is_ability = _upgradeState == UpgradeState::ExtraAbility,
               is_max = is_ability && HasAllAbilities(*piece);
    // For abilities, the limit is the number of steps left: with a maximum of 5 and 3 steps done,
    // two copies can be picked. `std::min` keeps the difference from going negative, which would
    // become a huge `size_t`. At the maximum the limit is 0, which EquipPicks takes as no limit,
    // but the list is hidden then.
    _selectDatas.limit =
        is_ability
            ? size_t(GameDefine::EQUIP_EXTRA_ABILITY_MAX_LEVEL -
                     std::min(piece->extra_ability_release_num, GameDefine::EQUIP_EXTRA_ABILITY_MAX_LEVEL))
            : GameDefine::EQUIP_LEVELUP_MATERIAL_MAX;
    _list = is_memory ? (is_ability ? _memorySoulCopySelectList : _memorySoulMaterialSelectList)
                      : (is_ability ? _exAblitymaterialSelectList : _materialSelectList);
    // For a limit break, `_list` is still set and filled, but stays hidden because that state
    // takes no picks.
    for (const auto& list : Lists())
        list->object().SetActive(list == _list && (is_level || (is_ability && !is_max)));
    _levelMaxLabelObject->SetActive(is_max);
    _sortFilterButtons->object().SetActive(is_level);
    // Reads the visibility that the loop above has just set, so it must come after it.
    _guideLabel->object().SetActive(_list->IsActive());
    _guideLabel->text =
        SystemUtility::GetMenuName(is_level ? "EQUIP_UPGRADE_GUIDE" : "EQUIP_EXTRA_ABILITY_UPGRADE_GUIDE");
    _equipUpgradeLimitBreakMaterial->object().SetActive(_upgradeState == UpgradeState::LimitBreak);
    _upgradeButtonLabel->text = SystemUtility::GetMenuName(look.button);
    _stateChangeButtonLabel->text =
        SystemUtility::GetMenuName(is_ability ? "EQUIP_UPGRADE" : "EQUIP_EXTRA_ABILITY_UPGRADE");
    _equipUpgradeStatus->UpdateStatus(piece, look.status);
    ShowMaterials();
    co_await Prepare(look.guide, {"Menu"}, is_memory ? look.memory_title : look.title);
}

// Needs an owned piece, because the result of Piece is used unchecked. It also runs when the sort
// order changes, not just from UpdateStatus.
void EquipUpgrade::ShowMaterials() {
    const EquipParameter& piece = *Piece();
    const int type = int(SoulTypeOf(piece));
    auto materials = EquipUpgradeCellData::Owned();
    // An ability needs copies with the same equipment id, while the other states accept any piece
    // of the same type. The piece being upgraded is left out in each case.
    std::erase_if(materials, [&](const EquipUpgradeCellData& material) {
        const EquipMasterData& kind = *material.equipMasterData;
        return material.instance_id == piece.instance_id ||
               (_upgradeState == UpgradeState::ExtraAbility ? kind.equipId != piece.equip_id
                                                            : kind.equipType != type);
    });
    if (_upgradeState == UpgradeState::Level) {
        materials = EquipSort::InOrder(materials);
    } else {
        const TempParameters& choice = *GameDataAccessor::instance()->temp;
        std::ranges::sort(materials, EquipSort::GetSort(choice.equip_sort_type, choice.equip_sort_ascending));
    }
    // The new cells carry no pick numbers or masks yet, so ShowPlan has to follow and write them.
    _list->Set(std::move(materials));
    ShowPlan();
}

void EquipUpgrade::OnClickMaterialIcon(const EquipUpgradeCellData& piece) {
    if (piece.isMasked) return;
    _selectDatas.Toggle(piece.instance_id);
    ShowPlan();
}

// Each state starts from different input: a level depends on which pieces are picked, a limit
// break on the piece alone, and an ability on the number of copies, since these are all alike.
std::optional<EquipUpgradePlan> EquipUpgrade::Plan() const {
    const EquipParameter& piece = *Piece();
    switch (_upgradeState) {
    case UpgradeState::Level:
        return EquipUpgradePlan::LevelUp(piece, _selectDatas.Ids());
    case UpgradeState::LimitBreak:
        return EquipUpgradePlan::BreakLimit(piece);
    case UpgradeState::ExtraAbility:
        return EquipUpgradePlan::RaiseAbility(piece, int(_selectDatas.Ids().size()));
    }
    return {};
}

void EquipUpgrade::ShowPlan() {
    const EquipParameter& piece = *Piece();
    const auto plan = Plan();
    // Without a plan, the preview equals the present piece and the cost below counts as 0.
    EquipParameter next = plan ? plan->next : piece;
    bool is_ready = !_selectDatas.Ids().empty();
    // Nothing is picked for a limit break, so the material panel decides whether the upgrade can
    // start.
    if (_upgradeState == UpgradeState::LimitBreak)
        is_ready = _equipUpgradeLimitBreakMaterial->UpdateMaterial(piece);
    // Extra abilities use up copies of the piece. If the player hasn't picked a copy yet, show what the first
    // one would improve.
    if (_upgradeState == UpgradeState::ExtraAbility && !is_ready && !HasAllAbilities(piece))
        ++next.extra_ability_release_num;
    _equipUpgradeStatus->UpdateNext(next);

    // With 1000 in hand and a cost of 1200, `left` is -200: the remainder is shown in the lacking
    // colour and the button is disabled. A remainder of exactly 0 is accepted.
    const int64_t money = SystemUtility::GetItemNum(GameDefine::ITEM_MONEY),
                  left = money - (plan ? plan->cost : 0);
    const auto texts = LocalizeManager::instance();
    _currentManeyLabel->text = texts->ToStringInteger(money);
    _remainingMoneyLabel->text = texts->ToStringInteger(left);
    _remainingMoneyLabel->color = left < 0 ? _lackingColor : _normalColor;
    _upgradeButton->interactable = is_ready && left >= 0;

    // Once the picks reach the maximum level, further materials would be wasted, so all unpicked
    // ones are blocked. With a maximum of 30, this happens as soon as the preview shows 30.
    const bool is_enough = _upgradeState == UpgradeState::Level && next.level >= MaxLevelOf(piece);
    _selectDatas.ShowIn(*_list, [is_enough](const EquipUpgradeCellData& material) {
        // Equipped and locked pieces are never offered as material, whatever the state.
        return !is_enough && !material.isEquip && !material.parameter()->locked;
    });
}

Task<> EquipUpgrade::Upgrade() {
    const UpgradeLook& look = looks[size_t(_upgradeState)];
    CommonWindowInitData question;
    question._titleText = Text(look.question_title);
    question._bodyText = Text(look.question);
    question._button1Parameter._cueName = question._backButtonParameter._cueName = "se_sys_menu_cancel";
    if (co_await UIManager::instance()->Ask(std::move(question), CommonWindow::WindowType::Small) !=
        Choice::Ok)
        co_return;
    // UpdateStatus may change the state below, for example from Level to LimitBreak, so the old
    // one is kept for comparison.
    const UpgradeState before = _upgradeState;
    // Must be read before the request, because Piece returns the changed data afterwards.
    const int height = Piece()->*look.height;
    if (co_await SendUpgrade()) {
        _selectDatas.Clear();
        // Going from 12 to 15 plays the sound and shows the message; if the value stays at 12,
        // both are skipped.
        if (const int now = Piece()->*look.height; now > height) {
            SoundManager::instance()->PlayCRI("se_sys_stt_kyouka_resault", "Sound/status", false);
            CharacterUpgradeMenuLvUpToast::ShowRise(height, now, look.rise);
        }
    }
    // Deselect pieces that a party uses now. `Keep` also deselects pieces that the player no longer owns: the
    // server may have used up pieces although the reply was lost.
    _selectDatas.Keep([](const EquipParameter& piece) { return piece.partyUseStatus.empty(); });
    // Runs after a failed request too, so the page matches whatever data the player has now. If
    // the piece itself is gone, this leaves the page.
    co_await UpdateStatus();
    if (_upgradeState != before) SetController();
}

// Sends ids rather than the previewed values. A limit break names just the piece, while the other
// two requests also carry the picks. The result is false if the request brings no reply that
// counts as success.
Task<bool> EquipUpgrade::SendUpgrade() {
    switch (_upgradeState) {
    case UpgradeState::Level:
        co_return bool(
            co_await Change<ClientAPI::EquipmentLevelUpAPI>(_selectEquipInstanceId, _selectDatas.Ids()));
    case UpgradeState::LimitBreak:
        co_return bool(co_await Change<ClientAPI::EquipmentLevelReleaseAPI>(_selectEquipInstanceId));
    case UpgradeState::ExtraAbility:
        co_return bool(co_await Change<ClientAPI::EquipmentExtraAbilityUpgradeAPI>(_selectEquipInstanceId,
                                                                                   _selectDatas.Ids()));
    }
    co_return false;
}

}
