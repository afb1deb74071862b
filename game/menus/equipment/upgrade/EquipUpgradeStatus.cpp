/*
 * Draws a piece of equipment and, beside or over its values, what an upgrade would make of it.
 * `UpdateStatus` comes first: it chooses the parts to show for the given type and stores the piece
 * and its master row. `UpdateNext` can then be called repeatedly with different results, each
 * compared with the stored piece. The helper methods read the stored master row, so they need a
 * successful `UpdateStatus` before them.
 */
#include "game/menus/equipment/upgrade/EquipUpgradeStatus.h"

#include "game/core/LocalizeManager.h"
#include "game/data/EquipCellData.h"
#include "game/data/GameEquipParameter.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SystemParameters.h"
#include "game/menus/equipment/EquipMenuSelectEquipBaseInfo.h"
#include "game/menus/equipment/EquipReleaseNum.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/PlayerCollection.h"
#include "game/platform/SkillTexts.h"
#include "game/ui/Gauge.h"
#include "game/ui/SmallIcons.h"
#include "game/ui/StatusItemCells.h"

namespace solvane {

EquipMenuSelectEquipBaseInfo& EquipUpgradeStatus::BaseInfo() const {
    const bool is_memory = SystemUtility::CastToSoulType(_equipMasterData->equipType) == SoulType::Memory;
    return is_memory ? *_equipUpgradeStatusMemorySoulBaseInfo : *_equipUpgradeStatusBaseInfo;
}

// Takes the number of limit breaks from the argument and everything else from the stored row, so
// the limits before and after an upgrade can be compared.
int EquipUpgradeStatus::MaxLevel(const EquipParameter& piece) const {
    return SystemUtility::GetEquipMaxLevel(piece.level_release_num, _equipMasterData->rarity,
                                           SystemUtility::CastToSoulType(_equipMasterData->equipType));
}

// Null, or an id without a master row, shows the empty label and leaves the other parts untouched.
void EquipUpgradeStatus::UpdateStatus(const EquipParameter* piece, Type type) {
    _equipMasterData = piece ? MasterDataAccessor::instance()->GetEquipMaster(piece->equip_id) : nullptr;
    _mainInfoObject->SetActive(_equipMasterData != nullptr);
    _emptyLabel->SetActive(!_equipMasterData);
    if (!_equipMasterData) return;
    // Keeps a copy, because `UpdateNext` needs the piece later, when the caller's object may be
    // gone or changed.
    _equipParameter = std::make_shared<EquipParameter>(*piece);

    EquipMenuSelectEquipBaseInfo& info = BaseInfo();
    for (const auto& kind : {_equipUpgradeStatusBaseInfo, _equipUpgradeStatusMemorySoulBaseInfo})
        kind->object().SetActive(kind.Get() == &info);
    EquipCellData shown;
    shown.equipMasterData = _equipMasterData;
    info.SetData(shown);

    // `Select` and `Detail` only present a piece, so they show the ability descriptions.
    // `ExtraAbility` replaces the level, experience and parameter parts with its own view.
    const bool is_ability = type == Type::ExtraAbility,
               is_looked_at = type == Type::Select || type == Type::Detail;
    info._equipReleaseNum->object().SetActive(!is_ability);
    info._equipExtraAbilityLevelIcon->object().SetActive(!is_ability);
    _expObject->SetActive(!is_ability && type != Type::Detail);
    _parametersTop->SetActive(!is_ability);
    _extraAbilitiesInfoObject->SetActive(is_looked_at);
    _extraAbilitiesTop->SetActive(is_ability);
    _extraAbilityCurrentLevelIcon->SetLevel(piece->extra_ability_release_num);
    ShowAbilities(_extraAbiliryViews, piece->extra_ability_release_num, false);
    ShowParameters(*piece, false);
    // Comparing the piece with itself fills the next values without any change, which also removes
    // an earlier preview.
    UpdateNext(*piece);
}

void EquipUpgradeStatus::UpdateNext(const EquipParameter& next) {
    const EquipParameter& piece = *_equipParameter;
    ShowProgress(piece, next);
    ShowParameters(next, true);
    const int level = next.extra_ability_release_num;
    // The new ability texts are colored only if the level rises. Raising the level or its limit
    // leaves them plain.
    const bool rises = level > piece.extra_ability_release_num;
    _extraAbilityNextLevelIcon->SetLevel(level);
    ShowAbilities(_nextExtraAbiliryViews, level, rises);
    ShowAbilities(_extraAbiliryInfos, level, rises);
}

void EquipUpgradeStatus::ShowProgress(const EquipParameter& piece, const EquipParameter& next) const {
    const auto master = MasterDataAccessor::instance();
    // Colors a number only if the upgrade changes it. Going from level 10 to 12 under a limit of
    // 40 colors the 12 but not the 40.
    const auto colored = [&](int value, int before) {
        return value == before
                   ? std::to_string(value)
                   : fmt::format("<color=#{}>{}</color>", SystemUtility::HexDigits(_upgradeColor), value);
    };
    EquipMenuSelectEquipBaseInfo& info = BaseInfo();
    info._equipLevel->text =
        fmt::format("{}/{}", colored(next.level, piece.level), colored(MaxLevel(next), MaxLevel(piece)));
    info._equipExtraAbilityLevelIcon->SetLevel(next.extra_ability_release_num);
    // Exactly one more limit break is drawn as a coming step. Any other number, such as the full
    // values in the detail view, is drawn as already reached.
    next.level_release_num == piece.level_release_num + 1
        ? info._equipReleaseNum->SetNextReleaseNum(next.level_release_num)
        : info._equipReleaseNum->SetCurrentReleaseNum(next.level_release_num);

    const auto exp_of = [&](int level) {
        const auto row =
            master->GetEquipLevelMasterData(level, _equipMasterData->rarity, _equipMasterData->equipType);
        return row ? row->exp : 0;
    };
    // The level after `next.level`, or the same level if the piece has reached its level limit.
    const int above = std::max<int>(next.level, std::min(next.level + 1, MaxLevel(piece)));
    const int64_t from = exp_of(next.level), to = exp_of(above);
    _getExpGauge->Initialize(from, to, next.exp);
    // Both gauges cover the range of the new level. If the level rises, the current experience
    // belongs to an earlier range, so its gauge is hidden.
    _currentExpGauge->object().SetActive(next.level == piece.level);
    _currentExpGauge->Initialize(from, to, piece.exp);
    // Must follow `Initialize`, since the color depends on whether the gauge is full with the new
    // values.
    _currentExpGauge->_image->color = _currentExpGauge->IsMaxGauge() ? _fullGaugeColor : _gaugeColor;
    // If the next level needs 800 and the piece would have 620, this shows 180. It doesn't go
    // below 0.
    _expLabel->text = LocalizeManager::instance()->ToStringInteger(std::max<int64_t>(to - next.exp, 0));
}

void EquipUpgradeStatus::ShowParameters(const EquipParameter& piece, bool is_next) const {
    static constexpr const char* names[] = {"STATUS_HEALTH",   "STATUS_ATTACK",         "STATUS_DEFENSE",
                                            "STATUS_CRITICAL", "STATUS_CRITICA_DAMAGE", "STATUS_SKILL"};
    const BattleStatus status = GameEquipParameter(piece).status;
    // The order must match `names` and the views in `_parameterViews`, because all three share one
    // index. The percentage test below also depends on it: index 3 is `cri`.
    const int values[] = {status.hp, status.atk, status.def, status.cri, status.cri_damage, status.skill};
    for (size_t i = 0; i < std::size(values); ++i) {
        const bool is_percentage = i == 3;
        // `SetData` writes the name and the current value, `SetChangeData` only the new value.
        // `UpdateStatus` therefore calls this with false before `UpdateNext` calls it with true.
        is_next ? _parameterViews[i]->SetChangeData(values[i], is_percentage)
                : _parameterViews[i]->SetData(SystemUtility::GetMenuName(names[i]), values[i], is_percentage);
    }
}

void EquipUpgradeStatus::ShowAbilities(const std::vector<Ref<Label>>& lines, int level, bool is_next) const {
    const int ids[] = {_equipMasterData->extraAbilityId1, _equipMasterData->extraAbilityId2,
                       _equipMasterData->extraAbilityId3};
    // There are three ids, so `lines` may hold at most three labels. An ability without a master
    // row hides its label instead of leaving an old text visible.
    for (size_t i = 0; i < lines.size(); ++i) {
        const auto ability = MasterDataAccessor::instance()->GetExtraAbilityMaster(ids[i]);
        lines[i]->object().SetActive(ability != nullptr);
        if (ability)
            lines[i]->text = SystemUtility::GetExtraAbilityText(
                *ability, level, StyleType(_equipMasterData->extraAbilityConStyleType),
                is_next ? std::optional(_upgradeColor) : std::nullopt);
    }
}

}
