/*
 * Fills the cells for a member's style abilities and ability slots, and reports which one was
 * pressed. UpdateData hands each list to ShowCells, which adds cells where there are too few and
 * gives the visible ones their data. A cell keeps the skill id from its latest data. Click
 * handlers are attached once, when a cell is created, so later updates replace only the data.
 */
#include "game/menus/party/PartyMenuSetAbilityScrollView.h"

#include "engine/core/FunctionRef.h"
#include "engine/ui/Controls.h"
#include "game/core/LocalizeManager.h"
#include "game/data/master/SkillRows.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/ui/CustomButton.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

void AbilityView::SetData(const MasterRow<AbilityMasterData>& ability, int level) {
    ShowPicture(iconRequest_, ability->skillIcon, _icon).Forget();
    _nameLabel->text = SystemUtility::GetAbilityName(ability);
    _levelLabel->text = level > 0 ? fmt::format("Lv {}", level) : "";
}

void PartyMenuStyleAbilityCell::SetData(const PartyMenuStyleAbilityCellData& data) {
    const int level = data.parameter.level;
    skill_id_ = data.masterData->skillId;
    _ability->SetData(data.masterData, level);
    _lock->SetActive(level == 0);
    if (!_upgradeLabel) return;
    // Level 0 offers learning, a level below the maximum offers an upgrade, and at the maximum
    // only the details are left.
    _upgradeLabel->text = SystemUtility::GetMenuName(level == 0                            ? "LEARNING"
                                                     : level < GameDefine::SKILL_MAX_LEVEL ? "UPGRADE"
                                                                                           : "ABILITY_INFO");
}

// A slot whose ability the character hasn't learned is shown as empty.
void PartyMenuSetAbilityCell::SetData(const PartyMenuSetAbilityCellData& data) {
    const int level = data.parameter.level;
    // Exactly one of the three views is visible. If `releaseMigrateNum` is 2, the slot is locked
    // and only `_release` shows, even if an ability is given.
    const bool is_open = data.releaseMigrateNum == 0, is_set = is_open && data.masterData && level > 0;
    skill_id_ = data.parameter.skill_id;
    _ability->object().SetActive(is_set);
    _empty->SetActive(is_open && !is_set);
    _release->SetActive(!is_open);
    _releaseLabel->text = LocalizeManager::instance()->GetLocalizedString(
        "Menu", "ABILITY_POTENTIAL_RELEASE", {std::to_string(data.releaseMigrateNum)});
    _button->interactable = is_open;
    _upgradeButton->object().SetActive(is_set);
    _upgradeButton->interactable = level < GameDefine::SKILL_MAX_LEVEL || data.infobutton_forced_enabled;
    // An empty or locked slot may come without master data, which the view would read, so it is
    // filled only when set.
    if (is_set) _ability->SetData(data.masterData, level);
}

template <class Cell, class Data> static void
ShowCells(std::vector<Ref<Cell>>& cells, const std::vector<Data>& datas, FunctionRef<Cell&()> add) {
    // Cells are never removed. After five entries, a list of three hides the last two cells, and a
    // later, longer list uses them again.
    while (cells.size() < datas.size())
        cells.push_back(&add());
    for (size_t i = 0; i < cells.size(); ++i) {
        cells[i]->object().SetActive(i < datas.size());
        if (i < datas.size()) cells[i]->SetData(datas[i]);
    }
}

void PartyMenuSetAbilityScrollView::Initialize() const {
    object().GetRequired<ScrollView>().SetOffset({0, 0});
}

void PartyMenuSetAbilityScrollView::UpdateData(const std::vector<PartyMenuStyleAbilityCellData>& abilities,
                                               const std::vector<PartyMenuSetAbilityCellData>& slots) {
    const auto upgradable = [this](auto& cell) -> auto& {
        // Reads the id at the time of the click, since a reused cell may show a different ability
        // by then.
        cell._upgradeButton->AddClickEvent({this, [this, &cell] { ability_chosen(cell.SkillId()); }});
        return cell;
    };
    ShowCells<PartyMenuStyleAbilityCell>(abilityCells_, abilities, [&]() -> auto& {
        return upgradable(_styleAbilityTemplate.Instantiate(*_styleAbilities));
    });
    ShowCells<PartyMenuSetAbilityCell>(slotCells_, slots, [&]() -> auto& {
        auto& cell = upgradable(_slotTemplate.Instantiate(*_slots));
        // The new cell isn't in `slotCells_` yet, so the size equals its index: the third cell
        // gets 2. The handler reports this position and not `slotIndex`, which is why the order of
        // `slots` matters.
        const int slot = int(slotCells_.size());
        cell._button->AddClickEvent({this, [this, slot] { slot_chosen(slot); }});
        return cell;
    });
}

}
