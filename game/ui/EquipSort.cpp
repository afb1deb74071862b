/*
 * Supplies the sort and filter choices of equipment lists, and the comparison that orders their
 * cells. The choices are kept in the `temp` parameters of GameDataAccessor, which EquipListOrder
 * reads and changes. CreatePopupInitData marks the current sort type among the choices, and
 * CurrentSort turns type and direction into a comparison. That comparison holds copies of both, so
 * a new one must be fetched after the choice changes.
 */
#include "game/ui/EquipSort.h"

#include "engine/core/FunctionRef.h"
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/EquipFilter.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/DisplayNames.h"

namespace solvane {
namespace {

// Returns a reference, so whatever is assigned through it changes the choice for all users of
// `temp`.
TempParameters& EquipChoice() { return *GameDataAccessor::instance()->temp; }

// Gives the number to compare for all types but the name, which GetSort compares as text. Level
// and limit break belong to the owned piece, style type and rarity to the master row. A cell that
// lacks the needed one counts as 0 and so comes first in ascending order.
int SortNumber(const EquipCellData& cell, EquipSortType type) {
    const EquipParameter* piece = cell.parameter();
    switch (type) {
    case EquipSortType::Level:
        return piece ? piece->level : 0;
    case EquipSortType::LimitBreak:
        return piece ? piece->level_release_num : 0;
    case EquipSortType::Type:
        return cell.equipMasterData ? cell.equipMasterData->extraAbilityConStyleType : 0;
    case EquipSortType::Rarity:
        return cell.equipMasterData ? cell.equipMasterData->rarity : 0;
    default:
        return 0;
    }
}

// Creates a filter group with a toggle for each entry. `dress` gives the toggles their texts or pictures.
FilterData FilterGroup(int index, const char* title, const EquipFilter::Bits& entries,
                       FunctionRef<void(ToggleData& toggle, int value)> dress) {
    FilterData group;
    group._index = index;
    group._text = SystemUtility::GetMenuName(title);
    group._textAnchor = TextAnchor::MiddleLeft;
    for (const auto& [value, bit] : entries) {
        // `_index` is the toggle's place in the group, while `_bitNum` is taken from the filter
        // table. The order of the toggles is therefore independent of the bit numbers.
        ToggleData toggle = {._index = int(group._toggleDatas.size()), ._bitNum = bit};
        dress(toggle, value);
        group._toggleDatas.push_back(std::move(toggle));
    }
    return group;
}

}

std::string EquipSort::GetSortName(EquipSortType type) {
    // Indexed by the value of EquipSortType, so the entries must stay in the order of that enum.
    // Values outside the table give an empty string; a negative one becomes a huge `size_t` and
    // fails the same check.
    static constexpr const char* SORT_TEXT_DICT[] = {"NAME", "LEVEL", "EQUIP_RELEASE_NUM_UPGRADE",
                                                     "STYLE_TYPE", "RARITY"};
    return size_t(type) < std::size(SORT_TEXT_DICT) ? SORT_TEXT_DICT[size_t(type)] : "";
}

SortPopupInitData EquipSort::CreatePopupInitData(Callback<int> ended) {
    SortPopupInitData choices;
    choices._onEndEvent = std::move(ended);
    // `_index` is the numeric value of the sort type, the same form that EquipListOrder::SetSort
    // casts back.
    for (int type = 0; type < int(EquipSortType::Max); ++type)
        choices._datas.push_back({._index = type,
                                  ._text = SystemUtility::GetMenuName(GetSortName(EquipSortType(type))),
                                  ._isOn = EquipSortType(type) == EquipChoice().equip_sort_type});
    return choices;
}

FilterPopupInitData EquipSort::CreateFilterPopupInitData() {
    const auto ui = UIManager::instance();
    FilterData rarities =
        FilterGroup(0, "RARITY", EquipFilter::RARITY_FILTER, [&](ToggleData& toggle, int rarity) {
            toggle._image = ui->GetRaritySprite(rarity, UIManager::RarityIconType::Type03);
            toggle._imageSize = {78, 46};
        });
    FilterData types =
        FilterGroup(1, "STYLE_TYPE", EquipFilter::TYPE_FILTER, [&](ToggleData& toggle, int type) {
            toggle._text = SystemUtility::GetStyleTypeName(StyleType(type));
            toggle._image = ui->GetSprite(SpriteAtlasNameEnum::CommonSpriteAtlas,
                                          SystemUtility::GetStyleTypeTextIconName(StyleType(type)));
        });
    FilterData limitBreaks =
        FilterGroup(2, "EQUIP_RELEASE_NUM_UPGRADE", EquipFilter::LIMIT_BREAK_FILTER,
                    [](ToggleData& toggle, int count) { toggle._text = std::to_string(count); });
    limitBreaks._gridCellSize = {127, 32};
    limitBreaks._columnCount = 5;
    FilterData abilities = FilterGroup(3, "EQUIP_EXTRA_ABILITY_TYPE", EquipFilter::EXTRA_ABILITY_TYPE_FILTER,
                                       [](ToggleData& toggle, int effect) {
                                           // An effect without a master row still gets its toggle,
                                           // but no text.
                                           if (MasterDataAccessor::instance()->GetStatusEffectMaster(effect))
                                               toggle._text = LocalizeManager::instance()->GetLocalizedString(
                                                   "Status_Effect", fmt::format("StatusEffect_{}", effect));
                                       });
    abilities._gridCellSize = {287, 40};
    abilities._gridCellSpace = {105, 35};
    FilterPopupInitData choices;
    // The groups are listed in the order of their `_index`, 0 to 3.
    choices._datas = {std::move(rarities), std::move(types), std::move(limitBreaks), std::move(abilities)};
    // Leaves room for the cursor's frame around the last row.
    choices._scrollCellPadding.bottom = 10;
    return choices;
}

EquipSort::Sort EquipSort::GetSort(EquipSortType type, bool ascending) {
    return [type, ascending](const EquipCellData& first, const EquipCellData& second) {
        // Descending order swaps the cells instead of negating the result, so equal cells still
        // compare as false both ways, as sorting requires. For levels 30 and 10 in descending
        // order, `a` is the 10 and `b` the 30; 10 - 30 is negative, so the 30 goes first.
        const EquipCellData &a = ascending ? first : second, &b = ascending ? second : first;
        const int order = type == EquipSortType::Name || type == EquipSortType::Max
                              ? ListOrder::CompareReadings(a.sortName, b.sortName)
                              : SortNumber(a, type) - SortNumber(b, type);
        const auto id = [](const EquipCellData& cell) {
            return cell.equipMasterData ? cell.equipMasterData->equipId : 0;
        };
        // Ties are settled by the equipment id, which keeps the order of different equipment with
        // equal values stable between sorts. The swap above applies here too, so descending order
        // also reverses the ids.
        return order != 0 ? order < 0 : id(a) < id(b);
    };
}

const std::vector<uint8_t>& EquipSort::Filter() { return EquipChoice().equip_filter; }

EquipSort::Sort EquipSort::CurrentSort() {
    return GetSort(EquipChoice().equip_sort_type, EquipChoice().equip_sort_ascending);
}

int EquipListOrder::Sort() const { return int(EquipChoice().equip_sort_type); }
void EquipListOrder::SetSort(int sort) { EquipChoice().equip_sort_type = EquipSortType(sort); }
// Returns the stored flag itself, so callers can flip the direction through it. Filter below works
// the same way.
bool& EquipListOrder::Ascending() const { return EquipChoice().equip_sort_ascending; }
std::vector<uint8_t>& EquipListOrder::Filter() const { return EquipChoice().equip_filter; }

}
